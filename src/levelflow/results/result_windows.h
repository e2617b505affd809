#pragma once

#include "ui/base_ui_controller.h"

class BadgeReward;

// Base of the windows that show how a level went. They record the win and pay for badges; then
// their button leads to the village.
class ResultWindowBase : public BaseUIController {
 public:
  void Created() override;

 protected:
  static void RecordWin(bool hasBadge);
  void PayBadgesAndSaveSoon();  // the window can't be closed before
  void FadeIn(std::string_view part, float delay);
  virtual void Leave();

  Ref<BadgeReward> _badge;
  bool _canClose = false;
};

// A cave always earns its badge.
class CaveStatisticWindowUIController : public ResultWindowBase {
 public:
  bool OpenForm(const EventData& request) override;
};

// A challenge earns its badge within the fewest moves, and a token the first time.
class ChallengeStatisticWindowController : public ResultWindowBase {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 private:
  void ShowPrize(bool isLost);
};
