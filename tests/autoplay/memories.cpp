#include "tests/autoplay/memories.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/lists.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "story/attention.h"
#include "story/tips/tips.h"
#include "story/tips/tutorials.h"
#include "story/tips/tutorials_data.h"

namespace {

constexpr float kGlance = 0.5f;  // seconds, too few to read anything

// Some ids only hold other tips back.
std::vector<std::string> TipsOnScreen() {
  const Tutorials* tips = Tutorials::Instance();
  std::vector<std::string> ids = tips ? tips->CurrentTutorials.Ids() : std::vector<std::string>();
  std::erase_if(ids, [&](const std::string& id) { return !tips->CurrentTutorials.Get(id); });
  return ids;
}

// The first moves end their tips themselves, however soon. Who has found a tool needs none, nor
// praise for a bomb that was only shown.
bool IsLearnedByDoing(const std::string& id) {
  constexpr std::string_view kDone[] = {"Tutorial_2", "Tutorial_40", "Tutorial_18", "Tutorial_62"};
  return Contains(Catalogue().TutorialsNeverRecorded, id) || std::ranges::count(kDone, id) > 0;
}

}  // namespace

void Memories::Hear(std::string_view logLine) {
  constexpr std::string_view kDialogue = "Dialogue ";
  if (!logLine.starts_with(kDialogue)) return;
  const std::string name(logLine.substr(kDialogue.size()));
  ++dialogues[name];
  if (sawOutro) afterOutro.push_back(name);
}

void Memories::Look(float seconds) {
  const std::vector<std::string> tips = TipsOnScreen();
  for (const std::string& id : tips) _tips[id] += seconds;
  const bool isSilent = tips.empty() && HasTutorialFader() && WhatIsOnScreen() == Attention::Lesson;
  _silence = isSilent ? _silence + seconds : 0;
  longestSilence = std::max(longestSilence, _silence);
  sawOutro = sawOutro || Scenes().Find("/OutroScene");
}

void Memories::BreakOff() {
  for (const std::string& id : TipsOnScreen()) {
    if (_tips[id] <= kGlance) _tips.erase(id);
  }
}

std::vector<std::string> Memories::LostTips() const {
  std::vector<std::string> lost;
  for (const TutorialItem& tip :
       Resources().Data<TutorialsData>("Data/Story/TutorialsData")->Tutorials) {
    if (Player().IsTutorialShowed(tip.Id) && !_tips.contains(tip.Id) && !IsLearnedByDoing(tip.Id))
      lost.push_back(tip.Id);
  }
  return lost;
}
