#include "story/dialogs/dialogues_so.h"

#include <algorithm>

#include "engine/files/named_fields.h"

std::span<const EnumName> NamesOf(Dialogue::CommandType) {
  static constexpr EnumName kNames[] = {{"None", -1},    {"ShowSpeaker", 0}, {"HideSpeaker", 1},
                                        {"ShowText", 2}, {"Rune", 3},        {"Runescroll", 4},
                                        {"Scroll", 5},   {"Sound", 6},       {"FallDown", 7}};
  return kNames;
}

std::span<const EnumName> NamesOf(Dialogue::SpeakerPlace) {
  static constexpr EnumName kNames[] = {
      {"None", -1},           {"Left0Normal", 0},    {"Left0Conversed", 1},
      {"Left1Normal", 2},     {"Left1Conversed", 3}, {"Right0Normal", 4},
      {"Right0Conversed", 5}, {"Right1Normal", 6},   {"Right1Conversed", 7}};
  return kNames;
}

void Dialogue::Subcommand::Fields(FieldVisitor& field) {
  FIELDS(Command, Delay);
}

void Dialogue::Speech::Fields(FieldVisitor& field) {
  FIELDS(Speaker, Command, Parameter, Place, Mood, Subcommands);
}

void Dialogue::Fields(FieldVisitor& field) {
  FIELDS(Name, isNotAutoSkip, Speeches);
}

const Dialogue* DialoguesSO::GetDialogue(std::string_view dialogueName) const {
  const auto found = std::ranges::find(Dialogues, dialogueName, &Dialogue::Name);
  return found == Dialogues.end() ? nullptr : &*found;
}
