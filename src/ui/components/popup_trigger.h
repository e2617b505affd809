#pragma once

#include <string>

#include "engine/scene/component.h"

class AutosizedPopup;

// Shows a tooltip while the pointer is on its object. If a finger is lifted there, the tooltip
// stays until the next touch.
class PopupTrigger : public Component {
 public:
  void Started() override;
  void Step(float seconds) override;
  void PointerEnter(const PointerEvent&) override { ShowPopup(); }
  void PointerExit(const PointerEvent&) override;
  void Disabled() override;
  void Fields(FieldVisitor& field) override;

  void SetTextId(std::string_view key);
  void SetText(std::string_view text);  // in the player's language already
  void SetPopupPrefab(std::string_view path) { _popupPrefab = path; }
  void SetPopup(Ref<Object> popup) { _popup = popup; }
  void SetParentForPopup(Ref<Object> parent) { _parentForPopup = parent; }
  AutosizedPopup* GetPopupScript();             // creates the tooltip if there is none yet
  Routine WaitAndTryHidePopup(int frameCount);  // only one that a lifted finger left open

 protected:
  virtual void ShowPopup();
  virtual void HidePopup();
  Object* ParentForPopup() const;

  bool _isOver = false;         // the tooltip is shown for this object
  bool _dontUpdatePos = false;  // and stays where the finger left it

  std::string _popupPrefab = "Prefabs/UI/common/Tooltip";
  std::string _textId;
  Ref<Object> _popup;
  Ref<Object> _parentForPopup;
  int _parentForPopupCascade = 1;  // how many parents up, where none is set
  std::string _canvasLayer;        // if set, the tooltip has its own sorting layer and order
  int _canvasSortingOrder = 0;
};
