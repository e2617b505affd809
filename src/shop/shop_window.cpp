#include "shop/shop_window.h"

#include "app/consts.h"
#include "engine/scene/scene_tree.h"
#include "ui/pieces/canvas_places.h"
#include "ui/ui_button.h"

BaseUIController* ShopWindow::MakeFromTemplate(std::string_view path, FORM_ID form) {
  Object* object = Scenes().Make(path, UICanvas());
  ShopWindow* window = object ? object->Get<ShopWindow>() : nullptr;
  if (!window) return nullptr;
  object->SetActive(false);
  window->FormID = form;
  window->Dynamic = true;
  window->TryRescale();
  return window;
}

Ref<UIButton> ShopWindow::OnButton(std::string_view name, std::function<void()> answer) {
  const Ref<UIButton> button = Part<UIButton>(name);
  button->CascadeLevel = 0;
  for (const Object* at = &button->GetObject(); at != &GetObject(); at = at->Parent()) {
    ++button->CascadeLevel;
  }
  On(button->Name() + "OnClick", std::move(answer));
  return button;
}

void ShopWindow::OnClose(const std::function<void()>& answer) {
  OnButton("ButtonClose", answer);
  OnBack(answer);
}

void ShopWindow::SetText(std::string_view part, std::string_view text) {
  Part<Label>(part)->SetText(text);
}
