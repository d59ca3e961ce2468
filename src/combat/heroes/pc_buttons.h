#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

// The action buttons of the pad.
NAMED_ENUM(E_BUTTONS, std::int32_t, ATTACK, DODGE, DASH, GUARD, SWAP, SKILL1, SKILL2, SKILL3, SKILL4, SKILL5,
           AUTO, VEHICLE, CHARGE, TARGET, ITEM_QUICK_SLOT1, ITEM_QUICK_SLOT2, ITEM_QUICK_SLOT3,
           ITEM_QUICK_SLOT4, AD_REWARD, EVENTBITCOIN, SCAN, REST, PAUSE = 100, BACK = 200, MAX)

inline constexpr int skillSlots = 5;

// Returns the button of a skill slot. An invalid slot counts as the first one.
constexpr E_BUTTONS ButtonOfSlot(int slot) {
  const bool isSlot = slot >= 0 && slot < skillSlots;
  return static_cast<E_BUTTONS>(static_cast<int>(E_BUTTONS::SKILL1) + (isSlot ? slot : 0));
}

constexpr E_BUTTONS ButtonOfQuickSlot(std::uint32_t slot) {
  return static_cast<E_BUTTONS>(static_cast<std::uint32_t>(E_BUTTONS::ITEM_QUICK_SLOT1) + slot);
}

constexpr bool IsSkillButton(E_BUTTONS button) {
  return button >= E_BUTTONS::SKILL1 && button <= E_BUTTONS::SKILL5;
}

constexpr int SlotOfButton(E_BUTTONS button) {
  return IsSkillButton(button) ? static_cast<int>(button) - static_cast<int>(E_BUTTONS::SKILL1) : 0;
}
