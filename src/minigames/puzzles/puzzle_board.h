#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/files/resources.h"
#include "minigames/minigame_base.h"

namespace minigames {

// Base of the puzzles. It follows the finger while the puzzle can be played, and passes on its
// position in units of the child "Field", which holds the pieces.
class PuzzleBoard : public MinigameBase {
 public:
  void Created() override;
  void Fields(FieldVisitor& field) override;
  void Step(float seconds) override;
  void PointerDown(const PointerEvent& event) override;
  void PointerUp(const PointerEvent& event) override;
  void Disabled() override { _finger = Finger::Away; }

  void RestartMinigame() final;
  void SkipMinigame() final;

  Object& Field() const { return *_field; }
  int LevelNumber() const { return _levelNumber; }

 protected:
  virtual bool LoadLevel(int level) = 0;
  virtual void Build() = 0;  // shows that level's start, and clears the previous game
  virtual void ShowSolution() {}

  virtual void Press(Vec2 /*at*/) {}
  virtual void Move(Vec2 /*at*/) {}  // in every frame of a press, and before its release
  virtual void Release(Vec2 /*at*/) {}
  bool IsDragging() const { return _finger == Finger::Dragging; }  // or it is still a tap
  Vec2 _pressedAt;
  Vec2 PointerPlace() const;
  // The nearest of `count` pieces that a touch reaches.
  static std::optional<std::size_t> Nearest(Vec2 at, std::size_t count, float reach,
                                            const std::function<Vec2(std::size_t)>& placeOf);

  SpriteRef Picture(std::string_view name) const;  // from the puzzle's own folder
  Object* MakePiece(std::string_view name, Object& parent, Vec2 position = {}) const;
  static void Clear(Object& parent);
  // `pool` names a part with an ObjectsPool, which keeps pieces of one kind for reuse.
  Object* Take(std::string_view pool, Vec2 position = {}) const;
  void FreeAll(std::string_view pool) const;
  static void LayBetween(Object& bar, Vec2 from, Vec2 to);
  void FitField(Vec2 size, Vec2 room, float largestScale);

  // Effects at a point of the field: for a success, and for a touch that does nothing.
  void Sparkle(Vec2 at);
  void Ripple(Vec2 at);

 private:
  enum class Finger { Away, Down, Dragging };

  bool ReloadFromData(int level) final;
  void Rebuild();
  void Follow(Vec2 at);
  void PlayEffect(std::string_view name, Vec2 at);

  std::string _art, _pieces;  // a folder of pictures, and a file of templates
  Ref<Object> _field;
  int _levelNumber = 0;
  Finger _finger = Finger::Away;
};

}  // namespace minigames
