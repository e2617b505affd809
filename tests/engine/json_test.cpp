#include "engine/files/json.h"

#include <gtest/gtest.h>

#include "engine/basics/ordered_map.h"
#include "engine/files/fields.h"

namespace {

struct Place {
  std::string name;
  std::int64_t ticks = 7;
  double x = 0;
  bool isOpen = false;
  std::vector<int> roads;
  std::vector<Place> inner;

  void Fields(FieldVisitor& field) {
    field("name", name);
    field("ticks", ticks);
    field("x", x);
    field("isOpen", isOpen);
    field("roads", roads);
    field("inner", inner);
  }
};

Place Read(const std::string& text, JsonDocument::Check check = JsonDocument::Check::All) {
  const JsonDocument document(text, check);
  EXPECT_TRUE(document.Ok()) << document.Error();
  Place place;
  FromJson(document.Root(), place);
  return place;
}

}  // namespace

TEST(Json, RecordsComeBackInWhateverOrder) {
  const std::string text =
      R"({"name":"a\"\\\u0001","ticks":-637430687999999999,"x":0.1,"isOpen":true,)"
      R"("roads":[1,-2],"inner":[{"name":"","ticks":7,"x":0,"isOpen":false,"roads":[],"inner":[]}]})";
  EXPECT_EQ(ToJsonText(Read(text)), text);

  const Place place = Read(R"( { "inner" : [ {"x": 2.5e1} , {} ], "unknown": {"a": [1, {"x": 3}]},
    "roads": [ 4.0 , 5 ], "isOpen": "no", "ticks": 1e99, "name": "\u00e9\ud83d\ude00\/" } )");
  EXPECT_EQ(place.inner.size(), 2u);
  EXPECT_EQ(place.inner[0].x, 25);
  EXPECT_EQ(place.roads, (std::vector{4, 5}));
  EXPECT_EQ(place.ticks, 7);
  EXPECT_FALSE(place.isOpen);
  EXPECT_EQ(place.name, "\u00e9\U0001f600/");
}

TEST(Json, ABrokenCharacterCostsNothingElse) {
  EXPECT_EQ(Read("{\"name\": \"Ann\xc3\", \"ticks\": 8}").name, "Ann?");
  EXPECT_EQ(Read("\xef\xbb\xbf{\"ticks\": 8}").ticks, 8) << "a byte order mark";
  const Place half = Read(R"({"name": "\ud83d", "ticks": 8})", JsonDocument::Check::None);
  EXPECT_EQ(half.name, "");
  EXPECT_EQ(half.ticks, 8);
}

TEST(Json, FaultsAreReportedWithTheirLine) {
  for (const char* text : {"", "{", "[1 2]", "{\"a\"}", "{\"a\":}", "{1:2}", "[1,]", "tru", "\"a",
                           "\"\\x\"", "\"\\u12g4\"", "1 2", "[1}", "-", "1.", "1e", "\"\n\""}) {
    EXPECT_FALSE(JsonDocument(text).Ok()) << text;
    const JsonDocument unchecked(text, JsonDocument::Check::None);
    Place place;
    try {
      FromJson(unchecked.Root(), place);
    } catch (const std::runtime_error&) {
    }
  }
  for (const char* text : {"{\n\"a\": 1,\n\"b\" 2}", "{\n\"a\": 1,\n\"b: 2,\n\"c\": 3}",
                           "{\n\"a\": 1,\n\"b\": nul}", "{\n\"a\": 1,\n\"b\": {}"}) {
    EXPECT_TRUE(JsonDocument(text).Error().starts_with("line 3: ")) << JsonDocument(text).Error();
  }
  EXPECT_FALSE(JsonDocument(std::string(10'000, '[') + std::string(10'000, ']')).Ok());
  EXPECT_TRUE(JsonDocument(std::string(100, '[') + std::string(100, ']')).Ok());
}

TEST(Json, AListThatWouldTakeMinutesToSortIsRefused) {
  std::string text = R"({"_keys":[)";
  for (int key = 400'000; key > 1; --key) text += std::to_string(key) + ",";
  text += R"(1],"_values":[]})";
  EXPECT_FALSE(JsonDocument(text).Ok());
  const JsonDocument unchecked(text, JsonDocument::Check::None);  // as a save is read
  OrderedMap<int, int> map;
  EXPECT_THROW(FieldType<decltype(map)>::FromJson(map, unchecked.Root()), std::runtime_error);
}

TEST(Json, ADictionaryMayNameItsValuesBeforeItsKeys) {
  OrderedMap<std::string, int> map;
  FieldType<decltype(map)>::FromJson(map,
                                     JsonDocument(R"({"_values":[1,2],"_keys":["a","b"]})").Root());
  EXPECT_EQ(map.Get("b"), 2);
}
