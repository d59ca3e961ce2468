#pragma once
#include <cstdint>
#include <vector>

struct TableDataPKChinaSystem;
struct TableDataPkLowerStatus;

// The loss of attack of a player killer, in ten-thousandths: by his remaining penalty time or by his points,
// whichever is higher.
struct KillerPenalty {
  KillerPenalty(const std::vector<const TableDataPKChinaSystem*>& byTime,
                const std::vector<const TableDataPkLowerStatus*>& byPoints, std::int64_t time,
                std::int64_t points);

  std::int32_t againstPlayers = 0, againstMonsters = 0;
};
