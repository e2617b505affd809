#pragma once

#include "engine/drawing/camera.h"
#include "engine/drawing/ring_wave.h"

// A shock wave that runs over the whole picture of a camera. Several may run at once.
class WaveExploPostProcessing : public Component {
 public:
  static WaveExploPostProcessing& Get(Camera& camera);

  void StartIt(Vec2 center, float strength);  // from a point of the world

 private:
  RingWave _wave;
};
