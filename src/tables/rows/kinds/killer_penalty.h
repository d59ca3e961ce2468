#pragma once
#include <cstdint>
#include <vector>

struct TableDataPKChinaSystem;
struct TableDataPkLowerStatus;

// The attack that a player killer loses, in ten-thousandths: by the penalty time that is left or by his
// points, whichever takes more.
struct KillerPenalty {
  KillerPenalty(const std::vector<const TableDataPKChinaSystem*>& byTime,
                const std::vector<const TableDataPkLowerStatus*>& byPoints, std::int64_t time,
                std::int64_t points);

  std::int32_t againstPlayers = 0, againstMonsters = 0;
};
