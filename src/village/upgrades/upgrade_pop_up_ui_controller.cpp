#include "village/upgrades/upgrade_pop_up_ui_controller.h"

#include <ranges>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/tips/hint_popups.h"
#include "story/tips/tip_placement.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/pressed_outside.h"
#include "ui/pieces/price.h"
#include "ui/pieces/pulse.h"
#include "village/panels.h"
#include "village/upgrades/upgrade_rules.h"

namespace {

void Highlight(UpgradeName building, bool on) {
  EventManager::OnUpgradeHighlightedEvent.Call({{"upgrade", building}, {"state", on ? 1 : 0}});
}

// "BonusUpgradeGoldPiece" for all three levels of these pieces
std::string_view KindOf(const UpgradeItem& building) {
  const std::string_view name = NameOf(building.BonusType);
  return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

// Buildings with the same kind of bonus give its levels in order, whichever is bought first.
// Returns the building whose level comes next, or was just reached.
UpgradeName InTurn(UpgradeName building, bool hasCome) {
  const VillageUpgradesSO& village = Catalogue().UpgradesData;
  const std::string_view kind = KindOf(village.GetUpgrade(building));
  auto ofKind = std::views::filter(
      village.UpgradeItems, [kind](const UpgradeItem& each) { return KindOf(each) == kind; });
  const auto built = std::ranges::count_if(ofKind, IsBuilt, &UpgradeItem::Type);
  return std::next(ofKind.begin(), hasCome && built > 0 ? built - 1 : built)->Type;
}

}  // namespace

void ShowBonusOf(UpgradeName building, const Component& window, bool isNews) {
  const UpgradeItem upgrade = Catalogue().UpgradesData.GetUpgrade(
      isNews || !IsBuilt(building) ? InTurn(building, isNews) : building);
  const BonusItem bonus = Catalogue().BonusesData.GetBonus(upgrade.BonusType);
  window.Find<Image>("BonusIcon")->SetSprite(Resources().GetSprite(bonus.Icon));
  window.Find<Label>("BonusName")
      ->SetText(Localer::GetText("UpgradesBonuses." + bonus.LocalerTextID));
  window.Find<Label>("BonusDescription")
      ->SetText(Localer::GetText("UpgradeBonusDescr." + bonus.LocalerTextID, upgrade.BonusAmount));
}

void UpgradePopUpUIController::Created() {
  On("ButtonBuyOnClick", [this] { ButtonBuyOnClick(); });
  _events.On(EventManager::OnResourceCollectedEvent, [this] { UpdatePricesLabel(); });
  _events.On(EventManager::OnHideUpgradePopUpEvent, [this] { Hide(); });
  GameInput().OnBack(this, [this] {
    Hide();
    return true;
  });
}

void UpgradePopUpUIController::ShowPopUp(UpgradeName upgradeType, Object* initiator) {
  _upgrade = upgradeType;
  _initiator = initiator;
  GetObject().Rect()->SetAnchoredPosition(
      GetObject().Rect()->AnchoredPosition() +
      Catalogue().UpgradesData.GetUpgrade(_upgrade).PanelOffset);
  // The offsets are chosen for wide screens.
  const Vec2 margin{GetObject().Rect()->Size().x / 2, 0};
  MoveOnCanvas(GetObject(), ClampToCanvas(PlaceOnCanvas(GetObject()), HalfCanvas(), margin));
  SetInfo();
  FadeGroupTo(&GetObject(), 1, kPanelTime);
  StandIn(kPanelTime);
  Highlight(_upgrade, true);
  _hold.Take("UpgradePopUp" + std::string(NameOf(_upgrade)));
  if (!IsBuilt(_upgrade) && !CanBuy(_upgrade)) ShowUnavailableTip();
}

void UpgradePopUpUIController::SetInfo() {
  const std::string name(NameOf(_upgrade));
  Find<Image>("UpgradeIcon")
      ->SetSprite(Resources().GetSprite(Catalogue().UpgradesData.GetUpgrade(_upgrade).Icon));
  Find<Label>("Title")->SetText(Localer::GetText("UpgradeNames." + name));
  Find<Label>("Description")->SetText(Localer::GetText("UpgradesDescription." + name));
  ShowBonusOf(_upgrade, *this);
  UpdatePricesLabel();
  StartPulse(Find("ButtonBuy").Get());
  if (!IsForced()) return;
  Find("RaycastBlocker")->SetActive(true);
  FadeTo(Find("RaycastBlocker").Get(), 0.6f, 0.3f);
}

void UpgradePopUpUIController::UpdatePricesLabel() {
  const std::vector<int> price = Catalogue().UpgradesData.GetUpgrade(_upgrade).Price;
  for (std::size_t i = 0; i < price.size(); ++i) {
    const std::string_view resource = NameOf(static_cast<ResourceType>(i));
    ShowPrice(*Find<Label>(resource), price[i], Player().GetItemsCount(resource));
  }
  Find("Prices")->SetActive(!IsBuilt(_upgrade));
  Find("Purchased")->SetActive(IsBuilt(_upgrade));
  Find("ButtonBuy")->SetActive(CanBuy(_upgrade));
  if (CanBuy(_upgrade)) HideTipPanel(std::exchange(_tipPanel, nullptr).Get());
}

// On the side further from the screen's edge, with an arrow to the pop-up. It closes after a
// while, as the preview of the building is on that side too.
void UpgradePopUpUIController::ShowUnavailableTip() {
  using Arrow = SimpleHintPopup::ArrowPositionType;
  constexpr float kDistance = 700, kReadingTime = 3.5f;
  const Vec2 place = GetObject().Rect()->AnchoredPosition();
  const bool isLeft = place.x < 0;
  _tipPanel = GetTipPanel(place + Vec2{isLeft ? kDistance : -kDistance, 0}, GetObject().Parent(),
                          "ArrowTipPanel_UnavailableUpgrade");
  _tipPanel->Get<SimpleHintPopup>()->arrowPositionType = isLeft ? Arrow::left : Arrow::right;
  After(kReadingTime, [this] { HideTipPanel(std::exchange(_tipPanel, nullptr).Get()); });
}

bool UpgradePopUpUIController::IsForced() const {
  return _upgrade == UpgradeName::Stove && CanBuy(_upgrade) && Player().CurrentLevelNumber > 1;
}

void UpgradePopUpUIController::Step(float) {
  if (PressedOutside({&GetObject(), _initiator.Get()}) && !IsForced()) Hide();
}

void UpgradePopUpUIController::Hide() {
  if (std::exchange(_isHiding, true)) return;
  _hold.Release();
  HideTipPanel(_tipPanel.Get());
  FadeAndDestroy(GetObject(), kPanelTime);
  if (IsBuilt(_upgrade)) return;
  Highlight(_upgrade, false);
  if (OnDeclined) OnDeclined();
}

void UpgradePopUpUIController::ButtonBuyOnClick() {
  if (_isHiding) return;
  EventManager::OnUpgradeUnlockedEvent.Call({{"upgrade", _upgrade}});
  Hide();
  if (_upgrade == UpgradeName::Stove) Player().AddAnalyticsEvent("zz_001_120_tap_buy");
}
