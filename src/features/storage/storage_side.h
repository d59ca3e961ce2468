#pragma once
#include "engine/base/handlers.h"
#include "features/bag/ui_inven_scroll.h"
#include "tables/rows/kinds/item_kinds.h"

class Button;
class UI_InvenTap;

// One half of the storage's window: items of one category, tabs to choose it, and how full that place is.
class StorageSide : public Component {
 public:
  static void Describe(Kind<StorageSide>& kind);
  void OnCreate() override;

  // With slots of that size, which the callback fills.
  void Build(SharedItems items, ItemSlotSize size, UpdateScrollItemFunc fill);
  void Update(SharedItems items, INVEN_SCROLL_UPDATE_TYPE type);
  void ShowCounts(ItemCategory chosen, const std::function<int(ItemCategory)>& count);
  void ShowFill(int held, int size);

  void TabClick(ItemCategory category) { tabClick.Run(category); }
  Handlers<ItemCategory> tabClick;

 private:
  Ref<UI_InvenTap> tabCom;
  std::vector<Ref<Label>> TabCountLabel; // from the first category on
  Ref<Label> lbCount;
  Ref<Button> btn_changeSlotSize;
  Ref<UI_InvenScroll> list;
};
