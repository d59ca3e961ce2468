// The red dots and up marks of the main menu.
#include "ui/hub/hub_hooks.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"

namespace {

// A sub-entry has group 0 and names its group in table_subID. A header has its own number in
// table_groupID.
bool IsSubEntry(const ShortcutSlot& slot) {
  return slot.table_groupID == 0 && slot.table_subID >= 1;
}

// Gives a header and its sub-entries the same number: group 0 with sub 3 belongs to the header of
// group 3.
int GroupOf(const ShortcutSlot& slot) {
  return IsSubEntry(slot) ? slot.table_subID : slot.table_groupID;
}

} // namespace

void UI_MainCategory::SetDirty(eEventDelegate object, bool visible) {
  for (const auto& slot : slots) {
    if (slot->GetDelegate() != object) continue;
    // Has to come before Set_TopDirtyMark, which looks at the dots of the slots to decide whether
    // the group keeps its own.
    slot->SetDirty(visible);
    Set_TopDirtyMark(GroupOf(*slot), visible);
    if (IsSubEntry(*slot)) return RefreshDirty_TopDepth();
  }
  RefreshMenuDot();
}

// A group is listed once at most and leaves the list only when none of its sub-entries has a dot.
// If two have one and the first is cleared, the group stays marked.
void UI_MainCategory::Set_TopDirtyMark(int subID, bool visible) {
  const auto keepsDot = [subID](const Ref<ShortcutSlot>& slot) {
    return IsSubEntry(*slot) && slot->table_subID == subID && slot->GetActiveStateDirtyMark();
  };
  const bool isMarked = std::ranges::count(dirtyMarkedSubIds, subID) > 0;
  if (visible && !isMarked) dirtyMarkedSubIds.push_back(subID);
  if (!visible && isMarked && std::ranges::none_of(slots, keepsDot)) std::erase(dirtyMarkedSubIds, subID);
}

void UI_MainCategory::RefreshDirty_TopDepth() {
  for (const auto& slot : slots) {
    if (IsSubEntry(*slot)) continue;
    slot->SetDirty(std::ranges::count(dirtyMarkedSubIds, slot->table_groupID) > 0);
    // This also takes the up marks off the headers. RefreshUp_TopDepth sets the one of
    // upMarkedSubId again.
    slot->SetUp(false);
  }
  RefreshMenuDot();
}

// Changes the slot and notes its group, but leaves the header as it is.
void UI_MainCategory::SetUp(eEventDelegate object, bool visible) {
  for (const auto& slot : slots) {
    if (slot->GetDelegate() != object) continue;
    slot->SetUp(visible);
    Add_UpMark(GroupOf(*slot), visible);
    if (IsSubEntry(*slot)) return;
  }
}

// Only adds the mark, on the left side's slots; it doesn't remove one from other groups.
void UI_MainCategory::RefreshUp_TopDepth() {
  for (const auto& slot : tops[static_cast<std::size_t>(ePrefab_LR::LEFT)].Slots(0)) {
    if (slot->table_groupID == upMarkedSubId) slot->SetUp(true);
  }
}
