#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "combat/heroes/pc_buttons.h"

struct CSPACKET_QUICKSLOT_INFO;
struct Receive_ItemCountChanged;
struct Receive_QuickSlot_Change;
struct Receive_QuickSlotInfo;

// The hero of a town or a field: he keeps what the server says of his quick slots, and the pad, the player's
// data and the inventory in step with it. A slot that there isn't is ignored.
class QuickSlotOwner {
 public:
  static constexpr std::uint32_t quickSlots = 4;

  virtual ~QuickSlotOwner() = default;

  virtual void SetQuickSlot(const CSPACKET_QUICKSLOT_INFO& slot);
  void SetQuickSlot(const std::vector<CSPACKET_QUICKSLOT_INFO>& slots); // none empties all
  virtual void SetQuickSlot(const Receive_QuickSlotInfo& slots);
  void ChangeConsumItemSlot(const Receive_QuickSlot_Change& change);
  virtual void SetConsumItemInfo(const Receive_ItemCountChanged& change);
  bool GetQuickSlotCheck(int slot) const { return ItemInSlot(slot) != 0; }
  static int GetItemCount(std::uint32_t itemID); // -1 for what isn't held

 protected:
  static E_BUTTONS ButtonOfQuickSlot(std::uint32_t slot);
  std::uint32_t ItemInSlot(std::uint32_t slot) const;
  // Both only while the character window shows the inventory.
  static void TellInventory(std::uint32_t slotItem);
  static void RefreshInventory();

  std::map<std::uint32_t, std::uint32_t> dic_quickSlotItem; // 0 for an empty slot

 private:
  bool PutIntoQuickSlot(std::uint32_t slot, std::uint32_t itemID);
  void SetAutoEquipQuickSlot(std::uint32_t itemID) const;
};
