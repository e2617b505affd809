#include "engine/machine/audio.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>
#include <vector>

#include "engine/machine/ogg_stream.h"
#include "engine/scene/scene_tree.h"

namespace {

void Pass(float seconds) {
  for (int frame = std::lround(seconds * 60); frame > 0; --frame) {
    GameClock().BeginFrame(1 / 60.0f);
    Scenes().Advance();
  }
}

struct AudioTest : testing::Test {
  AudioTest() {
    SDL_ResetHint(SDL_HINT_AUDIODRIVER);  // an engine without a display turns sound off
    setenv("SDL_AUDIODRIVER", "disk", 1);
  }
  ~AudioTest() override {
    Scenes().Clear();
    CloseSound();
  }
  AudioSource* source = Scenes().Add("Music")->AddComponent<AudioSource>();
};

// The highest level that the loudspeaker got.
float LoudestOf(const std::string& recording) {
  std::ifstream stream(recording, std::ios::binary);
  float sample = 0, loudest = 0;
  while (stream.read(reinterpret_cast<char*>(&sample), sizeof sample)) {
    loudest = std::max(loudest, std::abs(sample));
  }
  return loudest;
}
bool IsSilent(const std::string& recording) {
  return LoudestOf(recording) == 0;
}

}  // namespace

TEST_F(AudioTest, KeepsTimeWithoutALoudspeaker) {
  source->SetClip(std::make_shared<SoundClip>("tone", 2.0f));
  source->Play();
  Pass(1.5f);
  EXPECT_NEAR(source->PlayTime(), 1.5f, 0.01f);
  source->Pause();
  Pass(5);
  EXPECT_FALSE(source->IsPlaying());
  source->Resume();
  PauseAllSound(true);
  Pass(5);
  EXPECT_TRUE(source->IsPlaying());
  PauseAllSound(false);
  Pass(0.4f);
  EXPECT_NEAR(source->PlayTime(), 1.9f, 0.01f);
  Pass(0.1f);
  EXPECT_FALSE(source->IsPlaying());

  source->SetLoop(true);
  source->Play();
  Pass(4.5f);
  EXPECT_TRUE(source->IsPlaying());
  EXPECT_NEAR(source->PlayTime(), 0.5f, 0.01f);
  source->SetActive(false);
  source->SetActive(true);
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, PlaysFilesThatOverlapAndEndAtAnyMoment) {
  const std::string heard = testing::TempDir() + "heard_" + std::to_string(getpid());
  setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
  OpenSound();
  const std::string folder = CONTENT_FOLDER "/Sounds/Board/";
  const SoundRef bomb = LoadSound(folder + "bomb.ogg", "bomb");
  ASSERT_TRUE(bomb);
  EXPECT_GT(bomb->Length(), 0.2f);
  EXPECT_LT(bomb->Length(), 10.0f);
  EXPECT_FALSE(LoadSound(folder + "none.ogg", "none"));
  EXPECT_FALSE(LoadSound(CONTENT_FOLDER "/SOUNDS.md", "text"));

  source->SetClip(bomb);
  source->SetLoop(true);
  source->SetPan(-0.5f);
  source->Play();
  // More sounds than there are channels, and until the first can be heard.
  for (int i = 0; i < 100 || (i < 5000 && IsSilent(heard)); ++i) {
    source->PlayOnce(bomb);
    Pass(1 / 60.0f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_TRUE(source->IsPlaying());
  AudioSource* other = Scenes().Add("Other")->AddComponent<AudioSource>();
  other->SetClip(LoadSound(folder + "ice_crack.ogg", "ice_crack"));
  other->Play();
  CloseSound();
  Pass(0.1f);

  EXPECT_GT(LoudestOf(heard), 0.9f);
  EXPECT_LE(LoudestOf(heard), 1) << "would be clipped";
  std::filesystem::remove(heard);
}

TEST_F(AudioTest, PlaysMusicWhileItIsDecoded) {
  const std::string heard = testing::TempDir() + "music_" + std::to_string(getpid());
  setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
  OpenSound();
  source->SetClip(LoadSound(CONTENT_FOLDER "/music/Track_map.ogg", "map"));
  for (int time = 0; time < 2; ++time) source->Play();
  for (int i = 0; i < 500 && IsSilent(heard); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  CloseSound();
  EXPECT_FALSE(IsSilent(heard));
  std::filesystem::remove(heard);
}

TEST_F(AudioTest, MusicGoesOnWhenTheLoudspeakerIsReplaced) {
  const std::string heard = testing::TempDir() + "renewed_" + std::to_string(getpid());
  setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
  OpenSound();
  source->SetClip(LoadSound(CONTENT_FOLDER "/music/Track_map.ogg", "map"));
  source->Play();
  Pass(5);
  setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
  RenewSound();
  Pass(2);
  EXPECT_NEAR(source->PlayTime(), 7, 0.1f);
  for (int i = 0; i < 500 && IsSilent(heard); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  CloseSound();
  EXPECT_FALSE(IsSilent(heard));
  std::filesystem::remove(heard);
}

TEST_F(AudioTest, InputWorksWithoutASoundServer) {
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_EVENTS), 0);  // as the window does
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  ASSERT_TRUE(OpenSound());
  setenv("SDL_AUDIODRIVER", "pulseaudio", 1);  // which doesn't run
  RenewSound();
  Pass(8);
  EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS));
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Pass(16);
  EXPECT_TRUE(SDL_WasInit(SDL_INIT_AUDIO)) << "sound returns with the server";
  SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(OggStream, EndsOrLoopsWithoutAGap) {
  const std::string file = CONTENT_FOLDER "/Sounds/Board/bomb.ogg";
  SDL_AudioSpec loudspeaker{};
  loudspeaker.freq = 44100, loudspeaker.format = AUDIO_S16LSB, loudspeaker.channels = 2;
  const long round = 4 * std::lround(LoadSound(file, "bomb")->Length() * 44100);
  for (const bool loops : {false, true}) {
    std::vector<Uint8> heard(static_cast<std::size_t>(2 * round));
    OggStream(file, loops, loudspeaker).Fill(heard);
    const std::vector<Uint8> first(heard.begin(), heard.begin() + round), silence(first.size());
    EXPECT_TRUE(first != silence);
    EXPECT_TRUE(std::equal(heard.begin() + round, heard.end(), (loops ? first : silence).begin()));
  }
  EXPECT_FALSE(OggStream(CONTENT_FOLDER "/SOUNDS.md", false, loudspeaker).Ok());
}
