#pragma once

#include <string>
#include <string_view>

#include "app/events/event.h"
#include "engine/scene/component.h"

// Names what the player digs up, and announces a level's good news. The board shows how a find
// rises, and the docks how it is collected.
class FindsDisplay : public Component {
 public:
  void Created() override;

  void ShowNotificationText(std::string_view key);

 private:
  void OnItemCollectedShowAnimaion(const EventData& data);

  Ref<Object> _instaTutor22;  // a charge that waits until its tip is closed
  EventListener _events;
};

std::string CaptionOfFind(const std::string& item, int count);

// An item in its glow with a caption, which rises for two seconds. Its picture is "_iconTreasure".
Object* ShowFloatingIcon(Object* parent, Vec2 position, const std::string& item, int count);
inline constexpr float kFloatingTime = 2;
