#pragma once

#include "data/player_services.h"
#include "engine/files/named_fields.h"
#include "engine/files/resources.h"
#include "engine/ui/image.h"

// The sign of the service through which the player is signed in.
class LogOutIconScript : public Component {
 public:
  void Fields(FieldVisitor& field) override {
    FIELDS(_appleSprite, _googleSprite, _facebookSprite);
  }
  void ChangeIcon(Provider provider) {
    SetActive(provider != Provider::None);
    Image* image = Get<Image>();
    if (!image || provider == Provider::None) return;
    image->SetSprite(provider == Provider::Apple    ? _appleSprite
                     : provider == Provider::Google ? _googleSprite
                                                    : _facebookSprite);
  }

 private:
  SpriteRef _appleSprite, _googleSprite, _facebookSprite;
};
