#include "story/quests/season_window_ui_controller.h"

#include <utility>

#include "app/events/event_manager.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/label.h"
#include "story/attention.h"
#include "story/quests/season.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/fly_picture.h"
#include "ui/ui_button.h"

namespace {

using enum SeasonWindowType;

struct Use {
  std::string_view title, description;  // keys; those without a dot get the season's prefix
  std::string_view button;
  int gems;
};
constexpr std::string_view kGreeting = "CHRISTMASQUESTS.UpdateRewardWindowTitle";
constexpr Use kUses[] = {
    {kGreeting, "CHRISTMASQUESTS.RewardWindowDescription", "UI.DR_Claim", 10},
    {kGreeting, "DescriptionQuestInfo", "Start_quest", 0},
    {"LastDayLabel", "DescriptionRemainWindow", "ok", 0},
    {"ExpiredLabel", "ExpiredText", "UI.DR_Claim", 5},
};

const Use& UseOf(SeasonWindowType type) {
  return kUses[static_cast<std::size_t>(type)];
}

std::string TextOf(const Season& season, std::string_view key) {
  const bool isShared = key.find('.') != key.npos;
  return Localer::GetText(fmt::format("{}{}", isShared ? "" : season.texts, key));
}

std::string AvailableUntil(const Season& season) {
  const CalendarDate end = DateOf(*season.endDate - 1);  // the last day that counts
  const std::string month = Localer::GetText(Localer::GetMonthNameByNumber(end.month));
  return fmt::format("{} {}", Localer::GetText("Available until"),
                     Localer::GetText("MonthAndDay", month, end.day));
}

}  // namespace

void SeasonWindowUIController::Open(QuestType season, SeasonWindowType type) {
  if (type == QuestInfo && IsAny()) return;  // the last day's notice says it all
  // Nothing would bring this window back after an end of the program.
  if (type == QuestIsGone) Player().AddGemsWithoutMessage(UseOf(type).gems);
  const Season* known = Season::Of(season);
  Object* made = Scenes().Make(fmt::format("Prefabs/Story/seasons/{}", known->window), UICanvas());
  made->SetName(std::string(known->window));
  made->SetActive(false);  // until it is shown
  auto* window = made->Get<SeasonWindowUIController>();
  window->_season = known;
  window->_type = type;
  GameClock().Run(window->ShowInTurn(), window);
}

bool SeasonWindowUIController::IsAny() {
  return UICanvas()->GetInChildren<SeasonWindowUIController>();
}

Routine SeasonWindowUIController::ShowInTurn() {
  while (WhatIsOnScreen() != Attention::Free) co_await NextFrame();
  Show();
}

void SeasonWindowUIController::Created() {
  BaseUIController::Created();
  FormID = FORM_ID::NONE;
  Dynamic = true;
  On("ButtonOkOnClick", [this] { Gems() > 0 ? Claim() : Hide(); });
  OnBack([] { GameManager::Instance()->MinimizeApp(); });
}

void SeasonWindowUIController::Reset() {
  const Use& use = UseOf(_type);
  const Quest quest = Catalogue().QuestsData.GetGuest(_season->questId);
  const bool isAboutQuest = use.gems == 0;
  Part<Label>("Title")->SetText(TextOf(*_season, use.title));
  Part<Label>("Description")->SetText(TextOf(*_season, use.description));
  Part<UIButton>("ButtonOk")->SetLabel(Localer::GetText(use.button));
  Part<Label>("Reward")->SetText(std::to_string(isAboutQuest ? quest.RewardAmount : use.gems));
  Part<Label>("SeasonItem")->SetText(std::to_string(quest.RequiredItems.at(0).Amount));
  Part<Label>("Until")->SetText(_type == QuestInfo ? AvailableUntil(*_season) : "");
  for (const char* part : {"SeasonItem", "Arrow"}) Part(part)->SetActive(isAboutQuest);
  Part("Wizard")->SetActive(_type == RewardByUpdateInfo);
  Part("Giver")->SetActive(isAboutQuest);
  Part("SadGiver")->SetActive(_type == QuestIsGone);
  SetFormOrderOverUIEffects(true, 3);
  TryRescale();
}

void SeasonWindowUIController::Step(float) {
  if (_type != QuestRemainsInfo) return;
  Part<Label>("Until")->SetText(CountdownText(_season->TicksLeft(), CountdownStyle::TwoDigitHours));
}

int SeasonWindowUIController::Gems() const {
  return UseOf(_type).gems;
}

void SeasonWindowUIController::Claim() {
  const bool isGiven = _type == QuestIsGone;  // when the window was opened
  // The village may have opened the gift twice.
  if (isGiven || std::exchange(Player().*_season->giftWaits, false)) {
    if (!isGiven) Player().AddGemsWithoutMessage(Gems());
    EventManager::OnGemsCountChangedEvent.Call();
    Settings().Save();
    FlyPicture(*Part("Reward"), FindDock("GemsPanel/GemIcon"));
  }
  Hide();
}
