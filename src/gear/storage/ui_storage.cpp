/*
 * Runs the storage window: requests its contents, creates it from the answer and keeps its two
 * lists in step. Both sides share one category and one slot size, so a tab touched on either side
 * switches both. Item data stays in StoredItems and GameItem; events and bag changes lead to
 * Update, which refreshes the lists and then calls ShowState for the counts, gold and limits.
 * Build is needed only at the start and when the slot size changes.
 */
#include "gear/storage/ui_storage.h"

#include "core/events/common_event.h"
#include "core/events/on_event.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_panel_buy_inven_bag.h"
#include "gear/items/counted_item.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/storage/storage_side.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/stored_items.h"
#include "player/stats/number_texts.h"
#include "protocol/items/account_storage.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_Storage);

using enum eEventMainKey;

namespace {

const PageOf<UI_Storage> storagePage(Page::Storage,
                                     {.path = "Prefabs/OutGame/Storage/UI_Storage",
                                      .kwPath = "Prefabs/OutGame/Storage/UI_Storage_KW",
                                      .disablesChat = true,
                                      .hidesNpcCard = true},
                                     UI_Storage::Ask);

// Gives an empty list while the bag's window has no instance, because the sorting is done there.
SharedItems InBag(ItemCategory category) {
  return UI_CharManagement::instance ? UI_CharManagement::instance->SortListData(category) : SharedItems();
}

} // namespace

void UI_Storage::Describe(Kind<UI_Storage>& kind) {
  using Self = UI_Storage;
  kind.Widget("Inventory", &Self::inven);
  kind.Widget("Storage", &Self::storage);
  kind.Widget("Storage/Gold/LB_Gold", &Self::storageGoldLabel);
  kind.Widget("Storage/EmptyLabel", &Self::storageEmptyLabel);
  kind.Widget("Panel_BuyInvenBag", &Self::buyInvenPopup);
  kind.Widget("CountPopup", &Self::countPopup);
  kind.Widget("CountPopup/Frame/LabelTitle", &Self::countPopupTitle);
  kind.Widget("CountPopup/Frame/LB_Info", &Self::countPopupInfo);
  kind.Widget("CountPopup/Frame/Item", &Self::countPopupItem);
  kind.Widget("CountPopup/Frame/Slider", &Self::slider);
  kind.Widget("CountPopup/Frame/Btn_Confirm", &Self::countPopupButtonCom);
  kind.Widget("CountPopup/Frame/Btn_Confirm/Label", &Self::buttonLabel);
  kind.Operation("BackButtonClick", &Self::BackButtonClick);
  kind.Operation("InvenSizeButtonClick", &Self::OnClick_ChangeSlotSize);
  kind.Operation("InvenExtendButtonClick", &Self::ExtendInven);
  kind.Operation("StorageExtendButtonClick", &Self::ExtendStorage);
  kind.Operation("InvenGoldDepositButtonClick", &Self::InvenGoldDepositButtonClick);
  kind.Operation("StorageGoldWithdrawalButtonClick", &Self::StorageGoldWithdrawalButtonClick);
  kind.Operation("MinButtonClick", &Self::MinButtonClick);
  kind.Operation("MaxButtonClick", &Self::MaxButtonClick);
  kind.Operation("CountPopupConfirmButtonClick", &Self::CountPopupConfirmButtonClick);
  kind.Operation("CountPopupCloseButtonClick", &Self::CountPopupCloseButtonClick);
}

// Does nothing while the window is open. ReadAnew covers that case with a request of another type,
// which Open can tell apart.
void UI_Storage::Ask() {
  if (!IsOpen(Page::Storage))
    AskOnce(Request_Awarehouse_Item_Info(WorldMap_CM_Protocol::CM_AWAREHOUSE_ITEM_INFO), NoCallbacks());
}

void UI_Storage::Open(const Receive_Awarehouse_Item_Info& data) {
  // Must come before both branches: the refresh and the new window's Init read StoredItems.
  StoredItems::instance->Init(data);
  // The answer to a repeated request must not create a second window. The event reaches the open
  // one through Listen, which refreshes both lists. If the window has been closed meanwhile, the
  // new data is simply kept.
  if (Asked<Again<Request_Awarehouse_Item_Info>>()) {
    EventManager::instance().CreateEventRegister(EMK_STORAGE, CommonEvent::StorageCountItemQtyChanged);
  } else if (const auto window = storagePage.Make()) {
    // Make may give no window; then only the stored data has changed.
    window->Init();
  }
}

void UI_Storage::ReadAnew() {
  WhenReconnected([] {
    // Checked when the connection is back, not when ReadAnew is called, since the player may have
    // closed the window in between.
    if (IsOpen(Page::Storage))
      AskOnce(Again<Request_Awarehouse_Item_Info>(WorldMap_CM_Protocol::CM_AWAREHOUSE_ITEM_INFO),
              NoCallbacks());
  });
}

void UI_Storage::Init() {
  EventSetting();
  for (const auto& side : {inven, storage})
    side->tabClick.Add(*this, [this](ItemCategory type) { TabClick(type); });
  // Confirming needs an amount above 0; otherwise the button gives the reason named by this key.
  countPopupButtonCom->AllowWhile([this] { return slider->Count() > 0; }, "IDS_WhyNot_Number");
  Build();
  backEntry.Open(UI_STATE::STORAGE, {this, &UI_Storage::CloseEvnet});
}

void UI_Storage::EventSetting() {
  using enum CommonEvent;
  // Moves of items and gold, and bought slots, all end in the same full refresh, so a new kind of
  // change only has to be added to this list.
  for (const CommonEvent change :
       {StorageCountItemQtyChanged, StorageGoldKeep, StorageGoldTake, StorageSlotBuy, StorageEquipKeep,
        StorageEquipTake, StorageSkillKeep, StorageSkillTake})
    Listen(change, [this](EventParam&) { Update(INVEN_SCROLL_UPDATE_TYPE::REFRESH); });
  OnChange(*this, Change::Bag, [this] { Update(INVEN_SCROLL_UPDATE_TYPE::REFRESH); });
  // Only the figures are shown again here; the lists keep their contents.
  Listen(StorageInventorySizeUpdate, [this](EventParam&) { ShowState(); });
  Listen(StorageInventorySlotClick,
         [this](EventParam& touch) { InventorySlotClickSuccess(touch.param.As<SharedItem>()); });
  Listen(StorageStorageSlotClick,
         [this](EventParam& touch) { StorageSlotClickSuccess(touch.param.As<SharedItem>()); });
}

void UI_Storage::Listen(CommonEvent event, EventManager::EventFunc handler) {
  OnEvent(*this, EMK_STORAGE, event, std::move(handler));
}

void UI_Storage::CloseEvnet() {
  Object().Destroy();
}

void UI_Storage::TabClick(ItemCategory type) {
  // Set before Update, because the lists' find functions read this field when they run.
  curInventabType = type;
  Update(INVEN_SCROLL_UPDATE_TYPE::RESET);
}

void UI_Storage::OnClick_ChangeSlotSize() {
  curSlotSize = curSlotSize == ItemSlotSize::Big ? ItemSlotSize::Small : ItemSlotSize::Big;
  // Update isn't enough here: the fill functions hold a copy of the slot size, so they must be
  // made anew.
  Build();
}

void UI_Storage::Build() {
  // The find function captures the window and reads the current category on each call. That is why
  // a change of tab needs no new Build. The size is copied instead, so that slots are filled with
  // the size the list was built for.
  inven->Build([this] { return InBag(curInventabType); }, curSlotSize,
               [size = curSlotSize](const SharedItem& item, UI_ItemObjectSlot& slot) {
                 slot.SetSlotData(item, size);
                 slot.SetDissembleImage(!MayBeStored(item)); // mark items that can't be stored
               });
  storage->Build([this] { return StoredItems::instance->GetCategoryStorageItems(curInventabType); },
                 curSlotSize,
                 [size = curSlotSize](const SharedItem& item, UI_ItemObjectSlot& slot) {
                   slot.SetSlotData(item, size);
                   slot.SetStorage();
                 });
  ShowState();
}

void UI_Storage::Update(INVEN_SCROLL_UPDATE_TYPE type) {
  for (const auto& side : {inven, storage}) side->Update(type);
  ShowState();
}

// Shows everything outside the lists. It reads the current data each time and keeps nothing, so it
// can be called after any change.
void UI_Storage::ShowState() {
  GameItem& bag = *GameItem::instance;
  const StoredItems& stored = *StoredItems::instance;
  inven->ShowCounts(curInventabType,
                    [&bag](ItemCategory category) { return bag.GetCategoryItemCount(category); });
  storage->ShowCounts(curInventabType, [&stored](ItemCategory category) {
    // Counts entries, not the amounts in them: an entry with an amount of 50 adds 1.
    return static_cast<int>(stored.GetCategoryStorageItems(category).size());
  });
  inven->ShowFill(bag.GetCurInvenItemAmount(), bag.GetMaxInvenSize());
  storage->ShowFill(stored.GetCurStorageCount(), stored.MaxStorageSize);
  // Depends on the whole storage, not on the chosen category. An empty tab doesn't show this label
  // while another category has items.
  storageEmptyLabel->SetActive(stored.GetCurStorageCount() == 0);
  storageGoldLabel->SetText(CommonMethod::GetCommaText(stored.StorageGold));
  buyInvenPopup->ShowCost();
  // The amount that can be moved may have changed along with the bag, the storage or the gold.
  ShowRange();
}

void UI_Storage::ExtendInven() {
  buyInvenPopup->SetInventory();
  OpenBuyInvenPopup();
}

void UI_Storage::ExtendStorage() {
  buyInvenPopup->SetStorage();
  OpenBuyInvenPopup();
}

void UI_Storage::OpenBuyInvenPopup() {
  // ExtendInven and ExtendStorage first tell the popup which side to extend. If not even one more
  // purchase is possible, the player gets a tooltip and the popup stays closed.
  if (buyInvenPopup->GetPossibleBuyAmount() < 1) return ShowTooltipText("IDS_Inventory_ExpandFull");
  buyInvenPopup->OpenPopup();
}
