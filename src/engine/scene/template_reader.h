#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Object;

// Object templates are hand-written XML:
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
// Any other element is a component, and its attributes are the component's fields. Records, and
// lists of them, are child elements named after the field. A field that refers to another object
// or component holds a path from the component's object: "Panel/Caption", "../Other", "." for
// the object itself; a plain name is searched for at any depth.
//
// Attributes of an object: name, active, tag, position, depth, scale, rotation. Any of the
// following makes it a user-interface element with a rectangle: size, anchor ("x y"), anchors
// ("minX minY maxX maxY"), pivot, stretch ("left bottom right top"). Its position is then
// relative to the anchors.
//
// `base` starts from another template: of this file, of one in the same folder ("common/Panel"),
// or by a path from the store's root. Components and children that the base already has, by type
// or name, are changed; others are added. remove="true" removes a child of the base.
//
// Errors are logged with file and line, and the rest is read.
class TemplateFile {
 public:
  // Finds a base by its path from the store's root.
  using Finder = std::function<const Object*(std::string_view path)>;

  TemplateFile(std::string path, std::string text);
  ~TemplateFile();

  // The named template, or with "" the whole file: a single `object`, or a `scene` whose
  // objects become the children of the returned one. Null if there is none.
  std::unique_ptr<Object> Read(std::string_view name, const Finder& find) const;
  std::vector<std::string> Names() const;

  struct Impl;

 private:
  std::unique_ptr<Impl> _impl;
};
