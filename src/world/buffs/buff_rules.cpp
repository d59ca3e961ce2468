/*
 * Answers questions about buffs and statuses from fixed lists and the tables, without touching a
 * unit. The rest of the component uses these answers to turn ids into states, to choose which
 * buffs get an icon and to order the states of one buff. Unknown ids lead to a neutral result,
 * such as NONE or an empty text, except in ChangeStateAttribute, which expects a special buff.
 */
#include "core/global_util.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "world/buffs/world_map_buff_state.h"

using enum StateAttribute;

namespace {

// All three rage modes lead to the same state, so the state alone doesn't tell which mode is
// running.
constexpr std::pair<E_SPECIAL_BUFF, StateAttribute> specialBuffs[] = {
    {E_SPECIAL_BUFF::DEMONFORM, DEMONFORM}, {E_SPECIAL_BUFF::AGGRO, AGGRO},
    {E_SPECIAL_BUFF::RAGE_MODE_1, ANGRY},   {E_SPECIAL_BUFF::RAGE_MODE_2, ANGRY},
    {E_SPECIAL_BUFF::RAGE_MODE_3, ANGRY},   {E_SPECIAL_BUFF::BARRIER, STAMINA_BARRIER},
};
// DivideBuff drops these buffs entirely, so they give no states when added by a packet.
constexpr std::int32_t ignoredBuffs[] = {2001, 2003};
constexpr std::int32_t buffsWithoutIcon[] = {2001, 2003, 3001, 3002, 4005, 9000, 9001, 9002};
// DivideBuff moves these states to the front, so their handlers run before those of the buff's
// other states.
constexpr StateAttribute immediateStates[] = {ALL_DAMAGE_REDUCE,
                                              ATTACKDAMAGE,
                                              CRITICALATTACK,
                                              ADD_EXP,
                                              ADD_GOLD,
                                              HEAL,
                                              HEAL_DOT,
                                              INCREASE_DEF,
                                              INCREASE_ATTACK_SPD,
                                              ATK_DAM_BUFF,
                                              RETURNSOUL_BUFF,
                                              GROGGY,
                                              TARISMAN_INCREASE_MOVESPEED,
                                              TARISMAN_INCREASE_DAMAGE,
                                              TARISMAN_INCREASE_HP,
                                              TARISMAN_INCREASE_ATK_SPD,
                                              TARISMAN_INCREASE_DEF};

auto FindSpecial(std::int32_t buffID) {
  // The enum has a fixed underlying type, so any id can be converted for the comparison, even one
  // without a named constant.
  return std::ranges::find_if(specialBuffs,
                              [buffID](const auto& buff) { return buff.first == E_SPECIAL_BUFF{buffID}; });
}

E_BUFF_VALUE_TYPE TypeOf(std::string_view word) {
  // Any word other than "value" counts as a rate, including an empty one.
  return word == "value" ? E_BUFF_VALUE_TYPE::VALUE : E_BUFF_VALUE_TYPE::RATE;
}

std::string NumberText(float value, bool isRate) {
  return fmt::format("{}", isRate ? value / 100 : std::trunc(value));
}

} // namespace

// The guild scene counts as a town here although IsTown is asked separately.
bool WorldMap_BuffState::IsInTown() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  return IsTown(scene) || scene == E_SceneType::GUILD;
}

// Status ids and states share their numbers, but not every status is a state. The id is converted
// only if the enum table lists it.
StateAttribute WorldMap_BuffState::GetBuffState(std::int32_t statusID) {
  const auto& states = EnumTableOf<StateAttribute>().Entries();
  const bool isState =
      std::ranges::any_of(states, [statusID](const auto& state) { return state.second == statusID; });
  return isState ? StateAttribute{statusID} : NONE;
}

bool WorldMap_BuffState::IsSpecialBuff(std::int32_t buffID) {
  return FindSpecial(buffID) != std::end(specialBuffs);
}

StateAttribute WorldMap_BuffState::ChangeStateAttribute(std::int32_t buffID) {
  // For an id that isn't special, the number itself is taken as the state, unchecked. Callers test
  // for a special buff first.
  return IsSpecialBuff(buffID) ? FindSpecial(buffID)->second : StateAttribute{buffID};
}

bool WorldMap_BuffState::BuffException(std::int32_t buffID) {
  return std::ranges::count(ignoredBuffs, buffID) > 0;
}

bool WorldMap_BuffState::BuffIconExeception(std::int32_t buffID) {
  return std::ranges::count(buffsWithoutIcon, buffID) > 0;
}

bool WorldMap_BuffState::ImmeditelyBuff(StateAttribute state) {
  return std::ranges::count(immediateStates, state) > 0;
}

E_BUFF_VALUE_TYPE WorldMap_BuffState::GetBuffValueType(std::int32_t buffID) {
  // The word for the first status decides the type for the whole buff.
  const auto* buff = TableManager::instance->tableDataWorldBuff.GetData(buffID);
  return TypeOf(buff ? buff->messageValue[0] : "");
}

std::string WorldMap_BuffState::GetStatusIDDesc(std::int32_t statusID, float value,
                                                std::string_view valueWord) {
  const auto* status = TableManager::instance->tableDataStatusID.GetData(statusID);
  // Here only the exact word "rate" gives a percentage; any other word gives a whole number, the
  // reverse of the default in TypeOf. A missing row gives an empty text.
  return status ? Text(status->desc, NumberText(value, valueWord == "rate")) : "";
}
