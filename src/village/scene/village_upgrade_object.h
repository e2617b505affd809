#pragma once

#include <functional>
#include <vector>

#include "app/qaction.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

class SpriteRenderer;

// One building of the village. Its children are groups of pictures: the ruin ("Default"), the
// whole building ("Upgrade"), and its moving parts once it is built ("Life"). "Particles" holds
// the points to which the sparks of a purchase fly.
class VillageUpgradeObject : public Component {
 public:
  enum class Look { Ruined, Highlighted, Built };

  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Type", Type); }

  void Init(int state);  // a building's progress, or 1 for a preview. What is built stays built.
  // The steps of a purchase: sparks fly to it, hammers raise a cloud of dust, and it rises.
  void SpawnUnlockParticles(Vec2 start, const std::function<Vec2(Vec2 world)>& onCanvas);
  void StartWorks();
  void Rise();
  Look GetLook() const { return _look; }
  std::vector<SpriteRenderer*> BuiltPictures() const;  // none while it is a ruin
  Rect Extent() const;                                 // around its parts' centres, in world units

  UpgradeName Type = UpgradeName::None;

 private:
  void ShowGroup(std::string_view group, bool shown);
  void StartHighlight();
  void StopHighlight();
  void MakeAtParts(std::string_view effect);

  Look _look = Look::Ruined;
  std::vector<Ref<Object>> _particles;  // borrowed from the village's pool
  QActionWorker _worker;
};
