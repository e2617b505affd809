/*
 * Builds the canvases of a scene, then its windows and pop-ups from layout files, and finds them
 * again by id. Started makes the canvases before it hands itself to the game's flow, since windows
 * need one as their parent. Windows and pop-ups take the same path: look up the table entry,
 * refuse a duplicate, find the controller's type, read the layout, build the root with its layers,
 * and add the controller last.
 */
#include "ui/ui_creator.h"

#include "app/consts.h"
#include "app/flow/game_flow.h"
#include "app/game_manager.h"
#include "engine/basics/log.h"
#include "engine/files/resources.h"
#include "engine/scene/rect_layout.h"
#include "engine/scene/scene_tree.h"
#include "engine/ui/canvas.h"
#include "ui/base_pop_up_controller.h"
#include "ui/base_ui_controller.h"

namespace {

// Searches by the id's name, while the maps are filled under the object's name, so the name in the
// table must equal NameOf(id). Otherwise the duplicate check fails and the window can't be found.
template <class Id>
Object* FindIn(const OrderedMap<std::string, Ref<Object>>& built, Id id) {
  return built.Get(std::string(NameOf(id))).Get();
}

// The component that controls a window. Null if it isn't registered.
const ComponentType* FindController(std::string_view window, std::string_view name) {
  const ComponentType* type = ComponentTypes().Find(name);
  if (!type) LogWarning("the window \"{}\" has no {}", window, name);
  return type;
}

}  // namespace

void UICreator::Started() {
  CreateCanvas();
  GameManager::Flow().InitInNewScene(*this);
}

// Reuses the scene's own UICanvas and its Canvas component, and adds whichever is missing. Without
// a UICamera the main camera takes its place.
void UICreator::CreateCanvas() {
  Object* camera = Scenes().Find("UICamera");
  UiCamera = camera ? camera->Get<Camera>() : Camera::Main();

  Object* main = Scenes().Find("/UICanvas");
  if (!main) main = Scenes().Add("UICanvas");
  Canvas* canvas = main->Get<Canvas>();
  if (!canvas) canvas = main->AddComponent<Canvas>();
  canvas->SetCamera(UiCamera);
  canvas->SetSortingLayer(Consts::SORTING_LAYER_UI);
  canvas->SetReference(UIConsts::DESIGN_RESOLUTION, 1);
  currentCanvas = main;

  // The question whether to leave the game is above everything else.
  _exitCanvas = Scenes().Add("ExitCanvas");
  Canvas* exit = _exitCanvas->AddComponent<Canvas>();
  exit->SetSortingOrder(1);
  exit->SetReference(UIConsts::DESIGN_RESOLUTION, 1);
  exit->SetFit(Canvas::Fit::Expand);
}

void UICreator::CreateUIs(const SceneData& scene) {
  Canvas* canvas = currentCanvas->Get<Canvas>();
  canvas->SetReference(scene.DesignResolution, scene.DesignMatchWidthOrHeight);
  if (scene.DesignMatchWidthOrHeight == 1) {
    // Layouts scale with the height, but their contents only fit from this shape on.
    constexpr float kNarrowest = 4.0f / 3;
    // With a design height of 900 the reference becomes 1200 x 900, whatever the design's width
    // is.
    canvas->SetReference({scene.DesignResolution.y * kNarrowest, scene.DesignResolution.y}, 1);
    canvas->SetFit(Canvas::Fit::Expand);
  }
  for (const FormData& form : scene.Forms) {
    // Dynamic forms aren't built with the scene; each takes its own call of CreateWindow.
    if (!form.Dynamic) CreateWindow(form);
  }
}

std::optional<WindowLayout> UICreator::LoadLayout(std::string_view name, LayoutKind kind) {
  const std::string path = "UiXml/" + std::string(name);
  if (!Resources().Exists(path)) {
    LogError("XML FILE NOT FOUND FOR THE FORM '{}'", name);
    return {};
  }
  return ReadWindowLayout(name, *Resources().Text(path), kind);
}

// Builds the object that holds a window or pop-up, with the layers as its children in the layout's
// order. A template that can't be made is skipped, so the rest still appears.
Object* UICreator::MakeRoot(std::string_view name, Object* canvas, const WindowLayout& layout) {
  Object* root = Scenes().Add(std::string(name), canvas);
  root->SetScale(layout.scale);
  // Measured from the canvas's middle; a window also fills it.
  root->MakeRect().SetSizeDelta({});
  for (const WindowLayout::Layer& layer : layout.layers) {
    Object* part = Scenes().Make("Prefabs/UI/" + layer.folder + "/" + layer.name, root);
    if (!part) continue;
    // The bare template name, without its folder, is what controllers use in paths such as
    // "ConfirmWindowBigFon/CaptionText".
    part->SetName(layer.name);
    if (part->Rect()) part->Rect()->SetAnchoredPosition(layer.position);
  }
  Resources().LoadAhead(*root);
  return root;
}

// Ignores an id that isn't in the table, and logs an error for a window that already exists.
void UICreator::CreateWindow(const FormData& data) {
  const UIConsts::Form* form = UIConsts::Find(data.Id);
  if (!form) return;
  if (FindWindow(data.Id)) {
    LogError("FORM TYPE '{}' ALREADY EXISTS", form->name);
    return;
  }
  // Both the type and the layout are fetched before anything is built, so a failure, which is
  // logged there, leaves no half-made window behind.
  const ComponentType* type = FindController(form->name, form->controller);
  const auto layout = type ? LoadLayout(form->name, LayoutKind::Window) : std::nullopt;
  if (!layout) return;

  const bool isExit = data.Id == UIConsts::FORM_ID::EXIT_GAME_WINDOW;
  Object* window = MakeRoot(form->name, isExit ? _exitCanvas.Get() : currentCanvas.Get(), *layout);
  _uiList[window->Name()] = window;
  window->Rect()->Stretch();
  window->Rect()->SetAnchoredPosition(UIConsts::START_POSITION);
  // The layout's layer name takes effect only together with an order other than 0. Otherwise the
  // window is sorted with the canvas it is in.
  if (layout->orderInLayer != 0) {
    Canvas* canvas = window->AddComponent<Canvas>();
    canvas->SetOwnSorting(true);
    canvas->SetSortingLayer(layout->layerName);
    canvas->SetSortingOrder(layout->orderInLayer);
  }

  // A controller of another class is still added, but gets none of these values.
  if (auto* controller = dynamic_cast<BaseUIController*>(window->AddComponent(*type))) {
    controller->BaseScale = layout->scale;
    controller->NeedRescale = layout->rescale;
    controller->FormID = data.Id;
    controller->Dynamic = data.Dynamic;
  }
  window->SetActive(false);  // until it is shown
}

void UICreator::CreatePopUps(std::span<const UIConsts::POP_UP_ID> ids) {
  for (const UIConsts::POP_UP_ID id : ids) CreatePopUp(id);
}

// Unlike a window, a pop-up isn't stretched or hidden here, has no sorting of its own and always
// goes on the current canvas. Its controller gets no values from the layout.
void UICreator::CreatePopUp(UIConsts::POP_UP_ID id) {
  const UIConsts::PopUp* popUp = UIConsts::Find(id);
  if (!popUp) return;
  if (FindIn(_popUpList, id)) {
    LogError("FORM TYPE '{}' ALREADY EXISTS", popUp->name);
    return;
  }
  const ComponentType* type = FindController(popUp->name, popUp->controller);
  const auto layout = type ? LoadLayout(popUp->name, LayoutKind::PopUp) : std::nullopt;
  if (!layout) return;
  Object* root = MakeRoot(popUp->name, currentCanvas.Get(), *layout);
  _popUpList[root->Name()] = root;
  root->Rect()->SetAnchoredPosition(UIConsts::START_POSITION);
  root->AddComponent(*type);
}

// ---- What was built

Object* UICreator::FindWindow(UIConsts::FORM_ID id) const {
  return FindIn(_uiList, id);
}

// Only drops the entry and doesn't destroy the object. From then on FindWindow returns null, and
// CreateWindow can build the window again.
void UICreator::ForgetWindow(UIConsts::FORM_ID id) {
  _uiList.Remove(std::string(NameOf(id)));
}

Object* UICreator::GetPopUpFromID(UIConsts::POP_UP_ID id) const {
  Object* found = FindIn(_popUpList, id);
  if (!found) LogError("PopUp NAME '{}' NOT EXIST", NameOf(id));
  return found;
}

// Tells the caller whether the window really opened: false also if it has no controller or the
// controller declines.
bool UICreator::OpenForm(Object& window, const EventData& request) {
  auto* controller = window.Get<BaseUIController>();
  // A window that is still sliding can't be shown, and must not count as open.
  return controller && !controller->IsSliding() && controller->OpenForm(request);
}

void UICreator::ReInitWindows() {
  // Built(...) makes a copy, so a ReInit that creates or forgets windows can't disturb the loop.
  // Entries whose object is null are passed over.
  for (const auto& [name, window] : Built(_uiList)) {
    if (auto* controller = window ? window->Get<BaseUIController>() : nullptr) controller->ReInit();
  }
  for (const auto& [name, popUp] : Built(_popUpList)) {
    if (auto* controller = popUp ? popUp->Get<BasePopUpController>() : nullptr) {
      controller->ReInit();
    }
  }
}

// The window isn't put into _uiList, so FindWindow and ReInitWindows don't reach it, and a second
// call makes a second copy. The result is also null if the template has no controller; the object
// then exists but isn't shown by this call.
BaseUIController* UICreator::ShowWindowFromTemplate(std::string_view path) {
  Object* window = Scenes().Make(path, currentCanvas.Get());
  if (!window) return nullptr;
  Resources().LoadAhead(*window);
  window->MakeRect().SetAnchoredPosition(UIConsts::START_POSITION);
  auto* controller = window->Get<BaseUIController>();
  if (controller) controller->Show();
  return controller;
}

// Goes through screen coordinates: the main camera projects the point, and the canvas converts it
// to its own units. Without a main camera the result is {0, 0}, the middle.
Vec2 UICreator::ConvertBoardPositionToScreenSpace(Vec2 world) const {
  const Camera* camera = Camera::Main();
  return camera ? currentCanvas->Get<Canvas>()->ScreenToCanvas(camera->WorldToScreen(world))
                : Vec2{};
}
