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

  void ChooseSale();  // prefers a flash sale to a timed one; hides the button if there is none
  void Open() const;  // the sale's window

 private:
  void AddLoopedEffect();

  std::optional<TimedSaleItem> _timedSale;  // empty for a flash sale
  Ref<Label> _counterText, _dropDownText, _saleText;
  bool _setLooped = false;
};
