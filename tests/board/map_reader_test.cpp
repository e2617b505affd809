#include "board/level/map_reader.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "board/level/tile_look.h"
#include "engine/basics/log.h"

namespace {

struct MapText {
  std::string attributes = R"(orientation="orthogonal" width="3" height="2")";
  std::string properties =
      R"(<property name="StartingPoint" value="2,1"/><property name="Timer" value="0:5:0"/>)";
  std::string tileSet =
      R"(<tileset firstgid="1" name="cells" tilewidth="84" tileheight="84">
           <image source="../a/cells_sheet.png" width="1024" height="170"/>
           <tile id="0"><properties><property name="Cell_Type" value="EMPTY"/></properties></tile>
           <tile id="4"><properties><property name="Accessible" value="1"/></properties></tile>
         </tileset>
         <tileset firstgid="37" name="borders" tilewidth="76" tileheight="76">
           <image source="borders_sheet.png" width="456" height="456"/>
         </tileset>)";
  std::string layerName = "Main";
  std::string data = R"(<data encoding="csv">1,1,1,
      2147483653,99999,0</data>)";

  std::string Text() const {
    return "<map " + attributes + R"( tilewidth="76" tileheight="76"><properties>)" + properties +
           "</properties>" + tileSet + "<layer name=\"" + layerName + R"(" width="3" height="2">)" +
           data + "</layer></map>";
  }
};

struct LogLines {
  LogLines() {
    ListenToLog([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors.emplace_back(text);
    });
  }
  ~LogLines() { ListenToLog({}); }

  std::vector<std::string> errors;
};

}  // namespace

TEST(MapProperties, AreNumbersOnlyWithoutOtherText) {
  PropertyCollection properties;
  properties.Add("Speed", "1.5");
  properties.Add("Size", "3 cells");
  properties.Add("Dark", "TRUE");
  EXPECT_EQ(properties.GetPropertyAsFloat("speed"), 1.5f);
  EXPECT_EQ(properties.GetPropertyAsInt("speed"), 0);
  EXPECT_EQ(properties.GetPropertyAsFloat("size"), 0);
  EXPECT_TRUE(properties.GetPropertyAsBoolean("dark"));
  EXPECT_FALSE(properties.GetPropertyAsBoolean("light"));
}

TEST(MapReader, ReadsAllFormsOfLayerData) {
  const std::string forms[] = {
      R"(<data encoding="csv">1,1,1,
2147483653,99999,0</data>)",
      R"(<data encoding="csv">
1,1,1,

2147483653,99999,</data>)",
      R"(<data><tile gid="1"/><tile gid="1"/><tile gid="1"/><tile gid="2147483653"/>
         <tile gid="99999"/><tile gid="0"/></data>)",
      R"(<data encoding="base64"> AQAAAAEAAAABAAAA
         BQAAgJ+GAQAAAAAA </data>)",
      R"(<data encoding="base64" compression="zlib">eJxjZGBgYIRiVgaGhvltIBYDAwANuAGv</data>)",
      R"(<data encoding="base64" compression="gzip">H4sIAAAAAAACA2NkYGBghGJWBoaG+W0gFgMDAL/YJ8EYAAAA</data>)"};
  for (const std::string& form : forms) {
    MapText text;
    text.data = form;
    const auto map = ReadMap("level_1", text.Text());
    ASSERT_TRUE(map) << form;
    const Layer& layer = map->Layers.at(0);
    // Plain floor is a checkerboard of the first two tiles.
    EXPECT_EQ(layer.At(0, 0).Tile->OriginalID, 1u) << form;
    EXPECT_EQ(layer.At(1, 0).Tile->OriginalID, 2u) << form;
    EXPECT_EQ(layer.At(1, 0).Tile->Properties.GetPropertyAsString("cell_type"), "empty");
    EXPECT_EQ(layer.At(0, 1).Tile->OriginalID, 5u) << form;
    EXPECT_TRUE(layer.At(0, 1).flippedHorizontally);
    EXPECT_TRUE(layer.At(0, 1).Tile->Properties.HasProperty("accessible"));
    EXPECT_FALSE(layer.At(1, 1)) << "no tileset has this tile";
    EXPECT_FALSE(layer.At(2, 1));
  }
}

TEST(MapReader, FindsTheAreaInTheNameOfALayer) {
  struct {
    const char *name, *kind;
    int index;
  } const cases[] = {{"Main", "Main", 0},
                     {"New-3", "New", 3},
                     {"New-HiddenArea", "New", 66},
                     {"New-3-b", "New", 3},
                     {"Edges Overlay", "Edges Overlay", 0}};
  for (const auto& [name, kind, index] : cases) {
    MapText text;
    text.layerName = name;
    const auto map = ReadMap("level_1", text.Text());
    ASSERT_TRUE(map) << name;
    EXPECT_EQ(map->Layers[0].NameWithoutIndex, kind);
    EXPECT_EQ(map->Layers[0].Index, index);
  }

  std::string twice = MapText().Text();
  const std::size_t layer = twice.find("<layer");
  twice.insert(layer, twice.substr(layer, twice.find("</map>") - layer));
  const auto map = ReadMap("level_1", twice);
  EXPECT_EQ(map->Layers.at(1).Name, "Main2");
  EXPECT_EQ(map->Layers.at(1).NameWithoutIndex, "Main");
}

TEST(MapReader, RefusesABrokenMapAndSaysWhy) {
  const std::string cut = R"(<data encoding="base64" compression="zlib">eJxjZGBgYIRiVgaG</data>)";
  struct {
    std::string MapText::*part;
    std::string value, reason;
  } const cases[] = {
      {&MapText::attributes, R"(orientation="isometric" width="3" height="2")", "orthogonal"},
      {&MapText::attributes, R"(orientation="orthogonal" width="3")", "no \"height\""},
      {&MapText::attributes, R"(orientation="orthogonal" width="3" height="0")", "3 x 0 cells"},
      {&MapText::attributes, R"(orientation="orthogonal" width="99999999" height="9")", "cells"},
      {&MapText::properties, R"(<property name="StartingPoint" value="3,1"/>)", "StartingPoint"},
      {&MapText::properties, R"(<property name="a" value="1"/><property name="A" value="2"/>)",
       "Multiple properties of name A exist with different values: 2 and 1"},
      {&MapText::tileSet, R"(<tileset firstgid="1" source="cells.tsx"/>)", "no \"name\""},
      {&MapText::tileSet,
       R"(<tileset name="a" tilewidth="0" tileheight="0"><image source="cells_sheet.png" width="9" height="9"/></tileset>)",
       "0 tiles"},
      {&MapText::properties, R"(<property name="StartingPoint" value="2,1"/>)", "Timer"},
      {&MapText::tileSet,
       R"(<tileset name="a" tilewidth="9" tileheight="9"><image source="a.png" width="9" height="9"/></tileset>)",
       "no pictures"},
      {&MapText::layerName, "Blockers-a", "no area number"},
      {&MapText::data, R"(<data encoding="hex">00</data>)", "Unknown encoding: hex"},
      {&MapText::data, R"(<data encoding="base64" compression="zstd">AAAA</data>)",
       "Unknown compression: zstd"},
      {&MapText::data, R"(<data><tile gid="1"/></data>)", "Not enough tile nodes to fill data"},
      {&MapText::data, R"(<data encoding="csv">1,1,1,1,1,1,1</data>)", "more entries than cells"},
      {&MapText::data, cut, "ends early"},
      {&MapText::data, "<data>", "line 8: Start-end tags mismatch"}};
  for (const auto& [part, value, reason] : cases) {
    MapText text;
    text.*part = value;
    LogLines log;
    EXPECT_FALSE(ReadMap("level_1", text.Text())) << value;
    ASSERT_EQ(log.errors.size(), 1u) << value;
    EXPECT_NE(log.errors[0].find(reason), std::string::npos) << log.errors[0];
  }
}

TEST(TileLook, TurnsAndVariesTiles) {
  MapText text;
  text.layerName = "Edges";
  // The rim's straight piece has 7 variants; a corner of two sides has one.
  text.data = R"(<data encoding="csv">47,42,3221225514,
536870954,1610612778,3758096426</data>)";
  const auto map = ReadMap("level_1", text.Text());
  ASSERT_TRUE(map);
  const auto look = [&](int x, int y) { return LookOf(*map, map->Layers[0], {x, y}); };

  const std::string variants[] = {"_10", "_12", "_13", "_14", "_15", "_16", "_18"};
  const std::string straight = look(0, 0).Sprite;
  EXPECT_TRUE(std::ranges::any_of(variants, [&](auto& v) { return straight.ends_with(v); }));
  EXPECT_EQ(straight, look(0, 0).Sprite) << "it must look the same each time";
  EXPECT_EQ(look(1, 0).Sprite, "art/board/tiles/borders_sheet_5");
  EXPECT_EQ(look(1, 0).SortingLayer, "Borders");
  EXPECT_EQ(look(2, 1).SortingOrder, 5);

  EXPECT_EQ(look(2, 0).Scale, (Vec2{-1, -1}));  // both ways
  EXPECT_EQ(look(0, 1).Rotation, 90);           // over the diagonal
  EXPECT_EQ(look(0, 1).Scale, (Vec2{-1, 1}));
  EXPECT_EQ(look(1, 1).Rotation, 90);  // and vertically
  EXPECT_EQ(look(1, 1).Scale, (Vec2{1, 1}));
  EXPECT_EQ(look(2, 1).Scale, (Vec2{1, -1}));  // all three
}
