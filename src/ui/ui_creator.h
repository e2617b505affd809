#pragma once

#include <string>

#include "app/flow/window_creator.h"
#include "engine/basics/ordered_map.h"
#include "ui/window_layout.h"

class BaseUIController;
class Canvas;

// Builds the windows of its scene from their layouts, and keeps them. Each scene that shows windows
// has one. A window's controller is the component that the table of windows names for it.
class UICreator : public WindowCreator {
 public:
  void Started() override;

  void CreateUIs(const SceneData& scene) override;
  void CreatePopUps(std::span<const UIConsts::POP_UP_ID> ids) override;
  void CreateWindow(const FormData& form) override;
  Object* FindWindow(UIConsts::FORM_ID id) const override;
  void ForgetWindow(UIConsts::FORM_ID id) override;
  bool OpenForm(Object& window, const EventData& request) override;
  void ReInitWindows() override;

  Object* GetPopUpFromID(UIConsts::POP_UP_ID id) const;  // null, and a log line, if it is missing
  // Shows a window that isn't in any scene's list, from its own template ("Prefabs/UI/Gift").
  BaseUIController* ShowWindowFromTemplate(std::string_view path);

  // Converts a point of the board or the village to canvas units, measured from the middle.
  Vec2 ConvertBoardPositionToScreenSpace(Vec2 world) const;

 private:
  void CreateCanvas();
  void CreatePopUp(UIConsts::POP_UP_ID id);
  static std::optional<WindowLayout> LoadLayout(std::string_view name, LayoutKind kind);
  Object* MakeRoot(std::string_view name, Object* canvas, const WindowLayout& layout);

  using Built = OrderedMap<std::string, Ref<Object>>;  // by name
  Built _uiList, _popUpList;
  Ref<Object> _exitCanvas;
};
