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
// What a window needs of its parts is looked up in `Created`: they all stand by then.
class BaseUIController : public Overlay {
 public:
  using FORM_ID = UIConsts::FORM_ID;

  void Created() override;
  void LateStep(float seconds) override;
  void PointerEnter(const PointerEvent&) override { _isOver = true; }
  void PointerExit(const PointerEvent&) override { _isOver = false; }

  // Reads what the window is to show. False: it does not open.
  virtual bool OpenForm(const EventData& request);
  virtual void Reset() {}  // before each showing
  // Both do nothing while the window slides.
  virtual void Show();
  virtual void Hide();
  virtual void ReInit() {}  // the language has changed
  // Puts the window over the game's effects. Once it is there, it stays, whatever `over` says.
  virtual void SetFormOrderOverUIEffects(bool over, int layerOrder);

  bool IsOver() const { return _isOver; }  // the pointer lies on the window

  float BaseScale = 1;
  bool NeedRescale = true;
  FORM_ID FormID{};
  bool Dynamic = false;          // built when it is asked for, destroyed after it was hidden
  bool RootUIController = true;  // hears when other windows come and go
  bool Active = false;           // the current window
  bool ClickOutside = false;     // a press beside the window hides it: see UpdateInput

 protected:
  virtual void OnShowed() {}
  virtual void OnHided();
  // For the window that stands below all others: another one covers it, or no longer does.
  virtual void OnDeactivate() {}
  virtual void OnActivate() {}

  // A part by name or path, as `Find` does it. Where the templates lack one, that is logged and an
  // unseen one takes its place, so that a window need not ask.
  template <class T>
  Ref<T> Part(std::string_view name) {
    const Ref<T> found = Find<T>(name);
    return found ? found : Ref<T>(StandIn(name).AddComponent<T>());
  }
  Ref<Object> Part(std::string_view name) {
    const Ref<Object> found = Find(name);
    return found ? found : Ref<Object>(&StandIn(name));
  }

  // What the back key does, once the window rests, and so do the buttons of these names.
  void OnBack(std::function<void()> answer, std::initializer_list<std::string_view> buttons = {});

  void TryRescale();
  void UpdateInput();  // for the step of windows that are closed by a press beside them
  // For screens that are simply there.
  void ShowAtOnce();
  void HideAtOnce();

  float _delayBeforeShow = UIConsts::SHOW_DELAY_TIME;
  Ref<Object> _slidingPart;  // where only a panel of the window slides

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

// How large a window is drawn on a canvas: as designed, or smaller where that would not fit.
float ScaleOnCanvas(float baseScale, Vec2 canvas);
