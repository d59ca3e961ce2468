#pragma once
#include "engine/scene/component.h"

enum class StageResult : std::int32_t { Success, Fail, Draw };

// The course of a stage.
class InGameManager : public Component {
 public:
  static inline Ref<InGameManager> instance;

  void SetPlayTime(float /*seconds*/) {}
  void GameFinish(StageResult /*result*/) {}
};
