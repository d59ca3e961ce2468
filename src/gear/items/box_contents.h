#pragma once
#include <cstdint>
#include <vector>

struct TableDataGachaPackageReward;

// Returns the possible contents of an item box, in the order of the table.
std::vector<const TableDataGachaPackageReward*> ContentsOfBox(std::int32_t boxId);
