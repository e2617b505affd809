#pragma once

#include <optional>

#include "data/game_data.h"
#include "engine/scene/component.h"

class Label;

// The village's button for a sale, with its discount and the time that is left.
class SaleButton : public Component {
 public:
  void Created() override;
  void Step(float) override;

  void ChooseSale();  // a flash sale comes before a timed one; without any the button hides
  void Open() const;  // the sale's window

 private:
  void AddLoopedEffect();

  std::optional<TimedSaleItem> _timedSale;  // none: the flash sale
  Ref<Label> _counterText, _dropDownText, _saleText;
  bool _setLooped = false;
};
