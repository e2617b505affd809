#include "ui/windows/language_select_window_ui_controller.h"

#include <algorithm>

#include "app/localization/localer.h"
#include "engine/basics/log.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"

namespace {

std::string LanguageOf(std::string_view button) {
  return std::string(button.substr(button.find('_') + 1));
}

}  // namespace

// ---- The window

void LanguageSelectWindowUIController::Created() {
  BaseUIController::Created();
  On("LanguageButtonOnClick", [this](Object* button) { LanguageButtonOnClick(button->Name()); });
  OnBack([this] { Hide(); }, {"ButtonClose", "RaycastBlocker"});
}

void LanguageSelectWindowUIController::Show() {
  SetFormOrderOverUIEffects(true, 2);
  BaseUIController::Show();
}

void LanguageSelectWindowUIController::LanguageButtonOnClick(const std::string& button) {
  const std::string language = LanguageOf(button);
  LogInfo("{} button pressed", language);
  if (language != Localer::GetSystemLanguage()) Localer::SetLanguage(language);
  if (auto* panel = GetObject().GetInChildren<LanguageSelectButtonsAllocater>()) {
    panel->MarkCurrentLanguage();
  }
  Hide();
}

void LanguageSelectUIButton::SendMessageOnClick(Object& window) {
  window.Send("LanguageButtonOnClick", &GetObject(), Object::Receiver::Wanted);
}

// ---- The buttons

std::vector<Vec2> AllocateButtons(int count, Vec2 panel, Vec2 button) {
  constexpr int kMargin = 10;        // around all buttons
  constexpr float kGapPart = 0.25f;  // smallest gap, as a fraction of the button
  const int width = static_cast<int>(button.x), height = static_cast<int>(button.y);
  const int gapX = static_cast<int>(button.x * kGapPart),
            gapY = static_cast<int>(button.y * kGapPart);
  const int roomX = static_cast<int>(panel.x) - 2 * kMargin - gapX;
  const int roomY = static_cast<int>(panel.y) - 2 * kMargin - gapY;
  const int columns = width + gapX > 0 ? roomX / (width + gapX) : 0;
  const int rows = columns > 0 ? (count + columns - 1) / columns : 0;
  if (columns <= 0 || roomY < gapY + rows * (gapY + height)) return {};

  std::vector<Vec2> places;
  const int betweenRows = (roomY + gapY - rows * height) / (rows + 1);
  int y = betweenRows + height / 2 + kMargin;
  for (int left = count; left > 0; left -= columns) {
    const int inRow = std::min(left, columns);
    const int between = (roomX + gapX - inRow * width) / (inRow + 1);
    int x = between + width / 2 + kMargin;
    for (int i = 0; i < inRow; ++i) {
      places.push_back({static_cast<float>(x) - panel.x / 2, panel.y / 2 - static_cast<float>(y)});
      x += between + width;
    }
    y += betweenRows + height;
  }
  return places;
}

void LanguageSelectButtonsAllocater::Created() {
  const Ref<Object> first = Find("Button_English");
  if (!first) return;
  _allButtons = {first};
  const auto languages = Localer::GetLocalerList();
  const std::vector<Vec2> places = AllocateButtons(
      static_cast<int>(languages.size()), GetObject().MakeRect().Size(), first->MakeRect().Size());
  if (places.empty()) {
    LogError("Language select Panel is too small to allocate all language buttons");
    return;
  }
  first->SetPosition(places[0]);
  for (std::size_t i = 1; i < places.size(); ++i) {
    Object* button = Scenes().Copy(*first, &GetObject());
    button->SetName("Button_" + std::string(languages[i]));
    button->SetPosition(places[i]);
    button->Get<UIButton>()->SetLabel(Localer::GetText("lang." + std::string(languages[i])));
    _allButtons.emplace_back(button);
  }
  MarkCurrentLanguage();
}

void LanguageSelectButtonsAllocater::MarkCurrentLanguage() {
  const std::string current = Localer::GetSystemLanguage();
  for (const Ref<Object>& button : _allButtons) {
    if (Object* mark = button->Child("CheckImage")) Scenes().Destroy(mark);
    if (LanguageOf(button->Name()) != current) continue;
    Object* mark = Scenes().Make("Prefabs/UI/language_select_window/CheckImage", button.Get());
    if (mark) mark->SetName("CheckImage");
  }
}
