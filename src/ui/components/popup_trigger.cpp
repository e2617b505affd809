#include "ui/components/popup_trigger.h"

#include "app/events/event_manager.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/machine/input.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "ui/components/autosized_popup.h"

void PopupTrigger::Fields(FieldVisitor& field) {
  FIELDS(_popupPrefab, _popup, _textId, _parentForPopup, _parentForPopupCascade, _canvasLayer,
         _canvasSortingOrder);
}

void PopupTrigger::Started() {
  if (!_textId.empty()) SetTextId(_textId);
}

void PopupTrigger::SetTextId(std::string_view key) {
  _textId = key;
  if (AutosizedPopup* popup = GetPopupScript()) popup->SetText(key);
}

void PopupTrigger::SetText(std::string_view text) {
  _textId.clear();
  if (AutosizedPopup* popup = GetPopupScript()) popup->SetFinishedText(text);
}

Object* PopupTrigger::ParentForPopup() const {
  if (_parentForPopup) return _parentForPopup.Get();
  Object* parent = &GetObject();
  for (int level = 0; level < _parentForPopupCascade && parent->Parent(); ++level) {
    parent = parent->Parent();
  }
  return parent;
}

AutosizedPopup* PopupTrigger::GetPopupScript() {
  if (!_popup) {
    if (_popupPrefab.empty()) {
      LogError("No Popup Prefab!");
      return nullptr;
    }
    _popup = Scenes().Make(_popupPrefab, ParentForPopup());
    if (!_popup) return nullptr;
    if (!_canvasLayer.empty()) {
      Canvas* canvas = _popup->AddComponent<Canvas>();
      canvas->SetOwnSorting(true);
      canvas->SetSortingLayer(_canvasLayer);
      canvas->SetSortingOrder(_canvasSortingOrder);
    }
  }
  return _popup->Get<AutosizedPopup>();
}

void PopupTrigger::ShowPopup() {
  AutosizedPopup* popup = GetPopupScript();
  if (!popup) return;
  EventManager::OnShowPopUpEvent.Call();
  _isOver = true;
  _dontUpdatePos = false;
  popup->UpdatePos = true;
  popup->ShowPopup();
}

void PopupTrigger::HidePopup() {
  _isOver = _dontUpdatePos = false;
  if (AutosizedPopup* popup = _popup ? _popup->Get<AutosizedPopup>() : nullptr) popup->HidePopup();
}

Routine PopupTrigger::WaitAndTryHidePopup(int frameCount) {
  for (int frame = 0; frame < frameCount; ++frame) co_await NextFrame();
  if (_dontUpdatePos) HidePopup();
}

void PopupTrigger::PointerExit(const PointerEvent& event) {
  // Lifting a finger also counts as leaving, but keeps the tooltip open to be read.
  const bool isLifted = _dontUpdatePos && event.position.x < 0;
  if (_isOver && !isLifted) HidePopup();
}

void PopupTrigger::Disabled() {
  if (_isOver) HidePopup();
}

void PopupTrigger::Step(float) {
  if (!_isOver) return;
  if (_dontUpdatePos && GameInput().Pressed()) {
    HidePopup();
  } else if (GameInput().Released()) {
    _dontUpdatePos = true;
    if (AutosizedPopup* popup = GetPopupScript()) popup->UpdatePos = false;
  }
}
