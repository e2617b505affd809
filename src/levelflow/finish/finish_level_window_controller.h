#pragma once

#include <array>
#include <optional>

#include "levelflow/level_figures.h"
#include "ui/base_ui_controller.h"

// Ends a won level: cheers, counts up the takings and leads back to the village. The win is
// recorded at once. The player's level number is raised before the window opens.
class FinishLevelWindowController : public BaseUIController {
 public:
  void Created() override;
  bool OpenForm(const EventData& request) override;
  void Show() override;
  void Step(float seconds) override;

 protected:
  void OnShowed() override;

 private:
  // A touch moves on to the next stage.
  enum class Stage { Cheering, Counting, Counted, Finished };

  void ShowStartTexts();
  void ArrangeRows();
  void ShowTestersParts();
  Routine Cheer();
  void LandRune(const std::string& name, float x);
  void ShowTable();
  Routine CountEverything();
  void ShowFinalValues();
  void ShowBonusGoal();
  void GiveBonusReward();
  void FinishLevelOnClick();
  void Finish();

  Stage _stage = Stage::Cheering;
  RoutineHandle _cheering, _counting;
  int _wonLevel = 0;
  Takings _takings{};  // without the bonus
  std::optional<Bonus> _bonus;
  std::array<Ref<CountingLabel>, 3> _resourcesCounters;
  Ref<CountingLabel> _mapExplored;
};
