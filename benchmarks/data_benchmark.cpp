/*
 * Measures saving and loading of a player's settings through the global settings object, which
 * Prepare resets and fills before each benchmark. Save and Load take processor time and alternate
 * with zlib doing its share on the same text, so that both sides of the ratio meet the same
 * conditions. FrameWithSave takes wall time instead, and just for the call that a frame would
 * make.
 */
#include <benchmark/benchmark.h>
#include <zlib.h>

#include <chrono>
#include <ctime>
#include <filesystem>

#include "data/player_settings.h"
#include "data/save_codec.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/base64.h"
#include "engine/machine/platform.h"
#include "engine/time/clock.h"
#include "engine/time/side_work.h"

// Saving and loading a player with a saved level of 100 x 100 cells. "ratio" compares the time
// with that of gzip alone for the same bytes. Goals: at most 1.5 for saving, 3 for loading.

namespace {

// Processor time of all threads, so that other programs and the disk don't count.
double Seconds(std::clock_t from) {
  return static_cast<double>(std::clock() - from) / CLOCKS_PER_SEC;
}

std::shared_ptr<UserData> PlayerInLargeLevel() {
  auto player = std::make_shared<UserData>();
  player->Name = "Ann";
  player->CurrentLevelNumber = player->SavedLevel = 50;
  Random random(1);
  for (int x = 0; x < 100; ++x) {
    for (int y = 0; y < 100; ++y) {
      // The key packs both coordinates: (3, 7) becomes 30007. Keys stay unique as long as y is
      // below 10,000.
      CellSaveData& cell = player->SavedActiveLevelData.Cells[x * 10000 + y];
      cell.BoardPos = {x, y};
      cell.AreaIndex = x / 25;
      cell.CellType = CellType::CT_Normal;
      cell.ChipType = random.Range(1, 6);
      cell.TileType = static_cast<TileType>(random.Range(0, 9));
      cell.HiddenItem = random.Range(0, 40) == 0 ? ItemType::bread : ItemType::None;
      cell.Visible = cell.Enabled = x < 50;
    }
  }
  return player;
}

void Prepare() {
  ListenToLog({});
  TheSideWorkPace() = {.isAwaited = false};  // as in a player's game
  Prefs().Open((std::filesystem::temp_directory_path() / "data_benchmark").string());
  Settings() = {};
  // The same player becomes the current user and the entry under its name.
  Settings().Users["Ann"] = Settings().User = PlayerInLargeLevel();
}

void Save(benchmark::State& state) {
  Prepare();
  // This first save provides the text that zlib compresses below.
  Settings().Save(SaveTo::Device);
  const std::string text = *GZipHelper::Decompress(Settings().Stored("Thornvex Mobile"));
  // The bound covers the worst case, so compress2 can't run short of room. Allocated once, it adds
  // nothing to zlib's time.
  std::string room(compressBound(text.size()), '\0');
  double saving = 0, compressing = 0;
  for (auto _ : state) {
    const auto start = std::clock();
    Settings().Save(SaveTo::Device);
    // Part of a save runs in the background. Without the wait, the clock would stop before that
    // work is done.
    Settings().WaitForSaves();
    const double time = Seconds(start);
    state.SetIterationTime(time);
    saving += time;

    const auto compression = std::clock();
    // Must be set anew in each round, since compress2 replaces it with the compressed length,
    // which would then pass for the room available.
    uLongf size = room.size();
    compress2(reinterpret_cast<Bytef*>(room.data()), &size,
              reinterpret_cast<const Bytef*>(text.data()), text.size(), 6);
    compressing += Seconds(compression);
  }
  // Both sums cover the same number of rounds, so 30 ms of saving against 20 ms of zlib gives 1.5.
  state.counters["ratio"] = saving / compressing;
  state.counters["bytes"] = static_cast<double>(text.size());
}
BENCHMARK(Save)->UseManualTime()->Unit(benchmark::kMillisecond);

// How long a save holds up its frame; the rest runs in the background.
void FrameWithSave(benchmark::State& state) {
  using Watch = std::chrono::steady_clock;
  Prepare();
  double longest = 0;
  for (auto _ : state) {
    const auto start = Watch::now();
    Settings().Save();
    const double time = std::chrono::duration<double>(Watch::now() - start).count();
    state.SetIterationTime(time);
    longest = std::max(longest, time);
    // Outside the measured time, but needed before the next round, or that save could meet one
    // still at work.
    Settings().WaitForSaves();
    GameClock().AdvanceTimed();
  }
  state.counters["longest_ms"] = longest * 1000;
}
BENCHMARK(FrameWithSave)->UseManualTime()->Unit(benchmark::kMillisecond);

// zlib alone, given the length of the text
std::string Inflate(std::string& gzip, std::size_t length) {
  std::string text(length, '\0');
  z_stream stream{};
  // Adding 16 to the window bits makes zlib expect a gzip header and trailer instead of its own
  // format.
  inflateInit2(&stream, 16 + MAX_WBITS);
  stream.next_in = reinterpret_cast<Bytef*>(gzip.data());
  stream.avail_in = static_cast<uInt>(gzip.size());
  stream.next_out = reinterpret_cast<Bytef*>(text.data());
  stream.avail_out = static_cast<uInt>(length);
  // Z_FINISH in a single call works because the output has room for the whole text.
  inflate(&stream, Z_FINISH);
  inflateEnd(&stream);
  return text;
}

void Load(benchmark::State& state) {
  Prepare();
  Settings().Save(SaveTo::Device);
  const std::string saved = Settings().Stored("Thornvex Mobile");
  const std::string text = *GZipHelper::Decompress(saved);
  std::string gzip = FromBase64(saved)->substr(4);  // after the length
  // Proves before any timing that zlib alone arrives at the same text; otherwise the ratio would
  // compare different work.
  if (Inflate(gzip, text.size()) != text) return state.SkipWithError("zlib read a different text");
  double loading = 0, decompressing = 0;
  for (auto _ : state) {
    const auto start = std::clock();
    Settings().LoadSettingsFromString(saved);
    const double time = Seconds(start);
    state.SetIterationTime(time);
    loading += time;

    const auto decompression = std::clock();
    benchmark::DoNotOptimize(Inflate(gzip, text.size()));
    decompressing += Seconds(decompression);
  }
  state.counters["ratio"] = loading / decompressing;
}
BENCHMARK(Load)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
