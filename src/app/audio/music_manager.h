#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/random.h"
#include "engine/files/resources.h"

// The game's music and its sounds, by name: tracks of "music/" and clips of "Sounds/".
struct MusicManager {
  static constexpr float CROSSFADE_TIME = 4;

  static void InitMusicManager();

  // ---- Music: two sources take turns, so that one track fades out while the next fades in.
  static void PlayMapTrack();
  static void PlayVazur3Tracks();  // one after the other, throughout a level
  static void PlayTrack(std::string_view track, float crossfade);
  // Without an overlap: the previous track fades out first.
  static void Play(std::string_view track, float fadeOut, float fadeIn);
  static void Pause();
  static void Unpause();
  static void SetLoop(bool loop);
  static void Stop(float fadeOut);
  static void StopAll();  // sounds as well
  static void SetMusicVolume(float volume, float seconds);

  // ---- Sounds
  static void PlaySound(std::string_view name, float volume = 1);
  static void PlaySound(const SoundRef& clip, float volume = 1);
  static void PlaySingleSound(std::string_view name, float volume = 1);  // unless it is playing
  static void PlaySoundByPath(std::string_view path);                    // a clip from any folder
  static bool IsSoundPlaying(std::string_view name);
  static void SetSoundVolume(float volume);
  // Null if there is none. Several recordings of one name take turns.
  static SoundRef GetSoundClip(std::string_view name);
};

// The tracks that levels choose from.
std::vector<std::string> LevelTracks(int levelsCompleted);
// Any track but the previous one.
std::string PickTrack(std::vector<std::string> tracks, std::string_view last, Random& random);
