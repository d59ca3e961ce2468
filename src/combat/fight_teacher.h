#pragma once
#include "engine/scene/component.h"

// Interface of the tutorial for fights. Says what the hero may do now, and receives reports of what he did.
class FightTeacher : public Component {
 public:
  static inline Ref<FightTeacher> instance;
  // The buttons that a lesson can lock.
  enum class SubUIImg : std::int32_t { Attack, Escape, Shinmu, Skill, Max };
  // The steps of the first battle.
  enum class InGameTutorial : std::int32_t {
    NONE,
    START,
    FIRST_NPC_TALK_PUSH,
    FIRST_NPC_TALK,
    NORMAL_ATTACK,
    CHARGE_ATTACK,
    SKILL,
    THIRD_FREE_BATTLE,
    MOVE_AREA,
    GRAB,
    BOSS_FREE_BATTLE,
    BOSS_TALK,
    ESCAPE,
    BOSS_FREE_BATTLE_2,
    SHINMU,
    END
  };

  // Returns null unless a tutorial runs.
  static Ref<FightTeacher> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }
  // Returns true outside of a tutorial.
  static bool Allows(SubUIImg button) { return !Running() || instance->TutorialButtonCheck(button); }

  virtual bool IsTutorial() const = 0;
  virtual bool TutorialButtonCheck(SubUIImg button) const = 0;
  // Reports that the hero has done what this step teaches.
  virtual void CurrEventSuccess(InGameTutorial type) = 0;
  virtual bool GetSuccessCheck() const = 0;
  virtual void SuccessCheckOff() = 0;
  // Report that the hero is near enough to grab the monster, or has moved away.
  virtual void GrabRangeIn() = 0;
  virtual void GrabRangeOut() = 0;
  virtual bool TeachesGrab() const = 0;
  virtual void MonsterAttackStop(bool value) = 0;
  virtual void InGameTutorialEscapeSuccess() = 0;
  virtual void InGameTutorialShinmuSuccess() = 0;
  virtual void BossEvent() = 0;
  virtual void BossCutSceneEnd() = 0;
  // Creates the player's team for the first battle, which the server doesn't send.
  virtual void MakeTeam() = 0;

  bool bossEventCheck = false; // the boss has lost enough health for the last lesson to start
  float ChaseDis = 50; // chase distance of monsters that the lesson releases
};
