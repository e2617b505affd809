#include <gmock/gmock.h>

#include <set>

#include "app/audio/music_manager.h"
#include "app/audio/music_player.h"
#include "tests/app/game_fixture.h"

using testing::ElementsAre;

TEST(LevelMusic, NeverPlaysATrackTwiceInARow) {
  EXPECT_THAT(LevelTracks(8), ElementsAre("Track_1", "Track_2", "Track_3", "Track_6", "Track_7"));
  EXPECT_EQ(LevelTracks(9).size(), 7u);
  Random random;
  std::set<std::string> picked;
  for (int i = 0; i < 100; ++i) picked.insert(PickTrack(LevelTracks(0), "Track_2", random));
  EXPECT_THAT(picked, ElementsAre("Track_1", "Track_3", "Track_6", "Track_7"));
}

class MusicTest : public GameTest {
 protected:
  MusicTest() { Start(); }
  // What can be heard: each playing track with its volume in percent.
  std::vector<std::string> Heard() {
    std::vector<std::string> heard;
    for (const MusicPlayer* player : Scenes().FindComponents<MusicPlayer>()) {
      const AudioSource& source = *player->Get<AudioSource>();
      if (!source.IsPlaying()) continue;
      heard.push_back(source.Clip()->Name() + " " +
                      std::to_string(std::lround(source.Volume() * 100)));
    }
    std::ranges::sort(heard);
    return heard;
  }
};

TEST_F(MusicTest, FadesFromOneTrackToTheNext) {
  MusicManager::SetMusicVolume(0.8f, 0);
  MusicManager::PlayTrack("Track_map", 2);
  Advance(2.1f);
  EXPECT_THAT(Heard(), ElementsAre("Track_map 80"));
  MusicManager::PlayTrack("Track_9", 2);
  Advance(1);
  EXPECT_THAT(Heard(), ElementsAre("Track_9 40", "Track_map 40"));
  MusicManager::PlayTrack("Track_1", 2);
  Advance(2.1f);
  EXPECT_THAT(Heard(), ElementsAre("Track_1 80"));
}

TEST_F(MusicTest, GlidesToANewVolume) {
  MusicManager::SetMusicVolume(0.8f, 0);
  MusicManager::PlayTrack("Track_map", 0);
  Advance(0.1f);
  MusicManager::SetMusicVolume(0.2f, 1);
  Advance(0.5f);
  EXPECT_THAT(Heard(), ElementsAre("Track_map 50"));
  Advance(0.6f);
  EXPECT_THAT(Heard(), ElementsAre("Track_map 20"));
}

TEST_F(MusicTest, ATrackThatFadesOutIsMutedToo) {
  MusicManager::PlayTrack("Track_map", 0);
  Advance(0.1f);
  MusicManager::PlayTrack("Track_9", 4);
  Advance(1);
  MusicManager::SetMusicVolume(0, 0);
  Advance(0.02f);
  EXPECT_THAT(Heard(), ElementsAre("Track_9 0", "Track_map 0"));
}

TEST_F(MusicTest, ATrackMayWaitForThePreviousOneAndPause) {
  MusicManager::SetMusicVolume(0.8f, 0);
  MusicManager::PlayTrack("Track_map", 0);
  Advance(0.1f);
  MusicManager::Play("Track_9", 2, 0);
  Advance(1);
  EXPECT_THAT(Heard(), ElementsAre("Track_map 40"));
  Advance(1.1f);
  MusicManager::Pause();
  EXPECT_THAT(Heard(), ElementsAre());
  MusicManager::Unpause();
  EXPECT_THAT(Heard(), ElementsAre("Track_9 80"));
}

TEST_F(MusicTest, ASoundCountsAsPlayingUntilItEnds) {
  const std::string path = Resources().ListAll("Sounds").front();
  const SoundRef clip = Resources().Sound(path);
  MusicManager::PlaySoundByPath(path);
  Advance(clip->Length() / 2);
  EXPECT_TRUE(MusicManager::IsSoundPlaying(clip->Name()));
  MusicManager::PlaySingleSound(clip->Name());  // doesn't start again
  Advance(clip->Length() / 2 + 0.05f);
  EXPECT_FALSE(MusicManager::IsSoundPlaying(clip->Name()));
}

TEST_F(MusicTest, RecordingsOfOneNameTakeTurns) {
  std::vector<std::string> heard;
  for (int i = 0; i < 4; ++i) {
    heard.push_back(MusicManager::GetSoundClip("match_create_1")->Path());
  }
  EXPECT_THAT(std::set(heard.begin(), heard.begin() + 3), testing::SizeIs(3));
  EXPECT_EQ(heard[3], heard[0]);
}
