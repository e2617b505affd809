#pragma once

#include <string>

#include "app/events/event.h"
#include "app/loading/loading_cards.h"
#include "engine/scene/component.h"

class Image;
class Label;

// Covers a scene change with a card to look at. Each store's build has its own class, which decides
// when it appears and closes.
class LoadingOverlay : public Component {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;
  bool IsShown() const;
  bool IsFading() const;  // the scene below it is visible

 protected:
  using CardRule = LoadingFonStruct (*)(const LoadingFonData&, const LoadingMoment&, Random&);
  LoadingOverlay(std::string cards, CardRule rule) : _cards(std::move(cards)), _rule(rule) {}

  static constexpr float kReadingTime = 3;
  void Show();  // ends routines left over from the last time
  void Hide();
  void ChooseCard(UIConsts::SCENE_ID origin, UIConsts::SCENE_ID destination);
  void ShowCard(const LoadingFonStruct& card);

  EventListener _events;

 private:
  void ShowPreview(int card);

  std::string _cards;
  CardRule _rule;
  Ref<Object> _screen, _card;  // everything; and the card on its background
  Ref<Image> _contentImage, _logo;
  Ref<Label> _contentText;
  Ref<Object> _skipButton;
  SpriteRef _halloweenLogo;
};
