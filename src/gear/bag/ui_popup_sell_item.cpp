/*
 * Gives each filter button its category, kind and value, and decides by the window's tab, the
 * category and a client command which buttons are shown. InitPopup does this in a fixed order: the
 * grade buttons come before those for sale and experience, whose height depends on how many grades
 * are visible. UpdatePopup later refreshes the buttons without choosing them anew. The character
 * window must exist, because its current tab is read.
 */
#include "gear/bag/ui_popup_sell_item.h"

#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/items/ui_slot_sell_item.h"
#include "player/items/game_item.h"
#include "tables/system_values.h"

COMPONENT(UI_PopupSellItem);

namespace {

// Client command with the settings of the filters. Its numbers say whether there are filters for grades and
// uses, which grade is the highest, and whether there are filters for experience items and for items to sell.
constexpr std::int32_t filterCommand = 39;
constexpr int lateGrades = 10; // if the highest grade is at least 10, grades below 10 have no filter
constexpr int manyGrades = 6;

// A missing number isn't equal to 1, so the filters are then off.
bool HasFilters() {
  return CommandNumber(filterCommand) == 1;
}

bool Shows(CHAR_MANAGEMENT_TAB tab) {
  return UI_CharManagement::instance->CurTap == tab;
}

bool IsSale(ItemCategory tab) {
  return (Shows(CHAR_MANAGEMENT_TAB::SELL_ITEM) || Shows(CHAR_MANAGEMENT_TAB::ALL_DISASSEMBLE)) &&
         !GameItem::IsCostumeCategory(tab);
}

} // namespace

void UI_PopupSellItem::Describe(Kind<UI_PopupSellItem>& kind) {
  using Self = UI_PopupSellItem;
  // The order of the buttons in these lists carries meaning: the position decides which part,
  // grade or costume a button stands for.
  kind.Member("listCategoryObjects", &Self::listCategoryObjects);
  kind.Member("listBtnType_Equip", &Self::listBtnType_Equip);
  kind.Member("listBtnType_Grade", &Self::listBtnType_Grade);
  kind.Member("listBtnType_Costume", &Self::listBtnType_Costume);
  kind.Member("listBtnType_Costume_Payment", &Self::listBtnType_Costume_Payment);
  kind.Widget("Frame/Btn_SaleItem", &Self::saleItemSlot);
  kind.Widget("Frame/Btn_ExpItem", &Self::expItemSlot);
  kind.Member("varietyHeight", &Self::varietyHeight);
  kind.Member("varietyHeightBelowManyGrades", &Self::varietyHeightBelowManyGrades);
}

void UI_PopupSellItem::InitPopup(ItemCategory tab) {
  for (int part = 0; const auto& button : listBtnType_Equip)
    button->InitSlot(tab, SellPage_SlotType::ITEM_PARTS, part++);
  SetGradeBtnType(tab);
  SetCostumeBtnType(tab);
  SetSaleExpBtnType(tab);
  SetCategoryObj(tab);
}

void UI_PopupSellItem::SetGradeBtnType(ItemCategory tab) {
  const int highest = CommandNumber(filterCommand, 1).value_or(0);
  const bool isFeeding = Shows(CHAR_MANAGEMENT_TAB::REINFORCE);
  // While feeding, or with a highest grade below 10, the first button is grade 1. With a highest
  // grade of 12 in a sale, it is grade 10 with the filter value 9, and the buttons for 10, 11 and
  // 12 are shown.
  const int first = !isFeeding && highest >= lateGrades ? lateGrades : 1;
  for (int grade = first; const auto& button : listBtnType_Grade) {
    button->InitSlot(tab, SellPage_SlotType::ITEM_GRADE, grade - 1);
    button->Object().SetActive(HasFilters() && (isFeeding || (IsSale(tab) && grade <= highest)));
    ++grade;
  }
}

// Shows one filter for each category of costumes, and four for paid costumes.
void UI_PopupSellItem::SetCostumeBtnType(ItemCategory tab) {
  // Other categories leave these buttons as they are; SetCategoryObj hides their group.
  if (!GameItem::IsCostumeCategory(tab)) return;
  constexpr std::array parts{ItemKind::COSTUME_WEAPON, ItemKind::COSTUME_HEAD, ItemKind::COSTUME_ARMOR,
                             ItemKind::COSTUME_CLOAK};
  constexpr std::array paidParts{ItemKind::PAYMENT_COSTUME_RING, ItemKind::PAYMENT_COSTUME_NECKLACE,
                                 ItemKind::PAYMENT_COSTUME_GLOVES, ItemKind::PAYMENT_COSTUME_SHOES};
  for (std::size_t i = 0; i < parts.size(); ++i) {
    // Counts on the costume categories following COSTUME_ARMS in the same order as `parts`. The
    // button gets this category and not the open tab, and only the one that matches the tab is
    // shown.
    const auto own =
        ItemCategory{static_cast<std::int32_t>(ItemCategory::COSTUME_ARMS) + static_cast<std::int32_t>(i)};
    listBtnType_Costume[i]->InitSlot(own, SellPage_SlotType::ITEM_PARTS, static_cast<int>(parts[i]));
    listBtnType_Costume[i]->Object().SetActive(own == tab);
    listBtnType_Costume_Payment[i]->InitSlot(ItemCategory::COSTUME_PAYMENT, SellPage_SlotType::ITEM_PARTS,
                                             static_cast<int>(paidParts[i]));
  }
}

void UI_PopupSellItem::SetSaleExpBtnType(ItemCategory tab) {
  const bool isFeeding = Shows(CHAR_MANAGEMENT_TAB::REINFORCE);
  const auto offers = [](std::size_t number) {
    return HasFilters() && CommandNumber(filterCommand, number) == 1;
  };
  // Counts the grade buttons that SetGradeBtnType has just switched on. Three of them leave the
  // two extra filters at varietyHeight; six or more move them to varietyHeightBelowManyGrades.
  const auto grades =
      std::ranges::count_if(listBtnType_Grade, [](const auto& button) { return button->Object().Active(); });
  const float height = grades < manyGrades ? varietyHeight : varietyHeightBelowManyGrades;
  const auto place = [height](UI_SlotSellItem& button, bool isShown) {
    button.Object().SetActive(isShown);
    button.Object().SetLocalPosition({button.Object().LocalPosition().x, height, 0});
  };
  saleItemSlot->InitSlot(tab, SellPage_SlotType::ITEM_SALE, 0);
  expItemSlot->InitSlot(tab, SellPage_SlotType::ITEM_EXP, 0);
  place(*saleItemSlot, IsSale(tab) && offers(3));
  place(*expItemSlot, (isFeeding || IsSale(tab)) && offers(2));
}

void UI_PopupSellItem::SetCategoryObj(ItemCategory tab) {
  // Paid costumes are tested first, so that they get their own group 4 and not the group 3 of the
  // other costumes. Otherwise the groups follow the category's number, so category 1 opens group
  // 0.
  const int shown = tab == ItemCategory::COSTUME_PAYMENT ? 4
                    : GameItem::IsCostumeCategory(tab)   ? 3
                                                         : static_cast<int>(tab) - 1;
  for (int index = 0; const Ref<SceneObject>& group : listCategoryObjects) group->SetActive(index++ == shown);
}

void UI_PopupSellItem::UpdatePopup() {
  for (const Buttons* buttons :
       {&listBtnType_Equip, &listBtnType_Grade, &listBtnType_Costume, &listBtnType_Costume_Payment}) {
    for (const auto& button : *buttons) button->UpdateSlot();
  }
  saleItemSlot->UpdateSlot();
  expItemSlot->UpdateSlot();
}
