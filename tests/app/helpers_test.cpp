#include "app/helpers.h"

#include <gtest/gtest.h>

#include "app/move_spline_action.h"
#include "app/safe_area.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"

TEST(Chance, IsExactAtItsEnds) {
  Random random;
  int hits = 0;
  for (int i = 0; i < 9900; ++i) {
    EXPECT_FALSE(HelperFunctions::GetEventWithChance(1, random));
    EXPECT_TRUE(HelperFunctions::GetEventWithChance(100, random));
    hits += HelperFunctions::GetEventWithChance(20, random);
  }
  EXPECT_NEAR(hits, 1900, 200);
}

TEST(MoveSpline, FollowsACurveAndEndsAtOnceWithoutTime) {
  Object* leaf = Scenes().Add("Leaf");
  const std::vector<Vec2> shape{{0, 0}, {0.5f, 0.25f}, {1, 0}};
  MoveSplineAction flight(leaf, shape, {10, 0}, {10, 4}, 2);
  flight.Update(1);
  EXPECT_EQ(leaf->Position(), (Vec2{9, 2}));
  flight.Update(1.5f);
  EXPECT_EQ(leaf->Position(), (Vec2{10, 4}));
  EXPECT_TRUE(flight.IsComplete());
  MoveSplineAction(leaf, shape, {0, 0}, {3, 3}, 0).Update(0);
  EXPECT_EQ(leaf->Position(), (Vec2{3, 3}));
  Scenes().Clear();
}

TEST(ScreenRect, CountsFromTheUpperLeftCorner) {
  Canvas& canvas = *Scenes().Add("Canvas")->AddComponent<Canvas>();
  canvas.SetReference({960, 540}, 1);  // two pixels are one unit
  canvas.FitToScreen();
  Object& element = *Scenes().Add("Element", &canvas.GetObject());
  element.MakeRect().SetAnchor({0, 1});
  element.Rect()->SetPivot({0, 1});
  element.Rect()->SetSize({100, 50});
  element.Rect()->SetAnchoredPosition({10, -20});
  EXPECT_EQ(GetScreenRect(element, canvas), (Rect{20, 40, 200, 100}));
  Scenes().Clear();
}

TEST(SafeArea, KnowsNotchedPhonesByTheirModel) {
  SafeAreaTable table;
  table.screens = {{{2340, 1080}, {2200, 1080}, {{"Acme", {"One"}}, {"Plain", {}}}}};
  Device phone;
  phone.model = "Acme One";
  phone.screenWidth = 2340;
  phone.safeArea = {0, 0, 2340, 1080};
  EXPECT_EQ(NotchInset(phone, SafeAreaOf(phone, table)), 70);
  phone.model = "Plain One";
  EXPECT_EQ(NotchInset(phone, SafeAreaOf(phone, table)), 0);
  phone.safeArea = {90, 0, 2160, 1050};
  EXPECT_EQ(NotchInset(phone, SafeAreaOf(phone, table)), 90);
}

TEST(Helpers, ARecordSurvivesItsEncoding) {
  struct Note {
    std::string text;
    void Fields(FieldVisitor& field) { field("text", text); }
  };
  const std::string word = Helpers::ObjectToStr(Note{"a \"b\""});
  EXPECT_EQ(Helpers::StrToObject<Note>(word).value_or(Note{}).text, "a \"b\"");
  EXPECT_FALSE(Helpers::StrToObject<Note>(word.substr(4)));
}
