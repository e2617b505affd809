#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/basics/ordered_map.h"

struct NotificationChannel {
  std::string id, name;  // the name is its description too
  int importance = 4;    // high; and no badge, light or vibration, and private on a locked screen
};

struct Notice {
  std::string channel, title, text;
  std::int64_t fireTime = 0;  // ticks of the local clock
  std::string smallIcon = "notify_icon_small", largeIcon = "notify_icon_big";

  void Fields(FieldVisitor& field);
};

// Notifies the player while they are away from the game.
class INotifications {
 public:
  enum class Status { Unavailable = -1, Unknown, Scheduled, Delivered };
  virtual ~INotifications() = default;

  virtual void AddChannel(const NotificationChannel& channel) = 0;
  virtual Status StatusOf(int id) const = 0;
  virtual void Put(int id, const Notice& notice) = 0;  // replaces a notice with that id
  virtual void Cancel(int id) = 0;
  virtual void Keep() {}  // after any number of changes
};

// Shows nothing, but keeps the plan in "notifications.json" in the player's folder.
class PlanFile : public INotifications {
 public:
  PlanFile();

  void AddChannel(const NotificationChannel&) override {}
  Status StatusOf(int id) const override;
  void Put(int id, const Notice& notice) override;
  void Cancel(int id) override { _isChanged |= _notices.Remove(id); }
  void Keep() override;

  void Fields(FieldVisitor& field) { field("notices", _notices); }

 private:
  OrderedMap<int, Notice> _notices;
  bool _isChanged = false;
};
