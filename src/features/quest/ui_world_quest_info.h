#pragma once
#include "engine/scene/object.h"

// Tells of one quest.
// Not built yet.
class UI_WorldQuest_Info : public Component {
 public:
  static inline Ref<UI_WorldQuest_Info> instance;

  bool IsQuestInfo = false; // it shows
};
