#include "board/level/cell_builder.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <sstream>

#include "board/level/map_reader.h"

namespace {

// A tile on a layer of a map with a single cell
struct Laid {
  const char* layer;
  std::string properties;  // name=value name=value
};

Cell BuildCell(const std::vector<Laid>& layers) {
  std::string sets, data;
  int id = 0;
  for (const Laid& laid : layers) {
    ++id;
    std::string properties;
    std::istringstream words(laid.properties);
    for (std::string word; words >> word;) {
      const std::size_t equals = word.find('=');
      properties += fmt::format(R"(<property name="{}" value="{}"/>)", word.substr(0, equals),
                                word.substr(equals + 1));
    }
    sets += fmt::format(R"(<tileset firstgid="{0}" name="set {0}" tilewidth="76" tileheight="76">
        <image source="cells_sheet.png" width="76" height="76"/>
        <tile id="0"><properties>{1}</properties></tile></tileset>)",
                        id, properties);
    data += fmt::format(
        R"(<layer name="{}" width="1" height="1"><data><tile gid="{}"/></data></layer>)",
        laid.layer, id);
  }
  const auto map = ReadMap("test", R"(<map orientation="orthogonal" width="1" height="1"
      tilewidth="76" tileheight="76"><properties>
      <property name="StartingPoint" value="0,0"/><property name="Timer" value="0:5:0"/></properties>)" +
                                       sets + data + "</map>");
  return map ? *BuildCells(*map).Get(0, 0) : Cell();
}

}  // namespace

TEST(CellBuilder, MakesGround) {
  const Cell floor = BuildCell({{"Main", "cell_type=empty"}});
  EXPECT_TRUE(floor.Enabled && floor.Visible && !floor.Locked);
  EXPECT_EQ(floor.TileType, TileType::TT_Normal_2);
  EXPECT_EQ(floor.ChipType, MatchConsts::ChipAvailableValue);
  EXPECT_EQ(floor.AreaIndex, 0);

  const Cell closed = BuildCell({{"New-2", "cell_type=grass"}});
  EXPECT_TRUE(closed.Locked && !closed.Visible);
  EXPECT_EQ(closed.TileType, TileType::TT_Grass);
  EXPECT_EQ(closed.AreaIndex, 2);
  EXPECT_TRUE(closed.HiddenParts.Has(CellPart::Tile));

  const Cell hidden = BuildCell({{"HiddenArea", "cell_type=sand"}});
  EXPECT_TRUE(hidden.Visible && !hidden.Locked);
  EXPECT_EQ(hidden.AreaIndex, MatchConsts::HIDDEN_AREA_INDEX);

  EXPECT_FALSE(BuildCell({{"Main", "cell_type=empty"}, {"Main", ""}}).Enabled);
}

TEST(CellBuilder, PutsThingsOnTheGround) {
  const Cell crate = BuildCell({{"Main", "cell_type=grass"}, {"Blockers", "cell_type=crate"}});
  EXPECT_FALSE(crate.Enabled);
  EXPECT_EQ(crate.CellType, CellType::CT_Crate);
  EXPECT_EQ(crate.ChipType, MatchConsts::NoChipEver);
  EXPECT_TRUE(crate.ContainsUnderBlockerTile);
  EXPECT_EQ(crate.UnderBlockerTileType, TileType::TT_Grass);

  const Cell ice = BuildCell({{"Main", "cell_type=sand"}, {"Blockers", "cell_type=ice broken=2"}});
  EXPECT_TRUE(ice.Enabled);
  EXPECT_EQ(ice.Ice, 2);
  EXPECT_EQ(ice.TileType, TileType::TT_Sand);
  EXPECT_TRUE(BuildCell({{"Main", "cell_type=ground"}}).Enabled);
  EXPECT_EQ(BuildCell({{"Blockers", "cell_type=ground"}}).CellType, CellType::CT_Crate);
  EXPECT_EQ(BuildCell({{"Blockers", "cell_type=chain type=double"}}).Chain, 2);

  // A fixed chip counts, whichever layer comes first.
  const Laid floor{"Main", "cell_type=empty"}, chip{"Game Pieces", "chip_type=3"};
  EXPECT_EQ(BuildCell({floor, chip}).ChipType, 3);
  EXPECT_EQ(BuildCell({chip, floor}).ChipType, 3);

  EXPECT_EQ(BuildCell({floor, {"Runes", "isRune=1"}}).CellType, CellType::CT_Rune);
  EXPECT_EQ(BuildCell({floor, {"Runes", ""}}).CellType, CellType::CT_Normal);
}

TEST(CellBuilder, ClosesCellsUnderLargePictures) {
  const Laid floor{"Main", "cell_type=empty"}, crate{"Blockers", "cell_type=crate"};
  const Cell obstacle = BuildCell({floor, {"Obstacle-4", "Unlockable=1"}});
  EXPECT_FALSE(obstacle.Enabled);
  EXPECT_EQ(obstacle.Obstacleid, 4);
  EXPECT_EQ(obstacle.AreaIndex, 0) << "of the ground";
  EXPECT_TRUE(obstacle.TileAttributes.Has(CellAttribute::CA_OB_OpenOnRepair));
  EXPECT_TRUE(obstacle.HiddenParts.Has(CellPart::Geometry));
  EXPECT_EQ(BuildCell({{"Obstacle-4", ""}}).AreaIndex, 4);

  EXPECT_TRUE(BuildCell({floor, {"Obstacle-4", "Accessible=1"}}).Enabled);
  EXPECT_FALSE(BuildCell({floor, {"Obstacle-4", "Accessible=1 obstacletype=river"}}).Enabled);
  EXPECT_EQ(BuildCell({floor, crate, {"Resource veins", "accessible=1"}}).CellType,
            CellType::CT_Crate);
  EXPECT_EQ(BuildCell({floor, crate, {"Resource veins", ""}}).TileType, TileType::TT_Normal_2);
  EXPECT_TRUE(BuildCell({floor, {"TreasureChests", "ChestType=item"}})
                  .TileAttributes.Has(CellAttribute::CA_TC_Start));
}
