#pragma once
#include <cstdint>

struct TableDataWorldMapRP;

// The nearest of the stones that still seal the dungeon behind a portal of the hero's field; none when it is
// open, or needs none.
const TableDataWorldMapRP* NextSealStone(std::int32_t portal);
