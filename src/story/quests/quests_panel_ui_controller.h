#pragma once

#include <string>
#include <vector>

#include "app/events/event.h"
#include "engine/scene/component.h"

class QuestPanelItemUIController;
class Random;
struct Quest;

// What the quests ask of the village in which they stand: a component of the same scene.
class QuestHost {
 public:
  virtual bool ShowDialog(const std::string& dialogName) = 0;  // unless it has been seen
  virtual bool TryShowStoryDialog() = 0;                       // that of the present level

 protected:
  ~QuestHost() = default;
};

// Whether this visit of the village brings the player a new quest.
bool IsNewQuestDue(Random& random);

// The column of quest cards at the edge of the village.
class QuestsPanelUIController : public Component {
 public:
  void Started() override;

  // ---- A visit of the village, in this order
  void RefreshQuestPauses();
  void InitActiveQuests();
  bool SpawnQuest();  // after a won level. True: the level's story dialogue has begun instead
  void UpdateQuestsProgress() {}  // the cards count for themselves whenever they open

  // Its card; or first its dialogue, at whose end the village calls this again. Nothing for a
  // quest that is not active: it would be paid without being taken.
  void ShowQuest(const Quest& quest, bool bSlide = false);
  void TryToCompleteQuest();  // opens the first finished card

  // ---- For the cards
  static void Open(QuestPanelItemUIController& card);  // a finished one after its giver's thanks
  void RemoveQuestPanel(std::string questId);
  void LookForFinishedQuest();  // the last one has been dealt with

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
