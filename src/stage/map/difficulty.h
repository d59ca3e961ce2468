#pragma once
#include <cstdint>

// A tab of the stage map. The rows of stages count the same difficulties from 1.
enum class Difficulty : std::int32_t { EASY, HARD, VERY_HARD, HELL, MAX };
