#include <gmock/gmock.h>

#include "engine/drawing/animator.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particles.h"
#include "engine/engine.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"

// Draws small scenes without a display and looks at the pixels. The camera shows 200 x 100 pixels,
// 100 to a world unit, so a sprite of 8 pixels at (0, 0) covers the pixels around (100, 50).

namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kWhite{1, 1, 1, 1},
    kBlack{0, 0, 0, 1};

class DrawingTest : public testing::Test {
 protected:
  void SetUp() override {
    ASSERT_TRUE(_engine.Ok()) << _engine.Problem();
    DefineSortingLayers({"Default", "Back", "Front"});
    _camera = Scenes().Add("Camera")->AddComponent<Camera>();
    _camera->SetSize(0.5f);
  }

  SpriteRenderer* Show(std::string_view sprite, Color tint = {}) {
    auto* shown = Scenes().Add("Sprite")->AddComponent<SpriteRenderer>();
    shown->SetSprite(Resources().GetSprite(sprite));
    shown->SetTint(tint);
    return shown;
  }

  static std::string Folder() { return CONTENT_FOLDER "/../tests/engine/content"; }

  Engine _engine{{.content = Folder(),
                  .built = Folder(),
                  .width = 200,
                  .height = 100,
                  .headless = true,
                  .seed = 1}};
  Camera* _camera = nullptr;
};

TEST_F(DrawingTest, DrawsByLayerThenOrderThenDepthThenAge) {
  auto* red = Show("white", kRed);
  auto* green = Show("white", kGreen);
  auto* blue = Show("white", kBlue);
  EXPECT_EQ(_engine.PixelAt(100, 50), kBlue);
  red->GetObject().SetDepth(-1);  // nearer
  EXPECT_EQ(_engine.PixelAt(100, 50), kRed);
  green->SetSortingOrder(1);
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen);
  blue->SetSortingLayer("Front");
  EXPECT_EQ(_engine.PixelAt(100, 50), kBlue);
  blue->SetActive(false);
  Scenes().DestroyNow(&green->GetObject());
  EXPECT_EQ(_engine.PixelAt(100, 50), kRed);
}

// The page's rows are uploaded bit by bit. The upper 130 of 260 are red.
TEST_F(DrawingTest, ShowsTallPageWhole) {
  Resources().SetReadsAhead(true);
  auto* shown = Show("tall/middle");
  EXPECT_EQ(_engine.PixelAt(100, 48), kBlack) << "frames don't wait for it";
  EXPECT_TRUE(Resources().IsLoading());
  while (Resources().IsLoading()) Resources().ContinueLoading();
  EXPECT_EQ(_engine.PixelAt(100, 48), kRed);
  EXPECT_EQ(_engine.PixelAt(100, 52), kBlue);
  shown->SetSprite(Resources().GetSprite("tall/end"));
  EXPECT_EQ(_engine.PixelAt(100, 53), kBlue);

  Resources().LoadAhead("tall");
  Resources().ReleaseUnwantedPictures();
  EXPECT_EQ(_engine.PixelAt(100, 53), kBlue);
  Resources().ForgetWantedPictures();
  Resources().ReleaseUnwantedPictures();
  Resources().SetReadsUnwanted(false);
  EXPECT_EQ(_engine.PixelAt(100, 53), kBlack);
  EXPECT_FALSE(Resources().IsLoading()) << "the old scene's pictures aren't reloaded";
  Resources().SetReadsUnwanted(true);
  EXPECT_EQ(_engine.PixelAt(100, 53), kBlack);
  Resources().FinishLoading();
  EXPECT_EQ(_engine.PixelAt(100, 53), kBlue);
}

TEST_F(DrawingTest, MirrorsTintsAndStretchesSprites) {
  auto* shown = Show("red_blue");
  EXPECT_EQ(_engine.PixelAt(97, 50), kRed);
  shown->GetObject().SetScale({-1, 1});
  EXPECT_EQ(_engine.PixelAt(97, 50), kBlue);
  shown->SetTint({0, 0, 1, 0.5f});
  EXPECT_NEAR(_engine.PixelAt(97, 50).b, 0.5f, 0.01f);
  EXPECT_EQ(_engine.PixelAt(103, 50), kBlack);

  // A frame keeps its 4 pixels at any size.
  shown->SetTint({});
  shown->SetSprite(Resources().GetSprite("frame"));
  shown->SetSize({1, 0.5f});
  EXPECT_EQ(_engine.PixelAt(52, 50), kGreen);
  EXPECT_EQ(_engine.PixelAt(70, 50), kWhite);
  EXPECT_EQ(_engine.PixelAt(100, 28), kGreen);
  EXPECT_EQ(_engine.PixelAt(100, 40), kWhite);
  EXPECT_EQ(_engine.PixelAt(48, 50), kBlack);
}

TEST_F(DrawingTest, ACanvasDrawsInTheOrderOfTheTree) {
  Show("white", kRed);
  Object* canvas = Scenes().Add("Canvas");
  canvas->AddComponent<Canvas>()->SetReference({200, 100}, 1);
  const auto add = [canvas](Color tint) {
    auto* shown = canvas->Add("Sprite")->AddComponent<SpriteRenderer>();
    shown->GetObject().SetScale(100);  // a canvas unit is a pixel
    shown->SetSprite(Resources().GetSprite("white"));
    shown->SetTint(tint);
    return shown;
  };
  auto* green = add(kGreen);
  add(kBlue);
  EXPECT_EQ(_engine.PixelAt(100, 50), kBlue);
  green->GetObject().MoveToFront();
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen);
  green->GetObject().MoveToBack();
  green->SetSortingOrder(1);  // no longer in the order of the tree
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen);
  canvas->AddComponent<CanvasGroup>()->SetAlpha(0);  // fades both
  EXPECT_EQ(_engine.PixelAt(100, 50), kRed);
}

TEST_F(DrawingTest, AVeilHidesAllButTheObjectsThatItLights) {
  class Night : public Veil {
   public:
    void Light(const std::vector<Object*>& lit) { _lit.assign(lit.begin(), lit.end()); }
    void Draw(Painter& painter, float) override {
      DrawTexture(painter, nullptr, GetObject().Rect()->Local(), GetObject().ToWorld(), kBlack);
    }
  };
  Object* canvas = Scenes().Add("Canvas");
  canvas->AddComponent<Canvas>()->SetReference({200, 100}, 1);
  const auto box = [](Object* parent, Vec2 size, Color tint) {
    Object* made = parent->Add("Box");
    made->MakeRect().SetSize(size);
    made->AddComponent<Image>()->SetTint(tint);
    return made;
  };
  Object* window = box(canvas, {40, 40}, kRed);
  window->AddComponent<Mask>();
  window->AddComponent<CanvasGroup>()->SetAlpha(0.5f);
  Object* button = box(window, {60, 20}, kBlue);
  Night* night = canvas->Add("Night")->AddComponent<Night>();
  night->GetObject().MakeRect().Stretch();
  Object* tip = box(canvas, {10, 10}, kGreen);
  night->Light({button, tip});

  const Color lit = _engine.PixelAt(110, 50);
  EXPECT_NEAR(lit.b, 0.5f, 0.01f);
  EXPECT_EQ(lit.r, 0);
  EXPECT_EQ(_engine.PixelAt(110, 65), kBlack) << "the window";
  EXPECT_EQ(_engine.PixelAt(125, 50), kBlack) << "outside the window";
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen) << "is above the veil anyway";
  Scenes().DestroyNow(&night->GetObject());
  EXPECT_NEAR(_engine.PixelAt(110, 50).r, 0.25f, 0.01f);
}

TEST_F(DrawingTest, ASpriteMayMoveBetweenAWindowAndTheWorld) {
  Object* canvas = Scenes().Add("Canvas");
  canvas->AddComponent<Canvas>()->SetReference({200, 100}, 1);
  Object* item = canvas->Add("Item");
  Object* sprite = &Show("white", kGreen)->GetObject();
  sprite->SetParent(item, Object::Keep::World);
  sprite->SetPosition({});
  sprite->SetScale(100);
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen);
  item->SetParent(nullptr);
  sprite->SetScale(1);
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen);
}

// A drawable that uses the painter's clips and masks.
class ClippedSquare : public Drawable {
 public:
  void Draw(Painter& painter) override {
    const SpriteRef white = Resources().GetSprite("white");
    const Matrix view = painter.View();
    const TextureRef content = painter.MakeTarget(200, 100), shape = painter.MakeTarget(200, 100);
    painter.PushTarget(content, kRed);
    painter.PushTarget(shape, {0, 0, 0, 0});
    painter.SetView(view);
    DrawSprite(painter, *white, Matrix::From({}, 0, {8, 8}), {});
    painter.PopTarget();
    painter.KeepInside(shape);
    painter.PopTarget();

    painter.SetView({});
    painter.PushClip({0, 0, 100, 100});
    painter.PushClip({80, 0, 100, 100});  // is only visible inside the outer one
    const Vertex corners[]{{{0, 0}, {}, {0, 0}},
                           {{200, 0}, {}, {1, 0}},
                           {{0, 100}, {}, {0, 1}},
                           {{200, 100}, {}, {1, 1}}};
    painter.Triangles(content, corners, kQuad);
    painter.PopClip();
    painter.PopClip();
  }
  Rect Bounds() const override { return {}; }
};

void ExpectClipsAndMasks(Engine& engine) {
  Scenes().Add("Square")->AddComponent<ClippedSquare>();
  EXPECT_EQ(engine.PixelAt(90, 50), kRed);
  EXPECT_EQ(engine.PixelAt(75, 50), kBlack) << "outside the inner clip";
  EXPECT_EQ(engine.PixelAt(110, 50), kBlack) << "outside the outer clip";
  EXPECT_EQ(engine.PixelAt(90, 10), kBlack) << "outside the mask";
}

TEST_F(DrawingTest, ClipsAndMasks) {
  ExpectClipsAndMasks(_engine);
}

class ProcessorDrawingTest : public DrawingTest {
 protected:
  static void SetUpTestSuite() { setenv("SDL_RENDER_DRIVER", "software", 1); }
  static void TearDownTestSuite() { unsetenv("SDL_RENDER_DRIVER"); }
};

TEST_F(ProcessorDrawingTest, ClipsAndMasksWithoutAGraphicsCard) {
  ExpectClipsAndMasks(_engine);
}

TEST_F(DrawingTest, AMaskMayBeLargerThanAnyTexture) {
  Object* canvas = Scenes().Add("Canvas");
  canvas->AddComponent<Canvas>()->SetReference({200, 100}, 1);
  Scenes().Make("drawing/WideMask", canvas);
  EXPECT_EQ(_engine.PixelAt(100, 50), kRed);
  EXPECT_EQ(_engine.PixelAt(150, 50), kWhite);
}

// Without fonts, each character is a box 14 units wide.
TEST_F(DrawingTest, ALongTextMovesWithTheCaretAndNoFurther) {
  Object* canvas = Scenes().Add("Canvas");
  canvas->AddComponent<Canvas>()->SetReference({200, 100}, 1);
  Object* box = Scenes().Make("drawing/Field", canvas);
  auto* field = box->Get<InputField>();
  const auto expect = [&](float textStart, float caret) {
    _engine.Advance(1 / 60.0f);
    EXPECT_FLOAT_EQ(box->Child("Text")->Position().x - 48, textStart);
    EXPECT_FLOAT_EQ(box->Child("Caret")->Position().x, caret);
  };
  _engine.Advance(0.1f);
  field->Focus();
  GameInput().FeedText("0123456789");
  expect(48 - 140, 48);
  GameInput().FeedKey("Left", true);
  expect(48 - 140, 34);
  GameInput().FeedKey("Home", true);
  expect(-48, -48);
  GameInput().FeedKey("End", true);
  expect(48 - 140, 48);
  field->SetText("01234");
  expect(-48, 22);
}

TEST_F(DrawingTest, EffectsFollowEachOtherWhileTheirOwnersLive) {
  Show("white");
  Component* owner = Scenes().Add("Filter")->AddComponent<Component>();
  const auto filter = [](Color color) {
    return [color](Painter& painter, const TextureRef& picture) {
      DrawTexture(painter, picture, {0, 0, 200, 100}, {}, color);
    };
  };
  _camera->AddEffect(_camera, filter({1, 1, 0, 1}));
  _camera->AddEffect(owner, filter({0, 1, 1, 1}));
  EXPECT_EQ(_engine.PixelAt(100, 50), kGreen);
  Scenes().DestroyNow(&owner->GetObject());
  EXPECT_EQ(_engine.PixelAt(100, 50), (Color{1, 1, 0, 1}));
}

TEST_F(DrawingTest, RotatedCameraConvertsPoints) {
  _camera->GetObject().SetPosition({3, -2});
  _camera->GetObject().SetRotation(90);
  // The right edge of its view is above it in the world.
  const Vec2 world = _camera->ScreenToWorld({200, 50});
  EXPECT_NEAR(world.x, 3, 1e-4f);
  EXPECT_NEAR(world.y, -1, 1e-4f);
  const Vec2 back = _camera->WorldToScreen(_camera->ScreenToWorld({12, 34}));
  EXPECT_NEAR(back.x, 12, 1e-3f);
  EXPECT_NEAR(back.y, 34, 1e-3f);
  EXPECT_NEAR(_camera->View().h, 2, 1e-4f);
}

TEST_F(DrawingTest, ParticlesReportTheirEnd) {
  Object* object = Scenes().Make("drawing/Burst");
  ASSERT_TRUE(object);
  auto* particles = object->Get<ParticleSystem>();
  int ended = 0;
  particles->SetAlpha(0.1f);
  GameClock().SetScale(0);
  _engine.Advance(0.5f);
  GameClock().SetScale(1);
  particles->OnEnd([&] { ++ended; });
  _engine.Advance(0.3f);
  EXPECT_NEAR(_engine.PixelAt(100, 50).r, 0.27f, 0.01f) << "three on top of each other";
  _engine.Advance(0.15f);
  EXPECT_TRUE(particles->IsAlive());
  EXPECT_EQ(ended, 0);
  const Ref<Object> held(object);
  _engine.Advance(0.3f);
  EXPECT_EQ(ended, 1);
  EXPECT_FALSE(held) << "it destroys its object at the end";
}

TEST_F(DrawingTest, AnimatorSendsMarkersAndFollowsSteps) {
  Object* door = Scenes().Make("drawing/Door");
  ASSERT_TRUE(door);
  auto* animator = door->Get<Animator>();
  std::vector<std::string> heard;
  for (const char* message : {"Begin", "Half", "End"}) {
    animator->On(message, [&heard, message] { heard.push_back(message); });
  }
  _engine.Advance(0.1f);
  EXPECT_EQ(animator->Current(), "Closed");
  animator->SetInt("open", 1);
  _engine.Advance(0.1f);
  ASSERT_EQ(animator->Current(), "Opening");
  _engine.Advance(0.5f);
  EXPECT_THAT(heard, testing::ElementsAre("Begin", "Half"));
  EXPECT_NEAR(door->Child("Wing")->Rotation(), 45, 20);
  _engine.Advance(0.6f);
  EXPECT_THAT(heard, testing::ElementsAre("Begin", "Half", "End"));
  EXPECT_EQ(door->Child("Wing")->Rotation(), 90);
  EXPECT_EQ(animator->Current(), "Open") << "the step at the clip's end";
  animator->Play("Open", 4.75f);  // in the fifth round
  EXPECT_EQ(door->Child("Wing")->Rotation(), 85);
  animator->SetInt("open", 0);
  animator->SetInt("locked", 1);
  _engine.Advance(0.1f);
  EXPECT_EQ(animator->Current(), "Closed");
}

}  // namespace
