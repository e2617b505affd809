// Objects, components, messages and scenes: mostly the order in which things happen.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/log.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> calls;
std::function<void(Component&, std::string_view call)> answerToCall;

std::vector<std::string> TakeCalls() {
  return std::exchange(calls, {});
}

class Witness : public Component {
 public:
  void Created() override { Note("created"); }
  void Enabled() override { Note("enabled"); }
  void Started() override { Note("started"); }
  void Step(float) override { Note("step"); }
  void LateStep(float) override { Note("late"); }
  void Disabled() override { Note("disabled"); }
  void Destroyed() override { Note("destroyed"); }

 private:
  void Note(const std::string& what) {
    calls.push_back(Name() + " " + what);
    if (answerToCall) answerToCall(*this, what);
  }
};

class Plain : public Component {
 public:
  Ref<Object> friendObject;
  int number = 0;
  void Fields(FieldVisitor& field) override {
    field("friend", friendObject);
    field("number", number);
  }
};

void RunFrame(float seconds = 0.1f) {
  GameClock().BeginFrame(seconds);
  Scenes().Advance();
  Scenes().EndFrame();
}

class SceneTest : public testing::Test {
 protected:
  void TearDown() override {
    Scenes().Clear();
    GameClock().Clear();
    calls.clear();
    answerToCall = nullptr;
  }
};

TEST_F(SceneTest, LifeOfAComponent) {
  Object* parent = Scenes().Add("A");
  parent->AddComponent<Witness>();
  EXPECT_THAT(TakeCalls(), ElementsAre("A created", "A enabled"));
  RunFrame();
  EXPECT_THAT(TakeCalls(), ElementsAre("A started", "A step", "A late"));

  parent->SetActive(false);
  RunFrame();
  EXPECT_THAT(TakeCalls(), ElementsAre("A disabled"));
  parent->SetActive(true);
  Scenes().Destroy(parent);
  Scenes().Destroy(parent);
  RunFrame();
  EXPECT_THAT(TakeCalls(),
              ElementsAre("A enabled", "A step", "A late", "A disabled", "A destroyed"));
}

// Whatever a component does to the tree in one of its calls, everyone's calls stay in pairs.
TEST_F(SceneTest, EachCallMayChangeTheTree) {
  const struct {
    const char* what;
    std::function<void(Component& self, Object& parent)> change;
  } changes[] = {
      {"destroys itself", [](auto& self, auto&) { Scenes().Destroy(&self); }},
      {"destroys its object", [](auto& self, auto&) { Scenes().DestroyNow(&self.GetObject()); }},
      {"destroys its parent", [](auto&, auto& parent) { Scenes().DestroyNow(&parent); }},
      {"destroys the last", [](auto&, auto& parent) { Scenes().DestroyNow(parent.Child("A")); }},
      {"destroys the next", [](auto&, auto& parent) { Scenes().DestroyNow(parent.Child("C")); }},
      {"moves out", [](auto& self, auto&) { self.GetObject().SetParent(nullptr); }},
      {"moves to the front", [](auto& self, auto&) { self.GetObject().MoveToFront(); }},
      {"sleeps", [](auto& self, auto&) { self.SetActive(false); }},
      {"wakes", [](auto& self, auto&) { self.SetActive(true); }},
      {"leaves the scene", [](auto&, auto&) { Scenes().Load("Nowhere"); }},
  };
  Object original("Parent");
  for (const char* name : {"A", "B", "C", "D"}) original.Add(name)->AddComponent<Witness>();
  for (const std::string_view when :
       {"created", "enabled", "started", "step", "late", "disabled", "destroyed"}) {
    for (const auto& change : changes) {
      SCOPED_TRACE(std::string(when) + ": " + change.what);
      bool done = false;
      answerToCall = [&](Component& self, std::string_view call) {
        Object* parent = self.GetObject().Parent();
        if (call != when || self.Name() != "B" || !parent || std::exchange(done, true)) return;
        change.change(self, *parent);
      };
      const Ref<Object> copy = Scenes().Copy(original);
      RunFrame();
      if (copy) copy->SetActive(false);
      if (copy) copy->SetActive(true);
      RunFrame();
      Scenes().Clear();
      EXPECT_TRUE(done);
      const std::vector<std::string> all = TakeCalls();
      for (const std::string name : {"A", "B", "C", "D"}) {
        const auto count = [&](const char* call) { return std::ranges::count(all, name + call); };
        EXPECT_EQ(count(" created"), count(" destroyed")) << name;
        EXPECT_EQ(count(" enabled"), count(" disabled")) << name;
      }
    }
  }
}

TEST_F(SceneTest, AllOfATemplateIsCreatedBeforeAnyIsEnabled) {
  Object original("Panel");
  original.AddComponent(ComponentTypeTable::TypeOf<Witness>());
  original.Add("Child")->AddComponent(ComponentTypeTable::TypeOf<Witness>());
  EXPECT_THAT(TakeCalls(), IsEmpty()) << "a template's own components aren't called";

  Object* copy = Scenes().Copy(original);
  EXPECT_EQ(copy->Name(), "Panel(Clone)");
  EXPECT_THAT(TakeCalls(), ElementsAre("Panel(Clone) created", "Child created",
                                       "Panel(Clone) enabled", "Child enabled"));
}

TEST_F(SceneTest, InactiveComponentsStartWhenTheyWake) {
  Object* parent = Scenes().Add("Parent");
  parent->SetActive(false);
  parent->Add("Child")->AddComponent<Witness>();
  RunFrame();
  EXPECT_THAT(TakeCalls(), ElementsAre("Child created"));
  GameClock().After(0.1f, [parent] { parent->SetActive(true); });
  RunFrame();
  EXPECT_THAT(TakeCalls(), ElementsAre("Child enabled", "Child started", "Child late"))
      << "it starts before it is drawn";
  RunFrame();
  EXPECT_THAT(TakeCalls(), ElementsAre("Child step", "Child late"));
}

TEST_F(SceneTest, HandlesAreEmptyAtOnceAndAnObjectMayDestroyItself) {
  Object* parent = Scenes().Add("Parent");
  Ref<Plain> component = parent->Add("Child")->AddComponent<Plain>();
  Ref<Object> object = &component->GetObject();
  component->On("go", [component] {
    Scenes().DestroyNow(component->GetObject().Parent());
    EXPECT_FALSE(component);
  });
  object->AddComponent<Plain>()->On("go", [] { FAIL() << "the object is gone"; });
  object->Send("go");
  EXPECT_FALSE(object);
  EXPECT_EQ(Scenes().Find("Parent"), nullptr);
}

TEST_F(SceneTest, CopiesPointToTheirOwnParts) {
  Object* original = Scenes().Add("Original");
  Object* outside = Scenes().Add("Outside");
  Object* part = original->Add("Part");
  auto* inner = original->AddComponent<Plain>();
  auto* outer = part->AddComponent<Plain>();
  inner->friendObject = part;
  inner->number = 7;
  outer->friendObject = outside;
  outer->SetEnabled(false);

  Object* copy = Scenes().Copy(*original);
  EXPECT_EQ(copy->Get<Plain>()->friendObject.Get(), copy->Child("Part"));
  EXPECT_EQ(copy->Get<Plain>()->number, 7);
  EXPECT_EQ(copy->Child("Part")->Get<Plain>()->friendObject.Get(), outside);
  EXPECT_FALSE(copy->Child("Part")->Get<Plain>()->IsEnabled());
}

TEST_F(SceneTest, SearchGoesInDepthAndTypesAndTagsOnlyCountWhereActive) {
  Object* window = Scenes().Add("Window");
  Object* inner = window->Add("Panel")->Add("Caption");
  Object* outer = window->Add("Caption");
  EXPECT_EQ(Scenes().Find("Caption"), inner);
  EXPECT_EQ(Scenes().Find("/Window/Caption"), outer);
  EXPECT_EQ(Scenes().Find("/Caption"), nullptr);
  EXPECT_EQ(window->Child("Panel/Caption"), inner);
  for (Object* caption : {inner, outer}) {
    caption->SetTag("text");
    caption->AddComponent<Plain>();
  }
  EXPECT_EQ(Scenes().FindByTag("text"), inner);
  inner->Parent()->SetActive(false);
  EXPECT_EQ(Scenes().FindByTag("text"), outer);
  EXPECT_EQ(Scenes().FindComponent<Plain>(), outer->Get<Plain>());
}

TEST_F(SceneTest, AMissingPartIsOneLogLine) {
  Component* window = Scenes().Add("Window")->AddComponent<Plain>();
  window->GetObject().Add("Panel")->Add("Caption");
  std::vector<std::string> logged;
  ListenToLog([&logged](LogLevel, std::string_view line) { logged.emplace_back(line); });
  EXPECT_TRUE(window->Find("Panel/Caption"));
  EXPECT_FALSE(window->Find<Plain>("Panel/Title"));
  EXPECT_FALSE(window->Find<Plain>("Caption")) << "it exists, but has no such component";
  ListenToLog(nullptr);
  EXPECT_THAT(logged, ElementsAre(HasSubstr("Panel/Title"), HasSubstr("Caption")));
}

TEST_F(SceneTest, MessagesReachTheirReceivers) {
  Object* window = Scenes().Add("Window");
  Object* button = window->Add("Panel")->Add("Button");
  std::vector<std::string> heard;
  const auto listen = [&heard](Object* at) {
    at->AddComponent<Plain>()->On("Click", [&heard, at](Object* from) {
      heard.push_back(at->Name() + " from " + (from ? from->Name() : "nobody"));
    });
  };
  listen(window);
  listen(button);
  EXPECT_TRUE(button->SendUp("Click", 2, button));
  EXPECT_FALSE(button->SendUp("Click", 9));
  int logged = 0;
  ListenToLog([&logged](LogLevel, std::string_view) { ++logged; });
  EXPECT_FALSE(window->Send("Other"));
  EXPECT_EQ(logged, 0);
  EXPECT_FALSE(window->Send("Other", nullptr, Object::Receiver::Wanted));
  EXPECT_EQ(logged, 1);
  ListenToLog(nullptr);
  window->Broadcast("Click");
  EXPECT_THAT(heard, ElementsAre("Window from Button", "Window from nobody", "Button from nobody"));
}

TEST_F(SceneTest, WorldPlaceSurvivesANewParent) {
  Object* turned = Scenes().Add("Turned");
  turned->SetPosition({3, 4});
  turned->SetRotation(90);
  turned->SetScale({-2, 2});  // mirrored as well
  Object* child = Scenes().Add("Child");
  child->SetPosition({5, 6});
  child->SetRotation(30);
  child->SetScale({1, 3});
  const Matrix before = child->ToWorld();
  child->SetParent(turned, Object::Keep::World);
  for (const Vec2 point : {Vec2{0, 0}, Vec2{1, 0}, Vec2{0, 1}}) {
    EXPECT_LT(Distance(child->ToWorld().Apply(point), before.Apply(point)), 1e-5f);
  }
  EXPECT_NEAR(child->Position().x, -1, 1e-5);
  EXPECT_NEAR(child->Position().y, -1, 1e-5);

  turned->SetPosition({0, 0});  // moves the child along
  EXPECT_NEAR(child->WorldPosition().x, 2, 1e-5);
  turned->SetParent(child);  // refused: it would hang below itself
  EXPECT_EQ(turned->Parent(), nullptr);
}

TEST_F(SceneTest, RectanglesFollowTheirAnchors) {
  Object* canvas = Scenes().Add("Canvas");
  canvas->MakeRect().SetSizeDelta({1920, 1080});
  RectLayout& corner = canvas->Add("Corner")->MakeRect();
  corner.SetAnchor({1, 1});
  corner.SetPivot({1, 1});
  corner.SetSizeDelta({100, 50});
  corner.SetAnchoredPosition({-10, -20});
  RectLayout& strip = canvas->Add("Strip")->MakeRect();
  strip.SetPivot({0, 0.5f});
  strip.Stretch(30, 0, 50, 1000);

  canvas->Rect()->SetSizeDelta({2000, 1000});
  EXPECT_EQ(corner.Place(), (Vec2{990, 480}));
  EXPECT_EQ(strip.Size(), (Vec2{1920, 0}));
  EXPECT_EQ(strip.Place(), (Vec2{-970, -500}));
}

TEST_F(SceneTest, KeptObjectsOutliveTheScene) {
  Object* kept = Scenes().Add("Root");
  Object* child = kept->Add("Child");
  Ref<Object> other = Scenes().Add("Other");
  const auto endless = []() -> Routine {
    for (;;) co_await NextFrame();
  };
  const RoutineHandle routine = child->AddComponent<Plain>()->Run(endless());
  Scenes().KeepAcrossScenes(kept);
  Scenes().Load("Nowhere");
  EXPECT_TRUE(other) << "the change waits for the end of the frame";
  RunFrame();
  EXPECT_FALSE(other);
  EXPECT_EQ(Scenes().Find("/Root/Child"), child);
  RunFrame();
  EXPECT_TRUE(routine.IsRunning());
}

}  // namespace
