#pragma once
#include <cstdint>

#include "player/account/quick_slots.h"

// The player's quick slots and stacks, as the heroes of towns and fields need them.
class QuickSlotOwner {
 public:
  static bool GetQuickSlotCheck(int slot) { return ItemInSlot(static_cast<std::uint32_t>(slot)) != 0; }
  static int GetItemCount(std::uint32_t itemID); // -1 if the player has none

 protected:
  static bool CheckUsePotion(bool showDontUseMessage); // true if potions may be used in this region
  static constexpr std::uint32_t quickSlots = QuickSlots::count;
  static std::uint32_t ItemInSlot(std::uint32_t slot);
};
