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

} // namespace

Skills FirstSkills(const Hero& hero) {
  Skills skills;
  Skills::Buttons buttons{};
  std::size_t used = 0;
  for (const auto* row : skillLists->GetDatas()) {
    if (row->jobID != std::to_string(hero.heroClass)) continue;
    skills.known.push_back(NewSkill(row->reference_id, row->unlockLevel, row->skillIndex));
    if (row->skillType != buttonSkill || used == buttons.size()) continue;
    if (hero.Level() >= std::max(row->unlockLevel, hero.Class().skillSlot_unlockLv[used])) {
      buttons[used++] = row->reference_id;
    }
  }
  skills.sets.fill(buttons);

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
