#include "tests/autoplay/memories.h"

#include <algorithm>

#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "story/tips/tutorials_data.h"
#include "tests/autoplay/manners.h"

namespace {

constexpr float kGlance = 0.5f;  // seconds, too few to read anything

// Tips that needn't be read: on the first moves, on a tool already found, and praise for the
// bomb.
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
  AddOnce(course, name);
  if (sawOutro) afterOutro.push_back(name);
}

void Memories::Look(float seconds) {
  for (const auto& tip : TipsOnScreen()) {
    _tips[tip->Name()] += seconds;
    AddOnce(course, tip->Name());
  }
  sawOutro = sawOutro || Scenes().Find("/OutroScene");
}

void Memories::BreakOff() {
  for (const auto& tip : TipsOnScreen()) {
    if (_tips[tip->Name()] <= kGlance) _tips.erase(tip->Name());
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
