#pragma once
#include <map>

#include "engine/component.h"

class TutorialManager : public Component {
 public:
  static inline Ref<TutorialManager> instance;

  // Which dungeon tutorials the player has seen.
  void InitDungeonTutorialInfo(std::map<int, bool> /*seen*/) {}
};
