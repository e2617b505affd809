#pragma once

#include "app/events/event.h"
#include "app/qaction.h"
#include "data/save_records.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"
#include "ui/pieces/holds.h"

class QuestsPanelUIController;
struct Season;

bool IsLastQuest(const Quest& quest);  // it asks for the whole village

// A quest's card: a tab at the edge of the screen that slides out to show the required items,
// and pays once the player has them all.
class QuestPanelItemUIController : public Component {
 public:
  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  void Init(const Quest& quest, std::size_t slotId);
  const Quest& GetQuest() const { return _quest; }

  void Refresh();           // from what the player owns now
  void UpdateInfo() {}      // its reward and giver never change
  bool IsComplete() const;  // the player has all required items, or has just handed them in

  void SlideIn();
  void SlideOut();  // a finished card stays open until the tribute's list opens
  void PlaceBelow(const QuestPanelItemUIController& other);
  void MoveUp();

 private:
  enum class State { Closed, Sliding, Open, Completing, Ended };

  void Recount();
  void TabOnClick();
  void Slide(float x, State then);
  void ShowCompleteButton();

  void CompleteButtonOnClick();
  Routine Cheer();
  void ShowRewardFlight(float seconds);
  void Settle();

  void StartSeason(const Season& season);
  void CountDown();
  QuestsPanelUIController& Panel() const;

  Quest _quest;
  State _state = State::Closed;
  float _openedPositionX = 0, _closedPositionX = 0;
  float _y = 0;     // its place in the column
  float _topY = 0;  // of the first card: all sheets open there, clear of the buttons below
  const Season* _countdown = nullptr;  // null until the season's last days
  Tween _slide;
  QActionWorker _worker;
  PopUpHold _hold;
  EventListener _events;
};
