#pragma once

#include "hud/overview/map_chart.h"
#include "ui/base_ui_controller.h"

class MapPicture;

// A window that shows the whole level. It fades in and out, and pauses the level.
class MapWindow : public BaseUIController {
 public:
  static constexpr float SHOW_HIDE_TIME = 0.5f;

  void Created() override;
  bool OpenForm(const EventData&) override;
  void Show() override;
  void Hide() override;

 protected:
  static OverviewGeometry Geometry();  // of the level's board

  Ref<MapPicture> _picture;
  Ref<Object> _viewport;  // the visible part of the picture

 private:
  EventListener _levelEvents;
};
