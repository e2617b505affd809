// Runs the built tool, whose path stands in the environment variable LEVEL_BUILDER.

#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

// A room with dirt, a river, and a room behind it with a rune
const std::string kLevel = R"(StartingPoint: 4,5
Timer: 0:1:0
obstacle 1: river item
items 0: OB_raft

map




    . . . . . .             . . . . . .
    . . d d . . O1O1O1O1O1O1. . . . . .
    . . d d . . O1O1O1O1O1O1. . . .R. .
    . . . . . . O1O1O1O1O1O1. . . . . .
    . . . . . . O1O1O1O1O1O1. . . . . .
    . . . . . .             . . . . . .
)";

class LevelBuilder : public testing::Test {
 protected:
  LevelBuilder() {
    fs::create_directories(_content / "levels");
    fs::create_directories(_content / "Data");
    std::ofstream(_content / "Data/Obstacles.xml")
        << R"(<a><Obstacle type="river" itemName="OB_raft" unlockSound=""/></a>)";
  }
  ~LevelBuilder() override { fs::remove_all(_content); }

  // What the tool says about a level
  std::string Build(const std::string& level, const std::string& option = "") {
    std::ofstream(_content / "levels/level_20.txt") << level;
    const std::string command =
        std::getenv("LEVEL_BUILDER") + (" " + _content.string() + " " + option + " 2>&1");
    std::string said;
    FILE* output = popen(command.c_str(), "r");
    for (int c = std::fgetc(output); c != EOF; c = std::fgetc(output)) said += static_cast<char>(c);
    const bool isOk = pclose(output) == 0;
    EXPECT_EQ(isOk, said.empty()) << said;
    return said;
  }

  fs::path _content = fs::path(testing::TempDir()) / ("levels_" + std::to_string(getpid()));
};

std::string With(std::string text, const std::string& part, const std::string& other) {
  return text.replace(text.find(part), part.size(), other);
}

}  // namespace

TEST_F(LevelBuilder, MakesAMapOnceItsSourceChanges) {
  EXPECT_EQ(Build(kLevel), "");
  EXPECT_EQ(Build(kLevel, "--check"), "");
  const std::string changed = With(kLevel, "d d", "g g");
  EXPECT_THAT(Build(changed, "--check"), testing::HasSubstr("level_20: its map is older"));
  EXPECT_EQ(Build(changed), "");
  EXPECT_EQ(Build(changed, "--check"), "");
}

TEST_F(LevelBuilder, SaysWhatWouldStopAPlayer) {
  const struct {
    std::string part, other, reason;
  } cases[] = {
      {"items 0", "items 1", "obstacle 1 (river) can't be opened: no OB_raft lies in front of it"},
      {"river item", "river resource", "no 119 units of 'g' lies in front of it"},
      {"OB_raft", "OB_raft map map", "area 0 has room for 1 of its 3 items"},
      {". . . .R. .", ". . . . . .R",
       "cell (20, 5): the rock around the rune (19, 6) needs ground"},
      {"d d", "d q", "line 12: column 5: \"q \" is no cell"},
      {"4,5", "1,1", "StartingPoint (1, 1) is a closed cell"},
      {"O1O1O1O1O1O1", "O1O1O1O1O1. ", "the block O1 should cover 6 x 4 cells"},
      // Ice from wall to wall keeps new chips from what lies below it.
      {". . d d . . O1", ".1.1d1d1.1.1O1", "no new chips come to"},
  };
  for (const auto& [part, other, reason] : cases) {
    EXPECT_THAT(Build(With(kLevel, part, other)),
                testing::AllOf(testing::HasSubstr("level_20"), testing::HasSubstr(reason)));
  }
}
