#pragma once
#include "engine/scene/object.h"

enum class CutSceneType : std::int32_t { BOSS };

// Plays the cut scenes of a stage. Not built yet.
class CutSceneEventManager : public Component {
 public:
  static inline Ref<CutSceneEventManager> instance;

  void PlayCutScene(CutSceneType) {}
  void EndCutScene(CutSceneType) {}
};
