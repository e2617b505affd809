#include "village/mill/resource_mill_popup_ui_controller.h"

#include <algorithm>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/count_of.h"
#include "app/localization/localer.h"
#include "app/localization/lower_case.h"
#include "data/player_settings.h"
#include "engine/basics/lists.h"
#include "engine/scene/scene_tree.h"
#include "services/vostrel_analytics_wrapper.h"
#include "story/tips/tips.h"
#include "ui/pieces/fly_picture.h"
#include "ui/ui_button.h"
#include "village/mill/resource_conversion_ui_object.h"

using Mill = ResourcesConversionMechanics;
using Tips = TutorialConsts;

namespace {

constexpr int kUnit = Mill::STANDARD_CONVERSION_RESOURCE_MAX_RATIO;
constexpr float kTableOut = 570, kTableSlideTime = 0.5f;

// Just enough for one conversion.
const OrderedMap<ResourceType, float> kLessonGift{
    {ResourceType::Wood, 300}, {ResourceType::Gold, 300}, {ResourceType::Stone, 400}};

bool IsNextTip(std::string_view tip, std::string_view after) {
  return Player().Tutorials && WasTipSeen(after) && !WasTipSeen(tip);
}

bool IsLessonShowing() {
  return IsTipShowing(Tips::TUTORIAL_84) || IsTipShowing(Tips::TUTORIAL_85) ||
         IsTipShowing(Tips::TUTORIAL_86) || IsTipShowing(Tips::TUTORIAL_87);
}

void ReportConversion() {
  if (Contains(Player().AnalyticEvents, "mill_convert_01")) {
    return VostrelAnalyticsWrapper::SimpleProgression("mill_convert_02");
  }
  Player().AddAnalyticsEvent("mill_convert_01");
}

}  // namespace

void ResourceMillPopupUIController::Created() {
  BaseUIController::Created();
  FormID = FORM_ID::NONE;
  Dynamic = true;
  for (auto* slider : GetObject().GetAllInChildren<ResourceConversionUIObject>()) {
    slider->OnChange = [this, type = slider->resourceType](int amount) {
      _mechanics.RecalculateValues(type, amount);
      UpdateUIElements();
    };
    _sliders.emplace_back(slider);
  }
  MakeTableRows();
  On("ConvertButtonOnClick", [this] { ConvertButtonOnClick(); });
  On("RaycastBlockerOnClick", [this] { Close(); });
  On("ButtonCloseOnClick", [this] { Close(); });
  OnBack([this] { Close(); });
  // A plain button, so that it works while the lesson blocks all others.
  Part<Button>("ShowTableButton")->OnClick([this] { ShowTableButtonOnClick(); });
  _events.On(EventManager::OnNeedTutor86Event, [this] { GoOnWithLesson(); });
}

void ResourceMillPopupUIController::Reset() {
  const int day = Player().conversionDay;
  Part<Label>("DayText")->SetText(Localer::GetText("UI.DR_Day", day));
  Part<Label>("RatioText")
      ->SetText(fmt::format("{} – {}:{}", Localer::GetText("Ratio"), kUnit, Mill::RateOn(day)));
  _mechanics.InitResources();
  UpdateUIElements();
}

void ResourceMillPopupUIController::Close() {
  if (IsLessonShowing() || _tableSlide.IsRunning()) return;
  // Tips that still wait for their turn would point at a closed window.
  for (const auto tip : {Tips::TUTORIAL_84, Tips::TUTORIAL_85, Tips::TUTORIAL_86}) CloseTip(tip);
  Hide();
}

// ---- Converting

void ResourceMillPopupUIController::UpdateUIElements() {
  for (const Ref<ResourceConversionUIObject>& slider : _sliders) {
    const Mill::ConversionResource& chosen = _mechanics.Selection(slider->resourceType);
    slider->UpdateValues(chosen.CurrentCalculatedAmount, chosen.AvailableMaxAmount);
  }
  const int limit = Mill::LimitOn(Player().conversionDay);
  const int used = _mechanics.TotalSelectedResources() + Player().AlreadyExchangedResources;
  Part<Label>("MaxConversionInfo")
      ->SetText(fmt::format("{} – {}/{}", Localer::GetText("MaxConversion"), std::min(used, limit),
                            limit));
  Part<Label>("GemsAmount")->SetText(std::to_string(_mechanics.GetConversionGemsAmount()));
  Part("GemsCounter")->SetActive(Mill::AreAvailableResourcesPerDay());
  Part("ConversionReached")->SetActive(!Mill::AreAvailableResourcesPerDay());
  const Ref<UIButton> convert = Part<UIButton>("ConvertButton");
  _mechanics.IsConversionAvailable() ? convert->Enable() : convert->Disable();
  UpdatePanelsUIWithCheckmarks();
}

void ResourceMillPopupUIController::ConvertButtonOnClick() {
  CloseTip(Tips::TUTORIAL_86);
  _mechanics.Offer(Player().Resources);  // no longer only the lesson's gift
  UpdateUIElements();
  std::vector<std::string> price;
  for (const auto& [type, amount] : _mechanics.Price()) {
    price.push_back(CountOf(amount, LowerCase(NameOf(type))));
  }
  const std::string question =
      Localer::GetText("ConvertResources", fmt::format("{}", fmt::join(price, ", ")),
                       _mechanics.GetConversionGemsAmount());
  const auto convert = [window = Ref<ResourceMillPopupUIController>(this)] {
    if (window) window->Convert();
  };
  OpenWindow(FORM_ID::CONFIRM_WINDOW,
             {{"type", "confirmation_dialog"}, {"parameter", question}, {"callbackYes", convert}});
}

void ResourceMillPopupUIController::Convert() {
  if (!_mechanics.ConvertResources()) return;
  FlyPicture(*Part("GemPicture"), FindDock("GemsPanel/GemIcon"));
  UpdateUIElements();
  if (IsNextTip(Tips::TUTORIAL_87, Tips::TUTORIAL_86)) {
    ShowTip(Tips::TUTORIAL_87, {.at = &GetObject()});
  }
  ReportConversion();
  Settings().Save();
}

// ---- The table of days

void ResourceMillPopupUIController::MakeTableRows() {
  for (int day = 1; day <= Mill::MAX_CONVERSION_DAY; ++day) {
    Object* row = Scenes().Make("Prefabs/Village/mill/DayRow", Part("Rows").Get());
    for (const auto& [part, number] :
         {std::pair{"Day", day}, std::pair{"Limit", Mill::LimitOn(day)},
          std::pair{"Gems", Mill::LimitOn(day) / kUnit * Mill::RateOn(day)}}) {
      row->Child(part)->Get<Label>()->SetText(std::to_string(number));
    }
  }
}

void ResourceMillPopupUIController::UpdatePanelsUIWithCheckmarks() {
  const int today = Player().conversionDay;
  const int lastUsed = Player().AlreadyExchangedResources > 0 ? today : today - 1;
  int day = 0;
  for (const auto& row : Part("Rows")->Children()) {
    ++day;
    row->Get<Image>()->SetAlpha(day <= today ? 0.25f : 0);
    row->Child("Check")->SetActive(day <= lastUsed);
  }
}

void ResourceMillPopupUIController::ShowTableButtonOnClick() {
  MusicManager::PlaySound("button_click");
  if (_tableSlide.IsRunning()) return;
  _isTableOut = !_isTableOut;
  CloseTip(Tips::TUTORIAL_84);
  // The window moves aside, so that both together are in the middle of the screen.
  constexpr float kRoom = -240;
  MoveAnchoredXTo(Part("Body").Get(), _isTableOut ? kRoom : 0, kTableSlideTime);
  _tableSlide = MoveAnchoredXTo(Part("Table").Get(), _isTableOut ? kTableOut : 0, kTableSlideTime);
  _tableSlide.Then([this] { GoOnWithLesson(); });
}

// ---- The lesson

// Continues where the previous visit left off.
void ResourceMillPopupUIController::GoOnWithLesson() {
  if (IsNextTip(Tips::TUTORIAL_84, Tips::TUTORIAL_83)) {
    ShowTip(Tips::TUTORIAL_84, {.at = Part("ShowTableButton").Get(), .onlyClickable = kNoButton});
  } else if (IsNextTip(Tips::TUTORIAL_85, Tips::TUTORIAL_84)) {
    ShowTip(Tips::TUTORIAL_85, {.at = &GetObject(), .onlyClickable = {{"Rows"}}});
  } else if (IsNextTip(Tips::TUTORIAL_86, Tips::TUTORIAL_85)) {
    TeachConverting();
  }
}

// Only a conversion closes this tip, so it needs a day that still allows one.
void ResourceMillPopupUIController::TeachConverting() {
  if (Mill::GetMaxConversionValueByRatio() < kUnit) return;
  const TipOptions tip{
      .at = Part("GoldSlider").Get(),
      .onlyClickable = {{"GoldSlider", "WoodSlider", "StoneSlider", "ConvertButton"}}};
  if (!ShowTip(Tips::TUTORIAL_86, tip)) return CloseTip(Tips::TUTORIAL_86);  // until next visit
  MarkTipSeenForGood(Tips::TUTORIAL_86);  // as the gift is given only once
  for (const auto& [resource, amount] : kLessonGift) {
    Player().Resources[resource] += amount;
    Player().AddResourceEvent(resource);
  }
  // The player converts only the gift, and keeps everything else.
  _mechanics.InitResources();
  _mechanics.Offer(kLessonGift);
  UpdateUIElements();
}
