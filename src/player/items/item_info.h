#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "player/items/base_items.h"
#include "player/items/shared_item.h"
#include "protocol/items/item_records.h"
#include "tables/rows/kinds/item_kinds.h"

struct CSPACKET_AUCTION_EQUIPITEMINFO;
struct CSPACKET_AUCTION_SKILLBOOKITEMINFO;
struct CSPACKET_WEALTHINFO;

namespace CommonClass {

// An item, as the whole client uses it: equipment, a skill book or a stack, together with its data from the
// tables.
struct ItemInfo {
  enum class NftItemState { NonNftItem, LockedNftItem, UnlockedNftItem };
  enum class IconProperty { Icon, Background, ItemName, GradeBGPath, GradeName, GradeRankPath, Deco };
  enum class IconSize { Small, Big };

  ItemInfo() = default;
  // Copies the wrapped record, too. The copy belongs to no quest.
  ItemInfo(const ItemInfo& item);
  ItemInfo& operator=(const ItemInfo&) = delete;

  // These wrap a record as it is.
  explicit ItemInfo(std::shared_ptr<BaseEquipItem> item);
  explicit ItemInfo(std::shared_ptr<BaseItem> item);
  explicit ItemInfo(std::shared_ptr<SecretBook> book);

  // These convert a record of the server.
  explicit ItemInfo(const CSPACKET_EQUIPITEMINFO& item);
  explicit ItemInfo(const CSPACKET_AUCTION_EQUIPITEMINFO& item);
  explicit ItemInfo(const CSPACKET_INVEN_COUNT_INFO& item);
  explicit ItemInfo(const CSPACKET_WEALTHINFO& wealth);
  explicit ItemInfo(const CSPACKET_SKILLBOOKITEMINFO& book);
  explicit ItemInfo(const CSPACKET_AUCTION_SKILLBOOKITEMINFO& book);

  // Creates an item from the tables, to be shown. Boxes and the shop's products get no record.
  ItemInfo(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int32_t amount);
  // Only for currencies, whose amounts can be this large.
  ItemInfo(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int64_t amount);
  explicit ItemInfo(std::int32_t tableId);

  // If the wrapped record has no such value, the getters return 0 or false, and the setters do nothing.
  std::int64_t GetUniqueID() const; // for a stack, its table id
  std::int32_t GetTableID() const;
  ProductType GetProductType() const;
  std::int32_t GetAmount() const; // 1 for everything except stacks
  std::int32_t GetLevel() const;
  std::int32_t GetExp() const;
  std::int32_t GetQualityGrade() const;
  bool GetLock() const;
  bool GetTrade() const;

  void SetTableID(std::int32_t id);
  void SetProductType(ProductType type);
  void SetAmount(std::int32_t amount);
  void SetLevel(std::int32_t level); // also updates the stats
  void SetExp(std::int32_t exp);
  void SetQualityGrade(std::int32_t sockets);
  void SetLock(bool locked);
  // The number is the server's flag, which has the opposite meaning: the item is bound if it isn't 0.
  void SetTrade(bool tradeable);
  void SetTrade(std::int16_t belong);
  void SetBelong(std::int16_t belong); // only for equipment

  // Reads category, kind, grade and so on from the item's row.
  void MakeItemData(std::int32_t tableId, ProductType type);
  void SetCostumeItem(ProductType type, std::int32_t tableId);
  // Turns equipment into a piece of another grade, at level 1. It keeps its enchant level, options and gems.
  void ChangeGrade(std::int32_t newTableId);

  // Calculates the stats of equipment for its level and that enchant level.
  void UpdateEnchantEquipItemAbillity(std::int32_t enchantLevel);
  void EquipItem_SetGem(std::int32_t gemId, std::int32_t socket);
  void EquipItem_RemoveGem(std::int32_t socket);

  NftItemState GetNftItemState() const;

  // At most one of these three is set.
  std::shared_ptr<BaseItem> base_item;
  std::shared_ptr<SecretBook> skill_book;
  std::shared_ptr<BaseEquipItem> equip_item;

  ItemCategory item_category = ItemCategory::NONE;
  ItemKind item_kind = ItemKind::HEAD;
  ItemVariety item_variety = ItemVariety::NONE;
  std::int32_t grade = 0;
  std::int32_t equip_job = 0;
  std::int64_t wealth_add_value = 0; // for currencies: the amount that was gained
  std::int64_t wealth_final_value = 0; // for currencies: the balance afterwards
  bool isEquip = false; // worn
  bool isUseWarehouse = false;
  bool isCostume = false;
  std::int32_t set_item_id = 0;
  std::int32_t linkIdx = 0; // for materials: the row in the journal
  std::int32_t limit_lv = 0;
  std::int32_t questID = 0;

 private:
  void Derive();
  void WrapNew(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int32_t amount);
};

// An item that a player has lost to another one, or won from him, in a fight.
struct PK_ItemInfo {
  std::string itemName;
  std::int32_t itemCount = 0;
};

} // namespace CommonClass

// Creates a shared item with any of ItemInfo's constructors.
template <class... From>
SharedItem MakeItem(From&&... from) {
  return std::make_shared<CommonClass::ItemInfo>(std::forward<From>(from)...);
}
