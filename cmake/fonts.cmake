# Copies the game's fonts from the system's folders to build/content/fonts. If one is missing, the
# game still runs, but shows boxes instead of its characters.
function(copy_font name package file)
  find_file(FONT_${file} NAMES ${file}
            PATHS /usr/share/fonts /usr/local/share/fonts
            PATH_SUFFIXES truetype/comfortaa opentype/mplus truetype/mplus truetype/nanum
            NO_DEFAULT_PATH)
  if(FONT_${file})
    set(fonts ${CMAKE_SOURCE_DIR}/build/content/fonts)
    configure_file(${FONT_${file}} ${fonts}/${name}.font COPYONLY)
    set(licence /usr/share/doc/${package}/copyright)
    if(EXISTS ${licence})
      configure_file(${licence} ${fonts}/${package}.txt COPYONLY)
    endif()
  else()
    message(WARNING "No ${name} font found. Install it with: sudo apt-get install ${package}")
  endif()
endfunction()

copy_font(latin fonts-comfortaa Comfortaa-Bold.ttf)
copy_font(japanese fonts-mplus Mplus1-Bold.otf)
copy_font(japanese_bold fonts-mplus Mplus1-Black.otf)
copy_font(korean fonts-nanum NanumSquareRoundB.ttf)
