/*
 * Draws a random option for equipment: first a row of the option table, then one of the first five
 * values in that row's list_grade.
 */
#include "practice/items/random_options.h"

#include "engine/base/game_time.h"

namespace practice {

const Table<TableDataRandomOption> randomOptionTable("Kestrix/RandomOption");

CSPACKET_RANDOMOPTION RollOption() {
  const auto rows = randomOptionTable->GetDatas();
  // The upper bound of Random is exclusive, so the index stays below rows.size(). The table must
  // not be empty.
  const auto& row = *rows[static_cast<std::size_t>(Random(0, static_cast<int>(rows.size())))];
  return {static_cast<std::uint16_t>(row.reference_id),
          static_cast<std::uint16_t>(row.list_grade[static_cast<std::size_t>(Random(0, 5))])};
}

} // namespace practice
