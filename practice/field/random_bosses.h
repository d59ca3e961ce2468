#pragma once
#include <memory>

struct TableDataRandomBossRegion;

namespace practice {

class ZoneMonster;

// Returns the boss that a row of the table sends to a field now and then. It doesn't come back once it is
// dead.
std::shared_ptr<ZoneMonster> MakeRandomBoss(const TableDataRandomBossRegion& row);

} // namespace practice
