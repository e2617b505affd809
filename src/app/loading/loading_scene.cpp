/*
 * Loads the flow's next scene in the background, shows the progress at each step, and lets the
 * scene start when TransitEnable() is called.
 */
#include "app/loading/loading_scene.h"

#include <fmt/format.h>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"

void LoadingScene::Fields(FieldVisitor& field) {
  field("Slider", _slider);
  field("Text", _text);
}

void LoadingScene::Started() {
  GameFlow& flow = GameManager::Flow();
  flow.SetCurrentScene(flow.SceneToTransit);
  _load = Scenes().LoadAsync(NameOf(flow.SceneToTransit));
  // Needs `_load`, which Step() uses without a check.
  Step(0);
}

void LoadingScene::Step(float) {
  if (_slider) _slider->SetValue(_load->progress);
  if (_text) _text->SetText(fmt::format("{}%", static_cast<int>(_load->progress * 100)));
}

void LoadingScene::TransitEnable() {
  if (_load) _load->allowEntry = true;
}
