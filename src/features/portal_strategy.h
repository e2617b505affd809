#pragma once

#include "features/feature_strategy.h"

struct ObstacleUnlockingData;

// One end of a portal, in the area whose gems fill its slots.
struct PortalData {
  int Id = -1;              // of its obstacle
  int LinkedAreaIndex = 0;  // where it leads to
  int GemsAreaIndex = 0;
  int SlotsCount = 0, CollectedGems = 0;

  bool IsFull() const { return CollectedGems >= SlotsCount; }
};

// Portals join two areas that no path joins. Gems are among the chips of an area; a gem that
// reaches the lower edge flies into a slot of the portal there. The last one opens both ends.
// From then on, a tap on either takes the player to the other.
class PortalStrategy : public FeatureStrategy {
 public:
  void OnInit(MatchBoard& board) override;
  void Update(MatchBoard& board, float seconds) override;
  void OnSetValue(MatchBoard& board, BoardValueType type, int id, float value,
                  BoardPos at) override;

 private:
  void ReadPortals();
  void HideGems(const PortalData& portal);

  PortalData* GetPortalDataFromObstacle(int id);
  PortalData* GetPortalForCell(const Cell& cell);  // the one that its gem belongs to
  const PortalData* GetLinkedPortal(const PortalData& portal) const;
  const ObstacleUnlockingData& ObstacleOf(const PortalData& portal) const;
  bool IsOpen(const PortalData& portal) const;

  void CheckGems();
  void CollectPortalGem(Cell& cell);
  void ShowSlots(const PortalData& portal);
  void ShowWayOfGems();

  void UnlockPortal(const PortalData& portal, bool quiet);
  void UnlockArea(int area, const PortalData& end, bool quiet);
  void Press();
  void FlyUsingPortal(const PortalData& portal);

  MatchBoard* _board = nullptr;
  std::vector<PortalData> _portals;
  float _gemsEffectTimer = 0, _gemsEffectTime = GEMS_EFFECT_DELAY_MAX;

  static constexpr int GEMS_EFFECT_DELAY_MIN = 7, GEMS_EFFECT_DELAY_MAX = 12;  // seconds
};
