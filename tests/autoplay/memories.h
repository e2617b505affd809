#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// What a player has seen on the screen. The player's record may say otherwise.
class Memories {
 public:
  std::map<std::string, int> dialogues;  // how often each began
  std::vector<std::string> course;       // dialogues and tips, in order of first appearance
  bool sawOutro = false;
  std::vector<std::string> afterOutro;  // the dialogues that began later

  void Hear(std::string_view logLine);
  void Look(float seconds);  // each frame
  void BreakOff();           // the program ends: tips that have just appeared weren't read

  std::vector<std::string> LostTips() const;  // recorded as seen, but never on the screen

 private:
  std::map<std::string, float> _tips;  // the seconds that each was on the screen
};
