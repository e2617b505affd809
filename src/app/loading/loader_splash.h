#pragma once

#include <memory>

#include "app/loading/loading_overlay.h"

struct SceneLoad;

// Covers the screen while a scene loads, and shows a card to look at. The new scene has to wait
// until the player had time to read it.
class LoaderSplash : public LoadingOverlay {
 public:
  LoaderSplash() : LoadingOverlay("Data/LoadingFonData", ChooseLoadingCard) {}
  void Created() override;
  void Fields(FieldVisitor& field) override;

  bool WithoutBar = true;  // false, for who tries out scenes: no card, and nothing to wait for

 private:
  void OnSceneLoad(std::shared_ptr<SceneLoad> load);
  Routine StayWhileLoading(std::shared_ptr<SceneLoad> load);

  bool _inTransition = false;  // the board says itself when it is ready to be seen
  float _shownFor = 0;
};
