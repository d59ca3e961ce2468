#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "player/items/item_kinds.h"

struct ReceiveItemBookInfo;
struct TableDataJournalItemList;
enum class eEventDelegate : std::int32_t;

// What the item journal holds, and what it would take.
// Not built yet.
class UI_JournalItemBookData {
 public:
  void SetServerData(const ReceiveItemBookInfo&) {}
  void CheckCanRegisterItem(const std::shared_ptr<CommonClass::ItemInfo>&, bool /*isRemoveItem*/) {}
  bool IsShowMainCategoryRedDotJournalItemBook(eEventDelegate) const { return false; }
  void ResetData() {}
};

// The item journal's window.
// Not built yet.
class UI_JournalItemBook : public Component {
 public:
  static inline Ref<UI_JournalItemBook> instance;
  static constexpr std::string_view objectName = "UI_JournalItemBook"; // below the hub, in any edition

  void OpenJournalItemBook(eEventDelegate) {}
  SharedItems GetRegistInventoryItemList(const TableDataJournalItemList&) { return {}; } // what would do
  bool CheckAddRegisterItem() { return true; } // the player is told when no more are wanted
  void EventSelectRegisterItemClick(const std::shared_ptr<CommonClass::ItemInfo>& /*picked*/) {}
};

// The same in the KW edition.
// Not built yet.
class UI_JournalItemBookKW : public Component {
 public:
  static inline Ref<UI_JournalItemBookKW> instance;

  void OpenJournalItemBook(eEventDelegate) {}
  SharedItems GetRegistInventoryItemList(const TableDataJournalItemList&) { return {}; }
  void OnItemInfoPanel(const std::shared_ptr<CommonClass::ItemInfo>& /*item*/, int /*index*/) {}
  void EventClearSelectRegisterItem() {}
  void EventSelectRegisterItemClick(const std::shared_ptr<CommonClass::ItemInfo>& /*picked*/) {}
  void InitTotalStats() {}
  void OnClickSubCategoryButton(int /*subCategory*/) {}

  Ref<SceneObject> popupSelectInvenItem; // in which the player picks what he hands in
};
