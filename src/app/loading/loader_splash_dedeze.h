#pragma once

#include "app/loading/loading_overlay.h"
#include "engine/time/routine.h"

// The other store's overlay: appears before the old scene closes, stays as long as its card takes
// to read, and never keeps the new scene waiting. A build uses it instead of LoaderSplash by naming
// it in the template "Prefabs/UI/LoadingImage".
class LoaderSplashDedeze : public LoadingOverlay {
 public:
  LoaderSplashDedeze() : LoadingOverlay("Data/LoadingFonDataDedeze", ChooseLoadingCardDedeze) {}
  void Created() override;

 private:
  void CoverWayTo(UIConsts::SCENE_ID next);
  Routine StayForReading();

  RoutineHandle _stay;
  bool _waitsForSwitch = false;  // shown only once the old scene is ready for it
};
