// Runs the built tool, whose path is in the environment variable LEVEL_BUILDER.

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
BonusGoal: cleardirt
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

// Three rooms one below the other, separated by woods, and an island
const std::string kUprightLevel = R"(StartingPoint: 4,3
Timer: 0:1:0
BonusGoal: jump_1
obstacle 1: forest item
obstacle 2: forest item
island 2: 12,3
items 0: OB_hatchet
items 1: OB_hatchet

map


    . . . . . .       . s .
    . d . . .o.       . . .
    . . . . . .       . . .
    O1O1O1O1O1O1
    O1O1O1O1O1O1
    O1O1O1O1O1O1
    O1O1O1O1O1O1
    . . . . . .
    . g . . .b.
    O2O2O2O2O2O2
    O2O2O2O2O2O2
    O2O2O2O2O2O2
    O2O2O2O2O2O2
    . . . . . .
    . . .R. . .
    . . . . . .
)";

// Each test gets a content folder of its own with just the data the tool needs: a list of levels
// and the items that open obstacles. Build writes one level file into it and runs the tool over
// the whole folder, so levels written earlier in a test are still there unless they are removed.
class LevelBuilder : public testing::Test {
 protected:
  LevelBuilder() {
    fs::create_directories(_content / "levels");
    fs::create_directories(_content / "Data/Levels");
    // Level 20 is the default of Build, and the others are the numbers that the lesson test uses.
    // Level 21 is left out on purpose, because a test expects the complaint about it.
    std::ofstream(_content / "Data/Levels/LevelFiles.json")
        << R"("level_1" "level_2" "level_4" "level_6" "level_19" "level_20")";
    // These pairs make the sample levels solvable: the raft for the river of kLevel and the
    // hatchet for the woods of kUprightLevel.
    std::ofstream(_content / "Data/Obstacles.xml")
        << R"(<a><Obstacle type="river" itemName="OB_raft" unlockSound=""/>
                 <Obstacle type="forest" itemName="OB_hatchet" unlockSound=""/></a>)";
  }
  ~LevelBuilder() override { fs::remove_all(_content); }

  // Returns what the tool prints about a level.
  std::string Build(const std::string& level, const std::string& option = "", int number = 20) {
    // The temporary stream closes at the end of the statement, so the tool reads a complete file.
    // A level with the same number is overwritten.
    std::ofstream(_content / "levels" / ("level_" + std::to_string(number) + ".txt")) << level;
    // LEVEL_BUILDER must be set. Errors are folded into the normal output, because the pipe
    // carries only that.
    const std::string command =
        std::getenv("LEVEL_BUILDER") + (" " + _content.string() + " " + option + " 2>&1");
    std::string said;
    FILE* output = popen(command.c_str(), "r");
    // The character is kept as an int, because as a char the byte 0xff could look like EOF and end
    // the text early.
    for (int c = std::fgetc(output); c != EOF; c = std::fgetc(output)) said += static_cast<char>(c);
    const bool isOk = pclose(output) == 0;
    // Holds for each call: the tool succeeds exactly when it prints nothing. Tests that expect a
    // complaint therefore also check that the tool fails.
    EXPECT_EQ(isOk, said.empty()) << said;
    return said;
  }

  // Initialized before the constructor's body, which already creates folders in it.
  fs::path _content = fs::path(testing::TempDir()) / ("levels_" + std::to_string(getpid()));
};

// Replaces only the first occurrence, so "d d" changes one of the two rows of dirt. The part must
// occur in the text, as replace throws std::out_of_range otherwise.
std::string With(std::string text, const std::string& part, const std::string& other) {
  return text.replace(text.find(part), part.size(), other);
}

}  // namespace

TEST_F(LevelBuilder, UpdatesAMapWhenItsSourceChanges) {
  EXPECT_EQ(Build(kLevel), "");
  EXPECT_EQ(Build(kLevel, "--check"), "");
  // The second row of dirt stays, so the bonus goal can still be reached and the age of the map is
  // the only complaint.
  const std::string changed = With(kLevel, "d d", "g g");
  EXPECT_THAT(Build(changed, "--check"), testing::HasSubstr("level_20: its map is older"));
  EXPECT_EQ(Build(changed), "");
  EXPECT_EQ(Build(changed, "--check"), "");
}

TEST_F(LevelBuilder, SaysWhatWouldStopAPlayer) {
  // Each case makes one change to a level that builds without complaint, so the reason can only
  // come from that change. Cells are two characters wide and count from 0: in the row ". . . . .
  // .R" behind the river the rune is at column 19, and 4 leading spaces put the q at column 5. The
  // timer 0:1:0 gives 60 s. One change may have two reasons, which is why "d ?" is listed twice.
  const struct {
    std::string part, other, reason;
  } cases[] = {
      {"items 0", "items 1", "obstacle 1 (river) can't be opened: no OB_raft lies in front of it"},
      {"river item", "river resource", "no vein Vg lies in front of it"},
      {"river item", "river item+resource", "no vein Vw lies in front of it"},
      {"river item", "forest minigame", "\"minigame\" doesn't open its kind"},
      {"river item", "waterfall item", "\"item\" doesn't open its kind"},
      {"items 0", "island 0: 1,1\nitems 0", "no island of area 0 lies there"},
      {"cleardirt", "clearsand", "a bonus goal that can be reached"},
      {"BonusGoal: cleardirt", "leveltype: cave", "no level with \"leveltype\""},
      {"0:1:0", "1:0:0", "its Timer gives 0 s"},
      {"0:1:0", "0:1:0\nmoveslimit: 16", "its Timer gives 60 s where it needs 64"},
      {"OB_raft", "OB_raft CronicleRune1", "\"CronicleRune1\" can't be hidden"},
      {"OB_raft", "OB_raft treasure_chest_key", "names 1 keys for 0 locked chests"},
      {"d d", "d ?", "a hidden area of 1 cells is never found"},
      {"d d", "d ?", "the hidden area is in sight from the start"},
      {"OB_raft", "OB_raft map map", "area 0 has room for 1 of its 3 items"},
      {". . . .R. .", ". . . . . .R",
       "cell (20, 5): the rock around the rune (19, 6) needs ground"},
      {"d d", "d q", "line 13: column 5: \"q \" is no cell"},
      {"4,5", "1,1", "StartingPoint (1, 1) is a closed cell"},
      {"O1O1O1O1O1O1", "O1O1O1O1O1. ", "the block O1 should cover 6 x 4 cells"},
      // Ice from wall to wall keeps new chips from the cells below it.
      {". . d d . . O1", ".1.1d1d1.1.1O1", "no new chips come to"},
  };
  for (const auto& [part, other, reason] : cases) {
    EXPECT_THAT(Build(With(kLevel, part, other)),
                testing::AllOf(testing::HasSubstr("level_20"), testing::HasSubstr(reason)));
  }
  // The last broken level 20 is still in the folder, so this looks for one message among others.
  EXPECT_THAT(Build(kLevel, "", 21),
              testing::HasSubstr("level_21: has no line in Data/Levels/LevelFiles.json"));
}

TEST_F(LevelBuilder, ChecksIslandsAndUprightObstacles) {
  EXPECT_EQ(Build(kUprightLevel), "");
  // An empty replacement takes the line's content away. The point 12,3 is the middle of the 3 x 3
  // island to the right of the first room. The last case changes nothing but the kind of the
  // obstacle: woods may be crossed from top to bottom, a river may not.
  const struct {
    std::string part, other, reason;
  } cases[] = {
      {"island 2: 12,3", "", "no way leads there"},
      {"island 2", "island 0", "no OB_hatchet lies in front of it"},  // it might be on the island
      {".o.       . . .", ".o.       . .R.", "a rune must not need a jump"},
      {"items 1: OB_hatchet", "", "obstacle 2 (forest) can't be opened"},
      {"1: forest", "1: river", "a river can't be crossed from top to bottom"},
  };
  for (const auto& [part, other, reason] : cases) {
    EXPECT_THAT(Build(With(kUprightLevel, part, other)), testing::HasSubstr(reason));
  }
}

TEST_F(LevelBuilder, ReportsWhatTheLessonsLack) {
  // The level is the one that passes as number 20, so the complaints come from the number alone.
  // Number 19 appears twice because it lacks two things at once.
  const struct {
    int number;
    std::string lacking;
  } cases[] = {
      {1, "more moves than anybody uses"}, {2, "a chest with a lock"},
      {4, "a start near (9, 12)"},         {6, "its watermill minigame"},
      {19, "a rune at (9, 24)"},           {19, "a first field that is open from the start"}};
  for (const auto& [number, lacking] : cases) {
    EXPECT_THAT(Build(kLevel, "", number), testing::HasSubstr("a lesson needs " + lacking));
    // Leaves one level file in the folder per turn, so a match can't come from an earlier number.
    fs::remove(_content / "levels" / ("level_" + std::to_string(number) + ".txt"));
  }
}
