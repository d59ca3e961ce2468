#pragma once
#include "engine/scene/component.h"

// A row of the list of missions.
// Not built yet.
class UI_QuestSlot : public Component {
 public:
  void CompleteWatchAD() {}
};
