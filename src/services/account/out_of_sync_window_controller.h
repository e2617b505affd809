#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/object.h"
#include "engine/time/tween.h"
#include "ui/pieces/holds.h"

struct SaveFigures {
  std::int64_t savedAt = 0;
  int level = 0, gems = 0;
};

// Lets the player choose between the account's progress and this device's, or asks for a newer
// game. It lies over every scene and window, and there is no way around it.
class OutOfSyncWindowController : public Component {
 public:
  static OutOfSyncWindowController& Make();  // it destroys itself when it is answered

  void Created() override;
  void OpenForm(SaveFigures server, SaveFigures local, std::function<void(bool server)> chosen);
  void ShowRestartAppWindow();

  static std::string TimeDiff(std::int64_t ticks);  // how long ago

 private:
  enum class State { Sliding, Choosing, Confirming };

  void OnTouch(std::string_view button, State when, std::function<void()> answer);
  Tween Slide(Object& panel, bool in);
  void ShowConfirmWindow(bool server);
  void HideConfirmWindow();
  void Confirm();

  State _state = State::Sliding;
  SaveFigures _server, _local;
  bool _isLocalData = false;
  std::function<void(bool)> _chosen;
  Ref<Object> _mainWindow, _confirmWindow;
  TimeStopHold _timeStop;
};
