#include "practice/player/skills.h"

#include "practice/player/hero.h"
#include "practice/shared_tables.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

const Table<TableDataSkillList> skillLists("Kestrix/BaseInfo_Character_SkillList");

constexpr int buttonSkill = 1; // among the types of the list

CSPACKET_SKILLINFO NewSkill(std::int32_t id, std::uint32_t unlockLevel, std::uint32_t place) {
  CSPACKET_SKILLINFO skill;
  skill.skillID = id;
  skill.skillLevel = 1;
  skill.unlockLevel = unlockLevel;
  skill.sortIndex = place;
  if (const auto* level = skillLevelTable->GetData(id, 1)) {
    for (std::size_t i = 0; i < skill.listRune.size(); ++i) skill.listRune[i].nID = level->runeID[i];
  }
  return skill;
}

bool PutOnButton(const Hero& hero, std::uint32_t skill, Skills::Buttons& buttons) {
  const auto place = std::ranges::find(buttons, 0u);
  if (place == buttons.end() || std::ranges::count(buttons, skill) > 0) return false;
  if (hero.Level() < hero.Class().skillSlot_unlockLv[place - buttons.begin()]) return false;
  *place = skill;
  return true;
}

} // namespace

bool FillButtons(const Hero& hero, Skills& skills) {
  bool hasChanged = false;
  for (const auto* row : skillLists->GetDatas()) {
    if (row->jobID != std::to_string(hero.heroClass) || row->skillType != buttonSkill ||
        hero.Level() < row->unlockLevel)
      continue;
    for (auto& buttons : skills.sets)
      hasChanged |= PutOnButton(hero, static_cast<std::uint32_t>(row->reference_id), buttons);
  }
  return hasChanged;
}

Skills FirstSkills(const Hero& hero) {
  Skills skills;
  for (const auto* row : skillLists->GetDatas()) {
    if (row->jobID != std::to_string(hero.heroClass)) continue;
    skills.known.push_back(NewSkill(row->reference_id, row->unlockLevel, row->skillIndex));
  }
  FillButtons(hero, skills);

  for (std::uint32_t place = 1; const auto* row : skillTable->GetDatas()) {
    const std::int32_t id = row->reference_id;
    const bool isListed = skillLists->GetData(id) || id == hero.Class().leader_skill_id;
    if (row->skill_job == hero.heroClass && row->type.starts_with("passive") && !isListed) {
      skills.known.push_back(NewSkill(id, 1, place++));
    }
  }
  return skills;
}

} // namespace practice
