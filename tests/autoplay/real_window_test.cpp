// The program as a player uses it: in a window among others, with a real mouse and keyboard. It
// runs on a virtual display.
#include <fcntl.h>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "autoplay/finger.h"
#include "autoplay/level_hands.h"
#include "data/player_settings.h"
#include "engine/basics/random.h"
#include "engine/engine.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"
#include "engine/ui/pointer.h"
#include "game/start_game.h"

namespace fs = std::filesystem;
using namespace std::chrono_literals;

namespace {

constexpr int kWidth = 1280, kHeight = 720;

double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Returns false after a time that is long even for a busy machine.
bool WaitUntil(const std::function<bool()>& isThere) {
  const double end = Now() + 180;
  while (!isThere()) {
    if (Now() > end) return false;
    std::this_thread::sleep_for(50ms);
  }
  return true;
}

// Another program. It is ended with this object or the test at the latest.
class Process {
 public:
  Process(std::vector<std::string> words, const fs::path& output) {
    words.insert(words.begin(), {"setpriv", "--pdeathsig", "KILL"});
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, output.c_str(),
                                     O_WRONLY | O_CREAT | O_APPEND, 0600);
    const int problem =
        posix_spawnp(&_id, arguments[0], &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    EXPECT_EQ(problem, 0);
  }
  Process(const Process&) = delete;
  Process& operator=(const Process&) = delete;
  ~Process() {
    if (_id <= 0 || HasEnded()) return;
    kill(_id, SIGKILL);
    waitpid(_id, nullptr, 0);
  }

  bool HasEnded() {
    if (!_ending && waitpid(_id, &_status, WNOHANG) == _id) _ending = true;
    return _ending;
  }
  int Status() const { return _status; }

  double SecondsOfProcessor() const {
    const std::string line = ReadFileAt(fmt::format("/proc/{}/stat", _id)).value_or("");
    std::istringstream words(line.substr(std::min(line.rfind(')'), line.size())));
    std::vector<std::string> fields{std::istream_iterator<std::string>(words), {}};
    if (fields.size() < 14) return 0;
    return (std::stod(fields[12]) + std::stod(fields[13])) /
           static_cast<double>(sysconf(_SC_CLK_TCK));
  }

 private:
  pid_t _id = 0;
  int _status = 0;
  bool _ending = false;
};

class LongRealWindow : public testing::Test {
 protected:
  LongRealWindow() {
    fs::create_directories(folder);
    screen =
        std::make_unique<Process>(std::vector<std::string>{"Xvfb", "-displayfd", "1", "-screen",
                                                           "0", "1600x900x24", "-noreset"},
                                  folder / "display");
    const auto number = [this] { return ReadFileAt(folder / "display").value_or(""); };
    EXPECT_TRUE(WaitUntil([&] { return number().ends_with('\n'); }));
    setenv("DISPLAY", (":" + number().substr(0, number().find('\n'))).c_str(), 1);
    setenv("SDL_VIDEODRIVER", "x11", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    windowManager =
        std::make_unique<Process>(std::vector<std::string>{"openbox"}, folder / "openbox");
    EXPECT_TRUE(WaitUntil([] { return Do("get_num_desktops"); }))
        << "tools/install_packages installs what this test needs";
  }
  ~LongRealWindow() override {
    Prefs().Open("");
    if (!HasFailure()) fs::remove_all(folder);
  }

  static bool Do(const std::string& deeds) {
    return std::system(("timeout 60 xdotool " + deeds + " >/dev/null 2>&1").c_str()) == 0;
  }
  static bool DoInWindow(const std::string& deeds) {
    return Do("search --onlyvisible --name Thornvex " + deeds);
  }

  // Returns once the program has played these steps.
  void Start(const std::string& steps) {
    const fs::path picture = folder / "started.png";
    fs::remove(picture);
    game = std::make_unique<Process>(
        std::vector<std::string>{program, "--size", fmt::format("{}x{}", kWidth, kHeight),
                                 "--profile", folder / "player", "--do",
                                 steps + "; picture " + picture.string()},
        folder / "log");
    ASSERT_TRUE(WaitUntil([&] { return fs::exists(picture) || game->HasEnded(); }));
    ASSERT_TRUE(DoInWindow("windowactivate --sync"));
  }
  // Many frames, however busy the machine is.
  void LetFramesPass() {
    const double before = game->SecondsOfProcessor();
    EXPECT_TRUE(WaitUntil([&] { return game->SecondsOfProcessor() > before + 1; }));
  }
  void Close() {
    ASSERT_TRUE(Do("key alt+F4"));
    ASSERT_TRUE(WaitUntil([this] { return game->HasEnded(); }));
    EXPECT_EQ(game->Status(), 0);
  }

  UserData Saved() const {
    Prefs().Open(folder / "player/preferences");
    const auto save = Settings().StoredSave();
    const auto* player = save ? save->Users.Find(save->CurrentUser) : nullptr;
    return player ? **player : UserData();
  }
  static std::vector<int> Chips(const UserData& player) {
    std::vector<int> chips;
    for (const auto& [at, cell] : player.SavedActiveLevelData.Cells) chips.push_back(cell.ChipType);
    return chips;
  }

  struct Swipe {
    Vec2 from, to;
  };
  // Takes the player into a level, and finds out which chips match there.
  Swipe EnterLevel() const {
    Swipe swipe;
    for (int start = 0; start < 2; ++start) {  // the second one resumes it, as the program will
      Engine engine({.content = CONTENT_FOLDER,
                     .built = BUILT_FOLDER,
                     .profile = folder / "player",
                     .width = kWidth,
                     .height = kHeight,
                     .headless = true,
                     .seed = 1});
      StartGame();
      engine.Advance(3);
      Player().Tutorials = Player().ShowBonusOffers = Player().ShowAds = false;
      Player().CurrentLevelNumber = 5;
      GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
      engine.Advance(12);
      if (start == 0) TouchNamed(engine, "NoThanks");
      engine.Advance(1);
      MatchBoard& board = *LevelHands::BoardOnScreen();
      const auto placeOf = [&board](const Cell& cell) {
        return board.Camera().WorldToScreen(WorldPosOf(cell.BoardPos));
      };
      const auto move = MoveChooser(board, GameRandom()).Choose([&](const Cell& cell) {
        return Rect{0, 0, kWidth, kHeight}.Contains(placeOf(cell)) &&
               !FindUnderPointer(placeOf(cell)).onCanvas;
      });
      swipe = {placeOf(*move.from), placeOf(*move.to)};
    }
    TakeUserFolder("");  // the program needs it again
    return swipe;
  }

  const fs::path folder = fs::temp_directory_path() / fmt::format("thornvex-window-{}", getpid());
  const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "../thornvex";
  std::unique_ptr<Process> screen, windowManager, game;
};

}  // namespace

TEST_F(LongRealWindow, APlayerTypesPlaysLooksAwayAndComesBack) {
  const std::string kIntoLevel = "wait 3; scene GameBoardScene; wait 12";
  ASSERT_NO_FATAL_FAILURE(Start("wait 6"));
  EXPECT_TRUE(Do("type --delay 50 Ann"));
  LetFramesPass();
  EXPECT_TRUE(Do("key Return"));
  EXPECT_TRUE(WaitUntil([this] { return Saved().Name == "Ann"; }));
  ASSERT_NO_FATAL_FAILURE(Close());

  const Swipe swipe = EnterLevel();
  EXPECT_EQ(Saved().SavedActiveLevelData.BoardData.MovesUsed, 0);
  ASSERT_NO_FATAL_FAILURE(Start(kIntoLevel));
  // Moves twice, as a hand is never still: when the desktop moves the window under a resting
  // mouse, it doesn't report the mouse's new position.
  const auto point = [](Vec2 at) {
    const int x = int(at.x), y = int(kHeight - at.y);
    return fmt::format("mousemove --window %1 {} {} mousemove --window %1 {} {} ", x + 2, y, x, y);
  };
  // Minimises the window while a piece is dragged: the next swipe must still count.
  EXPECT_TRUE(DoInWindow(point(swipe.from) + "mousedown 1"));
  LetFramesPass();
  EXPECT_TRUE(DoInWindow("windowminimize"));
  EXPECT_TRUE(WaitUntil([] { return !DoInWindow("getwindowname"); }));
  EXPECT_TRUE(Do("mouseup 1"));
  EXPECT_TRUE(Do("search --name Thornvex windowactivate --sync"));
  LetFramesPass();
  EXPECT_TRUE(DoInWindow(point(swipe.from) + "mousedown 1"));
  LetFramesPass();
  EXPECT_TRUE(DoInWindow(point(swipe.to) + "mouseup 1"));
  LetFramesPass();
  EXPECT_TRUE(Do("key Escape"));  // minimises the game, which saves it
  EXPECT_TRUE(WaitUntil([this] { return Saved().SavedActiveLevelData.BoardData.MovesUsed == 1; }));

  // While minimised, the game makes no frames and the level's clock is paused.
  const UserData left = Saved();
  const double leftAt = Now(), worked = game->SecondsOfProcessor();
  std::this_thread::sleep_for(10s);
  EXPECT_LT(game->SecondsOfProcessor() - worked, 0.1 * (Now() - leftAt));
  const double backAt = Now();
  EXPECT_TRUE(Do("search --name Thornvex windowactivate --sync"));
  ASSERT_NO_FATAL_FAILURE(Close());
  EXPECT_LE(Saved().StartLevelTime - left.StartLevelTime, Now() - backAt + 1);

  ASSERT_NO_FATAL_FAILURE(Start(kIntoLevel));
  ASSERT_NO_FATAL_FAILURE(Close());
  EXPECT_EQ(Saved().SavedActiveLevelData.BoardData.MovesUsed, 1);
  EXPECT_EQ(Chips(Saved()), Chips(left));
  EXPECT_THAT(ReadFileAt(folder / "log").value(), testing::Not(testing::HasSubstr("[error]")));
}
