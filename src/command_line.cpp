#include "command_line.h"

#include <fmt/format.h>

#include <charconv>
#include <fstream>
#include <set>
#include <sstream>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "autoplay/finger.h"
#include "autoplay/screen_player.h"
#include "data/player_settings.h"
#include "engine/files/json.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock.h"
#include "ui/base_ui_controller.h"

struct ScriptCommand {
  std::string_view name, arguments;
  std::size_t least, most;  // how many numbers it takes; 0: it takes a text
  bool (*run)(Engine& engine, const ScriptStep& step);
};

namespace {

float NumberOr(const ScriptStep& step, std::size_t index, float fallback) {
  return index < step.numbers.size() ? step.numbers[index] : fallback;
}

bool IsGameThere() {  // after a few frames
  const GameManager* game = GameManager::Instance();
  return game && game->IsInitialized();
}

bool ChangePlayer(const std::string& text) {
  const JsonDocument fields(text), player(ToJsonText(Player()));
  std::set<std::string, std::less<>> known;  // a misspelt field would change nothing
  player.Root().ForEach([&](const JsonValue& field) { known.emplace(field.Key()); });
  bool isKnown = fields.Ok();
  fields.Root().ForEach([&](const JsonValue& field) { isKnown &= known.contains(field.Key()); });
  if (isKnown) FromJson(fields.Root(), Player());
  return isKnown;
}

const ScriptCommand kCommands[] = {
    {"wait", "SECONDS", 1, 1,
     [](Engine& engine, const ScriptStep& step) {
       engine.Advance(step.numbers[0]);
       return true;
     }},
    {"touch", "X Y [SECONDS]", 2, 3,
     [](Engine& engine, const ScriptStep& step) {
       engine.Touch(step.numbers[0], step.numbers[1], NumberOr(step, 2, 0.1f));
       return true;
     }},
    {"tap", "[WINDOW/]NAME", 0, 0,
     [](Engine& engine, const ScriptStep& step) { return TouchNamed(engine, step.text); }},
    {"drag", "X Y TO_X TO_Y [SECONDS]", 4, 5,
     [](Engine& engine, const ScriptStep& step) {
       const auto& at = step.numbers;
       engine.Drag(at[0], at[1], at[2], at[3], NumberOr(step, 4, 0.3f));
       return true;
     }},
    {"key", "NAME", 0, 0,
     [](Engine& engine, const ScriptStep& step) {
       TypeKey(engine, step.text);
       return true;
     }},
    {"type", "TEXT", 0, 0,
     [](Engine& engine, const ScriptStep& step) {
       GameInput().FeedText(step.text);
       engine.Advance(0.1f);
       return true;
     }},
    {"size", "WIDTH HEIGHT", 2, 2,
     [](Engine& engine, const ScriptStep& step) {
       engine.Resize(static_cast<int>(step.numbers[0]), static_cast<int>(step.numbers[1]));
       engine.Advance(0.1f);
       return true;
     }},
    {"away", "SECONDS", 1, 1,
     [](Engine& engine, const ScriptStep& step) {
       Scenes().FocusChanged(false);
       engine.Advance(step.numbers[0]);
       Scenes().FocusChanged(true);
       return true;
     }},
    {"calendar", "HOURS", 1, 1,
     [](Engine&, const ScriptStep& step) {
       MoveCalendar(step.numbers[0]);
       return true;
     }},
    {"player", R"({"Gem": 50})", 0, 0,
     [](Engine&, const ScriptStep& step) { return ChangePlayer(step.text); }},
    {"window", "NAME", 0, 0,
     [](Engine& engine, const ScriptStep& step) {
       const EnumName* form = FindEnumName(NamesOf(UIConsts::FORM_ID()), step.text);
       if (!form) return false;
       const auto id = static_cast<UIConsts::FORM_ID>(form->value);
       OpenWindow(id);
       engine.Advance(1);
       return GameManager::Flow().IsWindowOpened(id);
     }},
    {"level", "NUMBER", 1, 1,
     [](Engine& engine, const ScriptStep& step) {
       Player().ClearSavedLevel();
       Player().CurrentLevelNumber = static_cast<int>(step.numbers[0]);
       GameManager::Flow().TransitToScene(UIConsts::SCENE_ID::VAZUR3);
       engine.Advance(2);
       return GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3;
     }},
    {"play", "[UP_TO_LEVEL]", 0, 1,
     [](Engine& engine, const ScriptStep& step) {
       const float next = static_cast<float>(Player().CurrentLevelNumber + 1);
       const int level = static_cast<int>(NumberOr(step, 0, next));
       ScreenPlayer player(engine, static_cast<std::uint64_t>(GameRandom().Range(1, 1 << 30)));
       return player.PlayUntil([level] { return Player().CurrentLevelNumber >= level; });
     }},
    {"scene", "NAME", 0, 0,
     [](Engine& engine, const ScriptStep& step) {
       const EnumName* scene = FindEnumName(NamesOf(UIConsts::SCENE_ID()), step.text);
       if (!scene) return false;
       GameManager::Flow().TransitToScene(static_cast<UIConsts::SCENE_ID>(scene->value));
       engine.Advance(2);
       return true;
     }},
    {"minigame", "NAME [LEVEL]", 0, 0,
     [](Engine& engine, const ScriptStep& step) {
       std::istringstream words(step.text);
       std::string name;
       int level = 0;
       words >> name >> level;
       OpenWindow(UIConsts::FORM_ID::MINIGAME, {{"type", name}, {"level", level}});
       engine.Advance(1);
       return GameManager::Flow().IsWindowOpened(UIConsts::FORM_ID::MINIGAME);
     }},
    {"powerup", "NAME", 0, 0,
     [](Engine& engine, const ScriptStep& step) {
       const auto type = EnumFromName<PowerUpType>(step.text);
       EventManager::OnPowerUpClickedEvent.Call({{"type", type}});
       engine.Advance(0.2f);
       return true;
     }},
    {"picture", "FILE.png", 0, 0,
     [](Engine& engine, const ScriptStep& step) { return engine.SavePicture(step.text); }},
};

template <class T>
bool ReadNumber(std::string_view text, T& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

std::string_view Trimmed(std::string_view text) {
  const std::size_t first = text.find_first_not_of(" \t\r");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

// Adds the step in `line`. Returns false if it isn't valid.
bool ReadStep(std::string_view line, std::vector<ScriptStep>& script) {
  const std::string_view name = line.substr(0, line.find(' '));
  const std::string_view rest = Trimmed(line.substr(name.size()));
  for (const ScriptCommand& command : kCommands) {
    if (command.name != name) continue;
    ScriptStep step{&command, {}, std::string(rest)};
    if (command.most == 0) {
      script.push_back(std::move(step));
      return !rest.empty();
    }
    std::istringstream words(step.text);
    for (std::string word; words >> word;) {
      if (!ReadNumber(word, step.numbers.emplace_back())) return false;
    }
    const std::size_t count = step.numbers.size();
    script.push_back(std::move(step));
    return count >= command.least && count <= command.most;
  }
  return false;
}

// Steps are separated by line breaks or semicolons; "#" begins a comment.
void ReadScript(std::string_view text, CommandLine& line) {
  while (!text.empty()) {
    const std::size_t lineEnd = std::min(text.find('\n'), text.size());
    std::string_view steps = text.substr(0, lineEnd);
    text.remove_prefix(std::min(lineEnd + 1, text.size()));
    steps = steps.substr(0, steps.find('#'));
    while (!steps.empty()) {
      const std::size_t end = std::min(steps.find(';'), steps.size());
      const std::string_view step = Trimmed(steps.substr(0, end));
      steps.remove_prefix(std::min(end + 1, steps.size()));
      if (step.empty() || ReadStep(step, line.script)) continue;
      line.problem = fmt::format("\"{}\" is not a step of a script; --help lists them.", step);
    }
  }
}

struct Option {
  std::string_view name, argument, help;
  void (*read)(CommandLine& line, const std::string& value);
};

const Option kOptions[] = {
    {"--size", "1920x1080", "size of the window or picture",
     [](CommandLine& line, const std::string& value) {
       const std::size_t x = std::min(value.find('x'), value.size());
       int &width = line.engine.width, &height = line.engine.height;
       const bool fits = x < value.size() && ReadNumber(value.substr(0, x), width) &&
                         ReadNumber(value.substr(x + 1), height) &&
                         std::min(width, height) >= 100 && std::max(width, height) <= 8192;
       if (!fits) line.problem = "--size takes two numbers from 100 to 8192, such as 1920x1080.";
     }},
    {"--language", "French", "language of the device, by its English name",
     [](CommandLine& line, const std::string& value) { line.language = value; }},
    {"--profile", "FOLDER", "where preferences and saves are kept",
     [](CommandLine& line, const std::string& value) { line.engine.profile = value; }},
    {"--seed", "7", "makes random results the same each time",
     [](CommandLine& line, const std::string& value) {
       if (!ReadNumber(value, line.engine.seed)) line.problem = "--seed takes a whole number.";
     }},
    {"--headless", "", "no window and no sound, as fast as it goes; ends after the script",
     [](CommandLine& line, const std::string&) { line.engine.headless = true; }},
    {"--strict", "", "with --headless: fail when an error was logged",
     [](CommandLine& line, const std::string&) { line.strict = true; }},
    {"--do", "\"STEP; STEP\"", "play these steps",
     [](CommandLine& line, const std::string& value) { ReadScript(value, line); }},
    {"--script", "FILE", "play the steps in a file",
     [](CommandLine& line, const std::string& value) {
       std::ifstream file(value);
       if (!file) line.problem = fmt::format("The script {} can't be read.", value);
       std::stringstream text;
       text << file.rdbuf();
       ReadScript(text.str(), line);
     }},
    {"--help", "", "this text", [](CommandLine& line, const std::string&) { line.help = true; }},
};

const Option* FindOption(std::string_view name) {
  for (const Option& option : kOptions) {
    if (option.name == name) return &option;
  }
  return nullptr;
}

}  // namespace

CommandLine ReadCommandLine(const std::vector<std::string>& arguments) {
  CommandLine line;
  for (std::size_t i = 0; i < arguments.size() && line.problem.empty(); ++i) {
    const Option* option = FindOption(arguments[i]);
    if (!option) {
      line.problem = fmt::format("There is no option {}; --help lists them.", arguments[i]);
    } else if (option->argument.empty()) {
      option->read(line, {});
    } else if (++i < arguments.size()) {
      option->read(line, arguments[i]);
    } else {
      line.problem = fmt::format("{} needs a value, such as {}.", option->name, option->argument);
    }
  }
  if (line.problem.empty() && line.strict && !line.engine.headless) {
    line.problem = "--strict needs --headless.";
  }
  return line;
}

std::string HelpText() {
  std::string text = "thornvex starts the game. For those who build it:\n";
  for (const Option& option : kOptions) {
    text += fmt::format("  {:<24}{}\n", fmt::format("{} {}", option.name, option.argument),
                        option.help);
  }
  text += "Steps, with points in pixels from the upper left corner:\n ";
  for (const ScriptCommand& command : kCommands) {
    if (command.name == "key" || command.name == "player") text += "\n ";
    text += fmt::format(" {} {};", command.name, command.arguments);
  }
  text.back() = '\n';
  text += "\"play\" lets the coded player go on by touches until the level is won.\n";
  return text;
}

bool RunScript(Engine& engine, const std::vector<ScriptStep>& script) {
  constexpr float kFrame = 1 / 60.0f;
  bool done = true;
  for (const ScriptStep& step : script) {
    while (!engine.IsEnding() && !IsGameThere()) engine.Advance(kFrame);
    if (engine.IsEnding()) break;  // the game was left on the way
    if (step.command->run(engine, step)) continue;
    fmt::print(stderr, "The step \"{} {}\" failed.\n", step.command->name, step.text);
    done = false;
  }
  return done;
}
