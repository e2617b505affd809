#pragma once

// The ids of the tips. Each is also the key of its text, and its entry in the player's list of
// seen tips. Some have no tip: they only record something in that list.
struct TutorialConsts {
  using Id = const char*;

  static constexpr Id TUTORIAL_1 = "Tutorial_1";        // the way to the next level
  static constexpr Id TUTORIAL_2 = "Tutorial_2";        // the first match
  static constexpr Id TUTORIAL_3 = "Tutorial_3";        // any three in a row
  static constexpr Id TUTORIAL_4 = "Tutorial_4";        // an explosive
  static constexpr Id TUTORIAL_5 = "Tutorial_5";        // the first rune
  static constexpr Id TUTORIAL_6 = "Tutorial_6";        // resources
  static constexpr Id TUTORIAL_7_1 = "Tutorial_7_1";    // half of the time is gone
  static constexpr Id TUTORIAL_7_2 = "Tutorial_7_2";    // half of the moves are gone
  static constexpr Id TUTORIAL_7_3 = "Tutorial_7_3";    // the clock
  static constexpr Id TUTORIAL_7_4 = "Tutorial_7_4";    // the limit of moves
  static constexpr Id TUTORIAL_8 = "Tutorial_8";        // the stove, the first building
  static constexpr Id TUTORIAL_9 = "Tutorial_9";        // a charged power-up
  static constexpr Id TUTORIAL_10 = "Tutorial_10";      // charging power-ups
  static constexpr Id TUTORIAL_11 = "Tutorial_11";      // the first chest
  static constexpr Id TUTORIAL_12 = "Tutorial_12";      // a find goes into the bag
  static constexpr Id TUTORIAL_13 = "Tutorial_13";      // the sequence of colours
  static constexpr Id TUTORIAL_14 = "Tutorial_14";      // a tribute that can be sent
  static constexpr Id TUTORIAL_15 = "Tutorial_15";      // the wagon is back
  static constexpr Id TUTORIAL_16 = "Tutorial_16";      // the village's bag
  static constexpr Id TUTORIAL_17 = "Tutorial_17";      // the first obstacle: a tool
  static constexpr Id TUTORIAL_18 = "Tutorial_18";      // where the pickaxe is
  static constexpr Id TUTORIAL_19 = "Tutorial_19";      // the overview map
  static constexpr Id TUTORIAL_20 = "Tutorial_20";      // earning jumps
  static constexpr Id TUTORIAL_21 = "Tutorial_21";      // the quests
  static constexpr Id TUTORIAL_22 = "Tutorial_22";      // an instant charge
  static constexpr Id TUTORIAL_23 = "Tutorial_23";      // sending the wagon
  static constexpr Id TUTORIAL_24 = "Tutorial_24";      // veins
  static constexpr Id TUTORIAL_27 = "Tutorial_27";      // the clock stops for puzzles
  static constexpr Id TUTORIAL_28 = "Tutorial_28";      // the pickaxe was found
  static constexpr Id TUTORIAL_33 = "Tutorial_33";      // the map of runes
  static constexpr Id TUTORIAL_33_1 = "Tutorial_33_1";  // the map of runes is open
  static constexpr Id TUTORIAL_34 = "Tutorial_34";      // opening the map of runes
  static constexpr Id TUTORIAL_35 = "Tutorial_35";      // the small map
  static constexpr Id TUTORIAL_36 = "Tutorial_36";      // the goals on the overview
  static constexpr Id TUTORIAL_37 = "Tutorial_37";      // the broken wheel
  static constexpr Id TUTORIAL_38 = "Tutorial_38";      // the arrow at the edge
  static constexpr Id TUTORIAL_39 = "Tutorial_39";      // the rock around a rune
  static constexpr Id TUTORIAL_40 = "Tutorial_40";      // the way to the crates
  static constexpr Id TUTORIAL_41 = "Tutorial_41";      // more than one rune
  static constexpr Id TUTORIAL_42 = "Tutorial_42";      // the bomb's lesson is over
  static constexpr Id TUTORIAL_42_1 = "Tutorial_42_1";  // the reward for the bomb's lesson
  static constexpr Id TUTORIAL_43_1 = "Tutorial_43_1";  // the first bomb was used
  static constexpr Id TUTORIAL_44 = "Tutorial_44";      // free gems for a video
  static constexpr Id TUTORIAL_45 = "Tutorial_45";      // the first padlock
  static constexpr Id TUTORIAL_46 = "Tutorial_46";      // another rune
  static constexpr Id TUTORIAL_47 = "Tutorial_47";      // a gift in the shop
  static constexpr Id TUTORIAL_48 = "Tutorial_48";      // the gift: a bag of gems
  static constexpr Id TUTORIAL_49 = "Tutorial_49";      // taking the gift
  static constexpr Id TUTORIAL_50 = "Tutorial_50";      // the shop's goodbye
  static constexpr Id TUTORIAL_51 = "Tutorial_51";      // the first sale
  static constexpr Id TUTORIAL_52 = "Tutorial_52";      // all runes are found
  static constexpr Id TUTORIAL_53 = "Tutorial_53";      // things for quests
  static constexpr Id TUTORIAL_54 = "Tutorial_54";      // the slot machine
  static constexpr Id TUTORIAL_55 = "Tutorial_55";      // a rune came into view
  static constexpr Id TUTORIAL_58 = "Tutorial_58";      // the lever of the slot machine
  static constexpr Id TUTORIAL_59 = "Tutorial_59";      // a tribute before the next level
  static constexpr Id TUTORIAL_60 = "Tutorial_60";      // back from the overview
  static constexpr Id TUTORIAL_61 = "Tutorial_61";      // the bomb and the crates
  static constexpr Id TUTORIAL_62 = "Tutorial_62";      // crates and matches
  static constexpr Id TUTORIAL_63 = "Tutorial_63";      // using a chest's key
  static constexpr Id TUTORIAL_64 = "Tutorial_64";      // the daily quest
  static constexpr Id TUTORIAL_65 = "Tutorial_65";      // darkness around the first match
  static constexpr Id TUTORIAL_66 = "Tutorial_66";      // darkness around the first rocks
  static constexpr Id TUTORIAL_67 = "Tutorial_67";      // darkness around the first chest
  static constexpr Id TUTORIAL_68 = "Tutorial_68";      // darkness around the first crates
  static constexpr Id TUTORIAL_69 = "Tutorial_69";      // darkness around the match of level 2
  static constexpr Id TUTORIAL_70 = "Tutorial_70";      // darkness around the bridge of level 5
  static constexpr Id TUTORIAL_71 = "Tutorial_71";      // darkness around the forest of level 5
  static constexpr Id TUTORIAL_72 = "Tutorial_72";      // wood for the bridge
  static constexpr Id TUTORIAL_73 = "Tutorial_73";      // enough wood for the bridge
  static constexpr Id TUTORIAL_74 = "Tutorial_74";      // the second padlock
  static constexpr Id TUTORIAL_75 = "Tutorial_75";      // where tools are hidden
  static constexpr Id TUTORIAL_76 = "Tutorial_76";      // a tool was found
  static constexpr Id TUTORIAL_77 = "Tutorial_77";  // darkness around the bridge, with enough wood
  static constexpr Id TUTORIAL_78 = "Tutorial_78";  // a padlock with a puzzle
  static constexpr Id TUTORIAL_79 = "Tutorial_79";  // skipping a puzzle
  static constexpr Id TUTORIAL_80 = "Tutorial_80";  // darkness around the watermill of level 6
  static constexpr Id TUTORIAL_82 = "Tutorial_82";  // the gift in a level
  static constexpr Id TUTORIAL_83 = "Tutorial_83";  // the mill
  static constexpr Id TUTORIAL_84 = "Tutorial_84";  // what the mill pays
  static constexpr Id TUTORIAL_85 = "Tutorial_85";  // the mill's days
  static constexpr Id TUTORIAL_86 = "Tutorial_86";  // the mill's sliders
  static constexpr Id TUTORIAL_87 = "Tutorial_87";  // the mill's next time
  static constexpr Id TUTORIAL_88 = "Tutorial_88";  // surveys
  static constexpr Id TUTORIAL_89 = "Tutorial_89";  // surveys, once more
  static constexpr Id TUTORIAL_90 = "Tutorial_90";  // the freezer
  static constexpr Id TUTORIAL_91 = "Tutorial_91";  // the village's puzzle
  static constexpr Id TUTORIAL_92 = "Tutorial_92";  // the building game
  static constexpr Id TUTORIAL_93 = "Tutorial_93";  // munch match
  static constexpr Id TUTORIAL_19LEVEL_1 = "Tutorial_19level_1";
  static constexpr Id TUTORIAL_19LEVEL_2 = "Tutorial_19level_2";
  static constexpr Id TUTORIAL_19LEVEL_3 = "Tutorial_19level_3";
  static constexpr Id TUTORIAL_JUMP = "Tutorial_jump";
  static constexpr Id TUTORIAL_END_SIDE_QUESTS = "End_Side_Quests";
  static constexpr Id TUTORIAL_SLOTMACHINE_UNLOCK = "SM.Unlock";
  static constexpr Id TUTORIAL_FREE_FREEZER = "FreeFreezer";
  static constexpr Id TUTORIAL_VEZUVEDER_OPENED = "VezuvederOpened";
  static constexpr Id TUTORIAL_ROVIVARAZI_OPENED = "RovivAraziOpened";
  static constexpr Id TUTORIAL_SPARKLES = "Tutorial_sparkles";
  static constexpr Id TUTORIAL_LIMIT = "RivevaruPopup";

  // Not used
  static constexpr Id TUTORIAL_25 = "Tutorial_25", TUTORIAL_26 = "Tutorial_26",
                      TUTORIAL_29 = "Tutorial_29", TUTORIAL_30 = "Tutorial_30",
                      TUTORIAL_31 = "Tutorial_31", TUTORIAL_32 = "Tutorial_32",
                      TUTORIAL_43 = "Tutorial_43", TUTORIAL_56 = "Tutorial_56",
                      TUTORIAL_57 = "Tutorial_57";

  static constexpr Id SHIELD_PIECE = "Chip_5";  // no tip: the chip that pays for jumps
};
