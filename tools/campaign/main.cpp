/*
 * Runs one campaign command and turns its verdict into an exit code: 0 when all is well, 1 when a
 * check fails, 2 after printing the usage for an unknown or missing command. Resources and
 * catalogue are loaded before any command starts, and the default list of levels is made from the
 * catalogue's count.
 */
#include <fmt/format.h>
#include <spdlog/spdlog.h>

#include <cstdlib>
#include <numeric>
#include <string>
#include <vector>

#include "data/game_data.h"
#include "economy.h"
#include "engine/files/resources.h"
#include "goals.h"
#include "limits.h"

namespace {

constexpr const char* kUsage =
    R"(Lets the coded player play the campaign by its rules, without a scene.

  campaign limits [LEVEL...]      how often it wins each level within its moves
  campaign goals [LEVEL...]       how often it reaches each bonus goal
  campaign set-limits [LEVEL...]  writes moves, clock and scores into the levels' sources
  campaign economy [SEED...]      when it buys each building, and how much of the story is left
)";

}  // namespace

int main(int count, char** arguments) {
  const std::string command = count > 1 ? arguments[1] : "";
  std::vector<int> numbers;
  for (int i = 2; i < count; ++i) numbers.push_back(std::atoi(arguments[i]));
  spdlog::set_level(spdlog::level::warn);
  Resources().Open(CONTENT_FOLDER, BUILT_FOLDER);
  Catalogue().Load();

  // Economy comes before the defaults below because its numbers are seeds: without any it plays
  // seed 1, whereas the other commands take every level from 1 up.
  if (command == "economy") {
    if (numbers.empty()) numbers = {1};
    bool isOk = true;
    for (const int seed : numbers) isOk &= CheckEconomy(static_cast<std::uint64_t>(seed));
    return isOk ? 0 : 1;
  }
  if (numbers.empty()) {
    numbers.resize(static_cast<std::size_t>(Catalogue().LevelFilesCount));
    std::iota(numbers.begin(), numbers.end(), 1);
  }
  if (command == "limits") return CheckLimits(numbers) ? 0 : 1;
  if (command == "goals") return CheckBonusGoals(numbers) ? 0 : 1;
  if (command == "set-limits") return SetLimits(numbers) ? 0 : 1;
  fmt::print("{}", kUsage);
  return 2;
}
