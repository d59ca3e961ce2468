#include "practice/player/hero_stats.h"

#include "practice/player/hero.h"
#include "practice/shared_tables.h"
#include "practice/world/mounts.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

const TwoKeyTable<TableDataStatusPoint> bodyFactors("Kestrix/StatusPoint");
const Table<TableDataItemLevelUpInfo> itemLevels("Kestrix/LevelUpInfo_Item");
const Table<TableDataEnchantData> enchantBases("Kestrix/Enchant_Data");
const TwoKeyTable<TableDataEnchantDefine> enchantLevels("Kestrix/Enchant_Define");
const TwoKeyTable<TableDataSetOption> setOptions("Kestrix/SetOption_New");

enum Stat : std::int32_t {
  strength = 101,
  damage = 201,
  minDamage,
  maxDamage,
  health = 206,
  defence,
  damageRate = 2001,
  criticalDamageRate = 2004,
  criticalChance,
  healthRate,
  defenceRate,
  minCriticalDamage = 2009,
  healthRegeneration = 2020,
  attackSpeed = 3003,
};

constexpr float perRate = 0.0001f;

float ValueIn(const HeroStats::Sums& sums, std::int32_t stat) {
  return sums.contains(stat) ? sums.at(stat) : 0;
}

void AddPiece(HeroStats::Sums& sums, const CSPACKET_EQUIPITEMINFO& piece) {
  const auto& row = *equipmentTable->GetData(piece.itemID);
  const auto& step = *itemLevels->GetData(piece.itemID);
  const auto enchant = EnchantGain(row, piece.enchant_level);
  const int steps = piece.level - 1;
  if (ItemKind{piece.equipType} == ItemKind::WEAPON) {
    sums[minDamage] += row.atkDmg_min + steps * step.atkDmg_min + enchant.atkDmg_min;
    sums[maxDamage] += row.atkDmg_max + piece.level * step.atkDmg_max + enchant.atkDmg_max;
  } else {
    sums[row.option_main_type] +=
        row.option_main_value + steps * step.option_main_value + enchant.option_main_value;
  }
  for (std::size_t i = 0; i < row.option_sub_type.size(); ++i) {
    sums[row.option_sub_type[i]] +=
        row.option_sub_value[i] + steps * step.option_sub_value[i] + enchant.list_option_sub_value[i];
  }
  for (const auto& [stat, value] : piece.list_random_option) sums[stat] += value;
  sums[piece.attribute.id] += piece.attribute.value;
  for (const std::int32_t gemId : piece.list_jewel) {
    if (const auto* gem = upgradeItemTable->GetData(gemId)) sums[gem->option_type] += gem->option_value;
  }
}

// A set gives a line for each number of its pieces that are worn together.
void AddSets(HeroStats::Sums& sums, const std::vector<CSPACKET_EQUIPITEMINFO>& worn) {
  std::map<std::int32_t, int> pieces; // by set
  for (const auto& piece : worn) {
    const std::int32_t set = equipmentTable->GetData(piece.itemID)->setGroup;
    const auto lines = setOptions->GetGroupData(set);
    if (!lines.empty() && std::ranges::count(lines.front()->list_equip_types, piece.equipType) > 0)
      ++pieces[set];
  }
  for (const auto& [set, count] : pieces) {
    for (const auto* line : setOptions->GetGroupData(set)) {
      if (line->two_key <= count) sums[line->option_id] += line->option_value;
    }
  }
}

// Each level of theirs is worth a rune.
void AddPassiveSkills(HeroStats::Sums& sums, const Hero& hero) {
  for (const CSPACKET_SKILLINFO& skill : hero.skills.known) {
    if (skillTable->GetData(skill.skillID)->type != "passive_character") continue;
    const auto* level = skillLevelTable->GetData(skill.skillID, skill.skillLevel);
    if (const auto* rune = level ? runeTable->GetData(level->runeID.front(), 1) : nullptr)
      sums[rune->statusID] += rune->statusValue;
  }
}

HeroStats::Sums BodySums(const Hero& hero) {
  const auto& level = hero.LevelRow();
  const int grown[] = {level.strength, level.dexterity, level.intelligence, level.vital};
  HeroStats::Sums sums;
  for (int i = 0; i < std::ssize(grown); ++i) {
    const int points = grown[i] + hero.placedPoints[i] + hero.boughtPoints[i];
    const auto& factors = *bodyFactors->GetData(hero.heroClass, strength + i);
    sums[minDamage] += factors.atk_value * points;
    for (std::size_t k = 0; k < factors.target_Id.size(); ++k)
      sums[factors.target_Id[k]] += factors.target_value[k] * points;
  }
  sums[minDamage] += sums[damage];
  sums[maxDamage] += sums[minDamage] + level.attack_damage_max;
  sums[hero.Class().default_status_id] += hero.Class().default_status_value;
  return sums;
}

} // namespace

TableDataEnchantItem EnchantGain(const TableDataBaseItem& row, int level) {
  const int firstGradeId = row.reference_id - (row.enchant_guard_item_id != 0 ? (row.grade - 1) * 1000 : 0);
  const auto* base = enchantBases->GetData(firstGradeId);
  const auto* step = base ? enchantLevels->GetData(level, base->enchantType) : nullptr;
  return step ? TableDataEnchantItemBuilder::CalcTableData(*base, *step, level) : TableDataEnchantItem{};
}

HeroStats::HeroStats(const Hero& hero) : ofBody(BodySums(hero)) {
  const auto& level = hero.LevelRow();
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
  AddSets(ofItems, worn);
  ofRest = hero.bookStats;
  if (const auto* title = titleTable->GetData(hero.wornTitle)) {
    for (std::size_t i = 0; i < title->option_type.size(); ++i)
      ofRest[title->option_type[i]] += title->option_value[i];
  }
  AddMount(ofRest, hero);
  AddPassiveSkills(ofRest, hero);
  for (Sums* sums : {&ofItems, &ofRest}) {
    // The client's totals read only the two ends of the damage.
    (*sums)[minDamage] += (*sums)[damage];
    (*sums)[maxDamage] += (*sums)[damage];
    std::erase_if(*sums,
                  [](const auto& sum) { return sum.first == 0 || sum.first == damage || sum.second == 0; });
  }
}

float HeroStats::Sum(std::int32_t stat) const {
  return ValueIn(ofBody, stat) + ValueIn(ofItems, stat) + ValueIn(ofRest, stat);
}

HeroStats::Sums HeroStats::All() const {
  Sums all = ofBody;
  for (const Sums* sums : {&ofItems, &ofRest}) {
    for (const auto& [stat, value] : *sums) all[stat] += value;
  }
  all.erase(0);
  all.erase(damage); // is part of its two ends
  return all;
}

std::vector<CSPACKET_STATUS_INFO> HeroStats::Listed(const Sums& sums) {
  std::vector<CSPACKET_STATUS_INFO> list;
  for (const auto& [stat, value] : sums) list.push_back({static_cast<std::uint16_t>(stat), value});
  return list;
}

float HeroStats::RaisedBy(std::int32_t rate) const {
  return 1 + (ValueIn(ofItems, rate) + ValueIn(ofRest, rate)) * perRate;
}

float HeroStats::MaxHp() const {
  return Sum(health) * RaisedBy(healthRate);
}

float HeroStats::MinDamage() const {
  return Sum(minDamage) * RaisedBy(damageRate);
}

float HeroStats::MaxDamage() const {
  // The stat window counts the spread of the level a second time.
  return (Sum(maxDamage) + body.max_attack_damage) * RaisedBy(damageRate);
}

float HeroStats::Defence() const {
  return Sum(defence) * RaisedBy(defenceRate);
}

std::uint32_t HeroStats::BattlePower() const {
  float power = MinDamage() + Defence() * 3 + MaxHp() * 0.2f + Sum(healthRegeneration) * 2.5f;
  power += Sum(criticalChance) * 4 + Sum(attackSpeed) * 5 + Sum(minCriticalDamage) +
           ValueIn(ofBody, criticalDamageRate);
  for (const int damageBonus : {301, 302, 317, 318, 319, 320}) power += Sum(damageBonus);
  return static_cast<std::uint32_t>(power);
}

} // namespace practice
