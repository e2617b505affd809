#include "board/view/match_board_shaker.h"

#include "engine/basics/random.h"
#include "engine/scene/object.h"

void MatchBoardShaker::ShakeBoard(float strength, float seconds) {
  _shake.Cancel();
  _shake = ChangeValue(&GetObject(), 0, 1, seconds, [this, strength](float) {
    Random& random = GameRandom();
    GetObject().SetPosition({random.Range(-strength, strength), random.Range(-strength, strength)});
  });
  _shake.Then([this] { GetObject().SetPosition({}); });
}
