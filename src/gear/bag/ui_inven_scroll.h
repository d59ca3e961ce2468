#pragma once
#include <cstdint>

#include "gear/items/ui_item_object_slot.h"
#include "ui/lists/cui_list_view.h"

// INIT creates the slots again, RESET scrolls to the first item and refills them, REFRESH refills them in
// place.
enum class INVEN_SCROLL_UPDATE_TYPE : std::int32_t { INIT, RESET, REFRESH };

// A grid of items. Only the visible slots exist. The caller gives it a list, and a callback that fills a
// slot.
class UI_InvenScroll : public Component {
 public:
  static void Describe(Kind<UI_InvenScroll>&) {}

  // `scroll` is the object with the scroll view. `emptyLabel` is shown while the list is empty.
  void InitInvenScroll(SceneObject& scroll, Ref<SceneObject> emptyLabel = {});
  // `find` returns the items. It is called at each update, and after each change of the bag while the list is
  // shown.
  void SetInvenScroll(std::function<SharedItems()> find, CHAR_MANAGEMENT_TAB tab, ItemSlotSize size,
                      UpdateScrollItemFunc callback);
  void UpdateScroll(INVEN_SCROLL_UPDATE_TYPE type);
  // Changes the size of the slots; call UpdateScroll with INIT afterwards. The bag and the sale share one
  // size.
  void ChangeSlotSize(ItemSlotSize size, bool isChangeInvenSlotSize);
  void ClearScroll();

  SharedItem GetItemListData(int index) const; // returns null if the index is out of range
  int GetItemListCount() const { return static_cast<int>(listItemInfo.size()); }
  Ref<ScrollView> GetScrollViewComponent() const { return listView.GetScrollViewComponent(); }

  // `ClearSelect` and `SetSelectMark` change only the visible slots. The callback marks the others when they
  // become visible.
  void ClearSelect();
  void SetSelectMark(const SharedItems& items);

 private:
  std::vector<Ref<UI_ItemObjectSlot>> VisibleSlots() const;
  Ref<SceneObject> SlotTemplate(ItemSlotSize size);

  CUIListView listView;
  Ref<SceneObject> emptyLabel;
  std::function<SharedItems()> findItems;
  SharedItems listItemInfo;
  ItemSlotSize curSlotSize{};
  UpdateScrollItemFunc updateFunc;
};
