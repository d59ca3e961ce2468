/*
 * Splits the server's total of experience into a level and the part earned within it, then spreads
 * the result. TakeExp saves first and updates the gauge afterwards, and both steps rely on
 * ExpWithinLevel to refuse an unknown level.
 */
#include "world/hero/level_exp.h"

#include "core/helpers/saturated.h"
#include "hud/ui_panel_exp.h"
#include "player/account/user_info.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

std::optional<std::int64_t> ExpWithinLevel(int level, std::int64_t total) {
  const auto tables = TableManager::instance;
  if (!tables || level < 1 || level > std::ssize(tables->lst_levelExp)) return {};
  // Level 1 uses entry 0. If the entry of a level is 500, a total of 620 leaves 120. The saturated
  // sum stays at the limit of the type instead of overflowing.
  return SaturatedSum(total, -tables->lst_levelExp[level - 1]);
}

void SaveCharacterLevelInfo(int level, std::int64_t total) {
  const auto exp = ExpWithinLevel(level, total);
  // An unknown level changes nothing, so level and experience never get out of step.
  if (!exp) return;
  CharacterStatus& status = UserInfo::instance().GetCurrentCharacterStatus();
  const auto* steps = TableManager::instance->tableLevelExp.GetData(0);
  if (steps && level <= std::ssize(steps->levelList)) status.NextLevelExp = steps->levelList[level - 1];
  status.Exp = *exp;
  status.Level = level;
  status.TotalExp = total;
  if (const auto hero = FieldHero()) hero->SetLevel(level);
}

void TakeExp(int level, std::int64_t total) {
  SaveCharacterLevelInfo(level, total);
  if (const auto exp = ExpWithinLevel(level, total); exp && UI_PanelEXP::instance)
    UI_PanelEXP::instance->SetEXPGauge(*exp, UserInfo::instance().Account().LeaderCharater, level);
}
