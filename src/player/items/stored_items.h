#pragma once
#include <map>

#include "engine/scene/component.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

struct Receive_Awarehouse_Item_Info;
template <class T>
class Kind;

// Items in the account's storage, on the object of UserInfo. The server sends the list whenever the player
// opens the storage.
class StoredItems : public Component {
 public:
  static inline Ref<StoredItems> instance;

  static void Describe(Kind<StoredItems>&) {}
  void OnCreate() override { instance = *this; }

  void Init(const Receive_Awarehouse_Item_Info& contents);
  // Replaces the same item, or appends a new one to its category. An amount below 1 removes the item.
  void AddStorageItemData(const SharedItem& item);
  void RemoveStorageItemData(const CommonClass::ItemInfo& item);
  SharedItem GetStorageItem(std::int64_t uniqueId) const; // only finds equipment and books
  int GetStorageItemAmount(std::int32_t tableId) const; // returns the amount of a stack

  const SharedItems& GetCategoryStorageItems(ItemCategory category) const;
  int GetCurStorageCount() const;
  bool IsFull() const { return GetCurStorageCount() >= MaxStorageSize; }

  std::int64_t StorageGold = 0;
  int MaxStorageSize = 0;

 private:
  std::map<ItemCategory, SharedItems> categoryItems;
};
