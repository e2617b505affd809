#pragma once

#include <cstdint>

#include "hud/overview/map_window.h"

class ClockStop;
class UIButton;
struct UserData;

// Sells a reveal of the whole level with all its runes, which lasts until the level ends. A
// player's first one is free; then it costs gems, or now and then an advert.
class EyeBallMapWindowUIController : public MapWindow {
 public:
  void Created() override;
  void Step(float seconds) override;
  void Show() override;
  void Hide() override;

 private:
  void OnShowed() override;
  void OnHided() override;
  void ShowOffer();
  void ShowTutor34();
  void ButtonBuyMapOnClick();
  void WatchAddOnClick();
  void ButtonFreeOnClick();
  void ButtonCloseOnClick();
  void ShowEntireMap();

  Ref<Object> _sheet, _offer, _buyBtn, _watchAdd, _freeMap;
  Ref<UIButton> _btnClose;
  Ref<ClockStop> _clockStop;
  Vec2 _buyBtnLocalPos;
  bool _isFreeMapOpened = false;  // since the window opened
  EventListener _events;
};

// Whether the last reveal for an advert was long enough ago.
bool IsAdvertRevealDue(UserData& player);
