#pragma once

#include "shop/shop_window.h"
#include "ui/pieces/holds.h"

// Asks whether the player will answer a survey: for gems in the village, for gems and endless
// moves when moves have run out, and otherwise for more moves at the start of a level.
class RewardedSurveysUIController : public ShopWindow {
 public:
  enum class Kind { Normal, Gems, OutOfMoves };

  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Hide() override;

  void OnSurveyAnswered(int amount);  // what the provider pays

 private:
  int& Refusals() const;
  std::string FunnelStep() const;
  void ButtonScreenerYesOnClick();
  void ButtonScreenerNoOnClick();
  void ShowRewardPopUp(int amount);
  void ButtonClaimOnClick();

  Kind _kind{};
  bool _hadAgreed = false;  // before this opening
  int _tryIndex = 0;
  Ref<Object> _claimPopUp;
  PopUpHold _popUpEntry;
};
