/*
 * Manages the timed attributes, such as stun, poison or healing, that skills put on a unit.
 * AddStateAttribute checks whether the unit can take one, RecordAttribute stores it in
 * m_SkillAttribute, and BeginAttribute sets its flags and stats. The tables `looks` and
 * `damagesOverTime` supply effects and the names of delayed calls, which count the time down or
 * end the attribute. DelStateAttribute undoes all this and deletes the record if EndAttribute
 * agrees. The functions from SkillDuration to GetHealValue calculate chance, time and strength
 * from the units' stats and store nothing.
 */
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/skills/skill_object.h"
#include "combat/units/unit_data.h"
#include "core/effects/effect_manager.h"
#include "core/pools/pool_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/in_game_events.h"
#include "hud/ui_user_info.h"
#include "player/account/played_stage.h"
#include "player/stats/status_data.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"

namespace {

using enum StateAttribute;
using FX = SoundDefine::FX;

constexpr int runeUseOfAttributes = 2;

// Effects of a state attribute, and the operations that it calls. Attributes without a row
// have none of these.
struct Look {
  StateAttribute type;
  std::string_view node; // the name of its effect below "SkillEffectParent"
  EffectType effect;
  std::string_view sound{}; // played when the attribute starts
  std::string_view tick{}; // the operation that is called each second
  std::string_view end{}; // the operation that is called when its time is over
};

// Rows are found by type, so their order doesn't matter. The operations are called by name, so
// these strings must match the methods of UnitData below. STUN and FREEZE have no operation here.
constexpr Look looks[] = {
    {STUN, "Stun", EffectType::STUN_APPLY, FX::Stun},
    {SLOW, "Slow", EffectType::SLOW_APPLY, FX::Slow, "", "SlowProcess"},
    {POISON_DOT, "Posion", EffectType::POISON_APPLY, "", "PoisonProcess"},
    {HEAL_DOT, "DotHeal", EffectType::HP_APPLY, "", "DotHealProcess"},
    {BLEEDING, "Bleeding", EffectType::BLEEDING_APPLY, "", "BleedingProcess"},
    {FREEZE, "Freeze", EffectType::FREEZE_APPLY, FX::Freeze},
    {ATK_DAM_BUFF, "Atk_dam_buff", EffectType::ADD_ATACKUP, "", "", "Atk_Dam_BuffProcess"},
    {RETURNSOUL_BUFF, "ReturnSoul", EffectType::ADD_RETURNUP, "", "", "ReturnSoulProcess"},
    {ELECTRIC, "Electric", EffectType::ELECTRIC_APPLY, "", "ElectricProcess"},
};

// What one second of damage sounds and looks like. A type with a row here also counts in Hurts, so
// it can be resisted, colours the unit and gets its strength from the damage of the hit.
struct DamageOverTime {
  StateAttribute type;
  std::string_view sound;
  E_DAMAGE_TPYE kind;
  E_PoolObjectType heroNumber, monsterNumber;
};

constexpr DamageOverTime damagesOverTime[] = {
    {POISON_DOT, FX::Poison, E_DAMAGE_TPYE::POSION, E_PoolObjectType::UI_POSIONDAMAGE,
     E_PoolObjectType::UI_POSIONDAMAGE_MONSTER},
    {BLEEDING, FX::Bleed, E_DAMAGE_TPYE::BLEEDING, E_PoolObjectType::UI_BLEEDINGDAMAGE,
     E_PoolObjectType::UI_BLEEDINGDAMAGE_MONSTER},
    {ELECTRIC, FX::Electric, E_DAMAGE_TPYE::ELETRIC, E_PoolObjectType::UI_ELECTRICDAMAGE,
     E_PoolObjectType::UI_ELECTRICDAMAGE_MONSTER},
};

// Works for both tables, because their rows have a member `type`. Returns null for a type without
// a row, which callers also use as a test.
template <class Row, std::size_t count>
const Row* RowOf(const Row (&rows)[count], StateAttribute type) {
  const auto found = std::ranges::find(rows, type, &Row::type);
  return found == std::end(rows) ? nullptr : found;
}

// These attributes change stats through buffStatus instead of setting a flag. BeginAttribute and
// EndAttribute must agree on them, or a buff would be registered and not removed.
bool IsStatBuff(StateAttribute type) {
  return type == INCREASE_DEF || type == INCREASE_ATTACK_SPD || type == ATK_DAM_BUFF ||
         type == RETURNSOUL_BUFF;
}

bool HasIcon(StateAttribute type) {
  return IsStatBuff(type) || RowOf(looks, type);
}

// FREEZE has no damage each second, but its value is a share of the hit's damage too, see
// DurationValue.
bool Hurts(StateAttribute type) {
  return type == FREEZE || RowOf(damagesOverTime, type);
}

// Returns true for attributes that colour the unit. Units can resist these, and the stun.
bool IsCondition(StateAttribute type) {
  return type == SLOW || Hurts(type);
}

// Stats about an attribute: a stat's id is the attribute's id plus one of these values. Stats for resisting
// it are another 100 higher.
enum class Aspect { Chance = 1000, Time = 2000, Value = 3000 };

float Own(const UnitData& unit, StateAttribute type, Aspect aspect) {
  return unit.statusData->GetConditionData(static_cast<int>(type) + static_cast<int>(aspect));
}

// Returns the hero's own stat, which is added to his skill. Returns 0 for monsters.
float HerosOwn(const UnitData& unit, StateAttribute type, Aspect aspect) {
  return unit.unitType == UnitDataType::PLAYER ? Own(unit, type, aspect) : 0;
}

// For an attribute with the id 5, the time is stat 2005 and the resistance to it is stat 2105. Ids
// from 100 upwards would run into the stats for resistance.
float Resisted(const UnitData& unit, StateAttribute type, Aspect aspect) {
  return unit.statusData->GetConditionData(static_cast<int>(type) + static_cast<int>(aspect) + 100);
}

void Show(UnitData& unit, const Look& look, float seconds) {
  unit.SetDurationEffect(static_cast<int>(look.type), look.effect, look.type == STUN ? "TopEffect" : "",
                         look.node, true);
  if (!look.sound.empty()) SoundManager::Play(look.sound);
  // Use delayed calls instead of routines, because calls continue while a hero is swapped out.
  if (!look.tick.empty()) {
    // If the attribute is added again, the old calls must go first. Otherwise two series would run
    // and the unit would be hurt or healed twice a second.
    unit.CancelCalls(look.tick);
    unit.CallRepeating(std::string(look.tick), 1, 1);
  }
  if (!look.end.empty()) {
    // Replaces the earlier call, so that a renewed attribute lasts for its new time instead of
    // ending at the old one.
    unit.CancelCalls(look.end);
    unit.CallLater(std::string(look.end), seconds);
  }
}

// The call for the end isn't cancelled. If the attribute is gone by then, DelStateAttribute finds
// no record and does nothing, and if it has been added again, Show has already replaced the call.
void Hide(UnitData& unit, const Look& look) {
  unit.SetDurationEffect(static_cast<int>(look.type), look.effect, "", look.node, false);
  if (!look.tick.empty()) unit.CancelCalls(look.tick);
}

// Heals by the amount that a rune adds to each use of a healing skill.
void HealAtOnce(const UnitData& healed, const UnitData& healer, std::int32_t skillID) {
  const auto skill = healer.dic_skillInfo.find(skillID);
  const auto hero = healed.Object().Get<PlayerUnitController2>();
  if (!hero || skill == healer.dic_skillInfo.end() || skill->second.rune_heal_value <= 0) return;
  // Halved in PVE, like the values in AddStateAttribute: a rune value of 300 heals 150.
  const float share = PlayedStage::type == E_StageEventType::PVE ? 0.5f : 1;
  hero->AddHP_Skill(static_cast<int>(skill->second.rune_heal_value * share));
}

} // namespace

// Returns null if the unit doesn't have the attribute. Don't use the pointer after
// DelStateAttribute, which may delete the record.
AttrbuteInfo* UnitData::FindStateAttribute(StateAttribute type) {
  const int id = static_cast<int>(type);
  return m_SkillAttribute.contains(id) ? &m_SkillAttribute.at(id) : nullptr;
}

bool UnitData::RunDown(StateAttribute type) {
  AttrbuteInfo* record = FindStateAttribute(type);
  if (!record || record->m_LifeTime <= 0) return false;
  record->m_LifeTime -= Time().delta;
  return true;
}

void UnitData::AddStateAttribute(UnitData& attacker, std::int32_t skillID, int num, float time,
                                 float value_) {
  const auto type = static_cast<StateAttribute>(num);
  // While a barrier is up, the unit takes no attribute at all, not even healing or a second
  // barrier.
  if (time <= 0 || type == NONE || (type == STUN && !IsSturn_OK) || m_unitstate_skill.IsStaminabarrier)
    return;
  // A stun or freeze ends with the monster's state STUN or FREEZE. Don't add it if the monster lacks that
  // state, or it would never end.
  const auto machine = Object().Get<MonsterStateManager>();
  if (type == STUN && machine && !machine->HasState(E_MonsterState::STUN)) return;
  if (type == FREEZE && !CanFreeze()) return;

  // Healing over time ignores the passed value and is calculated from the healer's stats.
  float value = type == HEAL_DOT ? GetHealValue(attacker, skillID, HEAL_DOT) : value_;
  if (PlayedStage::type == E_StageEventType::PVE) value /= 2;
  if (!RecordAttribute(attacker, skillID, type, time, value)) return;
  if (type == HEAL_DOT) HealAtOnce(*this, attacker, skillID);
  if (type == STAMINA_BARRIER) {
    m_unitstate_skill.IsStaminabarrier = true;
    // The barrier's strength is a share of the current health in ten-thousandths: 5000 health and
    // a value of 2000 give 1000. It uses the passed value, so PVE doesn't halve it.
    m_unitstate_skill.barrierHP = static_cast<int>(static_cast<float>(hp) * value_ / 10000);
    return;
  }

  // Works on a copy, so that the values stay available whatever the calls below do with the stored
  // record.
  const AttrbuteInfo record = *FindStateAttribute(type);
  if (!BeginAttribute(attacker, type, record)) return;
  if (const Look* look = RowOf(looks, type)) Show(*this, *look, time);
  if (const auto controller = Object().Get<UnitController>(); controller && IsCondition(type))
    controller->SetConditionColor(ConditionColorOf(type));
  ShowBuffIcon(type, record);
}

// Stores the attribute on this unit. Returns false if another attribute prevents it.
bool UnitData::RecordAttribute(const UnitData& attacker, std::int32_t skillID, StateAttribute type,
                               float time, float value) {
  const bool own = &attacker == this;
  // ShowBuffIcon needs the moment of the end, because m_LifeTime isn't counted down for each kind
  // of attribute.
  attributeEnds[type] = Time().time + time;
  // A repeated attribute gets the new time and value, they aren't added to the old ones. The
  // record keeps the skill that came first, and the count grows only if the same skill is used
  // again.
  if (AttrbuteInfo* record = FindStateAttribute(type)) {
    record->m_LifeTime = time;
    record->m_Value = value;
    if (record->m_SkillID == skillID) ++record->m_accumulate_count;
    SetActiveRune(skillID, runeUseOfAttributes, own);
    return true;
  }
  // Bleeding and healing over time exclude each other, and bleeding wins: it blocks new healing
  // here and removes existing healing below.
  if (type == HEAL_DOT && FindStateAttribute(BLEEDING)) return false;
  // A unit has either a stun or a freeze. The one that came first stays, and the other is refused.
  if ((type == STUN || type == FREEZE) && (FindStateAttribute(STUN) || FindStateAttribute(FREEZE)))
    return false;
  if (type == BLEEDING) DelStateAttribute(HEAL_DOT);
  m_SkillAttribute[static_cast<int>(type)] = {skillID, time, value, 1};
  if (own) SetActiveRune(skillID, runeUseOfAttributes, true);
  return true;
}

// Starts the attribute's effects. Returns false if it has none on this unit, and is only stored.
bool UnitData::BeginAttribute(const UnitData& attacker, StateAttribute type, const AttrbuteInfo& record) {
  const bool monster = unitType == UnitDataType::MONSTER;
  if (IsStatBuff(type)) {
    if (monster) return false;
    statusData->buffStatus.RegisterBuff(record.m_SkillID, type, record.m_Value);
    // The speed must be updated after the registration, so that the new buff is included.
    if (type == INCREASE_ATTACK_SPD) UpdateUnitSpeed();
    return true;
  }
  if (type == STUN) m_unitstate_skill.IsSturn = true;
  if (type == SLOW && (monster || unitType == UnitDataType::PLAYER)) {
    // Values are in ten-thousandths, and against monsters the attacker's own stat is added. A hero
    // hit with 3000 who resists 2000 gets 1 - 0.3 * (1 - 0.2) = 0.76. RestoreSpeed sets the field
    // back to 0, not to 1.
    const float strength =
        (record.m_Value + (monster ? Own(attacker, SLOW, Aspect::Value) : 0)) * perTenThousand;
    m_unitstate_skill.IsSlowAttackValue =
        1 - strength * (1 - Resisted(*this, SLOW, Aspect::Value) * perTenThousand);
    if (!monster) UpdateUnitSpeed();
  }
  if (type == FREEZE) m_unitstate_skill.IsFreeze = true;
  return RowOf(looks, type);
}

// Neither a monster nor a hero can freeze while knocked down, knocked out, in the air or stunned.
// Units of other types, and those without a state manager, can't freeze at all.
bool UnitData::CanFreeze() const {
  if (unitType == UnitDataType::MONSTER) {
    const auto machine = Object().Get<MonsterStateManager>();
    return machine && machine->HasState(E_MonsterState::FREEZE) && !IsKnockedOrStunned(machine->curState);
  }
  const auto machine = Object().Get<PC_StateManager>();
  if (unitType != UnitDataType::PLAYER || !machine) return false;
  const E_PC_State state = machine->state;
  return state != E_PC_State::KNOCKDOWN && state != E_PC_State::KNOCKOUT &&
         state != E_PC_State::KNOCKFLOATAIR && state != E_PC_State::STUN;
}

void UnitData::DelStateAttribute(int num) {
  const auto type = static_cast<StateAttribute>(num);
  AttrbuteInfo* record = FindStateAttribute(type);
  // Late or repeated calls end here, so callers needn't check whether the attribute still exists.
  if (!record) return;
  SetActiveRune(record->m_SkillID, runeUseOfAttributes, false);
  if (const Look* look = RowOf(looks, type)) Hide(*this, *look);
  // After this line `record` may point to a deleted entry. Everything that needs the record must
  // come before.
  if (EndAttribute(type, *record)) m_SkillAttribute.erase(num);
  if (const auto controller = Object().Get<UnitController>(); controller && IsCondition(type))
    controller->SetNextConditionColor(type);

  // Comes last, so that the total power is calculated after a stat buff has been removed.
  if (const auto hero = HeroController())
    PostInGameEvent<EventParamUpdateBattlePower>(InGameEvent::UpdateBattlePower)
        .SetInfo(static_cast<int>(statusData->GetTotalPower(true)), hero->isAutoChar || !Object().Shown());
}

// Ends the attribute's effects. Returns true if its record should be deleted.
bool UnitData::EndAttribute(StateAttribute type, AttrbuteInfo& record) {
  if (type == STAMINA_BARRIER) {
    BreakBarrier(record.m_SkillID);
    return true;
  }
  if (IsStatBuff(type)) {
    // INCREASE_DEF stays until it has been ended as often as it was counted. With a count of 2,
    // the first call lowers it to 1 and keeps the buff, and the second removes buff and record.
    const bool last = --record.m_accumulate_count <= 0;
    if (type == INCREASE_DEF && !last) return false;
    statusData->buffStatus.UnRegisterBuff(record.m_SkillID);
    if (type == INCREASE_ATTACK_SPD) UpdateUnitSpeed();
    HideBuffIcon(type);
    return last;
  }
  // An attribute without a row had no effects that could be ended here, and its record stays.
  if (!RowOf(looks, type)) return false;

  if (type == STUN) m_unitstate_skill.IsSturn = false;
  if (type == FREEZE) {
    m_unitstate_skill.IsFreeze = false;
    SoundManager::Play(FX::Freeze_Break);
  }
  if (type == SLOW) RestoreSpeed();
  // The icon of ELECTRIC counts down and disappears automatically.
  if (type != ELECTRIC) HideBuffIcon(type);
  return true;
}

void UnitData::BreakBarrier(std::int32_t shellName) {
  m_unitstate_skill.IsStaminabarrier = false;
  if (!skillEffectParent) return;
  // The shell is the child that has the skill's number as its name. It is hidden, not destroyed.
  if (const auto shell = skillEffectParent->Find(std::to_string(shellName))) shell->SetActive(false);
  UnitController::FetchEffectOptionIgnore(EffectType::MONSTER_BARRIER_CRUSH, skillEffectParent->Position(),
                                          noRotation, true);
}

void UnitData::RestoreSpeed() {
  // Must come before UpdateUnitSpeed, just as BeginAttribute sets the value before it updates the
  // speed.
  m_unitstate_skill.IsSlowAttackValue = 0;
  if (unitType != UnitDataType::PLAYER) return;
  UpdateUnitSpeed();
  if (const auto machine = Object().Get<PC_StateManager>()) machine->ResetAniSpeed();
}

void UnitData::DelStateAttribute(int num, bool isCompulsion) {
  const auto type = static_cast<StateAttribute>(num);
  const AttrbuteInfo* record = FindStateAttribute(type);
  // These two buffs have no row in `looks`, so Hide can't remove their effects. The call has to
  // come first, because the skill's id is in the record that is deleted next.
  if (isCompulsion && record && (type == INCREASE_ATTACK_SPD || type == INCREASE_DEF))
    CompulsionReleaseEffect(record->m_SkillID);
  DelStateAttribute(num);
}

void UnitData::AllDelStateAttribute() {
  // Depends on the order of the enumerators: attributes outside this range aren't ended. Numbers
  // that the unit doesn't have are skipped by DelStateAttribute.
  for (int num = static_cast<int>(STUN); num <= static_cast<int>(RETURNSOUL_BUFF); ++num)
    DelStateAttribute(num, true);
}

void UnitData::CompulsionReleaseEffect(std::int32_t skillId) {
  const auto* skill = SkillRow(skillId);
  const auto effects = EffectManager::instance;
  if (!skill || !effects) return;
  // Units that live may have the same skill. Their effects continue.
  const auto continues = [](Ref<SkillObject> part) { return part->Bearer() && part->Bearer()->hp > 0; };
  for (std::size_t index = 0; index < skill->prefabs.size(); ++index) {
    const EffectType type = effects->GetEffectType(SkillEffectName(skillId, index));
    if (type == EffectType::NONE) continue;
    for (const auto& effect : effects->GetActiveEffectList(type)) {
      // One effect may have several parts with different bearers. It is released if none of them
      // is alive, and also if it has no parts.
      if (std::ranges::none_of(SkillObjectsOf(effect), continues)) effects->Release(type, effect);
    }
  }
}

void UnitData::SetDurationEffect(int, EffectType type, std::string_view posnode, std::string_view searchNode,
                                 bool isShow) {
  if (!skillEffectParent) return;
  // An effect that was created once is kept as a child and only switched on and off. If it doesn't
  // exist yet, hiding it does nothing.
  if (const auto effect = skillEffectParent->Find(searchNode)) return effect->SetActive(isShow);
  const auto place = posnode.empty() ? skillEffectParent : skillEffectParent->Find(posnode);
  if (!isShow || !place) return;
  const auto effect =
      UnitController::FetchEffectOptionIgnore(type, place->Position(), place->Rotation(), false);
  if (!effect) return;
  // The effect may appear at another node, such as "TopEffect", but it becomes a child of
  // `skillEffectParent` and gets the searched name. Without this, the search above wouldn't find
  // it and each call would create another.
  effect->SetParent(skillEffectParent);
  effect->name = searchNode;
}

void UnitData::ShowBuffIcon(StateAttribute type, const AttrbuteInfo& record) const {
  if (!IsPlayersHero() || !Object().Shown()) return;
  const int id = static_cast<int>(type);
  // The remaining time, not the full one: an attribute added at second 100 for 10 seconds shows 6
  // if the icon is refreshed at second 104.
  const auto seconds = static_cast<float>(attributeEnds.at(type) - Time().time);
  if (UI_UserInfo::instance) UI_UserInfo::instance->RegisterBuffIcon(id, seconds, record.m_Value);
  PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::RegisterBuff)
      .SetInfo(id, seconds, type == HEAL_DOT ? record.m_Value * 100 : record.m_Value);
}

void UnitData::HideBuffIcon(StateAttribute type) const {
  if (!IsPlayersHero() || !Object().Shown()) return;
  if (UI_UserInfo::instance) UI_UserInfo::instance->UnRegisterBuffIcon(static_cast<int>(type));
  PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::UnRegisterBuff)
      .SetInfo(static_cast<int>(type), 0, 0);
}

// Brings the icons up to date for a hero who has become visible again. While he is hidden,
// ShowBuffIcon and HideBuffIcon do nothing, so changes during that time are missed.
void UnitData::RefreshBuffIcons() {
  for (int num = static_cast<int>(STUN); num <= static_cast<int>(ELECTRIC); ++num) {
    const auto type = static_cast<StateAttribute>(num);
    if (!HasIcon(type)) continue;
    const AttrbuteInfo* record = FindStateAttribute(type);
    record ? ShowBuffIcon(type, *record) : HideBuffIcon(type);
  }
}

void UnitData::DamageTick(StateAttribute type) {
  AttrbuteInfo* record = FindStateAttribute(type);
  if (!record) return;
  // Each call stands for one second. A time of 2.5 leaves 1.5, 0.5 and -0.5, so it causes damage
  // three times.
  const bool over = --record->m_LifeTime <= 0;
  // The type must have a row in `damagesOverTime`, because the result isn't tested for null. This
  // holds for the three callers below.
  const DamageOverTime& damage = *RowOf(damagesOverTime, type);
  SoundManager::Play(damage.sound);
  const auto controller = Object().Get<UnitController>();
  const auto number = unitType == UnitDataType::MONSTER ? damage.monsterNumber : damage.heroNumber;
  const bool died =
      controller &&
      !controller->DotDamage(rechargeShieldHp > 0, static_cast<int>(record->m_Value), number, damage.kind);
  // Uses `over` from before the damage, so the record isn't needed any more if the unit has died
  // from it.
  if (over || died) DelStateAttribute(type);
}

// Called by name through the tick in `looks`, like the other operations here. If one is renamed,
// its string must change too.
void UnitData::PoisonProcess() {
  DamageTick(POISON_DOT);
}

void UnitData::BleedingProcess() {
  DamageTick(BLEEDING);
}

void UnitData::ElectricProcess() {
  DamageTick(ELECTRIC);
}

void UnitData::DotHealProcess() {
  AttrbuteInfo* record = FindStateAttribute(HEAL_DOT);
  if (!record) return;
  const bool over = --record->m_LifeTime <= 0;
  // Only heroes are healed, but the time runs down for any unit, so the attribute ends there as
  // well.
  if (const auto hero = HeroController()) {
    SoundManager::Play(FX::Heal);
    hero->AddHP_Skill(static_cast<int>(record->m_Value));
  }
  if (over) DelStateAttribute(HEAL_DOT);
}

// Ends the slow without looking at m_LifeTime, because Show has set this call to the right moment.
// The two operations below work alike.
void UnitData::SlowProcess() {
  DelStateAttribute(SLOW);
}

void UnitData::Atk_Dam_BuffProcess() {
  DelStateAttribute(ATK_DAM_BUFF);
}

void UnitData::ReturnSoulProcess() {
  DelStateAttribute(RETURNSOUL_BUFF);
}

// Ends the attribute after the given time, whatever time its record holds then.
Routine UnitData::DelayProcess(float time, StateAttribute type) {
  co_await Seconds(time);
  DelStateAttribute(type);
}

bool UnitData::SkillDuration(const Skill_Info& info, const UnitData& target, bool skillbookst) const {
  const auto type = static_cast<StateAttribute>(skillbookst ? info.duration_skillbook : info.duration);
  if (type != STUN && !IsCondition(type)) return true;
  const float chance = skillbookst ? info.durationpercent_skillbook : info.durationpercent;
  // A skill's chance of 3000, a hero's own 500 and a resistance of 1000 pass 2500 to RollChance.
  // Attributes that can't be resisted have already returned true.
  return RollChance(chance + HerosOwn(*this, type, Aspect::Chance) - Resisted(target, type, Aspect::Chance));
}

// A normal attack has no chance from a skill, so the attacker's stat is the whole chance, for
// monsters too. It can't stun, because IsCondition leaves STUN out.
bool UnitData::NormalDuration(StateAttribute attribute, const UnitData& target) const {
  return IsCondition(attribute) &&
         RollChance(Own(*this, attribute, Aspect::Chance) - Resisted(target, attribute, Aspect::Chance));
}

float UnitData::DurationTime(int attribute, float attributeTime, const UnitData& target) const {
  const auto type = static_cast<StateAttribute>(attribute);
  if (type != STUN && !IsCondition(type)) return attributeTime;
  // 10 seconds with 2000 of the hero's own and a resistance of 500 become 10 * (1 + 0.15) = 11.5
  // seconds.
  return attributeTime *
         (1 + (HerosOwn(*this, type, Aspect::Time) - Resisted(target, type, Aspect::Time)) * perTenThousand);
}

float UnitData::DurationValue(int attribute, float attributeValue, const UnitData& target,
                              float damage) const {
  const auto type = static_cast<StateAttribute>(attribute);
  float strength = attributeValue;
  if (Hurts(type)) {
    // The value is a share of the damage in ten-thousandths. A damage of 400 with 2000 from the
    // skill and 500 from the hero gives 100, and a resistance of 1000 lowers it to 90.
    const float share = (attributeValue + HerosOwn(*this, type, Aspect::Value)) / 10000;
    strength = (1 - Resisted(target, type, Aspect::Value) / 10000) * share * damage;
  }
  // Replaces a strength of zero or less with a small random number, for attributes that don't hurt
  // as well.
  return strength > 0 ? strength : static_cast<float>(Random(1, 26));
}

float UnitData::GetHealValue(const UnitData& attacker, std::int32_t skillID, StateAttribute type) {
  const float percent = attacker.statusData->GetMaxHP() * 0.01f;
  const auto known = attacker.dic_skillInfo.find(skillID);
  if (known == attacker.dic_skillInfo.end()) return percent;
  const Skill_Info& skill = known->second;
  const float rune = type == HEAL_DOT ? skill.rune_heal_dot_value : type == HEAL ? skill.rune_heal_value : 0;
  // The base is one percent of the healer's maximum health, not the patient's. With 20000 health,
  // an `adddmg_per` of 1500 and a rune of 50, it is 200 * 1.15 + 50 = 280. The rune is added last,
  // so the skill's bonus doesn't raise it.
  return percent * (1 + static_cast<float>(skill.adddmg_per) * perTenThousand) + rune;
}
