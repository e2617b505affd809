#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/fields.h"

// A scene between people of the village, as a list of steps.
struct Dialogue {
  enum class CommandType {
    None = -1,
    ShowSpeaker,  // at `Place`
    HideSpeaker,
    ShowText,    // `Parameter` is the line's key, and the name of its clip
    Rune,        // a picture, for `Parameter` seconds
    Runescroll,  // the same, while the previous line stays
    Scroll,      // a picture, shown as long as a line without a voice
    Sound,       // named by `Parameter`
    FallDown,    // the speaker, after `Parameter` seconds
  };
  // Only the normal places differ: all others mean the second one on the right.
  enum class SpeakerPlace {
    None = -1,
    Left0Normal,
    Left0Conversed,
    Left1Normal,
    Left1Conversed,
    Right0Normal,
    Right0Conversed,
    Right1Normal,
    Right1Conversed,
  };
  struct Subcommand {
    CommandType Command = CommandType::None;
    float Delay = 0;

    void Fields(FieldVisitor& field);
  };
  struct Speech {
    std::string Speaker;  // a template of "Prefabs/Story/characters", or the narrator
    CommandType Command = CommandType::ShowText;
    std::string Parameter;
    SpeakerPlace Place = SpeakerPlace::None;
    std::string Mood = "Main";                 // the portrait that goes with a line
    std::vector<Subcommand> Subcommands = {};  // stored with the step, but not played

    void Fields(FieldVisitor& field);
  };
  static constexpr std::string_view kNarrator = "NARRATOR";  // has a voice, but no text

  std::string Name;
  bool isNotAutoSkip = false;  // only taps continue, at any time
  std::vector<Speech> Speeches;

  void Fields(FieldVisitor& field);
};
std::span<const EnumName> NamesOf(Dialogue::CommandType);
std::span<const EnumName> NamesOf(Dialogue::SpeakerPlace);

struct DialoguesSO {
  static constexpr std::string_view kPath = "Data/Dialogs/Dialogues";

  std::vector<Dialogue> Dialogues;

  const Dialogue* GetDialogue(std::string_view dialogueName) const;  // null if there is none
  void Fields(FieldVisitor& field) { field("Dialogues", Dialogues); }
};
