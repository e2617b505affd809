#include "levelflow/finish/finish_level_window_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/cheats/match_cheats.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/ui/label.h"
#include "features/resources_strategy.h"
#include "levelflow/finish/finish_window_character_controller.h"
#include "levelflow/finish/fireworks_controller.h"
#include "levelitems/match_helper_tools.h"
#include "services/qstat.h"
#include "services/vostrel_ads_manager.h"
#include "ui/level_exits.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/counting_label.h"
#include "ui/pieces/rising_note.h"

namespace {

constexpr float DELAY_TIME = 0.5f, MIN_DELAY_TIME = 0.2f;
constexpr int kTipsCount = 18;
constexpr int kFirstLevelWithTallies = 2, kFirstLevelWithGoal = 4;
constexpr const char* kResourceNames[] = {"Gold", "Wood", "Stone"};  // by ResourceType

struct Tally {
  const char* caption;
  const char* counter;
  std::string (*text)(const BadgeStatistic& goals);
  float pause;  // after it is shown
};
constexpr Tally kTallies[] = {
    {"TreasureText", "TreasureChestCounter",
     [](const BadgeStatistic& of) { return DoneOf(of.TrasureChestsOpened, of.TrasureChestsTotal); },
     MIN_DELAY_TIME},
    {"Tiles Cleared", "TilesClearedCounter",
     [](const BadgeStatistic& of) { return DoneOf(of.GroundTilesCollected, of.GroundTilesTotal); },
     MIN_DELAY_TIME},
    {"ItemsFoundText", "ItemsFoundCounter",
     [](const BadgeStatistic& of) { return std::to_string(of.CollectedItems); }, DELAY_TIME},
};

void Bounce(Object& object) {
  object.SetScale(1.4f);
  ScaleTo(&object, {1, 1}, 0.3f).Curve(Ease::OutBack);
}

void ReturnToVillage() {
  MusicManager::SetMusicVolume(Player().MusicVolume, 0);
  MusicManager::SetSoundVolume(Player().SoundVolume);
  EnterScene(UIConsts::SCENE_ID::VILLAGE);
}

void LeaveAfterSave(bool isSaved) {
  if (!isSaved) return;
  const int first = GameManager::Instance()->LevelToStartInterstitials;
  if (!Player().ShowAds || first <= 0 || first >= Player().CurrentLevelNumber) {
    return ReturnToVillage();
  }
  VostrelAdsManager::Instance()->ShowInterstitial(ReturnToVillage);
}

}  // namespace

void FinishLevelWindowController::Created() {
  BaseUIController::Created();
  for (std::size_t kind = 0; kind < _resourcesCounters.size(); ++kind) {
    _resourcesCounters[kind] = Part<CountingLabel>(std::string(kResourceNames[kind]) + "Counter");
  }
  _mapExplored = Part<CountingLabel>("MapExploredCount");
  _mapExplored->Format = [](int percent) { return fmt::format("{}%", percent); };
  On("FinishLevelOnClick", [this] { FinishLevelOnClick(); });
  On("RaycastBlockerOnClick", [this] { FinishLevelOnClick(); });
  OnBack([this] { FinishLevelOnClick(); });
  On("SendStatisticButtonOnClick", [](Object* button) {
    QStat::SendLocalStatistic();
    button->SetActive(false);
  });
}

// ---- Opening

bool FinishLevelWindowController::OpenForm(const EventData&) {
  TryRescale();
  _stage = Stage::Counting;
  _wonLevel = Player().CurrentLevelNumber - 1;
  ShowStartTexts();
  ArrangeRows();
  ShowTestersParts();
  Part<FinishWindowCharacterController>("CharacterImage")->ShowCharacter(_wonLevel);
  After(0, [this] { GiveBonusReward(); });  // once the map is counted, which may be the goal
  return true;
}

void FinishLevelWindowController::ShowStartTexts() {
  const int tip = GameRandom().Range(1, kTipsCount + 1);
  Part<Label>("TIP")->SetText(Localer::GetText(fmt::format("StatsTip_{}", tip)));
  BadgeStatistic nothingYet = LevelData().BadgeStatistic;
  nothingYet.TrasureChestsOpened = nothingYet.GroundTilesCollected = nothingYet.CollectedItems = 0;
  for (const Tally& tally : kTallies) Part<Label>(tally.counter)->SetText(tally.text(nothingYet));
  for (const auto& counter : _resourcesCounters) counter->Set(0);
  _mapExplored->Set(0);
  Part("CheckMarkYes")->SetActive(false);
  Part("CheckMarkNo")->SetActive(false);
}

// The first levels have fewer rows, which move to the middle.
void FinishLevelWindowController::ArrangeRows() {
  constexpr float kOnlyRowY = 10, kWithoutGoal = -23;
  if (_wonLevel >= kFirstLevelWithGoal) return;
  const bool hasTallies = _wonLevel >= kFirstLevelWithTallies;
  Part("BonusGoal")->SetActive(false);
  for (const Tally& tally : kTallies) {
    for (const Ref<Object>& part : {Part(tally.caption), Part(tally.counter)}) {
      part->SetActive(hasTallies);
      part->SetPosition(part->Position() + Vec2{0, kWithoutGoal});
    }
  }
  for (const Ref<Object>& part : {Part("Map explored"), Part("MapExploredCount")}) {
    const Vec2 place = part->Position();
    part->SetPosition({place.x, (hasTallies ? place.y : kOnlyRowY) + kWithoutGoal});
  }
}

void FinishLevelWindowController::ShowTestersParts() {
  constexpr int kHour = 3600;
  const int seconds = Player().StartLevelTime;
  const auto style = seconds < kHour ? CountdownStyle::TwoDigitMinutes : CountdownStyle::Hours;
  const Ref<Label> time = Part<Label>("TimeDebug");
  time->SetText("Total elapsed time:" + CountdownText(seconds * kTicksPerSecond, style));
  time->SetActive(MatchCheats::IsCheatEnabled);
  Part("SendStatisticButton")->SetActive(MatchCheats::IsCheatEnabled);
}

void FinishLevelWindowController::Show() {
  BaseUIController::Show();
  GameManager::Flow().RemoveActivePopUpFromList(Name());
}

void FinishLevelWindowController::OnShowed() {
  SaveProgress();  // records the win: whatever becomes of the game now, the player keeps it
  _takings = LevelTakings(_bonus);  // with what the last cascade has brought meanwhile
  Part<FireworksController>("FireworksController")->ActivateFireworks();
  _counting = Run(CountEverything());
}

// ---- Counting

Routine FinishLevelWindowController::CountEverything() {
  co_await Seconds(0.1f);
  for (std::size_t kind = 0; kind < _takings.size(); ++kind) {
    CountUp(*_resourcesCounters[kind], _takings[kind]);
    co_await Seconds(DELAY_TIME);
  }
  if (_wonLevel < kFirstLevelWithTallies) {
    co_await Seconds(DELAY_TIME);
  } else {
    for (const Tally& tally : kTallies) {
      Part<Label>(tally.counter)->SetText(tally.text(LevelData().BadgeStatistic));
      Bounce(*Part(tally.counter));
      co_await Seconds(tally.pause);
    }
  }
  CountUp(*_mapExplored, LevelData().BadgeStatistic.MapExplored);
  co_await Seconds(DELAY_TIME);
  if (_wonLevel >= kFirstLevelWithGoal) {
    ShowBonusGoal();
    co_await Seconds(DELAY_TIME);
  }
  _stage = Stage::Counted;
}

void FinishLevelWindowController::ShowFinalValues() {
  const BadgeStatistic& goals = LevelData().BadgeStatistic;
  for (std::size_t kind = 0; kind < _takings.size(); ++kind) {
    _resourcesCounters[kind]->Set(_takings[kind]);
  }
  for (const Tally& tally : kTallies) Part<Label>(tally.counter)->SetText(tally.text(goals));
  _mapExplored->Set(goals.MapExplored);
  if (_wonLevel >= kFirstLevelWithGoal) ShowBonusGoal();
}

void FinishLevelWindowController::ShowBonusGoal() {
  const bool isReached = LevelData().BadgeStatistic.BonusGoal;
  const Ref<Object> mark = Part(isReached ? "CheckMarkYes" : "CheckMarkNo");
  if (mark->IsActive()) return;
  mark->SetActive(true);
  Bounce(*mark);
  GiveBonusReward();  // for a goal that the last cascade has reached
  if (!_bonus) return;
  RisingNote::Show(
      "BonusRewardNote", Part("BonusNotePlace").Get(), {}, fmt::format("+{}", _bonus->amount),
      MatchPrefabsCache::GetItemSprite(kResourceNames[static_cast<int>(_bonus->kind)]));
}

// Once. The board adds it to the level's takings.
void FinishLevelWindowController::GiveBonusReward() {
  MatchBoard* board = LevelBoard();
  if (_bonus || !board || _wonLevel < kFirstLevelWithGoal || !LevelData().BadgeStatistic.BonusGoal)
    return;
  const int amount = MatchHelperTools::GetResourceCountForPot();
  const ResourceType kind = MatchHelperTools::GetRandomResourceType();
  _bonus = {kind, Doubled(LevelData(), kind, amount)};
  PayPlayer(*board, kind, amount);
}

// ---- Leaving

void FinishLevelWindowController::FinishLevelOnClick() {
  if (_stage == Stage::Counted) return Finish();
  if (_stage != Stage::Counting) return;
  _stage = Stage::Counted;
  _counting.Stop();
  ShowFinalValues();
}

void FinishLevelWindowController::Finish() {
  _stage = Stage::Finished;
  Hide();
  EventManager::OnFinishLevelButtonPressed.Call(
      {{"EventId", "OnFinishLevelButtonPressed  FinishLevelWindowController"}});
  Player().OnWinLevel(std::to_string(Player().CurrentLevelNumber));
  SaveProgress(LeaveAfterSave);
}
