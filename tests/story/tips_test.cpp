// Tips, their fader and their window, away from any board.
#include "story/tips/tips.h"

#include <gmock/gmock.h>

#include <set>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "story/tips/arrow_script.h"
#include "story/tips/tip_placement.h"
#include "story/tips/tutorial_fader_creator.h"
#include "story/tips/tutorials.h"
#include "story/tips/witch_controller.h"
#include "tests/story/stage_fixture.h"
#include "ui/pieces/canvas_places.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr Vec2 kHalf{960, 540};

void ExpectNear(Vec2 actual, Vec2 expected) {
  EXPECT_NEAR(actual.x, expected.x, 0.1f);
  EXPECT_NEAR(actual.y, expected.y, 0.1f);
}

TEST(TipPlacement, PutsTheBubbleWhereThereIsRoom) {
  struct Case {
    Vec2 at;
    std::string_view align;
    float degrees;
    Vec2 body;
  };
  for (const Case& tip :
       {Case{{600, 0}, "", 90, {-311.5f, 0}}, Case{{0, 300}, "", 180, {0, -215.5f}},
        Case{{-800, 100}, "", -90, {311.5f, -27.78f}},
        Case{{900, 300}, "TUA_Bottom", 0, {-150, 215.5f}},
        Case{{-1, 500}, "leftorright", -90, {311.5f, -90}}}) {
    const TipPlacement placement = PlaceAtCoordinates(tip.at, tip.align, kHalf);
    EXPECT_EQ(PointingDegrees(placement.side), tip.degrees);
    ExpectNear(placement.body, tip.body);
  }
  const TipPlacement inCorner = PlaceAtObject({-900, -500}, -1, kHalf);
  ExpectNear(inCorner.arrow, {0, 30});
  ExpectNear(inCorner.body, {200, 245.5f});
}

TEST(FaderMask, IsClearInItsHolesWithoutSeamsButNeverAtTheCorner) {
  const Rect holes[] = {
      {0.5f, 0.5f, 0.0401f, 0.1f}, {0.5401f, 0.5f, 0.04f, 0.1f}, {-1, -1, 1.1f, 1.1f}};
  const FaderMask mask(holes);
  for (int x = 96; x <= 110; ++x) EXPECT_NEAR(mask.At(x, 58), 0, 0.01f) << x;
  EXPECT_EQ(mask.At(95, 58), 1);
  EXPECT_EQ(mask.At(1, 1), 0);
  EXPECT_EQ(mask.At(0, 1) + mask.At(1, 0), 2);
}

TEST(Witch, FliesEveryWayButNoneTwiceInARow) {
  Random random(1);
  std::set<int> flown;
  for (int i = 0, clip = 0; i < 50; ++i) {
    const int before = std::exchange(clip, NextClipNumber(clip, 3, random));
    EXPECT_NE(clip, before);
    flown.insert(clip);
  }
  EXPECT_THAT(flown, ElementsAre(1, 2, 3));
  EXPECT_EQ(NextClipNumber(1, 1, random), 1);
}

class Tips : public StageTest {
 protected:
  Tips() { Scenes().Add("Tutorials")->AddComponent<Tutorials>(); }

  static std::vector<std::string> Showing() {
    return Tutorials::Instance()->CurrentTutorials.Ids();
  }
  static Object* Target(Vec2 at) {
    Object* target = UICanvas()->Add("Target");
    target->MakeRect().SetSize({120, 120});
    target->SetPosition(at);
    return target;
  }
};

TEST_F(Tips, TakeTurnsByTheirSlotsAndComeOnce) {
  int closed = 0;
  EXPECT_TRUE(ShowTip("Tutorial_3", {.onClose = [&] { ++closed; }}));
  EXPECT_FALSE(ShowTip("Tutorial_6"));
  ShowTip("Tutorial_10");
  ShowTip("Tutorial_4", {.destroyWithObject = true});
  EXPECT_FALSE(Player().IsTutorialShowed("Tutorial_6"));
  CloseTip("Tutorial_3");
  EXPECT_THAT(Showing(), ElementsAre("Tutorial_6"));
  ShowTip("Tutorial_13");
  CloseTip("");
  EXPECT_THAT(Showing(), ElementsAre("Tutorial_13"));
  CloseTip("Tutorial_10");
  CloseTip("Tutorial_13");
  EXPECT_THAT(Showing(), IsEmpty());
  EXPECT_FALSE(Player().IsTutorialShowed("Tutorial_4")) << "its chip was destroyed";
  EXPECT_FALSE(ShowTip("Tutorial_3"));
  EXPECT_EQ(closed, 1);

  PauseTips(true);
  EXPECT_FALSE(ShowTip("Tutorial_16"));
  PauseTips(false);
  HoldTips("Tutorial_65");
  EXPECT_FALSE(ShowTip("Tutorial_16"));
  EXPECT_TRUE(ShowTip("Tutorial_2", {.onClose = [&] { ++closed; }}));
  ReleaseTips("Tutorial_65");
  EventManager::OnTutorialCloseNeededEvent.Call({{"id", "Tutorial_2"}, {"ignoreCallback", false}});
  EXPECT_THAT(Showing(), ElementsAre("Tutorial_16"));
  EXPECT_EQ(closed, 1);
}

TEST_F(Tips, GiveWayToALessonAndComeAgain) {
  EXPECT_TRUE(ShowTip("Tutorial_4"));
  Advance(3);
  EXPECT_TRUE(ShowTip("Tutorial_61"));
  Advance(1);
  EXPECT_FALSE(IsTipShowing("Tutorial_4") || WasTipSeen("Tutorial_4"));
}

TEST_F(Tips, OfferHelpOnlyIfThereIsAPageAndTheirButtonWorks) {
  const auto showAndPointAt = [this](const std::string& id, const TipOptions& options) {
    ShowTip(id, options);
    Advance(1);
    GameInput().FeedTouch(0, Touch::Phase::Held, ObjectToScreen({}, *FindShown(id + "/TipBody")));
    Advance(0.5f);
    return FindShown(id + "/TipBody")->Child("Button")->Get<CanvasGroup>()->Alpha();
  };
  EXPECT_EQ(showAndPointAt("Tutorial_45", {.onlyClickable = kNoButton}), 0);
  CloseTip("Tutorial_45");
  EXPECT_EQ(showAndPointAt("Tutorial_14", {}), 0) << "no page is about tributes";
  CloseTip("Tutorial_14");
  EXPECT_EQ(showAndPointAt("Tutorial_74", {}), 1);
  Tap("Tutorial_74/TipBody/Button");
  EXPECT_TRUE(FindShown("help") && FindShown("TID_5"));
}

TEST_F(Tips, CloseOnceReadUnlessTheyWaitForAnAction) {
  ShowTip("Tutorial_5");
  Advance(6.5f);
  EXPECT_TRUE(IsTipShowing("Tutorial_5"));
  Advance(1);
  EXPECT_THAT(Showing(), IsEmpty());

  ShowTip("Tutorial_15");
  Advance(10);
  EXPECT_FALSE(Player().IsTutorialShowed("Tutorial_15"));
  engine.Touch(10, 1070);
  Advance(0.2f);
  EXPECT_EQ(std::ranges::count(Player().TutorialsShowed, "Tutorial_15"), 1);

  ShowTip("Tutorial_9");
  Advance(1);
  Tap("Tutorial_9/TipBody");
  EXPECT_THAT(Showing(), ElementsAre("Tutorial_9")) << "too soon";
  Advance(0.5f);
  Tap("Tutorial_9/TipBody");
  EXPECT_THAT(Showing(), IsEmpty());

  GameInput().FeedTouch(0, Touch::Phase::Began, {10, 10});
  Advance(kFrame);
  ShowTip("Tutorial_46");
  GameInput().FeedTouch(0, Touch::Phase::Ended, {10, 10});
  Advance(3);
  EXPECT_TRUE(IsTipShowing("Tutorial_46")) << "the touch that opened it";
  CloseTip("Tutorial_46");

  ShowTip("Tutorial_3");
  engine.Touch(10, 1070);
  Advance(2.2f);
  EXPECT_TRUE(IsTipShowing("Tutorial_3")) << "a double tap leaves no time to read";
  engine.Touch(10, 1070);
  Advance(0.2f);
  EXPECT_THAT(Showing(), IsEmpty());

  Object* chip = Target({});
  ShowTip("Tutorial_4", {.at = chip, .destroyWithObject = true});
  ShowTip("Tutorial_55", {.at = chip});
  ShowTip("Tutorial_8");
  Scenes().Destroy(chip);
  Advance(0.2f);
  EXPECT_THAT(Showing(), ElementsAre("Tutorial_8"));
  Advance(10);
  Tap("Tutorial_8/TipBody");
  EXPECT_THAT(Showing(), ElementsAre("Tutorial_8"));
}

// If the program ends before the player could read a tip, the tip comes again.
TEST_F(Tips, AreRecordedAsSeenOnceThereWasTimeToReadThem) {
  ShowTip("Tutorial_4");
  for (const bool wasRead : {false, true}) {
    Advance(1.5f);
    EXPECT_EQ(std::ranges::count(Player().TutorialsShowed, "Tutorial_4"), wasRead);
    EXPECT_TRUE(Player().IsTutorialShowed("Tutorial_4"));
  }
}

TEST_F(Tips, BlockButtonsOnlyWhileTheyShow) {
  ShowTip("Tutorial_3");
  ShowTip("Tutorial_83", {.onlyClickable = {{"Mill"}}});
  EXPECT_TRUE(Flow().IsClickAllowed("Other"));
  CloseTip("Tutorial_3");
  EXPECT_TRUE(Flow().IsClickAllowed("Mill"));
  EXPECT_FALSE(Flow().IsClickAllowed("Other"));

  Player().Tutorials = false;
  Advance(kFrame);
  EXPECT_FALSE(ShowTip("Tutorial_84", {.onlyClickable = kNoButton}));
  EXPECT_FALSE(ShowTip("Tutorial_8"));
  EXPECT_TRUE(Flow().IsClickAllowed("Other"));
  Player().Tutorials = true;
  EXPECT_FALSE(ShowTip("Tutorial_84"));
  EXPECT_TRUE(ShowTip("Tutorial_8")) << "it returns until the player has done it";
}

// The button is inside the tip's target, and its caption extends beyond its frame.
TEST_F(Tips, DarkenEverythingButTheButtonsThatTheyAllow) {
  Object* target = Target({0, 0});
  Object* button = Scenes().Make("Prefabs/UI/docks/OfferButton", target);
  button->SetActive(true);
  const auto touched = [](Vec2 canvas) {
    const Object* hit = FindUnderPointer(UICanvas()->Get<Canvas>()->CanvasToScreen(canvas)).object;
    return hit ? hit->Name() : "";
  };
  const auto show = [&] {
    EXPECT_TRUE(ShowTip("Tutorial_83", {.at = target, .onlyClickable = {{button->Name()}}}));
    Advance(0.5f);
    EXPECT_TRUE(HasTutorialFader());
    EXPECT_EQ(touched({-800, -400}), "Tutorial Fader");
    const Rect caption = BoundsOnCanvas(*button->Find("Caption"));
    EXPECT_EQ(touched({caption.Center().x, caption.y + 2}), "Caption");
    EXPECT_EQ(touched({caption.x + 2, caption.Top() + 5}), "Tutorial Fader") << "beside its frame";
  };
  show();
  OpenWindow(FORM_ID::OPTIONS_WINDOW);
  Advance(0.5f);
  EXPECT_FALSE(HasTutorialFader());
  Tap("options_window/ButtonClose");
  Advance(0.5f);
  EXPECT_TRUE(HasTutorialFader());
  CloseTip("Tutorial_83");
  EXPECT_FALSE(HasTutorialFader());
  Player().RemoveTutorialFromShowed("Tutorial_83");
  show();
  Player().Tutorials = false;
  Advance(kFrame);
  EXPECT_FALSE(HasTutorialFader());
}

TEST_F(Tips, HideWhileAWindowIsOpenAndReturnAfterwards) {
  ShowTip("Tutorial_83", {.at = Target({0, 0}), .onlyClickable = {{"Mill"}}});
  OpenWindow(FORM_ID::OPTIONS_WINDOW);
  Advance(1);
  EXPECT_EQ(FindShown("Tutorial_83")->Get<CanvasGroup>()->Alpha(), 0);
  Localer::Reload("German");
  Tap("options_window/ButtonClose");
  EXPECT_FALSE(Flow().IsSomeWindow());
  Advance(0.5f);
  EXPECT_EQ(FindShown("Tutorial_83")->Get<CanvasGroup>()->Alpha(), 1);
  EXPECT_EQ(FindShown("Tutorial_83")->Child("TipBody/Text")->Get<Label>()->Text(),
            Localer::GetText("Tutorial_83"));
  Localer::Reload("English");
  EXPECT_FALSE(Flow().IsClickAllowed("Other"));
}

TEST_F(Tips, AllHaveATextAndStayOnEveryScreenBesideTheirObject) {
  const auto data = Resources().Data<TutorialsData>("Data/Story/TutorialsData");
  for (const int width : {1440, 1920, 2340}) {
    engine.Resize(width, 1080);
    Advance(kFrame);
    for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, 1}, Vec2{0, 0}}) {
      Object* target = Target((HalfCanvas() - Vec2{70, 70}) * corner);
      for (const TutorialItem& row : data->Tutorials) {
        SCOPED_TRACE(row.Id);
        Player().RemoveTutorialFromShowed(row.Id);
        ASSERT_TRUE(ShowTip(row.Id, {.at = target}));
        Object* body = UICanvas()->Child(row.Id + "/TipBody");
        EXPECT_FALSE(body->GetInChildren<Label>()->Text().starts_with("#"));
        body->SetScale(1);
        const Rect bubble = BoundsOnCanvas(*body);
        ExpectNear(bubble.Center(),
                   ClampToCanvas(bubble.Center(), HalfCanvas(), bubble.Size() / 2));
        if (row.IsArrow && row.Offset == Vec2{}) {
          EXPECT_FALSE(bubble.Overlaps(BoundsOnCanvas(*target)));
        }
        CloseTip(row.Id);
        Scenes().DestroyNow(body->Parent());
      }
    }
  }
}

TEST_F(Tips, AnArrowStaysOnTheScreenAndHidesWhenTold) {
  const Ref<ArrowScript> arrow = ArrowScript::Make("YellowArrowPrefabTutorial");
  arrow->AttachToObject(Target({100, 700}), {}, 0);
  ExpectNear(PlaceOnCanvas(arrow->GetObject()), {100, 500});
  ExpectNear(arrow->GetObject().Child("Container")->Position(), {0, -79});
  EventManager::OnHideGoldenArrow.Call({{"hide", true}});
  Advance(0.3f);
  EXPECT_EQ(arrow->Alpha(), 0);
  arrow->HideArrow(true);
  Advance(0.3f);
  EXPECT_FALSE(arrow);
}

}  // namespace
