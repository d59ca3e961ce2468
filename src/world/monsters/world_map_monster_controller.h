#pragma once
#include <deque>
#include <span>

#include "combat/units/unit_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/monsters/world_map_monster_state.h"

class MonsterHashData;
class WorldMap_BuffState;
struct ClipEvent;
struct Receive_GrabStruck;
struct Receive_Monster_Reward_Info;
struct Receive_SkillAttack;
struct TableDataWorldMonster;
struct vector2;

enum class e_MonsterType : std::int32_t { NORMAL, GUARDIAN, BONGINSEOK, TRAP };

enum e_MonsterClassType : std::int32_t {
  TABLE_CLASS_NORMAL,
  TABLE_CLASS_FIELD_BOSS_LOW,
  TABLE_CLASS_FIELD_BOSS_MID,
  TABLE_CLASS_FIELD_BOSS_HIGH,
  TABLE_CLASS_RAID_BOSS
};

struct WorldMap_MonsterSkillInfo {
  std::int32_t skill_id = 0; // 0 for an empty slot
};

// A monster, boss or trap of a field. The server decides what it does and how it is hurt. This class only
// shows it.
class WorldMap_Monster_Controller : public UnitController {
 public:
  using Elements = std::span<const int>; // parts of a damage, one for each element

  // Start and end (world_map_monster_controller.cpp).

  static void Describe(Kind<WorldMap_Monster_Controller>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDestroy() override;

  virtual void Activate();
  void Deactivate(bool stopRoutines);
  void ClearAllPacket();
  void ClearData();
  void SetMonterNormalAttack(std::int32_t skillID) { normalAttackId = skillID; }
  void SetMonsterSkill(std::int32_t id);
  void UpdateMaxHP(int most);
  void SetEnableBackHold(int movable);
  void SetReturnMove(bool returns) { returnMove = returns; }
  void SetDropItemInfo(std::shared_ptr<Receive_Monster_Reward_Info> info) { dropInfo = std::move(info); }
  bool BringsLevelUp() const; // returns true until the monster's reward is shown
  void UpdateHashData();
  void SetShadow(bool /*shown*/) {} // nothing calls this

  bool IsDead() const override;
  bool IsObjectDie() const override;
  bool LetsHeroesOut() const override { return !isTrap; }
  std::uint32_t FieldMonsterID() const override { return objectID; }
  bool PossibleAttackState() const;
  // If the setting for effects isn't at its highest, only the hero's target shows them.
  bool IsEffectVisible() const override;
  bool IsEffectVisible(std::uint32_t attackerID) const;
  // Returns true if the monster kills itself with a timed skill.
  bool SkillToDie() const;

  void UpdateMoveStateData();

  void AddStateAttribute(int buffID, float lifeTime, float value);
  void SetBuffEffect(EffectType type); // only for the shield of a raid boss
  void ViewBead();

  // Attacks, and the events of their clips (monster_attacks.cpp).

  void SetNormalArrowStrike(std::shared_ptr<Receive_Archer_NormalAttack> attack);
  void NormalAttack(float angle);
  void LongAttack(const std::shared_ptr<Receive_Archer_NormalAttack>& attack, float /*angle*/);
  void LookAttackTarget(const SceneObject& target);
  void AttackStrike(const Receive_SkillStrike& strike) { SkillStrike(strike); }
  void SkillStrike(const Receive_SkillStrike& strike);
  virtual void ActiveTrap(const TableDataWorldMonster& /*row*/) {}
  virtual void TrapAttackStart(const Receive_SkillAttack& attack);
  virtual void TrapAttack(std::shared_ptr<Receive_SkillStrike> strike);

  void AniMonsetSkill_ShortAttack(float angle);
  void StartSkill();
  void AniEventNormalAttack_Effect(int effectIndex);
  void AniEventMonSound(const std::string& name);
  void AniEventMonSoundGroup(const std::string& group);
  void AniEventAnythingEffectPlay(const std::string& path);
  void AniEventRaidSkillMove_Start() { isSkillMove = true; }
  void AniEventRaidSkillMove_Stop() { isSkillMove = false; }
  void AniEventRaidAttack_Start();
  void AniEventRaidAttack_Hit();
  void AniEventRaidAttack_Start_RandomRange(const ClipEvent& event);
  void AniEventRaidAttack_Normal() {}

  // Hits on the monster (monster_hits.cpp). `damage` is the sum of all hits, and `hp` the health that is left
  // afterwards.

  using UnitController::Hit;
  using UnitController::KnockDownHit;
  void Hit(Ref<SceneObject> attacker, std::uint32_t attackerID, int damageType, int damage, std::uint32_t hp,
           int hitCount, Elements elements, bool firstCh);
  void KnockDownHit(Ref<SceneObject> attacker, std::uint32_t attackerID, const vector2& newPos,
                    int damageType, int damage, std::uint32_t hp, int hitCount, int actionType,
                    Elements elements);
  void AddHitInfo(const WorldMap_HitInfo_Detail& hit) { que_Hit.push_back(hit); }
  void HitEvent(); // shows the oldest hit in `que_Hit`
  void NoneOwnerHitEvent(const WorldMap_HitInfo_Detail& hit);
  // Returns true only if it has shown a number.
  bool DotDamage(int hpType, int damage, E_PoolObjectType pool, E_DAMAGE_TPYE) override;

  bool Grab(Ref<SceneObject> /*holder*/);
  void GrabHit(int damage1, int damage2, std::uint32_t hp, Elements elements1, Elements elements2,
               std::uint32_t attackerID);
  void KnockBack(const Vec3& start, float factor);
  void KnockBackOut_LerpAnimTime(const Vec3& start, float t);

  // The monster's data in the HUD (monster_displays.cpp).

  void ShowShieldGauge() const;
  void ShowMonsterInfo(const WorldMap_HitInfo_Detail& hit);
  void ShowMonsterInfo(int damageType, int damage, std::uint32_t attackerID, bool show);
  // Empties the target frame, if it shows this monster.
  void ShowNoHp() const;
  void UpdateUIDamage(int damage, int damageType, std::uint32_t attackerID);
  using UnitController::UIRaceDamageMMO;

  // Death (monster_death.cpp).

  void ReceiveDie();
  void Die(bool isAlternate);
  void DieForce();
  // Returns a hidden monster to the pool at once. Its routines have ended, so no death can be shown.
  void FinishDeath();

  std::uint32_t zenID = 0, objectID = 0; // 0 while the monster is in the pool
  Ref<WorldMap_Monster_State> state;
  Ref<MonsterHashData> hashData;
  Ref<BattleAttribute> battleAttribute;
  Ref<WorldMap_BuffState> buffState;
  Ref<SceneObject> targetMark, skillEffectParent;

  std::deque<WorldMap_MonsterState> que_move_packet;
  std::deque<std::shared_ptr<Receive_SkillStrike>> que_HitPlayer; // hits of a trap on players
  std::deque<std::shared_ptr<Receive_Archer_NormalAttack>> que_hitPlayerArrow;
  std::deque<WorldMap_HitInfo_Detail> que_Hit; // hits that are shown at their attackers' strike points
  std::deque<int> que_newBead;
  std::shared_ptr<Receive_GrabStruck> grabInfo;
  std::shared_ptr<Receive_Monster_Reward_Info> dropInfo;

  e_MonsterType monsterType = e_MonsterType::NORMAL;
  std::int32_t monsterClass = TABLE_CLASS_NORMAL;
  EffectType projectileEffectType{};
  std::vector<WorldMap_MonsterSkillInfo> m_MySkillList;
  std::int32_t normalAttackId = 0;
  bool immune = false; // a trap that can't be targeted
  bool isTrap = false;
  bool isAlliance = false;
  bool noMove = false;
  // Nothing reads m_KnockAirIs and m_KnockOutIs.
  bool m_KnockBackIs = false, m_KnockOutIs = false, m_KnockAirIs = false;
  int maxHp = 0;
  float m_WalkSpeed = 0, animSpeed_walk = 1, animSpeed_attack = 1;
  float grabDistance = 0;
  float CHECKCOLLIDERRADIUS = 0; // nothing reads this

  Vec3 m_KnockBackNewPos{0}, m_KnockBackNormalPos{0};
  std::uint32_t lookTargetID = 0; // first hero who has hit the monster
  std::int32_t attackSkillID = 0;
  int grabHitCount = 0;
  bool isSkillMove = true;
  bool returnMove = false;
  bool awaitsEntrance = false; // the boss stays hidden until his entrance, even if he is in sight
  bool receiveDie = false; // the server has announced its death

 private:
  enum class HitSource { Forced, Queued, Ownerless };

  bool IsTargeted() const;
  Ref<SceneObject> TargetMarker() const;
  bool LoadSkill(std::int32_t id);
  Ref<SceneObject> FetchSkillObject(std::int32_t skillID);
  bool Cast(std::int32_t skillID);

  bool IsRaidBossUnit() const;
  bool IsBursting() const;
  bool TakeDetail(const WorldMap_HitInfo_Detail& hit);
  void React(HitSource source);
  void DropCounteredStrike(Ref<SceneObject> attacker);
  Vec3 AtOwnHeight(float x, float z) const;
  void BePulled(Ref<SceneObject> puller, const Vec3& place);
  void TakeGrabHit(int damage, int hpShown, std::uint32_t attackerID);
  void SlideTo(const Vec3& place);

  void ShowImpact(bool onShield, std::uint32_t attackerID);
  void ShowNumbers(int damage, Elements elements, int damageType, std::uint32_t attackerID);
  void ShowPlateHp(int hp) const;
  void OpenInfoBar(std::uint32_t attackerID) const;
  void ShowCritical(int damageType, std::uint32_t attackerID) const;
  void ShowLoss(int damage) const;
  bool CanShowNumbers() const;
  Routine HitShieldEffect();

  void RequestDeath();
  void PayReward();
  void ReturnToPool();
  Routine DieMessageNetwork();
  Routine DieRoutine(bool isAlternate);

  RoutineHandle forcedDeath;
};

// Drops a bead. Grade 0 means that there is none. The bead is only visible if the unit's effects are.
void DropBead(const UnitController& unit, int grade, const Vec3& place);
