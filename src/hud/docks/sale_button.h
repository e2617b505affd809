#pragma once

#include <optional>

#include "engine/scene/component.h"
#include "hud/docks/sale_offer.h"

class Label;

// The village's button for a sale, with its discount and the time that is left.
class SaleButton : public Component {
 public:
  void Created() override;
  void Step(float) override;

  void Offer(std::optional<SaleOffer> sale);  // none hides the button
  void Open() const;                          // the sale's window

 private:
  void AddLoopedEffect();

  std::optional<SaleOffer> _sale;
  Ref<Label> _counterText, _dropDownText, _saleText;
  bool _setLooped = false;
  DelayedCall _hiding;
};
