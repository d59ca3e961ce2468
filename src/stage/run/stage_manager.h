#pragma once
#include "engine/scene/object.h"

class MonsterController;

enum class E_EVENT_TYPE : std::int32_t {
  NONE,
  SPAWN,
  BOSS,
  DOOR_OPEN,
  DOOR_CLOSE,
  FINISH,
  FLYWALK,
  SEALSTONE_SPAWN,
  WAVE,
  CONVERSATION,
  TUTORIAL
};

// Leads the heroes through the areas of a stage.
// Not built yet.
class StageManager : public Component {
 public:
  static inline Ref<StageManager> instance;

  static void Describe(Kind<StageManager>&) {}
  void OnCreate() override { instance = *this; }

  void KillMonster(SceneObject& /*monster*/) {}
  // So many of that row of the stage's monsters, around the summoner.
  void SummonMonster(std::int32_t _index, int _count, MonsterController& controller);

  E_EVENT_TYPE GetCurrentEventType() const { return E_EVENT_TYPE::NONE; }

  Ref<SceneObject> destMoveTarget, endAreaTarget; // where heroes on auto walk to
  bool isEndArea = false, isShowEvent = false;
  bool activate_cutscene = false; // of a special skill
};
