#pragma once

#include "app/flow/game_flow.h"

class TutorialFaderCreator;

// A bright screen answers: whoever takes the clicks also darkens all but what still answers them.
// Its owner, who has it as a member, says why.
class Spotlight {
 public:
  Spotlight() = default;
  Spotlight(const Spotlight&) = delete;
  Spotlight& operator=(const Spotlight&) = delete;
  ~Spotlight() { Release(); }

  void Take(std::vector<std::string> clickable, const std::vector<Object*>& lit);
  void Release();

 private:
  ClickHold _clicks;
  Ref<TutorialFaderCreator> _darkness;
};
