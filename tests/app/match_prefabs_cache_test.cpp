#include "app/match_prefabs_cache.h"

#include "tests/app/game_fixture.h"

TEST_F(GameTest, SharedThingsAreFoundByTheirBareNames) {
  using Cache = MatchPrefabsCache;
  EXPECT_TRUE(Cache::GetPrefab("Chip_6")) << "stands in a file with others";
  EXPECT_TRUE(Cache::GetPrefab("UpdateAppWindow")) << "has a file of its own";
  EXPECT_FALSE(Cache::GetPrefab("Chip_"));

  const auto pathOf = [](const SpriteRef& sprite) { return sprite ? sprite->path : ""; };
  EXPECT_EQ(pathOf(Cache::GetItemSprite("treasure_chest_key")), "art/items/treasure_chest_key");
  EXPECT_EQ(pathOf(Cache::GetItemSprite("wood")), "art/items/Wood");
  EXPECT_EQ(pathOf(Cache::GetChipSprite("chip_1_4")), "art/board/chips/chip_1_4");
  EXPECT_EQ(pathOf(Cache::GetChipSprite("DLG_RIVEVARU_Main")), "art/characters/DLG_RIVEVARU_Main");
  EXPECT_EQ(pathOf(Cache::GetObstacleSprite("ob_pop_gate")), "art/ui/obstacles/ob_pop_gate");
  EXPECT_EQ(pathOf(Cache::GetItemSprite("chip_1_4")), "");
}
