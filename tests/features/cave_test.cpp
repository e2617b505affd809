#include <gmock/gmock.h>

#include "board/steps/take_steps.h"
#include "features/cave_level_strategy.h"
#include "tests/features/feature_fixture.h"

namespace {

FeatureBoard Cave(UserData player = {}) {
  LevelText level;
  level.Ground("Main", {"____", "____", "XXXX", "XXXX", "XXXX", "XXXX", "XXXX"});
  return FeatureBoard(std::move(level), 7, std::move(player), 1,
                      std::make_unique<CaveLevelStrategy>());
}

void Dig(FeatureBoard& cave, int x, int y) {
  cave.board.AddParalelAction(std::make_shared<GetTileAction>(cave.board, cave.At(x, y)));
  cave.Frames(3);
}

}  // namespace

TEST(Caves, LeadDownToThePlantEvenAfterABreak) {
  HeardEvents gauge(EventManager::OnCaveMarkerPositionChangedEvent);
  const auto position = [&gauge] { return gauge.calls.back().Get<float>("Position", -1.0f); };

  FeatureBoard first = Cave();
  Dig(first, 1, 4);
  EXPECT_FLOAT_EQ(position(), 0.5f);
  EXPECT_EQ(first.board.CenterPos(), (BoardPos{1, 2})) << "two rows deeper than at the start";
  Dig(first, 2, 3);
  EXPECT_EQ(gauge.calls.size(), 1u) << "that was no deeper";
  first.board.SaveCurrentLevel();
  first.player.IsLevelSaved = true;

  FeatureBoard second = Cave(first.player);
  second.Seconds(0.2f);
  EXPECT_FLOAT_EQ(position(), 0.5f);
  EXPECT_EQ(second.board.CenterPos(), (BoardPos{1, 2}));
  Dig(second, 0, 5);
  EXPECT_FLOAT_EQ(position(), 0.75f);
  second.Data().MoveCount = 0;  // dug with the last move
  Dig(second, 0, 6);
  second.Seconds(8.5f);
  EXPECT_FALSE(second.player.LastLevelWinTrigger);
  second.Seconds(1);
  EXPECT_TRUE(second.player.LastLevelWinTrigger);
}
