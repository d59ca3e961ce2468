#pragma once
#include "combat/fight_teacher.h"

class Event_Stage;
class Event_Stage_Tutorial;

// Interface of the tutorial for stages. Receives reports from the events of the first battle.
class StageTeacher : public FightTeacher {
 public:
  static inline Ref<StageTeacher> instance;

  // Returns null unless a tutorial runs.
  static Ref<StageTeacher> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }

  // Starts the lesson about a game mode, unless the player knows it.
  virtual void ContentDungeonTutorialStart(int tutorialId) = 0;
  virtual void InGameTutorialStart() = 0; // starts the first battle
  virtual void TutorialSceneLoadEnd() = 0;
  virtual void IngameTutoNext(Ref<Event_Stage_Tutorial> currEvent) = 0;
  virtual void InGameTutorialMonsterSpawn(Event_Stage& curevent) = 0;
  virtual void InGameTutorialNormalAttackSuccess() = 0;
  virtual void InGameTutorialChargeAttackSuccess() = 0;
  virtual void InGameTutorialSkillSuccess() = 0;
  virtual void InGameTutorialGrabSuccess() = 0;
  virtual void ChargeAttackToolTipPush(int monsterCount) = 0;
  virtual void AttackAreaDataReset() = 0;
  virtual void FirstGuideEffect() = 0;
  virtual void BossDefeated() = 0;
};
