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

// Whether a player who has nothing to build and nothing on the screen is shown the way out.
bool IsGoldenArrowDue();
