#pragma once

#include <string>
#include <vector>

#include "engine/drawable.h"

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

// `XMLSaver` to play with: buttons make shapes, save them and bring them back. A scene with a
// camera shows it when it holds "Prefabs/Tools/shapes/SaveAndLoad".
class SaveAndLoad : public Component {
 public:
  void Created() override;
  void Step(float) override;  // shapes come for as long as their button is held

  std::vector<ObjectSaver> GetObjectsToSave();  // and takes the shapes away
  void CreateObjectsFromList(const std::vector<ObjectSaver>& list);

  std::string fileNameXML = "SaveMe.xml";

 private:
  TypeHolder& Make(PrimitiveType type);
  void Load();

  std::vector<Ref<TypeHolder>> _objects;
};
