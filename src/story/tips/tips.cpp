#include "story/tips/tips.h"

#include <algorithm>

#include "app/events/event_manager.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"
#include "engine/scene/object.h"
#include "story/tips/tutorials.h"

bool ShowTip(std::string_view id, const TipOptions& options) {
  EventData request{{"id", id},
                    {"obj", options.at},
                    {"offset", options.offset},
                    {"parent", options.parent},
                    {"closeCallback", options.onClose},
                    {"destroyWithObject", options.destroyWithObject}};
  if (!options.name.empty()) request.Set("name", options.name);
  if (options.onlyClickable) request.Set("onlyClickable", *options.onlyClickable);
  EventManager::OnTutorialNeededEvent.Call(request);
  return IsTipShowing(id);
}

void CloseTip(std::string_view id) {
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", id}});
}

bool IsTipShowing(std::string_view id) {
  const Tutorials* tips = Tutorials::Instance();
  return tips && tips->IsShowing(id);
}

bool IsAnyTipShowing() {
  const Tutorials* tips = Tutorials::Instance();
  return tips && !tips->CurrentTutorials.empty();
}

void PauseTips(bool paused) {
  if (Tutorials* tips = Tutorials::Instance()) tips->Paused = paused;
}

void HoldTips(std::string_view id) {
  if (Tutorials* tips = Tutorials::Instance()) tips->CurrentTutorials.Add(id);
}

void ReleaseTips(std::string_view id) {
  if (Tutorials* tips = Tutorials::Instance()) tips->CurrentTutorials.Remove(id);
}

bool HasTutorialFader() {
  const Tutorials* tips = Tutorials::Instance();
  return tips && tips->CurrentFader;
}

void CloseTutorialFader() {
  if (Tutorials* tips = Tutorials::Instance()) tips->CloseFader();
}

void MarkTipSeenForGood(std::string_view id) {
  AddOnce(Player().TutorialsShowed, std::string(id));
}

bool WasTipSeen(std::string_view id) {
  return Player().IsTutorialShowed(id);
}
