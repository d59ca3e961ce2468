#pragma once

// Sub keys of EMK_DEVICE_INFO, with their values.
namespace DeviceInfoEvent {

inline constexpr int ping = 99; // int: milliseconds, or -1 if the ping failed
inline constexpr int batteryPercent = 100; // text
inline constexpr int batteryShare = 101; // float, 0 to 1

} // namespace DeviceInfoEvent
