/*
 * Turns the server's total experience into the part within a level and stores both in the hero's
 * record. Nothing is written unless the level is found, so level and experience change together.
 */
#include "player/account/hero_exp.h"

#include "core/helpers/saturated.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"

std::optional<std::int64_t> ExpWithinLevel(int level, std::int64_t total) {
  const auto tables = TableManager::instance;
  if (!tables || level < 1 || level > std::ssize(tables->lst_levelExp)) return {};
  // If level 3 begins at a total of 300, a total of 450 gives 150.
  return SaturatedSum(total, -tables->lst_levelExp[level - 1]);
}

void StoreExperience(int level, std::int64_t total) {
  const auto exp = ExpWithinLevel(level, total);
  if (!exp) return;
  CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  // The table manager exists here, or there would be no `exp`. Without a matching step,
  // `NextLevelExp` keeps its old value.
  const auto* steps = TableManager::instance->tableLevelExp.GetData(0);
  if (steps && level <= std::ssize(steps->levelList)) hero.NextLevelExp = steps->levelList[level - 1];
  hero.Exp = *exp;
  hero.Level = level;
  hero.TotalExp = total;
  NotifyChanged(Change::Level);
}
