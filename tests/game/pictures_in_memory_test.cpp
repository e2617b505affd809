#include "engine/files/resources.h"
#include "tests/game/whole_game.h"

namespace {

class PicturesInMemory : public WholeGameTest {
 protected:
  PicturesInMemory() { Resources().SetReadsAhead(true); }

  // A picture that isn't loaded is replaced by a single clear pixel.
  static bool IsThere(std::string_view picture) {
    return Resources().Page(*Resources().GetSprite(picture))->Width() > 1;
  }
};

TEST_F(PicturesInMemory, AreThoseOfOneSceneAtATime) {
  constexpr auto kValley = "art/village/scene/valley_west",
                 kRocks = "art/ui/obstacles/ob_pop_rockpile";
  Player().SetTutorialShowed("Intro");
  EnterLevel(4);
  EXPECT_TRUE(IsThere(kRocks));
  EXPECT_TRUE(IsThere("art/characters/DLG_RIVEVARU_Happy"));

  Flow().TransitToScene(SCENE_ID::VILLAGE);
  ASSERT_TRUE(AdvanceUntil([] { return Resources().IsLoading(); }));
  EXPECT_FALSE(IsThere(kRocks)) << "freed before the village's are loaded";
  Advance(kFrame);
  ASSERT_EQ(Scenes().CurrentScene(), "GameBoardScene");
  EXPECT_FALSE(IsThere(kRocks)) << "and not reloaded behind the loading card";
  EXPECT_TRUE(IsThere(kValley));

  Advance(6);
  EXPECT_FALSE(IsThere("art/characters/DLG_JOVAN_Sad"));
  Advance(kFrame);
  EXPECT_TRUE(IsThere("art/characters/DLG_JOVAN_Sad")) << "drawing reloads a picture";
}

}  // namespace
