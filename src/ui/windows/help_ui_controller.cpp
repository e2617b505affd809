#include "ui/windows/help_ui_controller.h"

#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/ui/image.h"

using SCENE_ID = UIConsts::SCENE_ID;

void HelpUIController::Created() {
  BaseUIController::Created();
  _tutor = Part<Tutor>("Tutor");
  On("InventoryButtonLeftOnClick", [this] { Turn(-1); });
  On("InventoryButtonRightOnClick", [this] { Turn(1); });
  OnBack([this] { ButtonOkOnClick(); }, {"ButtonOk", "RaycastBlocker"});
}

bool HelpUIController::OpenForm(const EventData& request) {
  TryRescale();
  const std::vector<std::string>& pages = Catalogue().XMLhelpPagesData;
  if (pages.empty()) return false;
  _caller = request.Get<std::string>("caller");
  _currentPage = std::clamp(request.Get<int>("page"), 0, static_cast<int>(pages.size()) - 1);
  _tutor->ShowData(pages[static_cast<std::size_t>(_currentPage)], true);
  MarkPage();
  return true;
}

void HelpUIController::Show() {
  if (GameManager::Flow().GetCurrentScene() == SCENE_ID::MAINMENU) {
    SetFormOrderOverUIEffects(true, 1);
  }
  BaseUIController::Show();
}

void HelpUIController::Turn(int step) {
  const std::vector<std::string>& pages = Catalogue().XMLhelpPagesData;
  const int count = static_cast<int>(pages.size());
  _currentPage = (_currentPage + step + count) % count;
  _tutor->ShowData(pages[static_cast<std::size_t>(_currentPage)], false);
  MarkPage();
}

void HelpUIController::MarkPage() {
  const Ref<Object> dots = Part("PageDots");
  const std::size_t count = Catalogue().XMLhelpPagesData.size();
  while (dots->ChildCount() < count && Scenes().Make("Prefabs/UI/help/PageDot", dots.Get())) {
  }
  for (int page = 0; const auto& dot : dots->Children()) {
    const bool isShown = page++ == _currentPage;
    dot->Get<Image>()->SetAlpha(isShown ? 1 : 0.3f);
    dot->SetScale(isShown ? 1.25f : 1);
  }
}

void HelpUIController::ButtonOkOnClick() {
  Hide();
  if (_caller != "options") return;
  const SCENE_ID scene = GameManager::Flow().GetCurrentScene();
  const bool isLevel = scene == SCENE_ID::VAZUR3 || scene == SCENE_ID::VAZUR3_CHALLANGE;
  OpenWindow(FORM_ID::OPTIONS_WINDOW, {{"scene", isLevel ? "vazur3" : "mainmenu"}});
}
