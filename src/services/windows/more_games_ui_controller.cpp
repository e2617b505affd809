#include "services/windows/more_games_ui_controller.h"

#include "app/helpers.h"
#include "app/localization/localer.h"
#include "engine/files/resources.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace {

constexpr int kPages = 1;
constexpr float CHANGE_SPEED = 0.25f;

}  // namespace

void MoreGamesUIController::Created() {
  BaseUIController::Created();
  On("ButtonScrollLeftOnClick", [this] { ChangePage(-1); });
  On("ButtonScrollRightOnClick", [this] { ChangePage(1); });
  On("ButtonCloseOnClick", [this] { Hide(); });
  OnBack([this] { Hide(); });
  for (int page = 0; page < kPages; ++page) {
    AddPage(*Scenes().Make("Prefabs/UI/more_games/Cont", Part("MoreGamesFon").Get()));
  }
}

void MoreGamesUIController::AddPage(Object& page) {
  const std::string number = std::to_string(_groups.size());
  for (const std::string name : {"Banner", "Screenshot"}) {
    Image& picture = *page.Child(name)->Get<Image>();
    picture.SetSprite(Resources().GetSprite("art/Splash/MoreGames" + name + "_" + number));
    picture.SetNativeSize();
  }
  page.Child("Text")->Get<Label>()->SetText(Localer::GetText("MoreGamesBanner_" + number));
  _groups.emplace_back(page.Get<CanvasGroup>());
}

void MoreGamesUIController::Reset() {
  _currentPage = 0;
  for (const Ref<CanvasGroup>& page : _groups) {
    CancelTweens(&page->GetObject());
    page->SetAlpha(page == _groups.front() ? 1 : 0);
  }
  UpdateButtons();
}

void MoreGamesUIController::ChangePage(int dPage) {
  const int target = _currentPage + dPage;
  if (target < 0 || target >= kPages) return;
  Helpers::FadeOutCanvasGroup(*_groups[_currentPage], CHANGE_SPEED, FadeTime::Remaining);
  Helpers::FadeInCanvasGroup(*_groups[target], CHANGE_SPEED, FadeTime::Remaining);
  _currentPage = target;
  UpdateButtons();
}

void MoreGamesUIController::UpdateButtons() {
  Part("ButtonScrollLeft")->SetActive(_currentPage > 0);
  Part("ButtonScrollRight")->SetActive(_currentPage < kPages - 1);
}
