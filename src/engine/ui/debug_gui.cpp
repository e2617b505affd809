#include "engine/ui/debug_gui.h"

#include <imgui.h>

#include <algorithm>

#include "engine/drawing/painter.h"
#include "engine/machine/input.h"
#include "engine/machine/platform.h"
#include "engine/time/clock.h"

DebugGui& TheDebugGui() {
  static DebugGui gui;
  return gui;
}

// ---- A frame

// The first call in a frame begins it, so that a frame without any costs nothing.
void DebugGui::BeginFrame() {
  const int frame = GameClock().Frame();
  if (frame == _frame) return;
  if (!ImGui::GetCurrentContext()) {
    ImGui::CreateContext();
    ImGui::GetIO().IniFilename = nullptr;                                  // writes no file
    ImGui::GetStyle().Colors[ImGuiCol_Button] = {0.16f, 0.33f, 0.55f, 1};  // visible on any picture
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    ImGui::GetIO().Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
    const auto* rgba = reinterpret_cast<const std::uint32_t*>(pixels);
    _letters = MakeTexture(width, height);
    if (_letters) UpdateTexture(*_letters, 0, 0, width, height, rgba);
  } else {
    ImGui::EndFrame();  // the previous frame may not have been drawn
  }
  _frame = frame;
  _places.clear();

  const Input& input = GameInput();
  const float screenHeight = static_cast<float>(TheDevice().screenHeight);
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {static_cast<float>(TheDevice().screenWidth), screenHeight};
  io.DeltaTime = std::max(GameClock().UnscaledDelta(), 0.001f);
  io.MousePos = {input.Position().x, screenHeight - input.Position().y};
  // A finger that went down before there was anything to touch doesn't count.
  io.MouseDown[0] = input.Pressed() || (input.Held() && io.MouseDown[0]);
  ImGui::NewFrame();
}

void DebugGui::Draw(Painter& painter) {
  if (_frame != GameClock().Frame()) return;
  ImGui::Render();
  const ImDrawData& data = *ImGui::GetDrawData();
  painter.SetView({});
  for (int i = 0; i < data.CmdListsCount; ++i) {
    const ImDrawList& list = *data.CmdLists[i];
    std::vector<Vertex> vertices;
    for (const ImDrawVert& vertex : list.VtxBuffer) {
      const ImVec4 color = ImGui::ColorConvertU32ToFloat4(vertex.col);
      vertices.push_back({{vertex.pos.x, vertex.pos.y},
                          {color.x, color.y, color.z, color.w},
                          {vertex.uv.x, vertex.uv.y}});
    }
    for (const ImDrawCmd& part : list.CmdBuffer) {
      const ImDrawIdx* first = list.IdxBuffer.Data + part.IdxOffset;
      const std::vector<int> indices(first, first + part.ElemCount);
      const ImVec4& clip = part.ClipRect;
      painter.PushClip({clip.x, clip.y, clip.z - clip.x, clip.w - clip.y});
      painter.Triangles(_letters, vertices, indices);
      painter.PopClip();
    }
  }
}

bool DebugGui::Covers(Vec2 screen) const {
  if (GameClock().Frame() > _frame + 1) return false;
  const Vec2 point{screen.x, static_cast<float>(TheDevice().screenHeight) - screen.y};
  return std::ranges::any_of(_places, [&](const Rect& place) { return place.Contains(point); });
}

void DebugGui::Clear() {
  if (ImGui::GetCurrentContext()) ImGui::DestroyContext();
  *this = {};
}

// ---- Elements

// Elements with a place are in a transparent window that fills the screen, behind the other one.
template <class F>
bool DebugGui::Show(const Place& place, F&& element) {
  BeginFrame();
  if (place) {
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize(ImGui::GetIO().DisplaySize);
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    ImGui::Begin("Screen", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground |
                     ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoBringToFrontOnFocus);
    ImGui::PopStyleVar();
    ImGui::SetCursorScreenPos({place->x, place->y});
    ImGui::PushID(static_cast<int>(place->x));
    ImGui::PushID(static_cast<int>(place->y));
    _places.push_back(*place);
  } else {
    ImGui::Begin("Debug", nullptr, ImGuiWindowFlags_AlwaysAutoResize);
    const ImVec2 corner = ImGui::GetWindowPos(), size = ImGui::GetWindowSize();
    _places.push_back({corner.x, corner.y, size.x, size.y});
  }
  const bool result = element(place ? ImVec2{place->w, place->h} : ImVec2{0, 0});
  if (place) ImGui::PopID(), ImGui::PopID();
  ImGui::End();
  return result;
}

bool DebugGui::Button(const std::string& text, const Place& place) {
  return Show(place, [&](ImVec2 size) { return ImGui::Button(text.c_str(), size); });
}

bool DebugGui::RepeatButton(const std::string& text, const Place& place) {
  return Show(place, [&](ImVec2 size) {
    ImGui::Button(text.c_str(), size);
    return ImGui::IsItemActive() && ImGui::IsItemHovered();
  });
}

bool DebugGui::Tick(const std::string& text, bool& on, const Place& place) {
  return Show(place, [&](ImVec2) { return ImGui::Checkbox(text.c_str(), &on); });
}

void DebugGui::Text(const std::string& text, const Place& place) {
  Show(place, [&](ImVec2) {
    ImGui::TextUnformatted(text.c_str());
    return false;
  });
}
