#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/basics/ordered_map.h"
#include "engine/scene/component.h"
#include "story/dialogs/dialogues_so.h"
#include "ui/pieces/holds.h"

class AudioSource;
class Character;
class Label;
class StoryPause;

// Plays dialogues over the village, step by step. OnEndDialogs records what was seen and starts
// what follows.
class DialogsViewer : public Component {
 public:
  void Created() override;
  void LateStep(float seconds) override;

  void InitDialogsViewer();  // clears the stage and the queue
  // At once, replacing the current one. Returns false if there is none of that name;
  // OnEndDialogs is called even then.
  bool ShowDialog(const std::string& dialogName);
  void TryShowDialogue(const std::string& dialogName);  // after the current one
  bool ShowQuestDialog(const std::string& questId) { return ShowDialog("before_" + questId); }
  bool ShowAfterQuestDialog(const std::string& questId) { return ShowDialog("after_" + questId); }
  bool IsShowing() const { return _state != State::Idle; }

  void NextButtonOnClick();
  void SkipButtonOnClick();
  void PlaySound(const std::string& file);  // from "Sounds/Dialogs", as loud as the voices
  static void TransitToVazur3();
  void ZoomInMap() {}  // the village keeps its size behind a dialogue
  void ZoomOutMap() {}

  std::shared_ptr<const DialoguesSO> Dialogs;
  std::function<void()> OnStartDialogs;
  // Called once for a series of dialogues, with the name of the last one.
  std::function<void(const std::string& lastDialog)> OnEndDialogs;
  std::function<void(const std::string& questId)> OnNeedAddQuest;  // never called

 private:
  enum class State {
    Idle,
    Opening,  // ignores taps, which were meant for what was there before
    Running,  // a step that a tap can't cut short
    Waiting,  // a tap continues
    Closing,
  };
  using Speech = Dialogue::Speech;

  void Open(const Dialogue& dialogue);
  void GoOnAfter(float seconds);
  void ShowNextSpeech();
  bool Perform(const Speech& speech);  // returns whether the next step follows at once
  void CompleteSpeech(bool trySkip);
  void CloseCurrentDialogue();
  void TryShowNextDialogue();

  Character* OnStage(const std::string& speaker) const;
  void ShowSpeaker(const Speech& speech);
  void HideSpeaker(const std::string& speaker);
  void FallDown(const Speech& speech);
  void ClearStage();
  Routine Say(Speech speech);
  void ShowMessage(std::string text, std::string speaker = {});
  Routine ChangeMessage(std::string text, std::string speaker);
  void SinkFloor(bool isSunk);
  void ShowFloating(std::string_view picture, const Speech& speech);
  void SetCovering(bool isCovering);

  State _state = State::Idle;
  const Dialogue* _dialogue = nullptr;  // in `Dialogs`
  std::size_t _nextSpeech = 0;
  std::deque<std::string> _dialoguesToShow;
  std::string _lastDialogName;
  OrderedMap<std::string, Ref<Character>> _characters;
  PopUpHold _hold;

  // Each is stopped before it is replaced, so that nothing of an earlier step keeps running.
  DelayedCall _next, _fall;
  RoutineHandle _line, _message;
  bool _hasFallen = false;  // taps can't skip the line of a fall

  Ref<AudioSource> _voice;
  Ref<StoryPause> _pause;
  Ref<Object> _stage, _haze, _blocker, _skipButton, _messageGroup, _goOnMark;
};
