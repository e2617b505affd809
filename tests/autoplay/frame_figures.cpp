#include "tests/autoplay/frame_figures.h"

#include <fmt/format.h>

#include <algorithm>
#include <ctime>
#include <fstream>
#include <string_view>

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/loading/loading_overlay.h"
#include "data/player_settings.h"
#include "engine/drawing/stage.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"

namespace {

constexpr int kDrawEach = 16;           // drawing all of a million frames would only take longer
constexpr float kBusyMilliseconds = 2;  // a frame whose steps take longer is drawn in any case
constexpr float kFeltMilliseconds = 16;

// Processor time of this thread alone, whatever else the machine does. A virtual machine may
// still lose its core to the host for up to 100 ms, which makes a frame slow in one run only.
double Milliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Accepts everything that the game draws, and passes nothing on to the driver.
class IdlePainter : public Painter {
 public:
  double inDriver = 0;  // milliseconds for making targets, which need it

  void SetView(const Matrix& view) override { _view = view; }
  const Matrix& View() const override { return _view; }
  void Triangles(const TextureRef&, std::span<const Vertex> vertices, std::span<const int>,
                 Blend) override {
    _batch.assign(vertices.begin(), vertices.end());
    for (Vertex& vertex : _batch) vertex.position = _view.Apply(vertex.position);
  }
  void PushClip(const Rect&) override {}
  void PopClip() override {}
  TextureRef MakeTarget(int width, int height) override {
    const double start = Milliseconds();
    TextureRef target = ::MakeTarget(width, height);
    inDriver += Milliseconds() - start;
    return target;
  }
  void PushTarget(const TextureRef&, Color) override {}
  void PopTarget() override {}
  void KeepInside(const TextureRef&) override {}
  int TargetWidth() const override { return TheDevice().screenWidth; }
  int TargetHeight() const override { return TheDevice().screenHeight; }

 private:
  Matrix _view;
  std::vector<Vertex> _batch;
};

int MegabytesOf(std::string_view entry) {
  std::ifstream status("/proc/self/status");
  int kilobytes = 0;
  for (std::string word; status >> word;) {
    if (word == entry) status >> kilobytes;
  }
  return kilobytes >> 10;
}

std::string Place() {
  const GameFlow& flow = GameManager::Flow();
  return fmt::format("{} at level {}, {}", Scenes().CurrentScene(), Player().CurrentLevelNumber,
                     flow.IsSomeWindow() ? NameOf(flow.CurrentActiveWindowId) : "no window");
}

}  // namespace

bool IsScreenCovered() {
  const auto* loading = Scenes().FindComponent<LoadingOverlay>();
  const Object* fade = GameManager::Instance()->GetObject().Find("ScreenFade(Clone)");
  return (loading && loading->IsShown()) || (fade && fade->IsActive());
}

void FrameFigures::Measure(const std::function<void()>& frame) {
  const bool isSample = ++_frames % kDrawEach == 0;
  const double start = Milliseconds();
  frame();
  IdlePainter painter;
  if (isSample || Milliseconds() - start > kBusyMilliseconds) TheStage().Draw(painter);
  const auto taken = static_cast<float>(Milliseconds() - start - painter.inDriver);
  if (isSample) _drawn.push_back(taken);
  if (taken <= kFeltMilliseconds || IsScreenCovered()) return;
  ++_felt;
  _worst[Place()] = std::max(_worst[Place()], taken);
}

void FrameFigures::Print() {
  if (_drawn.empty()) return;
  std::ranges::sort(_drawn);
  fmt::print("{} frames. Half take under {:.2f} ms, 99 of 100 under {:.2f} ms.\n", _frames,
             _drawn[_drawn.size() / 2], _drawn[_drawn.size() * 99 / 100]);
  fmt::print("Outside fades and loading cards, {} took over {} ms.\n", _felt, kFeltMilliseconds);
  for (const auto& [place, taken] : _worst) fmt::print("  {:5.1f} ms  {}\n", taken, place);
}

int MegabytesInUse() {
  return MegabytesOf("VmRSS:");
}

int TakeMostMegabytes() {
  const int most = MegabytesOf("VmHWM:");
  std::ofstream("/proc/self/clear_refs") << 5;  // resets the peak
  return most;
}
