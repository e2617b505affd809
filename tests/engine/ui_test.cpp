/*
 * Drives the interface with simulated touches, keys and frames, and checks what objects hear,
 * where they end up and what lies under a point. A test builds a small tree of canvases and boxes,
 * feeds input in screen pixels and runs frames, which deliver that input before the scenes
 * advance. The scenes, the device, the pointer and the input are shared by the tests, so the
 * fixture sets the screen before a test and clears them after it. On the usual screen of 1920 by
 * 1080 a unit of a plain canvas is one pixel, and a box without an offset is centred at {960,
 * 540}.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/drawing/camera.h"
#include "engine/machine/platform.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "engine/ui/font_set.h"
#include "engine/ui/pointer.h"

namespace {

// Records its pointer events.
class Listener : public Component {
 public:
  void PointerEnter(const PointerEvent&) override { ++inside; }
  void PointerExit(const PointerEvent&) override { --inside; }
  void PointerDown(const PointerEvent&) override { heard += "down "; }
  void PointerUp(const PointerEvent&) override { heard += "up "; }
  void PointerClick(const PointerEvent&) override { heard += "click "; }
  std::string heard;
  // A count instead of a flag, so that a second enter without an exit shows up as 2.
  int inside = 0;
};

class UITest : public testing::Test {
 protected:
  void SetUp() override { SetScreen(1920, 1080); }
  // Whatever one test leaves behind would reach the next. The device may also hold callbacks that
  // refer to local variables of the finished test.
  void TearDown() override {
    Scenes().Clear();
    TheDevice() = {};
    ThePointer().Clear();
    GameInput().Clear();
  }

  static void SetScreen(int width, int height) {
    TheDevice().screenWidth = width;
    TheDevice().screenHeight = height;
  }
  static Canvas* MakeCanvas(int order = 0) {
    Canvas* canvas = Scenes().Add("Canvas")->AddComponent<Canvas>();
    canvas->SetSortingOrder(order);
    return canvas;
  }
  static Object* Box(Object& parent, Vec2 place, Vec2 size) {
    Object* box = parent.Add("Box");
    box->MakeRect().SetAnchoredPosition(place);
    box->MakeRect().SetSize(size);
    box->AddComponent<Image>();
    return box;
  }
  // Runs one step of the engine. The pointer events are delivered first, so their handlers have
  // run before the scenes advance in the same frame.
  static void Frame(float seconds = 1 / 60.0f) {
    GameClock().BeginFrame(seconds);
    GameInput().BeginFrame();
    ThePointer().Deliver(GameInput());
    Scenes().Advance();
    Scenes().EndFrame();
  }
  // Uses finger 0 and runs a frame for the event, so the phases of a touch arrive in separate
  // frames. Tests that need another finger, or other timing, call FeedTouch themselves.
  static void Touch(Touch::Phase phase, Vec2 position) {
    GameInput().FeedTouch(0, phase, position);
    Frame();
  }
  static void Tap(Vec2 position) {
    Touch(Touch::Phase::Began, position);
    Touch(Touch::Phase::Ended, position);
  }
};

// Maps two opposite corners of the local rect, which is enough as long as the object isn't
// rotated.
Rect OnScreen(const Object& object) {
  const Rect local = object.Rect()->Local();
  const Vec2 low = object.ToWorld().Apply({local.x, local.y});
  const Vec2 high = object.ToWorld().Apply({local.Right(), local.Top()});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

TEST_F(UITest, AnchorsHoldThroughANestedCanvasOnEveryScreen) {
  Canvas* canvas = MakeCanvas();
  Object* inner = canvas->GetObject().Add("Inner");
  inner->AddComponent<Canvas>();
  // Brings the right edge of the inner canvas to 1820 on a screen 1920 wide. The corner box then
  // starts at 1820 - 30 - 200 = 1590, and vertically at 1080 - 20 - 100 = 960.
  inner->MakeRect().Stretch(100, 0, 100, 0);
  Object* corner = Box(*inner, {-30, -20}, {200, 100});
  corner->Rect()->SetAnchor({1, 1});
  corner->Rect()->SetPivot({1, 1});
  corner->Rect()->SetAnchoredPosition({-30, -20});

  struct Case {
    int width, height;
    float match;
    Canvas::Fit fit;
    Rect place;
  };
  // The scale comes from the ratios of the screen to the reference. Match goes from width (0) to
  // height (1) by powers: 1.5 and 0.5 at one half give the root of 0.75, or 0.866, so 200 becomes
  // 173.2. Expand takes the smaller ratio, here 0.75 by width, although the match value of 1 would
  // choose the height.
  const Case cases[] = {
      {1920, 1080, 1, Canvas::Fit::Match, {1590, 960, 200, 100}},
      {2340, 1080, 1, Canvas::Fit::Match, {2010, 960, 200, 100}},
      {960, 1080, 0, Canvas::Fit::Match, {795, 1020, 100, 50}},
      {2880, 540, 0.5f, Canvas::Fit::Match, {0, 0, 173.2f, 86.6f}},  // between 1.5 and 0.5
      {1440, 1080, 1, Canvas::Fit::Expand, {1192.5f, 990, 150, 75}},
  };
  for (const Case& c : cases) {
    SetScreen(c.width, c.height);
    canvas->SetReference({1920, 1080}, c.match);
    canvas->SetFit(c.fit);
    Frame();
    const Rect place = OnScreen(*corner);
    EXPECT_NEAR(place.w, c.place.w, 0.1f);
    EXPECT_NEAR(place.h, c.place.h, 0.1f);
    // A place of 0 marks the case that checks the size alone.
    if (c.place.x == 0) continue;
    EXPECT_NEAR(place.x, c.place.x, 0.1f);
    EXPECT_NEAR(place.y, c.place.y, 0.1f);
  }
}

TEST_F(UITest, ACameraCanvasFillsWhatItsCameraSees) {
  Object* eye = Scenes().Add("Camera");
  Camera* camera = eye->AddComponent<Camera>();
  // Neither the size nor the position of the camera may show in the result: 480 units to the right
  // of the middle are 960 + 480 = 1440 pixels.
  camera->SetSize(3);
  eye->SetPosition({7, -2});
  Canvas* canvas = MakeCanvas();
  canvas->SetCamera(camera);
  Object* box = Box(canvas->GetObject(), {480, 0}, {100, 100});
  Frame();
  const Vec2 shown = camera->WorldToScreen(box->WorldPosition());
  EXPECT_NEAR(shown.x, 1440, 0.1f);
  EXPECT_NEAR(shown.y, 540, 0.1f);
  EXPECT_EQ(FindUnderPointer({1440, 540}).object, box);
}

TEST_F(UITest, AWorldCanvasKeepsItsPlaceAmongTheSprites) {
  Camera* camera = Scenes().Add("Camera")->AddComponent<Camera>();
  Canvas* canvas = MakeCanvas();
  canvas->SetFit(Canvas::Fit::World);
  canvas->GetObject().SetPosition({3, 1});
  // A canvas unit becomes 0.01 world units, so the sign is centred at {4, 1} and reaches from 3.5
  // to 4.5 across and from 0.75 to 1.25 in height. The first point below lies on it, the second to
  // its left.
  canvas->GetObject().SetScale(0.01f);
  Object* sign = Box(canvas->GetObject(), {100, 0}, {100, 50});
  Frame();
  EXPECT_EQ(FindUnderPointer(camera->WorldToScreen({4.2f, 1.1f})).object, sign);
  EXPECT_EQ(FindUnderPointer(camera->WorldToScreen({3.2f, 1.1f})).object, nullptr);
}

TEST_F(UITest, FindsWhatIsDrawnLast) {
  Canvas* low = MakeCanvas(1);
  Canvas* high = MakeCanvas(5);
  Object* below = Box(low->GetObject(), {}, {400, 400});
  Object* inside = Box(*below, {300, 0}, {100, 100});  // sticks out of its parent
  Object* above = Box(high->GetObject(), {}, {200, 200});
  Object* label = Box(*above, {}, {50, 50});
  // The label is drawn last in the middle, but lets the pointer through to the box behind it.
  label->Get<Image>()->SetCatchesPointer(false);
  const Vec2 middle{960, 540};
  Frame();
  const auto under = [](Vec2 point) { return FindUnderPointer(point).object; };
  // To the right of the middle, the upper box ends at 100 and the lower one at 200, while its
  // child spans 250 to 350. The later changes are checked without another Frame, so the search
  // must see the current state of the tree.
  EXPECT_EQ(under(middle), above);
  EXPECT_EQ(under(middle + Vec2{150, 0}), below);
  EXPECT_EQ(under(middle + Vec2{340, 0}), inside);
  EXPECT_EQ(under(middle + Vec2{600, 0}), nullptr);

  CanvasGroup* group = high->GetObject().AddComponent<CanvasGroup>();
  // Lets the pointer through the whole upper canvas. The group added to its box next ignores this
  // one, so the box catches the pointer again.
  group->SetBlocksPointer(false);
  EXPECT_EQ(under(middle), below);
  above->AddComponent<CanvasGroup>()->SetIgnoresParents(true);
  EXPECT_EQ(under(middle), above);
  above->SetActive(false);
  // The mask cuts the child off at the edge of the box, 200 from the middle, so nothing is found
  // at 340.
  below->AddComponent<Mask>();
  EXPECT_EQ(under(middle + Vec2{340, 0}), nullptr);

  // A canvas with its own sorting order isn't drawn in the order of the tree.
  Canvas* raised = below->Add("Raised")->AddComponent<Canvas>();
  raised->SetOwnSorting(true);
  raised->SetSortingOrder(9);
  above->SetActive(true);
  Object* top = Box(raised->GetObject(), {}, {20, 20});
  EXPECT_EQ(under(middle), top);
}

TEST_F(UITest, ObjectsScaledToZeroCatchNoTouches) {
  Scenes().Add("Camera")->AddComponent<Camera>();
  Object* house = Scenes().Add("House");
  house->AddComponent<PointerTarget>()->SetCircle(0.5f);
  Object* tip = Box(MakeCanvas()->GetObject(), {}, {200, 200});
  Box(*tip, {}, {100, 100});
  Frame();
  EXPECT_NE(FindUnderPointer({960, 540}).object, house);
  // Shrinking the parent must take its child out of the search too.
  tip->SetScale(0);
  EXPECT_EQ(FindUnderPointer({960, 540}).object, house);
  // A zero on one axis is enough.
  house->SetScale({1, 0});
  EXPECT_EQ(FindUnderPointer({960, 540}).object, nullptr);
}

TEST_F(UITest, TheObjectThatWasPressedGetsTheRelease) {
  Canvas* canvas = MakeCanvas();
  Listener* left = Box(canvas->GetObject(), {-200, 0}, {100, 100})->AddComponent<Listener>();
  Listener* right = Box(canvas->GetObject(), {200, 0}, {100, 100})->AddComponent<Listener>();
  Frame();
  Tap({760, 540});
  EXPECT_EQ(left->heard, "down up click ");
  EXPECT_TRUE(GameInput().IsOverUI());
  Touch(Touch::Phase::Began, {760, 540});
  // Released over the other box, the touch ends with an up but no click for the left one, and the
  // right one doesn't even hear the up.
  Touch(Touch::Phase::Ended, {1160, 540});
  EXPECT_EQ(left->heard, "down up click down up ");
  EXPECT_EQ(right->heard, "");
}

TEST_F(UITest, ADragReportsTheObjectUnderTheFinger) {
  class Dragged : public Component {
   public:
    void Drag(const PointerEvent& event) override { over = event.target; }
    Ref<Object> over;
  };
  Canvas* canvas = MakeCanvas();
  Dragged* key = Box(canvas->GetObject(), {-200, 0}, {100, 100})->AddComponent<Dragged>();
  Object* lock = Box(canvas->GetObject(), {200, 0}, {100, 100});
  Frame();
  Touch(Touch::Phase::Began, {760, 540});
  // The box spans 710 to 810, so the finger is still on it. At 1160 the dragged object goes on
  // getting the event, but the target is the other box.
  Touch(Touch::Phase::Held, {780, 540});
  EXPECT_EQ(key->over, &key->GetObject());
  Touch(Touch::Phase::Held, {1160, 540});
  EXPECT_EQ(key->over, lock);
}

TEST_F(UITest, AWindowStaysEnteredWhileThePointerIsOnItsButtons) {
  Object* window = Box(MakeCanvas()->GetObject(), {}, {400, 400});
  Listener* listener = window->AddComponent<Listener>();
  Object* button = Box(*window, {100, 0}, {100, 100});
  button->AddComponent<Button>();
  Frame();
  // The points alternate between the bare window and the button on it. Being on a child counts as
  // being in its parent, so the window must hear neither an exit nor a second enter.
  for (const Vec2 point : {Vec2{900, 540}, Vec2{1060, 540}, Vec2{900, 540}, Vec2{1060, 540}}) {
    Tap(point);
    EXPECT_EQ(listener->inside, 1);
  }
  // The pointer was last on this button. Destroying it must not lose the exit that the window is
  // still owed.
  Scenes().DestroyNow(button);
  Tap({100, 100});
  EXPECT_EQ(listener->inside, 0);
}

TEST_F(UITest, ADragScrollsInsteadOfClickingAndRunsOnToASoftEnd) {
  Canvas* canvas = MakeCanvas();
  Object* window = Box(canvas->GetObject(), {}, {400, 400});
  Object* content = Box(*window, {}, {400, 1000});
  ScrollView* view = window->AddComponent<ScrollView>();
  view->SetContent(content);
  int clicks = 0;
  // The content starts at its top, so its centre lies (1000 - 400) / 2 = 300 below that of the
  // window, and the button at 400 appears 100 above the middle, at 640.
  Button* button = Box(*content, {0, 400}, {300, 100})->AddComponent<Button>();
  button->OnClick([&] { ++clicks; });
  Frame();
  const Vec2 finger{960, 640};
  Tap(finger);
  EXPECT_EQ(clicks, 1);
  EXPECT_FLOAT_EQ(view->Place().y, 1);

  Touch(Touch::Phase::Began, finger);
  for (int i = 1; i <= 6; ++i) Touch(Touch::Phase::Held, finger + Vec2{0, 10.0f * i});
  const float released = view->Place().y;
  // The other 50 pixels are measured against the 600 by which the content is higher than the
  // window. Place is 1 at the top and falls towards the bottom.
  EXPECT_NEAR(released, 1 - 50 / 600.0f, 0.001f);  // the first 10 pixels didn't count as a drag yet
  Touch(Touch::Phase::Ended, finger + Vec2{0, 60});
  EXPECT_EQ(clicks, 1);
  for (int i = 0; i < 20; ++i) Frame();
  // Without a finger the content must run on by more than 0.05, which is 30 pixels.
  EXPECT_LT(view->Place().y, released - 0.05f);

  // Pressing one of its buttons stops it, but doesn't click.
  const Vec2 onButton = ObjectToScreen({}, button->GetObject());
  Touch(Touch::Phase::Began, onButton);
  const float stopped = view->Place().y;
  for (int i = 0; i < 20; ++i) Frame();
  EXPECT_EQ(view->Place().y, stopped);
  Touch(Touch::Phase::Ended, onButton);
  EXPECT_EQ(clicks, 1);

  // Past its end the content follows the finger more slowly, and returns when released.
  view->SetPlace({0, 1});
  const float top = content->Position().y;
  Touch(Touch::Phase::Began, finger);
  for (int i = 1; i <= 10; ++i) Touch(Touch::Phase::Held, finger - Vec2{0, 20.0f * i});
  // The finger has gone down by 200, and the content must have followed by more than 20 but less
  // than 120.
  EXPECT_LT(content->Position().y, top - 20);
  EXPECT_GT(content->Position().y, top - 120);
  Touch(Touch::Phase::Ended, finger - Vec2{0, 200});
  for (int i = 0; i < 90; ++i) Frame();
  EXPECT_NEAR(content->Position().y, top, 0.1f);
}

TEST_F(UITest, AListRunsOnAfterAFlickBetweenTwoFrames) {
  Object* window = Box(MakeCanvas()->GetObject(), {}, {400, 400});
  Object* content = Box(*window, {}, {400, 4000});
  window->AddComponent<ScrollView>()->SetContent(content);
  Frame();
  const float start = content->Position().y;
  GameInput().FeedTouch(0, Touch::Phase::Began, {960, 440});
  Frame(0.04f);
  // The finger has moved 100 pixels with no Held phase in between, so the way must be taken from
  // the release itself. None of it may be lost, and 0.8 seconds later the list must be more than
  // 300 from its start.
  GameInput().FeedTouch(0, Touch::Phase::Ended, {960, 540});
  Frame(0.04f);
  EXPECT_GE(content->Position().y, start + 100);
  for (int i = 0; i < 20; ++i) Frame(0.04f);
  EXPECT_GT(content->Position().y, start + 300);
}

TEST_F(UITest, AScrollViewGoesWithTheFirstOfTwoFingers) {
  Object* window = Box(MakeCanvas()->GetObject(), {}, {400, 400});
  Object* content = Box(*window, {}, {400, 2000});
  window->AddComponent<ScrollView>()->SetContent(content);
  Frame();
  const auto move = [](int id, Touch::Phase phase, Vec2 position) {
    GameInput().FeedTouch(id, phase, position);
    Frame();
  };
  move(0, Touch::Phase::Began, {900, 400});
  for (int i = 1; i <= 10; ++i) move(0, Touch::Phase::Held, {900, 400 + 10.0f * i});
  const float before = content->Position().y;
  // The second finger must not move the content, and lifting it must not end the drag of the
  // first. That one then goes on from 500 to 520, and the content follows by just these 20.
  move(1, Touch::Phase::Began, {1000, 700});
  for (int i = 1; i <= 10; ++i) move(1, Touch::Phase::Held, {1000, 700 - 10.0f * i});
  EXPECT_FLOAT_EQ(content->Position().y, before);
  move(1, Touch::Phase::Ended, {1000, 600});
  move(0, Touch::Phase::Held, {900, 520});
  EXPECT_FLOAT_EQ(content->Position().y, before + 20);
}

TEST_F(UITest, AButtonMayDestroyItselfAndDisabledOnesStaySilent) {
  Canvas* canvas = MakeCanvas();
  Object* box = Box(canvas->GetObject(), {}, {100, 100});
  Button* button = box->AddComponent<Button>();
  int clicks = 0;
  // Destroys the button in the middle of its own click, with a second handler still to come. The
  // final count of 1 shows that the second one isn't run.
  button->OnClick([&] {
    ++clicks;
    Scenes().DestroyNow(box);
  });
  button->OnClick([&] { ++clicks; });
  CanvasGroup* group = canvas->GetObject().AddComponent<CanvasGroup>();
  // A group above the button is enough to silence it. The tap made meanwhile isn't kept for later
  // either.
  group->SetInteractable(false);
  Frame();
  Tap({960, 540});
  EXPECT_EQ(clicks, 0);
  group->SetInteractable(true);
  Tap({960, 540});
  EXPECT_EQ(clicks, 1);
}

// A player in the middle of a swipe doesn't mean to press whatever appears under the finger.
TEST_F(UITest, AButtonOnlyTakesTapsThatWereMeantForIt) {
  class Window : public Overlay {
   public:
    using Overlay::SetSliding;
  };
  class CostlyButton : public Button {
   public:
    // With this flag the button also refuses hasty taps until there has been a pause, as the runs
    // below show.
    CostlyButton() { _waitsForCalm = true; }
  };
  struct Display {
    Vec2 size;
    float framesASecond;
  };
  // A small, slow screen and a large, fast one must give the same answers, so longer waits are
  // given in seconds and turned into frames.
  for (const Display& display : {Display{{640, 360}, 20}, {{3840, 2160}, 144}}) {
    SCOPED_TRACE(display.framesASecond);
    const float frame = 1 / display.framesASecond;
    SetScreen(int(display.size.x), int(display.size.y));
    Window* window = MakeCanvas()->GetObject().Add("Window")->AddComponent<Window>();
    window->GetObject().MakeRect();
    int clicks = 0;
    Button* button = Box(window->GetObject(), {}, {300, 300})->AddComponent<Button>();
    Button* costly = Box(window->GetObject(), {0, 300}, {300, 200})->AddComponent<CostlyButton>();
    for (Button* each : {button, costly}) each->OnClick([&] { ++clicks; });
    float height = 0.5f;  // of the button that is touched
    // Taps at the current height and tells whether that made a click. The finger strays sideways
    // by "way" pixels but is lifted where it went down, and heldFrames sets how long it stays
    // there.
    const auto answers = [&](float way = 0, int heldFrames = 1) {
      const Vec2 middle = display.size * Vec2{0.5f, height};
      const int before = clicks;
      GameInput().FeedTouch(0, Touch::Phase::Began, middle);
      Frame(frame);
      GameInput().FeedTouch(0, Touch::Phase::Held, middle + Vec2{way, 0});
      for (int i = 0; i < heldFrames; ++i) Frame(frame);
      GameInput().FeedTouch(0, Touch::Phase::Ended, middle);
      Frame(frame);
      return clicks > before;
    };
    Frame(frame);
    EXPECT_TRUE(answers()) << "it was always there";
    EXPECT_TRUE(answers(20)) << "no hand is completely still";
    // On the small screen the button reaches 50 pixels to each side, so the finger never left it:
    // the movement itself spoils the tap.
    EXPECT_FALSE(answers(40)) << "there and back";

    window->SetSliding(true);
    for (int i = 0; i < 100; ++i) Frame(frame);
    EXPECT_FALSE(answers());
    window->SetSliding(false);
    // The moment of pressing decides: holding on for 0.6 seconds doesn't make up for a press right
    // after the slide. The next tap begins later and counts.
    EXPECT_FALSE(answers(0, int(0.6f / frame))) << "pressed too early, and let go late";
    EXPECT_TRUE(answers());

    const auto wait = [&](float seconds) {
      for (int i = 0; i < int(std::lround(seconds / frame)); ++i) Frame(frame);
    };
    // The costly button sits 300 units higher on a canvas 1080 units high, so its height is about
    // 0.778, which is 1680 of 2160 pixels.
    const float asIs = height, whatCosts = height + 300 / 1080.0f;
    height = whatCosts;
    window->SetSliding(false);
    for (int tap = 0; tap < 5; ++tap) {
      EXPECT_FALSE(answers()) << "taps without a pause";
      wait(0.7f);
    }
    height = asIs;
    EXPECT_TRUE(answers()) << "costs nothing";
    height = whatCosts;
    wait(1);
    EXPECT_TRUE(answers()) << "after a pause";
    window->SetSliding(false);
    int refused = 0;
    // Ends at the first tap that counts, and after 50 in any case. A refused round lasts 11 frames
    // or 0.55 seconds on the slow display, but 61 frames or about 0.42 seconds on the fast one, so
    // 9 to 19 refusals are accepted.
    for (; refused < 50 && !answers(); ++refused) wait(0.4f);
    EXPECT_TRUE(refused > 8 && refused < 20) << refused << ": a tap counts in the end";

    // Leaves the program and comes back. The costly button refuses the first tap after that, while
    // the plain one takes it.
    for (const bool isInFront : {false, true}) Scenes().FocusChanged(isInFront);
    EXPECT_FALSE(answers()) << "the tap only brought the window back";
    height = asIs;
    Scenes().FocusChanged(true);
    EXPECT_TRUE(answers()) << "as in other programs";
    // The handlers refer to the clicks of this round, and the next round builds a canvas of its
    // own, so the scenes must be emptied here.
    Scenes().Clear();
  }
}

TEST_F(UITest, SlidersAndTogglesReportEachChangeOnce) {
  Canvas* canvas = MakeCanvas();
  Slider* slider = Box(canvas->GetObject(), {}, {200, 30})->AddComponent<Slider>();
  Toggle* toggle = Box(canvas->GetObject(), {0, 100}, {60, 30})->AddComponent<Toggle>();
  std::vector<float> heard;
  slider->OnChange([&](float value) { heard.push_back(value); });
  toggle->OnChange([&](bool on) { heard.push_back(on ? 10 : -10); });
  Frame();
  Touch(Touch::Phase::Began, {910, 540});
  // The slider spans 860 to 1060, so 910 gives 0.25 and 1010 gives 0.75. The finger is far above
  // it by now but keeps hold of it. Both 1200 and 1300 are past the end: the first reports 1, the
  // second changes nothing.
  for (const float x : {1010.0f, 1200.0f, 1300.0f}) Touch(Touch::Phase::Held, {x, 700});
  Touch(Touch::Phase::Ended, {1300, 700});
  slider->SetValue(7);  // is at its end already
  slider->SetValue(0.5f, Notify::No);
  Tap({960, 640});
  toggle->SetOn(true);
  // Switched off in silence, the toggle would report another 10 if it still answered the last tap.
  toggle->SetOn(false, Notify::No);
  toggle->SetInteractable(false);
  Tap({960, 640});
  EXPECT_EQ(heard, (std::vector<float>{0.25f, 0.75f, 1, 10}));
  EXPECT_FALSE(toggle->IsOn());
}

TEST_F(UITest, AWorldObjectAnswersWhereNoInterfaceCoversIt) {
  Object* eye = Scenes().Add("Camera");
  // Half the screen height shows 5.4 units, so a unit is 100 pixels. The circle spans 1110 to
  // 1210, and the box covers 1130 to 1190 of it.
  eye->AddComponent<Camera>()->SetSize(5.4f);
  Object* house = Scenes().Add("House");
  house->SetPosition({2, 0});
  house->AddComponent<PointerTarget>()->SetCircle(0.5f);
  Listener* listener = house->AddComponent<Listener>();
  Object* box = Box(MakeCanvas()->GetObject(), {200, 0}, {60, 60});
  Frame();
  Tap({1200, 540});  // 240 pixels to the right: beside the box, inside the circle
  EXPECT_EQ(listener->heard, "down up click ");
  EXPECT_FALSE(GameInput().IsOverUI());
  EXPECT_EQ(FindUnderPointer({1160, 540}).object, box);
}

TEST_F(UITest, AFieldTakesKeysWhileItIsTouched) {
  Fonts().Open(BUILT_FOLDER "/fonts");  // a field ignores characters that no font can draw
  Object* box = Box(MakeCanvas()->GetObject(), {}, {300, 60});
  InputField* field = box->AddComponent<InputField>();
  std::string ended;
  field->OnEnd([&](const std::string& text) { ended = text; });
  Rect keyboard;  // the field that a phone's keyboard must not cover
  TheDevice().openKeyboard = [&](const Rect& beside) { keyboard = beside; };
  TheDevice().closeKeyboard = [&] { keyboard = {}; };
  Frame();
  // The field hasn't been touched yet, so this text must not reach it.
  GameInput().FeedText("not yet");
  Frame();
  Tap({960, 540});
  GameInput().FeedText("Мира!");
  Frame();
  GameInput().FeedKey("Backspace", true);
  Frame();
  GameInput().FeedKey("Backspace", false);
  Frame();
  EXPECT_EQ(field->Text(), "Мира");
  TheDevice().copiedText = [] { return " 2\n"; };
  // The paste drops the copied line break, and the letter that arrives with the key must not be
  // typed as well, so just the space and the 2 are added.
  GameInput().FeedKey("Left Ctrl", true);
  GameInput().FeedKey("V", true);
  GameInput().FeedText("м");  // what that key types on a Russian layout
  Frame();
  EXPECT_EQ(field->Text(), "Мира 2");
  // The place of the field on the screen: 960 - 150 and 540 - 30.
  EXPECT_EQ(keyboard, (Rect{810, 510, 300, 60}));
  Tap({100, 100});
  EXPECT_EQ(keyboard, Rect{});
  EXPECT_FALSE(field->HasFocus());
  EXPECT_EQ(ended, "Мира 2");

  Tap({960, 540});
  for (const bool isAwaited : {false, true}) {  // if not, the key is for the window around it
    // An empty function means that nobody waits for the end, and Return then leaves the focus
    // where it is. The key goes down and up within a single frame and must still be noticed.
    field->OnEnd(isAwaited ? [](const std::string&) {} : std::function<void(const std::string&)>());
    for (const bool isDown : {true, false}) GameInput().FeedKey("Return", isDown);
    Frame();
    EXPECT_EQ(field->HasFocus(), !isAwaited);
  }
}

TEST_F(UITest, ALabelTakesTheLargestSizeThatFits) {
  Fonts().Open(BUILT_FOLDER "/fonts");
  Label* label = Scenes().Add("Text")->AddComponent<Label>();
  label->SetText("Weiter zum nächsten Abenteuer");
  label->SetAutoSize(10, 60);
  const auto shownSize = [&](Vec2 room) {
    label->GetObject().MakeRect().SetSize(room);
    // The distance between the first two characters grows with the size.
    return label->LetterPlace(1).x - label->LetterPlace(0).x;
  };
  // The width stays the same, so the larger size has to come from the room for more lines.
  const float small = shownSize({300, 40}), large = shownSize({300, 200});
  EXPECT_GT(large, small * 1.3f);
  EXPECT_FLOAT_EQ(shownSize({3000, 300}), shownSize({5000, 500}));  // at most 60
}

TEST_F(UITest, ALayoutGroupFitsItselfToItsShownChildren) {
  Object* column = Box(MakeCanvas()->GetObject(), {}, {10, 10});
  LayoutGroup* group = column->AddComponent<LayoutGroup>();
  const JsonDocument settings(R"({"Spacing": "0 10", "FitSelf": true, "PaddingTop": 5})");
  // ReadFields hands the record over as an untyped pointer, so the cast must name the same type as
  // the group passed in below.
  struct Reader {
    static void Visit(void* record, FieldVisitor& visitor) {
      static_cast<LayoutGroup*>(record)->Fields(visitor);
    }
  };
  ReadFields(settings.Root(), group, &Reader::Visit);
  Object* first = Box(*column, {}, {100, 40});
  // If this hidden child counted, the column would be at least 300 wide and 999 high.
  Box(*column, {}, {300, 999})->SetActive(false);
  Object* second = Box(*column, {}, {60, 20});
  group->Arrange();
  // The height is 5 + 40 + 10 + 20 = 75, and the width that of the widest shown child. From the
  // top edge at 37.5, the first centre is at 37.5 - 5 - 20 = 12.5 and the second at 12.5 - 20 - 10
  // - 10 = -27.5.
  EXPECT_EQ(column->Rect()->Size(), (Vec2{100, 75}));
  EXPECT_EQ(first->Position(), (Vec2{0, 12.5f}));
  EXPECT_EQ(second->Position(), (Vec2{0, -27.5f}));
}

}  // namespace
