#pragma once
#include <cstdint>

// The editions of the service. A few messages and tables differ between them.
enum class e_Server_Mode : std::int32_t { GLOBAL = 0, KW = 1 };
