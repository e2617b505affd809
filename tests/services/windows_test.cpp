#include <set>

#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "board/match_board_data.h"
#include "engine/ui/label.h"
#include "services/net/online_services.h"
#include "services/ranking/play_list_item.h"
#include "services/vostrel_push_notifications_manager.h"
#include "services/windows/friend_selection.h"
#include "services/windows/select_friends_ui_controller.h"
#include "story/tips/tutorial_consts.h"
#include "tests/services/known_player.h"
#include "tests/services/named_player.h"
#include "ui/base_ui_controller.h"

using testing::ElementsAre;

namespace {

class ServiceWindowsTest : public NamedPlayerTest {
 protected:
  static std::string TextOf(std::string_view name) {
    const Object* label = FindShown(name);
    return label ? label->Get<Label>()->Text() : "not shown";
  }
};

}  // namespace

TEST_F(ServiceWindowsTest, TheDockShowsTheNextRivalAndOpensTheRanking) {
  Player().SetTutorialShowed(std::string(TutorialConsts::TUTORIAL_69));  // which blocks all buttons
  EnterLevel(1);
  Flow().TransitToScene(SCENE_ID::MAINMENU);
  Advance(3);
  EnterLevel(2);
  ScoresData& scores = Player().MatchBoardData()->Scores;
  Ranking ranking;
  ranking.Fill(113, 1000, Ranking::Profiles::Current);
  EXPECT_EQ(ranking.Entries().size(), 6u) << "there are rivals beyond the last level";
  ranking.Fill(2, scores.StarPointsNeeded[2], Ranking::Profiles::Current);
  const std::vector<LeaderboardData> rivals = ranking.Entries();
  const auto score = [&](int points) {
    scores.StarPoints = points;
    EventManager::OnPointsCountChangedEvent.Call();
    Advance(0.2f);
    return TextOf("AvatarDock/NameText");
  };
  EXPECT_EQ(TextOf("AvatarDock/NameText"), rivals[4].Name);
  EXPECT_EQ(TextOf("AvatarDock/ScoreText"), std::to_string(rivals[4].Points)) << "of this level";
  EXPECT_EQ(score(rivals[4].Points), rivals[3].Name) << "a tie goes to the player";

  Tap("AvatarButton");
  EXPECT_EQ(Flow().CurrentActiveWindowId, FORM_ID::LEADERBOARD);
  EXPECT_EQ(TextOf("leaderboard/Item_4/NameText"), Player().Name);
  EXPECT_TRUE(FindShown("leaderboard/Item_2/Medal"));
  EXPECT_FALSE(FindShown("leaderboard/Item_3/Medal"));
  EXPECT_EQ(score(rivals[0].Points + 1), "You are");
  EXPECT_EQ(TextOf("leaderboard/Item_0/NameText"), Player().Name);
  EXPECT_FALSE(FindShown("InviteButton")) << "there is nobody to invite";
  Advance(0.5f);  // now it responds to touches
  engine.Touch(200, 900);
  Advance(0.6f);
  EXPECT_FALSE(Flow().IsSomeWindow());

  Online().google =
      std::make_unique<KnownPlayer>(Provider::Google, std::vector<std::string>{"Bo", "Cy"});
  Tap("AvatarButton");
  Tap("InviteButton");
  EXPECT_EQ(TextOf("SelectFriendsDialog/Title"), "Invite friends");
  EXPECT_FALSE(PressNamed(engine, "ButtonSend"));
  Tap("FriendElement");
  Tap("ButtonSend");
  EXPECT_FALSE(Flow().IsSomeWindow());

  Player().LastLevelWinTrigger = true;
  Tap("AvatarButton");
  EXPECT_FALSE(Flow().IsSomeWindow());
}

TEST_F(ServiceWindowsTest, ReviewAndMoreGames) {
  std::vector<std::string> pages;
  const auto openPage =
      std::exchange(TheDevice().openPage, [&](const std::string& page) { pages.push_back(page); });
  for (const char* button : {"ButtonReview", "ButtonFeedback", "review_game_window/ButtonNo"}) {
    Player().reviewRequestWindowShowed = false;
    OpenWindow(FORM_ID::REVIEW_GAME_WINDOW);
    Advance(0.6f);
    Tap(button);
    EXPECT_TRUE(Player().reviewRequestWindowShowed) << button;
  }
  TheDevice().openPage = openPage;
  EXPECT_THAT(pages, ElementsAre(testing::StartsWith("https:"), testing::StartsWith("mailto:")));

  Tap("ButtonMoreGames");
  EXPECT_FALSE(FindShown("ButtonScrollLeft") || FindShown("ButtonScrollRight"));
  Tap("more_games/ButtonClose");
}

TEST_F(ServiceWindowsTest, AFriendWhoAlreadyHasALifeGetsNoOther) {
  OpenWindow(FORM_ID::SELECTFRIENDS_WINDOW, {{"WindowMode", 2}});
  Advance(0.6f);
  Scenes().FindComponent<SelectFriendsUIController>()->SendLifeWithConfirmation();
  Advance(0.6f);
  EXPECT_EQ(TextOf("confirm_window/CaptionText"), Localer::GetText("FB_AlreadyRecevedFreeLife"));
  Tap("confirm_window/ButtonYes");
  Advance(0.6f);
  EXPECT_FALSE(Flow().IsSomeWindow()) << "the list closes with the notice";
}

TEST(FriendSelectionTest, NoMoreAreTickedThanAllowed) {
  FriendSelection two{{false, false, false}, 2};
  two.TickAll(true);
  two.Flip(2);
  EXPECT_THAT(two.ticked, ElementsAre(true, true, false));
  two.Flip(0);
  two.Flip(2);
  EXPECT_THAT(two.ticked, ElementsAre(false, true, true));

  FriendSelection one{{true, false}, 1};
  one.Flip(1);
  one.Flip(1);
  EXPECT_THAT(one.ticked, ElementsAre(false, true));
}

TEST_F(ServiceWindowsTest, RemindersArePlannedOnlyWhileThePlayerIsAway) {
  const std::int64_t lateEvening = TicksOf({2030, 5, 1, 23, 50});
  Random random;
  for (const bool isSpinComing : {false, true}) {
    Player().NextFreeSpinTimeTicks = lateEvening + (isSpinComing ? 1 : -1);
    const auto plan = PlanNotifications(Player(), lateEvening, random);
    EXPECT_EQ(plan.Contains(NotificationID::FreeSpin), isSpinComing);
    EXPECT_EQ(plan.Contains(NotificationID::DailyReward2), !isSpinComing);
    std::set<std::string> facts;
    int day = 1;
    for (const auto& [id, notice] : plan) {
      const CalendarDate time = DateOf(notice.fireTime);
      EXPECT_EQ(time.day, ++day);
      EXPECT_THAT(time.hour, testing::AnyOf(12, 13));
      if (notice.channel == "fun_facts") facts.insert(notice.text);
    }
    EXPECT_EQ(day, 9);
    EXPECT_EQ(facts.size(), 4u);
  }

  using Status = INotifications::Status;
  const auto week = [] { return Online().notifications->StatusOf(8); };
  Player().RandomizedPushNotifications.clear();
  VostrelPushNotificationsManager::Instance()->FocusChanged(false);
  EXPECT_EQ(week(), Status::Scheduled);
  MoveCalendar(9 * 24);
  EXPECT_EQ(week(), Status::Delivered);
  VostrelPushNotificationsManager::Instance()->FocusChanged(true);
  EXPECT_EQ(week(), Status::Unknown);
}
