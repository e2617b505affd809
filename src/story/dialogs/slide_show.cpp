#include "story/dialogs/slide_show.h"

#include "app/audio/music_manager.h"
#include "app/events/event_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/machine/audio.h"
#include "engine/ui/controls.h"
#include "services/vostrel_analytics_wrapper.h"
#include "story/dialogs/fade.h"
#include "story/dialogs/story_pause.h"

namespace {

constexpr float kFade = UIConsts::SHOW_TWEEN_TIME;
constexpr float kButtonFade = 0.5f;
constexpr float kCloser = 1.06f, kCloserTime = 12;  // zooms slowly into each picture

void ShowWalker(std::string_view name, bool isShown) {
  EventManager::OnPersSetActiveEvent.Call({{"persName", name}, {"state", isShown}});
}

void PauseAmbience(bool isPaused) {
  EventManager::OnSetPauseAmbientSoundsEvent.Call({{"state", isPaused}});
}

}  // namespace

void SlideShow::Fields(FieldVisitor& field) {
  field("NamesPrefix", _namesPrefix);
  field("Delay", _delay);
}

void SlideShow::Started() {
  _hold.Take(Name());
  GetObject().AddComponent<StoryPause>();
  _slides = Find("Slides");
  _fader = Find("Fader");
  Resources().LoadAhead(*_slides->Child(std::size_t{0}));
  Find<Button>("NextSlideButton")->OnClick([this] { EndSlide(); });
  Get<AudioSource>()->SetVolume(Player().VoiceVolume);
  Begin();
  Run(Play());
}

Routine SlideShow::Play() {
  FadeOut(*_fader, kFade);
  co_await Seconds(kFade + _delay);
  FadeIn(*Find("DialogCanvas"), _delay / 2);
  co_await Seconds(_delay / 2);
  OfferButtons();

  for (std::size_t i = 0; i < _slides->ChildCount() && _state != State::Skipped; ++i) {
    co_await PlaySlide(i);
  }
  Find("Logo")->SetActive(false);                        // it would show through the fading picture
  if (!_rules.coversBetween) _slides->SetActive(false);  // as would these, behind the fader
  FadeOut(GetObject(), kFade);
  co_await ShowCaption("");
  co_await Seconds(kFade - FADE_TEXT_SPEED);
  Get<AudioSource>()->Stop();
  _slides->SetActive(false);
  Resources().ReleasePicturesOf(*_slides);
  _hold.Release();
  End(_state == State::Skipped);
}

Routine SlideShow::PlaySlide(std::size_t index) {
  const std::string name = _namesPrefix + std::to_string(index);
  co_await ShowCaption(Localer::GetText(name));

  // It fades in over the previous slide.
  Object* slide = _slides->Child(index);
  slide->SetActive(true);
  FadeIn(*slide, kFade).Then([this, index] {
    if (index > 0) {
      _slides->Child(index - 1)->SetActive(false);
      Resources().ReleasePicturesOf(*_slides->Child(index - 1));
    }
    if (index + 1 < _slides->ChildCount()) Resources().LoadAhead(*_slides->Child(index + 1));
  });
  if (_fader->Get<CanvasGroup>()->Alpha() == 1) CancelTweens(slide, Tween::Ending::Complete);
  ScaleTo(slide, {kCloser, kCloser}, kCloserTime).Curve(Ease::OutSine);
  SlideBegins(index);
  _slideEnds = GameClock().Time() + PlayClip(name);
  _state = State::Playing;
  FadeOut(*_fader, kFade);
  co_await Seconds(kFade);

  co_await Until([this] { return _state == State::Skipped || GameClock().Time() >= _slideEnds; });
  if (_state == State::Skipped) co_return;
  _state = State::Between;
  const bool isLast = index + 1 == _slides->ChildCount();
  if (isLast != _rules.coversBetween) FadeIn(*_fader, kFade);
  co_await Seconds(kFade);
}

Routine SlideShow::ShowCaption(std::string text) {
  return ChangeText(Find("Caption"), Find<Label>("Caption"), std::move(text));
}

float SlideShow::PlayClip(const std::string& name) {
  const SoundRef clip = LoadStreamedSound("Dialogs/" + name + ".ogg");
  if (!clip) return _rules.withoutClip;
  Get<AudioSource>()->SetClip(clip);
  Get<AudioSource>()->Play();
  return clip->Length();
}

void SlideShow::OfferButtons() {
  Offer("NextSlideButton");
}

void SlideShow::Offer(std::string_view button) {
  const Ref<Object> shown = Find(button);
  shown->SetActive(true);
  FadeIn(*shown, kButtonFade);
}

bool SlideShow::Skip() {
  if (_state != State::Playing) return false;
  _state = State::Skipped;
  return true;
}

// ---- Intro

void Intro::Begin() {
  MusicManager::Stop(1);
  for (const char* walker : {"pers_d", "pers_p", "pers_w"}) ShowWalker(walker, false);
  Find<Button>("Backdrop")->OnClick([this] { Offer("SkipButton"); });
  Find<Button>("SkipButton")->OnClick([this] { Skip(); });
  GameInput().OnBack(this, [this] {
    if (!Skip()) GameManager::Instance()->MinimizeApp();
    return true;
  });
}

void Intro::OfferButtons() {
  SlideShow::OfferButtons();
  Offer("SkipButton");
}

void Intro::SlideBegins(std::size_t slide) {
  if (slide == 1) MusicManager::PlayMapTrack();
  if (slide == 2 || slide == 3) PauseAmbience(slide == 2);
  if (slide == 4) ShowWalker("pers_d", true);
}

void Intro::End(bool isSkipped) {
  if (isSkipped) {
    Player().AddAnalyticsEvent("zz_001_020a_intro_skipped");
    Player().IntroSkipped = true;
  }
  Player().SetTutorialShowed("Intro");
}

// ---- Outro

void Outro::Begin() {
  Player().AddAnalyticsEvent("xx_outro");
  HideAtOnce(GetObject());
  FadeIn(GetObject(), kFade);  // over the village, which is in full light
  MusicManager::PlayTrack("Track_9", MusicManager::CROSSFADE_TIME);
  Find<Button>("Backdrop")->OnClick([this] { EndSlide(); });
}

void Outro::SlideBegins(std::size_t slide) {
  if (slide > 0) PauseAmbience(slide < 3);
}

void Outro::End(bool) {
  MusicManager::PlayMapTrack();
  Player().SetTutorialShowed("Outro");
  Settings().Save();
  VostrelAnalyticsWrapper::SimpleProgression(
      "xx_outro_level_" + std::to_string(Player().CurrentLevelNumber), false);
  EventManager::OnQuestCompletedEvent.Call();  // the last quest asks for the whole village
  GameManager::Flow().UnloadLoadedScene(UIConsts::SCENE_ID::OUTRO_SCENE);
}
