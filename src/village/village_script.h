#pragma once

#include <string>

#include "app/events/event.h"
#include "engine/scene/component.h"
#include "story/quests/quests_panel_ui_controller.h"
#include "village/golden_arrow.h"

class DialogsViewer;
class TributeUIController;
class UpgradesPanelUIController;
class VillageMenuUIController;
class VillageRootUIController;
struct Season;

// Directs a visit to the village: what opens, is told and is taught, in which order. Other
// folders reach it by messages to the object tagged "VillageScript".
class VillageScript : public Component, public QuestHost {
 public:
  void Created() override;
  void Started() override;

  bool ShowDialog(const std::string& dialogName) override;
  bool TryShowStoryDialog() override;

 private:
  // ---- The start of a visit (village_script.cpp)
  void ConnectPanels();
  Routine Visit();
  Routine PlayIntro();
  Routine ShowDailyWindow();
  Routine CatchUp();
  Routine GreetSeason(const Season* season);
  void ShowSeasonGift(const Season& season);
  void CreateSeasonQuest(const Season& season);
  void ShowSeasonQuest(const Season& season);  // after its dialogue
  void InitSignInButton();

  // ---- The story (village_script_story.cpp)
  bool TryShowIntro();
  Routine PlayInTurn(std::string dialogName);
  bool IsTalking() const;
  void OnEndDialogs(const std::string& dialogName);
  void FollowQuestDialog(const std::string& dialogName);
  void IntroduceSeasons();

  // ---- Tips and the golden arrow (village_script_tips.cpp)
  void ListenForTips();
  void TryShowTutorials();
  void TryShowTutorial_8();
  void TryShowTutorial_44();
  void ShowSlotMachineIntroduceWindow();
  Routine IntroduceSlotMachine();
  Routine KeepGoldenArrow();

  Ref<VillageRootUIController> _root;
  Ref<VillageMenuUIController> _menu;
  Ref<TributeUIController> _tribute;
  Ref<UpgradesPanelUIController> _upgradesPanel;
  Ref<QuestsPanelUIController> _questsPanel;
  Ref<DialogsViewer> _dialogsViewer;

  int _dialogsWaiting = 0;
  GoldenArrow _goldenArrow;
  RoutineHandle _slotIntroduction;
  EventListener _events;
};
