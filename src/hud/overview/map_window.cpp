#include "hud/overview/map_window.h"

#include "app/events/event_manager.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "engine/scene/rect_layout.h"
#include "hud/overview/map_picture.h"

void MapWindow::Created() {
  BaseUIController::Created();
  GetObject().AddComponent<CanvasGroup>();
  _picture = Part<MapPicture>("AImage");
  _viewport = Part("Viewport");
  // Done behind the loading card, as a texture of this size takes longer than a frame.
  OnLevelReady(_levelEvents, [this] {
    _picture->FitInto(Geometry(), _viewport->Rect()->Size());
    _picture->MakeLand(*LevelBoard());
  });
  // A cascade behind the window may complete the level.
  _levelEvents.On(EventManager::OnFinishLevelButtonPressed, [this] { Hide(); });
}

OverviewGeometry MapWindow::Geometry() {
  const CellGrid& cells = LevelBoard()->Cells();
  return {LevelData(), {cells.Width(), cells.Height()}};
}

bool MapWindow::OpenForm(const EventData&) {
  if (!LevelBoard() || IsActive()) return false;
  TryRescale();
  return true;
}

void MapWindow::Show() {
  ShowAtOnce();
  Active = true;
  Get<CanvasGroup>()->SetAlpha(0);
  FadeGroupTo(&GetObject(), 1, SHOW_HIDE_TIME).Then([this] { OnShowed(); });
}

void MapWindow::Hide() {
  if (IsSliding() || !IsActive()) return;
  SetSliding(true);
  EventManager::OnHideWindowEvent.Call({{"form", FormID}});
  CancelTweens(&GetObject());
  FadeGroupTo(&GetObject(), 0, SHOW_HIDE_TIME).Then([this] {
    HideAtOnce();
    SetActive(false);
    SetSliding(Active = false);
    OnHided();
  });
}
