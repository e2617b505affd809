#pragma once

#include "levelitems/popups/board_pop_up.h"
#include "levelitems/popups/obstacle_demand.h"

// Shows what a closed obstacle needs. Its button opens the puzzle, or reports a payment to the
// bag and the board; it takes nothing itself.
class ObstaclePopUpUIController : public BoardPopUp {
 public:
  void Created() override;
  void Hide() override;
  void ReInit() override;
  // Converts a pixel of the design, from its upper left corner, to a place from the middle.
  static Vec2 LocalToFixed(Vec2 pixel);

 private:
  void Open(const EventData& request);
  void ShowDemand();
  void ShowNeed(std::string_view name, std::string_view item, int amount, bool isMet);
  void ShowPrice(std::string_view name);
  void ShowKeeper();
  void ButtonOkOnClick();

  // ---- The first obstacles are lessons.
  void TeachOnOpening();
  void ShowTutorialsLevelFive();
  void TeachOnPayment() const;
  void ShowSparkles() const;

  EventData _request;  // as the board sent it
  ObstacleDemand _demand;
};
