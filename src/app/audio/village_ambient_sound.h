#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/machine/audio.h"

// The sounds of a place: some play all the time, others now and then.
class VillageAmbientSound : public Component {
 public:
  void Created() override;
  void Started() override;
  void Fields(FieldVisitor& field) override;

  void SetVolume(float volume);
  void Pause(bool paused);

 private:
  Routine PlayRandomSounds();
  AudioSource& FreeSource();

  std::vector<SoundRef> _ambientSounds, _randomSounds;
  float _minRandomDelay = 5, _maxRandomDelay = 10;
  std::vector<Ref<AudioSource>> _emiters;
  bool _pause = false;
  EventListener _events;
};

// Plays one spoken line when its scene starts.
class SoundController : public Component {
 public:
  void Started() override;
  void Fields(FieldVisitor& field) override;

 private:
  Ref<AudioSource> _audioSource;
  std::string _clipName;
};
