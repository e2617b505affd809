#include <fmt/format.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "command_line.h"
#include "engine/basics/log.h"
#include "engine/machine/audio.h"
#include "engine/machine/http.h"
#include "engine/machine/platform.h"
#include "game/start_game.h"

namespace {

// The game's files are in the program's folder, wherever that is moved.
std::string BesideProgram(std::string_view name) {
  std::error_code none;
  return std::filesystem::read_symlink("/proc/self/exe", none).parent_path() / name;
}

bool Play(const CommandLine& line) {
  Engine engine(line.engine);
  if (!engine.Ok()) return false;  // the engine has said why
  if (!line.engine.headless) OpenSound();
  if (!line.language.empty()) {
    TheDevice().language = line.language;
    Prefs().SetString("SystemLanguage", line.language);
  }
  StartGame();
  const bool played = RunScript(engine, line.script);
  if (!line.engine.headless) engine.Run();
  return played;
}

}  // namespace

int main(int count, char** arguments) {
  CommandLine line = ReadCommandLine({arguments + 1, arguments + count});
  if (line.help) {
    fmt::print("{}", HelpText());
    return EXIT_SUCCESS;
  }
  if (!line.problem.empty()) {
    fmt::print(stderr, "{}\n", line.problem);
    return EXIT_FAILURE;
  }

  EngineOptions& options = line.engine;
  options.title = "Thornvex";
  options.content = BesideProgram("content");
  options.built = BesideProgram("built");
  // A headless run leaves no files behind and gives the same result each time.
  if (options.profile.empty() && !options.headless) options.profile = PlayerFolder();
  if (options.seed == 0 && options.headless) options.seed = 1;

  int errors = 0;
  if (line.strict) {
    ListenToLog(
        [&errors](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
  }
  const bool played = Play(line);
  Prefs().Flush();
  SetHttpClient(nullptr);
  CloseSound();
  if (errors > 0) fmt::print(stderr, "{} errors were logged.\n", errors);
  return played && errors == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
