#include "levelitems/popups/obstacle_pop_up_ui_controller.h"

#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "app/match_prefabs_cache.h"
#include "data/player_settings.h"
#include "levelitems/hud_effects.h"
#include "levelitems/level_tips.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/pulse.h"
#include "ui/ui_button.h"

namespace {

using Tips = TutorialConsts;

// Waits for the message about new chips to close, since no window opens over it.
Routine OpenPuzzle(EventData request) {
  while (GameManager::Flow().IsSomeWindow()) co_await NextFrame();
  OpenWindow(UIConsts::FORM_ID::MINIGAME, request);
}

}  // namespace

void ObstaclePopUpUIController::Created() {
  SetUp("ObstaclePopUpFon", "ButtonOk", EventManager::OnHideObstaclePopupEvent);
  On("ButtonOkOnClick", [this] { ButtonOkOnClick(); });
  _events.On(EventManager::OnShowObstaclePopupEvent, [this](const EventData& data) { Open(data); });
}

void ObstaclePopUpUIController::Open(const EventData& request) {
  _request = request;
  Show(PlaceIn(request));
  ShowDemand();
  TeachOnOpening();
}

void ObstaclePopUpUIController::ReInit() {
  if (IsActive()) ShowDemand();
}

void ObstaclePopUpUIController::Hide() {
  BoardPopUp::Hide();
  StopPulse(&_buttonOk->GetObject());
  Find("ButtonSparkles")->SetActive(false);
  if (!IsOnLevel(5)) return;
  CloseTip(Tips::TUTORIAL_72);
  if (_demand.id == 2) CloseTip(Tips::TUTORIAL_75);
}

Vec2 ObstaclePopUpUIController::LocalToFixed(Vec2 pixel) {
  const Vec2 middle = UIConsts::DESIGN_RESOLUTION / 2;
  return {pixel.x - middle.x, middle.y - pixel.y};
}

// ---- What it shows

void ObstaclePopUpUIController::ShowDemand() {
  _demand = ObstacleDemand::Read(_request, Player());
  if (_demand.hasItem) CloseTip(Tips::TUTORIAL_75);
  Find<Image>("background")
      ->SetSprite(MatchPrefabsCache::GetObstacleSprite("ob_pop_" + _demand.type));
  Find<Label>("ObstacleName")->SetText(Localer::GetText(_demand.type));
  Find<Label>("Text")->SetText(
      Localer::GetText(_demand.LacksTool() ? "Tutorial_75" : "ObstaclePopupRequires"));
  ShowButton(_demand.ButtonKey(), _demand.CanBeMet());
  ShowKeeper();

  Find("Puzzle")->SetActive(_demand.IsPuzzle());
  Find("Item")->SetActive(!_demand.IsPuzzle());
  Find("WoodPlanks")->SetActive(_demand.amount > 0 && !_demand.NeedsPriceAlone());
  _demand.NeedsPriceAlone() ? ShowPrice("Item")
                            : ShowNeed("Item", _demand.item, 0, _demand.hasItem);
  ShowPrice("WoodPlanks");
  Find<LayoutGroup>("Needs")->Arrange();
  Find<Image>("Wanted")->SetSprite(
      Find<Image>(_demand.IsPuzzle() ? "Puzzle" : "Item")->GetSprite());
}

void ObstaclePopUpUIController::ShowNeed(std::string_view name, std::string_view item, int amount,
                                         bool isMet) {
  const Ref<Object> need = Find(name);
  Image* icon = need->Child("Icon")->Get<Image>();
  icon->SetSprite(MatchPrefabsCache::GetItemSprite(item));
  icon->SetAlpha(isMet ? 1 : 0.5f);
  need->Child("Check")->SetActive(isMet);
  need->GetInChildren<Label>()->SetText(amount > 0 ? CountOf(amount, item)
                                                   : Localer::GetText(item));
}

void ObstaclePopUpUIController::ShowPrice(std::string_view name) {
  ShowNeed(name, _demand.PriceItem(), _demand.amount, _demand.hasAmount);
}

// The ferry and the gate have a keeper who speaks.
void ObstaclePopUpUIController::ShowKeeper() {
  const bool isGate = _demand.IsPuzzle() && _demand.type == "gate";
  Find("DLG_GATEKEEPER_Main")->SetActive(isGate);
  Find("DLG_FERRYMAN_Main")->SetActive(_demand.IsFerry());
  Find("Bubble")->SetActive(isGate || _demand.IsFerry());
  Find("Wanted")->SetActive(!isGate && !_demand.IsFerry());
  Find<Label>("Bubble")->SetText(
      Localer::GetText(isGate ? "Obstacle.Gatekeeper" : "Obstacle.Ferryman"));
}

void ObstaclePopUpUIController::ButtonOkOnClick() {
  Hide();
  EventManager::OnHideOBPopUpEvent.Call();
  if (_demand.IsPuzzle()) {
    GameClock().Run(OpenPuzzle({{"type", _demand.type}, {"obstacleId", _demand.id}}), this);
  } else {
    EventManager::OnObstacleItemUsedEvent.Call(_demand.Payment());
  }
  TeachOnPayment();
}

// ---- Lessons

void ObstaclePopUpUIController::TeachOnOpening() {
  if (IsOnLevel(4)) {
    CloseTip(Tips::TUTORIAL_28);
  } else if (IsOnLevel(5)) {
    ShowTutorialsLevelFive();
  } else if (IsOnLevel(6)) {
    ShowSparkles();
  }
}

void ObstaclePopUpUIController::ShowTutorialsLevelFive() {
  constexpr int kBridge = 1, kForest = 2;
  Object* caption = Find("labrlItem").Get();
  if (_demand.id == kForest) {
    if (_demand.hasItem) {
      ShowSparkles();
    } else if (ShowTip(Tips::TUTORIAL_75, {.at = caption})) {
      Find<Label>("Text")->SetText(Localer::GetText("ObstaclePopupRequires"));  // the tip says it
    }
    EndLesson(Tips::TUTORIAL_71);
    CloseTip(Tips::TUTORIAL_74);
  } else if (_demand.id == kBridge && _demand.hasAmount) {
    ShowSparkles();
    StartPulse(&_buttonOk->GetObject());
  } else if (_demand.id == kBridge) {
    ShowTip(Tips::TUTORIAL_72, {.at = caption});
    EndLesson(Tips::TUTORIAL_70);
    CloseTip(Tips::TUTORIAL_45);
  }
}

void ObstaclePopUpUIController::TeachOnPayment() const {
  if (_demand.IsPuzzle()) {
    if (!IsOnLevel(6)) return;
    EndLesson(Tips::TUTORIAL_80);
    CloseTip(Tips::TUTORIAL_78);
    Player().AddAnalyticsEvent("zz_006_015_tap_fix");
  } else if (IsOnLevel(4)) {
    MarkTipSeenForGood(Tips::TUTORIAL_28);
    Player().AddAnalyticsEvent("zz_004_020_pickaxe_used");
    EndLesson(Tips::TUTORIAL_66);
  } else if (IsOnLevel(5)) {
    EndLesson(Tips::TUTORIAL_70);
    EndLesson(Tips::TUTORIAL_77);
  }
}

void ObstaclePopUpUIController::ShowSparkles() const {
  Find("ButtonSparkles")->SetActive(_demand.CanBeMet());
}
