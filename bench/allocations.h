#pragma once
#include <cstdint>

// How often the program has asked for memory so far.
std::int64_t Allocations();
