#include "hud/overview/super_map.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "hud/overview/map_picture.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"

namespace {

constexpr float MIN_SCALE = 0.85f, MAX_SCALE = 1;
constexpr float SCALE_SPEED = 0.3f;  // seconds for each unit of scale

}  // namespace

void SuperMap::Created() {
  _picture = Find<MapPicture>("Picture");
  GetObject().SetScale(MIN_SCALE);
  OnLevelReady(_events, [this] { _openedAreas.insert(LevelData().ActiveArea); });
  _events.On(EventManager::OnAreaUnlockedEvent, [this](const EventData& data) {
    const int area = data.Get<int>("area");
    if (LevelData().AreaData.Contains(area)) _openedAreas.insert(area);
  });
}

void SuperMap::LateStep(float) {
  _picture->GetObject().SetPosition(-_picture->CameraFrame().Center());
}

// ---- The pointer

bool SuperMap::Responds() const {
  return LevelBoard() && !Player().TimeStop && !Player().TimeEnded &&
         GameManager::Flow().IsClickAllowed(Name());
}

void SuperMap::PointerEnter(const PointerEvent&) {
  if (!Responds()) return;
  GetObject().MoveToFront();
  GrowTo(MAX_SCALE);
  if (_playersCursor) return;
  _playersCursor = Cursor{std::exchange(Player().CustomCursor, true),
                          std::exchange(Player().CustomCursorName, "custom_cursor_zoom")};
}

void SuperMap::PointerDown(const PointerEvent&) {
  if (!Responds()) return;
  if (Player().CurrentLevelNumber == 5) {
    CloseTip(TutorialConsts::TUTORIAL_35);
    EventManager::OnHideGoldenArrow.Call({{"hide", true}});
    Player().AddAnalyticsEvent("zz_005_030_tap_minimap");
  }
  OpenWindow(UIConsts::FORM_ID::SUPER_MAP_WINDOW);
  Rest();
}

void SuperMap::GrowTo(float scale) {
  _growing.Cancel();
  const float seconds = std::abs(scale - GetObject().Scale().x) * SCALE_SPEED;
  _growing = ScaleTo(&GetObject(), {scale, scale}, seconds);
}

void SuperMap::Rest() {
  GrowTo(MIN_SCALE);
  ReleaseJumpCursor();
}

void SuperMap::ReleaseJumpCursor() {
  if (!_playersCursor) return;
  Player().CustomCursor = _playersCursor->isCustom;
  Player().CustomCursorName = _playersCursor->name;
  _playersCursor.reset();
}

// ---- Icons

void SuperMap::AttachIconToBoard(const std::string& id, const Object& icon, BoardPos pos,
                                 Vec2 offset) {
  if (_icons.contains(id)) return;
  Object* copy = Scenes().Copy(icon, &_picture->GetObject());
  copy->SetPosition(_picture->PlaceOf(pos) + offset);
  _icons[id] = copy;
}

void SuperMap::DetachIconFromBoard(const std::string& id) {
  if (const auto icon = _icons.extract(id)) Scenes().Destroy(icon.mapped().Get());
}

void SuperMap::ClearIcons() {
  while (!_icons.empty()) DetachIconFromBoard(std::string(_icons.begin()->first));
}
