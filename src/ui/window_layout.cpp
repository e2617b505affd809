/*
 * Parses the XML of a window or pop-up into a WindowLayout. A bad value doesn't stop the reading:
 * Complain logs it and sets _broken, which Read checks at the end. So one run can report several
 * mistakes, and a single one discards the whole layout. Only XML that can't be parsed ends it at
 * once.
 */
#include "ui/window_layout.h"

#include <algorithm>
#include <pugixml.hpp>

#include "engine/basics/log.h"
#include "engine/files/fields.h"

namespace {

class LayoutReader {
 public:
  LayoutReader(std::string_view name, const std::string& text) : _name(name), _text(text) {}

  std::optional<WindowLayout> Read(LayoutKind kind) {
    pugi::xml_document document;
    const auto result = document.load_buffer(_text.data(), _text.size());
    if (!result) {
      Complain(result.offset, result.description());
      return {};
    }
    const pugi::xml_node root = document.document_element();
    WindowLayout layout;
    ReadNumber(root, "scale", layout.scale);
    if (kind == LayoutKind::Window) {
      if (const auto rescale = root.attribute("rescale")) {
        // Only the exact text "true" keeps rescaling on; "True" or "1" turns it off.
        layout.rescale = rescale.value() == std::string_view("true");
      }
      if (root.attribute("orderinlayer")) ReadNumber(root, "orderinlayer", layout.orderInLayer);
      if (*root.attribute("layername").value())
        layout.layerName = root.attribute("layername").value();
    }
    for (const pugi::xml_node node : root.children("layer")) {
      layout.layers.push_back(ReadLayer(node, kind));
    }
    if (_broken) return {};
    return layout;
  }

 private:
  WindowLayout::Layer ReadLayer(pugi::xml_node node, LayoutKind kind) {
    WindowLayout::Layer layer{.folder = std::string(_name), .name = node.attribute("name").value()};
    if (layer.name.empty()) Complain(node.offset_debug(), "the layer has no name");
    const auto dot = layer.name.find('.');
    if (kind == LayoutKind::Window && dot != std::string::npos) {
      layer.folder = layer.name.substr(0, dot);
      // In "common.RaycastBlocker" the dot is at 6, and without a second dot the length is npos -
      // 7, which substr cuts at the end. "a.b.c" gives the folder "a" and the name "b".
      layer.name = layer.name.substr(dot + 1, layer.name.find('.', dot + 1) - dot - 1);
    }
    int x = 0, y = 0;
    ReadNumber(node, "x", x);
    ReadNumber(node, "y", y);
    layer.position = {static_cast<float>(x), static_cast<float>(y)};
    return layer;
  }

  template <class T>
  void ReadNumber(pugi::xml_node node, const char* attribute, T& value) {
    if (FieldType<T>::FromText(value, node.attribute(attribute).value())) return;
    Complain(node.offset_debug(),
             fmt::format("<{}> needs a number as \"{}\"", node.name(), attribute));
  }

  void Complain(std::ptrdiff_t offset, std::string_view problem) {
    const auto end = _text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(_text));
    LogError("UiXml/{}:{}: {}", _name, 1 + std::count(_text.begin(), end, '\n'), problem);
    _broken = true;
  }

  std::string_view _name;
  // Not a copy, so the text has to outlive the reader.
  const std::string& _text;
  bool _broken = false;
};

}  // namespace

std::optional<WindowLayout> ReadWindowLayout(std::string_view name, const std::string& text,
                                             LayoutKind kind) {
  return LayoutReader(name, text).Read(kind);
}
