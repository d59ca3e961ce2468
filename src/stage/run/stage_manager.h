#pragma once
#include "combat/units/target_tag.h"
#include "stage/events/event_stage.h"
#include "stage/run/stage_info.h"

class MoveTargetArea;

// Leads the heroes through the areas below it. One area at a time runs its events, and hears of the monsters.
class StageManager : public Component {
 public:
  static inline Ref<StageManager> instance;

  static void Describe(Kind<StageManager>& kind);
  void OnCreate() override;

  // For the current event; dropped before the first area has fired.
  void KillMonster(SceneObject& object_) const;
  void SummonMonster(std::int32_t _index, int _count, MonsterController& _con) const;
  E_EVENT_TYPE GetCurrentEventType() const;

  // False while another area holds the lock.
  bool SetArea(StageArea& area);
  void BossRaidActivate() const;
  bool Notices(const Collider& other) const;

  // The move target of that number has been reached.
  void UpdateMoveTarget(int _curIndex);
  void MoveTarget_EndArea();
  void InitTarget_EndArea();
  // Puts it on the ground below it.
  static SceneObject& AllocateTargetPositon(SceneObject& _trans);

  E_TagDefine tag = E_TagDefine::PLAYER;
  Ref<StageArea> currentActiveArea;
  bool isAreaLock = false;
  Ref<SceneObject> destMoveTarget, endAreaTarget; // where heroes on auto walk to
  bool isEndArea = false; // to the second one
  bool isShowEvent = false; // they stand still
  bool activate_cutscene = false; // also that of a special skill

 private:
  std::vector<Ref<MoveTargetArea>> listMoveTarget;
  int destMoveTargetIndex = 0;
};
