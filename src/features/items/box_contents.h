#pragma once
#include <cstdint>
#include <vector>

struct TableDataGachaPackageReward;

// What an item box may hold, in the order of the table.
std::vector<const TableDataGachaPackageReward*> ContentsOfBox(std::int32_t boxId);
