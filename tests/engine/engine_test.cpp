#include "engine/engine.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/machine/input.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace {

class Listener : public Component {
 public:
  void Started() override { calls += "S"; }
  void FixedStep() override { ++fixedSteps; }
  void Step(float) override { calls += "s"; }
  void LateStep(float) override { calls += "l"; }
  void PointerClick(const PointerEvent&) override { ++clicks; }
  void BeginDrag(const PointerEvent&) override {}
  void Drag(const PointerEvent& event) override { dragged += event.delta; }
  void Quitting() override { ++quits; }

  std::string calls;
  int fixedSteps = 0, clicks = 0;
  Vec2 dragged;
  static inline int quits = 0;
};

// Runs several engines in turn, as tests do: nothing may carry over from one to the next.
TEST(EngineTest, PlaysScriptedTouchesOnItsOwnClock) {
  Listener::quits = 0;
  for (int run = 1; run <= 2; ++run) {
    Engine engine({.width = 400, .height = 200, .headless = true, .seed = 1});
    ASSERT_TRUE(engine.Ok()) << engine.Problem();
    ASSERT_TRUE(Scenes().Roots().empty());

    // A square of 40 pixels around the point (100, 50) from the upper left corner.
    Object* canvas = Scenes().Add("Canvas");
    canvas->AddComponent<Canvas>()->SetReference({400, 200}, 1);
    Object* square = canvas->Add("Square");
    square->MakeRect().SetSize({40, 40});
    square->Rect()->SetAnchoredPosition({-100, 50});
    square->AddComponent<Image>();
    auto* listener = square->AddComponent<Listener>();

    engine.Advance(1 / 30.0f);
    EXPECT_EQ(listener->calls, "Sslsl");
    engine.Advance(1 - 1 / 30.0f);
    EXPECT_EQ(listener->fixedSteps, 50);

    engine.Touch(100, 150);
    EXPECT_EQ(listener->clicks, 0);
    engine.Touch(110, 60);
    EXPECT_EQ(listener->clicks, 1);
    engine.Drag(100, 50, 160, 30);
    EXPECT_EQ(listener->clicks, 1);
    EXPECT_NEAR(listener->dragged.x, 60, 0.01f);
    EXPECT_NEAR(listener->dragged.y, 20, 0.01f);
    EXPECT_EQ(Listener::quits, run - 1);
  }
  EXPECT_EQ(Listener::quits, 2);
}

// Events of the mouse, the touch screen and the back key.
TEST(EngineTest, MouseAndFingersAreTouches) {
  Engine engine({.width = 400, .height = 200, .headless = true, .seed = 1});
  ASSERT_TRUE(engine.Ok()) << engine.Problem();
  const auto mouse = [](unsigned type, int button, int x, int y) {
    SDL_Event event{};
    event.type = type;
    event.button.button = static_cast<Uint8>(button);
    (type == SDL_MOUSEMOTION ? event.motion.x : event.button.x) = x;
    (type == SDL_MOUSEMOTION ? event.motion.y : event.button.y) = y;
    SDL_PushEvent(&event);
  };
  const auto finger = [](unsigned type, SDL_FingerID id, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = x;
    event.tfinger.y = y;
    SDL_PushEvent(&event);
  };
  const Input& input = GameInput();
  EXPECT_TRUE(SDL_IsScreenSaverEnabled()) << "or the computer would never sleep";

  mouse(SDL_MOUSEMOTION, 0, 30, 50);
  mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 30, 50);
  engine.Advance(0.01f);
  EXPECT_EQ(input.Position(), (Vec2{30, 150}));
  EXPECT_TRUE(input.Touches().empty());
  mouse(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 30, 50);
  engine.Advance(0.01f);
  EXPECT_TRUE(input.Pressed());
  mouse(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 40, 50);
  engine.Advance(0.01f);
  EXPECT_TRUE(input.Released());
  EXPECT_EQ(input.Position(), (Vec2{40, 150}));

  finger(SDL_FINGERDOWN, 77, 0.25f, 0.5f);
  finger(SDL_FINGERDOWN, 99, 0.5f, 0.25f);
  engine.Advance(0.01f);
  ASSERT_EQ(input.Touches().size(), 2u);
  EXPECT_EQ(input.Touches()[0].position, (Vec2{100, 100}));
  EXPECT_EQ(input.Touches()[1].position, (Vec2{200, 150}));
  finger(SDL_FINGERUP, 77, 0.25f, 0.5f);
  finger(SDL_FINGERDOWN, 78, 0, 0);  // is the first finger now
  engine.Advance(0.01f, 0.005f);
  EXPECT_TRUE(input.Pressed());
  EXPECT_EQ(input.Position(), (Vec2{0, 200}));
  finger(SDL_FINGERUP, 78, 0, 0);
  engine.Advance(0.01f, 0.005f);
  EXPECT_FALSE((Rect{0, 0, 400, 200}).Contains(input.Position()));  // it points at nothing now

  // A minimised game may never be notified that a finger was lifted.
  finger(SDL_FINGERDOWN, 80, 0.5f, 0.5f);
  engine.Advance(0.01f);
  for (const Uint8 change : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = change;
    SDL_PushEvent(&event);
  }
  engine.Advance(0.01f);
  EXPECT_TRUE(input.Released());
  finger(SDL_FINGERDOWN, 81, 0.25f, 0.5f);
  engine.Advance(0.01f);
  EXPECT_TRUE(input.Pressed());
  finger(SDL_FINGERUP, 81, 0.25f, 0.5f);
  engine.Advance(0.01f, 0.005f);

  SDL_Event paste{};  // as a Russian layout has it
  paste.type = SDL_KEYDOWN;
  paste.key.keysym.sym = 0x43C;
  paste.key.keysym.scancode = SDL_SCANCODE_V;
  SDL_PushEvent(&paste);
  engine.Advance(0.01f);
  EXPECT_TRUE(input.KeyPressed("V"));

  int answers = 0;
  GameInput().OnBack(Scenes().Add("Window")->AddComponent<Listener>(), [&] { return ++answers; });
  SDL_Event back{};
  back.type = SDL_KEYDOWN;
  back.key.keysym.sym = SDLK_AC_BACK;
  SDL_PushEvent(&back);
  engine.Advance(0.1f);
  EXPECT_EQ(answers, 1);
}

}  // namespace
