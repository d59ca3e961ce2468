#pragma once
#include <cstdint>

// The publisher's number for this build; -1 where it has none.
std::int32_t GetChannelSdkProductKey();
