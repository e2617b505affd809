#pragma once

#include <string_view>

#include "engine/scene/component.h"

// Shows one illustrated page of help at a time: the template "Prefabs/UI/tutor/Tutors/TID_" with
// the page's id.
class Tutor : public Component {
 public:
  // With `force` the new page replaces the old one at once, otherwise they cross-fade.
  void ShowData(std::string_view id, bool force);

 private:
  static constexpr float SHOW_HIDE_TIME = 0.2f;
  Ref<Object> _innerData;  // the visible page
};
