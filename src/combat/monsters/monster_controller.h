#pragma once
#include "combat/units/aggro.h"
#include "combat/units/unit_controller.h"
#include "player/stats/battle_attribute.h"

class MonsterHashData;
class MonsterStateManager;
class UI_WorldMapMonsterNickName;
enum class E_MonsterState : std::int32_t;

struct MonsterSkillInfo {
  std::int32_t skill_id = 0; // 0: the slot is empty
  float skill_cool = 0;
  int summonindex = 0; // row in the stage's table of monsters
  int summoncount = 0, summoncountMax = 0; // monsters summoned at a time, and in total
};

// A monster in a stage. Chooses the reaction to each hit, shows the monster's health, and lets it die. The
// object is used again for other monsters, so everything that a death changes has to be reset.
class MonsterController : public UnitController {
 public:
  static constexpr std::size_t shortSkill = 0, longSkill = 1; // slots in `m_MySkillList`

  static void Describe(Kind<MonsterController>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override { DetachHpBar(); }

  using UnitController::Hit;
  void Hit(const Hit_Data& hitData) override;
  void KnockDownHit(const Hit_Data& hitData) override;
  void BossHit(const Hit_Data& hitData);
  bool UIRaceDamage(const std::vector<AttibuteDamage>& lst) override;
  bool DotDamage(int hpType, int damage, E_PoolObjectType type, E_DAMAGE_TPYE damageType) override;
  // Pushes the monster away from that point, if it can be pushed.
  void KnockBack(const Vec3& targetpos, float distance);
  // Moves the monster to `place`, or to the edge of the ground if that is in the way.
  void SlideTo(const Vec3& place);
  // Lets a hero grab the monster. Returns false if it is dead or about to explode.
  bool BackHold();
  void Killed();
  void Die(bool isdie2);
  // Returns true for monsters that explode instead of dying at 0 health.
  bool SkillToDie() const;
  bool IsBlowingUp() const { return unitData->hp < 1 && SkillToDie(); }

  // Damage number, name plate, and gauges of the HUD.
  void ShowFrozen(bool frozen) const; // for the frame on the HUD that shows this monster
  void ShowHit(const HitOutcome& outcome, bool postsEvent = true);
  void UpdateUIDamage(int damage, float iscri);
  void Setinfo();
  void AttachHpBar();
  void DetachHpBar();
  void ShowTargetMark(bool targetVisible) { targetMark->SetActive(targetVisible); }

  Ref<SceneObject> target() { return aggro_controller.GetTarget(); }
  Ref<BattleAttribute> battleAttribute() const { return Object().Get<BattleAttribute>(); }
  bool LetsHeroesOut() const override { return true; }
  bool IsBoss() const { return battleAttribute()->monsterType == MonsterType::BOSS; }
  // Returns null if the slot is empty.
  MonsterSkillInfo* Skill(std::size_t slot);
  int& Summoned(std::size_t slot) { return slot == longSkill ? SummonMaxCountLong : SummonMaxCount; }

  void Hold(bool value) { IsTutorialHold = value; }
  void TutorialEscape(bool value) { IsTutorialEscape = value; }
  void TutorialStun(bool value) { IsTutorialStun = value; }

  Ref<MonsterHashData> hashData;
  Ref<MonsterStateManager> stateMgr;
  Ref<SceneObject> targetMark; // place of the monster's name plate and damage numbers
  Ref<UI_WorldMapMonsterNickName> hpBar;
  AggroController aggro_controller;
  int m_KnockBackIs = 0; // 1: the monster can be pushed
  Vec3 m_KnockBackNormalPos{0};
  float m_AttackMaxCoolTime = 0; // seconds between two attacks
  float m_AttackCoolTime = 0, m_MonSkillCool = 0; // seconds since the last attack, and the last skill
  std::vector<MonsterSkillInfo> m_MySkillList;
  Vec3 OldPosion{0};
  // Number of monsters summoned so far with the short skill and with the long skill.
  int SummonMaxCount = 0, SummonMaxCountLong = 0;
  bool IsTutorialHold = false, IsTutorialEscape = false, IsTutorialStun = false;

 private:
  E_MonsterState ReactionTo(const Hit_Data& hit) const;
  bool FlinchesFromTick() const;
  void ConcludeHit(const Hit_Data& hit);
  bool IsPastHarm();
  void CheckBossLesson() const;
  void ShowHp(int before, int after, bool postsEvent = true);
  void RandCoin(MonsterType type);
  Routine RaceDamage(std::int32_t id, int damage);
  Routine DieRoutine(bool isDelayed);

  // Called by events in the monster's animations.
  void EventAniKeySound(const std::string& soundName);
  void MonsterEventAni_AppearStart();
  void MonsterEventAni_AppearEnd();
  void AniEventAnythingEffectPlay(const std::string& name);
  void Ignore() {}
};

void ShakeStageCamera(float power);
