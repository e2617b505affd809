#pragma once

#include <string>
#include <string_view>

#include "ui/base_ui_controller.h"

struct MapPointData;

// Base of the windows that offer a level before it is played. A request names the "level" and
// its "type". If the player was asked whether to give up a saved level for it, another request
// brings the answer: "play" or "justopen".
class OfferWindowBase : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;

 protected:
  // `kind` tells the confirm window which window asks.
  explicit OfferWindowBase(std::string_view kind) : _kind(kind) {}

  virtual void ShowLevel(const EventData& request) = 0;
  virtual void PlayLevel() = 0;
  virtual void HandleShowResult() { PlayLevel(); }  // after an advert

  const MapPointData* Record() const;  // the player's, of this level; may be null
  void ShowBadge(bool isEarned);

  int _level = -1;
  bool _isChallenge = false;

 private:
  void ShowPlayButton();
  void PlayWindowPlayButtonOnClick();
  void TryPlayLevel();

  std::string_view _kind;
};
