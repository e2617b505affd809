#pragma once

#include "data/game_enums.h"
#include "minigames/minigame_popup.h"

// Offers one more spin or one more game, for gems or for an advert. A game that was bought opens
// once the offer has closed.
class SlotsRewardedAdUIController : public MinigamePopup {
 public:
  enum class CallingWindow { SlotMachine, Vezuveder, RovivArazi };
  static constexpr int SLOTS_GEMS_COST = 4;

  static Ref<Object> Open(CallingWindow caller);
  static void OfferExtraGame(EMinigameType game);

  void Created() override;
  void Step(float) override;

 private:
  void ShowPopUp(CallingWindow caller);
  void UpdateBuyButton();
  void SpendGemsOnClick();
  void ButtonWatchAdOnClick();
  void Accept();
  void OnHided() override;

  CallingWindow _callingWindow = CallingWindow::SlotMachine;
  int _gemsCost = 0;
  int _tryIndex = 0;  // adverts asked for
  bool _isGranted = false;
};
