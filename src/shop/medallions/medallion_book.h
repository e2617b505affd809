#pragma once

#include <string>
#include <vector>

#include "engine/basics/random.h"
#include "engine/files/resources.h"
#include "shop/rewards/reward.h"

struct UserData;

struct MedallionsData {
  struct Medallion {
    std::string medallionID;
    SpriteRef medallionImage;

    void Fields(FieldVisitor& field);
  };
  std::string MeddalionSetName;
  std::vector<Medallion> mediallionsSet;  // in the order in which they are won

  void Fields(FieldVisitor& field);
};

// A player's medallions: one for each completed week of daily rewards. A full set pays a gift,
// and another set begins with the next week. The progress is kept in the player's record.
class MedallionBook {
 public:
  static constexpr std::string_view kSetIsComplete = "new_set";  // instead of the next one's id

  explicit MedallionBook(UserData& player);  // with the game's sets
  // A player who has no set yet is given one.
  MedallionBook(UserData& player, std::vector<MedallionsData> sets);

  const MedallionsData* CurrentSet() const;  // null if the saved set is unknown
  bool IsWon(std::size_t index) const;
  std::size_t WonCount() const;
  bool IsComplete() const;

  void UnlockMedallion();
  void CheckCurrentMedallionsSet();  // replaces a complete set
  Rewards PayGift();                 // once for a complete set; doesn't update the counters

 private:
  void BeginAnotherSet();

  UserData& _player;
  std::vector<MedallionsData> _sets;
};
