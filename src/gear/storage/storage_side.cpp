/*
 * Shows one list of items with its category tabs, an item count for each tab and a used/total
 * figure. OnCreate makes the list that Build and Update rely on, so it has to run first. A touched
 * tab only runs the tabClick handlers; the owner then picks the category and calls Update and
 * ShowCounts.
 */
#include "gear/storage/storage_side.h"

#include "core/helpers/common_data.h"
#include "engine/base/color.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/items/ui_item_object_slot.h"

COMPONENT(StorageSide);

void StorageSide::Describe(Kind<StorageSide>& kind) {
  kind.Widget("Taps", &StorageSide::tabCom);
  kind.Member("TabCountLabel", &StorageSide::TabCountLabel);
  kind.Widget("LB_Count", &StorageSide::countLabel);
  kind.Widget("Btn_ChangeSlotSize", &StorageSide::changeSlotSizeButton);
  kind.Operation("TabClick", &StorageSide::TabClick);
}

void StorageSide::OnCreate() {
  list = Object().GetOrAdd<UI_InvenScroll>();
  list->InitInvenScroll(*Object().Find("Scroll View"));
  tabCom->InitTab("bg_tab_02_on", "bg_tab_02_off");
}

void StorageSide::Build(std::function<SharedItems()> find, ItemSlotSize size, UpdateScrollItemFunc fill) {
  changeSlotSizeButton->SetSprite(Button::State::Normal,
                                  size == ItemSlotSize::Big ? "btn_list_01" : "btn_list_02");
  list->SetInvenScroll(std::move(find), CHAR_MANAGEMENT_TAB::NONE, size, std::move(fill));
}

void StorageSide::ShowCounts(ItemCategory chosen, const std::function<int(ItemCategory)>& count) {
  // Categories count from 1 but tabs from 0: category 1 selects tab 0.
  const int tab = static_cast<int>(chosen) - 1;
  tabCom->SetInvenTab(tab);
  tabCom->SetActiveTabLabel(tab);
  // Labels match categories by position, so the first label shows category 1.
  for (std::int32_t category = 1; const Ref<Label>& label : TabCountLabel)
    label->SetText(std::to_string(count(ItemCategory{category++})));
}

void StorageSide::ShowFill(int held, int size) {
  countLabel->SetText(fmt::format("{}/{}", held, size));
  // A full side already counts as lacking: 40/40 gets the warning colour, 39/40 doesn't.
  countLabel->color = held < size ? Color() : CommonData::color_lack;
}
