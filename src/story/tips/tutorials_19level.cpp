#include "story/tips/tutorials_19level.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/ui_consts.h"
#include "board/lesson_places.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/tips/board_tips.h"
#include "story/tips/tips.h"

namespace {

using FORM_ID = UIConsts::FORM_ID;

constexpr int kLevel = 19;
constexpr auto kClearTip = TutorialConsts::TUTORIAL_19LEVEL_1;
constexpr auto kMapTip = TutorialConsts::TUTORIAL_19LEVEL_2;
constexpr auto kJumpTip = TutorialConsts::TUTORIAL_19LEVEL_3;

bool IsLeftToClear(const Cell* cell) {
  using enum TileType;
  constexpr TileType kTiles[] = {TT_Grass, TT_Sand, TT_Crate, TT_Dirt, TT_ItemRock};
  return std::ranges::find(kTiles, cell->TileType) != std::end(kTiles);
}

void PointAtMap(std::string_view tip) {
  ShowTip(tip, {.at = Scenes().Find("/UICanvas/match_3_main_menu/Map/LevelNameFlag")});
}

}  // namespace

bool IsFirstAreaClean(MatchBoard& board) {
  return std::ranges::none_of(CellsOf(board, kMapTip), IsLeftToClear);
}

void Tutorials19level::Started() {
  if (Player().CurrentLevelNumber != kLevel || Player().IsTutorialShowed(kJumpTip)) return;
  _events.On(EventManager::OnChronicleRuneCollectEvent,
             [this](const EventData& rune) { OnRuneCollected(rune); });
  _events.On(EventManager::OnAllCellsStopMoving, [this] { PointAtMapIfClean(); });
  _events.On(EventManager::OnOpenFormNeededEvent,
             [this](const EventData& request) { OnWindowNeeded(request); });
  // Unlocks the map if the player can't pay for the jump, or leaves the map in another way.
  _events.On(EventManager::OnCantActivateMapJump, [this] { FreeMap(); });
  _events.On(EventManager::OnHideWindowEvent, [this] { FreeMap(); });
  _events.On(EventManager::OnMapMoveEvent, [this] {
    Player().SetTutorialShowed(kJumpTip);
    FreeMap();
    _events.Clear();
  });
}

void Tutorials19level::OnRuneCollected(const EventData& rune) {
  const BoardPos at{rune.Get<int>("board_x"), rune.Get<int>("board_y")};
  if (at != PlaceOf(kClearTip).from || !LevelBoard()) return;
  PointAtMap(IsFirstAreaClean(*LevelBoard()) ? kMapTip : kClearTip);
}

void Tutorials19level::PointAtMapIfClean() {
  if (LevelBoard() && IsFirstAreaClean(*LevelBoard())) PointAtMap(kMapTip);
}

void Tutorials19level::OnWindowNeeded(const EventData& request) {
  const auto form = request.Get("form", FORM_ID::NONE);
  if (form == FORM_ID::CONFIRM_WINDOW) FreeMap();
  if (form == FORM_ID::SUPER_MAP_WINDOW && IsTipShowing(kMapTip)) ShowTipOverMap();
}

void Tutorials19level::ShowTipOverMap() {
  CloseTip(kMapTip);
  Object* map = Scenes().Find("/UICanvas/super_map_window");
  if (!ShowTip(kJumpTip, {.parent = map})) return;
  const Object* close = map->Child("SuperMapFon/ButtonClose");
  _superMapCancelButton = close ? close->Get<Button>() : nullptr;
  if (_superMapCancelButton) _superMapCancelButton->SetInteractable(false);
}

void Tutorials19level::FreeMap() {
  if (const auto close = std::exchange(_superMapCancelButton, nullptr))
    close->SetInteractable(true);
  if (IsTipShowing(kJumpTip)) CloseTip(kJumpTip);
}
