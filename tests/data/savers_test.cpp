#include "data/savers.h"

#include <filesystem>
#include <fstream>

#include "data/database_user.h"
#include "tests/data/player_fixture.h"

using SaversTest = PlayerTest;

TEST_F(SaversTest, ARecordComesBackFromItsFile) {
  const std::string file = testing::TempDir() + fmt::format("saver_{}", getpid());
  EXPECT_FALSE(XMLSaver<UserData>::Load(file));
  EXPECT_FALSE(BinarySaver<UserData>::Load(file));
  EXPECT_EQ(log, "");

  Player().Name = " <Ann> & \"Bob\"\n";
  Player().SavedActiveLevelData.Cells[7].HighlightedCells = {{1, 2}, {3, -4}};
  const std::string saved = ToJsonText(Player());
  ASSERT_TRUE(XMLSaver<UserData>::Save(Player(), file));
  EXPECT_EQ(ToJsonText(XMLSaver<UserData>::Load(file).value()), saved);
  EXPECT_FALSE(BinarySaver<UserData>::Load(file));
  EXPECT_TRUE(HasLogged("Failed to deserialize. Reason: "));
  ASSERT_TRUE(BinarySaver<UserData>::Save(Player(), file));
  EXPECT_EQ(ToJsonText(BinarySaver<UserData>::Load(file).value()), saved);
  EXPECT_FALSE(XMLSaver<UserData>::Load(file));

  // Another type reads the fields that it has by name.
  EXPECT_EQ(BinarySaver<DailyReward>::Load(file).value().Amount1, 0);
  EXPECT_EQ(BinarySaver<DatabaseUser>::Load(file).value().Name, Player().Name);
  std::filesystem::remove(file);
  EXPECT_FALSE(XMLSaver<UserData>::Save(Player(), "/dev/null/file"));
  EXPECT_TRUE(HasLogged("Failed to serialize. Reason: Not a directory"));
}
