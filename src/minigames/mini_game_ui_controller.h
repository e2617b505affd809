#pragma once

#include <string>

#include "data/game_enums.h"
#include "ui/base_ui_controller.h"

class MinigamesButtonsScript;
struct MinigameKind;
namespace minigames {
class MinigameBase;
}

// The window that hosts every minigame. A request names the game as "type", and the "obstacleId"
// or "chestId" that a win opens, or the "level" to play. The reward depends on the scene: an
// open way, gems in the village, nothing in the menu.
class MiniGameUIController : public BaseUIController {
 public:
  static constexpr int SKIP_PRICE = 5;
  static inline EMinigameType CurrentMinigameType = EMinigameType::None;

  void Created() override;
  void Destroyed() override { CurrentMinigameType = EMinigameType::None; }
  bool OpenForm(const EventData& request) override;
  void Show() override;
  void Hide() override;

  // ---- For the board
  bool IsBoardFree() const;
  void CompletedNotification();
  void OutOfMoves();
  // Grants the reward at once, and leaves after `showing` seconds. Only the first call counts.
  void OnWinMinigame(float showing = 0);
  void HideThen(std::function<void()> next);  // which begins when this window has gone

 protected:
  void OnShowed() override;
  void OnHided() override;

 private:
  enum class State { Closed, Playing, AskingToClose, Won };

  bool LoadBoard(const MinigameKind& kind);
  int LevelToPlay() const;
  void Arrange(const MinigameKind& kind);
  Routine ShowWhenLoaded();
  void PointAtClock();

  bool IsPlaying() const;
  void ShowInstructions();
  void HideInstructions();
  void Back();
  void Close();
  void AnswerClose(bool confirmed);

  void OfferSkip();
  void ShowSkipPrice();
  void SkipForGems();
  void SkipForAdvert();
  void ReportFirstWatermill(const std::string& event) const;

  void OpenWhatWasLocked(float covered);
  static void PayVillageWin();
  void LeaveWon();
  std::string GetNeededDialogueName() const;
  void HideSoon();

  Ref<MinigamesButtonsScript> _buttons;
  Ref<Object> _frame;
  Ref<minigames::MinigameBase> _minigame;
  EMinigameType _type = EMinigameType::None;
  State _state = State::Closed;

  std::string _name;
  int _id = -1;
  int _level = -1;  // -1: by the player's progress

  int _tryIndex = 0;  // adverts asked for since the skip panel opened
  bool _skipTipShown = false;
  DelayedCall _clockTip;
  std::function<void()> _next;
  EventListener _events;
};
