#pragma once

#include "app/flow/game_flow.h"

class TutorialFaderCreator;

// Lets only some buttons respond and darkens the rest, so that whatever is bright responds.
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
