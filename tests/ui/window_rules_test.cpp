// Calculations of windows that need no scene.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ui/base_pop_up_controller.h"
#include "ui/base_ui_controller.h"
#include "ui/windows/language_select_window_ui_controller.h"
#include "ui/windows/promo_codes.h"
#include "ui/windows/user_selection_window_ui_controller.h"

TEST(WindowRulesTest, WindowsShrinkOnNarrowScreensOnly) {
  // 1440 / 1920 = 0.75. A canvas wider than 1920 doesn't enlarge the window, and the window's own
  // scale is multiplied in: 1.2 * 0.75 = 0.9.
  EXPECT_FLOAT_EQ(ScaleOnCanvas(1, {1440, 1080}), 0.75f);
  EXPECT_FLOAT_EQ(ScaleOnCanvas(1, {2400, 1080}), 1);
  EXPECT_FLOAT_EQ(ScaleOnCanvas(1.2f, {1440, 1080}), 0.9f);
}

TEST(WindowRulesTest, PopUpsStayOnTheCanvas) {
  // Places count from the middle of the canvas, so the limits for opposite corners differ only in
  // sign. A place that already fits comes back unchanged.
  const auto keep = [](Vec2 place) {
    return KeepOnCanvas(place, {300, 200}, {0.5f, 0.5f}, {1920, 1080}, {90, 90});
  };
  EXPECT_EQ(keep({100, 50}), (Vec2{100, 50}));
  EXPECT_EQ(keep({800, 500}), (Vec2{645, 350}));
  EXPECT_EQ(keep({-800, -500}), (Vec2{-645, -350}));
}

TEST(WindowRulesTest, LanguageButtonsFillTheirPanel) {
  // 22 buttons at four in a row make five full rows and one of two.
  const std::vector<Vec2> places = AllocateButtons(22, {1260, 700}, {232, 80});
  ASSERT_EQ(places.size(), 22u);
  const auto inRow = [&](float y) {
    return std::ranges::count_if(places, [y](Vec2 place) { return place.y == y; });
  };
  EXPECT_EQ(inRow(places.front().y), 4);
  EXPECT_EQ(inRow(places.back().y), 2) << "the last row is spread over the width:";
  // The last two buttons lie about as far left as right of the middle.
  EXPECT_NEAR(places[20].x, -places[21].x, 60);
  for (const Vec2 place : places) {
    // 116 and 40 are half a button, 630 and 350 half the panel, so no button sticks out.
    EXPECT_LE(std::abs(place.x) + 116, 630);
    EXPECT_LE(std::abs(place.y) + 40, 350);
  }
  // Nothing is placed when the buttons don't fit: a button 232 wide can't go into a panel of 100.
  EXPECT_THAT(AllocateButtons(22, {1260, 400}, {232, 80}), testing::IsEmpty());
  EXPECT_THAT(AllocateButtons(3, {100, 400}, {232, 80}), testing::IsEmpty());
}

TEST(WindowRulesTest, TheListOfPlayersEndsWithTheLastFour) {
  EXPECT_EQ(FirstSeenUser(0, 6), 0);
  // At the end of the scroll, 6 - 4 = 2 is the first row in sight. Four players fit without
  // scrolling.
  EXPECT_EQ(FirstSeenUser(1, 6), 2);
  EXPECT_EQ(FirstSeenUser(1, 4), 0);
  EXPECT_FLOAT_EQ(RestoredScroll({6, 0.5f}, 6), 0.5f);
  // A place saved with 5 players is adapted to the 6 there are now, and one saved with none starts
  // at the top.
  EXPECT_FLOAT_EQ(RestoredScroll({5, 0.5f}, 6), 0.6f);
  EXPECT_FLOAT_EQ(RestoredScroll({0, 0.5f}, 6), 0);
}

TEST(PromoCodesTest, FindsServiceCodesInTheirOrder) {
  using Action = ServiceCode::Action;
  ServiceCodes codes;
  // Codes are matched by how they begin and the first match wins, so "back2" must stand before
  // "back". The last field asks for the whole code, which is why "jumps" isn't found.
  codes.codes = {{Action::DownloadSave, "get=", false},
                 {Action::RestoreBackupVersion, "back2", false},
                 {Action::RestoreBackup, "back", false},
                 {Action::LevelJump, "jump", true}};
  EXPECT_EQ(codes.Match("BACK2x"), Action::RestoreBackupVersion);
  EXPECT_EQ(codes.Match("back3"), Action::RestoreBackup);
  EXPECT_EQ(codes.Match("jumps"), Action::None);
  EXPECT_EQ(codes.Match(""), Action::None);

  // Without an address for the files there is nothing to build on. After that, the name is the
  // text between the first and the second "=".
  EXPECT_EQ(AddressOfSave(codes, "get=mira"), "");
  codes.saveFilesAddress = "saves.example/";
  EXPECT_EQ(AddressOfSave(codes, "get=mira=x"), "https://saves.example/mira.die");
  EXPECT_EQ(AddressOfSave(codes, "get="), "https://saves.example/.die");
  EXPECT_EQ(AddressOfSave(codes, "get=../other"), "");
}

TEST(PromoCodesTest, AreMatchedInAnyCase) {
  // The × stands in the middle of the Latin capitals in Unicode. Adding 32, as for the letters
  // around it, would turn it into ÷.
  EXPECT_EQ(LowerCase("GLÜCK Подарок ЁЇҐ ŁŻČŐ 日本×"), "glück подарок ёїґ łżčő 日本×");
}
