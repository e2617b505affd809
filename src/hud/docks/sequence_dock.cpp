#include "hud/docks/sequence_dock.h"

#include "app/audio/music_manager.h"
#include "app/consts.h"
#include "app/events/event_manager.h"
#include "board/cheats/match_cheats.h"
#include "board/level_board.h"
#include "board/match_board.h"
#include "board/view/match_anim_fabrik.h"
#include "data/daily_quest_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "features/item_kinds.h"
#include "features/resources_strategy.h"
#include "hud/docks/gain_note.h"
#include "services/vostrel_analytics_wrapper.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"

namespace {

constexpr float kColumnHeight = 290;
constexpr float kAside = -70;  // behind the frame
constexpr float kStagger = 0.2f, kGlowTime = 0.2f, kCaptionTime = 0.25f;

// From the top down, evenly over the column's height.
std::vector<Ref<Object>> MakeColumn(std::string_view name, Object* parent, int count, float x) {
  std::vector<Ref<Object>> column;
  for (int i = 0; i < count; ++i) {
    const float share = (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
    column.emplace_back(MatchAnimFabrik::InstantiateObjectWithName(name, parent));
    column.back()->SetPosition({x, (0.5f - share) * kColumnHeight});
  }
  return column;
}

}  // namespace

void SequenceDock::Created() {
  _sequence = Player().SavedActiveLevelData.Sequence;
  _slots =
      MakeColumn("SequenceSlotPrefab", Find("SlotsPlace").Get(), ChipSequence::SLOTS_COUNT, kAside);
  _lights = MakeColumn("SlotLightPrefab", Find("LightsPlace").Get(), Player().Sequencer ? 6 : 5, 0);
  ShowLights();

  _events.On(EventManager::OnMatchSwapEvent, [this](const EventData& data) {
    OnMatch(data.Get<int>("typeA"), data.Get<int>("typeB"));
    ++_movesCounter;
    ShowTips();
  });
  _events.On(EventManager::OnNeedSaveLevelEvent,
             [this] { Player().SavedActiveLevelData.Sequence = _sequence; });
  _events.On(EventManager::OnSendBonusGoal, [this](const EventData& data) {
    if (data.Has("sequences")) _bonusGoalCount = data.Get<int>("count");
    if (data.Has("sequencesinrow")) _bonusGoal3Sequence = true;
  });
  _events.On(EventManager::OnChronicleRuneCollectEvent, [this] {
    const bool isFirst = Player().ChronicleRunesOnlvl.size() == 1;
    if (isFirst && Player().CurrentLevelNumber == 4) _movesCounter = 0;
  });
}

void SequenceDock::Step(float) {
  if (MatchCheats::IsCheatEnabled && GameInput().KeyPressed("S")) OnMatch(_sequence.Expected(), -1);
}

// Shows the next column, or the one that was saved with the level.
void SequenceDock::InitSequence() {
  if (_sequence.Completed >= std::ssize(_lights)) return;
  const int colours = MatchConsts::MaxChipsCount - (Player().CurrentLevelNumber <= 2 ? 1 : 0);
  if (_sequence.Expected() == 0) _sequence.Deal(colours, GameRandom());
  ShowGlows();
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    Object* slot = _slots[i].Get();
    slot->Child("Icon")->Get<Image>()->SetSprite(
        MatchAnimFabrik::GetChipSprite(_sequence.Colours[i]));
    MoveXTo(slot, 0, 0.3f).Curve(Ease::OutBack).Delay(kStagger * static_cast<float>(i));
  }
}

void SequenceDock::OnMatch(int chipTypeA, int chipTypeB) {
  using enum ChipSequence::Outcome;
  const ChipSequence::Outcome outcome = _sequence.OnMatch(chipTypeA, chipTypeB);
  if (outcome == Ignored) return;
  ShowGlows();
  if (outcome == Broken) return;
  MusicManager::PlaySound("sequence_match_" + std::to_string(_sequence.LitCount));
  if (outcome == Complete) CompleteColumn();
}

void SequenceDock::ShowGlows() {
  for (int i = 0; const Ref<Object>& slot : _slots) {
    Object* glow = slot->Child("BackGlow");
    CancelTweens(glow);
    FadeTo(glow, i++ < _sequence.LitCount ? 1 : 0, kGlowTime);
  }
}

void SequenceDock::ShowLights() {
  for (int i = 0; const Ref<Object>& light : _lights) {
    light->Child("Light_On")->SetActive(i++ < _sequence.Completed);
  }
}

void SequenceDock::CompleteColumn() {
  constexpr int kMilestone = 15;
  MusicManager::PlaySound("sequence_complete");
  GiveReward();
  DailyQuestManager::OnDailyQuestEvent(DailyQuestType::Create_X_Sequences, 1);
  if (++Player().SequencesCompleted == kMilestone) VostrelAnalyticsWrapper::Event_15_Sequences();
  ShowLights();
  CheckBonusGoals();

  Object* caption = Find("CompleteText").Get();
  FadeTo(caption, 1, kCaptionTime);
  FadeTo(caption, 0, kCaptionTime).Delay(1.8f);
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    const float delay = kStagger * static_cast<float>(_slots.size() - 1 - i);
    MoveXTo(_slots[i].Get(), kAside, 0.5f).Delay(delay);
  }
  After(1.5f, [this] { InitSequence(); });
}

void SequenceDock::GiveReward() {
  const ItemType pot = GetRandomResourcePot(GameRandom());
  const int amount =
      GameRandom().Range(Consts::SEQUENCE_REWARD_MIN, Consts::SEQUENCE_REWARD_MAX + 1);
  const ResourceType resource = pot == ItemType::RP_stone  ? ResourceType::Stone
                                : pot == ItemType::RP_wood ? ResourceType::Wood
                                                           : ResourceType::Gold;
  MatchBoard* board = LevelBoard();
  if (!board) return;
  ShowResourcePot(Find("ResourcePot").Get(), {}, GameData::GetStringFromInventoryItem(pot),
                  PayPlayer(*board, resource, amount));
}

void SequenceDock::CheckBonusGoals() const {
  if (_sequence.Completed == _bonusGoalCount) {
    EventManager::OnBonusGoalAchieved.Call({{"type", "sequences"}});
  }
  if (_bonusGoal3Sequence && _sequence.InARow == 3) {
    EventManager::OnBonusGoalAchieved.Call({{"type", "sequencesinrow"}});
  }
}

void SequenceDock::ShowTips() {
  const int level = Player().CurrentLevelNumber;
  if (level == 4 && !Player().ChronicleRunesOnlvl.empty() && _movesCounter == 5) {
    ShowTip(TutorialConsts::TUTORIAL_6, {.at = FindDock("ResourcesDock/WoodCount")});
  }
  if (level == 8 && _movesCounter == 3) {
    After(5, [this] { ShowTip(TutorialConsts::TUTORIAL_13, {.at = _lights[2].Get()}); });
  }
}

void SequenceRewardAnim::ShowAnim(ResourceType prizeType, int prizeAmount) {
  constexpr float kAppearTime = 0.25f, kStayTime = 2.5f, kFadeTime = 0.5f;
  Object* note = &GetObject();
  Find<Image>("Icon")->SetSprite(MatchAnimFabrik::GetChipSprite(static_cast<int>(prizeType) + 1));
  Find<Label>("Text")->SetText("+" + std::to_string(prizeAmount));
  note->SetScale(0);
  ScaleTo(note, {1, 1}, kAppearTime);
  FadeGroupTo(note, 1, kAppearTime);
  MoveYTo(Find("Icon").Get(), 100, 3.3f).Delay(kAppearTime);
  FadeGroupTo(note, 0, kFadeTime).Delay(kAppearTime + kStayTime);
  Scenes().Destroy(note, kAppearTime + kStayTime + kFadeTime);

  UserData& player = Player();
  const float stock = player.Resources[prizeType] += static_cast<float>(prizeAmount);
  const float collected = player.SavedActiveLevelData.BoardData.CollectedResources.Get(prizeType);
  EventManager::OnResourceCollectedEvent.Call(
      {{"type", prizeType}, {"amount", static_cast<int>(stock) + static_cast<int>(collected)}});
}
