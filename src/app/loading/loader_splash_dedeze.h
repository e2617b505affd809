#pragma once

#include "app/loading/loading_overlay.h"
#include "engine/time/routine.h"

// The other store's overlay: comes before the old scene goes, stays for as long as its card takes
// to read, and never keeps the new scene waiting. A build carries it instead of LoaderSplash by
// naming it in the template "Prefabs/UI/LoadingImage".
class LoaderSplashDedeze : public LoadingOverlay {
 public:
  LoaderSplashDedeze() : LoadingOverlay("Data/LoadingFonDataDedeze", ChooseLoadingCardDedeze) {}
  void Created() override;

 private:
  void CoverWayTo(UIConsts::SCENE_ID next);
  Routine StayForReading();

  RoutineHandle _stay;
  bool _waitsForSwitch = false;  // to be shown once the old scene has cleared up
};
