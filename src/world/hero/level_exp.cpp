#include "world/hero/level_exp.h"

#include "core/helpers/saturated.h"
#include "tables/table_manager.h"

std::optional<std::int64_t> ExpWithinLevel(int level, std::int64_t total) {
  const auto tables = TableManager::instance;
  if (!tables || level < 1 || level > std::ssize(tables->lst_levelExp)) return {};
  return SaturatedSum(total, -tables->lst_levelExp[level - 1]);
}
