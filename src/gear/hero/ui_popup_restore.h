#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "protocol/items/equipment_upgrade.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Countdown;
class Label;
class Price;
class UI_ItemObjectSlot;

// Row with a lost item and the time that is left to restore it.
class UI_RestoreListItem : public Component {
 public:
  static void Describe(Kind<UI_RestoreListItem>& kind);
  void SetSlot(const CSPACKET_RESTOREBOX_ITEM_INFO& item);
  // Restores the item. If it can be taken apart, the player may choose its materials instead.
  void OnClickButton();

 private:
  CSPACKET_RESTOREBOX_ITEM_INFO entry;
  Ref<SceneObject> itemParent;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> itemName;
  Ref<Countdown> itemRemainTime;
  Ref<Price> buyCost;
};

// Lists the lost equipment that the player can restore.
class UI_PopupRestore : public Component {
 public:
  static inline Ref<UI_PopupRestore> instance;

  static void Describe(Kind<UI_PopupRestore>& kind);
  void OnCreate() override;
  void OnFrame() override;
  static void Open(const std::vector<CSPACKET_RESTOREBOX_ITEM_INFO>& list);
  void OnClickBack() { backEntry.Close(); }
  void RemoveListItem(std::uint64_t itemDBId);

  std::vector<CSPACKET_RESTOREBOX_ITEM_INFO> RestoreAllItemList; // in the server's order

 private:
  void Close() { Object().Destroy(); }
  void ShowList();

  Ref<SceneObject> grid;
  RowPool<UI_RestoreListItem> rows;
  BackEntry backEntry;
};
