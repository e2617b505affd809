#include "story/attention.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/level_time.h"
#include "data/player_settings.h"
#include "story/tips/tips.h"

Attention WhatIsOnScreen() {
  const GameFlow& flow = GameManager::Flow();
  if (flow.IsSomeWindow()) return Attention::Window;
  if (flow.CheckIfHasActivePopUp()) return Attention::PopUp;
  if (Player().TimeStop || TimeStopHold::IsLesson()) return Attention::Lesson;
  return IsAnyTipShowing() ? Attention::Tip : Attention::Free;
}
