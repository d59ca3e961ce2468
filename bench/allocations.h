#pragma once
#include <cstdint>

// Returns how often the program has allocated memory so far.
std::int64_t Allocations();
