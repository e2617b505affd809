/*
 * Turns XML text into trees of objects. A `TemplateFile` parses its text once; each `Read` then
 * makes a `Reader`, which clones the base or makes an empty object and applies the element's
 * attributes, components and children on top, level by level. A component shows its fields to an
 * `ElementFields`, which fills those that the element names. References may lead to objects that
 * aren't built yet, so they are queued as `PendingRef` and resolved at the end. Problems in an
 * element go to `Warn`, and reading carries on.
 */
#include "engine/scene/template_reader.h"

#include <algorithm>
#include <cstring>
#include <pugixml.hpp>

#include "engine/basics/log.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"

struct TemplateFile::Impl {
  std::string path, text;
  pugi::xml_document document;

  int LineOf(pugi::xml_node node) const {
    const auto end =
        text.begin() + std::clamp<std::ptrdiff_t>(node.offset_debug(), 0, std::ssize(text));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
  }
};

namespace {

// A field that refers to another object; looked up once the whole template is built.
struct PendingRef {
  Object* from;
  // The address of the field to fill. The component, record or list entry that holds it must not
  // move before `Resolve` has run.
  void* ref;
  const FieldOps* ops;
  pugi::xml_node node;
  std::string path;
};

class Reader {
 public:
  Reader(const TemplateFile::Impl& file, const TemplateFile::Finder& find)
      : _file(file), _find(find) {}

  std::unique_ptr<Object> Read(pugi::xml_node node) {
    std::unique_ptr<Object> object = ReadObject(node);
    for (const PendingRef& pending : _refs) Resolve(pending);
    return object;
  }

  template <class... Args>
  void Warn(pugi::xml_node node, fmt::format_string<Args...> format, Args&&... args) const {
    LogError("{}: {}", PlaceOf(node), fmt::format(format, std::forward<Args>(args)...));
  }
  std::string PlaceOf(pugi::xml_node node) const {
    return fmt::format("{}:{}", _file.path, _file.LineOf(node));
  }

  void Later(PendingRef ref) { _refs.push_back(std::move(ref)); }

 private:
  std::unique_ptr<Object> ReadObject(pugi::xml_node node);
  std::unique_ptr<Object> MakeBase(pugi::xml_node node);
  void Apply(pugi::xml_node node, Object& object);
  void ReadPlace(pugi::xml_node node, Object& object);
  void ReadComponent(pugi::xml_node node, Object& object);
  void ReadChild(pugi::xml_node node, Object& object);
  void Resolve(const PendingRef& pending);
  template <class T>
  bool ReadValue(pugi::xml_node node, const char* name, T& value);

  const TemplateFile::Impl& _file;
  const TemplateFile::Finder& _find;
  std::vector<PendingRef> _refs;
};

// Sets the fields that an element names, and reports unknown names.
class ElementFields final : public FieldVisitor {
 public:
  ElementFields(Reader& reader, pugi::xml_node node, Object& object)
      : _reader(reader), _node(node), _object(object) {}

  // Call it only after the fields have been visited: until then `_fields` is empty and each name
  // would be reported.
  void ReportUnused() const {
    for (const pugi::xml_attribute attribute : _node.attributes()) Report(attribute.name(), _node);
    for (const pugi::xml_node child : _node.children()) {
      if (child.type() == pugi::node_element) Report(child.name(), child);
    }
  }

 private:
  void Report(const char* name, pugi::xml_node at) const {
    if (std::ranges::find(_fields, name) != _fields.end()) return;
    _reader.Warn(at, "<{}> has no field \"{}\"", _node.name(), name);
  }

  void Field(std::string_view name, void* value, const FieldOps& ops) override {
    // Noted whether the element names the field or not, since `Report` checks against the fields
    // that exist. The names are kept as views and must outlive this visitor.
    _fields.push_back(name);
    for (const pugi::xml_attribute attribute : _node.attributes()) {
      if (name == attribute.name()) ReadAttribute(attribute, value, ops);
    }
    if (_node.first_child() && _node.child(std::string(name).c_str())) {
      ReadRecords(std::string(name), value, ops);
    }
  }

  void ReadAttribute(pugi::xml_attribute attribute, void* value, const FieldOps& ops) {
    if (ops.referTo) {
      _reader.Later({&_object, value, &ops, _node, attribute.value()});
    } else if (ops.at && ops.entry->referTo) {
      const std::vector<std::string_view> paths = SplitList(attribute.value());
      // Sized once, before any address is taken, because `Later` keeps pointers to the entries.
      ops.resize(value, paths.size());
      for (std::size_t i = 0; i < paths.size(); ++i) {
        _reader.Later({&_object, ops.at(value, i), ops.entry, _node, std::string(paths[i])});
      }
    } else if (!ReadText(attribute.value(), value, ops)) {
      _reader.Warn(_node, "{}=\"{}\" can't be read", attribute.name(), attribute.value());
    }
  }

  bool ReadText(const char* text, void* value, const FieldOps& ops) {
    const LogSource source([this] { return _reader.PlaceOf(_node); });  // a picture may be missing
    // A field without `readText` counts as unreadable, so the caller warns.
    return ops.readText && ops.readText(value, text);
  }

  // Child elements of a component: a record, or a list of them.
  void ReadRecords(const std::string& name, void* value, const FieldOps& ops) {
    const auto elements = _node.children(name.c_str());
    const FieldOps* record = ops.at ? ops.entry : &ops;
    if (!record->visit) {
      _reader.Warn(_node, "\"{}\" must be written as an attribute", name);
      return;
    }
    // Resize the list first: pending references point to its entries, which must not move.
    if (ops.at) {
      // Emptied first, so that entries from a base don't mix with the new ones: two elements give
      // two fresh entries.
      ops.resize(value, 0);
      ops.resize(value, static_cast<std::size_t>(std::distance(elements.begin(), elements.end())));
    }
    std::size_t index = 0;
    // For a single record, repeated elements fill the same value, and the last one to name a field
    // wins.
    for (const pugi::xml_node element : elements) {
      ElementFields fields(_reader, element, _object);
      record->visit(ops.at ? ops.at(value, index++) : value, fields);
      fields.ReportUnused();
    }
  }

  Reader& _reader;
  pugi::xml_node _node;
  Object& _object;
  std::vector<std::string_view> _fields;
};

// False if the attribute is absent or unreadable, with a warning only for the latter. Callers then
// leave the setting as it is, which may come from a base.
template <class T>
bool Reader::ReadValue(pugi::xml_node node, const char* name, T& value) {
  const pugi::xml_attribute attribute = node.attribute(name);
  if (!attribute) return false;
  if (FieldType<T>::FromText(value, attribute.value())) return true;
  Warn(node, "{}=\"{}\" can't be read", name, attribute.value());
  return false;
}

std::unique_ptr<Object> Reader::MakeBase(pugi::xml_node node) {
  const std::string_view base = node.attribute("base").value();
  if (base.empty()) return std::make_unique<Object>(node.attribute("name").value());
  // A plain name is in this file; a path starts at this file's folder or at the root.
  const bool isPath = base.find('/') != base.npos;
  // In a file with the path "a/b", the base "Panel" is looked up as "a/b/Panel". The base
  // "c/Panel" is looked up as "a/c/Panel" and, failing that, as "c/Panel".
  const std::string folder =
      isPath ? _file.path.substr(0, _file.path.find_last_of('/')) : _file.path;
  const Object* found = _find(folder + "/" + std::string(base));
  if (!found && isPath) found = _find(base);
  // A clone, so that the changes applied next don't reach the base itself.
  if (found) return CloneTree(*found);
  Warn(node, "there is no template \"{}\" to build on", base);
  return std::make_unique<Object>(node.attribute("name").value());
}

std::unique_ptr<Object> Reader::ReadObject(pugi::xml_node node) {
  std::unique_ptr<Object> object = MakeBase(node);
  Apply(node, *object);
  return object;
}

void Reader::Apply(pugi::xml_node node, Object& object) {
  // "base" and "remove" are read elsewhere, but listed here so that they aren't reported as
  // unknown.
  static constexpr std::string_view kAttributes[] = {
      "name", "active", "tag",  "position", "depth",   "scale", "rotation",
      "size", "anchor", "base", "remove",   "anchors", "pivot", "stretch"};
  for (const pugi::xml_attribute attribute : node.attributes()) {
    if (std::ranges::find(kAttributes, attribute.name()) == std::end(kAttributes)) {
      Warn(node, "an object has no attribute \"{}\"", attribute.name());
    }
  }
  std::string text;
  if (ReadValue(node, "name", text)) object.SetName(text);
  if (ReadValue(node, "tag", text)) object.SetTag(text);
  bool active = true;
  if (ReadValue(node, "active", active)) object.SetActive(active);
  ReadPlace(node, object);
  for (const pugi::xml_node child : node.children()) {
    if (child.type() != pugi::node_element) continue;
    if (std::strcmp(child.name(), "object") == 0) {
      ReadChild(child, object);
    } else {
      ReadComponent(child, object);
    }
  }
}

void Reader::ReadPlace(pugi::xml_node node, Object& object) {
  float number = 0;
  Vec2 point;
  if (ReadValue(node, "depth", number)) object.SetDepth(number);
  if (ReadValue(node, "rotation", number)) object.SetRotation(number);
  if (const pugi::xml_attribute scale = node.attribute("scale")) {
    // A space tells the two forms apart: "2" scales by (2, 2), "2 1" by (2, 1).
    if (std::strchr(scale.value(), ' ') ? ReadValue(node, "scale", point)
                                        : ReadValue(node, "scale", number)) {
      object.SetScale(std::strchr(scale.value(), ' ') ? point : Vec2{number, number});
    }
  }

  // An object whose base has a rectangle counts too, so that a lone "position" sets its anchored
  // position.
  const bool isUI = object.Rect() || node.attribute("size") || node.attribute("anchor") ||
                    node.attribute("anchors") || node.attribute("pivot") ||
                    node.attribute("stretch");
  if (!isUI) {
    if (ReadValue(node, "position", point)) object.SetPosition(point);
    return;
  }
  RectLayout& rect = object.MakeRect();
  if (ReadValue(node, "pivot", point)) rect.SetPivot(point);
  if (ReadValue(node, "anchor", point)) rect.SetAnchor(point);
  std::vector<float> edges;
  if (const pugi::xml_attribute four =
          node.attribute("anchors") ? node.attribute("anchors") : node.attribute("stretch")) {
    std::string list = four.value();
    // The list reader wants commas: "20 10 20 10" becomes "20,10,20,10".
    std::ranges::replace(list, ' ', ',');
    if (!FieldType<std::vector<float>>::FromText(edges, list) || edges.size() != 4) {
      Warn(node, "{}=\"{}\" needs four numbers", four.name(), four.value());
    } else if (node.attribute("anchors")) {
      rect.SetAnchors({edges[0], edges[1]}, {edges[2], edges[3]});
    } else {
      rect.Stretch(edges[0], edges[1], edges[2], edges[3]);
    }
  }
  // Size and position come last, so that they win over what `Stretch` has set.
  if (ReadValue(node, "size", point)) rect.SetSizeDelta(point);
  if (ReadValue(node, "position", point)) rect.SetAnchoredPosition(point);
}

void Reader::ReadComponent(pugi::xml_node node, Object& object) {
  const ComponentType* type = ComponentTypes().Find(node.name());
  if (!type) {
    Warn(node, "there is no component \"{}\"", node.name());
    return;
  }
  const auto& components = object.Components();
  // A component of this type that is already there, as from a base, is changed instead of doubled,
  // and fields that the element doesn't name keep their values. Two elements of one type therefore
  // fill the same component.
  const auto known = std::ranges::find_if(
      components, [type](const auto& component) { return &component->Type() == type; });
  Component& component = known != components.end() ? **known : *object.AddComponent(*type);
  ElementFields fields(*this, node, object);
  component.Fields(fields);
  fields.ReportUnused();
}

void Reader::ReadChild(pugi::xml_node node, Object& object) {
  Object* known = object.Child(std::string_view(node.attribute("name").value()));
  // If the lookup leads back to the object itself, the element is still a new child; otherwise its
  // settings would be applied to the parent.
  if (!known || known == &object) {
    object.Attach(ReadObject(node));
  } else if (node.attribute("remove").as_bool()) {
    // `Detach` hands over ownership, and as nobody takes it, the child is freed here.
    known->Detach();
  } else {
    Apply(node, *known);
  }
}

void Reader::Resolve(const PendingRef& pending) {
  std::string_view path = pending.path;
  Object* at = pending.from;
  // Each ".." climbs one level: "../../Other" ends at the grandparent with "Other" left, which is
  // then searched for below it. Climbing past the top gives null and ends in the warning.
  while (at && path.starts_with("..")) {
    at = at->Parent();
    path.remove_prefix(path.starts_with("../") ? 3 : 2);
  }
  if (at && !path.empty() && path != ".") {
    at = path.find('/') == std::string_view::npos ? at->Find(path) : at->Child(path);
  }
  pending.ops->referTo(pending.ref, at);
  // Asked afterwards, because the path may lead to an object that lacks the component the field
  // needs.
  if (!pending.ops->referredObject(pending.ref)) {
    Warn(pending.node, "\"{}\" doesn't lead to a matching object or component", pending.path);
  }
}

bool IsTemplateList(pugi::xml_node root) {
  return std::strcmp(root.name(), "templates") == 0;
}

}  // namespace

TemplateFile::TemplateFile(std::string path, std::string text)
    : _impl(new Impl{std::move(path), std::move(text), {}}) {
  const auto result = _impl->document.load_buffer(_impl->text.data(), _impl->text.size());
  if (result) return;
  const auto end =
      _impl->text.begin() + std::min<std::ptrdiff_t>(result.offset, std::ssize(_impl->text));
  LogError("{}:{}: {}", _impl->path, 1 + std::count(_impl->text.begin(), end, '\n'),
           result.description());
  // After an error pugixml keeps the part it has parsed. Without this, `Names` and `Read` would
  // offer half a file.
  _impl->document.reset();
}

// Defined here because `_impl` can be deleted only where `Impl` is complete.
TemplateFile::~TemplateFile() = default;

std::vector<std::string> TemplateFile::Names() const {
  std::vector<std::string> names;
  const pugi::xml_node root = _impl->document.document_element();
  if (!IsTemplateList(root)) return names;
  for (const pugi::xml_node node : root.children("object")) {
    names.emplace_back(node.attribute("name").value());
  }
  return names;
}

std::unique_ptr<Object> TemplateFile::Read(std::string_view name, const Finder& find) const {
  const pugi::xml_node root = _impl->document.document_element();
  Reader reader(*_impl, find);
  // An empty name asks for the whole file, which a list of templates can't give; a failed parse
  // has no root and gives null too.
  if (name.empty()) return root && !IsTemplateList(root) ? reader.Read(root) : nullptr;
  if (!IsTemplateList(root)) return nullptr;
  for (const pugi::xml_node node : root.children("object")) {
    // If two templates share a name, the first one is used.
    if (name == node.attribute("name").value()) return reader.Read(node);
  }
  return nullptr;
}
