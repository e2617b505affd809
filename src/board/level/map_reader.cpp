/*
 * Reads the XML text of a level into a Map, or logs why it can't. ReadMap parses the document and
 * calls ReadMapNode, which checks the map's own attributes, then reads the tilesets, then the
 * layers, whose tile numbers are resolved to pointers into those tilesets. A helper that meets
 * something wrong calls Refuse, whose exception goes straight to ReadMap, so the functions between
 * don't test for errors and no half-read map is returned.
 */
#include "board/level/map_reader.h"

#include <zlib.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <pugixml.hpp>

#include "board/board_types.h"
#include "board/level/tile_look.h"
#include "engine/basics/log.h"
#include "engine/files/base64.h"

namespace {

constexpr int kMostTiles = 1 << 16;  // of a tileset

// The upper bits of a placed tile's number say how it is flipped.
constexpr std::uint32_t kFlippedHorizontally = 1u << 31;
constexpr std::uint32_t kFlippedVertically = 1u << 30;
// The 29 bits below this one hold the tile's number: 0x80000005 is tile 5, flipped horizontally.
constexpr std::uint32_t kFlippedAntiDiagonally = 1u << 29;
constexpr std::uint32_t kTileId = kFlippedAntiDiagonally - 1;

struct Refusal {
  std::ptrdiff_t place;  // in the file's text
  std::string reason;
};

template <class... Args>
[[noreturn]] void Refuse(pugi::xml_node node, fmt::format_string<Args...> reason, Args&&... args) {
  throw Refusal{node.offset_debug(), fmt::format(reason, std::forward<Args>(args)...)};
}

std::string_view Trimmed(std::string_view text) {
  const auto isSpace = [](char c) { return std::isspace(static_cast<unsigned char>(c)) != 0; };
  while (!text.empty() && isSpace(text.front())) text.remove_prefix(1);
  while (!text.empty() && isSpace(text.back())) text.remove_suffix(1);
  return text;
}

// Spaces around the number are allowed, other text is not. Empty text fails and leaves `number` as
// it was, which ReadTileSet uses for its default.
template <class T>
bool ParseNumber(std::string_view text, T& number) {
  text = Trimmed(text);
  const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
  return result.ec == std::errc() && result.ptr == text.data() + text.size();
}

// The view points into the document's memory, so whatever outlives the document has to be copied.
std::string_view TextOf(pugi::xml_node node, const char* name) {
  const pugi::xml_attribute attribute = node.attribute(name);
  if (!attribute) Refuse(node, "<{}> has no \"{}\"", node.name(), name);
  return attribute.value();
}

int NumberOf(pugi::xml_node node, const char* name) {
  int number = 0;
  const std::string_view text = TextOf(node, name);
  if (!ParseNumber(text, number)) Refuse(node, "{}=\"{}\" is not a number", name, text);
  return number;
}
// The fallback is for an absent attribute; one that is there but malformed is still refused.
int NumberOf(pugi::xml_node node, const char* name, int otherwise) {
  return node.attribute(name) ? NumberOf(node, name) : otherwise;
}

// An owner without <properties> gives an empty collection, because pugixml's null node has no
// children.
PropertyCollection ReadProperties(pugi::xml_node owner) {
  PropertyCollection properties;
  for (pugi::xml_node property : owner.child("properties").children()) {
    const std::string_view name = TextOf(property, "name"), value = TextOf(property, "value");
    if (name.empty()) Refuse(property, "Property {} with value{} not found!", name, value);
    if (!properties.Add(name, value)) {
      Refuse(property, "Multiple properties of name {} exist with different values: {} and {}",
             name, value, properties.GetPropertyAsString(name));
    }
  }
  return properties;
}

// ---- Tilesets

// Plain floor is a checkerboard of a tileset's first two tiles.
bool HasCheckerboard(const TileSet& set) {
  return set.Tiles.size() > 1 &&
         set.Tiles[0].Properties.GetPropertyAsString("cell_type") == "empty";
}

TileSet ReadTileSet(pugi::xml_node node, int place) {
  TileSet set;
  set.Name = TextOf(node, "name");
  int firstId = 1;
  // Without firstgid the text is empty, and firstId keeps its 1.
  ParseNumber(node.attribute("firstgid").value(), firstId);
  if (firstId < 1) Refuse(node, "firstgid can't be {}", firstId);
  set.FirstId = static_cast<std::uint32_t>(firstId);
  set.TileWidth = NumberOf(node, "tilewidth");
  set.TileHeight = NumberOf(node, "tileheight");

  const pugi::xml_node image = node.child("image");
  if (!image) Refuse(node, "tileset \"{}\" has no <image>", set.Name);
  std::string_view source = TextOf(image, "source");
  // "art/ground.png" becomes "ground". With no slash, rfind gives npos, and npos + 1 is 0, so
  // nothing is cut off.
  source.remove_prefix(source.rfind('/') + 1);
  set.Image = source.substr(0, source.rfind('.'));
  if (!IsKnownSheet(set.Image)) Refuse(node, "there are no pictures \"{}\"", set.Image);

  const int spacing = NumberOf(node, "spacing", 0), margin = NumberOf(node, "margin", 0);
  // How many tiles fit along one side. Three tiles of 32 with a spacing of 2 and a margin of 1
  // take 102 pixels: room is 102 - (2 - 2) = 102, step is 32 + 2 = 34, and 102 / 34 gives 3. One
  // spacing is added back because none follows the last tile.
  const auto fitting = [&](const char* side, int tile) {
    const std::int64_t room =
        std::int64_t{NumberOf(image, side)} - (2 * std::int64_t{margin} - spacing);
    const std::int64_t step = std::int64_t{tile} + spacing;
    // A step of 0 or less gives no tiles, which the check of the count refuses. The clamp keeps
    // the product of both sides within 64 bits.
    return step > 0 ? std::clamp<std::int64_t>(room / step, 0, kMostTiles) : 0;
  };
  const std::int64_t count = fitting("width", set.TileWidth) * fitting("height", set.TileHeight);
  if (count < 1 || count > kMostTiles) Refuse(node, "tileset \"{}\" has {} tiles", set.Name, count);

  set.Tiles.resize(static_cast<std::size_t>(count));
  for (int i = 0; Tile & tile : set.Tiles) {
    // CurrentID and TileSet are used as indices by Place and BuildCells, so the tiles must stay in
    // this order.
    tile.OriginalID = set.FirstId + static_cast<std::uint32_t>(i);
    tile.CurrentID = i++;
    tile.TileSet = place;
  }
  for (pugi::xml_node tile : node.children("tile")) {
    const int id = NumberOf(tile, "id");
    // Entries for tiles outside the picture are skipped. If an id comes twice, the first entry
    // with properties counts.
    if (id < 0 || id >= count) continue;
    PropertyCollection& properties = set.Tiles[static_cast<std::size_t>(id)].Properties;
    if (properties.empty()) properties = ReadProperties(tile);
  }
  // Place puts the second tile on odd cells, so it needs a cell_type as well; without one,
  // AddGround would disable those cells.
  if (HasCheckerboard(set) && !set.Tiles[1].Properties.HasProperty("cell_type")) {
    set.Tiles[1].Properties.Add("cell_type", "empty");
  }
  return set;
}

// ---- Layers

std::string Inflate(pugi::xml_node data, std::string_view packed, std::size_t size) {
  std::string bytes(size, '\0');
  z_stream stream{};
  // Adding 32 to the window bits lets zlib recognise a gzip or zlib header by itself, so one call
  // serves both compressions.
  if (inflateInit2(&stream, 32 + MAX_WBITS) != Z_OK) Refuse(data, "no memory to unpack a layer");
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = static_cast<uInt>(packed.size());
  stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
  stream.avail_out = static_cast<uInt>(size);
  inflate(&stream, Z_FINISH);
  // Success is judged by the full buffer, not by what inflate returns: data beyond the layer's
  // size is ignored, too little is refused.
  const bool isWhole = stream.avail_out == 0;
  // Has to come before Refuse, whose exception would otherwise skip it and leak the stream's
  // memory.
  inflateEnd(&stream);
  if (!isWhole) Refuse(data, "the layer's data ends early");
  return bytes;
}

void ReadBase64(pugi::xml_node data, std::vector<std::uint32_t>& ids) {
  std::string text = data.text().get();
  std::erase_if(text, [](char c) { return std::isspace(static_cast<unsigned char>(c)) != 0; });
  std::optional<std::string> bytes = FromBase64(text);
  if (!bytes) Refuse(data, "the layer's data is not Base64");

  const std::string_view compression = data.attribute("compression").value();
  const std::size_t size = ids.size() * 4;
  if (compression == "gzip" || compression == "zlib") {
    bytes = Inflate(data, *bytes, size);
  } else if (!compression.empty()) {
    Refuse(data, "Unknown compression: {}", compression);
  }
  if (bytes->size() < size) Refuse(data, "the layer's data ends early");
  const auto* byte = reinterpret_cast<const unsigned char*>(bytes->data());
  for (std::uint32_t& id : ids) {
    // Put together from the lowest byte up, whatever the machine's byte order: 5, 1, 0, 0 is 5 +
    // 256 = 261.
    id = byte[0] | std::uint32_t{byte[1]} << 8 | std::uint32_t{byte[2]} << 16 |
         std::uint32_t{byte[3]} << 24;
    byte += 4;
  }
}

// Calls `each` with the parts of the text that are not empty.
template <class F>
void Split(std::string_view text, std::string_view separators, F each) {
  while (!text.empty()) {
    // With no separator left, the rest of the text is the last part; the two min calls keep npos
    // and end + 1 within the text.
    const std::size_t end = std::min(text.find_first_of(separators), text.size());
    if (end > 0) each(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

void ReadCsv(pugi::xml_node data, int width, std::vector<std::uint32_t>& ids) {
  std::size_t row = 0;
  Split(data.text().get(), "\r\n", [&](std::string_view line) {
    if (Trimmed(line).empty()) return;
    // Each line that isn't blank starts a row of its own: with a width of 10, the third begins at
    // 20. Cells that a short line leaves out keep 0, no tile. Within a line the place just runs
    // on, so a layer written on a single line is read too.
    std::size_t at = row++ * static_cast<std::size_t>(width);
    Split(line, ",", [&](std::string_view field) {
      if (Trimmed(field).empty()) return;
      if (at >= ids.size()) Refuse(data, "the layer's data has more entries than cells");
      if (!ParseNumber(field, ids[at++])) Refuse(data, "\"{}\" is not a tile", field);
    });
  });
}

// Unlike CSV, this form must have exactly one entry for each cell.
void ReadTileNodes(pugi::xml_node data, std::vector<std::uint32_t>& ids) {
  std::size_t at = 0;
  for (pugi::xml_node tile : data.children("tile")) {
    if (at == ids.size()) Refuse(data, "the layer's data has more entries than cells");
    const std::string_view id = TextOf(tile, "gid");
    if (!ParseNumber(id, ids[at++])) Refuse(tile, "\"{}\" is not a tile", id);
  }
  if (at < ids.size()) Refuse(data, "Not enough tile nodes to fill data");
}

// Gives null for a number that no tileset covers; Place then leaves the cell without a tile and
// the map is still accepted.
const Tile* FindTile(const std::vector<TileSet>& sets, std::uint32_t id) {
  for (const TileSet& set : sets) {
    const std::size_t index = id - set.FirstId;  // wraps for the ids before it
    if (id >= set.FirstId && index < set.Tiles.size()) return &set.Tiles[index];
  }
  return nullptr;
}

PlacedTile Place(const std::vector<TileSet>& sets, std::uint32_t id, bool isOddCell) {
  const Tile* tile = FindTile(sets, id & kTileId);
  if (!tile) return {};
  // On odd cells the first tile is swapped for the second: column 3, row 2 adds up to 5, so that
  // cell gets Tiles[1]. The flips stay as placed.
  if (isOddCell && tile->CurrentID == 0) {
    const TileSet& set = sets[static_cast<std::size_t>(tile->TileSet)];
    if (HasCheckerboard(set)) tile = &set.Tiles[1];
  }
  return {tile, (id & kFlippedHorizontally) != 0, (id & kFlippedVertically) != 0,
          (id & kFlippedAntiDiagonally) != 0};
}

// "New-3" holds tiles of the area 3.
void SplitName(pugi::xml_node node, Layer& layer) {
  const std::string_view name = layer.Name;
  const std::size_t dash = name.find('-');
  layer.NameWithoutIndex = name.substr(0, dash);
  if (dash == std::string_view::npos) return;
  // The suffix ends at a second dash, so "New-3-top" is area 3. Without one, the huge count that
  // npos yields is cut at the end of the name.
  const std::string_view suffix = name.substr(dash + 1, name.find('-', dash + 1) - dash - 1);
  if (suffix == "HiddenArea") {
    layer.Index = MatchConsts::HIDDEN_AREA_INDEX;
  } else if (!ParseNumber(suffix, layer.Index)) {
    Refuse(node, "layer \"{}\" has no area number after the dash", name);
  }
}

Layer ReadLayer(pugi::xml_node node, const Map& map) {
  Layer layer;
  layer.Name = TextOf(node, "name");
  if (layer.Name.empty()) layer.Name = "Layer";
  SplitName(node, layer);
  layer.Width = NumberOf(node, "width", 0);
  layer.Height = NumberOf(node, "height", 0);
  // BuildCells relies on this limit to stay inside the grid.
  if (layer.Width < 0 || layer.Width > map.Width || layer.Height < 0 || layer.Height > map.Height) {
    Refuse(node, "layer \"{}\" is larger than the map", layer.Name);
  }
  layer.Properties = ReadProperties(node);

  const pugi::xml_node data = node.child("data");
  if (!data) Refuse(node, "layer \"{}\" has no <data>", layer.Name);
  std::vector<std::uint32_t> ids(static_cast<std::size_t>(layer.Width * layer.Height));
  const std::string_view encoding = data.attribute("encoding").value();
  if (encoding == "csv") {
    ReadCsv(data, layer.Width, ids);
  } else if (encoding == "base64") {
    ReadBase64(data, ids);
  } else if (encoding.empty()) {
    ReadTileNodes(data, ids);
  } else {
    Refuse(data, "Unknown encoding: {}", encoding);
  }

  layer.Tiles.resize(ids.size());
  for (std::size_t i = 0; i < ids.size(); ++i) {
    if (ids[i] == 0) continue;
    const int at = static_cast<int>(i);
    // The width can't be 0 here, since there would be no ids to go through.
    layer.Tiles[i] = Place(map.TileSets, ids[i], (at % layer.Width + at / layer.Width) % 2 != 0);
  }
  return layer;
}

// Changes Name alone, after SplitName has done its work: a second "New-3" becomes "New-32" and
// still belongs to area 3. Splitting the new name would give area 32.
void GiveUniqueName(Layer& layer, const std::vector<Layer>& others) {
  const auto isTaken = [&](const std::string& name) {
    return std::ranges::find(others, name, &Layer::Name) != others.end();
  };
  if (!isTaken(layer.Name)) return;
  std::string name;
  for (int i = 2; name.empty() || isTaken(name); ++i) name = fmt::format("{}{}", layer.Name, i);
  LogInfo("Renaming layer \"{}\" to \"{}\" to make a unique name.", layer.Name, name);
  layer.Name = std::move(name);
}

// ---- The map

std::string Lower(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return lower;
}

RenderOrder ReadRenderOrder(pugi::xml_node node) {
  // In the order of RenderOrder, as the index found is cast to it.
  constexpr std::array<std::string_view, 4> kNames = {"right-down", "right-up", "left-down",
                                                      "left-up"};
  const pugi::xml_attribute attribute = node.attribute("renderorder");
  if (!attribute) return RenderOrder::Right_Down;
  std::string name = Lower(attribute.value());
  std::ranges::replace(name, '_', '-');
  const auto found = std::ranges::find(kNames, name);
  if (found == kNames.end()) Refuse(node, "there is no render order \"{}\"", attribute.value());
  return static_cast<RenderOrder>(found - kNames.begin());
}

void CheckStart(pugi::xml_node node, const Map& map) {
  const std::string start = map.Properties.GetPropertyAsString("StartingPoint");
  // With no comma this equals the size, and the && stops before substr(comma + 1) could throw. "4,
  // 7" is column 4, row 7; a third number makes the second part unreadable.
  const std::size_t comma = std::min(start.find(','), start.size());
  int x = -1, y = -1;
  const bool isPoint = comma < start.size() && ParseNumber(start.substr(0, comma), x) &&
                       ParseNumber(start.substr(comma + 1), y);
  if (!isPoint || x < 0 || y < 0 || x >= map.Width || y >= map.Height) {
    Refuse(node, "StartingPoint \"{}\" is not a cell of the map", start);
  }
}

Map ReadMapNode(pugi::xml_node node) {
  if (Lower(TextOf(node, "orientation")) != "orthogonal") {
    Refuse(node, "the map must be orthogonal, not {}", node.attribute("orientation").value());
  }
  Map map;
  map.MapRenderOrder = ReadRenderOrder(node);
  map.Width = NumberOf(node, "width");
  map.Height = NumberOf(node, "height");
  map.TileWidth = NumberOf(node, "tilewidth");
  map.TileHeight = NumberOf(node, "tileheight");
  if (std::min(map.Width, map.Height) < 1 ||
      std::max(map.Width, map.Height) > MatchConsts::MAX_MAP_SIZE) {
    Refuse(node, "a map can't have {} x {} cells", map.Width, map.Height);
  }
  map.Properties = ReadProperties(node);
  CheckStart(node, map);
  if (!map.SecondsToPlay()) Refuse(node, "Timer must read hours:minutes:seconds");

  // The tilesets have to be complete before the layers, which point into their tiles. Moving the
  // map later keeps these pointers valid, because a moved vector hands over its memory.
  for (pugi::xml_node set : node.children("tileset")) {
    map.TileSets.push_back(ReadTileSet(set, static_cast<int>(map.TileSets.size())));
  }
  for (pugi::xml_node child : node.children("layer")) {
    Layer layer = ReadLayer(child, map);
    GiveUniqueName(layer, map.Layers);
    map.Layers.push_back(std::move(layer));
  }
  return map;
}

}  // namespace

std::optional<Map> ReadMap(std::string_view name, std::string_view text) {
  const auto report = [&](std::ptrdiff_t place, std::string_view reason) {
    const auto end = std::clamp<std::ptrdiff_t>(place, 0, std::ssize(text));
    LogError("level {}, line {}: {}", name, 1 + std::count(text.begin(), text.begin() + end, '\n'),
             reason);
  };
  pugi::xml_document document;
  const pugi::xml_parse_result parsed = document.load_buffer(text.data(), text.size());
  if (!parsed) {
    report(parsed.offset, parsed.description());
    return {};
  }
  try {
    Map map = ReadMapNode(document.document_element());
    // The map holds its own copies of all texts, so the document can go when ReadMap returns.
    map.Name = name;
    return map;
  } catch (const Refusal& refusal) {
    report(refusal.place, refusal.reason);
    return {};
  }
}
