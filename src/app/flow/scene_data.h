#pragma once

#include <string>
#include <vector>

#include "app/ui_consts.h"
#include "engine/files/fields.h"

// A window of a scene.
struct FormData {
  UIConsts::FORM_ID Id = UIConsts::FORM_ID::NONE;
  bool Dynamic = false;  // built when it is first opened, and destroyed once hidden

  void Fields(FieldVisitor& field) {
    field("name", Id);
    field("dynamic", Dynamic);
  }
};

struct SceneData {
  UIConsts::SCENE_ID Id = UIConsts::SCENE_ID::NONE;
  std::vector<FormData> Forms;
  UIConsts::FORM_ID Menu = UIConsts::FORM_ID::NONE;  // one of the forms: shown from the start
  std::vector<UIConsts::POP_UP_ID> PopUps;
  UIConsts::SCENE_ID PreloadScene = UIConsts::SCENE_ID::NONE;  // loaded ahead, in the background
  // Folders of pictures that its windows and code show. They are loaded with the scene.
  std::vector<std::string> Pictures;
  Vec2 DesignResolution = UIConsts::DESIGN_RESOLUTION;
  float DesignMatchWidthOrHeight = 1;  // 0 keeps the width, 1 the height

  const FormData* Find(UIConsts::FORM_ID id) const;
  void Fields(FieldVisitor& field) {
    field("name", Id);
    field("forms", Forms);
    field("menu", Menu);
    field("popUps", PopUps);
    field("preloadNextScene", PreloadScene);
    field("pictures", Pictures);
    field("designResolution", DesignResolution);
    field("designMatchWidthOrHeight", DesignMatchWidthOrHeight);
  }
};

// "Data/GameFlow": the scenes that have windows.
struct ScenesData {
  std::vector<SceneData> Scenes;

  const SceneData* Find(UIConsts::SCENE_ID id) const;
  void Fields(FieldVisitor& field) { field("scenes", Scenes); }
};
