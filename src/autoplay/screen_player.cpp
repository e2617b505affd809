/*
 * Plays the game from whatever is on the screen until the caller's condition holds. Each turn
 * tries a fixed chain of handlers, from the tip down to a touch on an empty place; the first that
 * does something ends the chain, and then time passes. Two counters steer this. _looks counts
 * turns in a row without anything to do, and the handlers for puzzles, the village and reading
 * wait for it to grow, so that they don't cut into something still being shown. _inVain counts
 * turns since the progress last changed and ends a run that is stuck.
 */
#include "autoplay/screen_player.h"

#include <fmt/format.h>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "autoplay/finger.h"
#include "autoplay/puzzle_hands.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/engine.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "minigames/minigame_base.h"
#include "story/quests/quest_panel_item_ui_controller.h"
#include "story/tips/tutorial_tip.h"
#include "story/tips/tutorials.h"
#include "village/tributes/tribute_ui_controller.h"
#include "village/upgrades/upgrade_item_ui_controller.h"
#include "village/upgrades/upgrade_rules.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"

namespace {

constexpr float kLook = 0.2f, kFrame = 0.05f;
// Twelve idle turns of 0.2 seconds make at least 2.4 seconds of the game's time.
constexpr int kLooksToRead = 12;
constexpr int kPatience = 1000;        // touches and looks without progress
constexpr int kMostForALevel = 30000;  // so that it doesn't retry a level forever

// Buttons that it presses whenever it can, the most urgent first.
constexpr std::string_view kAnswers[] = {
    "confirm_window/ButtonYes",
    "confirm_window/ButtonBye",
    "new_user_window/NewUserButtonOkForce",
    "main_menu/ButtonPlay",
    "LoadConfirmWindow/ButtonConfirm",
    "mode_window/MovesButton",
    "tutor/ButtonOk",
    "review_game_window/ButtonNo",
    "ButtonBigYes",
    "NoThanks",
    "obstacle_pop-up/ButtonOk",
    "TCButtonOk",
    "minigame/ButtonWatchAd",
    "SkipExit",
    "FinishLevelButton",
    "finishlevel_window/FinishLevel",
    "out_of_time_window/ButtonFinishLvl",
    "out_of_time_window/ButtonWatchAd",
    "out_of_time_window/ButtonRetry",
    "SendButton",
    "UpgradePopUp/ButtonBuy",
    "ButtonSlot",
    "ButtonNoThanks",
    "ButtonClaim",
    "ButtonClaimReward",
    "ButtonQuestReward",
    "ButtonGetReward",
    "ClaimGemsButton",
    "ClaimButton",
    "CompleteButton",
    "ButtonOk",
    "knobeUp",
    "slot_machine/ButtonClose",
};

// Buttons that close windows that it has no use for.
constexpr std::string_view kWaysOut[] = {"ButtonClose", "ButtonNo", "NoThanks", "ButtonCancel",
                                         "NewUserButtonCancel"};

// Changes whenever the player makes progress.
std::string Progress() {
  // The text is compared as a whole, so a change in one of the numbers is enough. It also goes
  // into the log when the player is stuck.
  const UserData& player = Player();
  const auto& level = player.MatchBoardData();
  return fmt::format("level {}, {} moves, {} buildings, {} tributes, {} tips, {} dialogues",
                     player.CurrentLevelNumber, level ? level->MovesUsed : 0,
                     Settings().GetUpgradeProgressCount(), player.TributesCount,
                     player.TutorialsShowed.size(), player.ShowedDialogs.size());
}

void FillIn(Engine& engine) {
  const std::pair<std::string_view, std::string> words[] = {
      {"new_user_window", "Robin"}, {"LoadConfirmWindow", Localer::GetText("yes")}};
  for (const auto& [window, word] : words) {
    const Object* shown = FindShown(window);
    const InputField* field = shown ? shown->GetInChildren<InputField>() : nullptr;
    // A field that already holds the word is left alone, otherwise it would be cleared and typed
    // again in later turns. The touch comes last in the condition, as it is what selects the
    // field.
    if (!field || field->Text() == word || !TouchObject(engine, &field->GetObject())) continue;
    // One Backspace for each unit of the old text's size, read once before the deleting starts.
    for (std::size_t left = field->Text().size(); left > 0; --left) TypeKey(engine, "Backspace");
    GameInput().FeedText(word);
  }
}

bool ConvertAtMill(Engine& engine) {
  if (PressNamed(engine, "ConvertButton")) return true;
  for (const Slider* slider : Scenes().FindComponents<Slider>()) {
    // Moves the sliders 400 pixels to the right, so that the button may accept a press in a later
    // turn.
    if (const auto at = PlaceToTouch(slider->GetObject()))
      engine.Drag(at->x, at->y, at->x + 400, at->y);
  }
  // True even if nothing could be moved, so no later handler acts while this tip is up.
  return true;
}

bool ChooseBuilding(Engine& engine, const UpgradesPanelUIController& panel) {
  // Only opens the panel. The choice follows in a later turn.
  if (!panel.IsOpened()) return PressNamed(engine, "UpgradesPanelTitle");
  for (const auto* icon : panel.GetObject().GetAllInChildren<UpgradeItemUIController>(false)) {
    if (!CanBuy(icon->Type())) continue;
    const Object& object = icon->GetObject();
    const bool isLeft = ObjectToScreen({}, object).x < TheDevice().ScreenSize().x / 2;
    // The first building that can be bought decides the result. If its icon can't be pressed, the
    // list is moved towards it: on a screen 1000 wide, an icon at 300 calls for the left button.
    return Press(engine, &object) ||
           PressNamed(engine, isLeft ? "UpgradesPanel/ButtonLeft" : "UpgradesPanel/ButtonRight");
  }
  return false;
}

}  // namespace

std::string Situation() {
  const Tutorials* tips = Tutorials::Instance();
  const GameFlow& flow = GameManager::Flow();
  return fmt::format(
      "{}, {}; window {}; tips [{}]", Scenes().CurrentScene(), Progress(),
      flow.IsSomeWindow() ? NameOf(flow.CurrentActiveWindowId) : "none",
      fmt::join(tips ? tips->CurrentTutorials.Ids() : std::vector<std::string>(), " "));
}

bool SayNo(Engine& engine) {
  return PressFirst(engine, kWaysOut);
}

bool ScreenPlayer::PlayUntil(const std::function<bool()>& isThere) {
  std::string reached;
  int level = 0, onLevel = 0;
  while (!isThere()) {
    if (_engine.IsEnding()) return false;
    Act();
    // `reached` starts empty, so the first turn counts as progress and clears what an earlier call
    // left in _inVain.
    if (std::exchange(reached, Progress()) != reached) _inVain = 0;
    if (std::exchange(level, Player().CurrentLevelNumber) != level) onLevel = 0;
    if (++_inVain < kPatience && ++onLevel < kMostForALevel) continue;
    LogError("The coded player is stuck: {}", Situation());
    return false;
  }
  return true;
}

void ScreenPlayer::Act() {
  const auto playLevel = [this] {
    // Fetched anew each turn, because the last touch may have ended the level.
    MatchBoard* board = LevelHands::BoardOnScreen();
    return board && _hands.Act(*board);
  };
  // Text is filled in only after an idle turn, and before the window's buttons are tried, as they
  // may depend on it. It doesn't count as an action itself.
  if (_looks > 0) FillIn(_engine);
  const bool touched =
      FollowTip() || AnswerWindow() || PlayPuzzle() || playLevel() || TendVillage() || ReadOn();
  // An action sends the waiting handlers back to the start of their wait.
  _looks = touched ? 0 : _looks + 1;
  _engine.Advance(kLook, kFrame);
}

// Presses whatever a tip points at, if the tip waits for that. A player who only wants the runes
// ignores the gift.
bool ScreenPlayer::FollowTip() {
  const Tutorials* tips = Tutorials::Instance();
  if (!tips) return false;
  for (const std::string& id : tips->CurrentTutorials.Ids()) {
    const Ref<TutorialTip> tip = tips->CurrentTutorials.Get(id);
    // This tip needs more than one press, so it has its own routine and takes precedence over tips
    // later in the list.
    if (tip && id == TutorialConsts::TUTORIAL_86) return ConvertAtMill(_engine);
    if (id == TutorialConsts::TUTORIAL_82 && _aim == MoveChooser::Aim::Runes) continue;
    // Leaves right after a press, since that may change the list of tips.
    if (tip && tip->WaitsForPlayer() && Press(_engine, tip->PointsAt())) return true;
  }
  return false;
}

bool ScreenPlayer::AnswerWindow() {
  const bool isTaught = GameManager::Flow().IsWindowOpened(UIConsts::FORM_ID::TUTOR);
  // The power-up meter's button is pressed only while the tutor window is open and none of the
  // usual answers could be pressed.
  return PressFirst(_engine, kAnswers) || (isTaught && PressNamed(_engine, "PowerupMetter/Button"));
}

// Skips a puzzle that it can't solve, such as one that was already begun.
bool ScreenPlayer::PlayPuzzle() {
  // Needs three idle turns first, so the puzzle has had time to appear.
  if (!GameManager::Flow().IsWindowOpened(UIConsts::FORM_ID::MINIGAME) || _looks < 3) return false;
  const auto* board = Scenes().FindComponent<minigames::MinigameBase>();
  if (!board || board->IsCompleted()) return false;
  // If the puzzle is neither solved nor skipped, the handlers after this one get their turn.
  return minigames::SolvePuzzle(_engine, _random) || PressNamed(_engine, "minigame/ButtonSkip");
}

// Once the village has nothing more to show: quests, the tribute, buildings, then the next
// level.
bool ScreenPlayer::TendVillage() {
  if (_looks < kLooksToRead || Scenes().CurrentScene() != "VillageScene") return false;
  const auto* tribute = Scenes().FindComponent<TributeUIController>();
  const auto* upgrades = Scenes().FindComponent<UpgradesPanelUIController>();
  if (!tribute || !upgrades) return false;
  const bool isSlotMachineNew = !Player().IsTutorialShowed("Tutorial_54");  // even without tips
  if (isSlotMachineNew && PressNamed(_engine, "SlotMachineButton")) return true;
  for (const auto* card : Scenes().FindComponents<QuestPanelItemUIController>()) {
    // Press accepts null, so a card without a tab is passed over.
    if (card->IsComplete() && Press(_engine, card->GetObject().Find("Tab"))) return true;
  }
  if (tribute->IsReadyToSend() && Press(_engine, tribute->TributeButton())) return true;
  // Returns whatever the choice gives, so the next level isn't started while a building can be
  // bought.
  if (upgrades->IsAnyAvailableToPurchase()) return ChooseBuilding(_engine, *upgrades);
  // An open panel gets a press on its title first. The level's button follows in a later turn,
  // once the panel no longer counts as opened.
  return PressNamed(_engine, upgrades->IsOpened() ? "UpgradesPanelTitle" : "ButtonPlayNextLevel");
}

// Touches an empty place, which turns the page of a dialogue and closes a tip that was read.
bool ScreenPlayer::ReadOn() {
  if (_looks < kLooksToRead) return false;
  // Chance mixes closing a window with touching the screen, so that one of them isn't repeated
  // forever without effect.
  if (_random.Range(0, 2) == 0 && SayNo(_engine)) return true;
  // Only after more than 250 turns without progress. The touch below still follows.
  if (_inVain > kPatience / 4 && _random.Range(0, 8) == 0) TypeKey(_engine, "Escape");
  const Vec2 screen = TheDevice().ScreenSize();
  // Measured from the upper left corner: on a screen of 1000 by 500 this is the point 720, 110.
  _engine.Touch(screen.x * 0.72f, screen.y * 0.22f);
  // Counts as an action even if nothing reacts, so twelve more idle turns pass before the next
  // such touch.
  return true;
}
