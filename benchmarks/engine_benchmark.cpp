/*
 * Measures the engine's drawing, stepping and scene loading without a display. MakeAtlases writes
 * four small pages to a temporary folder, which Headless hands to the engine as both its content
 * and its built folder. DrawSprites gives the same quads to the engine and to PlainSdl and times
 * one picture of each per iteration. StepObjects times frames of a large tree against a fixed
 * budget, and ChangeScene compares loading a scene with merely parsing its files.
 */
#include <SDL.h>
#include <SDL_image.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <pugixml.hpp>

#include "engine/drawing/camera.h"
#include "engine/drawing/drawable.h"
#include "engine/engine.h"
#include "engine/files/resources.h"
#include "engine/scene/object.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

namespace {

constexpr int kWidth = 1920, kHeight = 1080;

// Four atlases of one soft disc each.
std::string MakeAtlases() {
  const auto folder = std::filesystem::temp_directory_path() / "engine_benchmark";
  std::filesystem::create_directories(folder / "atlases");
  constexpr int kSize = 96;
  SDL_Surface* page = SDL_CreateRGBSurfaceWithFormat(0, kSize, kSize, 32, SDL_PIXELFORMAT_RGBA32);
  for (int i = 0; i < kSize * kSize; ++i) {
    const float away = Distance({kSize / 2.0f, kSize / 2.0f},
                                {static_cast<float>(i % kSize), static_cast<float>(i / kSize)});
    // The edge fades over one pixel: up to 47 pixels from the middle alpha is 255, at 47.5 it is
    // 127, and from 48 on it is 0.
    const auto alpha = static_cast<std::uint32_t>(std::clamp(kSize / 2 - away, 0.0f, 1.0f) * 255);
    // Counting straight through the pixels works because a row of 96 * 4 = 384 bytes needs no
    // padding. With the lowest byte first in memory, the constant gives red ff, green a0 and blue
    // 40.
    static_cast<std::uint32_t*>(page->pixels)[i] = alpha << 24 | 0x40a0ff;
  }
  for (const char* name : {"a", "b", "c", "d"}) {
    const std::string file = (folder / "atlases" / name).string();
    IMG_SavePNG(page, (file + ".png").c_str());
    // The sprite has the same one-letter name as its page, and DrawSprites looks it up by that
    // letter.
    std::ofstream(file + ".atlas") << "page " << name << ".png 96 96\nsprite " << name
                                   << " 0 0 0 96 96 1 0 0 96 96 0.5 0.5 0 0 0 0\n";
  }
  SDL_FreeSurface(page);
  return folder.string();
}

EngineOptions Headless() {
  // Being static, the folder is filled on the first call and reused by later ones.
  static const std::string folder = MakeAtlases();
  return {.content = folder,
          .built = folder,
          .width = kWidth,
          .height = kHeight,
          .headless = true,
          .seed = 1};
}

template <class Work>
double Seconds(Work&& work) {
  // Wall time, so that waiting for the renderer counts too.
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// ---- Drawing against SDL alone

// The same quads drawn by SDL alone, with one call for each run that shares a texture.
class PlainSdl {
 public:
  PlainSdl() {
    SDL_CreateWindowAndRenderer(kWidth, kHeight, 0, &_window, &_renderer);
    _screen = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, kWidth,
                                kHeight);
  }
  ~PlainSdl() {
    // Destroying the renderer also frees its textures, so the screen and the pages of the runs
    // need no calls of their own. It has to go before its window.
    SDL_DestroyRenderer(_renderer);
    SDL_DestroyWindow(_window);
  }

  // Must come before the first Add, which appends to the last run. Each run loads its page anew,
  // even if an earlier run has the same one.
  void BeginRun(const std::string& page) {
    SDL_Texture* texture = IMG_LoadTexture(_renderer, page.c_str());
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    _runs.push_back({texture, {}, {}});
  }

  void Add(Vec2 middle, Vec2 size, const Rect& uv) {
    Run& run = _runs.back();
    // Indices count from the start of the run's vertices, so the second quad of a run starts at 4.
    const int first = static_cast<int>(run.vertices.size());
    for (const float y : {0.0f, 1.0f}) {
      for (const float x : {0.0f, 1.0f}) {
        run.vertices.push_back({{middle.x + (x - 0.5f) * size.x, middle.y + (y - 0.5f) * size.y},
                                {255, 255, 255, 255},
                                {uv.x + x * uv.w, uv.y + y * uv.h}});
      }
    }
    // Corners are numbered top left, top right, bottom left, bottom right. Two triangles share the
    // diagonal from 1 to 2; the second quad gets 4, 5, 6, 6, 5, 7.
    for (const int corner : {0, 1, 2, 2, 1, 3}) run.indices.push_back(first + corner);
  }

  void Draw() {
    // Drawing goes to a texture of the full size, not to the window.
    SDL_SetRenderTarget(_renderer, _screen);
    SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
    SDL_RenderClear(_renderer);
    for (const Run& run : _runs) {
      SDL_RenderGeometry(_renderer, run.texture, run.vertices.data(),
                         static_cast<int>(run.vertices.size()), run.indices.data(),
                         static_cast<int>(run.indices.size()));
    }
    std::uint32_t pixel = 0;  // reading one waits until the picture is drawn
    const SDL_Rect area{0, 0, 1, 1};
    SDL_RenderReadPixels(_renderer, &area, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
  }

 private:
  struct Run {
    SDL_Texture* texture;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
  };
  SDL_Window* _window = nullptr;
  SDL_Renderer* _renderer = nullptr;
  SDL_Texture* _screen = nullptr;
  std::vector<Run> _runs;
};

// 2,000 sprites from 4 atlas pages on 3 layers: 8 pixels large, to show the work per sprite, or
// 88, like chips. Goal: a ratio of at most 1.2.
void DrawSprites(benchmark::State& state) {
  const float size = static_cast<float>(state.range(0));
  Engine engine(Headless());
  if (!engine.Ok()) return state.SkipWithError(engine.Problem().c_str());
  DefineSortingLayers({"Back", "Middle", "Front"});
  Scenes().Add("Camera")->AddComponent<Camera>();
  PlainSdl plain;

  constexpr int kSprites = 2000, kRuns = 12;
  for (int i = 0; i < kSprites; ++i) {
    // Splits the sprites into 12 runs of 166 or 167: sprite 166 gives 1992 / 2000 = 0, sprite 167
    // gives 2004 / 2000 = 1. The pages a to d repeat every four runs, once for each layer.
    const int run = i * kRuns / kSprites;
    const std::string name(1, static_cast<char>('a' + run % 4));
    // The first sprite needs its own test: for i = 0 the previous run would be -12 / 2000, which
    // rounds to 0 and looks like the same run.
    if (i == 0 || run != (i - 1) * kRuns / kSprites) {
      plain.BeginRun(Headless().built + "/atlases/" + name + ".png");
    }
    // The factors share no divisor with the screen's sides, so the places spread out. Sprite 60
    // lands at 2220 % 1920 = 300 and 3180 % 1080 = 1020.
    const Vec2 place{static_cast<float>(i * 37 % kWidth), static_cast<float>(i * 53 % kHeight)};
    Object* object = Scenes().Add("Sprite");
    // Turns pixels from the top left, with y down, into units from the middle, with y up, at 100
    // pixels a unit: (0, 0) becomes (-9.6, 5.4).
    object->SetPosition(Vec2{place.x - kWidth / 2, kHeight / 2 - place.y} / 100);
    object->SetScale(size / 96);
    auto* renderer = object->AddComponent<SpriteRenderer>();
    renderer->SetSprite(Resources().GetSprite(name));
    renderer->SetSortingLayer(run < 4 ? "Back" : run < 8 ? "Middle" : "Front");
    // The whole page is used, since its one sprite fills it.
    plain.Add(place, {size, size}, {0, 0, 1, 1});
  }

  double ours = 0, theirs = 0;
  for (auto _ : state) {
    // Reading a pixel makes the engine finish its picture, as the read at the end of
    // PlainSdl::Draw does for SDL.
    ours += Seconds([&] { engine.PixelAt(0, 0); });
    theirs += Seconds([&] { plain.Draw(); });
  }
  state.counters["ms"] = ours * 1000 / static_cast<double>(state.iterations());
  state.counters["ratio"] = ours / theirs;
}
BENCHMARK(DrawSprites)->Arg(8)->Arg(88)->Unit(benchmark::kMillisecond);

// ---- A frame's steps

class Stepper : public Component {
 public:
  // Does next to nothing, so that the measured time is mostly the engine's way to the step.
  void Step(float seconds) override { _passed += seconds; }

 private:
  float _passed = 0;
};

// 10,000 objects, 300 of them with a step, and 500 tweens. Goal: at most 5 percent of 16.6 ms.
void StepObjects(benchmark::State& state) {
  Engine engine(Headless());
  if (!engine.Ok()) return state.SkipWithError(engine.Problem().c_str());
  // Each of the 100 parents has 99 children, which makes 10,000 objects. Three steps and five
  // tweens per parent give the 300 and 500.
  for (int i = 0; i < 100; ++i) {
    Object* parent = Scenes().Add("Parent");
    for (int k = 0; k < 99; ++k) {
      Object* child = parent->Add("Child");
      child->AddComponent<SpriteRenderer>();
      if (k < 3) child->AddComponent<Stepper>();
      if (k < 5) MoveTo(child, {1, 1}, 1).PingPong(-1).Curve(Ease::InOutSine);
    }
  }
  double seconds = 0;
  for (auto _ : state) seconds += Seconds([&] { engine.Advance(1 / 60.0f); });
  // Half a millisecond per frame gives 0.0005 / 0.0166 * 100, or about 3 percent.
  state.counters["percent"] = seconds / static_cast<double>(state.iterations()) / 0.0166 * 100;
}
BENCHMARK(StepObjects)->Unit(benchmark::kMillisecond);

// ---- A scene of many templates

// A scene with 500 copies of templates, each from a file of its own. Goal: at most 3 times as
// long as parsing these files.
void ChangeScene(benchmark::State& state) {
  constexpr int kTemplates = 500;
  const std::filesystem::path folder = MakeAtlases();
  std::filesystem::create_directories(folder / "Prefabs");
  std::filesystem::create_directories(folder / "Scenes");
  std::ofstream scene(folder / "Scenes/Many.xml");
  scene << "<scene>\n";
  for (int i = 0; i < kTemplates; ++i) {
    const std::string name = "Part" + std::to_string(i);
    // The unnamed stream closes at the end of the statement, so each template is complete on disk
    // before it is loaded.
    std::ofstream(folder / "Prefabs" / (name + ".xml")) << R"(<object name="Part" position="1 2">
  <SpriteRenderer Sprite="a" SortingOrder="3" Tint="#ffcc00"/>
  <object name="Shadow" position="0.1 -0.2" depth="1"><SpriteRenderer Sprite="b"/></object>
  <object name="Icon" scale="0.5"><SpriteRenderer Sprite="c" Size="2 1"/></object>
</object>)";
    scene << "<object base=\"Prefabs/" << name << "\" name=\"" << name << "\"/>\n";
  }
  scene << "</scene>\n";
  // This stream lives until the function ends. Without closing it here, the end of the scene could
  // still be in its buffer when the scene is loaded.
  scene.close();

  Engine engine(Headless());
  if (!engine.Ok()) return state.SkipWithError(engine.Problem().c_str());
  double ours = 0, parsing = 0;
  for (auto _ : state) {
    // Done in each iteration but outside the clock, so opening the folder doesn't count as
    // loading.
    Resources().Open(folder.string(), folder.string());
    ours += Seconds([] {
      Scenes().Load("Many");
      Scenes().EndFrame();
    });
    parsing += Seconds([&] {
      pugi::xml_document document;
      document.load_file((folder / "Scenes/Many.xml").c_str());
      // Each load replaces the document's former content, so this covers parsing and freeing, with
      // no objects made.
      for (int i = 0; i < kTemplates; ++i) {
        document.load_file((folder / "Prefabs" / ("Part" + std::to_string(i) + ".xml")).c_str());
      }
    });
  }
  state.counters["ms"] = ours * 1000 / static_cast<double>(state.iterations());
  state.counters["ratio"] = ours / parsing;
}
BENCHMARK(ChangeScene)->Unit(benchmark::kMillisecond);

}  // namespace
