#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>

#include "app/events/event.h"
#include "data/board_records.h"
#include "engine/scene/component.h"
#include "engine/time/tween.h"

class MapPicture;

// The small map in the corner. It follows the camera, grows under the pointer, and a press on it
// opens the overview.
class SuperMap : public Component {
 public:
  void Created() override;
  void LateStep(float) override;
  void Destroyed() override { ReleaseJumpCursor(); }
  void PointerEnter(const PointerEvent&) override;
  void PointerExit(const PointerEvent&) override { Rest(); }
  void PointerDown(const PointerEvent&) override;

  bool IsOpenedArea(int id) const { return _openedAreas.contains(id); }

  // Puts a copy of `icon` on the map, `offset` from the cell, until it is detached.
  void AttachIconToBoard(const std::string& id, const Object& icon, BoardPos pos, Vec2 offset);
  void DetachIconFromBoard(const std::string& id);
  void ClearIcons();

 private:
  struct Cursor {
    bool isCustom;
    std::string name;
  };

  bool Responds() const;
  void GrowTo(float scale);
  void Rest();
  void ReleaseJumpCursor();

  Ref<MapPicture> _picture;
  std::set<int> _openedAreas{0};
  std::map<std::string, Ref<Object>> _icons;
  std::optional<Cursor> _playersCursor;  // while the magnifier replaces it
  Tween _growing;
  EventListener _events;
};
