#include "engine/ui/canvas.h"

#include <algorithm>
#include <utility>

#include "engine/drawing/camera.h"
#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/controls.h"

namespace {

std::vector<Canvas*>& EnabledCanvases() {
  static std::vector<Canvas*> canvases;
  return canvases;
}

// The components of an object that affect how it and everything below it are drawn.
struct Parts {
  UIElement* element = nullptr;
  CanvasGroup* group = nullptr;
  Mask* mask = nullptr;
  Control* control = nullptr;
  Canvas* canvas = nullptr;
  Drawable* drawable = nullptr;  // such as particles

  explicit Parts(const Object& object) {
    for (const auto& component : object.Components()) {
      if (!component->IsRunning()) continue;
      Component* at = component.get();
      if (auto* asElement = dynamic_cast<UIElement*>(at)) {
        element = asElement;
      } else if (auto* asControl = dynamic_cast<Control*>(at)) {
        control = asControl;
      } else if (auto* asGroup = dynamic_cast<CanvasGroup*>(at)) {
        group = asGroup;
      } else if (auto* asMask = dynamic_cast<Mask*>(at)) {
        mask = asMask;
      } else if (auto* asCanvas = dynamic_cast<Canvas*>(at)) {
        canvas = asCanvas;
      } else if (auto* asDrawable = dynamic_cast<Drawable*>(at)) {
        drawable = asDrawable;
      }
    }
  }
};

// The view with an object and all below it scaled around its middle. The object's own scale
// isn't changed, as it may be animated.
Matrix Grown(const Matrix& view, const Object& object, float scale) {
  const Vec2 middle = object.ToWorld().Apply(object.Rect()->Local().Center());
  return view * Matrix{scale, 0, 0, scale, middle.x * (1 - scale), middle.y * (1 - scale)};
}

// The veils that the canvas hasn't drawn yet, and the elements that wait for them.
struct VeilsAhead {
  const Canvas& canvas;
  std::vector<const Veil*> veils = {};
  std::vector<const Object*> waiting = {};

  explicit VeilsAhead(const Canvas& drawn) : canvas(drawn) {
    for (const auto& child : canvas.GetObject().Children()) {
      const Veil* veil = child->Get<Veil>();
      if (veil && veil->IsRunning()) veils.push_back(veil);
    }
  }
  bool Postpone(const Object& object) {
    const auto lights = [&](const Veil* veil) { return veil->Lights(object); };
    if (std::ranges::none_of(veils, lights)) return false;
    waiting.push_back(&object);
    return true;
  }
};

// With `only`, draws just that part of the tree, clipped, faded and scaled by its ancestors.
void DrawTree(Painter& painter, Object& object, float alpha, VeilsAhead& ahead,
              const Object* only = nullptr) {
  if (!object.IsActiveInHierarchy()) return;
  if (only == &object) only = nullptr;
  if (only ? !only->IsBelow(&object) : ahead.Postpone(object)) return;
  const Parts parts(object);
  if (parts.canvas && parts.canvas != &ahead.canvas && parts.canvas->IsDrawnAlone()) return;

  if (parts.group) alpha = parts.group->Alpha() * (parts.group->IgnoresParents() ? 1 : alpha);
  const Matrix view = painter.View();
  const bool grown = parts.control && parts.control->ShownScale() != 1 && object.Rect();
  if (grown) painter.SetView(Grown(view, object, parts.control->ShownScale()));
  if (parts.control) alpha *= parts.control->ShownAlpha();
  if (parts.element && alpha > 0 && !only) parts.element->Draw(painter, alpha);
  if (parts.drawable && parts.drawable->IsElementOfCanvas() && !only) parts.drawable->Draw(painter);
  if (parts.mask) parts.mask->Open(painter);
  for (const auto& child : object.Children()) DrawTree(painter, *child, alpha, ahead, only);
  if (parts.mask) parts.mask->Close(painter);
  if (grown) painter.SetView(view);
  if (std::erase(ahead.veils, parts.element) == 0) return;
  Object& sheet = ahead.canvas.GetObject();
  for (const Object* lit : std::exchange(ahead.waiting, {})) {
    DrawTree(painter, sheet, AlphaOfGroups(sheet.Parent()), ahead, lit);
  }
}

}  // namespace

std::span<const EnumName> NamesOf(Canvas::Fit) {
  static constexpr EnumName names[] = {{"Match", 0}, {"Expand", 1}, {"World", 2}};
  return names;
}

// ---- Canvas

void Canvas::Created() {
  GetObject().MakeRect();
}

void Canvas::Enabled() {
  Drawable::Enabled();
  EnabledCanvases().push_back(this);
  FitToScreen();
}

void Canvas::Disabled() {
  Drawable::Disabled();
  std::erase(EnabledCanvases(), this);
}

const std::vector<Canvas*>& Canvas::All() {
  return EnabledCanvases();
}

void Canvas::Fields(FieldVisitor& field) {
  Drawable::Fields(field);
  FIELDS(_camera, _reference, _match, _fit, _ownSorting);
}

const Canvas& Canvas::Root() const {
  const Canvas* root = this;
  for (const Object* at = GetObject().Parent(); at; at = at->Parent()) {
    if (const Canvas* above = at->Get<Canvas>()) root = above;
  }
  return *root;
}

Camera* Canvas::GetCamera() const {
  const Canvas& root = Root();
  return root._fit == Fit::World && !root._camera ? Camera::Main() : root._camera.Get();
}

bool Canvas::IsDrawnAlone() const {
  return _ownSorting || &Root() == this;
}

float Canvas::ScaleFactor() const {
  const Canvas& root = Root();
  const Vec2 screen = TheDevice().ScreenSize();
  const float byWidth = screen.x / root._reference.x, byHeight = screen.y / root._reference.y;
  if (root._fit == Fit::World) return 1;
  if (root._fit == Fit::Expand) return std::min(byWidth, byHeight);
  return std::pow(byWidth, 1 - root._match) * std::pow(byHeight, root._match);
}

Vec2 Canvas::Size() const {
  return TheDevice().ScreenSize() / ScaleFactor();
}

void Canvas::FitToScreen() {
  if (&Root() != this || _fit == Fit::World) return;
  Object& object = GetObject();
  const Vec2 size = Size();
  const Vec2 screen = TheDevice().ScreenSize();
  Rect place{0, 0, screen.x, screen.y};
  if (const Camera* camera = GetCamera()) place = camera->View();
  RectLayout& rect = object.MakeRect();
  if (rect.Size() != size) rect.SetSize(size);
  const Object* parent = object.Parent();
  const Vec2 middle = parent ? parent->ToWorld().Inverse().Apply(place.Center()) : place.Center();
  if (object.Position() != middle) object.SetPosition(middle);
  const float scale = place.h / size.y;
  if (object.Scale() != Vec2{scale, scale}) object.SetScale(scale);
}

Vec2 Canvas::ScreenToCanvas(Vec2 screen) const {
  return (screen - TheDevice().ScreenSize() / 2) / ScaleFactor();
}

Vec2 Canvas::CanvasToScreen(Vec2 point) const {
  return point * ScaleFactor() + TheDevice().ScreenSize() / 2;
}

bool Canvas::IsShownBy(const Camera* camera) const {
  const bool sees = Root()._fit == Fit::World ? camera != nullptr : camera == GetCamera();
  return sees && IsDrawnAlone();
}

void Canvas::Draw(Painter& painter) {
  FitToScreen();  // the camera may have moved since the last step
  VeilsAhead ahead(*this);
  DrawTree(painter, GetObject(), AlphaOfGroups(GetObject().Parent()), ahead);
}

namespace {

const Camera* CameraThatShows(const Object& object) {
  const Canvas* canvas = object.GetInParents<Canvas>();
  return canvas ? canvas->GetCamera() : Camera::Main();
}

}  // namespace

Vec2 ScreenToObject(Vec2 screen, const Object& object) {
  const Camera* camera = CameraThatShows(object);
  return object.ToWorld().Inverse().Apply(camera ? camera->ScreenToWorld(screen) : screen);
}

Vec2 ObjectToScreen(Vec2 local, const Object& object) {
  const Camera* camera = CameraThatShows(object);
  const Vec2 world = object.ToWorld().Apply(local);
  return camera ? camera->WorldToScreen(world) : world;
}

// ---- CanvasGroup

void CanvasGroup::Fields(FieldVisitor& field) {
  FIELDS(_alpha, _interactable, _blocksPointer);
}

float AlphaOfGroups(const Object* object) {
  float alpha = 1;
  for (; object; object = object->Parent()) {
    const CanvasGroup* group = object->Get<CanvasGroup>();
    if (!group || !group->IsRunning()) continue;
    alpha *= group->Alpha();
    if (group->IgnoresParents()) break;
  }
  return alpha;
}

// ---- UIElement

void UIElement::Fields(FieldVisitor& field) {
  FIELDS(_tint, _catchesPointer);
}

bool UIElement::IsHit(Vec2 local) const {
  const RectLayout* rect = GetObject().Rect();
  return rect && rect->Local().Contains(local);
}

// ---- Veil

bool Veil::Lights(const Object& element) const {
  return std::ranges::find(_lit, &element, &Ref<Object>::Get) != _lit.end();
}

// ---- Mask

void Mask::Fields(FieldVisitor& field) {
  field("ByPicture", _byPicture);
}

void Mask::Open(Painter& painter) {
  const RectLayout* rect = GetObject().Rect();
  _opened = rect != nullptr;
  if (!_opened) return;
  const Matrix view = painter.View();
  Rect bounds = BoundsOf(rect->Local(), view * GetObject().ToWorld());
  if (!_byPicture) {
    painter.PushClip(bounds);
    return;
  }
  // Parts outside the target are invisible, and might not fit into a texture.
  bounds = bounds.Intersection({0, 0, static_cast<float>(painter.TargetWidth()),
                                static_cast<float>(painter.TargetHeight())});
  _corner = {std::floor(bounds.x), std::floor(bounds.y)};
  const int width = static_cast<int>(std::ceil(bounds.Right() - _corner.x));
  const int height = static_cast<int>(std::ceil(bounds.Top() - _corner.y));
  if (!_content || _content->Width() < width || _content->Height() < height) {
    _content = painter.MakeTarget(std::max(width, 1), std::max(height, 1));
    _shape = painter.MakeTarget(_content->Width(), _content->Height());
  }
  painter.PushTarget(_content, {0, 0, 0, 0});
  painter.SetView(Matrix{1, 0, 0, 1, -_corner.x, -_corner.y} * view);
}

void Mask::Close(Painter& painter) {
  if (!_opened) return;
  if (!_byPicture) {
    painter.PopClip();
    return;
  }
  const Matrix inner = painter.View();
  painter.PushTarget(_shape, {0, 0, 0, 0});
  painter.SetView(inner);
  if (UIElement* picture = Get<UIElement>()) picture->Draw(painter, 1);
  painter.PopTarget();
  painter.KeepInside(_shape);
  painter.PopTarget();

  const Matrix view = painter.View();
  const float width = static_cast<float>(_content->Width());
  const float height = static_cast<float>(_content->Height());
  painter.SetView({1, 0, 0, -1, _corner.x, _corner.y + height});
  DrawTexture(painter, _content, {0, 0, width, height}, {}, {});
  painter.SetView(view);
}
