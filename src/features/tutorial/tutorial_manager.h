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

  bool IsTutorial() const { return IsTutorialState; }

  // Which dungeon tutorials the player has seen.
  void InitDungeonTutorialInfo(std::map<int, bool> /*seen*/) {}

  bool IsTutorialState = false;
};
