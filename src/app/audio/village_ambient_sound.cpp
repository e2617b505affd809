#include "app/audio/village_ambient_sound.h"

#include "app/events/event_manager.h"
#include "app/services.h"
#include "engine/basics/random.h"
#include "engine/files/named_fields.h"
#include "engine/scene/object.h"

void VillageAmbientSound::Fields(FieldVisitor& field) {
  FIELDS(_ambientSounds, _randomSounds, _minRandomDelay, _maxRandomDelay);
}

void VillageAmbientSound::Created() {
  _events.On(EventManager::OnSetPauseAmbientSoundsEvent,
             [this](const EventData& data) { Pause(data.Get<bool>("state")); });
}

void VillageAmbientSound::Started() {
  for (const SoundRef& clip : _ambientSounds) {
    AudioSource& source = FreeSource();
    source.SetLoop(true);
    source.SetClip(clip);
    source.Play();
  }
  if (!_randomSounds.empty()) Run(PlayRandomSounds());
}

Routine VillageAmbientSound::PlayRandomSounds() {
  for (;;) {
    co_await Seconds(GameRandom().Range(_minRandomDelay, _maxRandomDelay));
    if (_pause) continue;
    AudioSource& source = FreeSource();
    source.SetClip(GameRandom().Pick(_randomSounds));
    source.Play();
  }
}

AudioSource& VillageAmbientSound::FreeSource() {
  for (const Ref<AudioSource>& source : _emiters) {
    if (!source->IsPlaying()) return *source;
  }
  AudioSource* source = GetObject().AddComponent<AudioSource>();
  source->SetVolume(TheServices().player->SoundVolume());
  _emiters.emplace_back(source);
  return *source;
}

void VillageAmbientSound::SetVolume(float volume) {
  for (const Ref<AudioSource>& source : _emiters) source->SetVolume(volume);
}

void VillageAmbientSound::Pause(bool paused) {
  _pause = paused;
  for (const Ref<AudioSource>& source : _emiters) {
    if (paused) {
      source->Pause();
    } else {
      source->Resume();
    }
  }
}

void SoundController::Fields(FieldVisitor& field) {
  FIELDS(_audioSource, _clipName);
}

void SoundController::Started() {
  const SoundRef clip = LoadStreamedSound("Dialogs/" + _clipName + ".ogg");
  if (!clip || !_audioSource) return;
  _audioSource->SetVolume(TheServices().player->VoiceVolume());
  _audioSource->PlayOnce(clip);
}
