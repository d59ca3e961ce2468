#pragma once
#include <cstdint>

#include "player/account/quick_slots.h"

// What the heroes of town and field ask of the player's quick slots and stacks.
class QuickSlotOwner {
 public:
  static bool GetQuickSlotCheck(int slot) { return ItemInSlot(static_cast<std::uint32_t>(slot)) != 0; }
  static int GetItemCount(std::uint32_t itemID); // -1 for what isn't held

 protected:
  static bool CheckUsePotion(bool showDontUseMessage); // in this region
  static constexpr std::uint32_t quickSlots = QuickSlots::count;
  static std::uint32_t ItemInSlot(std::uint32_t slot);
};
