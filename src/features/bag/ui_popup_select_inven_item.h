#pragma once
#include "features/bag/ui_inven_scroll.h"
#include "ui/hub/back_entry.h"

class Button;
class DimButton;
class Label;
struct TableDataJournalItemList;

enum class SelectInvenItemType : std::int32_t { JournalItemBook, NormalMakeItem };

// Lists what the player could hand over to a row of the item journal, or use to make something, and lets him
// pick. The journal's picks are the character window's selection; those for making things are kept here, for
// all windows, until another thing is to be made.
class UI_PopupSelectInvenItem : public Component {
 public:
  static void Describe(Kind<UI_PopupSelectInvenItem>& kind);
  void OnCreate() override;

  void OpenPopup(const TableDataJournalItemList& row, int remain); // so many more may be handed over
  void OpenPopupOnNormalMakeItem(SharedItem material); // of at least that enchant level
  void ClosePopup();
  const TableDataJournalItemList* GetTableData() const { return tableData; }

  // The journal has taken a touch.
  void SetSelectItem(SharedItem item, bool isOpenWarningPopup); // none: nothing is picked
  void ClearSelectItem();
  // A touch while something is made.
  void Pick(const SharedItem& item, bool isPicked);

  static const SharedItems& GetSavedSelectedItems(); // without what is gone
  static void ClearSavedSelecedItems() { savedSelectedItems.clear(); }

  void OnClick_Regist();
  void OnClick_ChangeSlotSize();

 private:
  void ShowItems(SharedItems items);
  void SetItemSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;
  bool IsPicked(const SharedItem& item) const;
  void Regist();

  static inline SharedItems savedSelectedItems;

  Ref<Label> lbl_tabCount;
  Ref<SceneObject> emptyText;
  Ref<UI_InvenScroll> scrollView;
  Ref<Button> btn_ChangeSlotSize;
  Ref<DimButton> btn_Regist;
  SelectInvenItemType selectInvenItemType{};
  ItemSlotSize curSlotSize{1}; // Big
  SharedItems items, picks; // what is listed, and what is picked to make something
  const TableDataJournalItemList* tableData = nullptr;
  SharedItem selectItem;
  int remainRegisterValue = 0;
  int opening = 0; // an answer closes only the popup that has asked
  BackEntry backEntry;
};
