/*
 * Counts the moves used since the rune was first in sight and, when there are too many, shows an
 * arrow with a tip above the first item still in rock. Taking an item passes the arrow on to the
 * next in the list, and closing the tip starts the count again.
 */
#include "story/tips/item_rock_arrow_tutorial.h"

#include "app/events/event_manager.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/arrow_script.h"
#include "story/tips/edge_arrows.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr std::string_view kTip = TutorialConsts::TUTORIAL_39;

}  // namespace

void ItemRockArrowTutorial::Fields(FieldVisitor& field) {
  field("arrow", _arrow);
  field("maxMissedMatch", _maxMissedMatch);
}

void ItemRockArrowTutorial::InitTutorial(std::vector<BoardPos> items, BoardPos rune) {
  _itemsRock = std::move(items);
  _rune = rune;
  _arrow->HideArrowForce();
  _events.On(EventManager::OnMoveUsedEvent, [this] { MoveUsed(); });
  _events.On(EventManager::OnDestroyItemRock,
             [this](const EventData& data) { ItemTaken(data.Get<BoardPos>("itemrock")); });
  _events.On(EventManager::OnTutorialNeededEvent, [this](const EventData& tip) {
    if (tip.Get<std::string>("id") == TutorialConsts::TUTORIAL_5) _matchCounter = 0;
  });
  _events.On(EventManager::OnTutorialCloseNeededEvent, [this](const EventData& tip) {
    if (tip.Get<std::string>("id") == kTip) Rest();
  });
}

void ItemRockArrowTutorial::Step(float /*seconds*/) {
  if (_itemsRock.empty()) return;
  MoveOnCanvas(GetObject(), WorldOnCanvas(WorldPosOf(_itemsRock.front())) + Vec2{0, 120});
  _activated = _activated || IsInSight(WorldPosOf(_rune));
}

void ItemRockArrowTutorial::MoveUsed() {
  // Moves before the rune was in sight are not counted, since the checks stop ahead of the
  // increment. With a limit of 10 the tenth move gets through, and so does each one after it until
  // the count is reset.
  if (!_activated || _itemsRock.empty() || ++_matchCounter < _maxMissedMatch) return;
  // One arrow at a time
  if (!_visible && !Scenes().FindComponent<ScrollingBoardTutorial>()) {
    _visible = true;
    _arrow->ShowArrow();
  }
  if (_visible) ShowTip(kTip, {.parent = &GetObject()});
}

void ItemRockArrowTutorial::ItemTaken(BoardPos at) {
  // The item goes first, so that Rest, which runs when the tip is closed, can tell whether it was
  // the last.
  std::erase(_itemsRock, at);
  CloseTip(kTip);
  if (_itemsRock.empty() && _arrow) _arrow->HideArrow(true);
}

void ItemRockArrowTutorial::Rest() {
  _matchCounter = 0;
  _visible = false;
  if (_arrow && !_itemsRock.empty()) _arrow->HideArrowForce();
}
