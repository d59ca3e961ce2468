#pragma once
#include "engine/scene/component.h"
#include "stage/events/stage_event_type.h"

// Runs a single-mode stage.
// Not built yet.
class Main : public Component {
 public:
  static inline Ref<Main> instance;
  static inline E_StageEventType stageType = E_StageEventType::NONE; // NONE in towns and fields
  static inline std::int32_t stageId = 0;

  static void Describe(Kind<Main>&) {}

  bool monster_pause = false;
  bool isAppearBossCutScene = false;
};
