#include "story/quests/last_quest_ui_controller.h"

#include "app/localization/localer.h"
#include "app/ui_consts.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/dialogs/fade.h"
#include "ui/pieces/canvas_places.h"

namespace {

constexpr float kFade = UIConsts::HIDE_TWEEN_TIME / 2;

bool IsStoryOver() {
  return Settings().IsFullyUpgradeDazezudar();
}

}  // namespace

// May be called while it is already open.
void LastQuestUIController::Open() {
  if (Scenes().FindComponent<LastQuestUIController>()) return;
  Scenes().Make("Prefabs/Story/quests/LastQuest", UICanvas());
}

void LastQuestUIController::Started() {
  if (IsStoryOver()) {
    Find<Label>("MessageText")->SetText(Localer::GetText("AfterOutroMessage"));
  } else {
    ShowGameCompletedMessage();
    Player().SetTutorialShowed("FinalMessage");
  }
  Find("LastQuestBlock")->SetActive(!IsStoryOver());
  Find<Button>("Message")->OnClick([this] { MessageOnClick(); });
  Find<Button>("Background")->OnClick([this] { Hide(); });
  GameInput().OnBack(this, [this] {
    Hide();
    return true;
  });
  FadeIn(GetObject(), kFade);
}

void LastQuestUIController::ShowGameCompletedMessage() {
  Find<Label>("MessageText")->SetText(Localer::GetText("FinalMessage2"));
}

void LastQuestUIController::MessageOnClick() {
  const Ref<Object> message = Find("Message");
  FadeOut(*message, kFade).Then([this, message] {
    message->SetActive(false);
    if (IsStoryOver()) Hide();
  });
}

void LastQuestUIController::Hide() {
  if (IsStoryOver()) Player().SetTutorialShowed("Farewell");  // until then, it opens again
  FadeOut(GetObject(), kFade);
  Scenes().Destroy(&GetObject(), kFade);
}
