#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/basics/ref.h"
#include "engine/files/fields.h"
#include "engine/time/clock.h"

class Component;
class Object;
struct PointerEvent;

// A kind of component: its name in templates, how to create one, and which calls it overrides.
// Only components that override a step cost anything per frame.
struct ComponentType {
  std::string name;
  std::unique_ptr<Component> (*create)() = nullptr;
  bool steps = false, fixedSteps = false, lateSteps = false;
  // Pointer events go to the nearest object at or above the touched one that handles them.
  bool answersPointer = false, answersDrag = false, answersScroll = false;
};

// A piece of behaviour on a scene object. Override what you need; the order of the calls is:
// Created, inside the call that adds the component, once the rest of its template is built;
// Enabled; Started, once, before its first frame step and only while active; the steps of each
// frame; Disabled; Destroyed.
class Component : public Referable {
 public:
  Component() = default;
  virtual ~Component() = default;

  virtual void Created() {}
  virtual void Enabled() {}
  virtual void Started() {}
  virtual void Step(float /*seconds*/) {}
  virtual void FixedStep() {}  // every 0.02 s of game time
  virtual void LateStep(float /*seconds*/) {}
  virtual void Disabled() {}
  virtual void Destroyed() {}
  virtual void ParentChanged() {}  // of its object or an ancestor
  virtual void FocusChanged(bool /*focused*/) {}
  virtual void Quitting() {}

  // The fields that templates may set and that copies take over.
  virtual void Fields(FieldVisitor&) {}

  virtual void PointerEnter(const PointerEvent&) {}
  virtual void PointerExit(const PointerEvent&) {}
  virtual void PointerDown(const PointerEvent&) {}
  virtual void PointerUp(const PointerEvent&) {}  // sent to the object that got PointerDown
  virtual void PointerClick(const PointerEvent&) {}
  virtual void BeginDrag(const PointerEvent&) {}
  virtual void Drag(const PointerEvent&) {}
  virtual void EndDrag(const PointerEvent&) {}
  virtual void Scroll(const PointerEvent&) {}

  Object& GetObject() const { return *_object; }
  const ComponentType& Type() const { return *_type; }
  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  // Enabled, and its object active in the hierarchy.
  bool IsRunning() const { return _running; }

  // Shorthands for the object that the component sits on.
  const std::string& Name() const;
  bool IsActive() const;
  void SetActive(bool active);
  template <class T>
  T* Get() const;
  // The first T at or below the named object. "A/B" is a path of children; a plain name is
  // searched for at any depth. If there is none, logs a warning with this object's name.
  template <class T>
  Ref<T> Find(std::string_view name) const;
  Ref<Object> Find(std::string_view name) const;

  // Handles the message `name` when it is sent to this component's object. A later handler for
  // the same message replaces the earlier one.
  void On(std::string_view name, std::function<void()> handler);
  void On(std::string_view name, std::function<void(Object* argument)> handler);

  // A routine ends with this component, and when its object becomes inactive. A delayed call ends
  // with the component only.
  RoutineHandle Run(Routine routine);
  DelayedCall After(float seconds, std::function<void()> call);
  void StopRoutines();

 private:
  friend class Object;
  friend class SceneTree;
  struct MessageHandler {
    std::string name;
    std::function<void(Object*)> call;
  };

  Object* FindObject(std::string_view name) const;
  void WarnOfBarePart(std::string_view name) const;
  void RefreshRunning();
  void End();

  Object* _object = nullptr;
  const ComponentType* _type = nullptr;
  std::vector<MessageHandler> _handlers;
  bool _enabled = true;
  bool _running = false;
  bool _created = false;
  bool _started = false;
  bool _hasRoutines = false;
  unsigned char _listed = 0;  // the scene tree's lists of steps that hold this component
};

// The kinds of component that templates may name. Each folder adds its own at start-up:
// `ComponentTypes().Add<Image>("Image")`.
class ComponentTypeTable {
 public:
  template <class T>
  void Add(std::string_view name) {
    TypeOf<T>().name = name;
    Register(TypeOf<T>());
  }
  const ComponentType* Find(std::string_view name) const;  // null if it wasn't added

  // A component made only by code needs no name.
  template <class T>
  static ComponentType& TypeOf() {
    static ComponentType type = Describe<T>();
    return type;
  }

 private:
  template <class T>
  static ComponentType Describe() {
    ComponentType type;
    type.create = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    // A member that T inherits unchanged still has Component as its class.
    type.steps = !std::is_same_v<decltype(&T::Step), void (Component::*)(float)>;
    type.fixedSteps = !std::is_same_v<decltype(&T::FixedStep), void (Component::*)()>;
    type.lateSteps = !std::is_same_v<decltype(&T::LateStep), void (Component::*)(float)>;
    using Pointer = void (Component::*)(const PointerEvent&);
    type.answersPointer = !std::is_same_v<decltype(&T::PointerDown), Pointer> ||
                          !std::is_same_v<decltype(&T::PointerUp), Pointer> ||
                          !std::is_same_v<decltype(&T::PointerClick), Pointer>;
    type.answersDrag = !std::is_same_v<decltype(&T::BeginDrag), Pointer> ||
                       !std::is_same_v<decltype(&T::Drag), Pointer>;
    type.answersScroll = !std::is_same_v<decltype(&T::Scroll), Pointer>;
    return type;
  }
  void Register(const ComponentType& type);

  std::vector<const ComponentType*> _types;  // sorted by name
};

ComponentTypeTable& ComponentTypes();
