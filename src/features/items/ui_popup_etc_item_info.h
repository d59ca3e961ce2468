#pragma once
#include <cstdint>

// Tells of an item that can be used up, and uses it.
// Not built yet: the popup itself.
class UI_PopupEtcItemInfo {
 public:
  // The player is told when he may not use it.
  static void SendInvenCountUsePacket(std::int32_t tableID);
  static bool UseItemException(std::int32_t statusID);
};
