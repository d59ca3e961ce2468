/*
 * Shows the name of the bag's sort order and restarts the popup's movement, until DeactivePopup or
 * disabling the component hides it.
 */
#include "gear/bag/ui_popup_sort_info.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupSortInfo);

namespace {

std::string_view NameOfOrder(ItemSortType type) {
  using enum ItemSortType;
  switch (type) {
    // These three orders share one text, so the popup doesn't tell them apart.
    case ID:
    case BASIC:
    case TYPE_WEAPON:
      return "IDS_Inventory_Sort_None";
    case GRADE:
      return "IDS_Inventory_Sort_Grade";
    case LEVEL:
      return "IDS_Inventory_Sort_Level";
    case AMOUNT:
      return "IDS_Inventory_Sort_Amount";
    case TYPE_HEAD:
      return "IDS_Inventory_Sort_Head";
    case TYPE_ARMOR:
      return "IDS_Inventory_Sort_Armor";
    case TYPE_HANDS:
      return "IDS_Inventory_Sort_Hands";
    case TYPE_BOOTS:
      return "IDS_Inventory_Sort_Boots";
    case TYPE_NECKLACE:
      return "IDS_Inventory_Sort_Necklace";
    case TYPE_RING:
      return "IDS_Inventory_Sort_Ring";
    case TYPE_CLOAK:
      return "IDS_Inventory_Sort_Cloak";
    // An order without a name gives an empty view, which ActivePopup must test before it looks up
    // a text.
    default:
      return {};
  }
}

} // namespace

void UI_PopupSortInfo::Describe(Kind<UI_PopupSortInfo>& kind) {
  // The same object is both the group to show and the owner of the movement.
  kind.Widget("Popup_SortInfo", &UI_PopupSortInfo::popupGroup);
  kind.Widget("Popup_SortInfo", &UI_PopupSortInfo::posTween);
  kind.Widget("Popup_SortInfo/Frame/lb_sort_type", &UI_PopupSortInfo::textLabel);
  kind.Operation("DeactivePopup", &UI_PopupSortInfo::DeactivePopup);
}

void UI_PopupSortInfo::ActivePopup(ItemSortType type) {
  const std::string_view name = NameOfOrder(type);
  textLabel->SetText(name.empty() ? "" : Text(name));
  popupGroup->SetActive(true);
  // Choosing another order while the popup is visible starts the movement again.
  posTween->Restart();
}

void UI_PopupSortInfo::DeactivePopup() {
  SetShown(popupGroup, false);
}
