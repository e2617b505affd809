#pragma once

#include <functional>
#include <vector>

#include "app/qaction.h"
#include "data/game_enums.h"
#include "engine/scene/component.h"

class SpriteRenderer;

// One building of the village. Its children are groups of pictures: the ruin ("Default"), the whole
// building ("Upgrade"), and what moves on it once it stands ("Life"). "Particles" holds the points
// to which the sparks of a purchase fly.
class VillageUpgradeObject : public Component {
 public:
  enum class Look { Ruined, Highlighted, Built };

  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Type", Type); }

  void Init(int state);  // a building's progress, or 1 for a preview. What is built stays built.
  // A purchase: sparks fly to it, there is hammering in a cloud of dust, and it stands.
  void SpawnUnlockParticles(Vec2 start, const std::function<Vec2(Vec2 world)>& onCanvas);
  void StartWorks();
  void Rise();
  Look GetLook() const { return _look; }
  std::vector<SpriteRenderer*> BuiltPictures() const;  // none while it is a ruin
  Rect Extent() const;                                 // of its parts' middles, in the world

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
