#include "levelitems/popups/obstacle_demand.h"

#include <algorithm>
#include <array>

#include "board/match_board_data.h"
#include "data/game_data.h"
#include "data/user_data.h"
#include "engine/basics/lists.h"

namespace {

// In the order of ResourceType
constexpr std::array<std::string_view, 3> kPriceKeys = {"goldCount", "woodCount", "stoneCount"};

}  // namespace

ObstacleDemand ObstacleDemand::Read(const EventData& request, const UserData& player) {
  ObstacleDemand demand;
  demand.id = request.Get<int>("obstacleId");
  demand.type = request.Get<std::string>("type");
  demand.required = request.Get<std::string>("required");
  if (const auto& level = player.MatchBoardData()) {
    if (const auto* obstacle = level->ObstaclesData.Find(demand.id)) {
      demand.item = obstacle->Item;
      demand.needsTool = obstacle->NeedsTool();
    }
  }
  demand.hasItem =
      Contains(player.ObstacleItems, GameData::GetInventoryItemFromString(demand.item));
  for (std::size_t i = 0; i < kPriceKeys.size(); ++i) {
    if (!request.Has(kPriceKeys[i])) continue;
    demand.resource = static_cast<ResourceType>(i);
    demand.amount = request.Get<int>(kPriceKeys[i]);
    const int owned = static_cast<int>(
        player.Resources.Get(demand.resource) +
        player.SavedActiveLevelData.BoardData.CollectedResources.Get(demand.resource));
    // An obstacle that a tool or a puzzle opens takes no more of a resource than there is.
    if (!demand.NeedsPrice()) demand.amount = std::min(demand.amount, owned);
    demand.hasAmount = demand.amount <= owned;
  }
  return demand;
}

bool ObstacleDemand::IsFerry() const {
  return type == "river" && required.starts_with("resource");
}

bool ObstacleDemand::CanBeMet() const {
  return !LacksTool() && (hasAmount || !NeedsPrice());
}

std::string ObstacleDemand::PriceItem() const {
  return std::string(NameOf(resource));
}

std::string_view ObstacleDemand::ButtonKey() const {
  if (IsPuzzle()) return type == "watermill" ? "ObstaclePopupFixButton" : "ObstaclePopupSolve";
  if (IsFerry()) return "ObstaclePopupPayButton";
  const bool isBuilt = type.ends_with("bridge") || type == "waterfall" ||
                       (type == "river" && required.starts_with("item+"));
  return isBuilt ? "ObstaclePopupBuildButton" : "ObstaclePopupUseButton";
}

// With a price key the bag would not fly the tool out, so a price besides a tool is "riverwood".
EventData ObstacleDemand::Payment() const {
  EventData payment{{"itemName", NeedsPriceAlone() ? PriceItem() : item}, {"obstacleId", id}};
  if (hasAmount) {
    payment.Set(NeedsPriceAlone() ? kPriceKeys[static_cast<std::size_t>(resource)] : "riverwood",
                amount);
  }
  return payment;
}
