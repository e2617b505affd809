#include "data/save_and_load.h"

#include <array>

#include "data/savers.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/scene_tree.h"
#include "engine/ui/controls.h"
#include "engine/ui/pointer.h"

namespace {

constexpr EnumName kNames[] = {{"Sphere", 0}, {"Capsule", 1}, {"Cylinder", 2}, {"Cube", 3}};

// An outline is an ellipse whose quarters are moved apart.
struct Outline {
  Vec2 ellipse, apart;
};
constexpr Outline kOutlines[] = {{{0.5f, 0.5f}, {0, 0}},
                                 {{0.5f, 0.5f}, {0, 0.5f}},
                                 {{0.5f, 0.15f}, {0, 0.85f}},
                                 {{0, 0}, {0.5f, 0.5f}}};

Vec2 PointInCircle(float radius) {
  for (;;) {
    const Vec2 point{GameRandom().Range(-1.0f, 1.0f), GameRandom().Range(-1.0f, 1.0f)};
    if (point.Length() <= 1) return point * radius;
  }
}

}  // namespace

std::span<const EnumName> NamesOf(PrimitiveType) {
  return kNames;
}

// ---- Shapes

void TypeHolder::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  field("type", type);
}

void TypeHolder::Draw(Painter& painter) {
  constexpr int kPoints = 32;
  const Outline& outline = kOutlines[static_cast<int>(type)];
  std::array<Vertex, kPoints> points;
  std::array<int, (kPoints - 2) * 3> triangles;
  for (int i = 0; i < kPoints; ++i) {
    const float angle = (static_cast<float>(i) + 0.5f) * 2 * kPi / kPoints;
    const Vec2 way{std::cos(angle), std::sin(angle)};
    const Vec2 quarter{std::copysign(1.0f, way.x), std::copysign(1.0f, way.y)};
    const Vec2 place = way * outline.ellipse + quarter * outline.apart;
    points[static_cast<std::size_t>(i)] = {GetObject().ToWorld().Apply(place), Tint(), {}};
  }
  for (int i = 0; i < kPoints - 2; ++i) {
    const auto at = static_cast<std::size_t>(i) * 3;
    triangles[at] = 0;
    triangles[at + 1] = i + 1;
    triangles[at + 2] = i + 2;
  }
  painter.Triangles(nullptr, points, triangles);
}

Rect TypeHolder::Bounds() const {
  return BoundsOf({-0.5f, -1, 1, 2}, GetObject().ToWorld());
}

ObjectSaver::ObjectSaver(const TypeHolder& shape)
    : color(shape.Tint()),
      position(shape.GetObject().WorldPosition()),
      depth(shape.GetObject().Depth()),
      objectName(shape.Name()) {
  if (shape.type != PrimitiveType::Sphere) objectType = kNames[static_cast<int>(shape.type)].name;
}

PrimitiveType ObjectSaver::GetObjectType() const {
  const EnumName* known = FindEnumName(kNames, objectType);
  return known ? static_cast<PrimitiveType>(known->value) : PrimitiveType::Sphere;
}

void ObjectSaver::Fields(FieldVisitor& field) {
  field("objectType", objectType);
  field("color", color);
  field("position", position);
  field("depth", depth);
  field("objectName", objectName);
}

// ---- Buttons

void SaveAndLoad::Created() {
  Find<Button>("SaveXml")->OnClick(
      [this] { XMLSaver<std::vector<ObjectSaver>>::Save(GetObjectsToSave(), fileNameXML); });
  Find<Button>("LoadXml")->OnClick([this] { Load(); });
}

void SaveAndLoad::Load() {
  if (const auto list = XMLSaver<std::vector<ObjectSaver>>::Load(fileNameXML)) {
    CreateObjectsFromList(*list);
  } else {
    LogInfo("No XML File Found");
  }
}

void SaveAndLoad::Step(float) {
  const Object* touched =
      GameInput().Held() ? FindUnderPointer(GameInput().Position()).object : nullptr;
  for (const EnumName& kind : kNames) {
    const Object* button = GetObject().Child(kind.name);
    if (!touched || !button || !touched->IsBelow(button)) continue;
    TypeHolder& shape = Make(static_cast<PrimitiveType>(kind.value));
    shape.GetObject().SetName(fmt::format("{}{}", kind.name, _objects.size()));
    shape.GetObject().SetPosition(PointInCircle(5));
    const auto part = [] { return std::abs(PointInCircle(1).x); };
    shape.SetTint({part(), part(), part(), 1});
  }
}

TypeHolder& SaveAndLoad::Make(PrimitiveType type) {
  auto* shape = Scenes().Add("Shape")->AddComponent<TypeHolder>();
  shape->type = type;
  _objects.push_back(shape);
  return *shape;
}

std::vector<ObjectSaver> SaveAndLoad::GetObjectsToSave() {
  std::vector<ObjectSaver> list;
  for (const Ref<TypeHolder>& shape : _objects) {
    if (!shape) continue;
    list.emplace_back(*shape);
    Scenes().Destroy(&shape->GetObject());
  }
  _objects.clear();
  return list;
}

void SaveAndLoad::CreateObjectsFromList(const std::vector<ObjectSaver>& list) {
  for (const ObjectSaver& saved : list) {
    TypeHolder& shape = Make(saved.GetObjectType());
    shape.GetObject().SetName(saved.objectName);
    shape.GetObject().SetWorldPosition(saved.position);
    shape.GetObject().SetDepth(saved.depth);
    shape.SetTint(saved.color);
  }
}
