#pragma once

#include <string>
#include <vector>

#include "engine/engine.h"

struct ScriptCommand;

// One step of a script that plays the game: "touch 960 800".
struct ScriptStep {
  const ScriptCommand* command = nullptr;
  std::vector<float> numbers;
  std::string text;
};

// Options for developers. Players start the program without arguments.
struct CommandLine {
  EngineOptions engine;
  std::string language;
  std::vector<ScriptStep> script;
  bool strict = false;  // logged errors make the run fail
  bool help = false;
  std::string problem;  // one sentence, if the arguments are invalid
};
CommandLine ReadCommandLine(const std::vector<std::string>& arguments);
std::string HelpText();

// Returns false if a step failed.
bool RunScript(Engine& engine, const std::vector<ScriptStep>& script);
