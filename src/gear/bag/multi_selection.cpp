// The items that are picked for the current tab of the character window.
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "player/items/item_identity.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"

namespace {

// Used if the system values don't set a limit.
constexpr std::int32_t usuallyMostPicked = 10;

// Compares identities, not pointers, so an item is found even if the bag has since replaced its
// object. IsUnique must agree too, which keeps apart two items whose identities are equal but of
// different sorts. `picked` may be const or not.
auto Find(auto& picked, const SharedItem& item) {
  return std::ranges::find_if(picked, [&item](const SharedItem& other) {
    return IsUnique(*other) == IsUnique(*item) && IdentityOf(*other) == IdentityOf(*item);
  });
}

} // namespace

bool UI_CharManagement::IsPicked(const SharedItem& item) const {
  return Find(listMultiSelectedItems, item) != listMultiSelectedItems.end();
}

// Returns false for null and for an item that is already picked. The limit from
// GetMaxSelectItemCount isn't checked here, so that is up to the caller.
bool UI_CharManagement::AddMultiSelectItem(SharedItem item) {
  if (!item || Find(listMultiSelectedItems, item) != listMultiSelectedItems.end()) return false;
  listMultiSelectedItems.push_back(std::move(item));
  return true;
}

bool UI_CharManagement::SubtractMultiSelectItem(const SharedItem& item) {
  if (!item) return false;
  const auto picked = Find(listMultiSelectedItems, item);
  if (picked == listMultiSelectedItems.end()) return false;
  listMultiSelectedItems.erase(picked);
  return true;
}

SharedItem UI_CharManagement::GetMultiSelectItem(int index) const {
  // With three picked items, the indexes 0 to 2 are valid, while -1 and 3 give null.
  return index >= 0 && index < std::ssize(listMultiSelectedItems)
             ? listMultiSelectedItems[static_cast<std::size_t>(index)]
             : nullptr;
}

int UI_CharManagement::GetMaxSelectItemCount() {
  return FindSystemVariable(VariableId::mostPicked).value_or(usuallyMostPicked);
}

// Only the panel of the current tab is told, so call this before CurTap changes. The list is
// shared by the tabs and is emptied in any case.
void UI_CharManagement::ClearMultiSelectItem() {
  using enum CHAR_MANAGEMENT_TAB;
  if (CurTap == EQUIPGEM && equipGemPanel) equipGemPanel->ClearSelect();
  if (CurTap == COMBINE && combinePanel) combinePanel->ClearSelect();
  if (CurTap == INVEN && invenPanel) invenPanel->ClearSelect();
  listMultiSelectedItems.clear();
}
