#pragma once

#include <string>
#include <vector>

#include "engine/drawing/drawable.h"

enum class PrimitiveType { Sphere, Capsule, Cylinder, Cube };
std::span<const EnumName> NamesOf(PrimitiveType);

// A simple shape, a world unit wide.
class TypeHolder : public Drawable {
 public:
  PrimitiveType type = PrimitiveType::Sphere;

  void Fields(FieldVisitor& field) override;
  void Draw(Painter& painter) override;
  Rect Bounds() const override;
};

// The saved form of a shape
struct ObjectSaver {
  std::string objectType;  // "" for a sphere
  Color color;
  Vec2 position;
  float depth = 0;
  std::string objectName;

  ObjectSaver() = default;
  explicit ObjectSaver(const TypeHolder& shape);
  PrimitiveType GetObjectType() const;
  void Fields(FieldVisitor& field);
};

// A demo of `XMLSaver`: buttons make shapes, save them and restore them. Works in any scene that
// has a camera.
class SaveAndLoad : public Component {
 public:
  void Step(float) override;

  std::vector<ObjectSaver> GetObjectsToSave();  // also destroys the shapes
  void CreateObjectsFromList(const std::vector<ObjectSaver>& list);

  std::string fileNameXML = "SaveMe.xml";
  // Positions of the buttons for three shapes, saving and loading
  Rect red{10, 10, 100, 30}, green{120, 10, 100, 30}, blue{230, 10, 100, 30};
  Rect resetXML{560, 10, 100, 30}, loadXML{670, 10, 100, 30};

  Ref<TypeHolder> go;  // the shape made last
  std::vector<Ref<TypeHolder>> objects;

 private:
  void Make(PrimitiveType type);
  void MakeSomewhere(PrimitiveType type);
  void Load();
};
