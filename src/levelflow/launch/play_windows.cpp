#include "levelflow/launch/play_windows.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/ui/controls.h"
#include "levelflow/level_figures.h"
#include "services/ranking/play_list_item.h"
#include "ui/components/popup_trigger.h"
#include "ui/level_exits.h"

using SCENE_ID = UIConsts::SCENE_ID;

namespace {

constexpr Vec2 kFirstMapPoint{18.64681f, 23.70441f};
constexpr float START_Y = 60;  // of the ranking's rows

// In the order of the window's rows
constexpr int MatchLevelInfo::*kPreviewCounts[] = {
    &MatchLevelInfo::TreasureChestsCount, &MatchLevelInfo::ResourseVeinsCount,
    &MatchLevelInfo::RocksCount, &MatchLevelInfo::GroundTilesCount,
    &MatchLevelInfo::CratesAndDirts};

}  // namespace

void PlayWindowUIController::Created() {
  OfferWindowBase::Created();
  _scrollItems = PlayListItem::MakeRows(*Part("Ranking"), START_Y);
  Part("AdditionalFon")->SetActive(false);
  _scroll = Part<Slider>("ScrollBar");
  _scroll->OnChange([this](float) { UpdateScrollList(); });
}

void PlayWindowUIController::ShowLevel(const EventData& request) {
  _pointPos =
      request.Has("x") ? Vec2{request.Get<float>("x"), request.Get<float>("y")} : kFirstMapPoint;
  if (const MatchLevelInfo* info = Settings().LevelsInfo.Find(_level)) ShowPreview(*info);
  const MapPointData* record = Record();
  ShowBadge(record && record->Badge);
  ShowStars(record ? record->Stars : 0);
  _ranking.Fill(_level, _pointsForStars.back(), Ranking::Profiles::All);
  _scroll->SetValue(0, Notify::No);
  _scroll->SetActive(false);
  UpdateScrollList();
}

// The ranking has no more entries than there are rows, so the scroll bar's value doesn't matter.
void PlayWindowUIController::UpdateScrollList() {
  PlayListItem::ShowRows(_scrollItems, _ranking);
}

void PlayWindowUIController::ShowPreview(const MatchLevelInfo& info) {
  for (std::size_t row = 0; row < std::size(kPreviewCounts); ++row) {
    Part<Label>(fmt::format("ValueText_{}", row))
        ->SetText(std::to_string(info.*kPreviewCounts[row]));
  }
  Part<Image>("GoldKey")->SetAlpha(info.IsGoldChest ? 1 : 0);
  _pointsForStars = info.Scores.StarPointsNeeded;
  _pointsForStars.resize(3);
}

// A bubble shows the score needed for the next star; the other stars show theirs when touched.
void PlayWindowUIController::ShowStars(int won) {
  for (int i = 0; i < 3; ++i) {
    const std::string points = PointsText(_pointsForStars[static_cast<std::size_t>(i)]);
    const Ref<Image> star = Part<Image>(fmt::format("PlayWindowStar_{}", i));
    star->SetAlpha(i < won ? 1 : 0);
    star->Get<PopupTrigger>()->SetText(points);
    star->Get<PopupTrigger>()->SetEnabled(i != won);
    const Ref<Object> bubble = Part(fmt::format("PlayWindowBubble_{}", i + 1));
    bubble->SetActive(i == won);
    bubble->SetPosition({star->GetObject().Position().x, bubble->Position().y});
    bubble->GetInChildren<Label>()->SetText(points);
  }
}

void PlayWindowUIController::HandleShowResult() {
  Hide();
  const auto launch = [window = Ref(this)] {
    if (window) window->PlayLevel();
  };
  OpenWindow(FORM_ID::REMOVE_ADS_WINDOW, {{"callback", launch}});
  if (!GameManager::Flow().IsWindowOpened(FORM_ID::REMOVE_ADS_WINDOW)) launch();
}

void PlayWindowUIController::PlayLevel() {
  Player().CurrentLevelNumber = _level;
  Player().MapLastPosX = _pointPos.x;
  Player().MapLastPosY = _pointPos.y;
  if (_isChallenge) return GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3_CHALLANGE);
  EnterScene(SCENE_ID::VAZUR3);
}

void SpecialPlayWindowUIController::ShowLevel(const EventData&) {
  ShowBadge(!Record() || Record()->Badge);
}

void ChallengePlayWindowController::ShowLevel(const EventData&) {
  if (const MatchLevelInfo* info = Settings().LevelsInfo.Find(_level)) {
    Part<Label>("FewestMovesText")->SetText(Localer::GetText("FewestMoves", info->FewestMoves));
  }
  ShowBadge(Record() && Record()->Badge);
  if (_isChallenge) {
    Part<Label>("LevelDescriptionText")->SetText(Localer::GetText("ChallengeLevelDescription"));
  }
}

void ChallengePlayWindowController::PlayLevel() {
  Player().CurrentLevelNumber = _level;
  if (_isChallenge) GameManager::Flow().TransitToScene(SCENE_ID::VAZUR3_CHALLANGE);
}
