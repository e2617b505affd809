#include "engine/files/named_fields.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/controls.h"

namespace {

std::vector<Object*> ShownChildren(const Object& object) {
  std::vector<Object*> shown;
  for (const auto& child : object.Children()) {
    if (child->IsActive() && child->Rect()) shown.push_back(child.get());
  }
  return shown;
}

}  // namespace

std::span<const EnumName> NamesOf(LayoutGroup::Way) {
  static constexpr EnumName names[] = {{"Row", 0}, {"Column", 1}, {"Grid", 2}};
  return names;
}

void LayoutGroup::Fields(FieldVisitor& field) {
  FIELDS(_way, _spacing, _cell);
  field("PaddingLeft", _padding.left);
  field("PaddingBottom", _padding.bottom);
  field("PaddingRight", _padding.right);
  field("PaddingTop", _padding.top);
  FIELDS(_align, _columns, _fitSelf);
}

void LayoutGroup::LateStep(float) {
  Arrange();
}

// A row, a column and a grid are all lines of children, one below the other.
void LayoutGroup::Arrange() {
  RectLayout* rect = GetObject().Rect();
  if (!rect) return;
  const std::vector<Object*> children = ShownChildren(GetObject());
  if (_cell != Vec2{}) {
    for (Object* child : children) {
      if (child->Rect()->Size() != _cell) child->Rect()->SetSize(_cell);
    }
  }
  const Vec2 edges{_padding.left + _padding.right, _padding.bottom + _padding.top};
  const std::size_t count = children.size();
  std::size_t perLine = _way == Way::Row ? std::max<std::size_t>(count, 1) : 1;
  if (_way == Way::Grid) {
    const float width = count > 0 ? children[0]->Rect()->Size().x : 0;
    const float fit = (rect->Size().x - edges.x + _spacing.x) / std::max(width + _spacing.x, 1.0f);
    perLine =
        static_cast<std::size_t>(std::max(1, _columns > 0 ? _columns : static_cast<int>(fit)));
  }

  const auto eachLine = [&](auto&& call) {
    for (std::size_t i = 0; i < count; i += perLine) call(i, std::min(i + perLine, count));
  };
  const auto sizeOf = [&](std::size_t first, std::size_t end) {
    Vec2 size{-_spacing.x, 0};
    for (std::size_t i = first; i < end; ++i) {
      const Vec2 child = children[i]->Rect()->Size();
      size = {size.x + child.x + _spacing.x, std::max(size.y, child.y)};
    }
    return size;
  };

  Vec2 all{0, count > 0 ? -_spacing.y : 0};
  eachLine([&](std::size_t first, std::size_t end) {
    const Vec2 line = sizeOf(first, end);
    all = {std::max(all.x, line.x), all.y + line.y + _spacing.y};
  });
  if (_fitSelf && rect->Size() != all + edges) rect->SetSize(all + edges);

  const Rect own = rect->Local();
  const Vec2 room = own.Size() - edges;
  float top = own.Top() - _padding.top - (room.y - all.y) * (1 - _align.y);
  eachLine([&](std::size_t first, std::size_t end) {
    const Vec2 line = sizeOf(first, end);
    // A grid's last line starts where the others do, even if it is shorter.
    const float width = _way == Way::Grid ? all.x : line.x;
    float x = own.x + _padding.left + (room.x - width) * _align.x;
    for (std::size_t i = first; i < end; ++i) {
      const Vec2 size = children[i]->Rect()->Size(), pivot = children[i]->Rect()->Pivot();
      const float bottom = top - size.y - (line.y - size.y) * (1 - _align.y);
      const Vec2 place{x + size.x * pivot.x, bottom + size.y * pivot.y};
      if (children[i]->Position() != place) children[i]->SetPosition(place);
      x += size.x + _spacing.x;
    }
    top -= line.y + _spacing.y;
  });
}
