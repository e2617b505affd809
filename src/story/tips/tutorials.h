#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/events/event.h"
#include "engine/basics/slot_map.h"
#include "engine/scene/component.h"
#include "story/tips/tutorial_consts.h"
#include "story/tips/tutorials_data.h"

enum class EMinigameType;
class TutorialFaderCreator;
class TutorialTip;

// Shows the tips of its scene, one at a time and each once. Events request and close them;
// tips.h has shorter ways.
class Tutorials : public Component {
 public:
  static Tutorials* Instance() { return _instance.Get(); }  // null in a scene without tips

  void Created() override;
  void Step(float seconds) override;
  void Fields(FieldVisitor& field) override;

  bool IsShowing(std::string_view id) const { return CurrentTutorials.Contains(id); }
  void CloseTutorial(const std::string& id, bool ignoreCallback = false);

  // Darkens the screen, which then takes touches only on these objects.
  void CreateFader(const std::vector<Object*>& objectsToCut, float alpha);
  void CloseFader();

  bool Paused = false;  // by the bomb's lesson
  bool IsPaused() const;
  bool IsSceneOver() const;
  // An id without a tip holds the others back.
  SlotMap<std::string, Ref<TutorialTip>> CurrentTutorials;
  Ref<TutorialFaderCreator> CurrentFader;
  std::vector<EMinigameType> minigameInstructions;  // that have opened automatically

 private:
  struct Queuetutorials {
    TutorialItem item;
    Ref<Object> obj, parent;
    bool hadObj = false;
    std::function<void()> closeCallback;
    std::optional<std::vector<std::string>> onlyClickable;

    bool IsStale() const;
  };

  void OnTutorialNeeded(const EventData& request);
  void OnTutorialCloseNeeded(const EventData& request);
  Queuetutorials Prepare(const TutorialItem& row, const EventData& request) const;
  void ShowTutorial(const Queuetutorials& tip);
  void CutShortOtherTips();
  void FollowUp(std::string_view closed);

  static inline Ref<Tutorials> _instance;
  std::string _tutorialPrefab = "Prefabs/UI/tips/TutorialPrefab";
  std::string _dataPath = "Data/Story/TutorialsData";
  std::shared_ptr<const TutorialsData> _tutorialData;
  SlotMap<std::string, Queuetutorials> _tutorialsQueue;
  bool _isSceneOver = false;
  EventListener _events;
};
