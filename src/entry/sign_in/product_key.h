#pragma once
#include <cstdint>

// Returns the publisher's number for this build, or -1 if it has none.
std::int32_t GetChannelSdkProductKey();
