/*
 * Rasterises the SVG art with librsvg and composes it with cairo into PNG files. A sprite path
 * goes to `Find`, which returns a `Part`, a rectangle within a drawn `Sheet`, and `Draw` paints
 * that part around a given middle. Sheets are drawn on first use and kept in `Impl` as long as the
 * `Pictures` object lives, so later calls reuse them. `SaveLevel` first collects its pictures and
 * sorts them, and only then paints.
 */
#include "pictures.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <map>
#include <string_view>

#include "board/board_types.h"
#include "board/level/tile_look.h"

namespace {

constexpr int kSide = MatchConsts::CELL_SIZE;

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Canvas = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Surface MakeSurface(int width, int height) {
  return {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

// A drawn file: one picture, or a sheet of squares
struct Sheet {
  Surface pixels{nullptr, cairo_surface_destroy};
  int width = 0, height = 0;
  int first = 0;  // number of the first square
};

struct Part {
  const Sheet* sheet = nullptr;
  int x = 0, y = 0, width = 0, height = 0;
};

// `attribute` includes the opening quote, so `atoi` starts at the first digit: width="640" gives
// 640. The space before "width" keeps it from matching "stroke-width". Only the text up to the
// first '>' is searched, so the root has to be the first tag; a missing attribute gives 0.
int RootNumber(std::string_view svg, std::string_view attribute) {
  const std::string_view root = svg.substr(0, svg.find('>'));
  const std::size_t at = root.find(attribute);
  return at == std::string_view::npos ? 0 : std::atoi(root.data() + at + attribute.size());
}

}  // namespace

struct Pictures::Impl {
  std::string content;
  std::map<std::string, Sheet> sheets;

  // The pointer stays valid while other sheets are added, because a `std::map` doesn't move its
  // elements; each `Part` relies on this. A file that can't be loaded gives null and isn't
  // remembered, so the next call tries again.
  const Sheet* SheetOf(const std::string& path) {
    const auto known = sheets.find(path);
    if (known != sheets.end()) return &known->second;
    const std::string file = content + "/" + path + ".svg";
    RsvgHandle* svg = rsvg_handle_new_from_file(file.c_str(), nullptr);
    if (!svg) return nullptr;
    gchar* text = nullptr;
    g_file_get_contents(file.c_str(), &text, nullptr, nullptr);
    Sheet sheet;
    sheet.width = RootNumber(text, " width=\"");
    sheet.height = RootNumber(text, " height=\"");
    sheet.first = RootNumber(text, "data-first=\"");
    g_free(text);
    sheet.pixels = MakeSurface(sheet.width, sheet.height);
    const Canvas canvas(cairo_create(sheet.pixels.get()), cairo_destroy);
    const RsvgRectangle all{0, 0, double(sheet.width), double(sheet.height)};
    rsvg_handle_render_document(svg, canvas.get(), &all, nullptr);
    g_object_unref(svg);
    return &sheets.emplace(path, std::move(sheet)).first->second;
  }

  // Finds a sprite by its path: a file of its own, or a numbered square of a sheet.
  Part Find(const std::string& sprite) {
    if (std::filesystem::exists(content + "/" + sprite + ".svg")) {
      const Sheet* sheet = SheetOf(sprite);
      return {sheet, 0, 0, sheet->width, sheet->height};
    }
    // "cells_sheet_1" splits at its last underscore into the sheet "cells_sheet" and the number 1.
    const std::size_t end = sprite.rfind('_');
    const Sheet* sheet = SheetOf(sprite.substr(0, end));
    if (!sheet) {
      fmt::print(stderr, "there is no picture \"{}\"\n", sprite);
      // `Draw` skips a part without a sheet, so a missing picture leaves a gap and the rest is
      // still drawn.
      return {};
    }
    const int number = std::atoi(sprite.c_str() + end + 1) - sheet->first;
    const int columns = sheet->width / kSide;
    // With 5 columns and a first number of 20, sprite 27 becomes square 7: column 2, row 1.
    return {sheet, number % columns * kSide, number / columns * kSide, kSide, kSide};
  }

  // `x` and `y` are its middle.
  void Draw(cairo_t* canvas, const Part& part, double x, double y, const TileLook& look) {
    if (!part.sheet) return;
    cairo_save(canvas);
    // These act on the picture from the last to the first: it is centred on the origin, scaled,
    // rotated and then moved to its place. Without the centring it would turn around its corner.
    // The angle is negated because cairo's positive angles turn clockwise on screen, where y grows
    // downwards.
    cairo_translate(canvas, x, y);
    cairo_rotate(canvas, -look.Rotation * kPi / 180);
    cairo_scale(canvas, look.Scale.x, look.Scale.y);
    cairo_translate(canvas, -part.width / 2.0, -part.height / 2.0);
    cairo_rectangle(canvas, 0, 0, part.width, part.height);
    cairo_set_source_surface(canvas, part.sheet->pixels.get(), -part.x, -part.y);
    cairo_fill(canvas);
    cairo_restore(canvas);
  }
};

Pictures::Pictures(std::string content) : _impl(std::make_unique<Impl>()) {
  _impl->content = std::move(content);
}
Pictures::~Pictures() = default;

void Pictures::SaveTileSet(const TmxTileSet& tiles, const std::string& file) {
  const Surface sheet = MakeSurface(tiles.columns * kSide, tiles.rows * kSide);
  const Canvas canvas(cairo_create(sheet.get()), cairo_destroy);
  TileSet set;
  set.Image = tiles.image;
  for (int i = 0; i < tiles.columns * tiles.rows; ++i) {
    const double x = (i % tiles.columns + 0.5) * kSide, y = (i / tiles.columns + 0.5) * kSide;
    if (tiles.image != "way_points") {
      _impl->Draw(canvas.get(), _impl->Find(SpriteOf(set, i)), x, y, {});
      continue;
    }
    // These have no picture in the game: the editor shows a coloured number.
    const auto properties = tiles.tiles.find(i);
    if (properties == tiles.tiles.end()) continue;
    // Only the first property counts. It gives the number and the colour: obstacles are red, nodes
    // green and runes blue, since the comparisons yield 0 or 1.
    const auto& [kind, number] = properties->second.front();
    cairo_set_source_rgb(canvas.get(), kind == "Obstacle", kind == "Node" ? 0.6 : 0.2,
                         kind == "Rune");
    cairo_arc(canvas.get(), x, y, kSide / 3.0, 0, 2 * kPi);
    cairo_fill(canvas.get());
    cairo_set_source_rgb(canvas.get(), 1, 1, 1);
    cairo_set_font_size(canvas.get(), kSide / 2.5);
    // Text starts at its left end on the baseline, so this centres it roughly: "12" begins 16
    // pixels left of the middle.
    cairo_move_to(canvas.get(), x - 8 * double(number.size()), y + 10);
    cairo_show_text(canvas.get(), number.c_str());
  }
  cairo_surface_write_to_png(sheet.get(), file.c_str());
}

// Writes chip kinds into `cells` along the way, so the caller's grid is changed.
void Pictures::SaveLevel(const Map& map, CellGrid& cells, const std::string& file, double scale) {
  // From back to front. "Obstacles" includes "Obstacles_2".
  constexpr std::array<std::string_view, 9> kSortingLayers = {
      "Cells",  "Borders", "Tiles",   "Edges_embelishments", "Veins", "Obstacles",
      "Chests", "Chips",   "IceChain"};
  struct Picture {
    std::size_t layer;
    int order;
    BoardPos at;
    TileLook look;
  };
  std::vector<Picture> pictures;
  const auto add = [&](TileLook look, BoardPos at) {
    // Layers match by prefix; a name that matches none gets index 9 and is drawn above all others.
    const auto layer = std::ranges::find_if(
        kSortingLayers, [&](std::string_view name) { return look.SortingLayer.starts_with(name); });
    const int order = look.SortingOrder;
    pictures.push_back({std::size_t(layer - kSortingLayers.begin()), order, at, std::move(look)});
  };
  const auto addPlain = [&](std::string sprite, const char* layer, int order, BoardPos at) {
    add({std::move(sprite), layer, order, 0, {1, 1}}, at);
  };
  for (const Layer& layer : map.Layers) {
    for (int i = 0; i < map.Width * map.Height; ++i) {
      const BoardPos at{i % map.Width, i / map.Width};
      TileLook look = LookOf(map, layer, at);
      if (look.Sprite.empty()) continue;
      if (look.SortingLayer == "Tiles") {  // ground is drawn over plain floor
        addPlain(fmt::format("art/board/tiles/cells_sheet_{}", (at.x + at.y) % 2), "Cells", 0, at);
      }
      add(std::move(look), at);
    }
  }
  for (Cell& cell : cells) {
    const BoardPos at = cell.BoardPos;
    for (int i = 0; i < 9 && cell.CellType == CellType::CT_Rune; ++i) {
      // The dirt covers the 3x3 cells around the rune: i = 5 is the cell to its right. The huge
      // order puts it above tiles of lower order in the same layer.
      addPlain(fmt::format("art/board/tiles/RuneDirt_{}", i), "Tiles", 1 << 20,
               at + BoardPos{i % 3 - 1, i / 3 - 1});
    }
    if (!cell.Enabled) continue;
    int& chip = cell.ChipType;
    const auto isOf = [&](const Cell* other) { return other && other->ChipType == chip; };
    // The first choice, from 1 to 5, depends only on the position: (3, 4) gives 1 + 12 % 7 % 5 =
    // 1. While the left or upper neighbour has the same kind, the next one is tried, and after the
    // highest comes 1 again.
    for (chip = 1 + at.x * at.y % 7 % 5;
         isOf(cells.Get(at.x - 1, at.y)) || isOf(cells.Get(at.x, at.y - 1));) {
      chip = chip % MatchConsts::MaxChipsCount + 1;
    }
    addPlain(fmt::format("art/board/chips/chip_{}_1", chip), "Chips", 0, at);
  }
  // The sort is stable, so pictures of equal layer and order stay in the order in which they were
  // added.
  std::ranges::stable_sort(pictures, {},
                           [](const Picture& p) { return std::pair(p.layer, p.order); });

  const Surface surface =
      MakeSurface(int(map.Width * kSide * scale), int(map.Height * kSide * scale));
  const Canvas canvas(cairo_create(surface.get()), cairo_destroy);
  cairo_set_source_rgb(canvas.get(), 0.55, 0.72, 0.78);
  cairo_paint(canvas.get());
  cairo_scale(canvas.get(), scale, scale);
  for (const Picture& picture : pictures) {
    _impl->Draw(canvas.get(), _impl->Find(picture.look.Sprite), (picture.at.x + 0.5) * kSide,
                (picture.at.y + 0.5) * kSide, picture.look);
  }
  cairo_surface_write_to_png(surface.get(), file.c_str());
}
