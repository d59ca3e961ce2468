/*
 * Reads a hero's skills from two sources: the player's own choice for each button, and the table
 * row of the hero's class for the special action.
 */
#include "stage/map/hero_skills.h"

#include "player/account/user_info.h"
#include "player/stats/character_status.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

ChosenSkills ChosenSkillsOf(const CharacterStatus& hero) {
  ChosenSkills skills{};
  for (int place = 0; place < std::ssize(skills); ++place) skills[place] = UserInfo::GetSkill(&hero, place);
  return skills;
}

const TableDataSkillInfo* SpecialActionOf(std::int32_t heroClass) {
  const auto* hero = TableManager::instance->tableBaseCharacter.GetData(heroClass);
  // The skill is looked up only if the class has a row.
  return hero ? TableManager::instance->tableDataSkillInfo.GetData(hero->specialActionID) : nullptr;
}
