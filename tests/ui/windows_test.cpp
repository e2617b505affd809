// The windows as the game shows them: on the shipped layouts, in the main menu.
#include <gmock/gmock.h>

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "data/player_services.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/audio.h"
#include "engine/machine/input.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/template_reader.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "tests/app/game_fixture.h"
#include "tests/engine/fake_http.h"
#include "ui/base_pop_up_controller.h"
#include "ui/base_ui_controller.h"
#include "ui/components/autosized_popup.h"
#include "ui/components/popup_trigger.h"
#include "ui/components/slide_in_out_rect_transform.h"
#include "ui/connect_windows.h"
#include "ui/pieces/canvas_places.h"
#include "ui/pieces/text_size.h"
#include "ui/ui_button.h"
#include "ui/ui_creator.h"
#include "ui/windows/promo_codes.h"

using testing::ElementsAre;
using testing::IsEmpty;
using FORM_ID = UIConsts::FORM_ID;

namespace {

// Puts the game into the main menu with three players, A, B and C, of whom C plays. The helpers
// open windows as the game does and press their buttons by calling them directly, without the
// pointer. Time passes only through Advance, so a test decides how far a slide has come.
class WindowsTest : public GameTest {
 protected:
  WindowsTest() {
    ConnectPlayerData();
    ConnectWindows();
    Start();
    // Tests count the players, so they must start from a known list.
    Settings() = {};
    Settings().ResetSettings();
    for (const char* name : {"A", "B", "C"}) Settings().AddUser(name, false);
    // The player changes first, so that "default" is not the one in use when it is removed.
    Settings().ChangeUser("C");
    Settings().RemoveUser("default");
    Advance(0.5f);  // the question for a new player's name slides in
    if (Object* window = Window(FORM_ID::NEW_USER_WINDOW)) {
      window->Get<BaseUIController>()->Hide();
      Advance(0.5f);
    }
    // Listens only now, so what is logged during the set-up doesn't count as a fault of the test.
    ListenToLog([this](LogLevel level, std::string_view line) {
      if (level != LogLevel::Info) log.emplace_back(line);
    });
  }
  // The listener holds a pointer to this object and must not outlive it.
  ~WindowsTest() override { ListenToLog(nullptr); }

  static Object* Window(FORM_ID id) { return GameManager::Flow().GetFormFromID(id); }
  static void Open(FORM_ID id, const EventData& request = {}) { OpenWindow(id, request); }
  // Half a second is longer than a window needs to slide in. Until then Hide does nothing, so most
  // tests open their windows this way.
  void OpenWhole(FORM_ID id, const EventData& request = {}) {
    OpenWindow(id, request);
    Advance(0.5f);
  }
  // The window must be open. A missing button ends only this helper with a failure, and the test
  // itself goes on.
  static void Touch(FORM_ID id, std::string_view button) {
    Object* found = Window(id)->Find(button);
    ASSERT_TRUE(found) << button;
    found->Get<UIButton>()->OnClick();
  }
  // A part also counts as hidden when something above it is switched off. It must exist in the
  // window.
  static bool IsShown(FORM_ID id, std::string_view part) {
    return Window(id)->Find(part)->IsActiveInHierarchy();
  }

  std::vector<std::string> log;
};

}  // namespace

TEST_F(WindowsTest, TemplatesHaveEveryPartThatTheirWindowAsksFor) {
  auto* creator = Scenes().FindComponent<UICreator>();
  ASSERT_TRUE(creator);
  int built = 0;
  // Identifiers count up from 0 without a gap, and the first one without a form ends the loop.
  for (int id = 0; const UIConsts::Form* form = UIConsts::Find(static_cast<FORM_ID>(id)); ++id) {
    if (!ComponentTypes().Find(form->controller)) continue;  // registered by another folder
    // Makes the creator build the window from its template again instead of using one that it
    // already has.
    creator->ForgetWindow(form->id);
    creator->CreateWindow({form->id, true});
    ++built;
  }
  // Without a lower limit the test would pass even if each window were skipped. A part that is
  // missing shows up in the log.
  EXPECT_GE(built, 13);
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(WindowsTest, AWindowSlidesInAndOutOnce) {
  const FORM_ID id = FORM_ID::LANGUAGE_SELECT_WINDOW;  // created again each time
  std::vector<FORM_ID> hidden;
  EventListener listener;
  listener.On(EventManager::OnHideWindowEvent,
              [&hidden](const EventData& data) { hidden.push_back(data.Get<FORM_ID>("form")); });
  Open(id);
  // The reference becomes empty when the object is destroyed, which the end of this test relies
  // on. A plain pointer would dangle.
  const Ref<Object> window = Window(id);
  ASSERT_TRUE(window);
  auto* controller = window->Get<BaseUIController>();
  EXPECT_EQ(window->Rect()->AnchoredPosition(), UIConsts::START_POSITION);
  Advance(0.2f);
  controller->Hide();
  EXPECT_THAT(hidden, IsEmpty()) << "it was still sliding in";
  // 0.2 + 0.26 s is enough for the whole slide, and the early Hide hasn't turned it back.
  Advance(0.26f);
  EXPECT_EQ(window->Rect()->AnchoredPosition(), UIConsts::STOP_POSITION);
  controller->Hide();
  // The second call comes while the window slides out and must not report it a second time.
  controller->Hide();
  EXPECT_THAT(hidden, ElementsAre(id));
  Open(id);
  EXPECT_FALSE(GameManager::Flow().IsSomeWindow()) << "a window that is sliding out can't open";
  Advance(0.4f);
  EXPECT_FALSE(window);
  Open(id);
  EXPECT_TRUE(Window(id));
}

TEST_F(WindowsTest, AWindowComesFromOutsideATallScreen) {
  TheDevice().screenHeight = 2 * TheDevice().screenWidth;
  // Gives the canvas time to take the new shape before the window chooses its starting place.
  Advance(0.05f);
  Open(FORM_ID::OPTIONS_WINDOW, {{"scene", "mainmenu"}});
  // The canvas counts from its middle, so half its height is the upper edge. The button has to
  // start above it even on a screen twice as tall as wide.
  EXPECT_GE(BoundsOnCanvas(*Window(FORM_ID::OPTIONS_WINDOW)->Find("ButtonClose")).y,
            HalfCanvas().y);
}

TEST_F(WindowsTest, AButtonIgnoresAQuickSecondClick) {
  struct Counter : Component {
    void Created() override {
      // A button reports to the objects above it under its own name plus "OnClick", so the name
      // given to the button below has to match.
      On("ButtonYesOnClick", [this] { ++heard; });
    }
    int heard = 0;
  };
  Object* parent = Scenes().Add("Window");
  auto* counter = parent->AddComponent<Counter>();
  Object* button = Scenes().Make("Prefabs/UI/common/ButtonGreen", parent);
  button->SetName("ButtonYes");
  const auto touch = [&](float wait) {
    button->Get<UIButton>()->OnClick();
    Advance(wait);
    return counter->heard;
  };
  // The clicks come at 0, 0.2 and 0.5 s. The second is swallowed and the third counts again.
  EXPECT_EQ(touch(0.2f), 1);
  EXPECT_EQ(touch(0.3f), 1);
  EXPECT_EQ(touch(0.5f), 2);
  ClickHold clicks;
  // While the hold lasts, only ButtonNo may be clicked. The other button still says that it is
  // ready, although its click goes nowhere.
  clicks.Take({"ButtonNo"});
  EXPECT_EQ(touch(0), 2);
  EXPECT_TRUE(button->Get<UIButton>()->IsReady());

  const auto isReadyAfterAdvert = [&] {
    EventManager::OnSetPauseAmbientSoundsEvent.Call({{"AD", true}, {"state", true}});
    EXPECT_FALSE(button->Get<UIButton>()->IsReady());
    EventManager::OnSetPauseAmbientSoundsEvent.Call({{"AD", true}, {"state", false}});
    return button->Get<UIButton>()->IsReady();
  };
  EXPECT_TRUE(isReadyAfterAdvert());
  // An advert disables buttons for as long as it runs, but its end must not undo what the window
  // has decided.
  button->Get<UIButton>()->Disable();
  EXPECT_FALSE(isReadyAfterAdvert()) << "its window has disabled it";
}

TEST_F(WindowsTest, AnOpenWindowFitsAScreenThatChangesItsShape) {
  OpenWhole(FORM_ID::OPTIONS_WINDOW, {{"scene", "mainmenu"}});
  EXPECT_FLOAT_EQ(Window(FORM_ID::OPTIONS_WINDOW)->Scale().x, 1);
  // Changes the screen under a window that is already open, so its scale has to follow without
  // opening it again.
  TheDevice().screenWidth = TheDevice().screenHeight;
  Advance(0.05f);
  EXPECT_FLOAT_EQ(Window(FORM_ID::OPTIONS_WINDOW)->Scale().x, 0.75f);
}

TEST_F(WindowsTest, DeletingAPlayerLeavesAnotherOne) {
  const auto deleteUser = [this](const char* name) {
    OpenWhole(FORM_ID::CONFIRM_WINDOW, {{"type", "delete_user"}, {"parameter", name}});
    Touch(FORM_ID::CONFIRM_WINDOW, "ButtonYes");
    Advance(0.5f);
  };
  // C is the current player, so another one has to step in before the list is shown.
  deleteUser("C");
  EXPECT_EQ(Player().Name, "B");
  EXPECT_FALSE(Settings().Users.Contains("C"));
  EXPECT_EQ(GameManager::Flow().CurrentActiveWindowId, FORM_ID::USER_SELECTION_WINDOW);

  // Leaves B alone, so that the next deletion takes the last player. Then "default" comes back and
  // the game asks for a name.
  Settings().RemoveUser("A");
  Window(FORM_ID::USER_SELECTION_WINDOW)->Get<BaseUIController>()->Hide();
  Advance(0.5f);
  deleteUser("B");
  EXPECT_EQ(Player().Name, "default");
  EXPECT_EQ(Settings().Users.size(), 1u);
  EXPECT_EQ(GameManager::Flow().CurrentActiveWindowId, FORM_ID::NEW_USER_WINDOW);
}

TEST_F(WindowsTest, TheGameQuitsOnlyWhenADeletedAccountIsOffTheDiskToo) {
  struct Account : BackendClient {
    // The server agrees at once, so only the local files decide whether the game quits.
    void SubmitDeletion(const std::string&, std::function<void(bool)> done) override { done(true); }
  };
  ThePlayerServices().backend = std::make_unique<Account>();
  int quits = 0;
  TheDevice().quit = [&quits] { ++quits; };
  const auto deleteAccount = [this](const char* preferences) {
    Prefs().Open(preferences);
    OpenWhole(FORM_ID::CONFIRM_WINDOW, {{"type", "delete_account"}, {"parameter", ""}});
    Touch(FORM_ID::CONFIRM_WINDOW, "ButtonYes");
    Advance(1);
  };
  // /dev/null is no folder, so nothing can be written below it and removing the data from the disk
  // fails.
  deleteAccount("/dev/null/preferences");
  EXPECT_EQ(quits, 0);
  EXPECT_EQ(GameManager::Flow().CurrentActiveWindowId, FORM_ID::CONFIRM_WINDOW) << "says so";
  Touch(FORM_ID::CONFIRM_WINDOW, "ButtonYes");
  Advance(0.5f);

  deleteAccount("");
  EXPECT_EQ(quits, 1);
  // The services are shared, and Account is known only in this test, so a plain client takes its
  // place.
  ThePlayerServices().backend = std::make_unique<BackendClient>();
}

TEST_F(WindowsTest, LeavingPlayersAreRemindedOfTheirGiftOnce) {
  int quits = 0;
  TheDevice().quit = [&quits] { ++quits; };
  // With the reminder due, the first Yes leads to a question instead of quitting. Only the button
  // there ends the game.
  GameManager::Instance()->isNeedReminder = true;
  OpenWhole(FORM_ID::EXIT_GAME_WINDOW);
  Touch(FORM_ID::EXIT_GAME_WINDOW, "ButtonYes");
  Advance(1);
  EXPECT_EQ(quits, 0);
  Touch(FORM_ID::CONFIRM_WINDOW, "ButtonBye");
  Advance(1);
  EXPECT_EQ(quits, 1);
}

TEST_F(WindowsTest, TheListOfPlayersFollowsTheWheel) {
  for (const char* name : {"D", "E", "F"}) Settings().AddUser(name, false);
  const FORM_ID list = FORM_ID::USER_SELECTION_WINDOW;
  OpenWhole(list);
  const auto firstRow = [] { return Window(list)->Find("Item_0")->Get<UIButton>()->GetLabel(); };
  // The newest player comes first. With six players and four rows, the end of the list shows D, C,
  // B and A.
  EXPECT_EQ(firstRow(), "F");
  PointerEvent down;
  down.wheel = -10;
  Window(list)->Get<BaseUIController>()->Scroll(down);
  EXPECT_EQ(firstRow(), "D") << "A to D are the last four";
}

TEST_F(WindowsTest, AMessageReportsThatItWasRead) {
  struct Asker : Component {
    void Created() override {
      On("OnDialogClosed", [this] { order->push_back("asker"); });
    }
    std::vector<std::string>* order = nullptr;
  };
  std::vector<std::string> order;
  Object* asker = Scenes().Add("Asker");
  // The component exists before its list is set, which is fine as long as nothing is sent to it in
  // between.
  asker->AddComponent<Asker>()->order = &order;
  EventListener listener;
  listener.On(EventManager::OnHideWindowEvent, [&order] { order.push_back("hidden"); });
  OpenWhole(FORM_ID::CONFIRM_WINDOW, {{"type", "information_dialog"},
                                      {"parameter", "Hello"},
                                      {"callback", asker},
                                      {"callbackYes", [&order] { order.push_back("yes"); }}});
  // A message has nothing to refuse, so only one button is left and it moves to the middle.
  EXPECT_FALSE(IsShown(FORM_ID::CONFIRM_WINDOW, "ButtonNo"));
  EXPECT_EQ(Window(FORM_ID::CONFIRM_WINDOW)->Find("ButtonYes")->Position().x, 0);
  Touch(FORM_ID::CONFIRM_WINDOW, "ButtonYes");
  // All three calls happen within the click. The window reports that it is hidden first, so
  // whoever is called afterwards may open another one.
  EXPECT_THAT(order, ElementsAre("hidden", "asker", "yes"));
}

TEST_F(WindowsTest, AnAdvertCanBeOfferedAgain) {
  const FORM_ID big = FORM_ID::CONFIRM_WINDOW_BIG;
  Scenes().FindComponent<UICreator>()->CreateWindow({big, false});
  int watched = 0, refused = 0;
  // The same window is used twice. A state left over from the first offer would make the second
  // click count too little or too much.
  for (int i = 0; i < 2; ++i) {
    OpenWhole(big, {{"caption", "Gems?"},
                    {"textYes", Localer::GetText("ShopItemNameWatchAd")},
                    {"textNo", "No"},
                    {"callbackYes", [&watched] { ++watched; }},
                    {"callbackNo", [&refused] { ++refused; }}});
    Touch(big, "ButtonBigYes");
    Advance(0.5f);
    // Clicks after the choice has been made must neither repeat it nor refuse it.
    Touch(big, "ButtonBigYes");
    Touch(big, "ButtonBigNo");
    Advance(1);
  }
  EXPECT_EQ(watched, 2);
  EXPECT_EQ(refused, 0);
  // An ordinary question after the offers must get back its second button and lose the gem.
  OpenWhole(big, {{"caption", "Hello"}, {"textYes", "Yes"}, {"textNo", "No"}});
  EXPECT_TRUE(IsShown(big, "ButtonBigNo"));
  EXPECT_FALSE(IsShown(big, "gemIcon"));
}

TEST_F(WindowsTest, OptionsDependOnThePlace) {
  const FORM_ID options = FORM_ID::OPTIONS_WINDOW;
  OpenWhole(options, {{"scene", "vazur3"}});
  EXPECT_TRUE(IsShown(options, "ButtonQuit") && IsShown(options, "ButtonRestart"));
  EXPECT_FALSE(IsShown(options, "ButtonCredits"));
  Touch(options, "ButtonClose");
  Advance(0.5f);
  OpenWhole(options, {{"scene", "mainmenu"}});
  EXPECT_FALSE(IsShown(options, "ButtonQuit") || IsShown(options, "ButtonRestart"));
  EXPECT_TRUE(IsShown(options, "ButtonCredits"));
  // The volume follows the slider at once, without waiting for the window to close.
  Window(options)->Find("ScrollBar_Music")->Get<Slider>()->SetValue(0.25f);
  EXPECT_FLOAT_EQ(Player().MusicVolume, 0.25f);

  // Letting go of a slider plays a sample, so the player hears the new volume. The sound goes
  // through the music manager, the voice through the window's own source.
  const auto letGo = [&](std::string_view slider) {
    Window(options)->Find(slider)->Get<Slider>()->PointerUp({});
  };
  letGo("ScrollBar_Sound");
  EXPECT_TRUE(MusicManager::IsSoundPlaying("button_click"));
  letGo("ScrollBar_Voice");
  EXPECT_TRUE(Window(options)->Get<AudioSource>()->IsPlaying());
}

TEST_F(WindowsTest, OptionsClosedDuringACodeLookUpRespondAgain) {
  const FORM_ID options = FORM_ID::OPTIONS_WINDOW;
  OpenWhole(options, {{"scene", "mainmenu"}});
  Window(options)->Find("PromoInputField")->Get<InputField>()->SetText("code");
  Touch(options, "ButtonRedeem");
  // Long enough for the look-up to begin but not to end, so the blocker is still up when the
  // window closes.
  Advance(0.2f);
  EXPECT_TRUE(IsShown(options, "PromoRaycastBlocker"));
  Window(options)->Get<BaseUIController>()->Hide();
  Advance(0.5f);
  OpenWhole(options, {{"scene", "mainmenu"}});
  // The window comes back without the blocker, which would otherwise swallow each click.
  EXPECT_FALSE(IsShown(options, "PromoRaycastBlocker"));
}

TEST_F(WindowsTest, HelpWrapsAroundAndReopensTheOptions) {
  OpenWhole(FORM_ID::HELP, {{"caller", "options"}, {"page", 0}});
  EXPECT_TRUE(Player().TimeStop);
  // From the first page, left leads to the last one, and right leads back to the first.
  Touch(FORM_ID::HELP, "InventoryButtonLeft");
  EXPECT_TRUE(Window(FORM_ID::HELP)->Find("TID_7(Clone)"));
  Touch(FORM_ID::HELP, "InventoryButtonRight");
  Advance(0.5f);
  EXPECT_TRUE(Window(FORM_ID::HELP)->Find("TID_1(Clone)"));
  // The old page is gone only after the change has finished, which is why time passes before this.
  EXPECT_FALSE(Window(FORM_ID::HELP)->Find("TID_7(Clone)"));
  // The request named the options as the caller, so closing the help returns there.
  Touch(FORM_ID::HELP, "ButtonOk");
  EXPECT_EQ(GameManager::Flow().CurrentActiveWindowId, FORM_ID::OPTIONS_WINDOW);
}

TEST_F(WindowsTest, OneTooltipFadesForTheNext) {
  const auto make = [] {
    Object* box = Scenes().Make("Prefabs/UI/common/Tooltip", Scenes().Find("/UICanvas"));
    return box->Get<AutosizedPopup>();
  };
  const auto alpha = [](AutosizedPopup* popup) { return popup->Get<CanvasGroup>()->Alpha(); };
  // The event asks tooltips that are already shown to fade. It has to come before ShowPopup, or
  // the new one would be asked as well.
  const auto show = [](AutosizedPopup* popup) {
    EventManager::OnShowPopUpEvent.Call();
    popup->ShowPopup();
  };
  AutosizedPopup *first = make(), *second = make();
  show(first);
  EXPECT_FALSE(first->GetObject().IsActive()) << "it has no text";
  first->SetText("options");
  second->SetFinishedText("1500 points");
  show(first);
  Advance(0.1f);
  // Half visible after 0.1 s, so fading in takes about 0.2 s.
  EXPECT_NEAR(alpha(first), 0.5f, 0.06f);
  show(second);
  Advance(0.12f);
  // The first tooltip started at half strength and is gone after 0.12 s, while the second needs
  // its full 0.2 s.
  EXPECT_EQ(alpha(first), 0);
  Advance(0.1f);
  EXPECT_EQ(alpha(second), 1);
}

TEST_F(WindowsTest, ATooltipStaysForTheFingerAndGoesWithTheMouse) {
  using enum Touch::Phase;
  OpenWhole(FORM_ID::OPTIONS_WINDOW, {{"scene", "mainmenu"}});
  auto* trigger = Window(FORM_ID::OPTIONS_WINDOW)->GetInChildren<PopupTrigger>();
  const Object& tooltip = trigger->GetPopupScript()->GetObject();
  // Three places: on the trigger, far outside the screen, and on another part of the window.
  const Vec2 there = ObjectToScreen({0, 0}, trigger->GetObject()), nowhere{-1000, -1000};
  const Vec2 elsewhere =
      ObjectToScreen({0, 0}, *Window(FORM_ID::OPTIONS_WINDOW)->Find("VersionInfoText"));
  // Feeds one event through the whole path from input to pointer and waits long enough for a
  // tooltip to fade.
  const auto point = [this](Touch::Phase phase, Vec2 position) {
    GameInput().FeedTouch(0, phase, position);
    GameInput().BeginFrame();
    ThePointer().Deliver(GameInput());
    Advance(0.3f);
  };
  point(Began, there);
  point(Ended, there);
  // Held without a finger down moves the pointer like a mouse. After a tap, that must not hide the
  // tooltip, but a tap elsewhere does.
  point(Held, nowhere);
  EXPECT_TRUE(tooltip.IsActive());
  point(Began, elsewhere);
  EXPECT_FALSE(tooltip.IsActive());
  point(Ended, elsewhere);

  point(Began, there);
  point(Ended, there);
  // The wait hides the tooltip by itself, even though a tap has opened it.
  GameClock().Run(trigger->WaitAndTryHidePopup(2));
  Advance(0.4f);
  EXPECT_FALSE(tooltip.IsActive());
  point(Held, elsewhere);

  // This time nothing was pressed, so the tooltip follows the pointer and goes when it leaves.
  point(Held, there);
  EXPECT_TRUE(tooltip.IsActive());
  point(Held, elsewhere);
  EXPECT_FALSE(tooltip.IsActive());
}

TEST_F(WindowsTest, APanelComesBackToWhereItWas) {
  Object* panel = Scenes().Add("Panel", Scenes().Find("/UICanvas"));
  panel->MakeRect().SetAnchoredPosition({10, 20});
  panel->AddComponent<SlideInOutRectTransform>();
  EventManager::OnSlideOutPanelsEvent.Call({{"force", true}});
  // The second call finds the panel already outside. It must not take that place for the one to
  // come back to.
  EventManager::OnSlideOutPanelsEvent.Call({{"force", true}});
  EXPECT_EQ(panel->Rect()->AnchoredPosition(), (Vec2{0, 0}));
  EventManager::OnSlideInPanelsEvent.Call();
  Advance(0.2f);
  // Forces the panel out in the middle of its slide. The slide has to stop, or it would carry the
  // panel back in.
  EventManager::OnSlideOutPanelsEvent.Call({{"force", true}});
  Advance(0.4f);
  EXPECT_EQ(panel->Rect()->AnchoredPosition(), (Vec2{0, 0})) << "it was on its way back";
  EventManager::OnSlideInPanelsEvent.Call();
  Advance(0.4f);
  EXPECT_EQ(panel->Rect()->AnchoredPosition(), (Vec2{10, 20}));
}

TEST_F(WindowsTest, GivesEachPlayerACodeOnce) {
  GameData catalogue;
  ShopItemData pack;
  pack.Gem = 10;
  catalogue.XMLshopItemsData[ShopItemType::BagOfGems] = pack;
  catalogue.XMLshopItemsData[ShopItemType::ApprenticeTreasurePack] = pack;
  catalogue.XMLshopItemsData[ShopItemType::StorehouseOfGems] = pack;
  // The first number is the gems and the bag adds the 10 of its pack. The store pack is in the
  // catalogue, but a code can't give it.
  catalogue.RedeemData = {{"Gift", 100, 0, ""},
                          {"bag", 0, 1, "BagOfGems"},
                          {"packs", 2, 0, "ApprenticeTreasurePack"},
                          {"wrong", 1, 0, "Nothing"},
                          {"store", 1, 0, "StorehouseOfGems"},
                          {"empty", 0, 0, ""}};
  UserData player;
  player.ShowAds = true;
  struct Case {
    const char *typed, *answer;
    int gems;
  };
  // The gems are a running total, so the order matters. A code is found in any case and refused
  // the second time, and a refused code leaves the total alone.
  const Case cases[] = {
      {"gIFT", "PromocodeSuccess", 100},    {"gift", "PromocodeRedeemed", 100},
      {"bag", "PromocodeSuccess", 110},     {"packs", "PromocodeSuccess", 150},
      {"wrong", "PromocodeIncorrect", 150}, {"other", "PromocodeIncorrect", 150},
      {"store", "PromocodeIncorrect", 150}, {"empty", "PromocodeIncorrect", 150},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(RedeemPromoCode(c.typed, catalogue, player), c.answer) << c.typed;
    EXPECT_EQ(player.Gem, c.gems) << c.typed;
  }
  EXPECT_FALSE(player.ShowAds);
  // Codes are kept as the catalogue spells them, not as they were typed, and only those that gave
  // something.
  EXPECT_THAT(player.RedeemedCodes, ElementsAre("Gift", "bag", "packs"));
}

TEST_F(WindowsTest, APanelThatFadesKeepsItsPlaceWhenItIsForcedOut) {
  // This kind of slide works on the alpha alone, so the place from the template must stay as it is
  // throughout.
  const auto original = TemplateFile("panel", R"(<object name="Panel" position="700 400" size="9 9">
      <CanvasGroup/><SlideInOutRectTransform SlideType="Fade"/></object>)")
                            .Read("", {});
  Object* panel = Scenes().Copy(*original, Scenes().Find("/UICanvas"));
  EventManager::OnSlideOutPanelsEvent.Call({{"force", true}});
  EXPECT_EQ(panel->Get<CanvasGroup>()->Alpha(), 0);
  EventManager::OnSlideInPanelsEvent.Call();
  Advance(0.4f);
  EXPECT_EQ(panel->Get<CanvasGroup>()->Alpha(), 1);
  EXPECT_EQ(panel->Rect()->AnchoredPosition(), (Vec2{700, 400}));
}

TEST_F(WindowsTest, APanelThatIsForcedOutAtOnceComesBackBesideTheNotch) {
  // The device is shared by the tests, so it is put back at the end.
  const Device device = TheDevice();
  TheDevice().safeArea = {90, 0, static_cast<float>(device.screenWidth) - 180, 1080};
  const auto add = [](const std::string& slide) {
    const std::string text = "<object name=\"Panel\" size=\"9 9\"><CheckScreenSafeArea/>" + slide;
    return Scenes().Copy(*TemplateFile("panel", text + "</object>").Read("", {}),
                         Scenes().Find("/UICanvas"));
  };
  // A panel that never slides shows where the safe area alone puts it.
  const Object* still = add("");
  const Object* panel = add("<SlideInOutRectTransform NeedToCorrectPosBeforeSliding=\"true\"/>");
  // Comes before the first frame, so the sliding panel hasn't been moved beside the notch yet. It
  // must not remember its uncorrected place.
  EventManager::OnSlideOutPanelsEvent.Call({{"force", true}});
  Advance(0.1f);
  EventManager::OnSlideInPanelsEvent.Call();
  Advance(0.4f);
  // Without this, the comparison below would also pass if neither panel had been moved at all.
  EXPECT_NE(still->Rect()->AnchoredPosition().x, 0);
  EXPECT_EQ(panel->Rect()->AnchoredPosition(), still->Rect()->AnchoredPosition());
  TheDevice() = device;
}

TEST_F(WindowsTest, AButtonReleasedByALessonKeepsTheStateSetByItsWindow) {
  Object* object = Scenes().Make("Prefabs/UI/common/ButtonGreen");
  auto* button = object->Get<UIButton>();
  // Messages and methods keep separate states. The message Enable lifts only what the message
  // Disable has set, so a button that its window has disabled stays so.
  object->Send("Disable");
  EXPECT_FALSE(button->IsReady());
  object->Send("Enable");
  EXPECT_TRUE(button->IsReady());
  button->Disable();
  object->Send("Enable");
  EXPECT_FALSE(button->IsReady());
}

TEST_F(WindowsTest, ANewPlayerNeedsANameOfTheirOwn) {
  OpenWhole(FORM_ID::NEW_USER_WINDOW);
  Object* window = Window(FORM_ID::NEW_USER_WINDOW);
  // Empty names, blanks, names already in use and "default" are refused. Only the last name makes
  // the three players four.
  for (const auto& [name, isTaken] :
       {std::pair{"", false}, {"  ", false}, {"A", false}, {"default", false}, {"A b", true}}) {
    window->GetInChildren<InputField>()->SetText(name);
    window->Send("NewUserButtonOkOnClick");
    EXPECT_EQ(Settings().Users.size(), isTaken ? 4u : 3u) << name;
  }
}

TEST_F(WindowsTest, TheSelectedPlayerPlaysOnceTheListCloses) {
  OpenWhole(FORM_ID::USER_SELECTION_WINDOW);
  // The list shows C, B and A, so the third row is A. Selecting it changes nothing until the
  // window closes.
  Touch(FORM_ID::USER_SELECTION_WINDOW, "Item_2");
  EXPECT_EQ(Player().Name, "C");
  Touch(FORM_ID::USER_SELECTION_WINDOW, "ButtonClose");
  EXPECT_EQ(Player().Name, "A");
}

TEST_F(WindowsTest, AChosenLanguageIsUsedAtOnce) {
  OpenWhole(FORM_ID::LANGUAGE_SELECT_WINDOW);
  const auto buttons = Window(FORM_ID::LANGUAGE_SELECT_WINDOW)->GetAllInChildren<UIButton>();
  const auto german = std::ranges::find(buttons, "Deutsch", &UIButton::GetLabel);
  // The iterator is used below, so the test must stop here if no button bears this name.
  ASSERT_NE(german, buttons.end());
  (*german)->OnClick();
  Advance(0.5f);
  EXPECT_EQ(Localer::GetText("no"), "Nein");
}

TEST_F(WindowsTest, CaptionsInARowAreAsLargeAsTheLongestAllows) {
  std::vector<Label*> captions;
  for (int i = 0; i < 2; ++i) {
    Object* button = Scenes().Make("Prefabs/UI/main_menu/ButtonOptions", UICanvas());
    captions.push_back(button->Child("Label")->Get<Label>());
  }
  const float usual = captions[0]->FontSize();
  // The second, shorter text checks that the size grows back and isn't merely reduced step by
  // step.
  for (const char* longest : {"A rather long caption", "Short"}) {
    captions[1]->SetText(longest);
    ShareTextSize(captions);
    const float size = captions[0]->AutoSize().y;
    EXPECT_EQ(captions[1]->AutoSize().y, size);
    EXPECT_EQ(size < usual, longest != std::string("Short")) << size;
    // One unit of tolerance for rounding when text is measured.
    EXPECT_LE(captions[1]->TextBounds().w, captions[1]->GetObject().Rect()->Size().x + 1);
  }
}

TEST_F(WindowsTest, APopUpSlidesInFromAboveAndIsHiddenOnceItHasSlidOut) {
  Object* object = Scenes().Add("PopUp", UICanvas());
  auto* popUp = object->AddComponent<BasePopUpController>();
  popUp->Show({});
  EXPECT_EQ(object->Rect()->AnchoredPosition(), UIConsts::START_POSITION);
  Advance(0.5f);
  EXPECT_EQ(object->Rect()->AnchoredPosition(), UIConsts::STOP_POSITION);
  popUp->Hide();
  Advance(0.2f);
  // The object must stay active while it slides out, or nobody would see it move.
  EXPECT_TRUE(object->IsActive());
  Advance(0.2f);
  EXPECT_FALSE(object->IsActive());
}

// ---- Service codes

class ServiceCodesTest : public WindowsTest {
 protected:
  // Waits before and after the delivery: a code may first have to send a request, and its answer
  // needs time to take effect.
  void Type(const std::string& code) {
    OpenWhole(FORM_ID::OPTIONS_WINDOW);
    Window(FORM_ID::OPTIONS_WINDOW)->GetInChildren<InputField>()->SetText(code);
    Touch(FORM_ID::OPTIONS_WINDOW, "ButtonRedeem");
    Advance(1);
    Http().Deliver();
    Advance(1);
  }
};

TEST_F(ServiceCodesTest, BringTheBackupBack) {
  // The backup holds 77 gems. The change to 1 afterwards shows that the code really brings the old
  // value back.
  Player().Gem = 77;
  Settings().CreateLocalBackUp();
  Player().Gem = 1;
  Type("MIRROX");
  EXPECT_EQ(Player().Gem, 77);
}

TEST_F(ServiceCodesTest, GiveAMillAndALevelOnceEach) {
  for (const bool isFirst : {true, false}) {
    // Both rounds start from the same values, so in the second one any change could only come from
    // a code that worked twice.
    Player().conversionDay = Player().CurrentLevelNumber = 2;
    Player().Resources[ResourceType::Wood] = 7;
    Type("qtoplevelgain");
    EXPECT_EQ(Player().conversionDay, isFirst ? 10 : 2);
    Type("kkk300=491372");
    EXPECT_EQ(Player().CurrentLevelNumber, isFirst ? 55 : 2);
    EXPECT_EQ(Player().Resources[ResourceType::Wood], isFirst ? 5000 : 7);
  }
}

TEST_F(ServiceCodesTest, TakeASaveToAnotherDevice) {
  const auto shipped = Resources().Data<ServiceCodes>("Data/ServiceCodes");
  // The shipped codes are shared, so the addresses set here reach the window and have to be
  // emptied again at the end.
  auto& codes = const_cast<ServiceCodes&>(*shipped);
  codes.saveUploadAddress = "https://saves.example/up";
  codes.saveFilesAddress = "saves.example/";
  FakeHttp& http = FakeHttp::Install();
  // Acts as the server: a request with fields is the upload and gets an empty answer, and one
  // without is the download and gets back what the first request sent.
  http.reply = [&](const FakeHttp::Request& request) {
    const std::string& sent = http.asked.front().fields[1].value;
    return HttpAnswer{200, "", request.fields.empty() ? sent : ""};
  };
  Player().Gem = 77;
  Type("qpldt482");
  EXPECT_EQ(GameManager::Flow().CurrentActiveWindowId, FORM_ID::CONFIRM_WINDOW) << "says so";
  Player().Gem = 1;
  Type("kkkwt736=mira");
  // The part of the code after "=" names the file that is fetched.
  EXPECT_EQ(http.asked.back().address, "https://saves.example/mira.die");
  EXPECT_EQ(Player().Gem, 77);
  codes.saveUploadAddress = codes.saveFilesAddress = "";
  // The fake answers through variables of this test, so it must not stay installed.
  SetHttpClient(nullptr);
}
