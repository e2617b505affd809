#include "village/upgrades/upgrades_panel_ui_controller.h"

#include <algorithm>
#include <cmath>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/files/named_fields.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/tips/tips.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/pressed_outside.h"
#include "village/panels.h"
#include "village/upgrades/upgrade_item_ui_controller.h"
#include "village/upgrades/upgrade_pop_up_ui_controller.h"
#include "village/upgrades/upgrade_rules.h"

namespace {

constexpr int kVisibleItems = 4;

}  // namespace

void UpgradesPanelUIController::Fields(FieldVisitor& field) {
  FIELDS(_openPos, _closePos, _slideOutPosition, _itemWidth);
}

void UpgradesPanelUIController::Created() {
  _scrollView = Find<ScrollView>("View");
  On("ButtonLeftOnClick", [this] { ScrollBy(-1); });
  On("ButtonRightOnClick", [this] { ScrollBy(1); });
  On("UpgradesPanelTitleOnClick", [this] {
    // The stove's lesson opens the list itself.
    if (GameManager::Flow().IsSomeWindow() || IsStoveLessonDue()) return;
    _opened ? SlideClose() : SlideOpen();
  });
  GameInput().OnBack(this, [this] { return AnswerBack(); });
  _scrollView->OnChange([this](Vec2) {  // a finger drags the list
    const float scrolled = -_scrollView->Content()->Rect()->AnchoredPosition().x;
    const int index = static_cast<int>(std::lround(scrolled / _itemWidth));
    if (!_snap.IsRunning() && index != _currentItemIndex) SetFirstElementId(index);
  });

  _events.On(EventManager::OnShowUpgradePopUpEvent, [this](const EventData& data) {
    ShowPopUp(data.Get("upgrade", UpgradeName::None),
              data.Get<UpgradeItemUIController*>("initiator"));
  });
  _events.On(EventManager::OnUpgradeUnlockedEvent,
             [this](const EventData& data) { GetReward(data.Get("upgrade", UpgradeName::None)); });
  _events.On(EventManager::OnNewUpgradeEvent, [this](const EventData& data) {
    const UpgradeName building = GameData::GetUpgradeFromString(data.Get<std::string>("upgrade"));
    if (building != UpgradeName::None) Run(PlayNewUpgradeAnim(building));
  });
  _events.On(EventManager::OnResourceCollectedEvent, [this] { RefreshHint(); });
}

void UpgradesPanelUIController::Started() {
  InitPanel();
}

void UpgradesPanelUIController::Step(float) {
  const Object* popUp = _currentPopUp ? &_currentPopUp->GetObject() : nullptr;
  if (_opened && !_slide.IsRunning() && GameInput().Pressed() &&
      PressedOutside({&GetObject(), Find("UpgradesPanelTitle").Get(), popUp})) {
    SlideClose();
  }
}

// ---- The icons

void UpgradesPanelUIController::InitPanel() {
  Object* content = _scrollView->Content();
  for (const auto& [name, progress] : Player().UpgradesProgress) {
    const UpgradeName building = Settings().GetUpgradeTypeByName(name);
    if (IndexOf(building) >= 0) continue;
    Object* icon = Scenes().Make("Prefabs/Village/upgrades/UpgradeItem", content);
    const auto before = static_cast<float>(_upgradesList.size());
    icon->Rect()->SetAnchoredPosition({(before + 0.5f) * _itemWidth, 0});
    content->Rect()->SetSize({(before + 1) * _itemWidth, content->Rect()->Size().y});
    _upgradesList.emplace_back(icon->Get<UpgradeItemUIController>())->Init(building);
  }
  SetFirstElementId(_currentItemIndex);
}

int UpgradesPanelUIController::IndexOf(UpgradeName building) const {
  const auto found = std::ranges::find_if(
      _upgradesList, [building](const auto& icon) { return icon->Type() == building; });
  return found == _upgradesList.end() ? -1 : static_cast<int>(found - _upgradesList.begin());
}

Object* UpgradesPanelUIController::IconOf(UpgradeName building) const {
  const int index = IndexOf(building);
  return index < 0 ? nullptr : &_upgradesList[static_cast<std::size_t>(index)]->GetObject();
}

void UpgradesPanelUIController::RefreshHint() {
  _isAnyAvailableToPurchase = false;
  int place = -_currentItemIndex;  // in the view
  for (const Ref<UpgradeItemUIController>& icon : _upgradesList) {
    const bool canBuy = CanBuy(icon->Type());
    _isAnyAvailableToPurchase |= canBuy;
    icon->PlayHintParticles(canBuy && _opened && place >= 0 && place < kVisibleItems);
    ++place;
  }
}

// ---- Scrolling

void UpgradesPanelUIController::ScrollBy(int step) {
  ScrollUpgradesToIndex(_currentItemIndex + step);
}

void UpgradesPanelUIController::ScrollUpgradesToIndex(int index) {
  const int before = _currentItemIndex;
  SetFirstElementId(index);
  if (_currentItemIndex != before) MusicManager::PlaySound("upgrades_scroll");
  _snap.Cancel();
  _snap = MoveAnchoredXTo(_scrollView->Content(),
                          -static_cast<float>(_currentItemIndex) * _itemWidth, kPanelTime);
}

void UpgradesPanelUIController::SetFirstElementId(int index) {
  const int last = std::max(0, static_cast<int>(_upgradesList.size()) - kVisibleItems);
  _currentItemIndex = std::clamp(index, 0, last);
  Find("ButtonLeft")->SetActive(_currentItemIndex > 0);
  Find("ButtonRight")->SetActive(_currentItemIndex < last);
  RefreshHint();
}

// ---- Sliding

void UpgradesPanelUIController::SlideOpen() {
  if (std::exchange(_opened, true)) return;
  _hold.Take(Name());
  Find("AdditionalArea")->SetActive(false);
  Slide(kPanelTime);
  // Shows the first building that can be bought, or else the latest.
  const auto first =
      std::ranges::find_if(_upgradesList, [](const auto& icon) { return CanBuy(icon->Type()); });
  ScrollUpgradesToIndex(std::min(static_cast<int>(first - _upgradesList.begin()),
                                 static_cast<int>(_upgradesList.size()) - kVisibleItems));
}

void UpgradesPanelUIController::SlideClose() {
  if (IsStoveLessonDue()) return;
  _opened = false;
  _hold.Release();
  Find("AdditionalArea")->SetActive(true);
  RefreshHint();
  Slide(kPanelTime);
}

void UpgradesPanelUIController::SetSlidedOut(bool out) {
  if (std::exchange(_slidedOut, out) != out) Slide(UIConsts::HIDE_TWEEN_TIME);
}

void UpgradesPanelUIController::Slide(float seconds) {
  const Vec2 place = _slidedOut ? _slideOutPosition : _opened ? _openPos : _closePos;
  _slide.Cancel();
  _slide = MoveAnchoredTo(&GetObject(), place, seconds).Curve(Ease::OutQuad);
}

bool UpgradesPanelUIController::AnswerBack() {
  if (!_opened || _slidedOut) return false;
  IsStoveLessonDue() ? GameManager::Instance()->MinimizeApp() : SlideClose();
  return true;
}

// ---- Buying

bool UpgradesPanelUIController::IsShowingPopUp() const {
  return _currentPopUp && !_currentPopUp->IsHiding();
}

void UpgradesPanelUIController::ShowPopUp(UpgradeName building,
                                          UpgradeItemUIController* initiator) {
  if (newUpgradeWindow || (IsShowingPopUp() && _currentPopUp->Upgrade() == building)) return;
  if (_currentPopUp) _currentPopUp->Hide();
  _currentPopUp = Scenes()
                      .Make("Prefabs/Village/upgrades/UpgradePopUp", UICanvas())
                      ->Get<UpgradePopUpUIController>();
  _currentPopUp->OnDeclined = OnUpgradeDeclined;
  _currentPopUp->ShowPopUp(building, ObjectOf(initiator));
}

void UpgradesPanelUIController::GetReward(UpgradeName building) {
  if (!BuyUpgrade(building)) return;
  Settings().Save();
  newUpgradeWindow = true;
  Object* icon = IconOf(building);
  if (icon) icon->Get<UpgradeItemUIController>()->RefreshItem();
  EventManager::OnSpawnUpgradeUnlockParticlesEvent.Call(
      {{"upgrade", building}, {"startPos", PlaceOnCanvas(icon ? *icon : GetObject())}});
  MusicManager::PlaySound("unlock_upgrade");
  SlideClose();  // it would hide buildings near the gate
}

Routine UpgradesPanelUIController::PlayNewUpgradeAnim(UpgradeName building) {
  _hold.Take(Name());  // nothing else opens
  InitPanel();
  co_await NextFrame();
  SlideOpen();
  co_await Seconds(kPanelTime);
  ScrollUpgradesToIndex(IndexOf(building) - (kVisibleItems - 1));
  co_await Seconds(kPanelTime);
  if (Object* icon = IconOf(building)) icon->Get<UpgradeItemUIController>()->PlayParticles();
  EventManager::OnBigTextConfirmEvent.Call({{"message", "UI.NewUpgradeAchived"}});
}
