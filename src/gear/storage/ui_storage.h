#pragma once
#include "core/events/event_manager.h"
#include "engine/scene/event_listener.h"
#include "gear/bag/ui_inven_scroll.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/hub/back_entry.h"

class CountedItem;
class CountSlider;
class DimButton;
class StorageSide;
class UI_PanelBuyInvenBag;
enum class CommonEvent : std::int32_t;
struct Receive_Awarehouse_Item_Info;

// The window with the account's storage beside the bag. Touching an item asks the server to move it to the
// other side. For a stack or gold, the player chooses how much. An event informs the window when StoredItems
// and GameItem have changed (storage_messages.cpp).
class UI_Storage : public Component, public EventListener {
 public:
  enum class COUNT_POPUP_TYPE : std::int32_t { GOLD_KEEP, GOLD_TAKE, ITEM_KEEP, ITEM_TAKE };

  static void Describe(Kind<UI_Storage>& kind);
  static void Ask(); // requests the storage's items; the answer opens the window
  static void Open(const Receive_Awarehouse_Item_Info& data);
  // Call after a request was refused or lost. The server sends the bag's items again by itself, but not the
  // storage's.
  static void ReadAnew();
  void BackButtonClick() { backEntry.Close(); }

  void TabClick(ItemCategory type);
  void OnClick_ChangeSlotSize();
  void ExtendInven();
  void ExtendStorage();

  // Moving items and gold (storage_moves.cpp).
  void InventorySlotClickSuccess(const SharedItem& item);
  void StorageSlotClickSuccess(const SharedItem& item);
  void InvenGoldDepositButtonClick() { MoveGold(COUNT_POPUP_TYPE::GOLD_KEEP); }
  void StorageGoldWithdrawalButtonClick() { MoveGold(COUNT_POPUP_TYPE::GOLD_TAKE); }
  void MinButtonClick();
  void MaxButtonClick();
  void CountPopupConfirmButtonClick();
  void CountPopupCloseButtonClick() { countEntry.Close(); }

  ItemCategory curInventabType = ItemCategory::ARMS;
  ItemSlotSize curSlotSize{};

 private:
  void Init();
  void EventSetting();
  void Listen(CommonEvent event, EventManager::EventFunc handler);
  void CloseEvnet();

  void Build();
  void Update(INVEN_SCROLL_UPDATE_TYPE type);
  void ShowState();
  void OpenBuyInvenPopup();

  // Returns false for tokens, because other heroes could take them out as plain equipment, and for items that
  // the tables exclude.
  static bool MayBeStored(const SharedItem& item);
  void Refuse(std::string_view title, std::string_view text, void (UI_Storage::*onConfirm)() = nullptr);
  void MoveStack(const SharedItem& item, COUNT_POPUP_TYPE type);
  void MoveGold(COUNT_POPUP_TYPE type);
  void OpenItemCountPopup(const SharedItem& item, COUNT_POPUP_TYPE type);
  void ShowRange(); // shows how much the player can move now
  void CloseCountItemPopup();

  Ref<StorageSide> inven, storage;
  Ref<Label> storageGoldLabel;
  Ref<SceneObject> storageEmptyLabel, countPopup;
  Ref<UI_PanelBuyInvenBag> buyInvenPopup;
  Ref<Label> countPopupTitle, countPopupInfo, buttonLabel;
  Ref<CountedItem> countPopupItem;
  Ref<CountSlider> slider;
  Ref<DimButton> countPopupButtonCom;

  COUNT_POPUP_TYPE currPopupType{};
  SharedItem countItem; // the item, or the gold, whose amount the player chooses
  BackEntry backEntry, countEntry;
};
