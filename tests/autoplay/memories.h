#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// What a player has gone through, as the screen showed it: the record may say otherwise.
class Memories {
 public:
  std::map<std::string, int> dialogues;  // how often each began
  std::vector<std::string> course;  // dialogues and tips, in the order in which they first came
  bool sawOutro = false;
  std::vector<std::string> afterOutro;  // the dialogues that began later

  void Hear(std::string_view logLine);
  void Look(float seconds);  // each frame
  void BreakOff();           // the program ends: a tip that has only just come was not read

  std::vector<std::string> LostTips() const;  // those that only the record has seen

 private:
  std::map<std::string, float> _tips;  // the seconds that each was on the screen
};
