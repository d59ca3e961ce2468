#pragma once
#include "engine/base/handlers.h"
#include "gear/bag/ui_inven_scroll.h"
#include "tables/rows/kinds/item_kinds.h"

class Button;
class UI_InvenTap;

// One half of the storage's window, for the bag or the storage. Lists the items of one category, and shows
// how many slots are used.
class StorageSide : public Component {
 public:
  static void Describe(Kind<StorageSide>& kind);
  void OnCreate() override;

  // Creates the list with slots of that size. `fill` shows an item in a slot.
  void Build(std::function<SharedItems()> find, ItemSlotSize size, UpdateScrollItemFunc fill);
  void Update(INVEN_SCROLL_UPDATE_TYPE type) { list->UpdateScroll(type); }
  void ShowCounts(ItemCategory chosen, const std::function<int(ItemCategory)>& count);
  void ShowFill(int held, int size);

  void TabClick(ItemCategory category) { tabClick.Run(category); }
  Handlers<ItemCategory> tabClick;

 private:
  Ref<UI_InvenTap> tabCom;
  std::vector<Ref<Label>> TabCountLabel; // one for each category
  Ref<Label> countLabel;
  Ref<Button> changeSlotSizeButton;
  Ref<UI_InvenScroll> list;
};
