#pragma once

#include <functional>

class Random;

// Decides when a level offers a gift for an advert: first after some moves, then by the time
// played.
class AdOfferSchedule {
 public:
  static constexpr float kWait = 420, kCheckPause = 30;  // seconds

  AdOfferSchedule() = default;  // never offers anything
  AdOfferSchedule(int level, bool isResumed, Random& random);

  void Run(float seconds, const std::function<bool()>& canShowAdvert);
  void OnMove(int movesUsed);
  void OnAnswered();  // watched or declined
  bool IsOffered() const { return _phase == Phase::Offered; }

 private:
  enum class Phase { Over, CountsMoves, CountsTime, Offered };

  Phase _phase = Phase::Over;
  int _movesCount = 0;
  float _timer = 0, _checkAdTimer = 0;
  bool _noConnection = false;
};
