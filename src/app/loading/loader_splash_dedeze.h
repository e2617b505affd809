#pragma once

#include "app/loading/loading_overlay.h"
#include "engine/time/routine.h"

// The overlay for builds of another app store. It appears before the old scene closes, stays as
// long as its card takes to read, and never keeps the new scene waiting. A build uses it instead
// of LoaderSplash by naming it in the template "Prefabs/UI/LoadingImage".
class LoaderSplashDedeze : public LoadingOverlay {
 public:
  LoaderSplashDedeze() : LoadingOverlay("Data/LoadingFonDataDedeze", ChooseLoadingCardDedeze) {}
  void Created() override;

 private:
  void CoverWayTo(UIConsts::SCENE_ID next);
  Routine StayForReading();

  RoutineHandle _stay;
  bool _waitsForSwitch = false;  // appears once the level's scene is about to be left
};
