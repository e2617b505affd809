# Copies the game's fonts from where the system keeps them to build/content/fonts. Without one the
# game still runs, with boxes in place of the letters that it lacks.
function(copy_font name package)
  find_file(FONT_${name} NAMES ${ARGN}
            PATHS /usr/share/fonts /usr/local/share/fonts
            PATH_SUFFIXES truetype/comfortaa opentype/mplus truetype/mplus truetype/nanum
            NO_DEFAULT_PATH)
  if(FONT_${name})
    configure_file(${FONT_${name}} ${CMAKE_SOURCE_DIR}/build/content/fonts/${name}.font COPYONLY)
  else()
    message(WARNING "No ${name} font found. Install it with: sudo apt-get install ${package}")
  endif()
endfunction()

copy_font(latin fonts-comfortaa Comfortaa-Bold.ttf)
copy_font(japanese fonts-mplus Mplus1-ExtraBold.otf)
copy_font(korean fonts-nanum NanumSquareRoundB.ttf)
