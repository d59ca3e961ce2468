#pragma once
#include "combat/fight_teacher.h"

class Event_Stage;
class Event_Stage_Tutorial;
enum class QuestTutorial : std::int32_t;
enum class SingleDungeonType : std::int32_t;

// Interface of the tutorial for stages, and for windows that a lesson leads through. Receives reports from
// the events of the first battle.
class StageTeacher : public FightTeacher {
 public:
  static inline Ref<StageTeacher> instance;

  // Returns null unless a tutorial runs.
  static Ref<StageTeacher> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }

  // Starts the lesson about a game mode, unless the player knows it.
  virtual void ContentDungeonTutorialStart(int tutorialId) = 0;
  // Returns true if the lesson that runs now is about that game mode.
  virtual bool GetSingleDungeonTutoState(SingleDungeonType type) const = 0;
  virtual bool IsQuestTutorialState(QuestTutorial type) const = 0;
  virtual void TutorialFreeCheck(bool value) = 0; // a free draw skips the question about its price
  virtual void GachaCloseTuto() = 0; // call this when the player has seen what he has drawn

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
