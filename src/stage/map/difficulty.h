#pragma once
#include <cstdint>

// A tab of the stage map. In the rows of stages, the same difficulties are counted from 1.
enum class Difficulty : std::int32_t { EASY, HARD, VERY_HARD, HELL, MAX };
