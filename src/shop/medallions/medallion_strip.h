#pragma once

#include "engine/scene/component.h"

class MedallionBook;

// The place of one medallion: pale until it is won.
class MedallionContainer : public Component {
 public:
  void SetWon(bool isWon);
  void ActivateUnlockingEffects();
};

// The current set, how much of it is won, and the medallion that comes next.
class MedallionStrip : public Component {
 public:
  void Show(const MedallionBook& book);
  void ShowLastUnlock(const MedallionBook& book);  // the strip still shows one less

 private:
  void ShowCount(const MedallionBook& book);
  void ShowNext(const MedallionBook& book);
};
