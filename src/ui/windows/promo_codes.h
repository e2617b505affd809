#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/localization/lower_case.h"
#include "engine/files/fields.h"

struct GameData;
struct UserData;

// Codes that the game's makers type into the promo field: "Data/ServiceCodes". Without that file
// there are none.
struct ServiceCode {
  enum class Action {
    None,
    UploadSave,
    DownloadSave,  // the save's name follows the code
    CloudRollback,
    RestoreBackupVersion,
    RestoreBackup,
    MillStreak,
    LevelJump,
  };

  Action action = Action::None;
  std::string code;     // in small letters
  bool isWhole = true;  // false: more may follow

  void Fields(FieldVisitor& field);
};
std::span<const EnumName> NamesOf(ServiceCode::Action);

struct ServiceCodes {
  std::vector<ServiceCode> codes;  // the first match counts
  // Where saves are sent to, and fetched from by name. "": nowhere.
  std::string saveUploadAddress, saveFilesAddress;

  void Fields(FieldVisitor& field);
  ServiceCode::Action Match(std::string_view typed) const;
};

// The address of a save that somebody has uploaded; "" for a name that no save can have.
std::string AddressOfSave(const ServiceCodes& codes, std::string_view typed);

// Service codes that change the player. Both work once; false when they did nothing.
bool MaximizeMillStreak(UserData& player);
bool JumpToLevel(UserData& player);

// Redeems a code from the list of remote codes. Returns the key of the text to show.
std::string_view RedeemPromoCode(std::string_view typed, const GameData& catalogue,
                                 UserData& player);
