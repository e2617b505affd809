#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "tests/data/player_fixture.h"

namespace {

constexpr int kAtOnce = 2;  // saves queued at a time

// Saves one state after the other, and reports those that were saved, until it is killed.
[[noreturn]] void SaveForever(int tell) {
  for (int state = Player().Gem + 1;; ++state) {
    Player().Gem = Player().CurrentLevelNumber = state;
    Settings().Save();
    if (state % kAtOnce != 0) continue;
    Settings().WaitForSaves();
    if (write(tell, &state, sizeof state) != sizeof state) _exit(1);
  }
}

}  // namespace

// Whenever the program dies, the next start finds the last finished save or one that was queued.
TEST_F(PlayerTest, AKilledProgramLosesNothing) {
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("killed_{}", getpid());
  const std::string file = (folder / "preferences").string();
  Prefs().Open(file);
  for (int i = 0; i < 200; ++i) Player().SavedActiveLevelData.Cells[i].ChipType = i % 5;
  Player().Gem = Player().CurrentLevelNumber = 0;
  Settings().Save(SaveTo::Device);

  for (int round = 0; round < 200 && !HasFailure(); ++round) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) SaveForever(ends[1]);
    close(ends[1]);
    int last = 0;
    ASSERT_EQ(read(ends[0], &last, sizeof last), ssize_t{sizeof last}) << "the child's first save";
    usleep(static_cast<useconds_t>(GameRandom().Range(0, 30'000)));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    for (int state = 0; read(ends[0], &state, sizeof state) == sizeof state;) last = state;
    close(ends[0]);
    Prefs().Open(file);
    Restart();
    Settings().WaitForSaves();  // only one program at a time may use the file
    ASSERT_FALSE(HasLogged("SETTING")) << "round " << round << "\n" << log;
    EXPECT_GE(Player().Gem, last);
    EXPECT_LE(Player().Gem, last + kAtOnce);
    EXPECT_EQ(Player().CurrentLevelNumber, Player().Gem);
  }
  std::filesystem::remove_all(folder);
}
