/*
 * Collects tilesets and layers in memory and turns them into the XML of a Tiled map. The size has
 * to be set first; then `AddTileSet` hands out tile ids and `Place` writes them into layers that
 * `LayerOf` creates on demand. `Text` reads it all at the end and changes nothing.
 */
#include "tmx.h"

#include <zlib.h>

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "board/board_types.h"
#include "engine/files/base64.h"

namespace {

void Write(pugi::xml_node owner, const TmxProperties& properties) {
  if (properties.empty()) return;
  pugi::xml_node list = owner.append_child("properties");
  for (const auto& [name, value] : properties) {
    pugi::xml_node property = list.append_child("property");
    property.append_attribute("name") = name.c_str();
    property.append_attribute("value") = value.c_str();
  }
}

// Each id becomes four bytes, lowest first, as Tiled expects: 300 is 2c 01 00 00. The bytes are
// then compressed with zlib and encoded as base64, which has to match the attributes that `Text`
// writes beside them.
std::string Pack(const std::vector<std::uint32_t>& ids) {
  std::string bytes;
  for (std::uint32_t id : ids) {
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(id >> shift & 0xff);
  }
  // `compressBound` gives the worst case; `compress2` overwrites `size` with the real length, and
  // the rest is cut off.
  uLongf size = compressBound(bytes.size());
  std::string packed(size, '\0');
  compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
            reinterpret_cast<const Bytef*>(bytes.data()), bytes.size(), Z_BEST_COMPRESSION);
  packed.resize(size);
  return ToBase64(packed);
}

}  // namespace

// Ids run on from one set to the next: after a 10 by 10 set that starts at 1, the next starts at
// 101. So a set's size mustn't change once another follows it. If the image is known, the new set
// is dropped together with its tile properties.
std::uint32_t TmxMap::AddTileSet(TmxTileSet set) {
  for (const TmxTileSet& known : tileSets) {
    if (known.image == set.image) return known.firstId;
  }
  if (!tileSets.empty()) {
    const TmxTileSet& last = tileSets.back();
    set.firstId = last.firstId + static_cast<std::uint32_t>(last.columns * last.rows);
  }
  tileSets.push_back(std::move(set));
  return tileSets.back().firstId;
}

// A new layer is filled with zeros, which mean no tile. The reference holds only until another
// layer is created, as that can move the vector's elements.
TmxLayer& TmxMap::LayerOf(const std::string& name) {
  const auto found = std::ranges::find(layers, name, &TmxLayer::name);
  if (found != layers.end()) return *found;
  layers.push_back(
      {name, {}, std::vector<std::uint32_t>(static_cast<std::size_t>(width * height))});
  return layers.back();
}

// `at` must lie within the map; an earlier tile in that cell is replaced.
void TmxMap::Place(const std::string& layer, BoardPos at, std::uint32_t id) {
  LayerOf(layer).ids[static_cast<std::size_t>(at.y * width + at.x)] = id;
}

std::string TmxMap::Text(const std::string& imageFolder) const {
  constexpr int kSide = MatchConsts::CELL_SIZE;
  const auto set = [](pugi::xml_node node, const char* name, const auto& value) {
    node.append_attribute(name) = value;
  };
  pugi::xml_document document;
  pugi::xml_node map = document.append_child("map");
  set(map, "version", "1.10");
  set(map, "orientation", "orthogonal");
  set(map, "renderorder", "right-down");
  set(map, "width", width);
  set(map, "height", height);
  set(map, "tilewidth", kSide);
  set(map, "tileheight", kSide);
  set(map, "infinite", 0);
  Write(map, properties);

  for (const TmxTileSet& tiles : tileSets) {
    pugi::xml_node node = map.append_child("tileset");
    set(node, "firstgid", tiles.firstId);
    set(node, "name", tiles.image.c_str());
    set(node, "tilewidth", kSide);
    set(node, "tileheight", kSide);
    set(node, "tilecount", tiles.columns * tiles.rows);
    set(node, "columns", tiles.columns);
    pugi::xml_node image = node.append_child("image");
    set(image, "source", (imageFolder + "/" + tiles.image + ".png").c_str());
    set(image, "width", tiles.columns * kSide);
    set(image, "height", tiles.rows * kSide);
    for (const auto& [id, tileProperties] : tiles.tiles) {
      pugi::xml_node tile = node.append_child("tile");
      set(tile, "id", id);
      Write(tile, tileProperties);
    }
  }

  int id = 0;
  for (const TmxLayer& layer : layers) {
    pugi::xml_node node = map.append_child("layer");
    set(node, "id", ++id);
    set(node, "name", layer.name.c_str());
    set(node, "width", width);
    set(node, "height", height);
    Write(node, layer.properties);
    pugi::xml_node data = node.append_child("data");
    set(data, "encoding", "base64");
    set(data, "compression", "zlib");
    data.text() = Pack(layer.ids).c_str();
  }
  std::ostringstream text;
  document.save(text, " ", pugi::format_default, pugi::encoding_utf8);
  return text.str();
}
