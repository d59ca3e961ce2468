#pragma once
#include "tables/stage_event_type.h"

// What kind of stage is played: NONE in towns and fields. It is set before the scene loads, and outlives it.
struct PlayedStage {
  static inline E_StageEventType type = E_StageEventType::NONE;

  // With a partner: the stages of the road, and those beside it.
  static bool IsStory() { return type == E_StageEventType::STORY || type == E_StageEventType::BONUS; }
};
