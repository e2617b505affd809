#include "engine/scene/object.h"

#include <algorithm>

#include "engine/basics/log.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"

namespace {

// Objects inside a mirrored one turn the other way.
float ThroughMirror(Vec2 scale, float degrees) {
  return scale.x * scale.y < 0 ? -degrees : degrees;
}

}  // namespace

Object::Object(std::string name) : _name(std::move(name)) {}
Object::~Object() = default;

// ---- Activity

void Object::SetActive(bool active) {
  if (_active == active) return;
  _active = active;
  RefreshActive();
}

void Object::RefreshActive() {
  const bool active = _live && _active && (!_parent || _parent->_activeInHierarchy);
  if (active == _activeInHierarchy) return;
  _activeInHierarchy = active;
  // These calls may add to both lists or change the tree. If a child has moved, start over:
  // objects that are up to date do nothing.
  for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->RefreshRunning();
  for (std::size_t i = 0; i < _children.size();) {
    Object* child = _children[i].get();
    child->RefreshActive();
    i = Child(i) == child ? i + 1 : 0;
  }
}

// ---- Tree

Object* Object::Child(std::size_t index) const {
  return index < _children.size() ? _children[index].get() : nullptr;
}

Object* Object::Child(std::string_view path) const {
  const Object* at = this;
  while (at && !path.empty()) {
    const auto slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    const auto found = std::ranges::find_if(
        at->_children, [name](const auto& child) { return child->_name == name; });
    at = found == at->_children.end() ? nullptr : found->get();
  }
  return const_cast<Object*>(at);
}

Object* Object::Find(std::string_view name) {
  if (_name == name) return this;
  for (const auto& child : _children) {
    if (Object* found = child->Find(name)) return found;
  }
  return nullptr;
}

Object* Object::Attach(std::unique_ptr<Object> child) {
  Object* attached = child.get();
  attached->_parent = this;
  _children.push_back(std::move(child));
  attached->MarkMoved();
  return attached;
}

std::unique_ptr<Object> Object::Detach() {
  auto& siblings = _parent->_children;
  const auto at =
      std::ranges::find_if(siblings, [this](const auto& child) { return child.get() == this; });
  std::unique_ptr<Object> self = std::move(*at);
  siblings.erase(at);
  _parent = nullptr;
  return self;
}

Object* Object::Add(std::string name) {
  if (_live) return Scenes().Add(std::move(name), this);
  return Attach(std::make_unique<Object>(std::move(name)));
}

bool Object::IsBelow(const Object* ancestor) const {
  for (const Object* at = this; at; at = at->_parent) {
    if (at == ancestor) return true;
  }
  return false;
}

void Object::SetParent(Object* parent, Keep keep) {
  if (!parent) parent = Scenes()._scene.get();
  if (parent == _parent || !_parent) return;
  if (parent->IsBelow(this)) {
    LogError("\"{}\" can't be put below itself, under \"{}\"", _name, parent->_name);
    return;
  }
  const Vec2 position = WorldPosition(), scale = WorldScale();
  const float rotation = WorldRotation();
  parent->Attach(Detach());
  if (keep == Keep::World) {
    const Vec2 outer = parent->WorldScale();
    SetScale({outer.x == 0 ? 0 : scale.x / outer.x, outer.y == 0 ? 0 : scale.y / outer.y});
    SetRotation(ThroughMirror(outer, rotation - parent->WorldRotation()));
    SetWorldPosition(position);
  }
  RefreshActive();
  Visit([](Object& object) {
    auto& components = object._components;
    for (std::size_t i = 0; i < components.size(); ++i) components[i]->ParentChanged();
  });
}

int Object::SiblingIndex() const {
  if (!_parent) return 0;
  const auto& siblings = _parent->_children;
  const auto at =
      std::ranges::find_if(siblings, [this](const auto& child) { return child.get() == this; });
  return static_cast<int>(at - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!_parent) return;
  auto& siblings = _parent->_children;
  const auto from = siblings.begin() + SiblingIndex();
  const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from < to) std::rotate(from, from + 1, to + 1);
  if (to < from) std::rotate(to, from, from + 1);
}

// ---- Components

Component* Object::AddComponent(const ComponentType& type) {
  Component* component = _components.emplace_back(type.create()).get();
  component->_object = this;
  component->_type = &type;
  if (_live) {
    component->_created = true;
    component->Created();
    component->RefreshRunning();
  }
  return component;
}

// ---- Messages

bool Object::Send(std::string_view message, Object* argument, Receiver receiver) {
  bool answered = false;
  for (std::size_t i = 0; i < _components.size(); ++i) {
    if (!_components[i]->_created) continue;  // an earlier handler may have destroyed this object
    for (const auto& handler : _components[i]->_handlers) {
      if (handler.name != message) continue;
      answered = true;
      const auto call = handler.call;  // the handler may add others, which moves the list
      call(argument);
      break;
    }
  }
  if (!answered && receiver == Receiver::Wanted) {
    LogWarning("nothing on \"{}\" handles the message \"{}\"", _name, message);
  }
  return answered;
}

bool Object::SendUp(std::string_view message, int levels, Object* argument, Receiver receiver) {
  Object* at = this;
  for (; at && levels > 0; --levels) at = at->Parent();
  if (at) return at->Send(message, argument, receiver);
  if (receiver == Receiver::Wanted) {
    LogWarning("the message \"{}\" from \"{}\" goes beyond the top of the scene", message, _name);
  }
  return false;
}

void Object::Broadcast(std::string_view message, Object* argument) {
  std::vector<Ref<Object>> objects;
  Visit([&objects](Object& object) { objects.emplace_back(&object); });
  for (const auto& object : objects) {
    if (object) object->Send(message, argument);
  }
}

// ---- Place

void Object::MarkMoved() {
  if (_moved) return;  // then all below is marked as well
  _moved = true;
  for (const auto& child : _children) child->MarkMoved();
}

Vec2 Object::Position() const {
  return _rect ? _rect->Place() : _position;
}

void Object::SetPosition(Vec2 position) {
  if (_rect) {
    // In this order, an object that is put where it was doesn't move by a rounding error.
    _rect->SetAnchoredPosition(position - (_rect->Place() - _rect->AnchoredPosition()));
  } else {
    _position = position;
    MarkMoved();
  }
}

void Object::SetRotation(float degrees) {
  _rotation = degrees;
  MarkMoved();
}

void Object::SetScale(Vec2 scale) {
  _scale = scale;
  MarkMoved();
}

const Matrix& Object::ToWorld() const {
  if (_moved) {
    const Matrix local = Matrix::From(Position(), _rotation, _scale);
    _toWorld = _parent ? _parent->ToWorld() * local : local;
    _moved = false;
  }
  return _toWorld;
}

Vec2 Object::WorldPosition() const {
  return ToWorld().Apply({});
}

void Object::SetWorldPosition(Vec2 position) {
  SetPosition(_parent ? _parent->ToWorld().Inverse().Apply(position) : position);
}

float Object::WorldDepth() const {
  float depth = 0;
  for (const Object* at = this; at; at = at->_parent) depth += at->_depth;
  return depth;
}

float Object::WorldRotation() const {
  if (!_parent) return _rotation;
  return _parent->WorldRotation() + ThroughMirror(_parent->WorldScale(), _rotation);
}

Vec2 Object::WorldScale() const {
  return _parent ? _parent->WorldScale() * _scale : _scale;
}

RectLayout& Object::MakeRect() {
  if (!_rect) {
    _rect.reset(new RectLayout(*this));
    _rect->SetAnchoredPosition(_position);
  }
  return *_rect;
}

// ---- Copies

namespace {

// Collects the addresses of a component's fields, for `FieldCopier`.
class FieldCollector final : public FieldVisitor {
 public:
  std::vector<const void*> values;

 private:
  void Field(std::string_view, void* value, const FieldOps&) override { values.push_back(value); }
};

struct CopiedRef {
  void* ref;
  const FieldOps* ops;
  Object* target;
};

// Copies the values, and lists the Refs among them, which still point to the original's parts.
class FieldCopier final : public FieldVisitor {
 public:
  FieldCopier(const std::vector<const void*>& from, std::vector<CopiedRef>& refs)
      : _from(from), _refs(refs) {}

 private:
  class RefFinder final : public FieldVisitor {
   public:
    explicit RefFinder(std::vector<CopiedRef>& refs) : _refs(refs) {}
    void Look(void* value, const FieldOps& ops) {
      if (ops.referredObject) {
        if (Object* target = ops.referredObject(value)) _refs.push_back({value, &ops, target});
      } else if (ops.visit) {
        ops.visit(value, *this);
      } else if (ops.at && (ops.entry->referTo || ops.entry->visit)) {
        for (std::size_t i = 0; i < ops.size(value); ++i) Look(ops.at(value, i), *ops.entry);
      }
    }

   private:
    void Field(std::string_view, void* value, const FieldOps& ops) override { Look(value, ops); }
    std::vector<CopiedRef>& _refs;
  };

  void Field(std::string_view, void* value, const FieldOps& ops) override {
    if (ops.copy) ops.copy(value, _from[_next]);
    ++_next;
    RefFinder(_refs).Look(value, ops);
  }

  const std::vector<const void*>& _from;
  std::vector<CopiedRef>& _refs;
  std::size_t _next = 0;
};

struct CopyJob {
  std::vector<std::pair<const Object*, Object*>> objects;  // originals and copies
  std::vector<CopiedRef> refs;
  FieldCollector source;
};

void CopyComponent(const Component& original, Component& copy, CopyJob& job) {
  job.source.values.clear();
  const_cast<Component&>(original).Fields(job.source);
  FieldCopier copier(job.source.values, job.refs);
  copy.Fields(copier);
  copy.SetEnabled(original.IsEnabled());
}

}  // namespace

std::unique_ptr<Object> CloneTree(const Object& original) {
  CopyJob job;
  const auto clone = [&job](const auto& self, const Object& from) -> std::unique_ptr<Object> {
    auto copy = std::make_unique<Object>(from._name);
    copy->_tag = from._tag;
    copy->_active = from._active;
    copy->_position = from._position;
    copy->_scale = from._scale;
    copy->_rotation = from._rotation;
    copy->_depth = from._depth;
    if (from._rect) {
      copy->_rect = std::make_unique<RectLayout>(*from._rect);
      copy->_rect->_object = copy.get();
    }
    job.objects.emplace_back(&from, copy.get());
    for (const auto& component : from._components) {
      CopyComponent(*component, *copy->AddComponent(component->Type()), job);
    }
    for (const auto& child : from._children) copy->Attach(self(self, *child));
    return copy;
  };
  std::unique_ptr<Object> copy = clone(clone, original);
  for (const CopiedRef& ref : job.refs) {
    const auto found =
        std::ranges::find(job.objects, ref.target, &std::pair<const Object*, Object*>::first);
    if (found != job.objects.end()) ref.ops->referTo(ref.ref, found->second);
  }
  return copy;
}
