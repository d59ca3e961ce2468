#pragma once
#include <map>

#include "engine/scene/component.h"

class Event_Stage;
class Event_Stage_Tutorial;
template <class T>
class Kind;
enum class SingleDungeonType : std::int32_t;

// Not built yet.
class TutorialManager : public Component {
 public:
  static inline Ref<TutorialManager> instance;

  static void Describe(Kind<TutorialManager>&) {}
  void OnCreate() override { instance = *this; }

  static bool IsRunning() { return instance && instance->IsTutorial(); }
  bool IsTutorial() const { return IsTutorialState; }

  // Which dungeon tutorials the player has seen.
  void InitDungeonTutorialInfo(std::map<int, bool> /*seen*/) {}
  void ContentDungeonTutorialStart(int /*lesson*/) {}

  bool IsTutorialState = false;
  bool bossEventCheck = false;
  float ChaseDis = 0;

  // Not built yet.
  bool Initialize() { return true; }
  void SetTutorialComplete(int /*lesson*/) {} // of a quest that is over
  void ResetTutorialComplete() {}
  void QuestTutorialStart(int /*lesson*/) {}
  void TutorialEnd() { IsTutorialState = false; }
  void TutorialSceneLoadEnd() {}
  void TouchTutorialNextStep() {}
  void InGameTutorialStart();
  bool GetSingleDungeonTutoState(SingleDungeonType /*taught*/) const { return false; }
  void TutorialCriticalExit() { IsTutorialState = false; }
  // None unless a tutorial runs.
  static Ref<TutorialManager> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }

  // The lessons of the fight. Not built yet.
  enum class SubUIImg : std::int32_t { Attack, Escape, Shinmu, Skill, Max };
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
  // Outside of a tutorial every button is allowed.
  static bool Allows(SubUIImg button) { return !Running() || instance->TutorialButtonCheck(button); }
  bool TutorialButtonCheck(SubUIImg) const { return !TalkState; }
  void CurrEventSuccess(InGameTutorial) {}
  void SuccessCheckOff() {}
  void ComboPush() {}
  void ComboPushSuccess() {}
  void ChargeAttackTextBoxSecond() {}
  void GrabRangeIn() {}
  void GrabRangeOut() {}
  bool TeachesGrab() const { return false; }
  bool GetSuccessCheck() const { return false; }
  void MonsterAttackStop(bool /*stop*/) {}
  void InGameTutorialEscapeSuccess() {}
  void InGameTutorialShinmuSuccess() {}
  void BossEvent() {}
  // What the events of its stage report.
  void IngameTutoNext(Ref<Event_Stage_Tutorial> /*currEvent*/) {}
  void InGameTutorialMonsterSpawn(Event_Stage& /*curevent*/) {}
  void InGameTutorialNormalAttackSuccess() {}
  void InGameTutorialChargeAttackSuccess() {}
  void InGameTutorialGrabSuccess() {}
  void InGameTutorialSkillSuccess() {}
  void ChargeAttackToolTipPush(int /*monstersLeft*/) {}
  void AttackAreaDataReset() {}
  void FirstGuideEffect() {}
  void BossCutSceneEnd() {}

  bool TouchTutorialState = false, TalkState = false;
};
