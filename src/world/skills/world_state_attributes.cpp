#include "core/effects/effect_type.h"
#include "core/helpers/log_mgr.h"
#include "entry/pools/pool_manager.h"
#include "hud/in_game_events.h"
#include "hud/ui_user_info_mmo.h"
#include "player/stats/state_attribute.h"
#include "protocol/hero/buffs.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

using enum StateAttribute;

namespace {

struct Look {
  StateAttribute type;
  EffectType effect;
  std::string_view node; // the name of its effect below "SkillEffectParent"
  std::string_view tick{}; // the operation that is called each second
};
constexpr Look looks[] = {
    {STUN, EffectType::STUN_APPLY, "Stun"},
    {SLOW, EffectType::SLOW_APPLY, "Slow"},
    {POISON_DOT, EffectType::POISON_APPLY, "Posion", "World_PoisonProcess"},
    {BLEEDING, EffectType::BLEEDING_APPLY, "Bleeding", "World_BleedingProcess"},
    {FREEZE, EffectType::FREEZE_APPLY, "Freeze"},
};

const Look* LookOf(StateAttribute type) {
  const auto found = std::ranges::find(looks, type, &Look::type);
  return found == std::end(looks) ? nullptr : found;
}

} // namespace

void WorldMap_UnitData::AddStateAttribute(int _buffID, float _duration, float _value) {
  const auto type = static_cast<StateAttribute>(_buffID);
  if (type == NONE) return;
  const auto [entry, isNew] =
      m_SkillAttribute.try_emplace(_buffID, AttrbuteInfo{_buffID, _duration, _value, 1});
  const float value = entry->second.m_Value;
  if (const Look* look = LookOf(type)) {
    SetDurationEffect(_buffID, look->effect, "", look->node, true);
    if (isNew && !look->tick.empty()) CallRepeating(std::string(look->tick), 1, 1);
  }
  UnitState_Skill& state = m_unitstate_skill;
  if (type == STUN) state.IsSturn = true;
  if (type == SLOW) state.IsSlowvalue = value * 0.01f;
  if (type == FREEZE) state.IsSlowAttackValue = value * 0.01f;
  if (type == SLOW || type == FREEZE) StartRoutine(DelayProcess(_duration, type));
  if (type == STAMINA_BARRIER) {
    state.IsStaminabarrier = true;
    state.barrierHP = static_cast<int>(static_cast<float>(hp) * value);
  }
}

void WorldMap_UnitData::DelStateAttribute(int _buffID) {
  const auto type = static_cast<StateAttribute>(_buffID);
  const Look* look = LookOf(type);
  if ((!look && type != STAMINA_BARRIER) || m_SkillAttribute.erase(_buffID) == 0) return;
  if (!look) return BreakBarrier(_buffID);
  SetDurationEffect(0, look->effect, "", look->node, false);
  if (!look->tick.empty()) CancelCalls(look->tick);
  if (type == STUN) m_unitstate_skill.IsSturn = false;
  if (type == SLOW) m_unitstate_skill.IsSlowvalue = 0;
  if (type == FREEZE) m_unitstate_skill.IsSlowAttackValue = 0;
}

void WorldMap_UnitData::World_BleedingProcess() {
  Tick(BLEEDING);
}

void WorldMap_UnitData::World_PoisonProcess() {
  Tick(POISON_DOT);
}

void WorldMap_UnitData::Tick(StateAttribute type) {
  using enum E_PoolObjectType;
  AttrbuteInfo* entry = FindStateAttribute(type);
  if (!entry) return;
  const bool over = --entry->m_LifeTime < 0;
  const int shield = rechargeShieldHp > 0, damage = static_cast<int>(entry->m_Value);
  const bool bleeds = type == BLEEDING;
  const E_DAMAGE_TPYE kind = bleeds ? E_DAMAGE_TPYE::BLEEDING : E_DAMAGE_TPYE::POSION;
  bool taken = false;
  if (unitType == UnitDataType::MONSTER) {
    const auto monster = Object().Get<WorldMap_Monster_Controller>();
    taken = monster && monster->DotDamage(shield, damage,
                                          bleeds ? UI_BLEEDINGDAMAGE_MONSTER : UI_POSIONDAMAGE_MONSTER, kind);
  } else if (const auto hero = Object().Get<WorldMap_PC_Controller>()) {
    taken = hero->DotDamage(shield, damage, bleeds ? UI_BLEEDINGDAMAGE : UI_POSIONDAMAGE, kind);
  }
  if (over || !taken) DelStateAttribute(type);
}

void WorldMap_UnitData::RegisterBuffIcon(StateAttribute type, bool announce) {
  const AttrbuteInfo* entry = FindStateAttribute(type);
  if (unitType != UnitDataType::PLAYER || !entry) return;
  const int id = static_cast<int>(type);
  if (UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->RegisterBuffIcon(id, entry->m_LifeTime, entry->m_Value, "");
  if (announce)
    PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::RegisterBuff)
        .SetInfo(id, entry->m_LifeTime, entry->m_Value);
}

void WorldMap_UnitData::ImmediatelyAttribute(const CSPACKET_BUFFINFO& _buffInfo) {
  switch (static_cast<StateAttribute>(_buffInfo.buffID)) {
    case HEAL:
    case HEAL_DOT:
      return;
    case INCREASE_DEF:
      return RegisterBuffIcon(INCREASE_DEF, false);
    case INCREASE_ATTACK_SPD:
      if (Object().Get<UnitMagnification>()) {
        LogMgr::LogWarning(
            LogEnum::Default,
            "[WorldMap_UnitData : AddStateAttribute.case :TK_SPD_BUFF] attack Speed Value = {0}",
            fmt::to_string(fmt::join(_buffInfo.value, ", ")));
      }
      return RegisterBuffIcon(INCREASE_ATTACK_SPD, true);
    case MACHO_GUARD_ACTION:
      if (const auto hero = Object().Get<WorldMap_PC_Controller>())
        return hero->SetSpecialActionGuard({_buffInfo.pos.x, 0, _buffInfo.pos.z},
                                           {_buffInfo.dir.x, _buffInfo.dir.z});
      return LogMgr::LogWarning(
          LogEnum::Default, "[WorldMap_UnitData : ImmediatelyAttribute] Not Found WorldMap_PC_Controller.");
    default:
      LogMgr::LogWarning(
          LogEnum::Default,
          "[WorldMap_UnitData: ImmediatelyAttribute] This BuffID is Can't Immediately. Buff ID = {0}",
          _buffInfo.buffID);
  }
}

void WorldMap_UnitData::ImmediatelyAttributeEnd(std::uint16_t _buffID) {
  const auto type = static_cast<StateAttribute>(_buffID);
  AttrbuteInfo* entry = FindStateAttribute(type);
  if (!entry) return;
  switch (type) {
    case HEAL:
    case HEAL_DOT:
      return;
    case INCREASE_DEF:
      if (--entry->m_accumulate_count > 0) return;
      [[fallthrough]];
    case INCREASE_ATTACK_SPD:
      m_SkillAttribute.erase(_buffID);
      if (unitType != UnitDataType::PLAYER) return;
      if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->UnRegisterBuffIcon(_buffID);
      return PostInGameEvent<EventParamRegisterBuffIcon>(InGameEvent::UnRegisterBuff).SetInfo(_buffID, 0, 0);
    case MACHO_GUARD_ACTION:
      if (const auto hero = Object().Get<WorldMap_PC_Controller>()) return hero->SetSpecialActionGuardEnd();
      return LogMgr::LogWarning(
          LogEnum::Default, "[WorldMap_UnitData : ImmeditelyAttributeEnd] Not Found WorldMap_PC_Controller.");
    default:
      LogMgr::LogWarning(
          LogEnum::Default,
          "[WorldMap_UnitData : ImmeditelyAttributeEnd] This BuffID is Can't Immediately End. Buff ID = {0}",
          _buffID);
  }
}
