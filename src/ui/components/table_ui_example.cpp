/*
 * Keeps a table of templates at _rows by _columns and writes typed text into a chosen cell. The
 * buttons for rows and columns all go through Resize(), which corrects the counts before it adds
 * or destroys objects. Created() needs the child "Table" to exist, since Resize() uses it straight
 * away.
 */
#include "ui/components/table_ui_example.h"

#include <algorithm>
#include <cstdint>

#include "engine/basics/log.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/controls.h"

namespace {

// Works at the end of the list, so the remaining children keep their texts. Removal must take
// effect at once, because the loop counts the children again each time.
void SetChildCount(Object& parent, int count, std::string_view childTemplate) {
  while (std::ssize(parent.Children()) < count) Scenes().Make(childTemplate, &parent);
  while (std::ssize(parent.Children()) > count) Scenes().DestroyNow(parent.Children().back().get());
}

Object* ChildByNumber(const Object& parent, std::string_view typed) {
  std::int64_t number = 0;
  // Numbers count from 0, so two rows are 0 and 1. A negative one must be refused before the cast,
  // which would turn it into a huge index.
  if (!ParseField(typed, number) || number < 0) return nullptr;
  return parent.Child(static_cast<std::size_t>(number));
}

}  // namespace

void TableUIExample::Created() {
  _table = Find("Table");
  On("ChangeTextOnClick", [this] { ChangeText(); });
  On("AddRowOnClick", [this] { Resize(_rows + 1, _columns); });
  On("RemoveRowOnClick", [this] { Resize(_rows - 1, _columns); });
  On("AddColumnOnClick", [this] { Resize(_rows, _columns + 1); });
  On("RemoveColumnOnClick", [this] { Resize(_rows, _columns - 1); });
  Resize(2, 2);
}

void TableUIExample::Resize(int rows, int columns) {
  // Removing the last row or column leaves one.
  _rows = std::max(rows, 1);
  _columns = std::max(columns, 1);
  SetChildCount(*_table, _rows, "Prefabs/UI/table_example/TableRow");
  // Visits old and new rows alike, as a new row comes with whatever cells its template has.
  for (const auto& row : _table->Children()) {
    SetChildCount(*row, _columns, "Prefabs/UI/table_example/TableCell");
  }
}

void TableUIExample::ChangeText() {
  const Object* row = ChildByNumber(*_table, Typed("Row"));
  if (!row) return LogInfo("The row number is not in range");
  const Object* cell = ChildByNumber(*row, Typed("Column"));
  if (!cell) return LogInfo("The column number is not in range");
  cell->Get<Label>()->SetText(Typed("NewText"));
}

std::string TableUIExample::Typed(const char* field) const {
  return Find<InputField>(field)->Text();
}
