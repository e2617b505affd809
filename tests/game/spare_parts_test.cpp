// Parts for developers and testers, which no player sees.
#include "app/cursors.h"
#include "app/events/event_manager.h"
#include "app/helpers.h"
#include "board/cheats/match_cheats.h"
#include "board/level/level_files.h"
#include "board/match_board_data.h"
#include "board/match_manager.h"
#include "board/view/rune_select_cell_action.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/template_reader.h"
#include "engine/time/tween.h"
#include "engine/ui/controls.h"
#include "hud/docks/sequence_dock.h"
#include "levelitems/match_helper_tools.h"
#include "tests/game/whole_game.h"
#include "ui/components/masked_particles.h"
#include "ui/windows/confirm_window_ui_controller.h"

namespace {

// Adds to the whole-game fixture the shortcuts that several tests here share. Objects are written
// as inline XML, so a test shows the parts and attributes it depends on next to its checks.
class SparePartsTest : public WholeGameTest {
 protected:
  // Both are static and would outlive the game of one test. Without the reset, cheats that one
  // test switched on would still be on for the next one in the same process.
  ~SparePartsTest() override {
    MatchCheats::IsCheatEnabled = false;
    Cursors::AvailableCursors.clear();
  }

  // Reads the XML as a template and puts a copy into the running scene, below `parent` or on its
  // own. The result is a Ref, so a test can ask later whether the object still exists, as the
  // sparkle test does.
  static Ref<Object> Make(std::string xml, Object* parent = nullptr) {
    return Scenes().Copy(*TemplateFile("test", std::move(xml)).Read("", nullptr), parent);
  }
  // UI parts need a canvas above them. Tests pass this one as the parent, so that what they make
  // doesn't depend on the canvas of the current scene.
  Object* Sheet() {
    return Make(R"(<object name="Sheet"><Canvas SortingOrder="900"/></object>)").Get();
  }

  // Tutorials are switched off before the level is entered, as they would otherwise get in the way
  // of the taps and keys that follow. The popup is removed at once, without waiting for a frame.
  void PlayLevel3() {
    Player().Tutorials = false;
    EnterLevel(3);
    Advance(4);
    Scenes().DestroyNow(Scenes().Find("RivevaruPopup(Clone)"));
  }

  // Feeds the key down and then up, with a frame after each, so the game gets to see both states.
  // A key that has to stay down during another press must be fed with FeedKey instead, as Left
  // Ctrl is below.
  void Press(const char* key) {
    for (const bool down : {true, false}) {
      GameInput().FeedKey(key, down);
      Advance(kFrame);
    }
  }
};

TEST_F(SparePartsTest, ALoadingBarLeadsToTheNextScene) {
  // The bar is given no scene by the test, so the target has to stand in Flow() before the bar
  // starts.
  Flow().SceneToTransit = SCENE_ID::DEBUG_LEVELLIST;
  const Ref<Object> bar = Scenes().Make("Prefabs/UI/LoadingBar");
  // No time is advanced between this and the next check, so the label is read before the bar has
  // made progress.
  Scenes().Start();
  EXPECT_EQ(bar->Child("Percent")->Get<Label>()->Text(), "0%");
  EXPECT_TRUE(AdvanceUntil([] { return Scenes().CurrentScene() == "LevelsListScene"; }));
  EXPECT_EQ(Flow().GetCurrentScene(), SCENE_ID::DEBUG_LEVELLIST);
}

TEST_F(SparePartsTest, ACursorPointsWithItsHotSpotAndGivesThePointerBack) {
  Cursors::AvailableCursors["log"] = {Resources().GetSprite("art/items/Wood"), {0, 0}};
  // The device keeps the callback beyond the end of this test body and may still call it while the
  // game is taken down. A shared flag stays valid until then, which a captured local variable
  // would not.
  const auto isShown = std::make_shared<bool>(true);
  TheDevice().showPointer = [isShown](bool shown) { *isShown = shown; };
  Cursors::SetCustomCursorForce("log");
  GameInput().FeedTouch(0, Touch::Phase::Held, {300, 700});
  Advance(0.1f);
  const Object* picture = Scenes().Find("CustomCursor(Clone)")->Child("Picture");
  const Rect area = picture->Rect()->Local();
  // The hot spot is {0, 0}, so the upper left corner of the picture has to lie on the finger. The
  // corner is taken in local units, brought to world units and may be less than one unit away from
  // {300, 700}.
  EXPECT_LT(Distance(picture->ToWorld().Apply({area.x, area.Top()}), {300, 700}), 1);
  EXPECT_FALSE(*isShown);
  // Drops the forced cursor. The checks follow without a frame in between, so the pointer must be
  // back and the picture gone as soon as this returns.
  Cursors::RefreshCursor();
  EXPECT_TRUE(*isShown);
  EXPECT_FALSE(Scenes().Find("CustomCursor(Clone)"));
}

TEST_F(SparePartsTest, ATableIsWrittenOnlyWhereItHasACell) {
  Object* example = Scenes().Make("Prefabs/UI/table_example/TableExample", Sheet());
  const Object& table = *example->Child("Table");
  // Fills in the three input fields and presses the button, as a tester would do by hand. Row and
  // column count from 0.
  const auto write = [&](const char* row, const char* column, const char* text) {
    example->Child("Row")->Get<InputField>()->SetText(row);
    example->Child("Column")->Get<InputField>()->SetText(column);
    example->Child("NewText")->Get<InputField>()->SetText(text);
    Tap("ChangeText");
  };
  Advance(0.1f);
  // Leaves a table of three rows with one column, so "2", "0" is its last cell.
  for (const char* button : {"AddRow", "RemoveColumn"}) Tap(button);
  write("2", "0", "last");
  // One row too far, the column just removed, a negative row, and text that is no number. If "x"
  // and "" were read as 0, "outside" would land in the first cell and the list below would show
  // it. The first pair is spelled out because the type of the others is taken from it.
  for (const auto& [row, column] : {std::pair("3", "0"), {"2", "1"}, {"-1", "0"}, {"x", ""}}) {
    write(row, column, "outside");
  }
  std::vector<std::string> texts;
  for (const Label* cell : table.GetAllInChildren<Label>()) texts.push_back(cell->Text());
  EXPECT_THAT(texts, testing::ElementsAre("-", "-", "last"));
}

TEST_F(SparePartsTest, AListScrollsUnderASliderAndKeepsItsThumbSmall) {
  // The rows are 600 high in a view of 400, so 200 can be scrolled. The slider covers the whole
  // row, so a drag that starts on it has to be passed on to the list.
  const Ref<Object> list = Make(R"(<object name="List" size="400 400">
    <ScrollView Content="Rows" Thumb="Track/Thumb"/><FixScrollbarSize/>
    <object name="Rows" size="400 600">
      <object name="Row" size="400 600"><Image/><Slider/><FixScrollView/></object>
    </object>
    <object name="Track" size="10 400" position="210 0"><object name="Thumb"><Image/></object></object>
  </object>)",
                                Sheet());
  Advance(0.1f);
  const float before = list->Get<ScrollView>()->Place().y;
  // Pulls the content up by 150 pixels. The place falls as the list moves towards its end.
  engine.Drag(960, 600, 960, 450, 0.2f);
  EXPECT_LT(list->Get<ScrollView>()->Place().y, before - 0.3f);
  // In proportion to the content, the thumb would be 400 * 400 / 600, about 267 high.
  // FixScrollbarSize has to keep it well below that.
  EXPECT_LT(list->Find("Thumb")->Rect()->Size().y, 100);
}

TEST_F(SparePartsTest, SparklesCoverTheSolidPartOfAMaskAndOutliveTheirEnd) {
  const SpriteRef mask = Resources().GetSprite("art/board/chips/chip_1_1");
  // Counts the cells of the mask that are filled beyond `limit`. Only the counts are compared, so
  // the test doesn't depend on the exact shape of the chip.
  const auto filled = [&](float limit, bool quickWay) {
    return FindFilledCells(mask, 10, limit, quickWay).size();
  };
  EXPECT_LT(filled(0.5f, true), filled(0, true)) << "its corners are clear";
  EXPECT_LT(filled(0.98f, false), filled(0.98f, true)) << "a cell on its edge is not all solid";

  // The particle system doesn't play by itself here; MaskedParticles starts it and stops it after
  // one second. A leaf lives for 3 seconds, so the last ones are gone at about 4.
  const Ref<Object> sparkle = Make(R"(<object name="Sparkle">
    <ParticleSystem Sprites="art/board/fx/leaf" Life="3 3" Area="1 2" PlayOnEnable="false"/>
    <MaskedParticles Mask="art/board/chips/chip_1_1" Autoplay="true" PlayTime="1" DestroyOnComplete="true"/>
    <UIParticleShapeScaler offset3_2="100"/>
  </object>)");
  // At 3.5 seconds the playing time is long over, but leaves are still in the air, so the object
  // must not have been destroyed yet. One second later the last leaf has gone, and the object with
  // it.
  Advance(3.5f);
  ASSERT_TRUE(sparkle);
  EXPECT_TRUE(sparkle->Get<ParticleSystem>()->IsAlive());
  // The scaler replaces the width of 1 given in the XML: its offset of 100 is divided by the size
  // of the UI camera.
  EXPECT_FLOAT_EQ(sparkle->Get<ParticleSystem>()->Area().x, 100 / Flow().GetUICamera()->Size());
  Advance(1);
  EXPECT_FALSE(sparkle);
}

TEST_F(SparePartsTest, AClippedTileOpensAndAChosenRunePulsesUntilDestroyed) {
  const Ref<Object> tile = Make(R"(<object name="Tile">
    <SpriteRenderer Sprite="art/board/tiles/cells_sheet_24"/><TileAreaClip/></object>)");
  const SpriteRenderer& picture = *tile->Get<SpriteRenderer>();
  // The clip is a fraction of the sprite, so its width times the sprite's width gives pixels: 64
  // of them are shown. The next check has the clip centred, as its middle lies at 0.5.
  EXPECT_NEAR(picture.Clip().w * picture.GetSprite()->size.x, 64, 0.01f);
  EXPECT_NEAR(picture.Clip().x + picture.Clip().w / 2, 0.5f, 0.001f);
  tile->Send("ShowAll");
  Advance(0.3f);
  EXPECT_EQ(picture.Clip().Size(), (Vec2{1, 1}));

  QActionWorker worker;
  const auto step = worker.AddParalelAction(std::make_shared<RuneSelectCellAction>(tile.Get()));
  // The worker is given the time directly rather than through frames of the game, so the pulse is
  // at an exact point when its scale is compared.
  worker.UpdateActions(kPi / 4);
  EXPECT_FLOAT_EQ(tile->Scale().x, 1.1f);
  // The action still refers to the tile. The next update has to notice that the tile is gone and
  // end the action, or the worker would keep it for ever.
  Scenes().DestroyNow(tile.Get());
  worker.UpdateActions(kFrame);
  EXPECT_TRUE(step->IsComplete());
}

TEST_F(SparePartsTest, TheShadowFallsOverAllWindows) {
  OpenWindow(FORM_ID::CONFIRM_WINDOW, {{"type", "confirmation_dialog"}});
  Object* window = Flow().GetFormFromID(FORM_ID::CONFIRM_WINDOW);
  window->Get<ConfirmWindowUIController>()->ShowShadow();
  Advance(0.6f);
  // Later siblings are drawn over earlier ones, so the shadow must be the last child of the
  // windows' parent to cover them all.
  const Object& last = *window->Parent()->Children().back();
  EXPECT_EQ(last.Name(), "outro_shadow");
  EXPECT_EQ(last.Get<CanvasGroup>()->Alpha(), 1);
}

TEST_F(SparePartsTest, CheatsWorkOnlyWhileTheyAreSwitchedOn) {
  PlayLevel3();
  GameInput().FeedTouch(0, Touch::Phase::Held, {960, 540});
  // A reference to the dock's own sequence, so the checks below see what the keys have changed
  // without fetching it again.
  const ChipSequence& sequence = Scenes().FindComponent<SequenceDock>()->Sequence();
  // The same keys are pressed again once cheats are on. This first round proves that it is the
  // switch that makes the difference.
  for (const char* key : {"H", "S"}) Press(key);
  EXPECT_FALSE(Player().IsAllLevelsCompleted());
  EXPECT_EQ(sequence.LitCount, 0);

  MatchCheats::IsCheatEnabled = true;
  const Ref<Object> banner = Scenes().Make("Prefabs/UI/match_3_main_menu/CheatsEnabled", Sheet());
  for (const char* key : {"H", "S", "]", "]", "["}) Press(key);
  EXPECT_EQ(banner->Get<Label>()->Text(), "Cheats enabled!");
  EXPECT_TRUE(Player().IsAllLevelsCompleted());
  EXPECT_EQ(sequence.LitCount, 1);
  EXPECT_FALSE(Player().IsAllBadgesCollected()) << "the first level's needs Ctrl";
  // Two steps up and one step down leave the clock one step above its normal speed, at 1.1.
  EXPECT_FLOAT_EQ(GameClock().Scale(), 1.1f);
  Press("Home");
  EXPECT_EQ(GameClock().Scale(), 1);

  // Fed down without a release, so Ctrl is still held while F11 is pressed. Press would have let
  // go of it before.
  GameInput().FeedKey("Left Ctrl", true);
  Press("F11");
  EXPECT_TRUE(Player().MatchBoardData()->BadgeStatistic.Badge);
  EXPECT_EQ(Player().MatchBoardData()->Scores.Stars, 2);
  EXPECT_EQ(Player().LevelsCompleted, 1);
}

TEST_F(SparePartsTest, CheatKeysAndFingersChangeTheBoardAndThePlayer) {
  MatchCheats::IsCheatEnabled = true;
  PlayLevel3();
  MatchBoard& board = *Scenes().FindComponent<MatchManager>()->GetGameBoard();
  MatchBoardData& data = board.MatchBoardData();
  // Keys that change a cell act on the one under the finger. The finger is held and a frame
  // passes, so that CellOnMouse is set before the first key.
  GameInput().FeedTouch(0, Touch::Phase::Held, {960, 540});
  Advance(kFrame);
  ASSERT_TRUE(board.CellOnMouse);
  Press("6");
  EXPECT_EQ(board.CellOnMouse->ChipType, MatchConsts::SCT_Bomb);

  // Taken just before the keys, as the check is on the difference and not on what the player
  // starts with.
  const int gems = Player().Gem;
  for (const char* key : {"1", "K", "G", "M", "=", "F3", "S"}) Press(key);
  EXPECT_EQ(Player().Gem, gems + 100);
  EXPECT_EQ(data.MoveCount, 16);
  EXPECT_EQ(Player().PowerUpCounter[PowerUpType::Lightning], 1);

  const BoardPos before = board.CenterPos();
  // These keys get two seconds each, so that what one sets off on the board can come to rest
  // before the next.
  for (const char* key : {"A", "R", "W", "Return", "P", "Right"}) {
    Press(key);
    Advance(2);
  }
  EXPECT_GT(data.BadgeStatistic.GroundTilesCollected, 0);
  EXPECT_NE(board.CenterPos(), before);

  // Feeds a phase for all fingers before a frame passes, so the game sees them go down together
  // and lift together. With a frame per finger it would see one, then two, then three.
  const auto touchWith = [this](int fingers) {
    for (const auto phase : {Touch::Phase::Began, Touch::Phase::Ended}) {
      for (int id = 0; id < fingers; ++id) GameInput().FeedTouch(id, phase, {960, 540});
      Advance(kFrame);
    }
  };
  touchWith(3);
  EXPECT_EQ(Player().PowerUpCounter[PowerUpType::Tornado], 1);
  touchWith(4);
  EXPECT_EQ(data.Scores.Stars, 3);
}

TEST_F(SparePartsTest, TheCheatPanelsButtonsGiveAndWin) {
  MatchCheats::IsCheatEnabled = true;
  PlayLevel3();
  // A copy, not a reference: the buttons change the player, and the checks need the values from
  // before.
  const UserData before = Player();
  Tap("CheatPanel/ButtonSlide");
  // ButtonSlide comes last, so the panel's slide button has been tapped a second time when
  // WinLevel is pressed.
  for (const std::string button :
       {"Resource", "UnlockPowerups", "Refill", "AddGems", "CollectTributeItems", "AddTime",
        "SkipDayForEvents", "LeaveMove", "SetABButton", "CollectQuestItems", "ButtonSlide"}) {
    Tap("CheatPanel/" + button);
  }
  EXPECT_EQ(Player().Resources.Get(ResourceType::Wood),
            before.Resources.Get(ResourceType::Wood) + 10000);
  EXPECT_EQ(Player().Gem, before.Gem + 10);
  EXPECT_EQ(Player().PowerUpCounter[PowerUpType::Wind], 1);
  EXPECT_EQ(Player().MatchBoardData()->MoveCount, 1);
  EXPECT_NE(Player().ABExperimentActive, before.ABExperimentActive);
  Tap("CheatPanel/WinLevel");
  EXPECT_TRUE(IsOpen(FORM_ID::FINISHLEVEL_WINDOW));
  EXPECT_EQ(Player().CurrentLevelNumber, 4);
}

TEST_F(SparePartsTest, ABoardIsTakenAwayOnTheWayThroughTheEmptyScene) {
  PlayLevel3();
  const Ref<MatchManager> manager = Scenes().FindComponent<MatchManager>();
  Flow().SceneToTransit = SCENE_ID::MAINMENU;
  manager->UnInitDedezeAsync();
  // Two frames are enough for the board to go. The manager is still needed for the next check, so
  // it is asked before the change of scene is complete.
  Advance(2 * kFrame);
  EXPECT_FALSE(manager->GetGameBoard());
  EXPECT_TRUE(AdvanceUntil([] { return Scenes().CurrentScene() == "MainMenu"; }));
}

TEST_F(SparePartsTest, ASpriteFadesOutAndComesBackWithoutItsTint) {
  const Ref<Object> log =
      Make(R"(<object name="Log"><SpriteRenderer Sprite="art/items/Wood"/></object>)");
  Helpers::FadeOutSprite(*log, 1);
  // Half of the fade of one second, so about half of the alpha is left. The tolerance makes room
  // for the length of a frame.
  Advance(0.5f);
  EXPECT_NEAR(ShownColor(*log).a, 0.5f, 0.1f);
  Advance(0.6f);
  // Red and fully transparent. The fade has to restore the default colour and not just the alpha,
  // or the sprite would come back red.
  SetShownColor(*log, {1, 0, 0, 0});
  Helpers::FadeInSprite(*log, 1);
  Advance(1.1f);
  EXPECT_EQ(ShownColor(*log), Color{});
}

TEST_F(SparePartsTest, TheToolsOfALevelAskThePlayerAndFadeWhatTheyAreGiven) {
  // A state of -1 means locked, and 0 is already unlocked, as the same call shows below when Wind
  // is added.
  Player().PowerUpsState = {{PowerUpType::Bomb, -1}};
  EXPECT_FALSE(MatchHelperTools::IsAnyPowerupUnlocked());
  Player().PowerUpsState = {{PowerUpType::Bomb, -1}, {PowerUpType::Wind, 0}};
  // Without charges, Wind is the one power-up that is unlocked and empty. Bomb is empty too, but
  // locked, and so it isn't asked for.
  Player().PowerUpCounter = {};
  EXPECT_TRUE(MatchHelperTools::IsAnyPowerupUnlocked());
  EXPECT_THAT(MatchHelperTools::GetNeededInstaCharges(),
              testing::ElementsAre(ItemType::Insta_wind));
  EXPECT_EQ(MatchHelperTools::GetPowerUpForInsta(ItemType::Insta_wind), PowerUpType::Wind);
  std::set<ItemType> pots;
  // If the three pots are equally likely, 50 draws miss one of them less than once in a hundred
  // million runs. The set sorts them by enum value, which gives the order expected below.
  for (int i = 0; i < 50; ++i) pots.insert(MatchHelperTools::GetRandomResourcePot());
  EXPECT_THAT(pots, testing::ElementsAre(ItemType::RP_gold, ItemType::RP_stone, ItemType::RP_wood));

  const Ref<Object> panel = Make(R"(<object name="Panel"><CanvasGroup Alpha="0.5"/>
    <object name="Word"><Image/></object></object>)",
                                 Sheet());
  CanvasGroup& group = *panel->Get<CanvasGroup>();
  MatchHelperTools::FadeInCanvasGroup(group, 1);
  Advance(1.1f);
  EXPECT_EQ(group.Alpha(), 1);
  MatchHelperTools::FadeOutCanvasGroup(group, 1);
  // Runs together with the fade of the group. The two don't disturb each other: the group's alpha
  // ends at 0, while the word's own colour ends at 0.25.
  MatchHelperTools::TweenAlphaRecursive(*panel, 0.25f, 1);
  Advance(1.1f);
  EXPECT_EQ(group.Alpha(), 0);
  EXPECT_EQ(ShownColor(*panel->Child("Word")).a, 0.25f);
}

TEST_F(SparePartsTest, TheCheatPanelNamesTheLevelAndLeadsToTheList) {
  MatchCheats::IsCheatEnabled = true;
  PlayLevel3();
  Tap("CheatPanel/ButtonSlide");
  EXPECT_EQ(Scenes().Find("LevelNameText")->Get<Label>()->Text(),
            LevelFiles().GetRealLevelNameByTextAssetName(Player()));
  Tap("CheatPanel/LevelName");
  EXPECT_TRUE(AdvanceUntil([] { return Scenes().CurrentScene() == "LevelsListScene"; }));
}

// A wrong letter isn't thrown away but becomes the first letter of a new try. In "xabc" the x is
// replaced by the a, and the code is then complete. After a complete "abc", one more a starts
// again as well. The input is static, so it is cleared before each case.
TEST(CheatCode, StartsAgainAtAWrongLetter) {
  MatchCheats::UnlockCheatcode = "abc";
  for (const auto& [typed, kept] :
       {std::pair("ab", "ab"), {"abx", "x"}, {"xabc", "abc"}, {"abca", "a"}}) {
    MatchCheats::InputCheatcode.clear();
    for (const char letter : std::string_view(typed)) MatchCheats::CheckCheatcode(letter);
    EXPECT_EQ(MatchCheats::InputCheatcode, kept);
  }
}

}  // namespace
