/*
 * Builds a hero's skills from the tables, puts them on buttons and raises them through levels and
 * grades. FirstSkills reads the hero's class, level and job step, so these have to be set before
 * it runs. Raise checks neither points nor IsHeldBack; that is left to its caller. Spent points
 * aren't stored, but summed up from the present levels.
 */
#include "practice/player/skills.h"

#include "practice/player/hero.h"
#include "practice/shared_tables.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

constexpr int buttonSkill = 1; // type of a skill in the table's list
constexpr int firstGrade = 1; // skills without grades have 0

// Takes the rune ids from the skill's row for level 1, whatever its present level, and leaves the
// rune levels alone. Skills that aren't active keep the ids they have.
void NameRunes(CSPACKET_SKILLINFO& skill) {
  const auto* row = skillTable->GetData(skill.skillID);
  const auto* level = skillLevelTable->GetData(skill.skillID, 1);
  if (!row || !row->type.starts_with("active") || !level) return;
  for (std::size_t i = 0; i < skill.listRune.size(); ++i) skill.listRune[i].nID = level->runeID[i];
}

CSPACKET_SKILLINFO NewSkill(std::int32_t id, std::uint32_t unlockLevel, std::uint32_t place) {
  CSPACKET_SKILLINFO skill;
  skill.skillID = id;
  skill.skillLevel = 1;
  skill.unlockLevel = unlockLevel;
  skill.sortIndex = place;
  skill.unlockedFormItem = 1;
  NameRunes(skill);
  return skill;
}

bool PutOnButton(const Hero& hero, std::uint32_t skill, Skills::Buttons& buttons) {
  const auto place = std::ranges::find(buttons, 0u);
  // A full set has to be refused here, before the place is used as an index below.
  if (place == buttons.end() || std::ranges::count(buttons, skill) > 0) return false;
  // The place decides the level needed: with buttons {7, 9, 0, 0, 0} the skill would go to place
  // 2, so skillSlot_unlockLv[2] counts.
  if (hero.Level() < hero.Class().skillSlot_unlockLv[place - buttons.begin()]) return false;
  *place = skill;
  return true;
}

} // namespace

void Skills::Layout(StateCodec& io) {
  io(known, sets, chosenSet, takenOff, boughtPoints);
  if (io.Reads()) std::ranges::for_each(known, NameRunes); // the tables may have other runes now
}

bool Skills::HoldsBook(std::uint64_t id) const {
  return std::ranges::count(known, id, &CSPACKET_SKILLINFO::skillBookIdx) > 0;
}

CSPACKET_SKILLINFO* Skills::Find(std::uint32_t id) {
  const auto found = std::ranges::find(known, id, &CSPACKET_SKILLINFO::skillID);
  return found == known.end() ? nullptr : &*found;
}

bool Skills::IsHeldBack(const CSPACKET_SKILLINFO& skill) {
  const auto* row = skillTable->GetData(skill.skillID);
  const auto* needed = Find(static_cast<std::uint32_t>(row->needSkillIndex));
  // A needed skill that isn't known under that id, for instance after Become has changed it, holds
  // nothing back.
  return needed && std::cmp_less(needed->skillLevel, row->needSkillLevel);
}

const TableDataSkillLevelUp* Skills::NextLevel(const CSPACKET_SKILLINFO& skill) const {
  const auto* level = skillLevelTable->GetData(skill.skillID, skill.skillLevel);
  // A skill at skill_maxLv can still rise if its row names an upgradeID.
  const bool isLast =
      !level || (std::cmp_greater_equal(skill.skillLevel, level->skill_maxLv) && level->upgradeID == 0);
  return isLast ? nullptr : level;
}

void Skills::Raise(CSPACKET_SKILLINFO& skill) {
  const auto* level = NextLevel(skill);
  if (!level) return;
  // Has to be decided before the level rises. With a skill_maxLv of 10, the step from 9 to 10
  // keeps the id; the next one changes it, and the level goes on to 11.
  const bool isAwakening = std::cmp_greater_equal(skill.skillLevel, level->skill_maxLv);
  ++skill.skillLevel;
  if (isAwakening) Become(skill, static_cast<std::uint32_t>(level->upgradeID));
}

void Skills::Become(CSPACKET_SKILLINFO& skill, std::uint32_t id) {
  // Buttons and takenOff refer to skills by id, so both have to change while the old id is still
  // known.
  for (Buttons& buttons : sets) std::ranges::replace(buttons, skill.skillID, id);
  if (takenOff.erase(skill.skillID) > 0) takenOff.insert(id);
  skill.skillID = id;
}

std::uint32_t Skills::SpentPoints() const {
  std::uint32_t sum = 0;
  for (const CSPACKET_SKILLINFO& skill : known) {
    // Counts only the row of the present level, not those of the levels below it. Without a row
    // the skill itself adds nothing.
    if (const auto* level = skillLevelTable->GetData(skill.skillID, skill.skillLevel))
      sum += level->return_skillPoint;
    for (const auto& rune : skill.listRune) {
      if (const auto* row = runeTable->GetData(rune.nID, rune.nLv)) sum += row->return_skillPoint;
    }
  }
  return sum;
}

bool HasOpened(const Hero& hero, const CSPACKET_SKILLINFO& skill) {
  const auto* row = skillLists->GetData(skill.skillID);
  return row && skill.unlockedFormItem != 0 && hero.Level() >= row->unlockLevel &&
         hero.jobStep >= row->unlockJobStep;
}

bool IsForButtons(const Hero& hero, const CSPACKET_SKILLINFO& skill) {
  const auto* row = skillLists->GetData(skill.skillID);
  return row && row->skillType == buttonSkill && hero.Level() >= row->unlockLevel &&
         hero.jobStep >= row->unlockJobStep;
}

bool FillButtons(const Hero& hero, Skills& skills) {
  bool hasChanged = false;
  for (const CSPACKET_SKILLINFO& skill : skills.known) {
    // Unlike HasOpened, this doesn't look at unlockedFormItem.
    if (!IsForButtons(hero, skill) || skills.takenOff.contains(skill.skillID)) continue;
    // Each set is filled by itself. Repeated calls add no duplicates, because PutOnButton refuses
    // a skill that the set already has.
    for (auto& buttons : skills.sets) hasChanged |= PutOnButton(hero, skill.skillID, buttons);
  }
  return hasChanged;
}

Skills FirstSkills(const Hero& hero) {
  Skills skills;
  for (const auto* row : skillLists->GetDatas()) {
    if (row->jobID == std::to_string(hero.heroClass) &&
        skillTable.Row(row->reference_id).skill_grade <= firstGrade)
      skills.known.push_back(NewSkill(row->reference_id, row->unlockLevel, row->skillIndex));
  }
  FillButtons(hero, skills);
  return skills;
}

} // namespace practice
