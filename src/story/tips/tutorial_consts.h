#pragma once

// The ids of the tips. Each is also the key of its text, and its entry in the player's list of
// seen tips. Some have no tip: they only record something in that list.
struct TutorialConsts {
  using Id = const char*;

  static constexpr Id
      TUTORIAL_1 = "Tutorial_1",
      TUTORIAL_2 = "Tutorial_2", TUTORIAL_3 = "Tutorial_3", TUTORIAL_4 = "Tutorial_4",
      TUTORIAL_5 = "Tutorial_5", TUTORIAL_6 = "Tutorial_6", TUTORIAL_7_1 = "Tutorial_7_1",
      TUTORIAL_7_2 = "Tutorial_7_2", TUTORIAL_7_3 = "Tutorial_7_3", TUTORIAL_7_4 = "Tutorial_7_4",
      TUTORIAL_8 = "Tutorial_8", TUTORIAL_9 = "Tutorial_9", TUTORIAL_10 = "Tutorial_10",
      TUTORIAL_11 = "Tutorial_11", TUTORIAL_12 = "Tutorial_12", TUTORIAL_13 = "Tutorial_13",
      TUTORIAL_14 = "Tutorial_14", TUTORIAL_15 = "Tutorial_15", TUTORIAL_16 = "Tutorial_16",
      TUTORIAL_17 = "Tutorial_17", TUTORIAL_18 = "Tutorial_18", TUTORIAL_19 = "Tutorial_19",
      TUTORIAL_20 = "Tutorial_20", TUTORIAL_21 = "Tutorial_21", TUTORIAL_22 = "Tutorial_22",
      TUTORIAL_23 = "Tutorial_23", TUTORIAL_24 = "Tutorial_24", TUTORIAL_25 = "Tutorial_25",
      TUTORIAL_26 = "Tutorial_26", TUTORIAL_27 = "Tutorial_27", TUTORIAL_28 = "Tutorial_28",
      TUTORIAL_29 = "Tutorial_29", TUTORIAL_30 = "Tutorial_30", TUTORIAL_31 = "Tutorial_31",
      TUTORIAL_32 = "Tutorial_32", TUTORIAL_33 = "Tutorial_33", TUTORIAL_33_1 = "Tutorial_33_1",
      TUTORIAL_34 = "Tutorial_34", TUTORIAL_35 = "Tutorial_35", TUTORIAL_36 = "Tutorial_36",
      TUTORIAL_37 = "Tutorial_37", TUTORIAL_38 = "Tutorial_38", TUTORIAL_39 = "Tutorial_39",
      TUTORIAL_40 = "Tutorial_40", TUTORIAL_41 = "Tutorial_41", TUTORIAL_42 = "Tutorial_42",
      TUTORIAL_42_1 = "Tutorial_42_1", TUTORIAL_43 = "Tutorial_43", TUTORIAL_43_1 = "Tutorial_43_1",
      TUTORIAL_44 = "Tutorial_44", TUTORIAL_45 = "Tutorial_45", TUTORIAL_46 = "Tutorial_46",
      TUTORIAL_47 = "Tutorial_47", TUTORIAL_48 = "Tutorial_48", TUTORIAL_49 = "Tutorial_49",
      TUTORIAL_50 = "Tutorial_50", TUTORIAL_51 = "Tutorial_51", TUTORIAL_52 = "Tutorial_52",
      TUTORIAL_53 = "Tutorial_53", TUTORIAL_54 = "Tutorial_54", TUTORIAL_55 = "Tutorial_55",
      TUTORIAL_56 = "Tutorial_56", TUTORIAL_57 = "Tutorial_57", TUTORIAL_58 = "Tutorial_58",
      TUTORIAL_59 = "Tutorial_59", TUTORIAL_60 = "Tutorial_60", TUTORIAL_61 = "Tutorial_61",
      TUTORIAL_62 = "Tutorial_62", TUTORIAL_63 = "Tutorial_63", TUTORIAL_64 = "Tutorial_64",
      TUTORIAL_65 = "Tutorial_65", TUTORIAL_66 = "Tutorial_66", TUTORIAL_67 = "Tutorial_67",
      TUTORIAL_68 = "Tutorial_68", TUTORIAL_69 = "Tutorial_69", TUTORIAL_70 = "Tutorial_70",
      TUTORIAL_71 = "Tutorial_71", TUTORIAL_72 = "Tutorial_72", TUTORIAL_73 = "Tutorial_73",
      TUTORIAL_74 = "Tutorial_74", TUTORIAL_75 = "Tutorial_75", TUTORIAL_76 = "Tutorial_76",
      TUTORIAL_77 = "Tutorial_77", TUTORIAL_78 = "Tutorial_78", TUTORIAL_79 = "Tutorial_79",
      TUTORIAL_80 = "Tutorial_80", TUTORIAL_82 = "Tutorial_82", TUTORIAL_83 = "Tutorial_83",
      TUTORIAL_84 = "Tutorial_84", TUTORIAL_85 = "Tutorial_85", TUTORIAL_86 = "Tutorial_86",
      TUTORIAL_87 = "Tutorial_87", TUTORIAL_88 = "Tutorial_88", TUTORIAL_89 = "Tutorial_89",
      TUTORIAL_90 = "Tutorial_90", TUTORIAL_91 = "Tutorial_91", TUTORIAL_92 = "Tutorial_92",
      TUTORIAL_93 = "Tutorial_93";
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

  static constexpr Id SHIELD_PIECE = "Chip_5";  // no tip: the chip that pays for jumps
};
