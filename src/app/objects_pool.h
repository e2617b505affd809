#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

// Keeps copies of one template, to reuse them instead of making new ones.
class ObjectsPool : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

  Object* GetPooledObject();  // inactive; null if all are in use and the pool must not grow
  void Reinit();              // takes all of them back

 private:
  Object* CreateNewObject();

  std::string _objectPrefab;
  int _prewarmAmount = 0;
  bool _willGrow = true;
  std::vector<Ref<Object>> _pooledObjects;
};
