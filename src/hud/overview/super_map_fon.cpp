#include "hud/overview/super_map_fon.h"

#include "app/localization/localer.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/user_data.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "hud/overview/map_picture.h"
#include "levelitems/hud_effects.h"
#include "levelitems/powerups/jump_meter.h"
#include "ui/pieces/countdown_text.h"

namespace {

constexpr float kRowHeight = 56;
constexpr float kItemPause = 5, kObstaclePause = 1;  // between two pulses

GoalRow RowOf(std::string_view name, int done, int total) {
  return {name, fmt::format("{}/{}", done, total), done >= total};
}

void Fill(Object& row, const GoalRow& goal) {
  row.SetActive(true);
  row.Child("Count")->Get<Label>()->SetText(goal.count);
  row.Child("Check")->SetActive(goal.isDone);
}

std::string LevelFileOf(const UserData& player) {
  const auto index = static_cast<std::size_t>(player.CurrentLevelNumber - 1);
  return index < player.randomlevels.size() ? fmt::format("L{}", player.randomlevels[index]) : "";
}

}  // namespace

std::vector<GoalRow> OptionalGoals(const BadgeStatistic& goals) {
  std::vector<GoalRow> rows;
  const auto add = [&rows](std::string_view name, int done, int total) {
    if (total > 0) rows.push_back(RowOf(name, done, total));
  };
  add("Tiles", goals.GroundTilesCollected, goals.GroundTilesTotal);
  add("Crates", goals.ClearedCrates, goals.TotalCrates);
  add("TreasureChests", goals.TrasureChestsOpened, goals.TrasureChestsTotal);
  add("ResourceVeins", goals.ResourceVeinsDepleted, goals.ResourceVeinsTotal);
  add("HiddenItems", goals.CollectedItems, goals.TotalItems);
  rows.push_back({"MapExplored", fmt::format("{} %", goals.MapExplored), goals.MapExplored >= 100});
  return rows;
}

std::string TimerTextOf(const UserData& player, const MatchBoardData& data) {
  constexpr std::string_view kEndless = "<b>∞</b>";
  if (data.SuperSaleInfiniteMoves) return std::string(kEndless);
  if (!player.TimedMode) {
    return Localer::GetText("NameAndValue", Localer::GetText("MovesRemaining"),
                            data.InfiniteMoves ? kEndless : std::to_string(data.MoveCount));
  }
  const auto style =
      player.StartLevelTime < 3600 ? CountdownStyle::TwoDigitMinutes : CountdownStyle::Hours;
  return Localer::GetText("SMB_Time") + " " +
         CountdownText(player.StartLevelTime * kTicksPerSecond, style);
}

void SuperMapFon::UpdateStatsList(MatchBoard& board) {
  const UserData& player = board.Player();
  Find<Label>("LevelText")
      ->SetText(fmt::format("{} {}", Localer::GetText("SMB_Level"), player.CurrentLevelNumber));
  Find<Label>("TimerText")->SetText(TimerTextOf(player, board.MatchBoardData()));
  Find<Label>("IndeedLevel")->SetText(LevelFileOf(player));

  const Ref<JumpMeterMap> meter = Find<JumpMeterMap>("JumpMeterBoardFullScreen");
  Find("JumpGroup")->SetActive(player.Sunburst);
  meter->SetActive(!player.Sunburst);
  Find<Image>("Jump/JumpGroup/Icon")->SetSprite(MatchAnimFabrik::GetChipSprite(kJumpChip));
  meter->ShowJumpMeter();

  ShowGoals(board);
  Run(StartAnims(HiddenItemHighlights(board), kItemPause));
  Run(StartAnims(ObstacleHighlights(board), kObstaclePause));
}

void SuperMapFon::ShowGoals(MatchBoard& board) {
  const BadgeStatistic& goals = board.MatchBoardData().BadgeStatistic;
  Fill(*Find("Runes"), RowOf("Runes", goals.ItemsInStonesCollected, goals.ItemsInStonesTotal));
  const Ref<Object> list = Find("OptionalGoals");
  for (const auto& row : list->Children()) row->SetActive(false);
  float y = 0;
  for (const GoalRow& goal : OptionalGoals(goals)) {
    Object& row = *list->Child(goal.name);
    Fill(row, goal);
    row.Rect()->SetAnchoredPosition({0, y});
    y -= kRowHeight;
  }
  ShowBonusGoal(board, y);
}

void SuperMapFon::ShowBonusGoal(MatchBoard& board, float y) {
  std::string text = board.BonusGoalText;
  if (text.empty()) return;
  if (board.BonusGoal.starts_with("resources")) {
    const auto& gained = board.Player().SavedActiveLevelData.BoardData.GainedResources;
    text += Localer::GetText("BonusGoal.resourcesProgress", gained.Get(ResourceType::Gold),
                             gained.Get(ResourceType::Wood), gained.Get(ResourceType::Stone));
  }
  Object& row = *Find("BonusGoal");
  Fill(row, {{}, {}, board.MatchBoardData().BadgeStatistic.BonusGoal});
  row.Rect()->SetAnchoredPosition({0, y});
  Find<Label>("BonusGoalText")->SetText(text);
}

// ---- Places that pulse

// One after the other, so that the map twinkles.
Routine SuperMapFon::StartAnims(std::vector<MapHighlight> places, float pause) {
  co_await Seconds(0.2f);
  for (const MapHighlight& place : places) {
    const Ref<MapPicture> picture = Find<MapPicture>("AImage");
    Object* marker =
        Scenes().Make("Prefabs/UI/super_map_window/CollectibleItemOnMap", &picture->GetObject());
    marker->SetPosition(picture->PlaceOf(place.at));
    _markers.emplace_back(marker);
    Run(PlayAnim(marker, place.alpha, pause));
    co_await Seconds(GameRandom().Range(0.3f, 2.0f));
  }
}

Routine SuperMapFon::PlayAnim(Ref<Object> marker, float alpha, float pause) {
  constexpr float kShineTime = 5;
  while (marker) {
    marker->SetScale(1);
    marker->SetRotation(0);
    FadeTo(marker.Get(), alpha, 1);
    ScaleTo(marker.Get(), {1.5f, 1.5f}, 3);
    RotateTo(marker.Get(), -360, 6);
    FadeTo(marker.Get(), 0, 1).Delay(kShineTime);
    co_await Seconds(kShineTime + pause);
  }
}

void SuperMapFon::ClearAnims() {
  StopRoutines();
  for (const Ref<Object>& marker : std::exchange(_markers, {})) Scenes().Destroy(marker.Get());
}
