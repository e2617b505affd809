#pragma once

#include <vector>

#include "engine/scene/component.h"

// Flies in the stars that a level has won, one after the other.
class StarsController : public Component {
 public:
  void Created() override;
  void PlayStars(int count);

 private:
  void PlayStar(std::size_t index);
  void CreateEffect(std::size_t index);

  std::vector<Ref<Object>> _stars;
};
