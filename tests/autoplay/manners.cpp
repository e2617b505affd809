#include "tests/autoplay/manners.h"

#include <algorithm>
#include <utility>

#include "app/flow/game_flow.h"
#include "app/flow/top_card.h"
#include "app/game_manager.h"
#include "autoplay/finger.h"
#include "autoplay/level_hands.h"
#include "board/match_board.h"
#include "data/user_data.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/attention.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/quests/last_quest_ui_controller.h"
#include "story/tips/hint_popups.h"
#include "story/tips/tips.h"
#include "story/tips/tutorials.h"
#include "tests/autoplay/frame_figures.h"

std::vector<Ref<TutorialTip>> TipsOnScreen() {
  std::vector<Ref<TutorialTip>> found;
  const Tutorials* tips = Tutorials::Instance();
  for (const std::string& id : tips ? tips->CurrentTutorials.Ids() : std::vector<std::string>()) {
    if (const Ref<TutorialTip> tip = tips->CurrentTutorials.Get(id)) found.push_back(tip);
  }
  return found;
}

namespace {

constexpr float kPatience = 3;  // seconds, to allow for fades and movements

bool IsAnyButtonAnswering() {
  return std::ranges::any_of(Scenes().FindComponents<Button>(), [](const Button* button) {
    return PlaceToPress(&button->GetObject()).has_value();
  });
}

bool TakesMoves(MatchBoard& board) {
  return board.PauseType == BoardPauseType::BPT_None && !board.DoNotUpdate && board.MouseState &&
         !board.Player().TimeStop;
}

// Any touch closes a tip, unless the tip waits for a certain touch.
std::string WhatIsWrongInTheDark(MatchBoard* board) {
  const std::vector<Ref<TutorialTip>> tips = TipsOnScreen();
  const bool hasCard = WhatIsOnScreen() >= Attention::PopUp || FindShown("BombUsageTutorialWindow");
  if (tips.empty() && !hasCard) return "a dark screen has no text";
  const bool isRead =
      std::ranges::any_of(tips, [](const auto& tip) { return !tip->WaitsForPlayer(); });
  const bool answers = isRead || IsAnyButtonAnswering() || (board && TakesMoves(*board));
  return answers ? "" : "nothing that is lit responds";
}

// Some screens have their own text, and needn't respond while they are shown.
bool SpeaksForItself() {
  const GameManager* game = GameManager::Instance();
  const auto* dialogue = Scenes().FindComponent<DialogsViewer>();
  return !game || !game->IsInitialized() || IsScreenCovered() ||
         Scenes().Find("StartLevelAnim(Clone)") || Scenes().FindComponent<SparclesTutorial>() ||
         Scenes().FindComponent<LastQuestUIController>() || (dialogue && dialogue->IsShowing());
}

std::string WhatIsWrong() {
  if (TopCard::IsAny()) return IsAnyButtonAnswering() ? "" : "a card over everything ignores taps";
  if (SpeaksForItself()) return {};
  MatchBoard* board = LevelHands::BoardOnScreen();
  const bool isHeld = !GameFlow::IsClickAllowed("");
  if (isHeld && !HasTutorialFader()) return "a bright screen does not respond";
  if (isHeld || HasTutorialFader()) return WhatIsWrongInTheDark(board);
  if (WhatIsOnScreen() >= Attention::PopUp) return {};
  const char* way =
      board ? "match_3_main_menu/ButtonMenu" : "ButtonPlayNextLevel/ButtonPlayNextLevel";
  const bool isHome = Scenes().CurrentScene() == "VillageScene";
  if ((board || isHome) && !PlaceToPress(FindShown(way))) return WhatIsWrongInTheDark(board);
  return !board || TakesMoves(*board) ? "" : "a bright board does not respond";
}

}  // namespace

std::string Manners::Look(float seconds) {
  constexpr float kEach = 0.25f;  // seconds, as checking the whole screen is slow
  if ((_sinceLook += seconds) < kEach) return {};
  const float passed = std::exchange(_sinceLook, 0);
  std::string fault = WhatIsWrong();
  if (fault != _fault) _lasts = 0, _isTold = false;
  _fault = std::move(fault);
  _lasts += passed;
  if (_fault.empty() || _isTold || _lasts < kPatience) return {};
  _isTold = true;
  return _fault;
}
