#pragma once

#include <memory>

#include "app/loading/loading_overlay.h"

struct SceneLoad;

// Covers the screen while a scene loads, and shows a card. The new scene has to wait until the
// player has had time to read it.
class LoaderSplash : public LoadingOverlay {
 public:
  LoaderSplash() : LoadingOverlay("Data/LoadingFonData", ChooseLoadingCard) {}
  void Created() override;
  void Fields(FieldVisitor& field) override;

  bool WithoutBar = true;  // false, for trying out scenes: no card and no waiting

 private:
  void OnSceneLoad(std::shared_ptr<SceneLoad> load);
  Routine StayWhileLoading(std::shared_ptr<SceneLoad> load);

  bool _inTransition = false;  // until the board reports that it is ready
  float _shownFor = 0;
};
