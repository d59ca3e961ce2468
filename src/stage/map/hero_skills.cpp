#include "stage/map/hero_skills.h"

#include "player/stats/character_status.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

ChosenSkills ChosenSkillsOf(const CharacterStatus& hero) {
  ChosenSkills skills{};
  for (std::size_t place = 0; place < skills.size(); ++place) {
    const auto found = hero.SelectSkills.find(std::to_string(place));
    if (found != hero.SelectSkills.end()) skills[place] = found->second;
  }
  return skills;
}

const TableDataSkillInfo* SpecialActionOf(std::int32_t heroClass) {
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(heroClass);
  return hero ? TableManager::instance->tableDataSkillInfo.GetData(hero->specialActionID) : nullptr;
}
