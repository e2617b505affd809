#pragma once

#include <memory>

#include "app/events/event.h"
#include "app/loading/loading_cards.h"
#include "engine/component.h"

class Image;
class Label;
struct SceneLoad;

// Covers the screen while a scene loads, and shows a card to look at. The new scene has to wait
// until the player had time to read it.
class LoaderSplash : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;

 private:
  void OnSceneLoad(std::shared_ptr<SceneLoad> load);
  void Show();
  Routine StayWhileLoading(std::shared_ptr<SceneLoad> load);
  void ShowCard(const LoadingFonStruct& card);
  void ShowPreview(int card);

  std::string _cards = "Data/LoadingFonData";
  Ref<Object> _screen;  // all that is seen
  Ref<Image> _contentImage, _logo;
  Ref<Label> _contentText;
  Ref<Object> _skipButton;
  SpriteRef _halloweenLogo;

  bool _inTransition = false;  // the board says itself when it is ready to be seen
  float _shownFor = 0;
  EventListener _events;
};
