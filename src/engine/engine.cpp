#include "engine/engine.h"

#include <malloc.h>

#include <algorithm>
#include <cstring>
#include <filesystem>

#include "engine/basics/log.h"
#include "engine/basics/random.h"
#include "engine/drawing/drawing_components.h"
#include "engine/drawing/sdl_painter.h"
#include "engine/drawing/stage.h"
#include "engine/files/resources.h"
#include "engine/machine/audio.h"
#include "engine/machine/http.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/background_work.h"
#include "engine/time/clock.h"
#include "engine/time/side_work.h"
#include "engine/ui/controls.h"
#include "engine/ui/debug_gui.h"
#include "engine/ui/font_set.h"
#include "engine/ui/glyph_cache.h"
#include "engine/ui/pointer.h"

namespace {

constexpr float kLongestFrame = 0.1f;         // after a pause the game continues where it was
constexpr float kShortestFrame = 1 / 250.0f;  // for displays that don't make the program wait

// Without a display, SDL silently picks a driver that shows nothing.
bool HasDisplay() {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

// On a layout without Latin letters, keys are named by position, so that shortcuts still work.
std::string NameOf(const SDL_Keysym& key) {
  if (key.sym == SDLK_AC_BACK) return "Escape";
  if (key.sym == SDLK_KP_ENTER) return "Return";
  const bool isLetterOfOthers = key.sym > 0x7F && !(key.sym & SDLK_SCANCODE_MASK);
  return isLetterOfOthers ? SDL_GetScancodeName(key.scancode) : SDL_GetKeyName(key.sym);
}

// The wanted size, or the largest of its shape that fits on the display with a frame around it.
SDL_Point WindowSize(int width, int height) {
  constexpr float kShareOfDisplay = 0.92f;
  SDL_Rect display{};
  if (SDL_GetDisplayUsableBounds(0, &display) != 0) return {width, height};
  const auto fit = [](int room, int size) { return kShareOfDisplay * room / size; };
  const float scale = std::min({1.0f, fit(display.w, width), fit(display.h, height)});
  return {static_cast<int>(scale * width), static_cast<int>(scale * height)};
}

// The desktop scales this picture to all sizes.
void ShowIcon(SDL_Window* window, const std::string& file) {
  const Picture icon = ReadPicture(file);
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
      icon.rgba.get(), icon.width, icon.height, 32, 4 * icon.width, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

}  // namespace

struct Engine::Impl {
  std::string problem;
  bool headless = false;
  bool ending = false, quitTold = false;
  SDL_Window* window = nullptr;
  std::unique_ptr<SdlPainter> painter;
  std::vector<SDL_FingerID> fingers;  // by touch number; -1: free
  std::function<float()> frameLength;
  std::function<void(const std::function<void()>&)> around = [](const auto& frame) { frame(); };

  void LookForFolders(const EngineOptions& options);
  void OpenProfile(const std::string& folder);
  void OpenWindow(const EngineOptions& options);
  void TellScreenSize(int width, int height);
  void ReadEvents();
  void LiftFingers();
  void ReadSwallowedPress();
  void ReadFinger(const SDL_TouchFingerEvent& finger, Touch::Phase phase);
  Vec2 WindowPoint(float x, float y) const;
  void Frame(float seconds, bool seen);
  float ScriptedFrame(float seconds);  // returns its length
  void Steps(float seconds, bool seen);
  void Draw();
  bool IsMinimised() const { return SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED; }
  static void Rest();
};

// ---- Start and end

Engine::Engine(const EngineOptions& options) : _impl(std::make_unique<Impl>()) {
  _impl->headless = options.headless;
  TheSideWorkPace() = {.isAwaited = options.headless};
#ifdef __GLIBC__
  // Large pictures return their memory to the system when freed. Glyph pages and the driver's
  // buffers for each frame reuse theirs, as fresh memory is slow.
  mallopt(M_MMAP_THRESHOLD, 1100 << 10);
  mallopt(M_TRIM_THRESHOLD, 8 << 20);
  mallopt(M_ARENA_MAX, 2);  // or each thread that has read a picture keeps a reserve of its own
#endif
  _impl->LookForFolders(options);
  if (Ok()) _impl->OpenProfile(options.profile);
  if (Ok()) _impl->OpenWindow(options);
  if (!Ok()) {
    LogError("{}", Problem());
    if (options.headless) return;
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, options.title.c_str(), Problem().c_str(),
                             nullptr);
    return;
  }
  AddDrawingComponents(ComponentTypes());
  AddUIComponents(ComponentTypes());
  ComponentTypes().Add<AudioSource>("AudioSource");
  GameRandom().Seed(options.seed != 0 ? options.seed : std::random_device()());
  Resources().Open(options.content, options.built);
  Resources().SetReadsAhead(!options.headless);
  Fonts().Open(options.built + "/fonts");
  if (!options.headless) ConnectDevice();
}

Engine::~Engine() {
  if (Ok() && !_impl->quitTold) Scenes().Quit();
  Scenes().Clear();
  GameClock().Clear();
  GameInput().Clear();
  ThePointer().Clear();
  TheStage().Clear();
  TheDebugGui().Clear();
  Glyphs().Clear();
  Resources().ForgetWantedPictures();
  Resources().ReleaseUnwantedPictures();
  Resources().FinishLoading();
  Resources().ReleaseUnused();
  _impl->painter.reset();
  if (_impl->window) SDL_DestroyWindow(_impl->window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Engine::Impl::LookForFolders(const EngineOptions& options) {
  std::error_code error;
  for (const std::string& folder : {options.content, options.built}) {
    if (folder.empty() || std::filesystem::is_directory(folder, error)) continue;
    problem = fmt::format(
        "A part of the game is missing: there is no folder {}. Install the game again, or build it "
        "with ./play.",
        folder);
  }
}

void Engine::Impl::OpenProfile(const std::string& folder) {
  if (!TakeUserFolder(folder)) {
    problem = "The game is running already.";
    return;
  }
  Prefs().Open(UserFilePath("preferences"));
  if (!folder.empty() && !Prefs().HasFile()) {
    problem = fmt::format("The saved game in {} can't be read: {}.", folder, std::strerror(errno));
  }
}

void Engine::Impl::OpenWindow(const EngineOptions& options) {
  if (headless) {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
  }
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");    // the click that focuses the game counts
  SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());  // the name that the desktop shows
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");     // or the screen would never turn off
  // SDL detects the processor's features on first use. Two threads doing so at once may find
  // none, and then no sound can be converted.
  SDL_HasSSE2();
  const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  if (!started || (!headless && !HasDisplay())) {
    problem =
        "The game found no display to open its window on. Start it from a desktop; a machine "
        "without one needs the packages xorg and xinit.";
    return;
  }
  const unsigned flags = headless ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  const SDL_Point size = headless ? SDL_Point{options.width, options.height}
                                  : WindowSize(options.width, options.height);
  window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                            size.x, size.y, flags);
  if (window && !headless) ShowIcon(window, options.built + "/atlases/icon_0.png");
  if (window) painter = std::make_unique<SdlPainter>(window);
  if (!painter || !painter->Ok()) {
    problem = fmt::format(
        "The game can't draw on this machine ({}). Install the packages libgl1-mesa-dri and "
        "libegl1.",
        SDL_GetError());
    return;
  }
  // An invisible window can't change its size, so a texture serves as the screen.
  if (headless) painter->SetOwnScreen(options.width, options.height);
  TellScreenSize(painter->TargetWidth(), painter->TargetHeight());
}

void Engine::Impl::TellScreenSize(int width, int height) {
  Device& device = TheDevice();
  device.screenWidth = width;
  device.screenHeight = height;
  device.safeArea = {0, 0, static_cast<float>(width), static_cast<float>(height)};
}

bool Engine::Ok() const {
  return _impl->problem.empty();
}
const std::string& Engine::Problem() const {
  return _impl->problem;
}
bool Engine::IsEnding() const {
  return _impl->ending;
}

// ---- Events

void Engine::Impl::ReadEvents() {
  Input& input = GameInput();
  for (SDL_Event event; SDL_PollEvent(&event);) {
    switch (event.type) {
      case SDL_QUIT:
        ending = true;
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Scenes().FocusChanged(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Scenes().FocusChanged(false);
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
          PauseAllSound(true);
          LiftFingers();
        }
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) PauseAllSound(false);
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
          TellScreenSize(painter->TargetWidth(), painter->TargetHeight());
        }
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        input.FeedKey(NameOf(event.key.keysym), event.type == SDL_KEYDOWN);
        break;
      case SDL_AUDIODEVICEREMOVED:
        if (event.adevice.which != 0 && !event.adevice.iscapture) RenewSound();
        break;
      case SDL_TEXTINPUT:
        input.FeedText(event.text.text);
        break;
      case SDL_MOUSEWHEEL:
        input.FeedWheel(event.wheel.preciseY);
        break;
      case SDL_MOUSEMOTION:
        input.FeedTouch(
            0, Touch::Phase::Held,
            WindowPoint(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        input.FeedTouch(
            0, event.type == SDL_MOUSEBUTTONDOWN ? Touch::Phase::Began : Touch::Phase::Ended,
            WindowPoint(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
        break;
      case SDL_FINGERDOWN:
        ReadFinger(event.tfinger, Touch::Phase::Began);
        break;
      case SDL_FINGERMOTION:
        ReadFinger(event.tfinger, Touch::Phase::Held);
        break;
      case SDL_FINGERUP:
        ReadFinger(event.tfinger, Touch::Phase::Ended);
        break;
      default:
        break;
    }
  }
}

// Minimised, the window may miss lifted fingers, and presses in progress must not click.
void Engine::Impl::LiftFingers() {
  fingers.clear();
  for (const auto& touch : GameInput().Touches()) {
    ThePointer().LetGo(touch.id);
    GameInput().FeedTouch(touch.id, Touch::Phase::Ended, touch.position);
  }
}

// SDL misses a mouse button released while the window is minimised, and then doesn't report the
// next press.
void Engine::Impl::ReadSwallowedPress() {
  int x = 0, y = 0;
  if (SDL_GetMouseFocus() != window || !GameInput().Touches().empty()) return;
  if (SDL_GetMouseState(&x, &y) & SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) {
    GameInput().FeedTouch(0, Touch::Phase::Began,
                          WindowPoint(static_cast<float>(x), static_cast<float>(y)));
  }
}

// A finger gets the lowest free number, so that a single one is always 0.
void Engine::Impl::ReadFinger(const SDL_TouchFingerEvent& finger, Touch::Phase phase) {
  auto place = std::ranges::find(fingers, finger.fingerId);
  if (place == fingers.end()) {
    if (phase != Touch::Phase::Began) return;
    place = std::ranges::find(fingers, SDL_FingerID{-1});
    if (place == fingers.end()) place = fingers.insert(place, -1);
    *place = finger.fingerId;
  }
  const float width = static_cast<float>(TheDevice().screenWidth);
  const float height = static_cast<float>(TheDevice().screenHeight);
  const auto number = static_cast<int>(place - fingers.begin());
  GameInput().FeedTouch(number, phase, {finger.x * width, (1 - finger.y) * height});
  if (phase == Touch::Phase::Ended) {
    *place = -1;
    // Unlike a mouse, a lifted finger points at nothing, so no button stays highlighted.
    GameInput().FeedTouch(number, Touch::Phase::Held, {-1000, -1000});
  }
}

// From window units, which may be several pixels each, to pixels from the lower left corner.
Vec2 Engine::Impl::WindowPoint(float x, float y) const {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  const Device& device = TheDevice();
  return {x * static_cast<float>(device.screenWidth) / static_cast<float>(width),
          (static_cast<float>(height) - y) * static_cast<float>(device.screenHeight) /
              static_cast<float>(height)};
}

// ---- Frames

void Engine::Impl::Frame(float seconds, bool seen) {
  headless ? Resources().FinishLoading() : Resources().ContinueLoading();
  around([&] { Steps(seconds, seen); });
}

void Engine::Impl::Steps(float seconds, bool seen) {
  GameClock().BeginFrame(seconds);
  ReadSwallowedPress();
  ReadEvents();
  Scenes().Start();
  GameInput().BeginFrame();
  ThePointer().Deliver(GameInput());
  Http().Deliver();
  Scenes().Advance();
  if (seen) {
    Draw();
    // Waits for the driver, as a display would: queued frames are costly.
    if (headless) painter->PixelAt(0, 0);
    painter->Present();
  }
  Scenes().EndFrame();
}

void Engine::Impl::Draw() {
  TheStage().Draw(*painter);
  TheDebugGui().Draw(*painter);
}

void Engine::Frame(float seconds) {
  _impl->Frame(seconds, true);
}

void Engine::WrapFrames(std::function<void(const std::function<void()>&)> around) {
  _impl->around = std::move(around);
}

// While minimised, sleeps until the next event, or briefly if there is background work.
void Engine::Impl::Rest() {
  constexpr unsigned kUnseenFrame = 50;  // milliseconds
  if (BackgroundWork::IsAny()) {
    SDL_Delay(kUnseenFrame);
  } else {
    SDL_WaitEvent(nullptr);
  }
}

void Engine::Run() {
  const double ticks = static_cast<double>(SDL_GetPerformanceFrequency());
  std::uint64_t last = SDL_GetPerformanceCounter();
  while (!IsEnding()) {
    if (_impl->IsMinimised()) _impl->Rest();
    const std::uint64_t now = SDL_GetPerformanceCounter();
    const float seconds = static_cast<float>(static_cast<double>(now - last) / ticks);
    if (seconds < kShortestFrame) {
      SDL_Delay(1);
      continue;
    }
    last = now;
    _impl->Frame(std::min(seconds, kLongestFrame), !_impl->IsMinimised());
  }
  Scenes().Quit();
  _impl->quitTold = true;
}

// ---- Scripts

void Engine::Advance(float seconds, float frame) {
  double passed = 0;
  do {
    passed += _impl->ScriptedFrame(frame);
  } while (passed + kTimeTolerance * frame < seconds);
}

void Engine::VaryFrames(std::function<float()> length) {
  _impl->frameLength = std::move(length);
}

// Headless, frames aren't drawn, so that scripts run fast.
float Engine::Impl::ScriptedFrame(float seconds) {
  if (frameLength) seconds = frameLength();
  Frame(seconds, !headless);
  return seconds;
}

void Engine::Touch(float x, float y, float held) {
  Drag(x, y, x, y, held);
}

void Engine::Drag(float fromX, float fromY, float toX, float toY, float seconds) {
  constexpr float kFrame = 1 / 60.0f;
  const float height = static_cast<float>(TheDevice().screenHeight);
  const Vec2 from{fromX, height - fromY}, to{toX, height - toY};
  GameInput().FeedTouch(0, Touch::Phase::Began, from);
  for (float passed = 0, share = 0; share < 1;) {
    passed += _impl->ScriptedFrame(kFrame);
    share = passed + kFrame / 2 < seconds ? passed / seconds : 1;
    GameInput().FeedTouch(0, Touch::Phase::Held, Lerp(from, to, share));
  }
  _impl->ScriptedFrame(kFrame);
  GameInput().FeedTouch(0, Touch::Phase::Ended, to);
  _impl->ScriptedFrame(kFrame);
}

bool Engine::SavePicture(const std::string& file) {
  // Draw again, as a presented frame can't be read; twice, as texts at rest then turn sharp.
  for (int time = 0; time < 2; ++time) {
    Resources().FinishLoading();
    _impl->Draw();
  }
  return _impl->painter->SavePicture(file);
}

Color Engine::PixelAt(int x, int y) {
  _impl->Draw();
  return _impl->painter->PixelAt(x, y);
}

void Engine::Resize(int width, int height) {
  if (_impl->headless) {
    _impl->painter->SetOwnScreen(width, height);
    _impl->TellScreenSize(width, height);
  } else {
    SDL_SetWindowSize(_impl->window, width, height);  // the resulting event notifies the game
  }
}

Random& GameRandom() {
  static Random random;
  return random;
}
