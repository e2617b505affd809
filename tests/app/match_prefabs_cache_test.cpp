#include "app/match_prefabs_cache.h"

#include "app/scene_caches.h"
#include "engine/scene/template_reader.h"
#include "tests/app/game_fixture.h"

TEST_F(GameTest, SharedThingsAreFoundByTheirBareNames) {
  using Cache = MatchPrefabsCache;
  EXPECT_TRUE(Cache::GetPrefab("Chip_6")) << "shares a file with others";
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

TEST_F(GameTest, AnAtlasHoldsItsOwnPicturesOnly) {
  const AtlasData rims = MatchPrefabsCache::GetAtlas("borders_sheet");
  EXPECT_TRUE(rims.GetSprite("borders_sheet_10"));
  EXPECT_FALSE(rims.GetSprite("borders_sheet_tx2_24")) << "belongs to another sheet";
  EXPECT_TRUE(AtlasFramesCache::ContainsFrame("art/board/chips", "chip_1_4"));
  EXPECT_FALSE(AtlasFramesCache::CreateSpriteFromAtlas("art/items", "chip_1_4"));
}

TEST_F(GameTest, AScenesCachesReturnWhatItLists) {
  StartApp();
  const TemplateFile file("caches", R"(<object name="Caches">
    <PrefabCache PrefabsToCache="Prefabs/UI/ScreenFade"/>
    <SpritesKeeper Names="log, rock, one too many" Sprites="art/items/Wood, art/items/Stone"/>
  </object>)");
  const Object* caches = Scenes().Copy(*file.Read("", nullptr));
  EXPECT_EQ(PrefabCache::GetCache()->Load("Elsewhere/ScreenFade")->Name(), "ScreenFade");
  EXPECT_FALSE(PrefabCache::GetCache()->Load("Prefabs/UI/LoadingBar"));
  EXPECT_EQ(caches->Get<SpritesKeeper>()->GetSprite("rock")->path, "art/items/Stone");
  EXPECT_FALSE(caches->Get<SpritesKeeper>()->GetSprite("one too many"));
}
