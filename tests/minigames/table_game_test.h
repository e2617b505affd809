#pragma once

#include "engine/machine/input.h"
#include "engine/ui/canvas.h"
#include "tests/village/village_fixture.h"

// An arcade board in its window, touched at points of its field.
template <class BoardType>
class TableGameTest : public VillageTest {
 protected:
  static BoardType& Board() { return *Scenes().FindComponent<BoardType>(); }
  static const auto& Rules() { return Board().Rules(); }
  static bool IsOpen() { return Flow().IsWindowOpened(FORM_ID::MINIGAME); }

  void LetItOpen() {
    Advance(1.2f);
    ASSERT_TRUE(IsOpen());
  }
  void OpenFromDebugList(const std::string& name) {
    EnterScene(SCENE_ID::DEBUG_LEVELLIST);
    Tap("Debug_" + name);
    LetItOpen();
  }

  void Drag(Vec2 from, Vec2 to, float seconds = kFrame) {
    Feed(Touch::Phase::Began, from, kFrame);
    Feed(Touch::Phase::Held, to, seconds);
    Feed(Touch::Phase::Ended, to, kFrame);
  }
  void TapAt(Vec2 at) { Drag(at, at); }

 private:
  void Feed(Touch::Phase phase, Vec2 at, float seconds) {
    GameInput().FeedTouch(0, phase, ObjectToScreen(at, Board().Field()));
    Advance(seconds);
  }
};
