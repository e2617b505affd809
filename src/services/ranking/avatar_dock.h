#pragma once

#include <vector>

#include "app/events/event.h"
#include "engine/files/resources.h"
#include "engine/scene/component.h"
#include "services/ranking/ranking.h"

// Shows the next rival to beat beside the board, or the player once they have passed all of
// them. A touch opens the ranking.
class AvatarDock : public Component {
 public:
  void Fields(FieldVisitor& field) override { field("Avatars", _avatars); }
  void Created() override;
  void Started() override { TryInit(); }

 private:
  void TryInit();
  void UpdateAvatar();
  void Show(int avatarId, const std::string& name, const std::string& score);
  void AvatarButtonOnClick() const;

  std::vector<SpriteRef> _avatars;
  Ranking _ranking;
  int _currentAvatarOwner = -1;
  bool _caveLevel = false;  // such levels have no score
  EventListener _events;
};
