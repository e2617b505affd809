#pragma once

#include <optional>
#include <string_view>

#include "app/events/event.h"
#include "board/board_types.h"
#include "data/level_time.h"
#include "engine/scene/component.h"

class ArrowScript;

// Level 5 teaches the bomb on a rune in rock, rewards the try, and shows where more bombs are sold.
// It sits on the power-up bar, which tells it what the player does.
class BombUsageTutorial : public Component {
 public:
  enum class States {
    notInited,
    inited,            // no rune has been in sight yet
    firstDialogShow,   // "take the bomb"
    bombActivated,     // it is in the player's hand
    bombUsed,          // the reward waits
    secondDialogShow,  // "here is more"
    showTutorials,     // other tips may come again
    finished,
  };

  void Created() override;
  void Step(float seconds) override;
  States State() const { return _currentState; }

 private:
  void Init();
  bool Advance(States from, States to);
  Routine WatchForRune();
  void WaitForNextRune();
  Routine PointAtMapLater();

  void ShowFirstDialog();
  void AimAtRune();
  void OfferReward();
  void PayReward();
  void ShowSecondDialog();
  void ResumeTips();
  void Finish();

  void ShowPanel(std::string_view text);
  void HideGuides();
  void FreePlayer();

  States _currentState = States::notInited;
  BoardPos _visibleRune;
  bool _isPaid = false;
  Ref<Object> _panel, _effectHint;
  Ref<ArrowScript> _arrow;
  TimeStopHold _timeStop;
  EventListener _events;
};
