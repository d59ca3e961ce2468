#pragma once
#include <map>

#include "engine/scene/component.h"

template <class T>
class Kind;

// Not built yet.
class TutorialManager : public Component {
 public:
  static inline Ref<TutorialManager> instance;

  static void Describe(Kind<TutorialManager>&) {}
  void OnCreate() override { instance = *this; }

  static bool IsRunning() { return instance && instance->IsTutorial(); }
  bool IsTutorial() const { return IsTutorialState; }

  // Which dungeon tutorials the player has seen.
  void InitDungeonTutorialInfo(std::map<int, bool> /*seen*/) {}

  bool IsTutorialState = false;

  // Not built yet.
  bool Initialize() { return true; }
  void TouchTutorialNextStep() {}
  void TutorialCriticalExit() { IsTutorialState = false; }
  // None unless a tutorial runs.
  static Ref<TutorialManager> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }

  // The lessons of the fight. Not built yet.
  void GrabRangeIn() {}
  void GrabRangeOut() {}

  bool TouchTutorialState = false, TalkState = false;
};
