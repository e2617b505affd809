/*
 * Feeds small XML texts to ReadWindowLayout and checks the layout it returns, or the log when it
 * returns none. The texts are given in the code, so no shipped layout is involved. The first test
 * goes through TemplateOf, which reduces a layout to the folder and name of its first layer, while
 * the others look at the root's attributes and at the messages for broken texts.
 */
#include "ui/window_layout.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/log.h"

using testing::ElementsAre;

namespace {

std::string TemplateOf(const char* layer, LayoutKind kind) {
  const auto layout = ReadWindowLayout(
      "own", "<w scale=\"1\"><layer x=\"3\" y=\"-4\" name=\"" + std::string(layer) + "\"/></w>",
      kind);
  // A text that can't be read gives a word that no test expects, so the comparison fails without
  // touching an empty layout.
  if (!layout) return "unreadable";
  EXPECT_EQ(layout->layers[0].position, (Vec2{3, -4}));
  return layout->layers[0].folder + "/" + layout->layers[0].name;
}

}  // namespace

TEST(WindowLayoutTest, ALayerMayComeFromAnotherFolder) {
  EXPECT_EQ(TemplateOf("ButtonNo", LayoutKind::Window), "own/ButtonNo");
  EXPECT_EQ(TemplateOf("common.ButtonYes", LayoutKind::Window), "common/ButtonYes");
  // Only the first two parts count. In a pop-up a dot is an ordinary character of the name.
  EXPECT_EQ(TemplateOf("a.b.c", LayoutKind::Window), "a/b");
  EXPECT_EQ(TemplateOf("x.y", LayoutKind::PopUp), "own/x.y");
}

TEST(WindowLayoutTest, TheRootSaysHowTheWindowIsDrawn) {
  struct Case {
    const char* attributes;
    bool rescale;
    int order;
    const char* layer;
  };
  const Case cases[] = {
      {"", true, 0, "UI"},
      {"rescale=\"true\" orderinlayer=\"5\"", true, 5, "UI"},
      {"rescale=\"True\" orderinlayer=\"0\" layername=\"Top\"", false, 0, "Top"},
  };
  for (const Case& c : cases) {
    const std::string text = "<window scale=\"1.5\" " + std::string(c.attributes) + "/>";
    const auto layout = ReadWindowLayout("w", text, LayoutKind::Window);
    ASSERT_TRUE(layout) << text;
    EXPECT_EQ(layout->scale, 1.5f);
    EXPECT_EQ(layout->rescale, c.rescale) << text;
    EXPECT_EQ(layout->orderInLayer, c.order) << text;
    EXPECT_EQ(layout->layerName, c.layer) << text;
  }
}

TEST(WindowLayoutTest, SaysWhereItIsBroken) {
  std::vector<std::string> log;
  // The line is a view, so a copy is kept. The listener refers to a local variable and has to be
  // taken off before that goes.
  ListenToLog([&log](LogLevel, std::string_view line) { log.emplace_back(line); });
  EXPECT_FALSE(ReadWindowLayout(
      "w", "<w>\n<layer name=\"a\" x=\"1.5\" y=\"2\"/>\n<layer x=\"1\" y=\"1\"/></w>",
      LayoutKind::Window));
  EXPECT_FALSE(ReadWindowLayout("w", "<w scale=\"1\">", LayoutKind::Window));
  ListenToLog(nullptr);
  EXPECT_THAT(log,
              ElementsAre("UiXml/w:1: <w> needs a number as \"scale\"",
                          "UiXml/w:2: <layer> needs a number as \"x\"",
                          "UiXml/w:3: the layer has no name", testing::StartsWith("UiXml/w:")));
}
