#pragma once
#include "tables/stage_event_type.h"

// Kind of the stage that is played; NONE in towns and fields. It is set before the stage's scene loads, and
// is still set after that scene.
struct PlayedStage {
  static inline E_StageEventType type = E_StageEventType::NONE;

  // Returns true in the stages of the story and in their bonus stages. The hero has a partner there.
  static bool IsStory() { return type == E_StageEventType::STORY || type == E_StageEventType::BONUS; }
};
