#pragma once
#include "combat/fight_director.h"
#include "combat/units/target_tag.h"
#include "stage/events/event_stage.h"
#include "stage/run/stage_info.h"

class MoveTargetArea;

// Leads the heroes through the stage's areas, which are below this object. Only one area at a time runs its
// events and is notified about monsters.
class StageManager : public FightDirector {
 public:
  static inline Ref<StageManager> instance;

  static void Describe(Kind<StageManager>& kind);
  void OnCreate() override;

  // Notify the current area's event. Do nothing before the first area has started.
  void KillMonster(SceneObject& object) const override;
  void SummonMonster(std::int32_t index, int count, MonsterController& con) const override;
  bool IsFinishing() const override { return GetCurrentEventType() == E_EVENT_TYPE::FINISH; }
  E_EVENT_TYPE GetCurrentEventType() const;

  // Returns false if another area holds the lock.
  bool SetArea(StageArea& area);
  void BossRaidActivate() const override;
  bool Notices(const Collider& other) const;

  // Called when a hero has reached the move target with that number.
  void UpdateMoveTarget(int currentIndex);
  void MoveTarget_EndArea();
  void InitTarget_EndArea();
  // Moves the object down to the ground.
  static SceneObject& AllocateTargetPositon(SceneObject& trans);

  E_TagDefine tag = E_TagDefine::PLAYER;
  Ref<StageArea> currentActiveArea;
  bool isAreaLock = false;

 private:
  std::vector<Ref<MoveTargetArea>> listMoveTarget;
  int destMoveTargetIndex = 0;
};
