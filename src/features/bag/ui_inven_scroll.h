#pragma once
#include <cstdint>

#include "features/items/ui_item_object_slot.h"
#include "ui/lists/cui_list_view.h"

// INIT makes the slots anew, RESET fills them from the first item, REFRESH where they stand.
enum class INVEN_SCROLL_UPDATE_TYPE : std::int32_t { INIT, RESET, REFRESH };

// A grid of items, in which only as many slots exist as are seen. Whoever shows one gives it a list that it
// may keep, and a callback that fills a slot.
class UI_InvenScroll : public Component {
 public:
  static void Describe(Kind<UI_InvenScroll>&) {}

  // The object with the scroll view.
  void InitInvenScroll(SceneObject& scroll);
  void SetInvenScroll(SharedItems items, CHAR_MANAGEMENT_TAB tab, ItemSlotSize size,
                      UpdateScrollItemFunc callback);
  void UpdateScroll(INVEN_SCROLL_UPDATE_TYPE type);
  void UpdateScroll(SharedItems items, INVEN_SCROLL_UPDATE_TYPE type);
  // The grid follows with the next INIT. Bag and sale share one size.
  void ChangeSlotSize(ItemSlotSize size, bool isChangeInvenSlotSize);
  void ClearScroll();

  SharedItem GetItemListData(int index) const; // none for an index that the list lacks
  int GetItemListCount() const { return static_cast<int>(listItemInfo.size()); }
  Ref<ScrollView> GetScrollViewComponent() const { return listView.GetScrollViewComponent(); }

  // These reach only the slots that are seen; others get their marks from the callback.
  void ClearSelect();
  void SetSelectMark(const SharedItems& items);

 private:
  std::vector<Ref<UI_ItemObjectSlot>> VisibleSlots() const;
  Ref<SceneObject> SlotTemplate(ItemSlotSize size);

  CUIListView listView;
  SharedItems listItemInfo;
  ItemSlotSize curSlotSize{};
  UpdateScrollItemFunc update_func;
};
