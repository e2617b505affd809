#include "shop/shelf/shop_origin.h"

#include <algorithm>

#include "app/match_prefabs_cache.h"
#include "data/game_data.h"
#include "data/player_settings.h"
#include "engine/scene/scene_tree.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/canvas_places.h"

using FORM_ID = UIConsts::FORM_ID;

namespace {

void OfferBootsAgain() {
  const int price = Catalogue().XMLPowerUpData.Get(PowerUpType::Boots).GemsCosts;
  if (Player().Gem < price) return;
  OpenWindow(FORM_ID::POWERUP_BUY, {{"powerup", PowerUpType::Boots}, {"fromScreen", "resurrect"}});
}

// The arcade owns this offer, and handles what follows.
void OfferExtraGame(std::string_view message) {
  if (Scenes().Find("/UICanvas/SlotRewardedAd")) return;  // it is still open under the shop
  if (const Object* offer = MatchPrefabsCache::GetPrefab("SlotRewardedAd")) {
    Scenes().Copy(*offer, UICanvas())->Send(message);
  }
}

// What to do for a "fromScreen": reopen a window, or call a function.
struct Route {
  std::string_view fromScreen;
  FORM_ID form = FORM_ID::NONE;
  std::string_view flag = {};
  void (*follow)() = nullptr;
};
constexpr Route kRoutes[] = {
    {"slotmachine", FORM_ID::SLOT_MACHINE, "fromShop"},
    {"outoftime", FORM_ID::OUT_OF_TIME_WINDOW, "fromShop"},
    {"poweruprefill", FORM_ID::POWER_UP_REFILL_WINDOW, "shop"},
    {"buyFreezerWindow", FORM_ID::BUY_FREEZER_WINDOW},
    {.fromScreen = "resurrect",
     .follow = [] { GameClock().After(UIConsts::SHOW_TWEEN_TIME, OfferBootsAgain); }},
    {.fromScreen = "vezuveder", .follow = [] { OfferExtraGame("OfferVezuveder"); }},
    {.fromScreen = "rovivarazi", .follow = [] { OfferExtraGame("OfferRovivArazi"); }},
};

const Route* RouteFrom(std::string_view screen) {
  const Route* route = std::ranges::find(kRoutes, screen, &Route::fromScreen);
  return route == std::end(kRoutes) ? nullptr : route;
}

}  // namespace

ShopOrigin::ShopOrigin(const EventData& request)
    : fromScreen(request.Get<std::string>("fromScreen")),
      powerUp(request.Get("powerup", PowerUpType::None)),
      isResurrectPatch(request.Has("resurrect_patch")),
      isOverview(request.Has("eyeball")) {}

std::vector<ShopOrigin::Window> ShopOrigin::WindowsToReopen() const {
  std::vector<Window> windows;
  if (isOverview) windows.push_back({FORM_ID::EYEBALL_MAP_WINDOW});
  const Route* route = RouteFrom(fromScreen);
  if (route && route->form != FORM_ID::NONE) {
    windows.push_back({route->form});
    if (!route->flag.empty()) windows.back().request.Set(route->flag, true);
  } else if (!route && powerUp != PowerUpType::None) {
    windows.push_back({FORM_ID::POWERUP_BUY, {{"powerup", powerUp}}});
    if (isResurrectPatch) windows.back().request.Set("one_boots", true);
  }
  return windows;
}

void ShopOrigin::Return() const {
  for (const Window& window : WindowsToReopen()) OpenWindow(window.form, window.request);
  if (const Route* route = RouteFrom(fromScreen); route && route->follow) route->follow();
}
