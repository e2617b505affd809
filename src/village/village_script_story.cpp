#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/lower_case.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "minigames/village_minigame/minigame_reward_popup_script.h"
#include "story/attention.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/quests/season.h"
#include "story/quests/season_window_ui_controller.h"
#include "ui/base_ui_controller.h"
#include "village/panels.h"
#include "village/tributes/tribute_rules.h"
#include "village/tributes/tribute_ui_controller.h"
#include "village/upgrades/upgrades_panel_ui_controller.h"
#include "village/village_script.h"

namespace {

struct Episode {
  std::string_view dialogue;
  int level;  // of the first visit on which it may play
};
constexpr std::string_view kWagonsReturn = "Side-quest-1";
constexpr Episode kStory[] = {{"StoryDialogue-1", 2},
                              {"StoryDialogue-2", 3},
                              {"StoryDialogue-3", 4},
                              {kWagonsReturn, 5},
                              {"StoryDialogue-4", 7}};

void OfferPuzzle() {
  EventManager::OnMinigameStartWindowNeeded.Call();
}

void RewardPuzzle() {
  MinigameRewardPopupScript::Open();
}

void OpenArcadeGame(std::string_view type) {
  OpenWindow(UIConsts::FORM_ID::MINIGAME, {{"type", type}, {"level", 0}});
}

// For dialogues that are followed by something other than a quest.
struct Sequel {
  std::string_view dialogue;
  void (*begin)();
};
constexpr Sequel kSequels[] = {
    {"IntroDialogue", DialogsViewer::TransitToVazur3},
    {"StoryDialogue-9", OfferPuzzle},
    {"StoryDialogue-10", RewardPuzzle},
    {"StoryDialogue-11", OfferPuzzle},
    {"StoryDialogue-12", RewardPuzzle},
    {"StoryDialogue-13", OfferPuzzle},
    {"StoryDialogue-14", RewardPuzzle},
    {"Vezuveder.Dialogue", [] { OpenArcadeGame("vezuveder"); }},
    {"RovivArazi.Dialogue", [] { OpenArcadeGame("roviv_arazi"); }},
};

}  // namespace

bool VillageScript::ShowDialog(const std::string& dialogName) {
  if (Player().IsDialogShowed(dialogName)) return false;
  Run(PlayInTurn(dialogName));
  return true;
}

// Plays each dialogue on its own, not in a series: a quest's card follows only the end of one.
Routine VillageScript::PlayInTurn(std::string dialogName) {
  ++_dialogsWaiting;
  co_await Until([this] {
    return !_dialogsViewer->IsShowing() && HasRoomToSpeak() &&
           WhatIsOnScreen() < Attention::Window && !SeasonWindowUIController::IsAny();
  });
  --_dialogsWaiting;
  if (!Player().IsDialogShowed(dialogName)) _dialogsViewer->ShowDialog(dialogName);
}

bool VillageScript::IsTalking() const {
  return _dialogsWaiting > 0 || _dialogsViewer->IsShowing() || SeasonWindowUIController::IsAny();
}

// The story continues where it left off, however quickly the player went on to the next level.
bool VillageScript::TryShowStoryDialog() {
  const auto next = std::ranges::find_if_not(
      kStory, [](const Episode& each) { return Player().IsDialogShowed(each.dialogue); });
  if (next == std::end(kStory) || Player().CurrentLevelNumber < next->level) return false;
  if (next->dialogue == kWagonsReturn && !HasWagonReturned()) return false;
  return ShowDialog(std::string(next->dialogue));
}

bool VillageScript::TryShowIntro() {
  const std::string intro = "IntroDialogue";
  if (Player().IsDialogShowed(intro)) {
    MusicManager::PlayMapTrack();
    return false;
  }
  if (!Player().IntroSkipped) return ShowDialog(intro);
  OnEndDialogs(intro);
  return true;
}

void VillageScript::OnEndDialogs(const std::string& dialogName) {
  Settings().GiveGemsForTribute();
  Player().SetDialogShowed(dialogName);
  MusicManager::SetMusicVolume(Player().MusicVolume, 1);
  _upgradesPanel->ShownDialogue();
  _tribute->TryHideTribute();  // the story introduces it

  const Sequel* sequel = std::ranges::find(kSequels, dialogName, &Sequel::dialogue);
  sequel == std::end(kSequels) ? FollowQuestDialog(dialogName) : sequel->begin();
  Settings().Save();  // or a crash would make it play again
}

void VillageScript::FollowQuestDialog(const std::string& dialogName) {
  const std::string name = LowerCase(dialogName);
  if (name.find("quest") == std::string::npos) return;
  if (name.ends_with("after")) return _questsPanel->TryToCompleteQuest();
  const Quest quest = Catalogue().QuestsData.GetQuestByDialogName(dialogName);
  const Season* season = Season::Of(quest.QuestType);
  const bool isIntroduced = season && Player().*season->wasIntroduced;
  _questsPanel->ShowQuest(quest);  // may introduce its season
  if (isIntroduced) ShowSeasonQuest(*season);
  if (dialogName == "Side-quest-1-2") IntroduceSeasons();  // the player now knows quests
  TryShowStoryDialog();
}

void VillageScript::IntroduceSeasons() {
  for (const QuestType type : {QuestType::Christmas, QuestType::Halloween}) {
    const Season& season = *Season::Of(type);
    if (season.IsOn() && !(Player().*season.wasIntroduced)) CreateSeasonQuest(season);
  }
}
