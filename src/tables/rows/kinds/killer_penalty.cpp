/*
 * Looks up the loss of attack by time and by points, taking the first matching row of each list,
 * and keeps the higher value. Players and monsters are compared separately: 3000 and 500 by time
 * with 2000 and 1000 by points give 3000 and 1000.
 */
#include "tables/rows/kinds/killer_penalty.h"

#include "tables/rows/field_tables.h"

// An id at the border of two ranges belongs to the first.
KillerPenalty::KillerPenalty(const std::vector<const TableDataPKChinaSystem*>& byTime,
                             const std::vector<const TableDataPkLowerStatus*>& byPoints, std::int64_t time,
                             std::int64_t points) {
  for (const auto* row : byTime) {
    if (time < row->timePenaltyMin || time > row->timePenaltymax) continue;
    againstPlayers = row->Decrease_pvp;
    againstMonsters = row->Decrease_pve;
    break;
  }
  for (const auto* row : byPoints) {
    if (points < row->pointMin || points > row->pointMax) continue;
    againstPlayers = std::max(againstPlayers, row->damageReduceRate);
    againstMonsters = std::max(againstMonsters, row->pveDamageReduceRate);
    break;
  }
}
