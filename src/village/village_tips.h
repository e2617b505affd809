#pragma once

// What the village has to teach the current player.

enum class VillageTip {
  None,
  Shop,
  Stove,
  Wagon,
  SlotMachine,
  Quests,
  Tribute,
  DailyQuest,
  Mill,
  FreeGems,
  Minigame,
  Vezuveder,
  Survey
};

// The next thing to teach.
VillageTip NextVillageTip(bool isTipOnScreen);
bool IsSlotMachineIntroductionDue();

// True from the last building until the player has seen the outro.
bool IsOutroDue();

// Whether the golden arrow points to the next level once nothing else is due.
bool IsNextLevelArrowDue();
