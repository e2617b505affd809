#include "story/connect_story.h"

#include "engine/scene/add_components.h"
#include "story/dialogs/character.h"
#include "story/dialogs/dialog_bubble.h"
#include "story/dialogs/dialogs_viewer.h"
#include "story/dialogs/slide_show.h"
#include "story/dialogs/test_dialogs_script.h"
#include "story/quests/last_quest_ui_controller.h"
#include "story/quests/quest_panel_item_ui_controller.h"
#include "story/quests/quests_panel_ui_controller.h"
#include "story/quests/season_window_ui_controller.h"
#include "story/quests/tribute_required_item_ui_controller.h"
#include "story/tips/connect_tips.h"

void ConnectStory() {
  ConnectTips();

  ADD_COMPONENTS(ComponentTypes(), Character, DialogBubble, DialogsViewer, Intro, Outro,
                 TestDialogsScript, LastQuestUIController, QuestPanelItemUIController,
                 QuestsPanelUIController, SeasonWindowUIController,
                 TributeRequiredItemUIController);
}
