#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/math.h"
#include "engine/basics/ref.h"
#include "engine/scene/component.h"

struct RectLayout;

// A named thing in a scene: a place in the tree, a place in the world, and components that give it
// looks and behaviour. Parents own their children; keep a Ref to what you don't own.
class Object final : public Referable {
 public:
  explicit Object(std::string name = "Object");
  ~Object();

  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  const std::string& Tag() const { return _tag; }
  void SetTag(std::string tag) { _tag = std::move(tag); }

  // Whether this object is switched on, and whether all its ancestors are too.
  bool IsActive() const { return _active; }
  bool IsActiveInHierarchy() const { return _activeInHierarchy; }
  void SetActive(bool active);

  // ---- Tree
  Object* Parent() const { return _parent && !_parent->_holdsRoots ? _parent : nullptr; }
  const std::vector<std::unique_ptr<Object>>& Children() const { return _children; }
  std::size_t ChildCount() const { return _children.size(); }
  Object* Child(std::size_t index) const;      // null past the end
  Object* Child(std::string_view path) const;  // "Panel/Caption", from child to child
  Object* Find(std::string_view name);         // at any depth, starting with this object
  Object* Add(std::string name);               // a new child
  bool IsBelow(const Object* ancestor) const;  // also true for the ancestor itself
  enum class Keep { Local, World };
  void SetParent(Object* parent, Keep keep = Keep::Local);  // null: a root of the scene
  // For trees that aren't in a scene yet.
  Object* Attach(std::unique_ptr<Object> child);
  std::unique_ptr<Object> Detach();  // from its parent
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // clamped to the range
  void MoveToFront() { SetSiblingIndex(1 << 30); }
  void MoveToBack() { SetSiblingIndex(0); }

  // ---- Components
  template <class T>
  T* AddComponent() {
    return static_cast<T*>(AddComponent(ComponentTypeTable::TypeOf<T>()));
  }
  Component* AddComponent(const ComponentType& type);
  template <class T>
  T* Get() const {
    for (const auto& component : _components) {
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  T* GetInChildren(bool alsoInactive = true) const {  // this object first
    if (!alsoInactive && !_activeInHierarchy) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const auto& child : _children) {
      if (T* found = child->GetInChildren<T>(alsoInactive)) return found;
    }
    return nullptr;
  }
  template <class T>
  T* GetInParents() const {  // this object first
    for (const Object* at = this; at; at = at->_parent) {
      if (T* found = at->Get<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllInChildren(bool alsoInactive = true) const {
    std::vector<T*> found;
    Visit([&](Object& object) {
      if (!alsoInactive && !object._activeInHierarchy) return;
      for (const auto& component : object._components) {
        if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
      }
    });
    return found;
  }
  const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
  template <class F>
  void Visit(F&& visit) const {  // this object and all below it, in drawing order
    visit(const_cast<Object&>(*this));
    for (const auto& child : _children) child->Visit(visit);
  }

  // ---- Messages: each component handles those that it registered with `On`.
  enum class Receiver { Wanted, Optional };  // Wanted: logs a message that nobody handles
  bool Send(std::string_view message, Object* argument = nullptr,
            Receiver receiver = Receiver::Optional);
  bool SendUp(std::string_view message, int levels, Object* argument = nullptr,
              Receiver receiver = Receiver::Optional);  // to the ancestor that many levels up
  void Broadcast(std::string_view message, Object* argument = nullptr);  // to the whole subtree

  // ---- Place. Local values are relative to the parent. Depth orders drawables of the same
  // sorting layer and order: larger is further away.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  float Depth() const { return _depth; }
  void SetDepth(float depth) { _depth = depth; }
  float Rotation() const { return _rotation; }  // degrees, counter-clockwise
  void SetRotation(float degrees);
  Vec2 Scale() const { return _scale; }
  void SetScale(Vec2 scale);
  void SetScale(float scale) { SetScale({scale, scale}); }
  Vec2 WorldPosition() const;
  void SetWorldPosition(Vec2 position);
  const Matrix& ToWorld() const;  // from this object's own space
  float WorldDepth() const;

  // The rectangle of a user-interface element; null for all other objects.
  RectLayout* Rect() const { return _rect.get(); }
  RectLayout& MakeRect();

 private:
  friend class SceneTree;
  friend class Component;
  friend struct RectLayout;
  friend std::unique_ptr<Object> CloneTree(const Object& original);

  void MarkMoved();
  void RefreshActive();
  float WorldRotation() const;
  Vec2 WorldScale() const;

  std::string _name, _tag;
  Object* _parent = nullptr;
  std::vector<std::unique_ptr<Object>> _children;
  std::vector<std::unique_ptr<Component>> _components;
  std::unique_ptr<RectLayout> _rect;
  Vec2 _position, _scale{1, 1};
  float _rotation = 0, _depth = 0;
  bool _active = true;
  bool _activeInHierarchy = false;  // false for objects in no scene
  bool _live = false;               // in a scene; templates kept in store are not
  bool _destroying = false;
  bool _holdsRoots = false;    // the hidden object whose children are a scene's roots
  mutable bool _moved = true;  // the cached world matrix is outdated
  mutable Matrix _toWorld;
};

// A copy of the object and all below it, not in any scene yet. Refs between copied objects point
// to the copies.
std::unique_ptr<Object> CloneTree(const Object& original);

template <class T>
T* ReferredOn(Object* object) {
  if constexpr (std::is_same_v<T, Object>) {
    return object;
  } else {
    return object ? object->Get<T>() : nullptr;
  }
}
template <class T>
Object* ObjectOf(T* target) {
  if constexpr (std::is_same_v<T, Object>) {
    return target;
  } else {
    return target ? &target->GetObject() : nullptr;
  }
}

template <class T>
T* Component::Get() const {
  return _object->Get<T>();
}
template <class T>
Ref<T> Component::Find(std::string_view name) const {
  Object* object = FindObject(name);
  T* found = object ? object->GetInChildren<T>() : nullptr;
  if (object && !found) WarnOfBarePart(name);
  return found;
}
