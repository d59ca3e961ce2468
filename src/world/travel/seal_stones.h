#pragma once
#include <cstdint>

struct TableDataWorldMapRP;

// Returns the nearest of the stones that still seal the dungeon behind that portal of the hero's field.
// Returns null if the dungeon is open or has no seal stones.
const TableDataWorldMapRP* NextSealStone(std::int32_t portal);
