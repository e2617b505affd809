#include "app/helpers.h"

#include <gtest/gtest.h>

#include "app/safe_area.h"
#include "engine/platform.h"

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
