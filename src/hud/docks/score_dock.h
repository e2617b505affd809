#pragma once

#include <array>

#include "app/events/event.h"
#include "engine/scene/component.h"

class CountingLabel;
class Image;
struct ScoresData;

// The level's score and the bar that fills toward its three stars. It keeps the score: the board
// only reports gains.
class ScoreDock : public Component {
 public:
  void Created() override;

  void ActivateTriggers() { SetTriggers(true); }  // the tooltips of the stars
  void DeactivateTriggers() { SetTriggers(false); }

 private:
  void Init();
  void OnCaveLevel();
  void OnAddScorePoints(const EventData& data);
  void ShowPoints(const EventData& data);
  void UpdateStars(int points);
  void Celebrate(Object& star);
  void SetTriggers(bool on);

  Ref<Object> _hud;  // the dock itself moves to the window of a win
  Ref<CountingLabel> _pointsText;
  Ref<Image> _fill;
  Ref<Object> _line;
  std::array<Ref<Object>, 3> _stars;
  bool _celebrates = false;  // false while the stars of a saved level appear
  EventListener _events;
};

// The fraction of a star's bar (star 0 to 2) that `points` fill, 0 to 1.
float StarFill(const ScoresData& scores, int star, int points);
void AddPoints(ScoresData& scores, int points);  // also updates the stars
