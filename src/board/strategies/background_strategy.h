#pragma once

#include <string>

#include "app/events/event.h"
#include "board/strategies/board_strategy.h"
#include "engine/scene/object.h"

struct UserData;

// The picture behind the board, which moves much less than the board does. A copy of it hides
// the board at the level's beginning, and while the revealed map is open.
class BackgroundStrategy : public IBoardStrategy {
 public:
  explicit BackgroundStrategy(Object& boardBackgroundObject) : _parent(&boardBackgroundObject) {}
  static std::string NameOfBackground(UserData& player);
  static void LoadAhead(UserData& player);  // the picture of the level that is opening

  void OnInit(MatchBoard& board) override;
  void OnUnInit() override;

 private:
  void ShowFader();
  void HideFader(float delay = 0);

  Ref<Object> _parent, _backgroundObject, _fieldFader;
  EventListener _events;
};
