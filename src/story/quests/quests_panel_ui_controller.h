#pragma once

#include <string>
#include <vector>

#include "app/events/event.h"
#include "engine/scene/component.h"

class QuestPanelItemUIController;
class Random;
struct Quest;

// What the quests need from their village, which implements it in a component of the same scene.
class QuestHost {
 public:
  virtual bool ShowDialog(const std::string& dialogName) = 0;  // false if it was seen before
  virtual bool TryShowStoryDialog() = 0;                       // the next one, if it is due

 protected:
  ~QuestHost() = default;
};

// Whether this visit to the village brings the player a new quest.
bool IsNewQuestDue(Random& random);

// The column of quest cards at the edge of the village.
class QuestsPanelUIController : public Component {
 public:
  void Started() override;

  // ---- A visit of the village, in this order
  void RefreshQuestPauses();
  void InitActiveQuests();
  bool SpawnQuest();              // after a won level; true if a story dialogue begins instead
  void UpdateQuestsProgress() {}  // each card updates itself when it opens

  // Shows the quest's card, or first its dialogue, after which the village calls this again.
  // Ignores inactive quests: their cards would pay without taking the items.
  void ShowQuest(const Quest& quest, bool bSlide = false);
  void TryToCompleteQuest();  // opens the first finished card

  // ---- For the cards
  static void Open(QuestPanelItemUIController& card);  // a finished one after its giver's thanks
  void RemoveQuestPanel(std::string questId);
  void LookForFinishedQuest();  // once the previous one has been dealt with

 private:
  using Card = QuestPanelItemUIController;

  void RefreshQuestsPanels();
  void CheckComplete();
  Card& AddCard(const Quest& quest);
  void Present(Card& card, bool bSlide);
  Card* CardOf(std::string_view questId) const;
  Card* FinishedCard() const;
  static void ShowDialog(const std::string& dialogName);

  std::vector<Ref<Card>> _cards;    // from the top down
  bool _dontCreateQuest = false;    // a finished quest is being dealt with
  bool _newQuestGenerated = false;  // this visit may bring one
  EventListener _events;
};
