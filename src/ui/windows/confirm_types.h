#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "engine/scene/object.h"

// A request to the confirm window.
struct ConfirmRequest {
  std::string parameter;  // a text, a player's name, ...: see the type
  Ref<Object> initiator;  // receives "OnDialogClosed"
  std::function<void()> callbackYes, callbackNo;
};

// A kind of question or message. The answers run once the window has begun to close.
struct ConfirmType {
  enum class Buttons { YesNo, Yes, Bye };
  using Answer = void (*)(const ConfirmRequest&);

  static void RunCallbackYes(const ConfirmRequest& request);
  static void RunCallbackNo(const ConfirmRequest& request);

  std::string_view name = {};
  std::string_view caption = {};  // a text's key; "": the parameter is the text
  Buttons buttons = Buttons::YesNo;
  Answer yes = RunCallbackYes, no = RunCallbackNo;
  std::string_view byeLabel = {};  // a text's key
};

std::span<const ConfirmType> ConfirmTypes();
// An unknown kind shows its parameter and a button that closes it.
const ConfirmType& ConfirmTypeOf(std::string_view name);

struct ConfirmLook {
  std::string_view icon = "info";
  bool isLeaving = false;  // Yes is red then, and No green
};
ConfirmLook ConfirmLookOf(std::string_view name);
