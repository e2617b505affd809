#include "app/objects_pool.h"

#include "engine/files/named_fields.h"
#include "engine/scene/scene_tree.h"

void ObjectsPool::Fields(FieldVisitor& field) {
  FIELDS(_objectPrefab, _prewarmAmount, _willGrow);
}

void ObjectsPool::Started() {
  for (int i = 0; i < _prewarmAmount; ++i) CreateNewObject();
}

Object* ObjectsPool::CreateNewObject() {
  Object* object = Scenes().Make(_objectPrefab, &GetObject());
  if (!object) return nullptr;
  object->SetActive(false);
  _pooledObjects.emplace_back(object);
  return object;
}

Object* ObjectsPool::GetPooledObject() {
  for (const Ref<Object>& object : _pooledObjects) {
    if (object && !object->IsActiveInHierarchy()) return object.Get();
  }
  return _willGrow ? CreateNewObject() : nullptr;
}

void ObjectsPool::Reinit() {
  for (const Ref<Object>& object : _pooledObjects) {
    if (object) object->SetActive(false);
  }
}
