#include "engine/scene/component.h"

#include <algorithm>

#include "engine/basics/log.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"

const std::string& Component::Name() const {
  return _object->Name();
}
bool Component::IsActive() const {
  return _object->IsActive();
}
void Component::SetActive(bool active) {
  _object->SetActive(active);
}

void Component::SetEnabled(bool enabled) {
  _enabled = enabled;
  RefreshRunning();
}

void Component::RefreshRunning() {
  const bool running = _created && _enabled && _object->IsActiveInHierarchy();
  if (_hasRoutines && !_object->IsActiveInHierarchy()) StopRoutines();
  if (running == _running) return;
  _running = running;
  if (running) {
    Scenes().Enlist(*this);
    Enabled();
  } else {
    Disabled();
  }
}

// Calls `Destroyed` only after `Created`, and only once.
void Component::End() {
  if (!std::exchange(_created, false)) return;
  RefreshRunning();
  Destroyed();
}

Object* Component::FindObject(std::string_view name) const {
  Object* found =
      name.find('/') == std::string_view::npos ? _object->Find(name) : _object->Child(name);
  if (!found) LogWarning("\"{}\" has no part called \"{}\"", Name(), name);
  return found;
}

void Component::WarnOfBarePart(std::string_view name) const {
  LogWarning("the part \"{}\" of \"{}\" doesn't have the expected component", name, Name());
}

Ref<Object> Component::Find(std::string_view name) const {
  return FindObject(name);
}

void Component::On(std::string_view name, std::function<void(Object*)> handler) {
  const auto same = std::ranges::find(_handlers, name, &MessageHandler::name);
  if (same != _handlers.end()) {
    same->call = std::move(handler);
  } else {
    _handlers.push_back({std::string(name), std::move(handler)});
  }
}

void Component::On(std::string_view name, std::function<void()> handler) {
  On(name, std::function<void(Object*)>([call = std::move(handler)](Object*) { call(); }));
}

RoutineHandle Component::Run(Routine routine) {
  if (!_object->IsActiveInHierarchy()) {
    LogWarning("\"{}\" is not active, so a routine of its {} was not started", Name(), _type->name);
    return {};
  }
  _hasRoutines = true;
  return GameClock().Run(std::move(routine), this);
}

DelayedCall Component::After(float seconds, std::function<void()> call) {
  return GameClock().After(seconds, std::move(call), this);
}

void Component::StopRoutines() {
  _hasRoutines = false;
  GameClock().StopRoutines(this);
}

// ---- The table of types

void ComponentTypeTable::Register(const ComponentType& type) {
  const auto at = std::ranges::lower_bound(_types, type.name, {}, [](const ComponentType* known) {
    return std::string_view(known->name);
  });
  if (at == _types.end() || (*at)->name != type.name) _types.insert(at, &type);
}

const ComponentType* ComponentTypeTable::Find(std::string_view name) const {
  const auto at = std::ranges::lower_bound(
      _types, name, {}, [](const ComponentType* known) { return std::string_view(known->name); });
  return at != _types.end() && (*at)->name == name ? *at : nullptr;
}

ComponentTypeTable& ComponentTypes() {
  static ComponentTypeTable table;
  return table;
}
