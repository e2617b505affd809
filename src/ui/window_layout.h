#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/math.h"

// What a window is made of, written by people:
//
//   <window scale="1">
//     <layer name="common.RaycastBlocker" x="0" y="0"/>
//     <layer name="ConfirmWindowFon" x="0" y="0"/>
//   </window>
//
// A layer is a template of the window's own file "Prefabs/UI/<window>", or of another one that it
// names before a dot. Later layers lie in front.
struct WindowLayout {
  struct Layer {
    std::string folder, name;  // of the template; the object gets its name
    Vec2 position = {};        // from the template's own anchors
  };

  float scale = 1;
  bool rescale = true;   // shrinks on screens that are narrower than the design
  int orderInLayer = 0;  // not 0: the window is drawn at a sorting place of its own
  std::string layerName = "UI";
  std::vector<Layer> layers;
};

// Board pop-ups have no other folder than their own, and only the root's scale counts.
enum class LayoutKind { Window, PopUp };

// Nothing, and log lines that say what is wrong where, when the text can't be used.
std::optional<WindowLayout> ReadWindowLayout(std::string_view name, const std::string& text,
                                             LayoutKind kind);
