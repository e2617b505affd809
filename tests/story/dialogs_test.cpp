/*
 * Plays dialogues and slide shows in a running game and checks what the player sees and hears as
 * time, taps, keys and changes of focus go by. Most dialogue tests build a short script from Enter
 * and Do; Play makes it the viewer's only dialogue and starts it, and the checks read the line,
 * the pictures and the lists of ended dialogues and errors. Another test walks through the game's
 * own dialogues and holds them against the quests, texts, portraits and sounds they need. The
 * slide shows are loaded over the current scene and followed by their captions.
 */
#include <map>
#include <set>

#include "app/audio/music_manager.h"
#include "app/audio/music_player.h"
#include "app/localization/localer.h"
#include "data/game_data.h"
#include "engine/machine/audio.h"
#include "services/net/online_services.h"
#include "tests/services/heard_events.h"
#include "tests/story/stage_fixture.h"

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum Dialogue::CommandType;
using Where = Dialogue::SpeakerPlace;

Dialogue::Speech Enter(std::string speaker, Where place) {
  return {.Speaker = std::move(speaker), .Command = ShowSpeaker, .Parameter = {}, .Place = place};
}
// The speaker matters mainly for ShowText, so the other steps can leave it at the default. Lines
// work without Enter too: several scripts below never bring Colette on.
Dialogue::Speech Do(Dialogue::CommandType command, std::string parameter,
                    std::string speaker = "Colette") {
  return {.Speaker = std::move(speaker), .Command = command, .Parameter = std::move(parameter)};
}

class DialogsTest : public StageTest {
 protected:
  // Replaces the viewer's dialogues, so a test about the game's own ones must not call it. The
  // second after the start lets the entrances pass and the first line appear. With isNotAutoSkip
  // set, lines wait for a tap whatever the player's setting is.
  void Play(std::vector<Dialogue::Speech> speeches, bool isNotAutoSkip = false) {
    viewer->Dialogs =
        std::make_shared<DialoguesSO>(DialoguesSO{{{"Scene", isNotAutoSkip, std::move(speeches)}}});
    viewer->ShowDialog("Scene");
    Advance(1);
  }
  void TapStage() { Tap("DialogsViewer/RaycastBlocker"); }
  static std::string Line() { return TextOf("MessageText"); }
  static float AlphaOf(std::string_view names) { return AlphaOfGroups(FindShown(names)); }
};

class SlideShowTest : public StageTest {
 protected:
  void Start(SCENE_ID scene) {
    Flow().LoadSceneAdditive(scene);
    Advance(3);
  }
  static bool Shows(std::string_view key) { return TextOf("Caption") == Localer::GetText(key); }
  static bool Hears(const std::string& track) {
    // One player with the right track is enough, however many the scenes hold.
    return std::ranges::any_of(Scenes().FindComponents<MusicPlayer>(), [&](MusicPlayer* player) {
      return player->Plays(Resources().Sound("music/" + track));
    });
  }
};

}  // namespace

TEST_F(DialogsTest, ALineWaitsForATapOrContinuesAutomatically) {
  Player().AutoDialogs = false;
  Play({Enter("Colette", Where::Left0Normal), Enter("Darrin", Where::Left0Conversed),
        Do(ShowText, "January"), Do(ShowText, "February", "Darrin"), Do(ShowText, "March"),
        Do(ShowText, "April")});
  EXPECT_LT(FindShown("Left0/Colette")->Scale().x, 0);
  // Left0Conversed puts Darrin under Right1; the opposite signs of the two scales make the
  // speakers mirror images.
  EXPECT_GT(FindShown("Right1/Darrin")->Scale().x, 0);
  // Far longer than a line lasts when lines continue automatically, which shows that this one
  // waits for the tap.
  Advance(8);
  EXPECT_EQ(Line(), "January");
  EXPECT_TRUE(Flow().CheckIfHasActivePopUp());

  Player().AutoDialogs = true;
  TapStage();
  EXPECT_EQ(Line(), "February");
  // The plate shows the localized name and not the speaker's key, Darrin.
  EXPECT_EQ(TextOf("NamePlate"), "Bram");
  // A line lasts between 4 and 5.5 seconds. February is tapped away after 3, so if its timer went
  // on, it would cut March short within the next 4.
  Advance(3);
  TapStage();
  Advance(4);  // the previous line's time runs out by then
  EXPECT_EQ(Line(), "March");
  Advance(1.5f);
  EXPECT_EQ(Line(), "April");

  ASSERT_TRUE(AdvanceUntil([] { return !Flow().CheckIfHasActivePopUp(); }, 7));
  EXPECT_FALSE(viewer->IsShowing()) << "a waiting tip would flash up";
  EXPECT_THAT(ended, ElementsAre("Scene"));
  EXPECT_FALSE(FindShown("Colette"));
  EXPECT_FALSE(FindShown("DialogsViewer/RaycastBlocker"));
}

TEST_F(DialogsTest, SkippingWorksEvenBetweenTwoLines) {
  Play({Do(ShowText, "January"), Do(Rune, "5"), Do(ShowText, "February")});
  // Leaves January for the rune's picture, so that the skip comes while no line is up.
  TapStage();
  Advance(1);
  Tap("SkipButton");
  EXPECT_TRUE(AdvanceUntil([&] { return !viewer->IsShowing(); }, 1));
}

TEST_F(DialogsTest, DialoguesPauseWhileAnotherProgramIsInFront) {
  const std::string spoken = "DIALOGS.IntroDialogue_0";
  Play({Do(ShowText, spoken), Do(Rune, "2"), Do(ShowText, "February")});
  // Leaves the game for 30 seconds and returns. Line, picture and voice must all stand still
  // meanwhile, or the dialogue would be over by then.
  const auto look = [this](std::string_view line) {
    Scenes().FocusChanged(false);
    Advance(30);
    EXPECT_EQ(Line(), line);
    EXPECT_FALSE(viewer->Get<AudioSource>()->IsPlaying());
    Scenes().FocusChanged(true);
    TapStage();  // only brings the game back
    Advance(0.2f);
    EXPECT_EQ(Line(), line);
  };
  look(Localer::GetText(spoken));
  EXPECT_TRUE(viewer->Get<AudioSource>()->IsPlaying());
  ASSERT_TRUE(AdvanceUntil([] { return AlphaOf("RuneImage") == 1; }, 8));
  // While the picture is up there is no line, so the text to keep is empty.
  look("");
  EXPECT_TRUE(AdvanceUntil([] { return Line() == "February"; }, 3));
}

TEST_F(DialogsTest, PicturesAndFallsKeepTheirOwnTime) {
  Play({Enter("Colette", Where::Left0Normal), Do(Rune, "2"), Do(Scroll, ""), Do(FallDown, "0.5"),
        Do(ShowText, "January"), Do(ShowText, "February")});
  EXPECT_EQ(AlphaOf("RuneImage"), 1);
  // A tap doesn't cut the rune's picture short, so the scroll is still invisible.
  TapStage();
  EXPECT_EQ(AlphaOf("ScrollImage"), 0);
  Advance(5);
  EXPECT_EQ(AlphaOf("ScrollImage"), 1);
  EXPECT_LT(FindShown("DialogsViewer/Floor")->Position().y, -286) << "the empty box is visible";

  Advance(4);  // the letter closes without a tap
  // This tap must not cost the player January, which still has to be up a second later.
  TapStage();
  Advance(1);
  EXPECT_EQ(Line(), "January");
  EXPECT_NEAR(FindShown("DialogsViewer/Floor")->Position().y, 0, 0.1f);
  EXPECT_LT(FindShown("Colette/Main")->Position().y, -500);
  EXPECT_TRUE(AdvanceUntil([] { return Line() == "February"; }, 5));
}

TEST_F(DialogsTest, ADialogueThatWantsTapsNeverContinuesAutomatically) {
  Play({Do(ShowText, "January"), Do(ShowText, "February")}, true);
  // Longer than the 5.5 seconds within which an automatic line would have given way.
  Advance(8);
  EXPECT_EQ(Line(), "January");
  TapStage();
  EXPECT_EQ(Line(), "February");
}

TEST_F(DialogsTest, FaultyStepsDontStopADialogue) {
  // Hides a speaker with nobody named, falls for a time that isn't a number, does nothing, then
  // speaks through someone who never entered. The line must still come, with a single error for
  // all of it.
  Play(
      {Do(HideSpeaker, ""), Do(FallDown, "soon"), Do(None, ""), Do(ShowText, "January", "Darrin")});
  EXPECT_EQ(Line(), "January");
  EXPECT_THAT(std::exchange(errors, {}), ElementsAre("Something wrong with dialogs"));
  TapStage();
  EXPECT_TRUE(AdvanceUntil([&] { return !viewer->IsShowing(); }, 1));
}

TEST_F(DialogsTest, ASeriesOfDialoguesEndsOnceAndSkipsAreRecorded) {
  Player().VoiceVolume = 0.25f;
  // The three names form one series, and the unknown one in the middle must be passed over.
  for (const char* name : {"IntroDialogue", "Unknown", "StoryDialogue-2"}) {
    viewer->TryShowDialogue(name);
  }
  Advance(1);
  EXPECT_TRUE(viewer->Get<AudioSource>()->IsPlaying());
  EXPECT_EQ(viewer->Get<AudioSource>()->Volume(), 0.25f);
  Tap("SkipButton");
  EXPECT_TRUE(Player().IntroSkipped);
  EXPECT_FALSE(viewer->Get<AudioSource>()->IsPlaying());
  // The haze stays up because another dialogue of the series follows.
  EXPECT_EQ(AlphaOf("Haze"), 1);

  Advance(1.5f);
  Press("Escape");
  Advance(1);
  EXPECT_THAT(Player().AnalyticEvents, Contains("zz_002_085a_dialog_skipped"));
  // Only the last name is reported, once, when the whole series is over.
  EXPECT_THAT(ended, ElementsAre("StoryDialogue-2"));

  // The previous name must not be reported again, or what follows it would happen twice.
  EXPECT_FALSE(viewer->ShowDialog("Unknown"));
  EXPECT_THAT(ended, ElementsAre("StoryDialogue-2", "Unknown"));
  EXPECT_THAT(std::exchange(errors, {}), Each("Dialog Unknown not exists!"));
  EXPECT_FALSE(Flow().CheckIfHasActivePopUp());
}

TEST_F(DialogsTest, EveryDialogueIsUsedAndHasAllItsParts) {
  // Collects each name that something plays. The loop over the dialogues crosses them off, so a
  // name left at the end has no dialogue. A new story dialogue has to be added here.
  std::set<std::string> wanted = {"IntroDialogue", "Side-quest-1", "Vezuveder.Dialogue",
                                  "RovivArazi.Dialogue"};
  for (int number : {1, 2, 3, 4, 9, 10, 11, 12, 13, 14}) {
    wanted.insert(fmt::format("StoryDialogue-{}", number));
  }
  for (const Quest& quest : Catalogue().QuestsData.Quests) {
    // This word tells the village that a quest's card follows.
    EXPECT_THAT(quest.DialogName, testing::HasSubstr("quest"));
    wanted.insert(quest.DialogName);
    if (quest.DialogName.starts_with("Side")) wanted.insert(quest.DialogName + "-After");
    EXPECT_TRUE(Resources().Exists("art/characters/givers/" + quest.Giver)) << quest.Giver;
    for (const QuestRequiredItem& item : quest.RequiredItems) {
      // Hidden in the ground, runes would upset the level's count.
      EXPECT_NE(item.ItemName, "ChronicleRune") << quest.Name;
    }
  }

  for (const Dialogue& dialogue : viewer->Dialogs->Dialogues) {
    SCOPED_TRACE(dialogue.Name);
    // A name can be crossed off once, so a second dialogue with the same name fails here as well.
    EXPECT_TRUE(wanted.erase(dialogue.Name)) << "never plays";
    std::map<std::string, const Object*> stage;
    std::set<Where> taken;
    for (const Dialogue::Speech& step : dialogue.Speeches) {
      if (step.Command == Sound) {
        EXPECT_TRUE(MusicManager::GetSoundClip(step.Parameter)) << step.Parameter;
      } else if (step.Command == ShowSpeaker) {
        stage[step.Speaker] = Resources().Template("Prefabs/Story/characters/" + step.Speaker);
        EXPECT_NE(Localer::GetText("NAMES." + step.Speaker)[0], '#');
        // A place stays taken until the dialogue ends, even if its speaker is hidden in between.
        EXPECT_TRUE(taken.insert(step.Place).second) << step.Speaker << " covers another speaker";
      } else if (step.Command == ShowText) {
        // Looking up a speaker who hasn't entered yields null, so the test must stop here before
        // the portrait is looked for.
        ASSERT_TRUE(stage[step.Speaker]) << step.Speaker << " is not on the stage";
        EXPECT_TRUE(stage[step.Speaker]->Child("Portraits/" + step.Mood)) << step.Mood;
        const std::string line = Localer::GetText(step.Parameter);
        EXPECT_NE(line[0], '#') << line;
        // Counts bytes, so an accented letter takes more than one of the 100.
        EXPECT_LE(line.size(), 100u) << "too long: " << line;
        const SoundRef murmur = LoadStreamedSound("Dialogs/" + step.Parameter + ".ogg");
        ASSERT_TRUE(murmur) << step.Parameter << " has no murmur: run tools/sounds/make.py";
        // At 20 bytes a second the longest line allowed needs 100 / 20 = 5 seconds, the same as
        // the minimum.
        EXPECT_GE(murmur->Length(), std::max(5.0f, static_cast<float>(line.size()) / 20))
            << "ends before it can be read: " << line;
      }
    }
  }
  EXPECT_THAT(wanted, IsEmpty());
}

TEST_F(SlideShowTest, TheIntroLeavesTimeToReadEachOfItsSlides) {
  Scenes().FocusChanged(false);
  Start(SCENE_ID::INTRO_SCENE);
  // None of this minute may count, or the first slides would be over before the player is back.
  Advance(60);  // the player is away
  Scenes().FocusChanged(true);
  for (int slide = 0; slide < 5; ++slide) {
    const std::string key = fmt::format("INTRO.Slide_{}", slide);
    ASSERT_TRUE(AdvanceUntil([&] { return Shows(key); }, 4)) << key;
    // A slide must still be up 6 seconds after it was found, and the next has to follow within 4
    // more.
    Advance(6);
    EXPECT_TRUE(Shows(key) && FindShown(fmt::format("Slide{}", slide))) << key;
    EXPECT_TRUE(Flow().CheckIfHasActivePopUp());
  }
  EXPECT_TRUE(AdvanceUntil([] { return Player().IsTutorialShowed("Intro"); }, 4));
  EXPECT_FALSE(Player().IntroSkipped);
  EXPECT_FALSE(Flow().CheckIfHasActivePopUp());
}

TEST_F(SlideShowTest, TheBackKeySkipsTheIntroOnlyWhileASlidePlays) {
  int minimised = 0;
  TheDevice().minimise = [&] { ++minimised; };
  Flow().LoadSceneAdditive(SCENE_ID::INTRO_SCENE);
  // No slide plays yet, so the key does what it does elsewhere and minimizes the game. The same
  // key 3 seconds later skips the intro instead.
  Press("Escape");
  Advance(3);
  EXPECT_EQ(minimised, 1);
  EXPECT_FALSE(Player().IsTutorialShowed("Intro"));

  Press("Escape");
  Advance(1);
  EXPECT_EQ(minimised, 1);
  EXPECT_TRUE(Player().IsTutorialShowed("Intro") && Player().IntroSkipped);
  EXPECT_THAT(Player().AnalyticEvents, Contains("zz_001_020a_intro_skipped"));
}

TEST_F(SlideShowTest, TheOutroIsTappedThroughAndClosesItself) {
  const auto& events = HeardEvents(Online().firebase);
  // The level's number becomes part of an event's name, checked at the end.
  Player().CurrentLevelNumber = 101;
  Start(SCENE_ID::OUTRO_SCENE);
  EXPECT_TRUE(Hears("Track_9"));
  for (int slide = 0; slide < 4; ++slide) {
    EXPECT_TRUE(Shows(fmt::format("OUTRO.Slide_{}", slide))) << slide;
    EXPECT_FALSE(Player().IsTutorialShowed("Outro"));
    // Even slides are tapped on the backdrop and odd ones on the button, as both must lead on. The
    // outro counts as seen only after the fourth tap.
    Tap(slide % 2 ? "NextSlideButton" : "Backdrop");
    Advance(0.5f);
  }
  EXPECT_TRUE(Player().IsTutorialShowed("Outro"));
  EXPECT_FALSE(FindShown("OutroScene"));
  EXPECT_TRUE(Hears("Track_map"));
  EXPECT_THAT(events, testing::IsSupersetOf({"xx_outro", "xx_outro_level_101"}));
}
