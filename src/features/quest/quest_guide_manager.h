#pragma once
#include "engine/component.h"

class QuestGuideManager : public Component {
 public:
  static inline Ref<QuestGuideManager> instance;

  void ResetQuestWarpAfter_AutoStart() {}
};
