#include "story/tips/tutorial_tip.h"

#include <algorithm>

#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "board/level_board.h"
#include "board/match_board_data.h"
#include "data/player_settings.h"
#include "data/user_data.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "engine/ui/label.h"
#include "story/attention.h"
#include "story/dialogs/fade.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tips.h"
#include "story/tips/tutorial_fader_creator.h"
#include "story/tips/tutorials.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"

namespace {

using Ids = TutorialConsts;

constexpr float kLifetime = 7, kLeastReadingTime = 2;
constexpr float kMargin = 40;

bool IsOnBoard() {
  return GameManager::Flow().GetCurrentScene() == UIConsts::SCENE_ID::VAZUR3;
}

}  // namespace

void TutorialTip::InitTip(const TutorialItem& item, Object* obj,
                          std::function<void()> closeCallback, std::optional<Names> onlyClickable) {
  _data = item;
  _attachedObject = obj;
  _movesBefore = LevelData().MovesUsed;
  _closeCallback = std::move(closeCallback);
  _onlyClickable = std::move(onlyClickable);
  _tipBody = Find("TipBody");
  _arrow = Find("Arrow");
  // An arrow whose object isn't there would point at nothing.
  _data.IsArrow = item.IsArrow && (obj || item.Type == "TT_Normal");
  _arrow->SetActive(_data.IsArrow);
  _tipBody->Get<TutorialTipHelpButton>()->Page = item.HelpPageToOpen;
  ShowText();
  obj ? UpdateScrollPosition() : SetUITutorialPos({item.X, item.Y});
  HideTipForce();
}

// The bubble is as high as its text needs.
void TutorialTip::ShowText() {
  constexpr float kLowest = 130;
  const Ref<Label> text = Find<Label>("TipBody/Text");
  // Plain text, or a key whose text changes with the language
  const std::string name = Localer::HasText(_data.Name) ? Localer::GetText(_data.Name) : _data.Name;
  text->SetText(_data.Id == Ids::TUTORIAL_89 ? Localer::GetText(Ids::TUTORIAL_88)
                                             : Localer::GetText(_data.Id, name));
  const float padding = -text->GetObject().Rect()->SizeDelta().y;
  const float height = std::clamp(text->PreferredSize().y + padding + 2, kLowest, kTipSize.y);
  _tipBody->Rect()->SetSize({kTipSize.x, height});
}

void TutorialTip::ShowTip() {
  _isOpen = true;
  _wasTouched = false;
  ShowText();  // while it waited, the player may have changed the language
  if (_onlyClickable) _clicks.Take(*_onlyClickable, WhatAnswers());
  _shownAt = GameClock().Time();
  if (_data.IsArrow) FadeGroupTo(_arrow.Get(), 1, 0.5f).Delay(_data.Delay).PingPong(-1);
  if (IsOnBoard() && !IsOfWhatIsOpen()) PutBelowWindows(GetObject());
  FadeGroupTo(&GetObject(), 1, SHOW_HIDE_SPEED).Delay(_data.Delay).Then([this] {
    Get<CanvasGroup>()->SetBlocksPointer(true);
  });
  _tipBody->SetScale(0.8f);
  ScaleTo(_tipBody.Get(), {1, 1}, 0.3f).Delay(_data.Delay).Curve(Ease::OutBack);
}

void TutorialTip::HideTip() {
  _clicks.Release();
  Get<CanvasGroup>()->SetBlocksPointer(false);
  FadeOut(GetObject(), SHOW_HIDE_SPEED);
}

void TutorialTip::HideTipForce() {
  Get<CanvasGroup>()->SetBlocksPointer(false);
  HideAtOnce(GetObject());
}

void TutorialTip::CloseTip(bool ignoreCallback) {
  _isOpen = false;
  HideTip();
  Scenes().Destroy(&GetObject(), SHOW_HIDE_SPEED);
  if (const auto call = std::exchange(_closeCallback, {}); call && !ignoreCallback) call();
}

// The allowed buttons nearest to the tip's target, or else the target, or the tip's text.
std::vector<Object*> TutorialTip::WhatAnswers() const {
  std::vector<Object*> answering;
  for (const std::string& name : *_onlyClickable) {
    Object* found = nullptr;
    for (Object* around = _attachedObject.Get(); around && !found; around = around->Parent()) {
      found = around->Find(name);
    }
    if (found) answering.push_back(found);
  }
  if (answering.empty()) {
    answering.push_back(_data.IsArrow ? _attachedObject.Get() : _tipBody->Child("Text"));
  }
  return answering;
}

// ---- Its place

void TutorialTip::SetUITutorialPos(Vec2 position) {
  GetObject().SetPosition(position);
  const Vec2 size = _tipBody->Rect()->Size();
  Arrange(PlaceOnCanvas(GetObject()),
          PlaceAtCoordinates(position, _data.Align, HalfCanvas(), size));
}

void TutorialTip::UpdateScrollPosition() {
  const Vec2 half = HalfCanvas(), size = _tipBody->Rect()->Size();
  const Rect target = BoundsOnCanvas(*_attachedObject);
  Vec2 position = target.Center() + _data.Offset;
  // In a window that shrinks on a narrow screen, the tip shrinks too.
  const Vec2 shownSize = BoundsOnCanvas(*_tipBody).Size() / _tipBody->Scale().x;
  const int side = SideWithRoom(target, position, _data.Rotation, half, shownSize);
  // While it is being read, it changes sides only if there is no room.
  if (Get<CanvasGroup>()->Alpha() >= 1 && _isOpen) _data.Rotation = side;
  TipPlacement placement = PlaceAtObject(position, side, half, size);
  if (_data.IsSpecialPosNeeded) placement.body.x += _data.SpecialXPosition;
  if (_data.IsArrow) position = StepOutOf(target, position, placement.side);
  if (!_data.IgnoreClamp) position = ClampToCanvas(position, half, {kMargin, kMargin});
  MoveOnCanvas(GetObject(), position);
  if (_data.isObjChild && _data.IgnoreClamp && _attachedObject->Rect()) {
    GetObject().Rect()->SetAnchoredPosition(_attachedObject->Rect()->AnchoredPosition() +
                                            _data.Offset);
  }
  Arrange(position, placement);
}

// Keeps the whole bubble on the screen, wherever the arrow is.
void TutorialTip::Arrange(Vec2 position, TipPlacement placement) {
  Vec2 body = _data.IsArrow ? placement.body : Vec2{};
  if (!_data.IgnoreClamp) {
    body = ClampToCanvas(position + body, HalfCanvas(), _tipBody->Rect()->Size() / 2) - position;
  }
  _tipBody->SetPosition(body);
  _arrow->SetPosition(placement.arrow);
  _arrow->SetRotation(PointingDegrees(placement.side));
}

void TutorialTip::LateStep(float /*seconds*/) {
  if (_data.Type == "TT_ManualPos" && _attachedObject) UpdateScrollPosition();
  StayAboveFader();
  // Items that fly to the docks pass behind the tip. Windows still cover it.
  Get<Canvas>()->SetOwnSorting(IsOnBoard() && !GameManager::Flow().IsSomeWindow());
}

void TutorialTip::StayAboveFader() {
  const Tutorials* tips = Tutorials::Instance();
  const Object* fader = tips ? ObjectOf(tips->CurrentFader.Get()) : nullptr;
  Object& object = GetObject();
  if (fader && fader->Parent() == object.Parent() &&
      fader->SiblingIndex() > object.SiblingIndex()) {
    object.SetSiblingIndex(fader->SiblingIndex());
  }
}

// ---- Its end

void TutorialTip::Step(float /*seconds*/) {
  if (!_isOpen || WaitForScreen()) return;
  if (IsRead() && !WaitsForPlayer()) Player().SetTutorialShowed(_data.Id);
  if (IsOver()) SendCloseSignal();
}

bool TutorialTip::IsOfWhatIsOpen() const {
  const GameFlow& flow = GameManager::Flow();
  for (const Object* part : {_attachedObject.Get(), &GetObject()}) {
    for (; part; part = part->Parent()) {
      const bool isWindow = flow.CurrentActiveWindow == part;
      if (flow.IsSomeWindow() ? isWindow : flow.IsPopUpOpen(part->Name())) return true;
    }
  }
  return false;
}

// Hides the tip while another window or pop-up is open. It starts again afterwards.
bool TutorialTip::WaitForScreen() {
  const bool isTaken = Tutorials::Instance()->IsSceneOver() ||
                       (WhatIsOnScreen() >= Attention::PopUp && !IsOfWhatIsOpen());
  if (std::exchange(_waitsForScreen, isTaken) == isTaken) return isTaken;
  CancelTweens(_arrow.Get());
  CancelTweens(&GetObject());
  isTaken ? HideTip() : ShowTip();
  return isTaken;
}

bool TutorialTip::IsRead() const {
  return GameClock().Time() >= _shownAt + kLeastReadingTime;
}

// A touch closes it only if there was time to read it.
bool TutorialTip::IsOver() {
  const double now = GameClock().Time();
  _wasTouched = _wasTouched || (GameInput().Pressed() && IsRead());
  return (now > _shownAt + kLifetime + _data.Delay && !_data.dontHideByTimer) ||
         (IsTouchedAway() && GameInput().Touches().empty()) ||
         (_data.DestroyWithObject && !_attachedObject);
}

bool TutorialTip::WaitsForPlayer() const {
  if (_data.Patience > 0 && LevelData().MovesUsed >= _movesBefore + _data.Patience) return false;
  return _data.WaitsForPlayer || (_data.Id == Ids::TUTORIAL_52 && Player().CurrentLevelNumber == 4);
}

// A tap on the tip counts as a tap on the button that it waits for.
void TutorialTip::PointerUp(const PointerEvent& press) {
  if (!IsRead()) return;
  Button* awaited = WaitsForPlayer() && _attachedObject ? _attachedObject->Get<Button>() : nullptr;
  awaited ? awaited->PointerClick(press) : SendCloseSignal();
}

void TutorialTip::SendCloseSignal() {
  if (!_isOpen || WaitsForPlayer()) return;
  if (_data.SeenOnceRead) MarkTipSeenForGood(_data.Id);
  ::CloseTip(_data.Id);
}

// ---- TutorialTipHelpButton

void TutorialTipHelpButton::Created() {
  // Not while a lesson blocks this button.
  On("OnEnterOverPoint",
     [this] { SetOver(Page > 0 && GameManager::Flow().IsClickAllowed("Button")); });
  On("OnExitButton", [this] { SetOver(false); });
  On("ButtonOnClick", [this] {
    OpenWindow(UIConsts::FORM_ID::HELP, {{"caller", "tip"}, {"page", Page - 1}});
  });
}

void TutorialTipHelpButton::SetOver(bool over) {
  const Ref<CanvasGroup> button = Find<CanvasGroup>("Button");
  if (!button || over == _isOver) return;
  _isOver = over;
  button->SetBlocksPointer(over);
  (over ? FadeIn : FadeOut)(button->GetObject(), TutorialTip::SHOW_HIDE_SPEED);
}
