#pragma once

#include "engine/scene/scene_tree.h"

// Which run of the game this is: tests start many in one program.
inline int gameRun = 0;

// Base of a manager that exists once and outlives the scenes. It is created on first use.
template <class T>
class Singleton : public Component {
 public:
  // Null once it was destroyed: calls during shutdown must not create it again.
  static T* Instance() {
    if (_endedInRun == gameRun) return nullptr;
    if (!_instance) _instance = Scenes().FindComponent<T>();
    if (!_instance) {
      Object* object = Scenes().Add("(singleton) " + ComponentTypes().TypeOf<T>().name);
      object->SetTag("Management");
      Scenes().KeepAcrossScenes(object);
      _instance = object->AddComponent<T>();
    }
    return _instance.Get();
  }

  void Destroyed() override { _endedInRun = gameRun; }

 private:
  static inline Ref<T> _instance;
  static inline int _endedInRun = -1;
};
