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

// Lets the player choose between the account's progress and this device's, or asks them to
// update the game.
class OutOfSyncWindowController : public TopCard {
 public:
  static OutOfSyncWindowController& Make();  // destroys itself once answered

  void Created() override;
  // Without `server` the account's progress is damaged, and only this device's is offered.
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
