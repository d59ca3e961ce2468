/*
 * Adds up a hero's stats from items, other sources and body points. The constructor collects the
 * gains of items and of the rest separately, moves general damage to the least and most damage in
 * each, and lets `AddUp` join them. Body points are converted once they are complete, then rates
 * are applied, and limits come last; another order would change the results. The other methods
 * read the finished totals, so a change to the hero needs a new `HeroStats`.
 */
#include "practice/player/hero_stats.h"

#include "practice/player/hero.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/mounts.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/worn_bonuses.h"

namespace practice {
namespace {

const TwoKeyTable<TableDataStatusPoint> bodyFactors("Kestrix/StatusPoint");
const Table<TableDataEnchantData> enchantBases("Kestrix/Enchant_Data");
const TwoKeyTable<TableDataEnchantDefine> enchantLevels("Kestrix/Enchant_Define");
const TwoKeyTable<TableDataSetOption> setOptions("Kestrix/SetOption_New");
const Table<TableDataEnchantAddAbility> enchantBonuses("Kestrix/Enchant_Add_Ability");

using Sums = HeroStats::Sums;
using enum StatusOptionType;

// `AddUp` pairs these by index with the level's values and with the placed and bought points, so
// all of them must keep this order.
constexpr StatusOptionType bodyStats[] = {STR_VALUE, DEX_VALUE, INT_VALUE, VIT_VALUE};

float& At(Sums& sums, StatusOptionType stat) {
  // A missing stat is created with 0, so callers can add to it at once.
  return sums[static_cast<std::int32_t>(stat)];
}

// Unlike `At`, this adds no entry for a missing stat and works on constant sums.
float ValueIn(const Sums& sums, StatusOptionType stat) {
  const auto found = sums.find(static_cast<std::int32_t>(stat));
  return found == sums.end() ? 0 : found->second;
}

void AddPiece(Sums& sums, const CSPACKET_EQUIPITEMINFO& piece) {
  const auto& row = equipmentTable.Row(piece.itemID);
  const auto& step = itemLevelTable.Row(piece.itemID);
  const auto enchant = EnchantGain(row, piece.enchant_level);
  // The row's values belong to level 1, which has gained no step yet. Armour with a main value of
  // 100 and a step of 5 has 115 at level 4, before enchantment.
  const int steps = piece.level - 1;
  if (ItemKind{piece.equipType} == ItemKind::WEAPON) {
    At(sums, ATK_DMG_MIN_VALUE) += row.atkDmg_min + steps * step.atkDmg_min + enchant.atkDmg_min;
    At(sums, ATK_DMG_MAX_VALUE) += row.atkDmg_max + piece.level * step.atkDmg_max + enchant.atkDmg_max;
  } else {
    sums[row.option_main_type] +=
        row.option_main_value + steps * step.option_main_value + enchant.option_main_value;
  }
  for (std::size_t i = 0; i < row.option_sub_type.size(); ++i) {
    sums[row.option_sub_type[i]] +=
        row.option_sub_value[i] + steps * step.option_sub_value[i] + enchant.list_option_sub_value[i];
  }
  for (const auto& [stat, value] : piece.list_random_option) sums[stat] += value;
  // A piece without an element adds under stat 0. `Spread` later removes that entry.
  sums[piece.attribute.id] += piece.attribute.value;
  for (const std::int32_t gemId : piece.list_jewel) {
    // Places without a known gem are skipped.
    if (const auto* gem = upgradeItemTable->GetData(gemId)) sums[gem->option_type] += gem->option_value;
  }
}

// Costumes that aren't worn also give a part of their stats. A second costume of the same kind gives nothing.
void AddWardrobe(Sums& sums, const Hero& hero) {
  std::set<std::int32_t> counted;
  // Worn items are entered first, so a spare copy of a worn costume gives nothing.
  for (const CSPACKET_EQUIPITEMINFO& piece : hero.bag.Worn()) counted.insert(piece.itemID);
  for (const auto& [id, piece] : hero.bag.pieces) {
    // The insertion both checks and marks the kind. It comes after the costume test, so other
    // items are never marked. Among equal costumes, the one with the lowest unique id counts.
    if (!IsCostume(ItemKind{piece.equipType}) || !counted.insert(piece.itemID).second) continue;
    const auto& row = equipmentTable.Row(piece.itemID);
    // The piece gets sums of its own, so that the reduced rate applies to its stats alone and not
    // to what `sums` already holds.
    Sums whole;
    AddPiece(whole, piece);
    for (const auto& [stat, value] : whole)
      sums[stat] += value * static_cast<float>(row.not_equip_rate) * perTenThousand;
  }
}

void AddBonuses(Sums& sums, const std::vector<CSPACKET_EQUIPITEMINFO>& worn) {
  std::vector<WornPiece> pieces;
  for (const auto& piece : worn)
    pieces.push_back(
        {ItemKind{piece.equipType}, equipmentTable.Row(piece.itemID).setGroup, piece.enchant_level});
  // Only worn pieces are passed in, so costumes in the wardrobe don't help to complete a set.
  for (const auto& [stat, value] : WornBonuses(pieces, *setOptions, *enchantBonuses)) sums[stat] += value;
}

// Adds the gains of passive skills. The tables describe the gain of each level as a rune.
void AddPassiveSkills(Sums& sums, const Hero& hero) {
  for (const CSPACKET_SKILLINFO& skill : hero.skills.known) {
    if (skillTable.Row(skill.skillID).type != "passive_character") continue;
    // The skill's level selects the rune, so the rune itself is always read with 1 as its second
    // key. A skill without a row for its level, or without that rune, adds nothing.
    const auto* level = skillLevelTable->GetData(skill.skillID, skill.skillLevel);
    if (const auto* rune = level ? runeTable->GetData(level->runeID.front(), 1) : nullptr)
      sums[rune->statusID] += rune->statusValue;
  }
}

// Adds general damage to the least and the most damage, since the client only reads those two.
void Spread(Sums& sums) {
  for (const auto& [stat, least, most] : {std::tuple{ATK_DMG_VALUE, ATK_DMG_MIN_VALUE, ATK_DMG_MAX_VALUE},
                                          {CRI_DAMAGE_RATE, CRI_DAMAGE_MIN_RATE, CRI_DAMAGE_MAX_RATE}}) {
    // General damage of 10 turns a least of 5 and a most of 8 into 15 and 18. Resetting it to 0
    // keeps it from being added again if the sums are spread once more.
    const float value = std::exchange(At(sums, stat), 0);
    At(sums, least) += value;
    At(sums, most) += value;
  }
  // This drops the emptied general entries, other stats that came to 0, and whatever was collected
  // under stat 0. Negative sums stay.
  std::erase_if(sums, [](const auto& sum) { return sum.first == 0 || sum.second == 0; });
}

// Returns the stats that result from the points of the body.
Sums BodySums(const Hero& hero, const Sums& points) {
  const auto& level = hero.LevelRow();
  Sums sums;
  for (const StatusOptionType stat : bodyStats) {
    const auto& factors = bodyFactors.Row(hero.heroClass, static_cast<std::int32_t>(stat));
    // Only whole points count: 12.9 points of strength work like 12.
    const float count = std::floor(ValueIn(points, stat));
    At(sums, ATK_DMG_VALUE) += factors.atk_value * count;
    for (std::size_t k = 0; k < factors.target_Id.size(); ++k)
      sums[factors.target_Id[k]] += factors.target_value[k] * count;
  }
  sums[hero.Class().default_status_id] += hero.Class().default_status_value;
  At(sums, PK_ATTACK) += static_cast<float>(level.pvp_attack_rate);
  At(sums, PK_DEFENCE) += static_cast<float>(level.pvp_defence_rate);
  // Whatever raises the least damage also raises the most.
  At(sums, ATK_DMG_MAX_VALUE) += ValueIn(sums, ATK_DMG_MIN_VALUE);
  At(sums, CRI_DAMAGE_MAX_RATE) += ValueIn(sums, CRI_DAMAGE_MIN_RATE);
  At(sums, ATK_DMG_MAX_VALUE) +=
      static_cast<float>(2 * level.attack_damage_max); // the client counts it twice
  At(sums, CRI_DAMAGE_MAX_RATE) += level.status.maxCriticalDamage;
  // Spreading must come after the least damage was added to the most. With general damage of 10
  // and a least of 4, both end at 14 before the level's own damage. Spreading first would count
  // the 10 twice in the most damage.
  Spread(sums);
  return sums;
}

// Adds up all stats. The points of the body include those from levels and those that the player has placed or
// bought.
Sums AddUp(const Hero& hero, const Sums& items, const Sums& rest) {
  const auto& level = hero.LevelRow();
  const int grown[] = {level.strength, level.dexterity, level.intelligence, level.vital};
  Sums all = items;
  for (const auto& [stat, value] : rest) all[stat] += value;
  // The body points must be complete before `BodySums` reads them, since points from items and
  // other sources yield stats just like those from levels.
  for (std::size_t i = 0; i < std::size(bodyStats); ++i)
    At(all, bodyStats[i]) += static_cast<float>(grown[i] + hero.placedPoints[i] + hero.boughtPoints[i]);
  // `BodySums` returns sums of its own, so `all` isn't changed while it is being read.
  for (const auto& [stat, value] : BodySums(hero, all)) all[stat] += value;
  // Rates raise the complete sums, including what the body gave: 1,000 health with a rate of 500
  // becomes 1,050. The attack rate applies to least and most damage alike.
  for (const auto& [rate, raised] : {std::pair{ATK_DMG_RATE, ATK_DMG_MIN_VALUE},
                                     {ATK_DMG_RATE, ATK_DMG_MAX_VALUE},
                                     {HP_RATE, HP_VALUE},
                                     {DEF_RATE, DEF_VALUE}})
    At(all, raised) *= 1 + ValueIn(all, rate) * perTenThousand;
  // These rates are now part of the values. Removing them keeps them from being applied again, and
  // `Total` returns 0 for them from here on.
  for (const StatusOptionType used : {ATK_DMG_RATE, HP_RATE, DEF_RATE})
    all.erase(static_cast<std::int32_t>(used));
  // Limits apply to the final values, after the rates. Stats without a row have no limit, and a
  // stat without an entry isn't raised to its minimum.
  for (auto& [stat, value] : all) {
    if (const auto* row = statTable->GetData(stat))
      value = std::clamp(value, static_cast<float>(row->min_limit), static_cast<float>(row->max_limit));
  }
  return all;
}

} // namespace

TableDataEnchantItem EnchantGain(const TableDataBaseItem& row, int level, bool gradesShareRows) {
  const bool readsFirstGrade = gradesShareRows && row.enchant_guard_item_id != 0;
  // If grades share rows, each grade above the first lies 1,000 ids higher: grade 4 with the
  // reference 14,005 reads 11,005. Rows without a guard item keep their own reference.
  const auto* base = enchantBases->GetData(row.reference_id - (readsFirstGrade ? (row.grade - 1) * 1000 : 0));
  const auto* step = base ? enchantLevels->GetData(level, base->enchantType) : nullptr;
  // If the base or the level has no row, the empty record adds nothing to the piece's stats.
  return step ? TableDataEnchantItemBuilder::CalcTableData(*base, *step, level) : TableDataEnchantItem{};
}

HeroStats::HeroStats(const Hero& hero) : HeroStats(hero, hero.isRiding) {}

// Taking `isRiding` separately allows working out the stats for either state without changing the
// hero.
HeroStats::HeroStats(const Hero& hero, bool isRiding) {
  const auto& level = hero.LevelRow();
  // The body record lists the points by source: from the level, placed and bought. It isn't used
  // for the sums below.
  body.strength = level.strength;
  body.dexterity = level.dexterity;
  body.intelligence = level.intelligence;
  body.vital = level.vital;
  body.user_select_stat = hero.placedPoints;
  std::ranges::copy(hero.boughtPoints, body.nUserBuyStat.begin());
  body.max_attack_damage = level.attack_damage_max;
  body.max_critical_attack = static_cast<std::uint16_t>(level.status.maxCriticalDamage);

  const auto worn = hero.bag.Worn();
  for (const auto& piece : worn) AddPiece(ofItems, piece);
  AddWardrobe(ofItems, hero);
  AddBonuses(ofItems, worn);
  // This is a copy, so the gains added below don't end up in the hero's permanent book stats.
  ofRest = hero.bookStats;
  for (const auto& [stat, value] : hero.rankBonuses) ofRest[stat] += value;
  if (const auto* title = titleTable->GetData(hero.wornTitle)) {
    for (std::size_t i = 0; i < title->option_type.size(); ++i)
      ofRest[title->option_type[i]] += title->option_value[i];
  }
  AddMounts(ofRest, hero, isRiding);
  AddPassiveSkills(ofRest, hero);
  // Both must be spread before `AddUp`, which spreads only what the body gives. General damage
  // left here would miss the least and most damage, and with them the attack rate.
  Spread(ofItems);
  Spread(ofRest);
  totals = AddUp(hero, ofItems, ofRest);
}

float HeroStats::Total(StatusOptionType stat) const {
  return ValueIn(totals, stat);
}

float HeroStats::Share(StatusOptionType stat) const {
  // Rates count in ten-thousandths, so a total of 2,500 is a share of 0.25.
  return Total(stat) * perTenThousand;
}

std::vector<CSPACKET_STATUS_INFO> HeroStats::Listed(const Sums& sums) {
  std::vector<CSPACKET_STATUS_INFO> list;
  for (const auto& [stat, value] : sums) list.push_back({static_cast<std::uint16_t>(stat), value});
  return list;
}

float HeroStats::Regeneration() const {
  // Besides the fixed amount, a part of the maximum health comes back: a fixed 10, 2,000 health
  // and a rate of 100 give 30.
  return Total(HP_REGEN_VALUE) + MaxHp() * Share(HP_REGEN_RATE);
}

std::uint32_t HeroStats::BattlePower() const {
  // Rates enter with their raw totals and not as shares, so a critical chance of 500 adds 2,000.
  // Of the damage range, only the least damage counts.
  float power = MinDamage() + Defence() * 3 + MaxHp() * 0.2f + Total(HP_REGEN_VALUE) * 2.5f +
                Total(CRI_CHANCE_RATE) * 4 + Total(ATK_SPD_RATE) * 5 + Total(CRI_DAMAGE_MIN_RATE);
  for (const StatusOptionType bonus : {DMG_BONUS_VALUE, SKILL_BONUS_VALUE, DMG_BONUS_MOB_VALUE,
                                       DMG_REDUCE_MOB_VALUE, DMG_BONUS_BOSS_VALUE, DMG_REDUCE_BOSS_VALUE})
    power += Total(bonus);
  // The fraction is dropped only here, after everything has been added.
  return static_cast<std::uint32_t>(power);
}

} // namespace practice
