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

// The one thing that comes next.
VillageTip NextVillageTip(bool isTipOnScreen);
bool IsSlotMachineIntroductionDue();

// From the last building until the end of the story was seen.
bool IsOutroDue();

// Whether a player who has nothing to build and nothing on the screen is shown the way out.
bool IsGoldenArrowDue();
