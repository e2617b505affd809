#pragma once

#include <span>

#include "app/events/event_data.h"
#include "app/flow/scene_data.h"
#include "engine/drawing/camera.h"
#include "engine/scene/object.h"

// Builds and holds the windows of one scene. Registers itself with the game's flow when it starts.
class WindowCreator : public Component {
 public:
  virtual void CreateUIs(const SceneData& scene) = 0;  // canvas and windows that aren't dynamic
  virtual void CreatePopUps(std::span<const UIConsts::POP_UP_ID> ids) = 0;
  virtual void CreateWindow(const FormData& form) = 0;
  virtual Object* FindWindow(UIConsts::FORM_ID id) const = 0;  // null if it isn't built
  virtual void ForgetWindow(UIConsts::FORM_ID id) = 0;
  // The window reads from the request what to show. Returns false if it refuses.
  virtual bool OpenForm(Object& window, const EventData& request) = 0;
  virtual void ReInitWindows() = 0;  // the language has changed

  Ref<Camera> UiCamera;
  Ref<Object> currentCanvas;
};
