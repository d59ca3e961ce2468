#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "combat/skills/skill_info.h"
#include "combat/skills/skill_manager.h"
#include "combat/units/target_tag.h"
#include "engine/scene/object.h"
#include "player/stats/attribute_data.h"
#include "player/stats/unit_data_type.h"

class PlayerUnitController2;
class StatusData;
struct CSkillV;
struct DropOrbInfo;
struct TableDataJobStep;
struct TableDataStageMonsters;
enum class E_BUTTONS : std::int32_t;
enum class E_PC_SKILL : std::int32_t;
enum class E_PC_State : std::int32_t;
enum class EffectType : std::int32_t;
enum class OrbType : std::int32_t;
enum class StateAttribute : std::int32_t;

// Present effects of the state attributes on a unit.
struct UnitState_Skill {
  bool IsSturn = false; // stunned
  float IsSlowvalue = 0; // nothing reads this
  float IsSlowAttackValue = 0; // factor for the unit's speeds; 0: not slowed
  bool IsStaminabarrier = false;
  int barrierHP = 0; // damage that the barrier can still absorb
  bool IsFreeze = false;
};

// A unit's speeds before bonuses and slows.
class UnitMagnification : public Component {
 public:
  static void Describe(Kind<UnitMagnification>& kind);

  float attackSpeed = 0, moveSpeed = 0;
};

// Values of a fighter, such as health, speeds and skills. Each topic has its own source file. Units of fields
// have a WorldMap_UnitData, whose `statusData` is null. All calculations with the status, such as the damage
// formulas, are only for stages.
class UnitData : public Component {
 public:
  static constexpr int skillSlots = 5;
  using SlotValues = std::array<std::int32_t, skillSlots>;

  static void Describe(Kind<UnitData>& kind);

  // Defined in unit_data.cpp.

  // Initialises a unit of a stage. A hero needs his status, or the nickname that leads to his status in the
  // stage's team. A monster needs its row.
  virtual void Initialize(std::int32_t unitIndex, int level, const std::string& nickName,
                          const TableDataStageMonsters* status, std::shared_ptr<StatusData> statusData);
  // Initialises a unit of a field. The units of fields override this function and the next one.
  virtual void Initialize(std::int32_t /*_unitID*/, float /*_moveSpeed*/, float /*_attackSpeed*/,
                          std::span<const std::uint16_t> /*_selectSkills*/, bool /*isLocal*/) {}
  virtual void Clear() {}
  // Turns this unit into the transformed form of that hero.
  void SetShinmu(const UnitData& data, float addDamage, float attackSpeed, float moveSpeed);

  bool IsHero() const { return unitType == UnitDataType::PLAYER || unitType == UnitDataType::AI_PLAYER; }
  std::string unitName() const;
  std::int32_t attribute() const;
  const ::DropOrbInfo* DropOrbInfo() const; // random result; null if nothing drops
  std::string_view GetTargetTag_String() const { return TagOf(targetTag); }

  // The next four functions only change the values. Call `AnnounceHeroHP` to show a hero's health in a
  // stage's HUD.
  void InitializeHP(int hp, int maxHp) { SetUnitHP(hp, maxHp); }
  void SetUnitHP(int hp, int maxHp);
  void SetHP(int hp_) { hp = hp_; }
  void AddHP(int value) { hp = AddPoint(hp, maxHp, value); }
  static int AddPoint(int curValue, int maxValue, int addMount) {
    return std::min(curValue + addMount, maxValue);
  }
  float GetHPUIGage() const;
  void Swap() { ++hp; } // adds 1 health; called each second for the partner who waits outside of the fight
  void RecoveryHP();
  void Revival();
  void Revival_World();
  // Notifies the HUD of a hero's health.
  void AnnounceHeroHP() const;
  void SetCurrentRechargeShieldHP(int shieldHp) { rechargeShieldHp = shieldHp; }
  void SetUnitRechargeShieldHP(int shieldHp, int shieldMaxHp);
  void HitRechargeShieldDamage(int damage) { rechargeShieldHp = std::max(rechargeShieldHp - damage, 0); }

  void UpdateRecovery(int state, bool isBtnPress);
  void RecoverySP();
  // Returns the stamina that an action needs; for continuous actions, the amount for the present frame.
  static float GetConsumeSp(E_PC_State state);
  bool SpActionEnable(E_PC_State state) const { return GetConsumeSp(state) <= static_cast<float>(sp); }
  bool SpAction(E_PC_State) const { return true; } // always true, so the callers' branches for "no" never run
  static int GetConsumeMp(E_PC_SKILL state);
  bool MpAction(E_PC_SKILL state); // uses the mana, or returns false if there isn't enough
  bool MpAction_Skill(std::int32_t /*id*/);
  void CatchOrb(OrbType type, int mount);
  static void SetSoul(float soulPower); // adds to the HUD's gauge for the transformation

  void UpdateUnitSpeed();
  void AddExp(int /*exp*/) { UpdateUnitSpeed(); }

  void SetJobStep(int step) { jobStep = step; }
  static const TableDataJobStep* GetJobInfo(std::int32_t classID, int jobStep);
  int GetNormalAttackMaxCount() const;
  int GetBTypeComboMaxCount() const;
  float GetChargeCoolTime() const;
  std::int32_t GetSpecialActionSkillID() const;

  // Defined in unit_skills.cpp.

  void SetMonsterSkill(std::int32_t id, float coolTime, int summonIndex, int summonCount, int summonMax);
  void SetActiveRune(std::int32_t skillId, int useType, bool isSet);

  virtual void SetSkillCoolTime(std::int32_t unitId, std::int32_t skillId, const std::string& nickname,
                                int level);
  void SetSkillCoolTime(const std::string& skillID, float coolTime) { dic_skillCoolTime[skillID] = coolTime; }
  void SetRemainCoolTime(const std::string& skillId, float time) { dic_remainTime[skillId] = time; }
  // Return -1 if the skill has no cool-time.
  float GetSkillCoolTime(const std::string& skillId) const;
  float GetRemainCoolTime(const std::string& skillId) const;
  void ClearSkillCoolTimeData();

  // Returns the charge that fills a slot's gauge. Index 5 is the gauge for the transformation.
  int FindSpecialSkillMaxValue(int skillIdx) const;
  bool GetUserSpecialSkill(int skillIndex) const; // returns true if the slot's special skill is charged
  // Returns the slot's special skill if it is charged, or else the normal one.
  std::int32_t GetUserSkillID(int skillIndex) const;
  // Adds `charge` to the gauge of the button's special skill. Returns true if that skill is ready now.
  virtual bool AccumSkillSpecialCharge(E_BUTTONS button, int charge, float accumulationMax);
  void ClearSpecialSkillCharge(int skillIndex);

  void SetSkillEffectParentRoot();
  // Returns the skill's object, and loads it at the first call. `st` is the kind of holder; see
  // SkillManager::init.
  virtual Ref<SceneObject> FetchPrefab(std::int32_t skillID, int st);
  Ref<SceneObject> LoadedPrefab(std::int32_t skillID) const;
  void SetActiveSkill(std::int32_t skillID, const Vec3& pos, const Quat& rot, bool st = true,
                      bool isAutoRelease = true);
  // Shows one effect of a hero's skill. `fxChildIndex` is the index of the effect, which is a child of
  // the skill's object.
  virtual void SetActiveSkill_Character(std::int32_t skillID, const Vec3& pos, const Quat& rot, bool st,
                                        int fxChildIndex, bool isFinish, bool isAutoRelease);
  virtual void Release(Ref<SceneObject> obj);
  // Hides an effect when it has ended. Also hides `whole` then.
  void ReleaseLater(SceneObject& effect, Ref<SceneObject> whole = {});
  void NowReleaseSkill(std::int32_t skillID, int fxChildIndex);

  // Functions of the attacker, defined in damage_formulas.cpp.

  // Returns the damage of one hit. May also give the target state attributes, and the target may reflect it.
  float GetDamage(int combo, UnitData& targetData, float criticalDamage, std::int32_t skillID);
  float GetDamage_Player(int combo, UnitData& targetData, float criticalDamage, std::int32_t skillID);
  float GetDamage_Monster(int /*combo*/, UnitData& targetData, float criticalDamage, std::int32_t skillID);
  float GetDamage_Shinmu(int combo, const UnitData& targetData) const;
  // Returns a random result, or 0 if the hit isn't critical. The target's resistances weaken it.
  float GetCriticalDamage(const UnitData* target = nullptr) const;
  float GetApplySkillDamage(float damage, std::int32_t skillID, UnitData& target);
  void GetApplyNormalDamage(float damage, UnitData& target);
  float GetNormalAttackdam(int comb) const;
  std::vector<AttibuteDamage> GetRaceDamage(float damage, const UnitData& targetData) const;
  static bool CheckReflect(const UnitData& targetData, float damage);
  // Nothing calls this.
  static bool CheckImmune(const UnitData& targetData) { return targetData.CheckImmune(); }
  // Functions of the target.
  float GetDefence() const;
  bool CheckAvoid() const;
  bool CheckImmune() const;
  void HitDamage(int damage);

  // Defined in state_attributes.cpp. `num` is a StateAttribute as a number, as in the tables.

  // An attribute ends in one of five ways, and always when the unit dies:
  // - POISON_DOT, BLEEDING, ELECTRIC, HEAL_DOT: with their last tick.
  // - SLOW, ATK_DAM_BUFF, RETURNSOUL_BUFF: by a delayed call.
  // - STUN, FREEZE: with the unit's state of that name, which counts their time down.
  // - STAMINA_BARRIER: when it has absorbed its damage.
  // - INCREASE_DEF, INCREASE_ATTACK_SPD: when the skill object that gave them withdraws them.
  virtual void AddStateAttribute(UnitData& attacker, std::int32_t skillID, int num, float time, float value);
  virtual void DelStateAttribute(int num);
  void DelStateAttribute(int num, bool isCompulsion);
  void DelStateAttribute(StateAttribute type) { DelStateAttribute(static_cast<int>(type)); }
  void AllDelStateAttribute();
  // Returns null if the unit lacks the attribute. The pointer is valid until an attribute
  // is added or removed.
  AttrbuteInfo* FindStateAttribute(StateAttribute type);
  // Call it for a hero who enters the fight: the buff icons then show his attributes.
  void RefreshBuffIcons();
  // Subtracts this frame from the attribute's time. Returns false if the time is over or the unit doesn't
  // have the attribute.
  bool RunDown(StateAttribute type);
  static void CompulsionReleaseEffect(std::int32_t skillId);
  void SetDurationEffect(int /*num*/, EffectType type, std::string_view posnode, std::string_view searchNode,
                         bool isShow);
  Routine DelayProcess(float time, StateAttribute type);
  // Functions of the attacker: whether an attribute takes effect, for how long and how strongly.
  bool SkillDuration(const Skill_Info& info, const UnitData& target, bool skillbookst) const;
  bool NormalDuration(StateAttribute attribute, const UnitData& target) const;
  float DurationTime(int attribute, float attributeTime, const UnitData& target) const;
  float DurationValue(int attribute, float attributeValue, const UnitData& target, float damage) const;
  static float GetHealValue(const UnitData& attacker, std::int32_t skillID, StateAttribute type);

  // Identity.
  UnitDataType unitType = UnitDataType::NONE;
  std::int32_t unitId = 0;
  std::int32_t monster_type = 0; // type in the stage's row
  bool IseventBoss = false;
  int spawn_index = 0;
  int jobStep = 0;
  E_TagDefine targetTag{};
  std::shared_ptr<StatusData> statusData; // a hero shares the status with the stage's team

  // Present condition.
  int hp = 0, sp = 0, mp = 0;
  int maxHp = 0, maxSp = 0, maxMp = 0;
  int rechargeShieldHp = 0, rechargeShieldMaxHp = 0; // shield of a raid boss
  int demonformGauge_amount = 0;
  float increaseDamage = 0; // the transformed hero's damage is multiplied by this
  bool IsImmune = false; // the next hit does no damage
  bool IsSturn_OK = true; // the unit can be stunned
  OrderedMap<std::int32_t, AttrbuteInfo> m_SkillAttribute;
  UnitState_Skill m_unitstate_skill;

  // Speeds: calculated ones, and ones from the template.
  float moveSpeed = 0, attackSpeed = 0, walkSpeed = 0, dashSpeed = 0;
  float rotationSpeed = 0, walkAccel = 0;
  float battleDashSpeed = 0, battleAccel = 0;
  float dashDis_MIN = 0, dashDis_MAX = 0;
  float dash_max_time = 1;
  float vehicle_height = 0.7f;

  // Attacks.
  float chargeAttackTime = 0;
  bool isChargeOn = false;
  std::int32_t specialActionID = 0, chargetAttackID = 0;

  // Skills.
  std::map<std::int32_t, Skill_Info> dic_skillInfo;
  std::map<std::int32_t, Ref<SceneObject>> dic_skillPrefab;
  // Full and remaining cool-time of each skill. The key is the skill's id as a decimal number.
  std::map<std::string, float> dic_skillCoolTime, dic_remainTime;
  SkillManager m_skillmanager;
  std::int32_t currentUseSkillID = 0;
  SlotValues skill_ID{}, special_skillID{}, special_skillAmount{}, special_SkillMax{};
  SlotValues curPossibleSkill{}; // skill whose cool-time is shown for each slot
  Ref<SceneObject> skillEffectParent, skillEffectParentTop, skillEffectParentBottom;

 protected:
  // Ends the barrier, and removes its effect. The effect's name is the number `shellName`.
  void BreakBarrier(std::int32_t shellName);
  // Returns the record of the skill. If there is none, creates it with that level.
  Skill_Info& KnowSkill(std::int32_t id, int level);

 private:
  Ref<PlayerUnitController2> HeroController() const;
  // Returns true for the hero whose gauges and icons the HUD shows.
  bool IsPlayersHero() const;
  void TakeStatus(std::int32_t unitIndex, int level, const std::string& nickName,
                  const TableDataStageMonsters* row, std::shared_ptr<StatusData> given);
  void InitializeHero(std::int32_t unitIndex, const std::string& nickName);
  void InitializeSkillSlot(int slot, CSkillV& learnt, const std::string& nickName);
  void InitializeMonster(const TableDataStageMonsters* row);
  bool LoadMonsterSkill(std::int32_t id);
  Routine ReleaseRoutine(Ref<SceneObject> effect, Ref<SceneObject> whole);
  void ShowMp() const;

  void TakeReflected(float damage, float criticalDamage);
  void LogDamage(const UnitData& target, float damage) const;

  bool RecordAttribute(const UnitData& attacker, std::int32_t skillID, StateAttribute type, float time,
                       float value);
  bool BeginAttribute(const UnitData& attacker, StateAttribute type, const AttrbuteInfo& record);
  bool CanFreeze() const;
  void RestoreSpeed();
  bool EndAttribute(StateAttribute type, AttrbuteInfo& record);
  void ShowBuffIcon(StateAttribute type, const AttrbuteInfo& record) const;
  void HideBuffIcon(StateAttribute type) const;
  void DamageTick(StateAttribute type);
  void PoisonProcess();
  void BleedingProcess();
  void ElectricProcess();
  void DotHealProcess();
  void SlowProcess();
  void Atk_Dam_BuffProcess();
  void ReturnSoulProcess();

  std::map<StateAttribute, double> attributeEnds; // end of each attribute in game time
};
