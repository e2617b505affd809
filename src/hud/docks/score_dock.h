#pragma once

#include <array>

#include "app/events/event.h"
#include "engine/scene/component.h"

class CountingLabel;
class Image;
struct ScoresData;

// The level's score and the bar that fills toward its three stars. It keeps the score: the board
// only tells what was gained.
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

  Ref<CountingLabel> _pointsText;
  Ref<Image> _fill;
  Ref<Object> _line;
  std::array<Ref<Object>, 3> _stars;
  bool _celebrates = false;  // not the stars that a saved level brings with it
  EventListener _events;
};

// How far the bar of a star (0 to 2) is filled by so many points, 0 to 1.
float StarFill(const ScoresData& scores, int star, int points);
void AddPoints(ScoresData& scores, int points);  // and counts the stars
