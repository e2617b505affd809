#include "levelflow/finish/finish_level_window_controller.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "board/cheats/match_cheats.h"
#include "board/match_board.h"
#include "data/player_settings.h"
#include "engine/drawing/animator.h"
#include "engine/drawing/particles.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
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
#include "ui/pieces/fly_picture.h"
#include "ui/pieces/rising_note.h"

namespace {

constexpr float DELAY_TIME = 0.5f, MIN_DELAY_TIME = 0.2f;
constexpr float kPale = 0.45f;  // alpha of a row in which nothing was achieved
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

// Picks one of the texts "StatsTip_1" and so on.
int DrawTip() {
  constexpr int kTips = 18, kWhatResourcesAreFor = 3, kWhatBuildingsBring = 17;
  const bool canBuild = Settings().GetUpgradeProgressCount() < Consts::MAX_UPGRADES;
  for (;;) {
    const int tip = GameRandom().Range(1, kTips + 1);
    if (canBuild || (tip != kWhatResourcesAreFor && tip != kWhatBuildingsBring)) return tip;
  }
}

void Bounce(Object& object, float scale = 1.4f) {
  object.SetScale(scale);
  ScaleTo(&object, {1, 1}, 0.3f).Curve(Ease::OutBack);
}

// Everything but the score leaves the screen. The score moves onto the window's ribbon.
void ClearScreen(Object& ribbon) {
  constexpr float kTime = 0.3f, kAboveRibbon = 82, kScale = 1.35f;
  Object* score = FindDock("ScoreDock");
  if (!score) return;
  score->Parent()->AddComponent<CanvasGroup>();
  FadeGroupTo(score->Parent(), 0, kTime);
  CancelTweens(score);  // the rune map may still be sliding it in
  score->SetParent(&ribbon);
  score->SetSiblingIndex(0);
  score->Rect()->SetAnchoredPosition({0, kAboveRibbon});
  score->SetScale(kScale);
}

std::vector<std::string> FoundRunes() {
  std::vector<std::string> runes;
  for (const auto& [slot, rune] : Player().SavedActiveLevelData.RunesInUI) {
    if (rune != "empty") runes.push_back(rune);
  }
  return runes;
}

void ShowTally(const Component& window, const Tally& tally) {
  const std::string text = tally.text(LevelData().BadgeStatistic);
  window.Find<Label>(tally.counter)->SetText(text);
  if (!text.starts_with('0')) return;
  window.Find<CanvasGroup>(tally.caption)->SetAlpha(kPale);
  window.Find<CanvasGroup>(tally.counter)->SetAlpha(kPale);
}

void ReturnToVillage() {
  MusicManager::SetMusicVolume(Player().MusicVolume, 0);
  MusicManager::SetSoundVolume(Player().SoundVolume);
  EnterScene(UIConsts::SCENE_ID::VILLAGE);
}

void LeaveLevel() {
  const int first = GameManager::Instance()->LevelToStartInterstitials;
  if (!Player().ShowAds || first <= 0 || first >= Player().CurrentLevelNumber) {
    return ReturnToVillage();
  }
  VostrelAdsManager::Instance()->ShowInterstitial(ReturnToVillage);
}

}  // namespace

void FinishLevelWindowController::Created() {
  BaseUIController::Created();
  _slidingPart = Part("Table");
  for (std::size_t kind = 0; kind < _resourcesCounters.size(); ++kind) {
    _resourcesCounters[kind] = Part<CountingLabel>(std::string(kResourceNames[kind]) + "Counter");
  }
  _mapExplored = Part<CountingLabel>("MapExploredCount");
  _mapExplored->Format = [](int percent) { return fmt::format("{}%", percent); };
  OnBack([this] { FinishLevelOnClick(); }, {"FinishLevel", "RaycastBlocker"});
  On("SendStatisticButtonOnClick", [](Object* button) {
    QStat::SendLocalStatistic();
    button->SetActive(false);
  });
}

// ---- Opening

bool FinishLevelWindowController::OpenForm(const EventData&) {
  TryRescale();
  _stage = Stage::Cheering;
  _wonLevel = Player().CurrentLevelNumber - 1;
  ShowStartTexts();
  ArrangeRows();
  ShowTestersParts();
  Part<FinishWindowCharacterController>("CharacterImage")->ShowCharacter(_wonLevel);
  After(0, [this] {  // once the map is counted, as exploring it may be the goal
    GiveBonusReward();
    Settings().Save();  // records the win, even if the program ends now
  });
  return true;
}

void FinishLevelWindowController::ShowStartTexts() {
  Part<Label>("TIP")->SetText(Localer::GetText(fmt::format("StatsTip_{}", DrawTip())));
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
  constexpr float kOnlyRowY = -27, kWithoutGoal = -23;
  if (_wonLevel >= kFirstLevelWithGoal) return;
  const bool hasTallies = _wonLevel >= kFirstLevelWithTallies;
  Part("BonusGoal")->SetActive(false);
  if (const auto runes = FoundRunes(); !hasTallies && !runes.empty()) {
    Part("FirstRune")->SetActive(true);
    Part<Image>("WonRune")->SetSprite(MatchPrefabsCache::GetItemSprite(runes.front()));
  }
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
  if (IsSliding()) return;
  SetSliding(true);
  ShowAtOnce();
  Part("Table")->SetActive(false);
  ClearScreen(*Part("Ribbon"));
  if (MatchBoard* board = LevelBoard()) board->Camera().ComeCloser();
  _cheering = Run(Cheer());
}

// The runes that were found land on the ribbon, one by one.
Routine FinishLevelWindowController::Cheer() {
  constexpr float kTime = 1.5f, kRibbonTime = 0.35f, kWidth = 640, kWidest = 96;
  const std::vector<std::string> runes = FoundRunes();
  const auto count = static_cast<float>(runes.size());
  const float pause = (kTime - 2 * kRibbonTime) / std::max(count, 5.0f);
  const float distance = std::min(kWidth / std::max(count, 1.0f), kWidest);
  co_await Seconds(kRibbonTime);
  for (float x = (1 - count) / 2 * distance; const std::string& rune : runes) {
    LandRune(rune, x);
    x += distance;
    co_await Seconds(pause);
  }
  co_await Seconds(kTime - kRibbonTime - count * pause);
  ShowTable();
}

void FinishLevelWindowController::LandRune(const std::string& name, float x) {
  constexpr float kFall = 0.14f;
  Object* rune = Scenes().Make("Prefabs/UI/finishlevel_window/FoundRune", Part("Runes").Get());
  rune->Get<Image>()->SetSprite(MatchPrefabsCache::GetItemSprite(name));
  rune->SetPosition({x, 0});
  rune->SetScale(3);
  ScaleTo(rune, {1, 1}, kFall).Curve(Ease::InQuad).Then([this, rune] {
    rune->GetInChildren<ParticleSystem>()->Play();
    MusicManager::PlaySound("collect_chronicle_rune", 0.5f);
    Bounce(*Part("Thump"), 1.06f);
  });
}

// A touch ends the cheering.
void FinishLevelWindowController::Step(float) {
  if (_stage != Stage::Cheering || !GameInput().Pressed()) return;
  _cheering.Stop();
  ShowTable();
}

void FinishLevelWindowController::ShowTable() {
  _stage = Stage::Counting;
  Part<Animator>("FinishLevelBackContent")->Play("StepAside");
  Part("Table")->SetActive(true);
  SetSliding(false);
  BaseUIController::Show();
  GameManager::Flow().RemoveActivePopUpFromList(Name());
}

void FinishLevelWindowController::OnShowed() {
  Settings().Save();  // including the gains of the last cascade
  _takings = LevelTakings(_bonus);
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
      ShowTally(*this, tally);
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
  for (const Tally& tally : kTallies) ShowTally(*this, tally);
  _mapExplored->Set(goals.MapExplored);
  if (_wonLevel >= kFirstLevelWithGoal) ShowBonusGoal();
}

void FinishLevelWindowController::ShowBonusGoal() {
  const bool isReached = LevelData().BadgeStatistic.BonusGoal;
  const Ref<Object> mark = Part(isReached ? "CheckMarkYes" : "CheckMarkNo");
  if (mark->IsActive()) return;
  mark->SetActive(true);
  Bounce(*mark);
  GiveBonusReward();  // in case the last cascade has reached the goal
  if (!isReached) Part<CanvasGroup>("BonusGoal")->SetAlpha(kPale);
  if (!_bonus) return;
  RisingNote::Show(
      "BonusRewardNote", Part("BonusNotePlace").Get(), {}, fmt::format("+{}", _bonus->amount),
      MatchPrefabsCache::GetItemSprite(kResourceNames[static_cast<int>(_bonus->kind)]));
}

// Gives it only once. The board adds it to the level's takings.
void FinishLevelWindowController::GiveBonusReward() {
  MatchBoard* board = LevelBoard();
  if (_bonus || !board || _wonLevel < kFirstLevelWithGoal || !LevelData().BadgeStatistic.BonusGoal)
    return;
  const int amount = MatchHelperTools::GetResourceCountForPot();
  const ResourceType kind = MatchHelperTools::GetRandomResourceType();
  _bonus = {kind, PayPlayer(*board, kind, amount)};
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
  _slidingPart = {};  // the whole window slides out
  Hide();
  EventManager::OnFinishLevelButtonPressed.Call(
      {{"EventId", "OnFinishLevelButtonPressed  FinishLevelWindowController"}});
  Player().OnWinLevel(std::to_string(Player().CurrentLevelNumber));
  Settings().Save();
  LeaveLevel();
}
