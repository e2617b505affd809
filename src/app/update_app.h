#pragma once

#include "app/flow/top_card.h"

// The card that offers a newer version.
class UpdateApp : public TopCard {
 public:
  void Created() override;
  static void GoToUpdatePage();
  static void ClickClose();

 private:
  void GoBack() override { ClickClose(); }
};
