#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/math.h"

// The parts of a window, as written by hand:
//
//   <window scale="1">
//     <layer name="common.RaycastBlocker" x="0" y="0"/>
//     <layer name="ConfirmWindowFon" x="0" y="0"/>
//   </window>
//
// A layer is a template from the window's own file "Prefabs/UI/<window>", or from another one
// that is named before a dot. Later layers are in front.
struct WindowLayout {
  struct Layer {
    std::string folder, name;  // of the template; the object gets its name
    Vec2 position = {};        // from the template's own anchors
  };

  float scale = 1;
  bool rescale = true;   // shrinks on screens that are narrower than the design
  int orderInLayer = 0;  // not 0: the window has its own sorting layer and order
  std::string layerName = "UI";
  std::vector<Layer> layers;
};

// Board pop-ups only use templates of their own file, and the root only has a scale.
enum class LayoutKind { Window, PopUp };

// Returns nullopt if the text can't be used, and logs what is wrong where.
std::optional<WindowLayout> ReadWindowLayout(std::string_view name, const std::string& text,
                                             LayoutKind kind);
