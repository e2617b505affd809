#pragma once

#include <string>

#include "engine/scene/component.h"

// For developers: a table that is filled, grown and shrunk by hand, to see how layouts behave.
class TableUIExample : public Component {
 public:
  void Created() override;

 private:
  void ChangeText();
  void Resize(int rows, int columns);
  std::string Typed(const char* field) const;

  Ref<Object> _table;  // rows of labels
  int _rows = 0, _columns = 0;
};
