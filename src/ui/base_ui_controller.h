#pragma once

#include "app/events/event.h"
#include "app/ui_consts.h"
#include "engine/scene/object.h"
#include "engine/ui/controls.h"

// Base of every window. A window waits inactive above the screen, slides in when the game's flow
// shows it, and slides out when it hides itself. Its buttons send it messages that carry their
// names:
//
//   On("ButtonYesOnClick", [this] { Hide(); });
//
// A window looks up its parts in `Created`: they all exist by then.
class BaseUIController : public Overlay {
 public:
  using FORM_ID = UIConsts::FORM_ID;

  void Created() override;
  void LateStep(float seconds) override;
  void PointerEnter(const PointerEvent&) override { _isOver = true; }
  void PointerExit(const PointerEvent&) override { _isOver = false; }

  // Reads what to show. Returns false if it can't open.
  virtual bool OpenForm(const EventData& request);
  virtual void Reset() {}  // before each showing
  // Both do nothing while the window slides.
  virtual void Show();
  virtual void Hide();
  virtual void ReInit() {}  // the language has changed
  // Draws the window above the game's effects. A later call without `over` doesn't undo that.
  virtual void SetFormOrderOverUIEffects(bool over, int layerOrder);

  bool IsOver() const { return _isOver; }  // the pointer is on the window

  float BaseScale = 1;
  bool NeedRescale = true;
  FORM_ID FormID{};
  bool Dynamic = false;          // created on request, destroyed once hidden
  bool RootUIController = true;  // is notified when other windows open and close
  bool Active = false;           // the current window
  bool ClickOutside = false;     // a press beside the window hides it: see UpdateInput

 protected:
  virtual void OnShowed() {}
  virtual void OnHided();
  // For the window below all others: another one covers it, or no longer does.
  virtual void OnDeactivate() {}
  virtual void OnActivate() {}

  // Finds a part by name or path, like `Find`. If the templates lack it, logs that and returns
  // an invisible replacement, so that windows needn't check.
  template <class T>
  Ref<T> Part(std::string_view name) {
    const Ref<T> found = Find<T>(name);
    return found ? found : Ref<T>(StandIn(name).AddComponent<T>());
  }
  Ref<Object> Part(std::string_view name) {
    const Ref<Object> found = Find(name);
    return found ? found : Ref<Object>(&StandIn(name));
  }

  // Handles the back key, except while the window slides, and the buttons of these names.
  void OnBack(std::function<void()> answer, std::initializer_list<std::string_view> buttons = {});

  void TryRescale();
  void UpdateInput();  // for `Step`, in windows that a press beside them closes
  // For screens that don't slide.
  void ShowAtOnce();
  void HideAtOnce();

  float _delayBeforeShow = UIConsts::SHOW_DELAY_TIME;
  Ref<Object> _slidingPart;  // if only a panel of the window slides

 private:
  void ActivateDeActivate();
  Object& StandIn(std::string_view part);
  Object* WhatSlides() const { return _slidingPart ? _slidingPart.Get() : &GetObject(); }

  bool _isOver = false;
  Vec2 _fittedTo;  // the size of its canvas
  EventListener _windowEvents;
};

// Asks the game's flow for a window.
void OpenWindow(UIConsts::FORM_ID form, EventData request = {});

// A window's scale on a canvas: as designed, or smaller if that doesn't fit.
float ScaleOnCanvas(float baseScale, Vec2 canvas);

// Where a window slides in from and out to. In a tall window, the canvas is higher than designed.
Vec2 PlaceOutside(const Object& window);
