/*
 * Keeps live objects under two roots: `_scene`, which a scene change empties, and `_kept`, which
 * it leaves alone. Objects enter through `Attach` and `Adopt`, which wakes their components;
 * `Enlist` queues these for `Start` and later puts them on the step lists that `Advance` runs.
 * Removal has two stages: requests wait for `EndFrame`, and what is destroyed lies in a graveyard
 * until `EmptyGraveyard` frees it. Callbacks may add or destroy objects, so the queues and step
 * lists hold Refs, which are tested before use.
 */
#include "engine/scene/scene_tree.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/basics/log.h"
#include "engine/files/resources.h"

// Never destroyed: losing the display exits the program in mid-frame, when things that the
// objects use at their end no longer exist.
SceneTree& Scenes() {
  static auto& tree = *new SceneTree;
  return tree;
}

SceneTree::SceneTree() {
  MakeRoots();
}
SceneTree::~SceneTree() = default;

void SceneTree::MakeRoots() {
  for (auto* root : {&_scene, &_kept}) {
    *root = std::make_unique<Object>("");
    (*root)->_holdsRoots = (*root)->_live = (*root)->_activeInHierarchy = true;
  }
}

// ---- Coming to life

Object* SceneTree::Add(std::string name, Object* parent) {
  return Place(std::make_unique<Object>(std::move(name)), parent);
}

Object* SceneTree::Make(std::string_view templatePath, Object* parent) {
  const Object* original = Resources().Template(templatePath);
  return original ? Copy(*original, parent) : nullptr;
}

Object* SceneTree::Copy(const Object& original, Object* parent) {
  std::unique_ptr<Object> copy = CloneTree(original);
  copy->SetName(original.Name() + "(Clone)");
  return Place(std::move(copy), parent);
}

Object* SceneTree::Place(std::unique_ptr<Object> object, Object* parent) {
  Object* placed = (parent ? parent : _scene.get())->Attach(std::move(object));
  // Under a parent that isn't live, such as a part of a template, the object stays dormant and no
  // `Created` is called.
  if (placed->_parent->_live) Adopt({placed});
  return placed;
}

// Works in passes, so that callbacks find the whole group ready: all parts are live before the
// first `Created`, and the `Created` calls are over before the first `RefreshRunning` below. The
// components are collected up front, so one that `Created` adds isn't in this list.
void SceneTree::Adopt(const std::vector<Ref<Object>>& objects) {
  std::vector<Ref<Component>> components;
  for (const Ref<Object>& object : objects) {
    object->Visit([&components](Object& part) {
      part._live = true;
      for (const auto& component : part._components) components.emplace_back(component.get());
    });
    object->RefreshActive();
  }
  for (const Ref<Component>& component : components) {
    if (!component) continue;
    component->_created = true;
    component->Created();
  }
  for (const Ref<Component>& component : components) {
    if (component) component->RefreshRunning();
  }
}

// Queues a new component for `Start`, which calls this again with `_started` set; then the
// component goes on the lists its type asks for.
void SceneTree::Enlist(Component& component) {
  if (!component._started) {
    _toStart.emplace_back(&component);
    return;
  }
  const ComponentType& type = component.Type();
  const auto add = [&component](StepList& list, bool wanted) {
    // The mark keeps it from being stepped twice. With steps and late steps, `_listed` becomes 1 |
    // 4 = 5.
    if (!wanted || (component._listed & list.mark)) return;
    component._listed |= list.mark;
    list.components.emplace_back(&component);
  };
  add(_steps, type.steps);
  add(_fixedSteps, type.fixedSteps);
  add(_lateSteps, type.lateSteps);
}

// ---- The frame

void SceneTree::Start() {
  // `Started` may add components, which are started in the same frame.
  for (std::size_t i = 0; i < _toStart.size(); ++i) {
    const Ref<Component> component = _toStart[i];
    // One that isn't running now leaves the queue with the rest, and has to be enlisted again to
    // start.
    if (!component || component->_started || !component->_running) continue;
    // Set before `Enlist`, which would otherwise queue the component again instead of listing it.
    component->_started = true;
    Enlist(*component);
    component->Started();
  }
  _toStart.clear();
}

// The count is taken first, so a component listed by a step waits for the next run. Entries are
// removed after the loop, since a removal in between would shift the others and make it skip one.
template <class F>
void SceneTree::Run(StepList& list, F&& step) {
  auto& components = list.components;
  const std::size_t count = components.size();
  bool someLeft = false;
  for (std::size_t i = 0; i < count; ++i) {
    Component* component = components[i].Get();
    if (component && component->_running) {
      step(*component);
    } else {
      someLeft = true;
    }
  }
  if (!someLeft) return;
  std::erase_if(components, [&list](const Ref<Component>& component) {
    if (component && component->_running) return false;
    // Clearing the mark lets `Enlist` add the component again, at the end of the list, when it
    // resumes.
    if (component) component->_listed &= static_cast<unsigned char>(~list.mark);
    return true;
  });
}

void SceneTree::Advance() {
  constexpr double kFixedStep = 0.02;
  const float seconds = GameClock().Delta();
  Start();
  // Time is saved up and spent in pieces of 0.02 s: from 0.05 s, two fixed steps run and about
  // 0.01 s waits for the next frame. The tolerance lets a step run when rounding leaves the sum
  // just short, so the remainder can fall slightly below zero.
  _fixedTime += static_cast<double>(seconds);
  for (; _fixedTime >= kFixedStep - kTimeTolerance; _fixedTime -= kFixedStep) {
    Run(_fixedSteps, [](Component& component) { component.FixedStep(); });
  }
  Run(_steps, [seconds](Component& component) { component.Step(seconds); });
  GameClock().AdvanceTimed();
  Start();  // nothing is drawn before it has started
  Run(_lateSteps, [seconds](Component& component) { component.LateStep(seconds); });
}

void SceneTree::EndFrame() {
  DestroyDoomed();
  if (_load && !Resources().IsLoading()) _load->progress = 0.9f;
  // `Load` enters at this frame's end even while resources are loading. `LoadAsync` waits until
  // progress has left 0, which the line above sees to once loading is over.
  if (_load && _load->allowEntry && (_loadAtOnce || _load->progress > 0)) ChangeScene();
  EmptyGraveyard();
}

void SceneTree::EmptyGraveyard() {
  GameClock().DropEnded();  // before the components that own these routines
  _graveyard.clear();
  _componentGraveyard.clear();
}

// Frees each object before destroying the next, whose last messages it must not receive.
void SceneTree::DestroyChildrenOf(Object& root) {
  for (EmptyGraveyard(); !root._children.empty(); EmptyGraveyard()) {
    DestroyNow(root._children.back().get());
  }
}

void SceneTree::FocusChanged(bool focused) {
  _inFrontSince = focused ? GameClock().UnscaledTime() : std::numeric_limits<double>::infinity();
  for (const Ref<Component>& component : AllComponents()) {
    if (component && component->_running) component->FocusChanged(focused);
  }
}

void SceneTree::Quit() {
  for (const Ref<Component>& component : AllComponents()) {
    if (component) component->Quitting();
  }
}

std::vector<Ref<Component>> SceneTree::AllComponents() const {
  std::vector<Ref<Component>> all;
  for (const Object* root : {_kept.get(), _scene.get()}) {
    root->Visit([&all](Object& object) {
      for (const auto& component : object._components) all.emplace_back(component.get());
    });
  }
  return all;
}

// ---- Destruction

void SceneTree::Destroy(Object* object, float delay) {
  if (!object || object->_destroying) return;
  if (delay > 0) {
    // The object isn't marked until the delay is over, so it can still be destroyed sooner; the
    // Ref is then null and the call does nothing. The delay follows scaled time.
    GameClock().After(delay, [target = Ref<Object>(object)] { Scenes().Destroy(target.Get()); });
    return;
  }
  object->_destroying = true;
  _doomed.emplace_back(object);
}

void SceneTree::Destroy(Component* component) {
  if (component) _doomedComponents.emplace_back(component);
}

void SceneTree::DestroyDoomed() {
  // Destroying an object may request the destruction of others.
  for (std::size_t i = 0; i < _doomed.size(); ++i) DestroyNow(Ref<Object>(_doomed[i]).Get());
  _doomed.clear();
  for (std::size_t i = 0; i < _doomedComponents.size(); ++i) {
    Component* component = _doomedComponents[i].Get();
    if (!component) continue;
    // `End` comes while the component still belongs to its object. Its place among the siblings is
    // looked up afterwards, since `End` may have changed the list.
    component->End();
    auto& siblings = component->GetObject()._components;
    const auto at = std::ranges::find_if(
        siblings, [component](const auto& sibling) { return sibling.get() == component; });
    _componentGraveyard.push_back(std::move(*at));
    siblings.erase(at);
    _componentGraveyard.back()->DropRefs();
  }
  _doomedComponents.clear();
}

void SceneTree::DestroyNow(Object* object) {
  if (!object || !object->_parent) return;  // without a parent it is destroyed already
  object->_destroying = true;
  Bury(object->Detach());
}

void SceneTree::Bury(std::unique_ptr<Object> object) {
  // Refers to the object, not to its slot in `_graveyard`, which may move when an `End` destroys
  // more objects.
  Object& buried = *_graveyard.emplace_back(std::move(object));
  buried._live = false;
  buried.RefreshActive();
  std::vector<Component*> components;
  buried.Visit([&components](Object& part) {
    for (const auto& component : part._components) components.push_back(component.get());
  });
  for (Component* component : components) {
    // An earlier component may have moved this one's object elsewhere.
    if (component->GetObject().IsBelow(&buried)) component->End();
  }
  // Comes after the last `End`, which could still use Refs to its neighbours. Objects moved out of
  // the buried tree meanwhile are not visited and keep theirs.
  buried.Visit([](Object& part) {
    part._live = false;
    for (const auto& component : part._components) component->DropRefs();
    part.DropRefs();
  });
}

void SceneTree::KeepAcrossScenes(Object* object) {
  if (object) object->SetParent(_kept.get(), Object::Keep::World);
}

// ---- Search

Object* SceneTree::Find(std::string_view nameOrPath) const {
  const bool isPath = nameOrPath.starts_with('/');
  if (isPath) nameOrPath.remove_prefix(1);
  for (Object* root : {_scene.get(), _kept.get()}) {
    Object* found = isPath ? root->Child(nameOrPath) : root->Find(nameOrPath);
    if (found) return found;
  }
  return nullptr;
}

Object* SceneTree::FindByTag(std::string_view tag) const {
  Object* found = nullptr;
  for (const Object* root : {_scene.get(), _kept.get()}) {
    root->Visit([&](Object& object) {
      // `Visit` goes on after a match, so the test of `found` keeps the first one.
      if (!found && object._activeInHierarchy && object._tag == tag) found = &object;
    });
  }
  return found;
}

std::vector<Object*> SceneTree::Roots() const {
  std::vector<Object*> roots;
  for (const Object* root : {_scene.get(), _kept.get()}) {
    for (const auto& object : root->Children()) roots.push_back(object.get());
  }
  return roots;
}

// ---- Scenes

void SceneTree::Load(std::string_view scene) {
  _load = std::make_shared<SceneLoad>(SceneLoad{.scene = std::string(scene)});
  _loadAtOnce = true;
  // Loading pictures takes longest: with them and the template loaded, the change is quick.
  if (const Object* original = Resources().Template("Scenes/" + _load->scene)) {
    Resources().LoadAhead(*original);
  }
}

std::shared_ptr<SceneLoad> SceneTree::LoadAsync(std::string_view scene) {
  Load(scene);
  _loadAtOnce = false;
  return _load;
}

void SceneTree::ChangeScene() {
  // Taken out first, so that a `Load` called by a component during the change is kept for a later
  // `EndFrame`.
  const std::shared_ptr<SceneLoad> load = std::exchange(_load, nullptr);
  DestroyChildrenOf(*_scene);
  Resources().SetReadsUnwanted(true);
  // Set before the objects are built, so that `Created` sees the new scene's name.
  _name = load->scene;
  LoadObjects(load->scene, nullptr);
  load->progress = 1;
  load->done = true;
}

void SceneTree::LoadObjects(std::string_view scene, Object* parent) {
  const std::unique_ptr<Object> read = Resources().TakeTemplate("Scenes/" + std::string(scene));
  if (!read) return;
  std::vector<Ref<Object>> roots;
  // Add all to the scene before calling the first `Created`, so that they find each other.
  while (!read->_children.empty()) {
    Object& first = *read->_children.front();
    roots.emplace_back((parent ? parent : _scene.get())->Attach(first.Detach()));
  }
  // This skips the test in `Place`, so `parent` must be live, as the one that `LoadAdditive` adds
  // to the scene is.
  Adopt(roots);
}

void SceneTree::LoadAdditive(std::string_view scene) {
  LoadObjects(scene, Add(std::string(scene)));
}

void SceneTree::UnloadAdditive(std::string_view scene) {
  Destroy(_scene->Child(scene));
}

void SceneTree::Clear() {
  // Dropped first, or `EndFrame` below might enter the scene that was being loaded.
  _load.reset();
  for (Object* root : {_scene.get(), _kept.get()}) DestroyChildrenOf(*root);
  EndFrame();
  _toStart.clear();
  _fixedTime = 0;
  _inFrontSince = kLongSince;
  for (StepList* list : {&_steps, &_fixedSteps, &_lateSteps}) list->components.clear();
  _name.clear();
}
