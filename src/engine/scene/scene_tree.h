#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// The progress of an asynchronous scene load. The new scene is entered when it is ready and
// `allowEntry` is set.
struct SceneLoad {
  std::string scene;
  float progress = 0;  // 0 to 1
  bool allowEntry = true;
  bool done = false;  // the new scene is built
};

// All live objects: those of the current scene, and those that survive a scene change.
class SceneTree {
 public:
  SceneTree();
  ~SceneTree();

  Object* Add(std::string name, Object* parent = nullptr);  // null: a root of the scene
  // Copies a template by path ("Prefabs/UI/common/ButtonYes"), or a live object with all below
  // it. The copy is called "ButtonYes(Clone)". Returns null, and logs, if there is no such
  // template.
  Object* Make(std::string_view templatePath, Object* parent = nullptr);
  Object* Copy(const Object& original, Object* parent = nullptr);

  // `Destroy` takes effect at the end of the frame. Calling it twice is harmless.
  void Destroy(Object* object, float delay = 0);
  void Destroy(Component* component);
  void DestroyNow(Object* object);
  void KeepAcrossScenes(Object* object);  // with its children; it becomes a root

  Object* Find(std::string_view nameOrPath) const;  // "UICanvas", "/UICanvas/Panel"
  Object* FindByTag(std::string_view tag) const;
  template <class T>
  T* FindComponent() const {
    for (const Object* root : {_scene.get(), _kept.get()}) {
      if (T* found = root->GetInChildren<T>(false)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindComponents() const {
    auto found = _scene->GetAllInChildren<T>(false);
    for (T* kept : _kept->GetAllInChildren<T>(false)) found.push_back(kept);
    return found;
  }
  std::vector<Object*> Roots() const;  // the scene's, then the kept ones

  // ---- Scenes are template files under "Scenes/": their objects become the new scene's roots.
  const std::string& CurrentScene() const { return _name; }
  void Load(std::string_view scene);  // at the end of this frame
  std::shared_ptr<SceneLoad> LoadAsync(std::string_view scene);
  void LoadAdditive(std::string_view scene);  // to the current one, under a root of its name
  void UnloadAdditive(std::string_view scene);

  // ---- The frame, called by the engine in this order
  void Start();     // new components
  void Advance();   // all steps, and the clock's routines, tweens and calls between them
  void EndFrame();  // carries out requests to destroy objects and to change the scene
  void FocusChanged(bool focused);
  double InFrontSince() const { return _inFrontSince; }  // infinite behind other programs
  void Quit();
  void Clear();

 private:
  friend class Object;
  friend class Component;
  static constexpr double kLongSince = -1e9;

  struct StepList {
    std::vector<Ref<Component>> components;
    unsigned char mark;  // set in Component::_listed while the list holds it
  };

  Object* Place(std::unique_ptr<Object> object, Object* parent);
  void Adopt(const std::vector<Ref<Object>>& objects);  // makes them live, with all below
  void Enlist(Component& component);
  template <class F>
  void Run(StepList& list, F&& step);
  void DestroyDoomed();
  void DestroyChildrenOf(Object& root);
  void EmptyGraveyard();
  void Bury(std::unique_ptr<Object> object);
  std::vector<Ref<Component>> AllComponents() const;
  void ChangeScene();
  void LoadObjects(std::string_view scene, Object* parent);
  void MakeRoots();

  std::unique_ptr<Object> _scene, _kept;
  std::string _name;
  std::vector<Ref<Component>> _toStart;
  StepList _steps{{}, 1}, _fixedSteps{{}, 2}, _lateSteps{{}, 4};
  double _fixedTime = 0;  // not yet covered by fixed steps
  std::vector<Ref<Object>> _doomed;
  std::vector<Ref<Component>> _doomedComponents;
  // Destroyed objects stay in memory until the frame ends, since their code may be running.
  std::vector<std::unique_ptr<Object>> _graveyard;
  std::vector<std::unique_ptr<Component>> _componentGraveyard;
  std::shared_ptr<SceneLoad> _load;
  bool _loadAtOnce = false;
  double _inFrontSince = kLongSince;
};

SceneTree& Scenes();
