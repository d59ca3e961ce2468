/*
 * Connects a source of items to a list view that asks for the count and has its slots filled
 * through callbacks. InitInvenScroll has to run first, because it connects the view and the
 * reaction to changes of the bag. SetInvenScroll stores the source and the fill callback, and ends
 * in UpdateScroll, which fetches the items before the view asks for them. ClearScroll drops both
 * callbacks, after which changes of the bag no longer update the list.
 */
#include "gear/bag/ui_inven_scroll.h"

#include "core/settings/edition.h"
#include "engine/widgets/scroll_view.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/changes.h"
#include "player/items/item_info.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InvenScroll);

namespace {

constexpr int extraRowsOfKw = 16;
constexpr float bigScale = 0.95f, smallScale = 0.9f;
constexpr Vec2 bigPadding{-28, -30}, smallPadding{-36, -34}; // negative, because the slots have wide margins

} // namespace

void UI_InvenScroll::InitInvenScroll(SceneObject& scroll, Ref<SceneObject> label) {
  emptyLabel = label;
  listView.m_ItemList = scroll;
  listView.OnGetItemCount = [this] { return GetItemListCount(); };
  listView.OnUpdateItem = [this](int index, SceneObject& object) {
    object.SetLocalScale(Vec3(curSlotSize == ItemSlotSize::Big ? bigScale : smallScale));
    const auto slot = object.Get<UI_ItemObjectSlot>();
    if (slot && updateFunc) updateFunc(GetItemListData(index), *slot);
  };
  OnChange(*this, Change::Bag, [this] {
    if (findItems && listView.m_ItemList->Shown()) UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
  });
}

void UI_InvenScroll::SetInvenScroll(std::function<SharedItems()> find, CHAR_MANAGEMENT_TAB tab,
                                    ItemSlotSize size, UpdateScrollItemFunc callback) {
  using enum CHAR_MANAGEMENT_TAB;
  findItems = std::move(find);
  updateFunc = std::move(callback);
  // The slot template must be in place before UpdateScroll, since INIT creates the slots. Only the
  // bag and the sale pass true, so other lists don't change the size that the window remembers.
  ChangeSlotSize(size, tab == INVEN || tab == SELL_ITEM);
  if (IsKwEdition()) listView.m_AddRowORColumn = extraRowsOfKw;
  UpdateScroll(INVEN_SCROLL_UPDATE_TYPE::INIT);
}

void UI_InvenScroll::UpdateScroll(INVEN_SCROLL_UPDATE_TYPE type) {
  listItemInfo = findItems ? findItems() : SharedItems();
  SetShown(emptyLabel, listItemInfo.empty());
  switch (type) {
    case INVEN_SCROLL_UPDATE_TYPE::INIT:
      return listView.Init();
    case INVEN_SCROLL_UPDATE_TYPE::RESET:
      return listView.Reset();
    case INVEN_SCROLL_UPDATE_TYPE::REFRESH:
      return listView.Refresh();
  }
}

void UI_InvenScroll::ChangeSlotSize(ItemSlotSize size, bool isChangeInvenSlotSize) {
  curSlotSize = size;
  const auto window = UI_CharManagement::instance;
  // Without the window only curSlotSize changes. SlotTemplate relies on this check, as it uses the
  // window's instance without testing it.
  if (!window) return;
  if (isChangeInvenSlotSize) window->item_slot_size = size;
  const Ref<SceneObject> slot = SlotTemplate(size);
  if (!slot) return;
  listView.m_Item = slot;
  listView.m_ItemPadding = size == ItemSlotSize::Big ? bigPadding : smallPadding;
}

// Returns the character window's slot, which exists while that window is open, or creates an own one.
Ref<SceneObject> UI_InvenScroll::SlotTemplate(ItemSlotSize size) {
  if (const auto shared = UI_CharManagement::instance->GetItemSlot(size)) return shared;
  const std::string name = size == ItemSlotSize::Big ? "BigSlot" : "SmallSlot";
  // An own template is made once for each size and found again by its name. It is inactive, so
  // that it doesn't show up as a slot itself.
  if (const auto own = Object().Find(name)) return own;
  const auto slot = CommonMethod::MakeItemObjectSlot(size);
  if (!slot) return {};
  slot->Object().name = name;
  slot->Object().SetActive(false);
  slot->Object().SetParent(Object(), KeepPose::Local);
  return slot->Object();
}

void UI_InvenScroll::ClearScroll() {
  listView.Clear();
  listItemInfo.clear();
  curSlotSize = ItemSlotSize::Big;
  findItems = nullptr;
  updateFunc = nullptr;
}

SharedItem UI_InvenScroll::GetItemListData(int index) const {
  // With 3 items the indexes 0 to 2 are valid, while -1 and 3 give null. The sign is tested before
  // the cast, which would turn -1 into a huge number.
  return index >= 0 && index < GetItemListCount() ? listItemInfo[static_cast<std::size_t>(index)] : nullptr;
}

std::vector<Ref<UI_ItemObjectSlot>> UI_InvenScroll::VisibleSlots() const {
  std::vector<Ref<UI_ItemObjectSlot>> slots;
  for (const CListViewItem& item : listView.GetList()) {
    if (item.m_GameObject && item.m_GameObject->Active())
      slots.push_back(item.m_GameObject->Get<UI_ItemObjectSlot>());
  }
  return slots;
}

void UI_InvenScroll::ClearSelect() {
  for (const auto& slot : VisibleSlots()) slot->ShowSelectMark(false);
}

void UI_InvenScroll::SetSelectMark(const SharedItems& items) {
  // This only adds marks, so ClearSelect has to come first when the selection is replaced. Items
  // are matched by unique id, not by pointer, and those in the list must not be null.
  for (const auto& slot : VisibleSlots()) {
    const auto isShown = [&slot](const SharedItem& item) {
      return slot->itemInfo && slot->itemInfo->GetUniqueID() == item->GetUniqueID();
    };
    if (std::ranges::any_of(items, isShown)) slot->ShowSelectMark(true);
  }
}
