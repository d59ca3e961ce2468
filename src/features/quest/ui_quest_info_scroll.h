#pragma once
#include "engine/scene/object.h"

// Tells of the quest of a scroll.
// Not built yet.
class UI_QuestInfo_Scroll : public Component {
 public:
  static inline Ref<UI_QuestInfo_Scroll> instance;
};
