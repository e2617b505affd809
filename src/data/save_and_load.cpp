#include "data/save_and_load.h"

#include <array>

#include "data/savers.h"
#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/files/named_fields.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/debug_gui.h"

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

struct Point {
  float x, y, z;
};
Point RandomPointInSphere() {
  const auto part = [] { return GameRandom().Range(-1.0f, 1.0f); };
  for (;;) {
    const Point point{part(), part(), part()};
    if (std::hypot(point.x, point.y, point.z) <= 1) return point;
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
  FIELDS(objectType, color, position, depth, objectName);
}

// ---- Buttons

void SaveAndLoad::Step(float) {
  DebugGui& gui = TheDebugGui();
  if (gui.RepeatButton("Capsule", red)) MakeSomewhere(PrimitiveType::Capsule);
  if (gui.RepeatButton("Cube", green)) MakeSomewhere(PrimitiveType::Cube);
  if (gui.RepeatButton("Cylinder", blue)) MakeSomewhere(PrimitiveType::Cylinder);
  if (gui.Button("SAVE XML", resetXML)) {
    XMLSaver<std::vector<ObjectSaver>>::Save(GetObjectsToSave(), fileNameXML);
  }
  if (gui.Button("LOAD XML", loadXML)) Load();
}

void SaveAndLoad::Load() {
  if (const auto list = XMLSaver<std::vector<ObjectSaver>>::Load(fileNameXML)) {
    CreateObjectsFromList(*list);
  } else {
    LogInfo("No XML File Found");
  }
}

void SaveAndLoad::Make(PrimitiveType type) {
  go = Scenes().Add("Shape")->AddComponent<TypeHolder>();
  go->type = type;
  objects.push_back(go);
}

void SaveAndLoad::MakeSomewhere(PrimitiveType type) {
  constexpr float kRadius = 5;
  Make(type);
  const Point place = RandomPointInSphere();
  go->GetObject().SetName(fmt::format("{}{}", kNames[static_cast<int>(type)].name, go->Age()));
  go->GetObject().SetPosition(Vec2{place.x, place.y} * kRadius);
  go->GetObject().SetDepth(place.z * kRadius);
  go->SetTint({std::abs(RandomPointInSphere().x), std::abs(RandomPointInSphere().y),
               std::abs(RandomPointInSphere().z), 1});
}

std::vector<ObjectSaver> SaveAndLoad::GetObjectsToSave() {
  std::vector<ObjectSaver> list;
  for (const Ref<TypeHolder>& shape : objects) {
    if (!shape) continue;
    list.emplace_back(*shape);
    Scenes().Destroy(&shape->GetObject());
  }
  objects.clear();
  return list;
}

void SaveAndLoad::CreateObjectsFromList(const std::vector<ObjectSaver>& list) {
  for (const ObjectSaver& saved : list) {
    Make(saved.GetObjectType());
    go->GetObject().SetName(saved.objectName);
    go->GetObject().SetWorldPosition(saved.position);
    go->GetObject().SetDepth(saved.depth);
    go->SetTint(saved.color);
  }
}
