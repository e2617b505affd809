#pragma once

#include "app/events/event.h"
#include "engine/scene/component.h"

class CountingLabel;
class SaleButton;
struct UserData;

bool AreGemSurveysOffered(const UserData& player);  // at all; chance decides on each visit

// The player's gems and the way to the shop. In the village a column of offers hangs below it:
// gems_dock_village.cpp.
class GemsDock : public Component {
 public:
  void Created() override;
  void Started() override;
  void FocusChanged(bool focused) override;

  void ReInit();  // chooses the offers again
  void ShowSlotMachineButton();

  Ref<Object> slotMachineButton;  // null outside the village

 private:
  void OnGemsCountChanged();
  void AddButtonOnClick();
  void DailyGemRewardButtonOnClick();

  bool HasOffers() const { return static_cast<bool>(slotMachineButton); }
  void CreateOffers();
  void StartOffers();
  void ArrangeOffers();
  void WatchAdButtonOnClick();
  void ShowFreeGems();
  void RewardedSurveyButtonOnClick();
  void ShowSurveyTip();
  void SlotMachineButtonOnClick();
  Routine KeepOffersArranged();

  Ref<CountingLabel> _count;
  Ref<Object> _watchAdBtn, _surveyBtn, _minigameButton, _vezuvederButton;
  Ref<SaleButton> _flashSale;
  bool _isActiveGemsSurvey = false;  // replaces the other free offers in this visit
  EventListener _events;
};
