#include "story/dialogs/dialogs_viewer.h"

#include <cstdlib>
#include <utility>

#include "app/audio/music_manager.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "app/localization/localer.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/audio.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"
#include "story/dialogs/character.h"
#include "story/dialogs/fade.h"
#include "story/dialogs/story_pause.h"

namespace {

using Command = Dialogue::CommandType;
using Place = Dialogue::SpeakerPlace;

constexpr float CHANGE_BACK_SPEED = 0.5f;
constexpr float kBubbleTime = 0.3f;  // for a bubble to fade out
constexpr float kBeforeVoice = 0.3f, kBetweenLines = 0.1f, kLineWithoutVoice = 5;
constexpr float kFloatWay = 50, kFloatTime = 3;
constexpr float kSunkFloorY = -290, kSinkTime = 0.35f;

std::string_view SlotOf(Place place) {
  if (place == Place::Left0Normal) return "Left0";
  if (place == Place::Left1Normal) return "Left1";
  return place == Place::Right0Normal ? "Right0" : "Right1";
}

float SecondsOf(const Dialogue::Speech& speech) {
  return std::strtof(speech.Parameter.c_str(), nullptr);
}

std::string TemplateOf(const std::string& speaker) {
  return "Prefabs/Story/characters/" + speaker;
}

// Loads them early, to be ready once the stage has faded in.
void LoadPortraits(const Dialogue& dialogue) {
  for (const Dialogue::Speech& speech : dialogue.Speeches) {
    if (speech.Command != Command::ShowSpeaker) continue;
    const Object* speaker = Resources().Template(TemplateOf(speech.Speaker));
    if (speaker) Resources().LoadAhead(*speaker);
  }
}

void NoteSkip(std::string_view dialogName) {
  if (dialogName == "IntroDialogue") Player().IntroSkipped = true;
  if (dialogName == "StoryDialogue-2") Player().AddAnalyticsEvent("zz_002_085a_dialog_skipped");
}

}  // namespace

void DialogsViewer::Created() {
  Dialogs = Resources().Data<DialoguesSO>(DialoguesSO::kPath);
  _voice = Get<AudioSource>();
  _pause = GetObject().AddComponent<StoryPause>();
  _stage = Find("Stage");
  _haze = Find("Haze");
  _blocker = Find("RaycastBlocker");
  _skipButton = Find("SkipButton");
  _messageGroup = Find("Message");
  _goOnMark = Find("GoOnMark");
  _blocker->Get<Button>()->OnClick([this] { NextButtonOnClick(); });
  _skipButton->Get<Button>()->OnClick([this] { SkipButtonOnClick(); });
  for (const Ref<Object>& mark : {_goOnMark, Find("LetterGoOnMark")}) {
    MoveAnchoredYTo(mark.Get(), mark->Rect()->AnchoredPosition().y + 10, 0.5f)
        .Curve(Ease::InOutSine)
        .PingPong(-1);
  }
  GameInput().OnBack(_skipButton->Get<Button>(), [this] {
    SkipButtonOnClick();
    return true;
  });
  // Sent by windows that a template may show between two steps.
  for (const char* closed : {"OnCloseQuestsPopup", "OnCompleteQuest", "OnCloseAfterQuestsPopup"}) {
    On(closed, [this] { GoOnAfter(kBubbleTime); });
  }
  On("SetCanClick", [this] {
    if (_state == State::Running) _state = State::Waiting;
  });
  InitDialogsViewer();
}

void DialogsViewer::LateStep(float) {
  _goOnMark->SetActive(_state == State::Waiting && !_hasFallen);
  _pause->SetEnabled(IsShowing());
}

void DialogsViewer::InitDialogsViewer() {
  _state = State::Idle;
  _dialoguesToShow.clear();
  _lastDialogName.clear();
  _message.Stop();
  ClearStage();
  _hold.Release();
  for (const Ref<Object>& group : {_stage, _haze, _skipButton, _messageGroup}) HideAtOnce(*group);
  _skipButton->SetActive(false);
  _blocker->SetActive(false);
}

void DialogsViewer::TransitToVazur3() {
  GameFlow& flow = GameManager::Flow();
  flow.SceneToTransit = UIConsts::SCENE_ID::VAZUR3;
  flow.TransitToScene(flow.SceneToTransit);
}

void DialogsViewer::PlaySound(const std::string& file) {
  _voice->PlayOnce(Resources().Sound("Sounds/Dialogs/" + file));
}

// ---- From dialogue to dialogue

void DialogsViewer::TryShowDialogue(const std::string& dialogName) {
  if (IsShowing()) return _dialoguesToShow.push_back(dialogName);
  ShowDialog(dialogName);
}

bool DialogsViewer::ShowDialog(const std::string& dialogName) {
  if (OnStartDialogs) OnStartDialogs();
  if (const Dialogue* dialogue = Dialogs->GetDialogue(dialogName)) {
    Open(*dialogue);
    return true;
  }
  LogError("Dialog {} not exists!", dialogName);
  if (OnEndDialogs) OnEndDialogs(dialogName);
  return false;
}

void DialogsViewer::Open(const Dialogue& dialogue) {
  LogInfo("Dialogue {}", dialogue.Name);
  _hold.Take(Name());
  _state = State::Opening;
  _dialogue = &dialogue;
  LoadPortraits(dialogue);
  _nextSpeech = 0;
  _line.Stop();
  _voice->SetVolume(Player().VoiceVolume);
  if (MapConsts::DIALOGS_MUSIC_VOLUME < Player().MusicVolume) {
    MusicManager::SetMusicVolume(MapConsts::DIALOGS_MUSIC_VOLUME, 1);
  }
  GetObject().MoveToFront();
  SetCovering(true);
  SinkFloor(false);
  FadeIn(*_stage, CHANGE_BACK_SPEED);
  _skipButton->SetActive(true);
  FadeIn(*_skipButton, FADE_TEXT_SPEED);
  GoOnAfter(CHANGE_BACK_SPEED);
}

void DialogsViewer::CloseCurrentDialogue() {
  _state = State::Closing;
  _lastDialogName = _dialogue->Name;
  ClearStage();
  ShowMessage("");
  FadeOut(*_stage, CHANGE_BACK_SPEED);
  FadeOut(*_skipButton, FADE_TEXT_SPEED).Then([this] { _skipButton->SetActive(false); });
  if (_dialoguesToShow.empty()) SetCovering(false);
  After(CHANGE_BACK_SPEED, [this] { TryShowNextDialogue(); });
}

void DialogsViewer::TryShowNextDialogue() {
  // Another dialogue may have been started while the previous one was closing.
  while (_state == State::Closing && !_dialoguesToShow.empty()) {
    const std::string next = std::move(_dialoguesToShow.front());
    _dialoguesToShow.pop_front();
    if (Dialogs->GetDialogue(next)) return void(ShowDialog(next));
    LogError("Dialog {} not exists!", next);
  }
  if (_state == State::Closing) {
    _state = State::Idle;
    SetCovering(false);
    _hold.Release();  // only now, or a waiting tip would flash up before what follows
  }
  const std::string last = std::exchange(_lastDialogName, {});
  if (OnEndDialogs && !last.empty()) OnEndDialogs(last);
}

void DialogsViewer::SetCovering(bool isCovering) {
  _blocker->SetActive(isCovering);
  (isCovering ? FadeIn : FadeOut)(*_haze, CHANGE_BACK_SPEED);
}

// ---- From step to step

void DialogsViewer::GoOnAfter(float seconds) {
  _next.Stop();
  _next = After(seconds, [this] { ShowNextSpeech(); });
}

void DialogsViewer::ShowNextSpeech() {
  if (!_dialogue) return;
  _state = State::Running;
  _line.Stop();
  while (_nextSpeech < _dialogue->Speeches.size()) {
    if (!Perform(_dialogue->Speeches[_nextSpeech++])) return;
  }
  CloseCurrentDialogue();
}

bool DialogsViewer::Perform(const Speech& speech) {
  switch (speech.Command) {
    case Command::ShowSpeaker:
      ShowSpeaker(speech);
      return true;
    case Command::HideSpeaker:
      HideSpeaker(speech.Speaker);
      return true;
    case Command::Sound:
      MusicManager::PlaySound(speech.Parameter);
      return true;
    case Command::FallDown:
      FallDown(speech);
      return true;
    case Command::ShowText:
      _line = Run(Say(speech));
      return false;
    case Command::Rune:
      ShowMessage("");
      SinkFloor(true);
      ShowFloating("RuneImage", speech);
      return false;
    case Command::Runescroll:
      ShowFloating("RunescrollImage", speech);
      return false;
    case Command::Scroll:
      ShowMessage("");
      SinkFloor(true);
      FadeIn(*Find("ScrollImage"), FADE_TEXT_SPEED);
      // Stays as long as a line without a voice.
      _line = Run(Say({.Speaker = std::string(Dialogue::kNarrator), .Parameter = ""}));
      return false;
    case Command::None:
      break;
  }
  LogError("Something wrong with dialogs");
  return true;
}

void DialogsViewer::NextButtonOnClick() {
  if (_dialogue && _dialogue->isNotAutoSkip) return GoOnAfter(kBubbleTime);
  if (_state == State::Waiting && !_hasFallen) CompleteSpeech(false);
}

void DialogsViewer::SkipButtonOnClick() {
  if (_state == State::Running || _state == State::Waiting) CompleteSpeech(true);
}

void DialogsViewer::CompleteSpeech(bool trySkip) {
  _state = State::Running;
  _line.Stop();
  _fall.Stop();
  _hasFallen = false;
  _voice->Stop();
  bool hadBubble = false;
  for (const auto& [speaker, character] : _characters) hadBubble |= character->HideBubble();
  if (trySkip) {
    _nextSpeech = _dialogue->Speeches.size();
    NoteSkip(_dialogue->Name);
  }
  if (trySkip || !_dialogue->isNotAutoSkip) GoOnAfter(hadBubble ? kBubbleTime : kBetweenLines);
}

// ---- The stage

Character* DialogsViewer::OnStage(const std::string& speaker) const {
  const Ref<Character>* found = _characters.Find(speaker);
  return found ? found->Get() : nullptr;
}

void DialogsViewer::ShowSpeaker(const Speech& speech) {
  if (OnStage(speech.Speaker)) return;
  const std::string_view slot = SlotOf(speech.Place);
  Object* made = Scenes().Make(TemplateOf(speech.Speaker), Find(slot).Get());
  if (!made) return;
  made->SetName(speech.Speaker);
  made->Get<Character>()->ShowCharacter(slot.starts_with("Left"));
  _characters[speech.Speaker] = made->Get<Character>();
}

void DialogsViewer::HideSpeaker(const std::string& speaker) {
  Character* character = OnStage(speaker);
  if (!character) return LogInfo("Speaker not found.");
  character->HideCharacter();
  _characters.Remove(speaker);
}

void DialogsViewer::FallDown(const Speech& speech) {
  const Ref<Character> character = OnStage(speech.Speaker);
  if (!character) return LogInfo("Speaker {} not found", speech.Speaker);
  _hasFallen = true;
  _fall = After(SecondsOf(speech), [character] {
    if (character) character->FallDownCharacter();
  });
}

void DialogsViewer::ClearStage() {
  _dialogue = nullptr;
  _hasFallen = false;
  for (TimedHandle* running : {&_next, &_fall, &_line}) running->Stop();
  for (const auto& [speaker, character] : _characters) character->HideCharacter();
  _characters = {};
  for (const auto& picture : Find("Pictures")->Children()) HideAtOnce(*picture);
}

Routine DialogsViewer::Say(Speech speech) {
  Character* speaker = OnStage(speech.Speaker);
  if (speech.Speaker != Dialogue::kNarrator) {
    ShowMessage(Localer::GetText(speech.Parameter), speech.Speaker);
    SinkFloor(false);
    for (const auto& [name, character] : _characters) character->SetSpeaking(character == speaker);
    if (speaker) speaker->ChangePortrait(speech.Mood);
  }
  const bool hasBubble = speaker && speaker->IsBubbleShowing();
  co_await Seconds(hasBubble ? kBeforeVoice + kBubbleTime : kBeforeVoice);

  const SoundRef clip = LoadStreamedSound("Dialogs/" + speech.Parameter + ".ogg");
  if (clip) {
    _voice->SetClip(clip);
    _voice->Play();
  }
  _state = State::Waiting;
  co_await Seconds(clip ? clip->Length() : kLineWithoutVoice);
  if (Player().AutoDialogs && _state == State::Waiting) CompleteSpeech(false);
}

void DialogsViewer::ShowMessage(std::string text, std::string speaker) {
  _message.Stop();
  _message = Run(ChangeMessage(std::move(text), std::move(speaker)));
}

// The name is above the box, on its speaker's side.
Routine DialogsViewer::ChangeMessage(std::string text, std::string speaker) {
  co_await ChangeText(_messageGroup, Find<Label>("MessageText"), text);
  if (speaker.empty()) co_return;
  const Ref<Object> plate = Find("NamePlate");
  const Character* character = OnStage(speaker);
  plate->GetInChildren<Label>()->SetText(Localer::GetText("NAMES." + speaker));
  const float x = character ? character->GetObject().Parent()->Position().x : 0;
  plate->SetPosition({x, plate->Position().y});
}

// Lowers the text box for a picture without words, and with it the speakers, who end at its
// edge. A letter has its own mark for "tap to continue".
void DialogsViewer::SinkFloor(bool isSunk) {
  Find("LetterGoOnMark")->SetActive(isSunk);
  Object* floor = Find("Floor").Get();
  CancelTweens(floor);
  MoveAnchoredYTo(floor, isSunk ? kSunkFloorY : 0, kSinkTime).Curve(Ease::InOutSine);
}

void DialogsViewer::ShowFloating(std::string_view picture, const Speech& speech) {
  Object* shown = Find(picture).Get();
  shown->SetPosition({});
  FadeIn(*shown, FADE_TEXT_SPEED);
  MoveYTo(shown, -kFloatWay, kFloatTime).Curve(Ease::InOutSine).PingPong(-1);
  GoOnAfter(SecondsOf(speech));
}
