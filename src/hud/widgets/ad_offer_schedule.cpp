/*
 * Steps through the phases of an offer, from counting moves or time to Offered. An answer starts a
 * new wait of 420 seconds, while a missing advert ends a standing offer.
 */
#include "hud/widgets/ad_offer_schedule.h"

#include "engine/basics/random.h"

AdOfferSchedule::AdOfferSchedule(int level, bool isResumed, Random& random) {
  constexpr int kFirstLevel = 7;
  if (level < kFirstLevel) return;
  _phase = isResumed ? Phase::CountsTime : Phase::CountsMoves;
  _movesCount = random.Range(20, 31);
}

void AdOfferSchedule::Run(float seconds, const std::function<bool()>& canShowAdvert) {
  _checkAdTimer += seconds;
  if (_checkAdTimer > kCheckPause) {
    _checkAdTimer = 0;
    _noConnection = !canShowAdvert();
    if (_noConnection && IsOffered()) _phase = Phase::Over;
  }
  // Time during which no advert was ready doesn't count towards kWait.
  if (_phase != Phase::CountsTime || _noConnection) return;
  _timer += seconds;
  if (_timer > kWait) _phase = Phase::Offered;
}

void AdOfferSchedule::OnMove(int movesUsed) {
  if (_phase != Phase::CountsMoves || movesUsed != _movesCount) return;
  _phase = _noConnection ? Phase::Over : Phase::Offered;
}

void AdOfferSchedule::OnAnswered() {
  _phase = Phase::CountsTime;
  _timer = 0;
}
