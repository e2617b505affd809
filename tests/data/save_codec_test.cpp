#include "data/save_codec.h"

#include <gtest/gtest.h>

#include "engine/basics/random.h"

// Another gzip wrote these strings.
TEST(SaveCodec, ReadsStringsOfOtherWriters) {
  EXPECT_EQ(GZipHelper::Decompress("EQAAAB+LCAAAAAAAAP+rVvJLzE1VslI6vPLD/BkNSrUAvLEFOhEAAAA="),
            "{\"Name\":\"\u00e9\U0001f600\"}");
  EXPECT_EQ(GZipHelper::Decompress("AAAAAB+LCAAAAAAAAP8DAAAAAAAAAAAA"), "");
}

TEST(SaveCodec, GivesBackWhatItWrote) {
  Random random(7);
  std::string text;
  // Short, and long enough to be compressed in several parts
  for (std::size_t length : {0, 1, 2, 3, 1000, 300'000, 1'500'000}) {
    while (text.size() < length) text += static_cast<char>(random.Range('a', 'f'));
    EXPECT_TRUE(GZipHelper::Decompress(GZipHelper::Compress(text)) == text) << length;
  }
}

TEST(SaveCodec, RefusesDamagedStrings) {
  const std::string good = GZipHelper::Compress(std::string(5000, 'x') + "end");
  const auto withLength = [&](const char* start) { return start + good.substr(4); };
  for (const std::string& text : {
           std::string("AAAA"), std::string("====A==="), good.substr(1), good.substr(0, 24),
           good.substr(0, 8) + "!" + good.substr(9),
           withLength("////"),  // a length below zero
           withLength("AAAA"),  // shorter than the text
           withLength("//8A"),  // longer than the text
       }) {
    EXPECT_FALSE(GZipHelper::Decompress(text)) << text;
  }
}
