// Templates, data files and paths of the resource store, read from a small store on disk.
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct GateStep {
  std::string name;
  Ref<Object> target;
  void Fields(FieldVisitor& field) {
    field("name", name);
    field("target", target);
  }
};

class Gate : public Component {
 public:
  int price = 1;
  std::vector<float> weights;
  std::vector<GateStep> steps;
  Ref<Gate> twin;
  std::vector<SpriteRef> pictures;
  SoundRef creak;
  void Fields(FieldVisitor& field) override {
    field("price", price);
    field("weights", weights);
    field("step", steps);
    field("twin", twin);
    field("pictures", pictures);
    field("creak", creak);
  }
};

class TemplateTest : public testing::Test {
 protected:
  void SetUp() override {
    ComponentTypes().Add<Gate>("Gate");
    _folder = std::filesystem::temp_directory_path() / ("store_" + std::to_string(getpid()));
    std::filesystem::create_directories(_folder);
    ListenToLog([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors.emplace_back(text);
    });
    Resources().Open(_folder.string(), _folder.string());
    errors.clear();  // this store has no pictures
  }
  void TearDown() override {
    ListenToLog(nullptr);
    Scenes().Clear();
    Resources().Open("", "");
    std::filesystem::remove_all(_folder);
  }
  void Write(const std::string& file, const std::string& text) {
    std::filesystem::create_directories((_folder / file).parent_path());
    std::ofstream(_folder / file) << text;
  }

  std::vector<std::string> errors;

 private:
  std::filesystem::path _folder;
};

TEST_F(TemplateTest, BuildsOnAnotherTemplate) {
  Write("Prefabs/common.xml", R"(<templates>
    <object name="Panel" size="300 100" active="false">
      <Gate price="5" weights="1, 2.5"/>
      <object name="Label" position="1 2"/>
      <object name="Old"/>
    </object>
  </templates>)");
  Write("Prefabs/window.xml", R"(<templates>
    <object name="Base" base="common/Panel" anchor="1 0"/>
    <object name="Shop" base="Base" active="true">
      <Gate price="9" twin="Label">
        <step name="first" target="Label"/>
        <step name="second" target="."/>
      </Gate>
      <object name="Label" scale="2"><Gate/></object>
      <object name="Old" remove="true"/>
    </object>
  </templates>)");

  Object* shop = Scenes().Make("Prefabs/window/Shop");
  ASSERT_TRUE(shop);
  EXPECT_THAT(errors, IsEmpty());
  EXPECT_EQ(shop->Name(), "Shop(Clone)");
  EXPECT_TRUE(shop->IsActive());
  EXPECT_EQ(shop->Rect()->SizeDelta(), (Vec2{300, 100}));
  EXPECT_EQ(shop->Rect()->AnchorMin(), (Vec2{1, 0}));
  EXPECT_EQ(shop->ChildCount(), 1u);
  Object* label = shop->Child("Label");
  EXPECT_EQ(label->Position(), (Vec2{1, 2}));
  EXPECT_EQ(label->Scale(), (Vec2{2, 2}));

  const Gate* gate = shop->Get<Gate>();
  EXPECT_EQ(gate->price, 9);
  EXPECT_THAT(gate->weights, ElementsAre(1, 2.5f));
  EXPECT_EQ(gate->twin.Get(), label->Get<Gate>()) << "points into the copy, not into the template";
  ASSERT_EQ(gate->steps.size(), 2u);
  EXPECT_EQ(gate->steps[0].target.Get(), label);
  EXPECT_EQ(gate->steps[1].target.Get(), shop);
}

TEST_F(TemplateTest, MistakesAreOneLineEachAndTheRestIsRead) {
  Write("Prefabs/bad.xml", R"(<templates>
    <object name="Gate" colour="red">
      <Gate price="many" size="3"/>
      <Missing/>
      <Gate pictures="art/a, art/b"/>
      <Gate creak="Sounds/none"/>
      <object name="Child" base="Nowhere"/>
      <object name="Last"/>
    </object>
    <object name="Loop" base="Loop"/>
  </templates>)");
  Write("Prefabs/broken.xml", "<templates>\n<object name=\"A\">\n</templates>");

  const Object* gate = Resources().Template("Prefabs/bad/Gate");
  ASSERT_TRUE(gate);
  EXPECT_EQ(gate->ChildCount(), 2u);
  EXPECT_THAT(errors, ElementsAre(HasSubstr("Prefabs/bad:2: an object has no attribute \"colour\""),
                                  HasSubstr("Prefabs/bad:3: price=\"many\""),
                                  HasSubstr("Prefabs/bad:3: <Gate> has no field \"size\""),
                                  HasSubstr("Prefabs/bad:4: there is no component \"Missing\""),
                                  "Prefabs/bad:5: there is no picture \"art/a\"",
                                  "Prefabs/bad:5: there is no picture \"art/b\"",
                                  "Prefabs/bad:6: there is no sound \"Sounds/none\"",
                                  HasSubstr("Prefabs/bad:7: there is no template \"Nowhere\"")));
  errors.clear();
  EXPECT_TRUE(Resources().Template("Prefabs/bad/Loop"));
  EXPECT_THAT(errors.front(), HasSubstr("builds on itself"));
  errors.clear();
  EXPECT_EQ(Resources().Template("Prefabs/broken/A"), nullptr);
  EXPECT_THAT(errors.front(), HasSubstr("Prefabs/broken:3"));
}

TEST_F(TemplateTest, ASceneFindsItsPartsWhileItIsCreated) {
  class Finder : public Component {
   public:
    void Created() override {
      EXPECT_TRUE(Scenes().Find("/Second"));
      EXPECT_TRUE(Scenes().FindComponent<Gate>());
      EXPECT_TRUE(Run(Wait()).IsRunning());
    }
    static Routine Wait() { co_await NextFrame(); }
  };
  ComponentTypes().Add<Finder>("Finder");
  Write(
      "Scenes/Start.xml",
      R"(<scene><object name="First"><Finder/></object><object name="Second"><Gate/></object></scene>)");
  Scenes().Load("Start");
  Scenes().EndFrame();
  EXPECT_EQ(Scenes().Roots().size(), 2u);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(TemplateTest, DataAndPaths) {
  struct Book {
    std::string title;
    std::vector<int> pages;
    Color cover;
    SpriteRef picture;
    void Fields(FieldVisitor& field) {
      field("title", title);
      field("pages", pages);
      field("cover", cover);
      field("picture", picture);
    }
  };
  Write("Data/book_2.json", R"({"title": "Zwölf", "pages": [1, 2], "cover": "#ff000080"})");
  Write("Data/book_10.json", "{\n\"title\": }");
  const auto book = Resources().Data<Book>("Data/book_2");
  ASSERT_TRUE(book);
  EXPECT_EQ(book->title, "Zwölf");
  EXPECT_THAT(book->pages, ElementsAre(1, 2));
  EXPECT_FLOAT_EQ(book->cover.a, 128 / 255.0f);
  EXPECT_EQ(Resources().Data<Book>("Data/book_2"), book);
  EXPECT_THAT(Resources().List("Data"), ElementsAre("Data/book_2", "Data/book_10"));

  EXPECT_EQ(Resources().Data<Book>("Data/book_10"), nullptr);
  Write("Data/book_11.json", R"({"picture": "art/none"})");
  EXPECT_TRUE(Resources().Data<Book>("Data/book_11"));
  EXPECT_THAT(errors, ElementsAre(HasSubstr("Data/book_10: line 2"),
                                  "Data/book_11: there is no picture \"art/none\""));

  for (const char* path : {"/etc/passwd", "../secret", "a/../../b", "C:x", "a\\b", ""}) {
    EXPECT_FALSE(IsSafePath(path)) << path;
  }
  for (const char* path : {"a/b", "a..b/c", "..."}) EXPECT_TRUE(IsSafePath(path)) << path;
}

}  // namespace
