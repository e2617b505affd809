/*
 * Turns a list of SVG files into PNG pages and a text file that says where each sprite lies, and
 * skips the work when nothing has changed. BuildAtlas compares a stamp of the inputs, then draws
 * the files in parallel, packs the sprites, fills and writes the pages in parallel and writes the
 * text last. Pack chooses the page of each sprite, so it must run before any pixels are copied. A
 * faulty file costs only its own sprites, while a page that can't be written ends the build with
 * an exception.
 */
#include "atlas.h"

#include <png.h>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "page_space.h"

namespace {

// Part of every stamp: increase it when the same files give a different atlas.
constexpr const char* kVersion = "6";

constexpr int kSpace = 2;  // pixels around each sprite

// Pictures and folders with more pixels get their own pages, so the game can read them alone.
constexpr int64_t kLargePicture = 320 * 320, kLargeFolder = 1024 * 768;

// Pixels with less alpha have imprecise colours.
constexpr uint8_t kFaint = 16;
// Passes of SpreadColours. Each one carries colour one pixel further out.
constexpr int kSpread = 4;

int64_t PixelsOf(const Image& image) {
  return int64_t(image.width) * image.height;
}

// The limit counts the border on both sides, so whatever passes here fits on an empty page. Pack's
// search relies on that to end.
bool LeavesNoSpace(const Image& image) {
  return std::max(image.width, image.height) > kPageSide - 2 * kSpace;
}

// "art/puzzles/castle" for everything in that folder
std::string InnerFolderOf(const Sprite& sprite) {
  // Looks for the third slash: "art/puzzles/castle/towers/left" gives "art/puzzles/castle", while
  // "art/puzzles/logo" has only two slashes and gives "".
  const size_t atlasEnd = sprite.path.find('/', sprite.path.find('/') + 1);
  const size_t end = sprite.path.find('/', atlasEnd + 1);
  return end == std::string::npos ? "" : sprite.path.substr(0, end);
}

// Large pictures count towards their folder too, although GroupOf sends them elsewhere. The empty
// name can get in as well, which changes nothing, since GroupOf answers "" for it either way.
std::set<std::string> LargeFolders(const std::vector<Sprite>& sprites) {
  std::map<std::string, int64_t> pixels;
  std::set<std::string> large;
  for (const Sprite& sprite : sprites) {
    const std::string folder = InnerFolderOf(sprite);
    pixels[folder] += PixelsOf(sprite.image);
    if (pixels[folder] > kLargeFolder) large.insert(folder);
  }
  return large;
}

// Sprites share a page only within their group.
std::string GroupOf(const Sprite& sprite, const std::set<std::string>& largeFolders) {
  // Sprite paths are unique after DrawAll, so this group holds one picture. The suffix keeps it
  // apart from a folder with the same path.
  if (PixelsOf(sprite.image) > kLargePicture) return sprite.path + ".svg";
  const std::string folder = InnerFolderOf(sprite);
  return largeFolders.contains(folder) ? folder : "";
}

// Sets page, x and y of each sprite and returns the size of each page.
std::vector<Image> Pack(std::vector<Sprite>& sprites) {
  std::vector<Sprite*> order;
  for (Sprite& sprite : sprites) order.push_back(&sprite);
  // Tall sprites go first. The stable sort keeps sprites of equal height in their given order, so
  // the same input gives the same layout.
  std::stable_sort(order.begin(), order.end(), [](const Sprite* a, const Sprite* b) {
    return a->image.height > b->image.height;
  });

  // The width and height cover only the part in use, borders included, so pages are trimmed: a
  // single 100 x 50 sprite placed at 0, 0 gives a page of 104 x 54.
  struct Page {
    std::string group;
    PageSpace space{kPageSide};
    int width = 0, height = 0;
  };
  const std::set<std::string> apart = LargeFolders(sprites);
  std::vector<Page> pages;
  std::vector<Sprite*> large;
  for (Sprite* sprite : order) {
    if (LeavesNoSpace(sprite->image)) {
      large.push_back(sprite);
      continue;
    }
    const int width = sprite->image.width + 2 * kSpace;
    const int height = sprite->image.height + 2 * kSpace;
    const std::string group = GroupOf(*sprite, apart);
    std::optional<PageSpace::Place> place;
    // Tries the pages of the group from the oldest on and opens a new one when none has room. A
    // new page is empty and takes the sprite, so the loop ends.
    for (size_t i = 0; !place; ++i) {
      if (i == pages.size()) pages.emplace_back().group = group;
      if (pages[i].group != group) continue;
      place = pages[i].space.Add(width, height);
      if (!place) continue;
      sprite->page = static_cast<int>(i);
      sprite->x = place->x + kSpace;
      sprite->y = place->y + kSpace;
      pages[i].width = std::max(pages[i].width, place->x + width);
      pages[i].height = std::max(pages[i].height, place->y + height);
    }
  }

  std::vector<Image> images;
  for (const Page& page : pages) images.emplace_back(page.width, page.height);
  // These pages come after all shared ones, so the numbers given above stay right. They have no
  // border and exactly the picture's size, so the sprite's x and y, which aren't touched here,
  // must already be 0.
  for (Sprite* sprite : large) {
    sprite->page = static_cast<int>(images.size());
    images.emplace_back(sprite->image.width, sprite->image.height);
  }
  return images;
}

// Whether the picture fills its rectangle. Stretched over the screen it must reach the edges.
bool IsSolid(const Image& image) {
  const int right = image.width - 1, bottom = image.height - 1;
  return image.At(0, 0)[3] == 255 && image.At(right, 0)[3] == 255 &&
         image.At(0, bottom)[3] == 255 && image.At(right, bottom)[3] == 255;
}

// Repeats a tile's edge pixels around it, so that filtering shows no gap between neighbours.
void CopyWithRepeatedEdges(const Sprite& sprite, Image& page) {
  const Image& image = sprite.image;
  // The page bounds matter for a picture with a page of its own, where there is no border to fill.
  const int right = std::min(sprite.x + image.width + kSpace, page.width);
  const int bottom = std::min(sprite.y + image.height + kSpace, page.height);
  for (int y = std::max(sprite.y - kSpace, 0); y < bottom; ++y) {
    for (int x = std::max(sprite.x - kSpace, 0); x < right; ++x) {
      // With x = 2 and a width of 10, page columns 0 to 13 are filled: column 0 takes tile column
      // 0, and column 13 takes tile column 9.
      const uint8_t* from = image.At(std::clamp(x - sprite.x, 0, image.width - 1),
                                     std::clamp(y - sprite.y, 0, image.height - 1));
      std::memcpy(page.At(x, y), from, 4);
    }
  }
}

void Copy(const Sprite& sprite, Image& page) {
  for (int y = 0; y < sprite.image.height; ++y) {
    std::memcpy(page.At(sprite.x, sprite.y + y), sprite.image.At(0, y),
                size_t(sprite.image.width) * 4);
  }
}

// Gives empty and faint pixels the colour of their neighbours. They stay invisible, but
// filtering, which mixes colours before alpha, then makes no dark edges.
void SpreadColours(Image& page) {
  // 0 is a pixel without a usable colour, 1 one whose colour may be passed on, and 2 one already
  // queued for the next pass.
  std::vector<uint8_t> known(size_t(page.width) * page.height);
  std::vector<size_t> edge;
  for (size_t i = 0; i < known.size(); ++i) known[i] = page.pixels[i * 4 + 3] >= kFaint;

  const auto visitNeighbours = [&page](size_t i, const auto& visit) {
    const int x = static_cast<int>(i % page.width), y = static_cast<int>(i / page.width);
    for (int ny = std::max(y - 1, 0); ny <= std::min(y + 1, page.height - 1); ++ny) {
      for (int nx = std::max(x - 1, 0); nx <= std::min(x + 1, page.width - 1); ++nx) {
        visit(size_t(ny) * page.width + nx);
      }
    }
  };

  for (size_t i = 0; i < known.size(); ++i) {
    if (known[i]) continue;
    bool atEdge = false;
    visitNeighbours(i, [&](size_t n) { atEdge = atEdge || known[n]; });
    if (atEdge) edge.push_back(i);
  }
  for (int pass = 0; pass < kSpread; ++pass) {
    for (const size_t i : edge) {
      int sum[3] = {}, count = 0;
      visitNeighbours(i, [&](size_t n) {
        if (known[n] != 1) return;
        for (int c = 0; c < 3; ++c) sum[c] += page.pixels[n * 4 + c];
        ++count;
      });
      // The count is never 0, because a pixel gets into the edge only beside one that is known.
      // Alpha stays as it was.
      for (int c = 0; c < 3; ++c) page.pixels[i * 4 + c] = static_cast<uint8_t>(sum[c] / count);
    }
    std::vector<size_t> next;
    // Marked only after the whole edge has its colours, so that pixels of one pass don't feed each
    // other and the order doesn't matter.
    for (const size_t i : edge) known[i] = 1;
    for (const size_t i : edge) {
      visitNeighbours(i, [&](size_t n) {
        if (known[n]) return;
        known[n] = 2;  // waits for the next pass
        next.push_back(n);
      });
    }
    edge = std::move(next);
  }
}

void WritePng(const Image& image, const std::filesystem::path& file) {
  png_image png = {};
  png.version = PNG_IMAGE_VERSION;
  png.width = static_cast<png_uint_32>(image.width);
  png.height = static_cast<png_uint_32>(image.height);
  png.format = PNG_FORMAT_RGBA;
  // libpng reports failure by its return value and message. A row stride of 0 means that rows
  // follow each other without padding.
  if (!png_image_write_to_file(&png, file.c_str(), 0, image.pixels.data(), 0, nullptr)) {
    throw std::runtime_error(file.string() + ": " + png.message);
  }
}

void WriteText(const std::filesystem::path& file, const std::string& text) {
  std::ofstream out(file, std::ios::binary);
  out << text;
  // Closing flushes the buffer, so a full disk may show only now. The check has to come after it.
  out.close();
  if (!out) throw std::runtime_error(file.string() + ": can't be written");
}

std::string Describe(const Sprite& s) {
  std::ostringstream line;
  line << "sprite " << s.path << ' ' << s.page << ' ' << s.x << ' ' << s.y << ' ' << s.image.width
       << ' ' << s.image.height << "  " << s.scale << ' ' << s.offsetX << ' ' << s.offsetY << ' '
       << s.fullWidth << ' ' << s.fullHeight << ' ' << s.pivot[0] << ' ' << s.pivot[1];
  for (const double border : s.border) line << ' ' << border;
  line << '\n';
  return line.str();
}

std::string PageName(const std::string& atlas, size_t page) {
  return atlas + "_" + std::to_string(page) + ".png";
}

// The page files that an atlas names.
std::vector<std::string> Pages(const std::string& atlasText) {
  std::vector<std::string> pages;
  std::istringstream lines(atlasText);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string kind, file;
    if (words >> kind >> file && kind == "page") pages.push_back(file);
  }
  return pages;
}

bool IsComplete(const std::string& name, const std::filesystem::path& output) {
  if (!std::filesystem::exists(output / (name + ".atlas"))) return false;
  const auto pages = Pages(ReadText(output / (name + ".atlas")));
  return std::all_of(pages.begin(), pages.end(), [&output](const std::string& page) {
    return std::filesystem::exists(output / page);
  });
}

// Draws all files and reports the broken ones.
bool DrawAll(const std::vector<SvgFile>& files, const std::filesystem::path& cache,
             std::vector<Sprite>& sprites) {
  std::vector<std::vector<Sprite>> drawn(files.size());
  std::vector<std::string> errors(files.size());
  // Each call writes only its own slots, so no lock is needed. Exceptions are caught inside, as
  // one leaving a thread would end the program.
  InParallel(files.size(), [&](size_t i) {
    try {
      drawn[i] = DrawSprites(files[i], cache);
    } catch (const std::exception& error) {
      errors[i] = error.what();
    }
  });

  bool good = true;
  std::set<std::string> taken;
  for (size_t i = 0; i < files.size(); ++i) {
    for (const Sprite& sprite : drawn[i]) {
      // Results are joined in file order, so of two files with the same sprite path the later one
      // is dropped whole, whichever was drawn first.
      if (!taken.insert(sprite.path).second) errors[i] = sprite.path + " exists already";
    }
    if (errors[i].empty()) {
      std::move(drawn[i].begin(), drawn[i].end(), std::back_inserter(sprites));
      continue;
    }
    std::replace(errors[i].begin(), errors[i].end(), '\n', ' ');
    std::cerr << files[i].file.string() << ": " << errors[i] << '\n';
    good = false;
  }
  return good;
}

}  // namespace

// The threads and the caller take the next free index until none is left: 3 items on 8 cores start
// 2 threads. The work must be fit to run concurrently and must not throw. The jthreads join when
// they go out of scope, so all work is done on return.
void InParallel(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  const auto run = [&] {
    for (size_t i = next++; i < count; i = next++) work(i);
  };
  std::vector<std::jthread> threads;
  // The number of cores may be reported as 0.
  const size_t cores = std::max(1u, std::thread::hardware_concurrency());
  for (size_t i = 1; i < std::min(count, cores); ++i) threads.emplace_back(run);
  run();
}

bool BuildAtlas(const std::string& name, const std::vector<SvgFile>& files,
                const Folders& folders) {
  uint64_t state = Hash(kVersion);
  // Each hash starts from the one before, so a changed, added, removed or reordered file changes
  // the state.
  for (const SvgFile& file : files) state = Hash(file.path + std::to_string(file.hash), state);
  // The output folder is part of the name, so builds into different folders can share a cache
  // without overwriting each other's stamp.
  const std::filesystem::path stamp =
      folders.cache / (name + "-" + std::to_string(Hash(folders.output.string())) + ".stamp");
  if (ReadText(stamp) == std::to_string(state) && IsComplete(name, folders.output)) return true;

  std::vector<Sprite> sprites;
  const bool good = DrawAll(files, folders.cache, sprites);

  for (Sprite& sprite : sprites) sprite.tile = sprite.tile || IsSolid(sprite.image);

  std::vector<Image> pages = Pack(sprites);
  for (const Sprite& sprite : sprites) {
    if (!sprite.tile) Copy(sprite, pages[sprite.page]);
  }
  // Without a stamp, a build that stops halfway is done again. The old pages go too, because the
  // new atlas may have fewer.
  std::filesystem::remove(stamp);
  RemoveAtlas(name, folders.output);
  std::vector<std::string> errors(pages.size());
  InParallel(pages.size(), [&](size_t i) {
    // Tiles are copied after spreading, so they cover any colour that ran into their place and
    // keep their own pixels as drawn.
    SpreadColours(pages[i]);
    for (const Sprite& sprite : sprites) {
      if (sprite.tile && sprite.page == static_cast<int>(i)) {
        CopyWithRepeatedEdges(sprite, pages[i]);
      }
    }
    try {
      WritePng(pages[i], folders.output / PageName(name, i));
    } catch (const std::exception& error) {
      errors[i] = error.what();
    }
  });
  for (const std::string& error : errors) {
    if (!error.empty()) throw std::runtime_error(error);
  }

  std::string text;
  for (size_t i = 0; i < pages.size(); ++i) {
    text += "page " + PageName(name, i) + " " + std::to_string(pages[i].width) + " " +
            std::to_string(pages[i].height) + "\n";
  }
  for (const Sprite& sprite : sprites) text += Describe(sprite);
  WriteText(folders.output / (name + ".atlas"), text);
  if (good) WriteText(stamp, std::to_string(state));  // else the fault is told again next time
  return good;
}

void RemoveAtlas(const std::string& name, const std::filesystem::path& output) {
  const std::filesystem::path file = output / (name + ".atlas");
  // The atlas file is the only list of its pages, so it goes last.
  for (const std::string& page : Pages(ReadText(file))) std::filesystem::remove(output / page);
  std::filesystem::remove(file);
}
