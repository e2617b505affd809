#include "story/quests/quests_panel_ui_controller.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/helpers.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/basics/random.h"
#include "engine/scene/scene_tree.h"
#include "story/attention.h"
#include "story/quests/last_quest_ui_controller.h"
#include "story/quests/quest_panel_item_ui_controller.h"
#include "story/quests/season.h"
#include "story/quests/season_window_ui_controller.h"

namespace {

constexpr int kFirstQuestLevel = 6;
constexpr int kLevelsWithoutQuest = 3;  // at most
constexpr std::size_t kMostQuests = 3;
constexpr int kChanceOfQuest = 75;  // percent
constexpr int kSeasonLevel = 7;     // up to this level, the village has other things to teach

QuestHost* Host() {
  return Scenes().FindComponent<QuestHost>();
}

// The dialogue in which the giver thanks the player; "" if it was seen or there is none.
std::string UnheardThanksOf(const Quest& quest) {
  const std::string thanks = quest.DialogName + "-After";
  return thanks.starts_with("Side") && !Player().IsDialogShowed(thanks) ? thanks : "";
}

// Waits first, as another villager may still have something to say.
Routine AnnounceLastQuest() {
  co_await Seconds(0.2f);
  co_await Until([] { return WhatIsOnScreen() < Attention::PopUp; });
  LastQuestUIController::Open();
}

// There are more quests than buildings: players who build fast get quests more often, or the
// village would be complete before its story is told.
bool IsStoryBehind() {
  const UserData& player = Player();
  const auto left = std::ranges::count_if(Catalogue().QuestsData.Quests, [&](const Quest& quest) {
    const bool isStory =
        quest.QuestType == QuestType::Regular || quest.QuestType == QuestType::Fixed;
    return isStory && !Contains(player.CurrentQuests, quest.Name) &&
           !Contains(player.CompletedQuests, quest.Name);
  });
  return 2 * left > 3 * (Consts::MAX_UPGRADES - Settings().GetUpgradeProgressCount());
}

bool IsFarewellDue() {
  return Player().AllFixedQuestsUsed && !Player().IsTutorialShowed("Farewell");
}

}  // namespace

bool IsNewQuestDue(Random& random) {
  const UserData& player = Player();
  const std::size_t active = player.CurrentQuests.size();
  if (player.CurrentLevelNumber < kFirstQuestLevel || active >= kMostQuests) return false;
  const bool isCertain =
      active == 0 ? player.CurrentLevelNumber - player.LastQuestOnLevel > kLevelsWithoutQuest
                  : Season::IsAnyToBeIntroduced();
  return isCertain || IsStoryBehind() ||
         HelperFunctions::GetEventWithChance(kChanceOfQuest, random);
}

void QuestsPanelUIController::Started() {
  _events.On(EventManager::OnQuestCompletedEvent, [this] { CheckComplete(); });
}

// ---- New quests

void QuestsPanelUIController::RefreshQuestPauses() {
  _dontCreateQuest = _newQuestGenerated = false;
}

void QuestsPanelUIController::InitActiveQuests() {
  RefreshQuestsPanels();
  CheckComplete();
  if (!_dontCreateQuest && IsNewQuestDue(GameRandom())) _newQuestGenerated = true;
}

bool QuestsPanelUIController::SpawnQuest() {
  // A finished quest holds back the next quest, but not the story's next dialogue.
  if (_dontCreateQuest) return Host() && Host()->TryShowStoryDialog();
  const bool isNew = _newQuestGenerated && Player().SetActiveNextQuest();
  RefreshQuestsPanels();
  const bool isMet = _dontCreateQuest;
  if (isNew && !isMet && Player().AllRegularQuestsUsed) {
    EventManager::OnBigTextConfirmEvent.Call({{"message", "UI.NewQuest"}});
  }
  return !isNew && Host() && Host()->TryShowStoryDialog();
}

void QuestsPanelUIController::RefreshQuestsPanels() {
  const std::vector<std::string> active = Player().CurrentQuests;  // a copy: cards may end quests
  for (const std::string& id : active) {
    if (!CardOf(id)) ShowQuest(Catalogue().QuestsData.GetGuest(id));
  }
}

void QuestsPanelUIController::ShowQuest(const Quest& quest, bool bSlide) {
  if (!Contains(Player().CurrentQuests, quest.QuestId) || CardOf(quest.QuestId)) return;
  const bool isLast = IsLastQuest(quest);
  if (isLast && Settings().IsFullyUpgradeDazezudar()) {  // everything is built already
    AddCard(quest);
    return CheckComplete();
  }
  const std::string& introduction = quest.DialogName;  // a random quest has none
  if (!bSlide && !introduction.empty() && !Player().IsDialogShowed(introduction)) {
    return ShowDialog(introduction);
  }
  Card& card = AddCard(quest);
  if (isLast && !Player().IsTutorialShowed("FinalMessage")) {
    return void(Run(AnnounceLastQuest()));
  }
  Present(card, bSlide);
}

QuestPanelItemUIController& QuestsPanelUIController::AddCard(const Quest& quest) {
  Card& card = *Scenes().Make("Prefabs/Story/quests/QuestCard", &GetObject())->Get<Card>();
  if (!_cards.empty()) card.PlaceBelow(*_cards.back());
  card.Init(quest, _cards.size());
  _cards.push_back(&card);
  return card;
}

// Dialogues have just introduced the story's own quests, so their cards stay closed.
void QuestsPanelUIController::Present(Card& card, bool bSlide) {
  const QuestType type = card.GetQuest().QuestType;
  const bool isNews = _newQuestGenerated && type != QuestType::Regular && !card.IsComplete();
  const Season* season = Season::IsAnyOn() ? Season::Of(type) : nullptr;
  if (isNews && season) {
    UserData& player = Player();
    if (player.CompletedQuests.empty() && player.CurrentLevelNumber < kSeasonLevel) return;
    const bool knowsQuests = player.CompletedQuests.size() > 1 || player.CurrentQuests.size() > 1;
    if (knowsQuests && player.CurrentLevelNumber > kSeasonLevel &&
        !(player.*season->wasIntroduced)) {
      player.*season->wasIntroduced = true;
      SeasonWindowUIController::Open(type, SeasonWindowType::QuestInfo);
      return;
    }
  }
  if (isNews || bSlide) card.SlideIn();
}

// ---- Finished quests

void QuestsPanelUIController::CheckComplete() {
  Card* finished = _dontCreateQuest ? nullptr : FinishedCard();
  if (!finished) {
    if (IsFarewellDue()) Run(AnnounceLastQuest());
    return;
  }
  _dontCreateQuest = true;
  Open(*finished);
}

void QuestsPanelUIController::Open(QuestPanelItemUIController& card) {
  const std::string thanks = card.IsComplete() ? UnheardThanksOf(card.GetQuest()) : "";
  thanks.empty() ? card.SlideIn() : ShowDialog(thanks);
}

void QuestsPanelUIController::TryToCompleteQuest() {
  Card* finished = FinishedCard();
  finished ? finished->SlideIn() : ShowDialog("ShowStoryDialog");
}

void QuestsPanelUIController::RemoveQuestPanel(std::string questId) {
  if (Card* done = CardOf(questId)) {
    const auto below = _cards.erase(std::ranges::find(_cards, done, &Ref<Card>::Get));
    Scenes().Destroy(&done->GetObject());
    if (!FinishedCard()) std::for_each(below, _cards.end(), [](auto& card) { card->MoveUp(); });
  }
  LookForFinishedQuest();
}

void QuestsPanelUIController::LookForFinishedQuest() {
  _dontCreateQuest = false;
  CheckComplete();
}

QuestPanelItemUIController* QuestsPanelUIController::CardOf(std::string_view questId) const {
  const auto found = std::ranges::find_if(
      _cards, [&](const Ref<Card>& card) { return card->GetQuest().QuestId == questId; });
  return found == _cards.end() ? nullptr : found->Get();
}

QuestPanelItemUIController* QuestsPanelUIController::FinishedCard() const {
  const auto found =
      std::ranges::find_if(_cards, [](const Ref<Card>& card) { return card->IsComplete(); });
  return found == _cards.end() ? nullptr : found->Get();
}

void QuestsPanelUIController::ShowDialog(const std::string& dialogName) {
  if (QuestHost* host = Host()) host->ShowDialog(dialogName);
}
