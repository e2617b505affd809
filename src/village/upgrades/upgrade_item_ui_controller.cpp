#include "village/upgrades/upgrade_item_ui_controller.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/drawing/particles.h"
#include "engine/files/resources.h"
#include "engine/ui/controls.h"
#include "story/tips/tips.h"
#include "village/upgrades/upgrade_rules.h"

void UpgradeItemUIController::Init(UpgradeName type) {
  _upgradeType = type;
  GetObject().SetName("Icon" + std::string(NameOf(type)));
  Get<Button>()->OnClick([this] { OnClick(); });
  RefreshItem();
}

void UpgradeItemUIController::RefreshItem() {
  if (_upgradeType == UpgradeName::None) return LogWarning("!!!UpgradeName=None!!!");
  const std::string icon = Catalogue().UpgradesData.GetUpgrade(_upgradeType).Icon;
  Find<Image>("Picture")->SetSprite(Resources().GetSprite(icon));
  Find("CheckMark")->SetActive(ProgressOf(_upgradeType) > 0);
}

void UpgradeItemUIController::PlayHintParticles(bool state) {
  Find("Hint")->SetActive(state);
}

void UpgradeItemUIController::PlayParticles() {
  Find<ParticleSystem>("Arrival")->Play();
}

void UpgradeItemUIController::OnClick() {
  if (GameClock().Time() < _animulClickTimer || !GameManager::Flow().IsClickAllowed(Name())) return;
  _animulClickTimer = GameClock().Time() + UIConsts::SHOW_TWEEN_TIME;
  if (IsStoveLessonDue()) {
    if (_upgradeType != UpgradeName::Stove) return;
    CloseTip(TutorialConsts::TUTORIAL_8);
    Player().AddAnalyticsEvent("zz_001_110_upgrade_1st_building");
  }
  MusicManager::PlaySound("button_click");
  EventManager::OnShowUpgradePopUpEvent.Call({{"upgrade", _upgradeType}, {"initiator", this}});
}
