// Effects of a hero's runes, book and equipment on his skills, by the rules of stages.
#include "practice/field/hero_attacks.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "tables/rows/kinds/state_attribute.h"

namespace practice {

using enum StatusOptionType;

namespace {

// Returns the hero's record of the skill, or null. A special skill has the runes and the book of the skill
// from which it grows.
const CSPACKET_SKILLINFO* Learnt(const HeroAttack& attack) {
  const auto groupOf = [](std::uint32_t id) {
    return skillTable.Row(static_cast<std::int32_t>(id)).skill_group;
  };
  const auto& known = attack.hero.player->Leader().skills.known;
  const auto found = std::ranges::find(
      known, attack.Group(), [&](const CSPACKET_SKILLINFO& skill) { return groupOf(skill.skillID); });
  return found == known.end() ? nullptr : &*found;
}

float SumOfRunes(const CSPACKET_SKILLINFO& skill, StatusOptionType gain) {
  float sum = 0;
  for (const CSPACKET_RUNEINFO& rune : skill.listRune) {
    const auto* row = runeTable->GetData(rune.nID, rune.nLv);
    if (row && StatusOptionType{row->statusID} == gain) sum += row->statusValue;
  }
  return sum;
}

} // namespace

float DemonBloodGain(const Hero& hero, StatusOptionType gain) {
  float sum = 0;
  for (const CSPACKET_SKILLINFO& skill : hero.skills.known) {
    if (skillTable.Row(skill.skillID).type != "passive_transform") continue;
    for (const std::int32_t id : skillLevelTable.Row(skill.skillID, skill.skillLevel).runeID) {
      const auto* rune = runeTable->GetData(id, 1);
      if (rune && StatusOptionType{rune->statusID} == gain) sum += rune->statusValue;
    }
  }
  return sum;
}

float HeroAttack::RuneGain(StatusOptionType gain) const {
  const auto* skill = Learnt(*this);
  return skill ? SumOfRunes(*skill, gain) : 0;
}

double HeroAttack::CoolTime() const {
  const float byEquipment = HeroStats(hero.player->Leader()).Share(REDUCE_BASE_COOLTIME_RATE);
  return std::max(row.coolTime * (1 - byEquipment) * (1 - RuneGain(RUNE_REDUCE_COOLTIME_RATE) / whole), 0.0f);
}

// Returns what runes add to this attack. Runes of an attacking skill only count for that skill. Runes of a
// blessing count for all skills while the blessing lasts.
float HeroAttack::AddedByRunes(StatusOptionType stat) const {
  constexpr int whileItLasts = 2;
  if (skillTable.Row(row.reference_id).type == "normal_attack") return 0;
  float sum = row.apply_rune == whileItLasts ? 0 : RuneGain(stat);
  for (const CSPACKET_SKILLINFO& skill : hero.player->Leader().skills.known) {
    const float gain = SumOfRunes(skill, stat);
    const auto* level = gain > 0 ? FindRow(hero, skill.skillID) : nullptr;
    if (level && level->apply_rune == whileItLasts &&
        HasBuff(zone, hero.objectId, BuffWithStatus(level->status_id)))
      sum += gain;
  }
  return sum;
}

SkillStatus HeroAttack::Status() const {
  SkillStatus status(row);
  status.seconds *= 1 + RuneGain(RUNE_INCREASE_LIFETIME) / whole;
  // The row contains the healing in hundredths of the healer's health.
  if (StateAttribute{status.id} == StateAttribute::HEAL_DOT) {
    status.value *= static_cast<float>(hero.MaxHp()) / 100 * (1 + static_cast<float>(row.adddmg_per) / whole);
    status.value += RuneGain(RUNE_INCREASE_DOT_HEAL);
  }
  return status;
}

SkillStatus HeroAttack::BookStatus() const {
  const Hero& leader = hero.player->Leader();
  SkillStatus status;
  const auto* skill = Learnt(*this);
  const auto book = leader.bag.books.find(skill ? skill->skillBookIdx : 0);
  if (book == leader.bag.books.end()) return status;
  status.id = skillBookTable.Row(static_cast<std::int32_t>(book->second.nID)).status_id;
  status.chance = book->second.nPercent;
  status.value = book->second.nValue;
  status.seconds = book->second.nLifeTime;
  return status;
}

} // namespace practice
