#include "story/tips/tutorials.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/level_in_play.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/ui/canvas.h"
#include "story/tips/board_tips.h"
#include "story/tips/edge_arrows.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_fader_creator.h"
#include "story/tips/tutorial_tip.h"
#include "ui/pieces/canvas_places.h"

namespace {

struct FollowUpEvent {
  std::string_view tip;
  const Event& event;
};
const FollowUpEvent kFollowUps[] = {
    {TutorialConsts::TUTORIAL_12, EventManager::OnTryToCloseInventory},
    {TutorialConsts::TUTORIAL_28, EventManager::OnTryToCloseInventory},
    {TutorialConsts::TUTORIAL_76, EventManager::OnTryToCloseInventory},
    {TutorialConsts::TUTORIAL_22, EventManager::OnNeedTutor22Event},
    {TutorialConsts::TUTORIAL_85, EventManager::OnNeedTutor86Event},
};

float Coordinate(const EventData& request, std::string_view key, float ofRow) {
  constexpr float kAbsent = -6666;
  const float value = request.Get<float>(key, kAbsent);
  return value == kAbsent ? ofRow : value;
}

}  // namespace

void Tutorials::Fields(FieldVisitor& field) {
  field("TutorialPrefab", _tutorialPrefab);
  field("TutorialData", _dataPath);
}

void Tutorials::Created() {
  _instance = this;
  Player().TutorialsUnread.clear();
  _tutorialData = Resources().Data<TutorialsData>(_dataPath);
  _events.On(EventManager::OnTutorialNeededEvent,
             [this](const EventData& request) { OnTutorialNeeded(request); });
  _events.On(EventManager::OnTutorialCloseNeededEvent,
             [this](const EventData& request) { OnTutorialCloseNeeded(request); });
  // A tip behind the loading card would count as seen.
  _events.On(EventManager::OnSceneLoadEvent, [this] { _isSceneOver = true; });
}

// Switching tips off ends every lesson.
void Tutorials::Step(float /*seconds*/) {
  if (Player().Tutorials) return;
  for (const std::string& id : CurrentTutorials.Ids()) CloseTip(id);  // notifies their owners
  CloseFader();
}

// ---- Showing

bool Tutorials::IsPaused() const {
  using enum UIConsts::FORM_ID;
  const GameFlow& flow = GameManager::Flow();
  return Paused || flow.IsWindowOpened(FINISHLEVEL_WINDOW) ||
         flow.IsWindowOpened(PRE_FINISH_LEVEL_WINDOW);
}

// A level that is won or left teaches nothing more, though its board is still visible.
bool Tutorials::IsSceneOver() const {
  return _isSceneOver || (Get<BoardTips>() && !TheLevelInPlay().IsRunning());
}

void Tutorials::OnTutorialNeeded(const EventData& request) {
  const auto id = request.Get<std::string>("id");
  if (Object* parent = request.Get<Object*>("parent")) parent->MoveToFront();
  if (!_tutorialData || IsPaused() || IsSceneOver()) return;
  const TutorialItem row = _tutorialData->GetTutorialItem(id);
  // A lesson that darkens the screen always shows its text, even if it was seen before.
  const bool isOfLesson = row.IgnoreTutorialsCount && CurrentFader;
  if (Player().IsTutorialShowed(id) && !isOfLesson) return;
  if (!Player().Tutorials) return Player().SetTutorialShowed(id);
  if (IsShowing(id) || _tutorialsQueue.Contains(id)) return;
  if (row.Id.empty()) return LogError("{} has no row for the tip \"{}\"", _dataPath, id);
  BoardTips* board = Get<BoardTips>();
  if (board && board->WaitForSight(request)) return;

  const Queuetutorials tip = Prepare(row, request);
  if (CurrentTutorials.empty() || tip.item.IgnoreTutorialsCount) return ShowTutorial(tip);
  _tutorialsQueue.Add(tip.item.Id, tip);
  LogInfo("{} added to tutorials", id);
}

Tutorials::Queuetutorials Tutorials::Prepare(const TutorialItem& row,
                                             const EventData& request) const {
  Queuetutorials tip;
  TutorialItem& item = tip.item = row;
  item.X = Coordinate(request, "x", item.X);
  item.Y = Coordinate(request, "y", item.Y);
  if (const auto offset = request.Get<Vec2>("offset"); offset != Vec2{}) item.Offset = offset;
  item.Name = request.Get<std::string>("name", item.Name);
  item.DestroyWithObject = request.Get<bool>("destroyWithObject");
  tip.obj = request.Get<Object*>("obj");
  if (BoardTips* board = tip.obj ? nullptr : Get<BoardTips>()) tip.obj = board->MarkTarget(request);
  tip.hadObj = static_cast<bool>(tip.obj);
  tip.parent = request.Get<Object*>("parent");
  tip.closeCallback = request.Get<std::function<void()>>("closeCallback");
  if (request.Has("onlyClickable")) {
    tip.onlyClickable = request.Get<std::vector<std::string>>("onlyClickable");
  }
  return tip;
}

void Tutorials::ShowTutorial(const Queuetutorials& tip) {
  Object* parent = tip.parent ? tip.parent.Get() : UICanvas();
  Object* object = parent ? Scenes().Make(_tutorialPrefab, parent) : nullptr;
  if (!object) return;
  Player().SetTutorialUnread(tip.item.Id);
  object->SetName(tip.item.Id);
  TutorialTip* view = object->Get<TutorialTip>();
  view->InitTip(tip.item, tip.obj.Get(), tip.closeCallback, tip.onlyClickable);
  view->ShowTip();
  CurrentTutorials.Add(tip.item.Id, view);
  if (tip.item.IgnoreTutorialsCount) CutShortOtherTips();
}

// A lesson has the screen to itself. The tips that it closes come again when they are next due,
// except for one that the same touch closes.
void Tutorials::CutShortOtherTips() {
  for (const std::string& id : CurrentTutorials.Ids()) {
    const Ref<TutorialTip> tip = CurrentTutorials.Get(id);
    if (!tip || _tutorialData->GetTutorialItem(id).IgnoreTutorialsCount) continue;
    if (tip->IsTouchedAway()) {
      tip->SendCloseSignal();
      continue;
    }
    CloseTip(id);
    Player().RemoveTutorialFromShowed(id);
  }
}

// ---- Closing

void Tutorials::OnTutorialCloseNeeded(const EventData& request) {
  if (!request.Has("id")) return;
  const auto id = request.Get<std::string>("id");
  if (id.empty()) {
    for (const std::string& each : CurrentTutorials.Ids()) CloseTutorial(each);
    return;
  }
  _tutorialsQueue.Remove(id);
  CloseTutorial(id, request.Has("ignoreCallback"));
}

void Tutorials::CloseTutorial(const std::string& id, bool ignoreCallback) {
  if (!IsShowing(id)) return;
  if (const Ref<TutorialTip> tip = CurrentTutorials.Remove(id)) {
    Player().SetTutorialShowed(id);
    tip->CloseTip(ignoreCallback);
  }
  FollowUp(id);
  while (!IsSceneOver() && CurrentTutorials.empty() && !_tutorialsQueue.empty()) {
    const Queuetutorials next = _tutorialsQueue.Remove(_tutorialsQueue.Ids().front());
    if (!next.IsStale()) ShowTutorial(next);
  }
}

// Its object was destroyed or is out of sight. The tip can come again for another object.
bool Tutorials::Queuetutorials::IsStale() const {
  if (!obj) return hadObj || item.DestroyWithObject;
  return item.DestroyWithObject &&
         !IsInSight(Camera::Main()->ScreenToWorld(ObjectToScreen({}, *obj)));
}

void Tutorials::FollowUp(std::string_view closed) {
  for (const auto& [tip, event] : kFollowUps) {
    if (tip == closed) event.Call();
  }
  if (closed == TutorialConsts::TUTORIAL_9 && Player().CurrentLevelNumber == 4) {
    After(1, [] {
      EventManager::OnTutorialNeededEvent.Call(
          {{"id", TutorialConsts::TUTORIAL_17}, {"obstacle", -1}});
    });
  }
}

// ---- The fader

void Tutorials::CreateFader(const std::vector<Object*>& objectsToCut, float alpha) {
  if (!UICanvas()) return;
  CloseFader();  // nothing could close the earlier one afterwards
  CurrentFader = UICanvas()->Add("Tutorial Fader")->AddComponent<TutorialFaderCreator>();
  // Above the screen's panels, or above the lesson's window, but below whatever leads out of the
  // lesson. An open window covers lessons about the board or its panels until closed.
  const GameFlow& flow = GameManager::Flow();
  const Object* panels = flow.BaseWindow.Get();
  const bool isOfWindow = std::ranges::none_of(objectsToCut, [panels](const Object* lit) {
    return lit && (lit->IsBelow(panels) || !lit->GetInParents<Canvas>());
  });
  if (isOfWindow) panels = flow.CurrentActiveWindow.Get();
  if (panels && panels->Parent() == UICanvas()) {
    CurrentFader->GetObject().SetSiblingIndex(panels->SiblingIndex() + 1);
  }
  CurrentFader->ShowFaderOnObjects(objectsToCut, alpha);
}

void Tutorials::CloseFader() {
  if (const Ref<TutorialFaderCreator> fader = std::exchange(CurrentFader, nullptr)) fader->Hide();
}
