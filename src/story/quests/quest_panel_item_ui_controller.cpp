#include "story/quests/quest_panel_item_ui_controller.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "app/move_spline_action.h"
#include "data/daily_quest_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/quests/quests_panel_ui_controller.h"
#include "story/quests/season.h"
#include "story/quests/season_window_ui_controller.h"
#include "story/quests/tribute_required_item_ui_controller.h"
#include "story/tips/tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/fly_picture.h"
#include "ui/pieces/pressed_outside.h"
#include "ui/pieces/pulse.h"

namespace {

constexpr float kCardSpacing = 150, kMoveUpTime = 0.5f;
constexpr float kOutOfSight = 500;  // beyond the position of a closed card
constexpr float kCheerTime = 1.3f;
constexpr std::int64_t kCountdownFrom = 6 * kTicksPerDay;
constexpr std::int64_t kRemindFrom = 23 * 3600 * kTicksPerSecond;
constexpr const char* kTabs[] = {"art/story/quest_tab_0", "art/story/quest_tab_1"};

std::string NameOfRequirement(const QuestRequiredItem& item) {
  return item.ItemType == ItemType::None ? item.ItemName : std::string(NameOf(item.ItemType));
}

void PayReward(const Quest& quest) {
  if (quest.RewardItem == ItemType::Gem) return Player().AddGems(quest.RewardAmount, false);
  if (quest.RewardItem == ItemType::Gold)
    return Player().AddItem(ItemType::Gold, quest.RewardAmount);
  LogWarning("Unknown reward type: {}", NameOf(quest.RewardItem));
}

void TellOfStoryQuestsEnd() {
  const std::string told(TutorialConsts::TUTORIAL_END_SIDE_QUESTS);
  if (!Player().AllRegularQuestsUsed || Player().IsTutorialShowed(told)) return;
  Player().SetTutorialShowed(told);
  OpenWindow(UIConsts::FORM_ID::CONFIRM_WINDOW,
             {{"type", "information_dialog"}, {"parameter", Localer::GetText("UI.EndSideQuests")}});
}

void PointAtInventory() {
  Object* button = FindDock("TopMenuPanel/ButtonInventory");
  if (button) ShowTip(TutorialConsts::TUTORIAL_16, {.at = button});
}

}  // namespace

bool IsLastQuest(const Quest& quest) {
  return std::ranges::count(quest.RequiredItems, "BuyAllUpgrades", &QuestRequiredItem::ItemName);
}

void QuestPanelItemUIController::Fields(FieldVisitor& field) {
  field("OpenedPositionX", _openedPositionX);
  field("ClosedPositionX", _closedPositionX);
}

void QuestPanelItemUIController::Created() {
  _y = _topY = GetObject().Rect()->AnchoredPosition().y;
  On("TabOnClick", [this] { TabOnClick(); });
  On("CompleteButtonOnClick", [this] { CompleteButtonOnClick(); });
  _events.On(EventManager::OnLocalizationLoadedEvent, [this] { Refresh(); });
  for (Event* change : {&EventManager::OnResourceCollectedEvent,
                        &EventManager::OnRefreshInvenoryItemCounterEvent}) {
    _events.On(*change, [this] { Recount(); });
  }
  // The tribute's list would cover a finished card's button. Its tab opens the card again.
  _events.On(EventManager::OnShowTributePopup, [this] {
    const bool isOut = _state == State::Open || _state == State::Sliding;
    if (isOut && IsComplete()) Slide(_closedPositionX, State::Closed);
  });
  GameInput().OnBack(this, [this] {
    if (_state != State::Open) return false;
    SlideOut();
    return true;
  });
}

void QuestPanelItemUIController::Init(const Quest& quest, std::size_t slotId) {
  _quest = quest;
  GetObject().Rect()->SetAnchoredPosition({_closedPositionX, _y});
  Find("Sheet")->Rect()->SetAnchoredPosition({0, _topY - _y});
  Find<Image>("Tab")->SetSprite(Resources().GetSprite(kTabs[slotId % std::size(kTabs)]));
  if (const std::string giver = "art/characters/givers/" + quest.Giver; Resources().Exists(giver)) {
    Find<Image>("Giver")->SetSprite(Resources().GetSprite(giver));
  }
  if (quest.RewardItem == ItemType::Gold) {
    Find<Image>("RewardImage")->SetSprite(Resources().GetSprite("art/items/Gold"));
  }
  Find<Label>("RewardValue")->SetText(std::to_string(quest.RewardAmount));
  Refresh();
  if (const Season* season = Season::Of(quest.QuestType)) StartSeason(*season);
}

void QuestPanelItemUIController::Refresh() {
  if (_state == State::Completing || _state == State::Ended) return;
  Find<Label>("QuestName")->SetText(Localer::GetText(_quest.Name));
  Find<Label>("QuestDescription")->SetText(Localer::GetText(_quest.Description));
  Object* list = Find("RequiredItems").Get();
  while (list->ChildCount() > 0) Scenes().DestroyNow(list->Child(std::size_t{0}));
  for (const QuestRequiredItem& item : _quest.RequiredItems) {
    const std::string name = NameOfRequirement(item);
    TributeRequiredItemUIController::Add(list, name, item.Amount, Player().GetItemsCount(name));
  }
  Find("DoneMark")->SetActive(IsComplete());
  ShowCompleteButton();
}

// The required items may be spent on a building or a tribute, even while the card is open.
void QuestPanelItemUIController::Recount() {
  const bool wasReady = Find("CompleteButton")->IsActive();
  Refresh();
  if (wasReady && !IsComplete()) After(0, [this] { Panel().LookForFinishedQuest(); });
}

bool QuestPanelItemUIController::IsComplete() const {
  return _state == State::Completing ||
         (_state != State::Ended && Player().IsCanCompleteQuest(_quest.QuestId));
}

void QuestPanelItemUIController::Step(float seconds) {
  if (_state == State::Open && PressedOutside({Find("Sheet").Get(), Find("Tab").Get()})) SlideOut();
  _worker.UpdateActions(seconds);
  if (_countdown) CountDown();
}

QuestsPanelUIController& QuestPanelItemUIController::Panel() const {
  return *GetObject().GetInParents<QuestsPanelUIController>();
}

// ---- Sliding

void QuestPanelItemUIController::TabOnClick() {
  _state == State::Closed ? QuestsPanelUIController::Open(*this) : SlideOut();
}

void QuestPanelItemUIController::SlideIn() {
  if (_state != State::Closed) return;
  _hold.Take(_quest.QuestId);
  GetObject().MoveToFront();
  Slide(_openedPositionX, State::Open);
  if (IsTipShowing(TutorialConsts::TUTORIAL_21)) MarkTipSeenForGood(TutorialConsts::TUTORIAL_21);
  Refresh();
  CloseTip(TutorialConsts::TUTORIAL_21);
}

void QuestPanelItemUIController::SlideOut() {
  if (_state != State::Open || IsComplete()) return;
  Slide(_closedPositionX, State::Closed);
  PointAtInventory();
}

void QuestPanelItemUIController::Slide(float x, State then) {
  MusicManager::PlaySound("upgrades_scroll");
  _state = then == State::Ended ? then : State::Sliding;
  _slide.Cancel();
  _slide = MoveAnchoredXTo(&GetObject(), x, UIConsts::SHOW_TWEEN_TIME)
               .Curve(Ease::OutCubic)
               .Then([this, then] {
                 _state = then;
                 if (then != State::Open) _hold.Release();
               });
}

void QuestPanelItemUIController::PlaceBelow(const QuestPanelItemUIController& other) {
  _y = other._y - kCardSpacing;
}

void QuestPanelItemUIController::MoveUp() {
  _y += kCardSpacing;
  MoveAnchoredYTo(&GetObject(), _y, kMoveUpTime).Curve(Ease::InOutSine);
  MoveAnchoredYTo(Find("Sheet").Get(), _topY - _y, kMoveUpTime).Curve(Ease::InOutSine);
}

// ---- Completion

void QuestPanelItemUIController::ShowCompleteButton() {
  Object* button = Find("CompleteButton").Get();
  Object* caption = button->Child("Label");
  const bool isReady = _state != State::Closed && IsComplete();
  if (button->IsActive() == isReady) return;
  button->SetActive(isReady);
  StartPulse(button, 1.15f, 1.5f);
  CancelTweens(caption);
  SetShownColor(*caption, {});
  ColorTo(caption, {0.5f, 0.8f, 0.9f, 1}, 2).PingPong(-1);
}

void QuestPanelItemUIController::CompleteButtonOnClick() {
  if (_state != State::Open || !IsComplete()) return;
  _state = State::Completing;
  Settle();
  Run(Cheer());
}

Routine QuestPanelItemUIController::Cheer() {
  Find("CompleteButton")->SetActive(false);
  MusicManager::PlaySound("collect_chronicle_rune");
  EventManager::OnBigTextConfirmEvent.Call({{"message", "UI.QuestCompleted"}});
  co_await Seconds(kCheerTime);
  ShowRewardFlight(kCheerTime / 2);
  co_await Seconds(kCheerTime / 2);
  EventManager::OnGemsCountChangedEvent.Call();
  Player().AddResourceEvent(ResourceType::Gold);
  Slide(_closedPositionX - kCardSpacing, State::Ended);
  PointAtInventory();
  co_await Seconds(UIConsts::HIDE_TWEEN_TIME);
  EventManager::OnUpdateTribute.Call();
  TellOfStoryQuestsEnd();
  Panel().RemoveQuestPanel(_quest.QuestId);
}

// Done before the animation, as the player may leave during it.
void QuestPanelItemUIController::Settle() {
  Player().CompleteQuest(_quest.QuestId);
  PayReward(_quest);
  DailyQuestManager::OnDailyQuestEvent(DailyQuestType::Complete_X_Quests, 1);
  Settings().Save();
}

void QuestPanelItemUIController::ShowRewardFlight(float seconds) {
  const Object& icon = *Find("RewardImage");
  const Object* dock =
      FindDock(_quest.RewardItem == ItemType::Gold ? "FoodCount" : "GemsPanel/GemIcon");
  FlyPicture(icon, dock);
  if (!dock) return;
  Object* canvas = UICanvas();
  const auto onCanvas = [&](const Object& object) {
    return canvas->ToWorld().Inverse().Apply(object.WorldPosition());
  };
  Object* sparks = Scenes().Make("Prefabs/Story/quests/RewardSparks", canvas);
  sparks->SetPosition(onCanvas(icon));
  _worker.AddParalelAction(
      std::make_shared<MoveSplineAction>(sparks, Catalogue().XMLSplineData.Get("PotCollect"),
                                         onCanvas(icon), onCanvas(*dock), seconds));
}

// ---- Quests of a season

void QuestPanelItemUIController::StartSeason(const Season& season) {
  UserData& player = Player();
  const std::int64_t left = season.TicksLeft();
  if (left <= 0) season.SwitchOff();
  if (!season.IsOn()) {
    Slide(_closedPositionX - kOutOfSight, State::Ended);
    if (!RemoveOne(player.CurrentQuests, _quest.QuestId)) return;
    SeasonWindowUIController::Open(season.questType, SeasonWindowType::QuestIsGone);
    return;
  }
  if (left < kCountdownFrom) _countdown = &season;
  Find("Timer")->SetActive(_countdown);
  if (left <= kRemindFrom && !IsComplete()) {
    SeasonWindowUIController::Open(season.questType, SeasonWindowType::QuestRemainsInfo);
  }
}

void QuestPanelItemUIController::CountDown() {
  const std::int64_t left = _countdown->TicksLeft();
  Find<Label>("Timer")->SetText(CountdownText(left, CountdownStyle::TwoDigitHours));
  if (left > 0 || _state == State::Completing || _state == State::Ended) return;
  _state = State::Ended;
  _countdown->SwitchOff();
  RemoveOne(Player().CurrentQuests, _quest.QuestId);
  Panel().RemoveQuestPanel(_quest.QuestId);
}
