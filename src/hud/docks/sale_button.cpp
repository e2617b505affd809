#include "hud/docks/sale_button.h"

#include <fmt/format.h>

#include "data/player_settings.h"
#include "engine/machine/platform.h"
#include "engine/ui/label.h"
#include "ui/base_ui_controller.h"
#include "ui/pieces/countdown_text.h"
#include "ui/pieces/pulse.h"

void SaleButton::Created() {
  _counterText = Find<Label>("Counter");
  _dropDownText = Find<Label>("Discount");
  _saleText = Find<Label>("Caption");
}

void SaleButton::Offer(std::optional<SaleOffer> sale) {
  _sale = std::move(sale);
  _hiding.Stop();
  SetActive(_sale.has_value());
  if (!_sale) return;
  _dropDownText->SetText(_sale->discount > 0 ? fmt::format("-{}%", _sale->discount) : "");
  const bool isMore24Hours = _sale->timed && _sale->TicksLeft(Player()) >= kTicksPerDay;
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
  if (!_sale) return;
  const std::int64_t left = _sale->TicksLeft(Player());
  if (left <= 0 && _sale->timed) return;  // it stays until the dock looks again
  _counterText->SetText(CountdownText(left));
  if (left > 0 || _hiding.IsRunning()) return;
  _hiding = After(UIConsts::HIDE_TWEEN_TIME, [this] { Offer({}); });
}

void SaleButton::Open() const {
  if (!_sale) return;
  if (!_sale->timed) return OpenWindow(UIConsts::FORM_ID::FLASH_SALE_WINDOW);
  OpenWindow(UIConsts::FORM_ID::TIMED_SALE_WINDOW, {{"item", *_sale->timed}});
}
