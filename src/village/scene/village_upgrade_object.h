#pragma once

#include <vector>

#include "app/events/event.h"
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

  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override { field("Type", Type); }

  void Init(int state);  // a building's progress, or 1 for a preview. What is built stays built.
  void Rise();           // built, before the player's eyes
  Look GetLook() const { return _look; }
  std::vector<SpriteRenderer*> BuiltPictures() const;  // none while it is a ruin

  UpgradeName Type = UpgradeName::None;

 private:
  void ShowGroup(std::string_view group, bool shown);
  void StartHighlight();
  void StopHighlight();
  void SpawnUnlockParticles(Vec2 start);

  Look _look = Look::Ruined;
  std::vector<Ref<Object>> _particles;  // borrowed from the village's pool
  QActionWorker _worker;
  EventListener _events;
};
