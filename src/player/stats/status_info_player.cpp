/*
 * Ties stat ids to the float fields of a hero's stat sheet through one table of member pointers.
 * FieldOf searches that table for a single id, and Add walks all of it to merge a share of one
 * sheet into another, so both work on the same set of fields. Attributes and conditions are
 * recognised by ranges of ids instead, and their values belong in the sheet's two maps.
 */
#include "player/stats/status_info_player.h"

#include "tables/rows/kinds/status_option_type.h"

namespace {

using enum StatusOptionType;
using Sheet = Status_Info_Player;

// A float field that isn't listed here can't be found by a stat id, and Add leaves it out without
// a warning. List a field only once: FieldOf stops at the first match, but Add visits each row and
// would count a repeated field twice.
constexpr std::pair<StatusOptionType, Sheet::Field> fields[] = {
    {STR_VALUE, &Sheet::strength},
    {DEX_VALUE, &Sheet::dexterity},
    {INT_VALUE, &Sheet::intelligence},
    {VIT_VALUE, &Sheet::vital},
    {ATK_DMG_VALUE, &Sheet::attackDamage},
    {ATK_DMG_MIN_VALUE, &Sheet::minAttackDamage},
    {ATK_DMG_MAX_VALUE, &Sheet::maxAttackDamage},
    {ATK_DMG_RATE, &Sheet::attackDamage_addRate},
    {DEF_RATE, &Sheet::defencePoint_addRate},
    {HP_RATE, &Sheet::healthPoint_addRate},
    {CRI_DAMAGE_RATE, &Sheet::criticalDamage_addRate},
    {CRI_DAMAGE_MIN_RATE, &Sheet::minCriticalDamage},
    {CRI_DAMAGE_MAX_RATE, &Sheet::maxCriticalDamage},
    {DEF_VALUE, &Sheet::defencePoint},
    {HP_VALUE, &Sheet::healthPoint},
    {CRI_CHANCE_RATE, &Sheet::criticalChance},
    {ATK_SPD_RATE, &Sheet::attackSpeed},
    {MOV_SPD_RATE, &Sheet::moveSpeed},
    {AVOID_RATE, &Sheet::avoidRate},
    {IMMUNE_RATE, &Sheet::immuneRate},
    {HP_REGEN_VALUE, &Sheet::hpRegen_value},
    {HP_REGEN_RATE, &Sheet::hpRegen_rate},
    {HP_REGEN_TIME, &Sheet::hpRegen_delayTime},
    {REFLECT_RATE, &Sheet::reflectDamage_rate},
    {HP_STEAL_RATE, &Sheet::stealHP_rate},
    {RES_ALL_RATE, &Sheet::resistRate_all},
    {RES_STUN_RATE, &Sheet::resistRate_stun},
    {RES_FREEZE_RATE, &Sheet::resistRate_freeze},
    {RES_POISON_RATE, &Sheet::resistRate_poison},
    {RES_BLEED_RATE, &Sheet::resistRate_bleeding},
    {RES_SLOW_RATE, &Sheet::resistRate_slow},
    {DMG_BONUS_VALUE, &Sheet::normalAttack_addDamage},
    {SKILL_BONUS_VALUE, &Sheet::skillAttack_addDamage},
    {DMG_BONUS_BOSS_VALUE, &Sheet::boss_addDamage},
    {DMG_REDUCE_BOSS_VALUE, &Sheet::boss_reduceHitDamage},
    {CRITICAL_PERCENTAGE_REGIST, &Sheet::criticalpPercentageRegist},
    {CRITICAL_DAMAGE_REGIST, &Sheet::criticalpDamageRegist},
    {DMG_BONUS_MOB_VALUE, &Sheet::commonMonster_addDamage},
    {DMG_REDUCE_MOB_VALUE, &Sheet::commonMonsterReduceHitDamage},
    {REDUCE_BASE_COOLTIME_RATE, &Sheet::base_decreaseCooltime_rate},
    {REDUCE_ATTACK_COOLTIME_RATE, &Sheet::attack_decreaseCooltime_rate},
    {GETITEM_ITEMDROP_RATE, &Sheet::getItem_increaseRate},
    {GETITEM_EXP_RATE, &Sheet::getExp_increaseRate},
    {GETITEM_GOLD_RATE, &Sheet::getGold_increaseRate},
    {BUFF_RETURN_SOUL, &Sheet::soul_up},
    {PK_ATTACK, &Sheet::pk_attack},
    {PK_DEFENCE, &Sheet::pk_defence},
    {BUFF_RESULT_ITEMDROP, &Sheet::buff_result_itemDrop},
    {BUFF_RESULT_BEAD, &Sheet::buff_result_bead},
    {BUFF_RESULT_COLLECT, &Sheet::buff_result_collect},
    {BUFF_GUILD_EXP_GOLD, &Sheet::buff_guild_exp_gold},
};

// Last two digits of the stat ids for stun, slow, poison, bleeding, freeze and electric.
constexpr std::int32_t conditions[] = {0, 1, 3, 6, 8, 14};

bool Within(std::int32_t id, StatusOptionType first, StatusOptionType last) {
  return id >= static_cast<std::int32_t>(first) && id <= static_cast<std::int32_t>(last);
}

} // namespace

Sheet::Field Status_Info_Player::FieldOf(std::int32_t statId) {
  for (const auto& [stat, field] : fields) {
    if (static_cast<std::int32_t>(stat) == statId) return field;
  }
  // Callers must test for null first, because applying a null member pointer is undefined
  // behaviour.
  return nullptr;
}

bool Status_Info_Player::IsAttribute(std::int32_t statId) {
  return Within(statId, ATTRIBUTE_FIRE_ATT, ATTRIBUTE_EARTH_ATT) ||
         Within(statId, ATTRIBUTE_FIRE_DEF, ATTRIBUTE_EARTH_DEF) ||
         Within(statId, ATTRIBUTE_HUMAN_ATT_POINT, ATTRIBUTE_TAOIST_ATT_POINT) ||
         Within(statId, ATTRIBUTE_HUMAN_DEF_POINT, ATTRIBUTE_TAOIST_DEF_POINT);
}

bool Status_Info_Player::IsCondition(std::int32_t statId) {
  // The ranges for damage start with slow instead of stun, because a stun does no damage.
  const bool quantity = Within(statId, STUN_PROBABILITY_ADDITION, ELECTRIC_PROBABILITY) ||
                        Within(statId, STUN_TIME_ADDITION, ELECTRIC_TIME_DECREASE) ||
                        Within(statId, SLOW_DAMAGE_ADDITION, ELECTRIC_DAMAGE_ADDITION) ||
                        Within(statId, SLOW_DAMAGE_DECREASE, ELECTRIC_DAMAGE_DECREASE);
  // Being in a range isn't enough, so the last two digits decide: an id ending in 03 passes as
  // poison, while one ending in 02 is refused.
  return quantity && std::ranges::count(conditions, statId % 100) > 0;
}

// The new sheet is built completely from the old body stats before it is assigned, so reading them
// here works. Members that aren't named get their defaults, which empties both maps and also
// covers fields added later.
void Status_Info_Player::ClearOptionData() {
  *this = {.strength = strength, .dexterity = dexterity, .intelligence = intelligence, .vital = vital};
}

void Status_Info_Player::Add(const Status_Info_Player& other, float share) {
  // With a share of 0.5, a field of 10 here and 8 in the other sheet becomes 14. A second call
  // would count the other sheet again.
  for (const auto& [stat, field] : fields) this->*field += other.*field * share;
}
