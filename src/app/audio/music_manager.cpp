#include "app/audio/music_manager.h"

#include <algorithm>
#include <map>

#include "app/audio/music_player.h"
#include "app/audio/village_ambient_sound.h"
#include "app/game_manager.h"
#include "app/services.h"
#include "engine/basics/log.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/clock.h"

namespace {

struct Music {
  Ref<MusicPlayer> current, other;
  Ref<AudioSource> sounds;
  std::map<std::string, std::vector<SoundRef>, std::less<>> clips;  // those of one name take turns
  std::map<std::string, double, std::less<>> soundsUntil;  // clock times at which clips end
  std::vector<std::string> tracks;
  std::string lastTrack;
  DelayedCall nextTrack;
};

Music& TheMusic() {
  static Music music;
  return music;
}

Ref<AudioSource> MakeSource(std::string name) {
  Object* object = Scenes().Add(std::move(name), &GameManager::Instance()->GetObject());
  return object->AddComponent<AudioSource>();
}

Ref<MusicPlayer> MakePlayer(std::string name) {
  return MakeSource(std::move(name))->GetObject().AddComponent<MusicPlayer>();
}

std::vector<AudioSource*> MusicSources() {
  const Music& music = TheMusic();
  if (!music.current) return {};
  return {music.current->Get<AudioSource>(), music.other->Get<AudioSource>()};
}

SoundRef FindTrack(std::string_view track) {
  const std::string path = "music/" + std::string(track);
  if (Resources().Exists(path)) return Resources().Sound(path);
  LogWarning("Could not find music \"{}\" in Resources folder.", track);
  return nullptr;
}

// Returns the track's length; 0 if there is no such track.
float Crossfade(std::string_view track, float seconds) {
  const SoundRef clip = FindTrack(track);
  if (!clip) return 0;
  Music& music = TheMusic();
  if (music.current->Plays(clip)) return clip->Length();
  music.current->StopMusic(seconds);
  std::swap(music.current, music.other);
  music.current->PlayMusic(clip, 0, seconds);
  return clip->Length();
}

void PlayNextLevelTrack() {
  Music& music = TheMusic();
  music.lastTrack = PickTrack(music.tracks, music.lastTrack, GameRandom());
  const float length = Crossfade(music.lastTrack, MusicManager::CROSSFADE_TIME);
  const int repeats = GameRandom().Range(2, 4);
  const float wait = length * static_cast<float>(repeats) - MusicManager::CROSSFADE_TIME;
  music.nextTrack =
      GameClock().After(std::max(wait, MusicManager::CROSSFADE_TIME), PlayNextLevelTrack);
}

}  // namespace

std::vector<std::string> LevelTracks(int levelsCompleted) {
  std::vector<std::string> tracks{"Track_1", "Track_2", "Track_3", "Track_6", "Track_7"};
  if (levelsCompleted > 8) tracks.insert(tracks.begin() + 3, {"Track_4", "Track_5"});
  return tracks;
}

std::string PickTrack(std::vector<std::string> tracks, std::string_view last, Random& random) {
  std::erase(tracks, last);
  return random.Pick(tracks);
}

void MusicManager::InitMusicManager() {
  Music& music = TheMusic();
  if (!music.current) {
    music.current = MakePlayer("Current Music Emitter");
    music.other = MakePlayer("Free Music Emitter");
    music.sounds = MakeSource("Sound Emitter");
  }
  SetLoop(true);
  SetMusicVolume(0.5f, 0);  // until the player's setting is known
  music.lastTrack.clear();
  music.soundsUntil.clear();
  music.clips.clear();
  for (const std::string& path : Resources().ListAll("Sounds")) {
    music.clips[path.substr(path.rfind('/') + 1)].push_back(Resources().Sound(path));
  }
}

void MusicManager::PlayMapTrack() {
  const bool christmas = GameManager::Instance()->ChristmasQuestIsAvailable;
  PlayTrack(christmas ? "Track_Christmas" : "Track_map", CROSSFADE_TIME);
}

void MusicManager::PlayVazur3Tracks() {
  Music& music = TheMusic();
  PlayerStore& player = *TheServices().player;
  music.nextTrack.Stop();
  music.tracks = LevelTracks(player.LevelsCompleted());
  music.lastTrack = player.LastVazur3Track();
  PlayNextLevelTrack();
  player.SetLastVazur3Track(music.lastTrack);
}

void MusicManager::PlayTrack(std::string_view track, float crossfade) {
  TheMusic().nextTrack.Stop();
  Crossfade(track, crossfade);
}

void MusicManager::Play(std::string_view track, float fadeOut, float fadeIn) {
  if (const SoundRef clip = FindTrack(track)) TheMusic().current->PlayMusic(clip, fadeOut, fadeIn);
}

void MusicManager::Pause() {
  for (AudioSource* source : MusicSources()) source->Pause();
}

void MusicManager::Unpause() {
  for (AudioSource* source : MusicSources()) source->Resume();
}

void MusicManager::SetLoop(bool loop) {
  for (AudioSource* source : MusicSources()) source->SetLoop(loop);
}

void MusicManager::Stop(float fadeOut) {
  Music& music = TheMusic();
  if (!music.current) return;
  music.nextTrack.Stop();
  music.current->StopMusic(fadeOut);
  music.other->StopMusic(fadeOut);
}

void MusicManager::StopAll() {
  Stop(0);
  if (TheMusic().sounds) TheMusic().sounds->Stop();
}

void MusicManager::SetMusicVolume(float volume, float seconds) {
  Music& music = TheMusic();
  if (!music.current) return;
  music.current->SetVolume(volume, seconds);
  music.other->SetVolume(volume, seconds);
}

SoundRef MusicManager::GetSoundClip(std::string_view name) {
  auto& clips = TheMusic().clips;
  const auto found = clips.find(name);
  if (found == clips.end()) return nullptr;
  std::vector<SoundRef>& recordings = found->second;
  std::ranges::rotate(recordings, recordings.begin() + 1);
  return recordings.back();
}

void MusicManager::PlaySound(std::string_view name, float volume) {
  if (const SoundRef clip = GetSoundClip(name)) {
    PlaySound(clip, volume);
  } else {
    LogWarning("Sound {} not found", name);
  }
}

void MusicManager::PlaySound(const SoundRef& clip, float volume) {
  Music& music = TheMusic();
  if (!clip || !music.sounds) return;
  music.sounds->PlayOnce(clip, volume);
  music.soundsUntil[clip->Name()] = GameClock().Time() + clip->Length();
}

void MusicManager::PlaySingleSound(std::string_view name, float volume) {
  if (!IsSoundPlaying(name)) PlaySound(GetSoundClip(name), volume);
}

void MusicManager::PlaySoundByPath(std::string_view path) {
  PlaySound(Resources().Sound(path));
}

bool MusicManager::IsSoundPlaying(std::string_view name) {
  const auto& ends = TheMusic().soundsUntil;
  const auto known = ends.find(name);
  return known != ends.end() && GameClock().Time() < known->second;
}

void MusicManager::SetSoundVolume(float volume) {
  if (TheMusic().sounds) TheMusic().sounds->SetVolume(volume);
  for (VillageAmbientSound* ambience : Scenes().FindComponents<VillageAmbientSound>()) {
    ambience->SetVolume(volume);
  }
}
