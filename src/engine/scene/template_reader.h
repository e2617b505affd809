#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Object;

// Object templates are XML that people write:
//
//   <templates>
//     <object name="ButtonGreen" size="300 100">
//       <Image Sprite="art/ui/buttons/green" Mode="Sliced"/>
//       <Button/>
//       <object name="Label" stretch="20 10 20 10">
//         <Label Size="44"/>
//       </object>
//     </object>
//     <object name="ButtonYes" base="ButtonGreen" position="-170 -150">
//       <object name="Label"><LocalizedText TextId="yes"/></object>
//     </object>
//   </templates>
//
// An element that is not an `object` is a component, its attributes are the component's fields; a
// field that is a list of records is written as child elements of the field's name. A field that
// points to another object or component holds a path from the component's object: "Panel/Caption",
// "../Other", "." for the object itself; a plain name is looked for in depth.
//
// Attributes of an object: name, active, tag, layer, position, depth, scale, rotation. Those of the
// user interface have a rectangle as soon as one of these is written: size, anchor ("x y"), anchors
// ("minX minY maxX maxY"), pivot, stretch ("left bottom right top"); their position counts from the
// anchors.
//
// `base` starts from another template: one of the same file, of a file beside it ("common/Panel"),
// or a path from the store's root. What the base has already, by component type or by child's name,
// is changed; the rest is added. remove="true" takes a child of the base away.
//
// What is wrong is logged with file and line, and the rest is read.
class TemplateFile {
 public:
  // Finds a base by its path from the store's root.
  using Finder = std::function<const Object*(std::string_view path)>;

  TemplateFile(std::string path, std::string text);
  ~TemplateFile();

  // The named template, or with "" the whole file: a single `object`, or a `scene` whose objects
  // become the children of the returned one. Null when it holds no such thing.
  std::unique_ptr<Object> Read(std::string_view name, const Finder& find) const;
  std::vector<std::string> Names() const;

  struct Impl;

 private:
  std::unique_ptr<Impl> _impl;
};
