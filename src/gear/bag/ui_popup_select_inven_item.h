#pragma once
#include "gear/bag/ui_inven_scroll.h"
#include "ui/hub/back_entry.h"

class Button;
class DimButton;
class Label;
struct TableDataJournalItemList;

enum class SelectInvenItemType : std::int32_t { JournalItemBook, NormalMakeItem };

// Lists items for a row of the item journal, or as material for crafting, and lets the player pick some.
// Picks for the journal are the character window's selection. Picks for crafting are stored here for all
// windows until the player crafts something else.
class UI_PopupSelectInvenItem : public Component {
 public:
  static void Describe(Kind<UI_PopupSelectInvenItem>& kind);
  void OnCreate() override;

  // `remain` is the number of items that the row still takes.
  void OpenPopup(const TableDataJournalItemList& row, int remain);
  // Lists items with at least the enchant level of `material`.
  void OpenPopupOnNormalMakeItem(SharedItem material);
  void ClosePopup();
  const TableDataJournalItemList* GetTableData() const { return tableData; }

  // Called when the player touches an item for the journal.
  void SetSelectItem(SharedItem item, bool isOpenWarningPopup); // null: nothing is picked
  void ClearSelectItem();
  // Called when the player touches an item for crafting.
  void Pick(const SharedItem& item, bool isPicked);

  static const SharedItems& GetSavedSelectedItems(); // without items that the player no longer has
  static void ClearSavedSelecedItems() { savedSelectedItems.clear(); }

  void OnClick_Regist();
  void OnClick_ChangeSlotSize();

 private:
  void ShowItems(SharedItems items);
  void SetItemSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;
  bool IsPicked(const SharedItem& item) const;
  void Register();

  static inline SharedItems savedSelectedItems;

  Ref<Label> tabCountLabel, emptyText;
  Ref<UI_InvenScroll> scrollView;
  Ref<Button> changeSlotSizeButton;
  Ref<DimButton> registerButton;
  SelectInvenItemType selectInvenItemType{};
  ItemSlotSize curSlotSize{1}; // Big
  SharedItems items, picks; // the listed items, and those picked for crafting
  const TableDataJournalItemList* tableData = nullptr;
  SharedItem selectItem;
  int remainRegisterValue = 0;
  int opening = 0; // counts openings, so that a late answer doesn't close a popup that was opened later
  BackEntry backEntry;
};
