#include "hud/docks/sale_button.h"

#include <fmt/format.h>

#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/ui/label.h"
#include "shop/sales/sales.h"
#include "shop/store/vostrel_iap_manager.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/pulse.h"

void SaleButton::Created() {
  _counterText = Find<Label>("Counter");
  _dropDownText = Find<Label>("Discount");
  _saleText = Find<Label>("Caption");
}

void SaleButton::ChooseSale() {
  constexpr int TIMED_SALES_LEVEL_START = 7;
  const bool hasFlashSale = FlashSaleTicksLeft() > 0;
  const std::vector<TimedSaleItem> sales = CurrentTimedSales();
  _timedSale.reset();
  if (!hasFlashSale && !sales.empty() && Player().CurrentLevelNumber > TIMED_SALES_LEVEL_START) {
    _timedSale = sales.front();
    VostrelIAPManager::Instance()->InitializeNewProduct(ProductIdOf(*_timedSale));
  }
  SetActive(hasFlashSale || _timedSale);
  if (!IsActive()) return;

  const int discount = _timedSale ? DiscountOf(*_timedSale) : FlashSaleDiscount();
  _dropDownText->SetText(discount > 0 ? fmt::format("-{}%", discount) : "");
  const bool isMore24Hours = _timedSale && TimedSaleTicksLeft(*_timedSale) >= kTicksPerDay;
  _counterText->SetActive(!isMore24Hours);
  _saleText->SetActive(isMore24Hours);
  AddLoopedEffect();
}

void SaleButton::AddLoopedEffect() {
  if (std::exchange(_setLooped, true)) return;
  ColorTo(&_dropDownText->GetObject(), {1, 0.9f, 0.5f}, 2).PingPong(-1);
  StartPulse(&GetObject(), 1.1f, 1.5f);
}

void SaleButton::Step(float) {
  const std::int64_t left = _timedSale ? TimedSaleTicksLeft(*_timedSale) : FlashSaleTicksLeft();
  left > 0 ? _counterText->SetText(CountdownText(left)) : ChooseSale();
}

void SaleButton::Open() const {
  if (!IsActive()) return;
  if (!_timedSale) return OpenWindow(UIConsts::FORM_ID::FLASH_SALE_WINDOW);
  OpenWindow(UIConsts::FORM_ID::TIMED_SALE_WINDOW, {{"item", *_timedSale}});
}
