#include "ui/base_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/basics/log.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"

void OpenWindow(UIConsts::FORM_ID form, EventData request) {
  request.Set("form", form);
  EventManager::OnOpenFormNeededEvent.Call(request);
}

float ScaleOnCanvas(float baseScale, Vec2 canvas) {
  const Vec2 share{canvas.x / UIConsts::DESIGN_RESOLUTION.x,
                   canvas.y / UIConsts::DESIGN_RESOLUTION.y};
  return baseScale * std::min(share.x, share.y);
}

Vec2 PlaceOutside(const Object& window) {
  const Canvas* canvas = window.GetInParents<Canvas>();
  return {0, std::max(UIConsts::START_POSITION.y, canvas ? canvas->Size().y : 0)};
}

void BaseUIController::Created() {
  GetObject().MakeRect();
  On("Show", [this] { Show(); });
  On("Hide", [this] { Hide(); });
  On("RaycastBlockerOnClick", [] {});  // by default, a touch beside the window does nothing
  _windowEvents.On(EventManager::OnShowWindowEvent, [this] {
    if (RootUIController) ActivateDeActivate();
  });
  _windowEvents.On(EventManager::OnHideWindowEvent, [this] {
    if (RootUIController) ActivateDeActivate();
  });
}

bool BaseUIController::OpenForm(const EventData&) {
  TryRescale();
  return true;
}

void BaseUIController::TryRescale() {
  const Object* canvas = GetObject().Parent();
  if (!NeedRescale || !canvas || !canvas->Rect()) return;
  _fittedTo = canvas->Rect()->Size();
  GetObject().SetScale(ScaleOnCanvas(BaseScale, _fittedTo));
}

// Refits the window after a phone is unfolded or the game's own window is resized.
void BaseUIController::LateStep(float) {
  const Object* canvas = GetObject().Parent();
  const bool wasFitted = _fittedTo != Vec2{} && canvas && canvas->Rect();
  if (wasFitted && canvas->Rect()->Size() != _fittedTo) TryRescale();
}

Object& BaseUIController::StandIn(std::string_view part) {
  LogError("the window \"{}\" needs a part \"{}\"", Name(), part);
  Object& standIn = *GetObject().Add(std::string(part));
  standIn.MakeRect();
  return standIn;
}

// ---- Sliding

void BaseUIController::Show() {
  if (IsSliding()) return;
  SetSliding(true);
  ShowAtOnce();
  GameManager::Flow().AddActivePopUpToList(Name());
  Reset();
  WhatSlides()->Rect()->SetAnchoredPosition(PlaceOutside(*WhatSlides()));
  After(_delayBeforeShow, [] { MusicManager::PlaySound("menu_slide_in"); });
  MoveAnchoredTo(WhatSlides(), UIConsts::STOP_POSITION, UIConsts::SHOW_TWEEN_TIME)
      .Curve(UIConsts::SHOW_EASE)
      .Delay(_delayBeforeShow)
      .Then([this] {
        SetSliding(false);
        OnShowed();
      });
}

void BaseUIController::Hide() {
  if (IsSliding() || !IsActive()) return;
  SetSliding(true);
  EventManager::OnHideWindowEvent.Call({{"form", FormID}});
  if (FormID != FORM_ID::FINISHLEVEL_WINDOW) MusicManager::PlaySound("menu_slide_in");
  WhatSlides()->Rect()->SetAnchoredPosition(UIConsts::STOP_POSITION);
  MoveAnchoredTo(WhatSlides(), PlaceOutside(*WhatSlides()), UIConsts::HIDE_TWEEN_TIME)
      .Curve(UIConsts::HIDE_EASE)
      .Delay(UIConsts::HIDE_DELAY_TIME)
      .Then([this] {
        SetActive(false);
        SetSliding(Active = false);
        OnHided();
      });
}

void BaseUIController::OnHided() {
  _isOver = false;
  GameFlow& flow = GameManager::Flow();
  if (Dynamic) {
    Scenes().Destroy(&GetObject());
    flow.OnDestroyWindow(FormID);
  }
  flow.RemoveActivePopUpFromList(Name());
}

void BaseUIController::ShowAtOnce() {
  SetActive(true);
  GetObject().Rect()->SetAnchoredPosition(UIConsts::STOP_POSITION);
}

void BaseUIController::HideAtOnce() {
  GetObject().Rect()->SetAnchoredPosition(UIConsts::START_POSITION);
}

void BaseUIController::OnBack(std::function<void()> answer,
                              std::initializer_list<std::string_view> buttons) {
  for (const std::string_view button : buttons) On(std::string(button) + "OnClick", answer);
  GameInput().OnBack(this, [this, answer = std::move(answer)] {
    if (!IsSliding()) answer();
    return true;
  });
}

void BaseUIController::UpdateInput() {
  if (ClickOutside && Active && GameInput().Pressed() && !_isOver) Hide();
}

// ---- Among other windows

void BaseUIController::ActivateDeActivate() {
  const GameFlow& flow = GameManager::Flow();
  if (flow.BaseWindow != &GetObject() || !IsActive()) return;
  Active = flow.CurrentActiveWindow == &GetObject();
  Active ? OnActivate() : OnDeactivate();
}

void BaseUIController::SetFormOrderOverUIEffects(bool over, int layerOrder) {
  Canvas* canvas = Get<Canvas>();
  if (!canvas && !over) return;
  if (!canvas) canvas = GetObject().AddComponent<Canvas>();
  canvas->SetOwnSorting(true);
  canvas->SetSortingLayer("OverUIEffects");
  canvas->SetSortingOrder(layerOrder);
}
