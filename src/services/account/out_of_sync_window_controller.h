#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "app/flow/top_card.h"
#include "engine/scene/object.h"
#include "engine/time/tween.h"

struct SaveFigures {
  std::string name;
  std::int64_t savedAt = 0;
  int level = 0, gems = 0;
};
enum class ProgressChoice { Account, Device, Later };

// Lets the player choose between the account's progress and this device's, or asks for a newer
// game.
class OutOfSyncWindowController : public TopCard {
 public:
  static OutOfSyncWindowController& Make();  // it destroys itself when it is answered

  void Created() override;
  // Without the account's figures its progress is damaged, and this device's is offered instead.
  void OpenForm(std::optional<SaveFigures> server, SaveFigures local,
                std::function<void(ProgressChoice)> chosen);
  void ShowRestartAppWindow();

  static std::string TimeDiff(std::int64_t ticks);  // how long ago

 private:
  void GoBack() override;
  void OnTouch(std::string_view button, std::function<void()> answer);
  Tween Slide(Object& panel, bool in);
  void Pick(ProgressChoice choice);
  void ShowConfirmWindow();
  void HideConfirmWindow();
  void Confirm();

  std::optional<SaveFigures> _server;
  SaveFigures _local;
  ProgressChoice _choice = ProgressChoice::Later;
  std::function<void(ProgressChoice)> _chosen;
  Ref<Object> _mainWindow, _confirmWindow;
};
