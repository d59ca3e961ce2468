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

// The one shape of an item in the client: a piece of equipment, a skill book or a stack, with what the tables
// say of it.
struct ItemInfo {
  enum class NftItemState { NonNftItem, LockedNftItem, UnlockedNftItem };
  enum class IconProperty { Icon, Background, ItemName, GradeBGPath, GradeName, GradeRankPath, Deco };
  enum class IconSize { Small, Big };

  ItemInfo() = default;
  // Shares nothing with the original, and belongs to no quest.
  ItemInfo(const ItemInfo& item);
  ItemInfo& operator=(const ItemInfo&) = delete;

  // Around a record as it is.
  explicit ItemInfo(std::shared_ptr<BaseEquipItem> item);
  explicit ItemInfo(std::shared_ptr<BaseItem> item);
  explicit ItemInfo(std::shared_ptr<SecretBook> book);

  // From the server's records.
  explicit ItemInfo(const CSPACKET_EQUIPITEMINFO& item);
  explicit ItemInfo(const CSPACKET_AUCTION_EQUIPITEMINFO& item);
  explicit ItemInfo(const CSPACKET_INVEN_COUNT_INFO& item);
  explicit ItemInfo(const CSPACKET_WEALTHINFO& wealth);
  explicit ItemInfo(const CSPACKET_SKILLBOOKITEMINFO& book);
  explicit ItemInfo(const CSPACKET_AUCTION_SKILLBOOKITEMINFO& book);

  // From the tables, to be shown. Boxes and the shop's products wrap nothing.
  ItemInfo(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int32_t amount);
  // An amount this wide is for goods only.
  ItemInfo(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int64_t amount);
  explicit ItemInfo(std::int32_t tableId);

  // What the wrapped record has no place for reads as 0 or false, and is not written.
  std::int64_t GetUniqueID() const; // of a stack, its table id
  std::int32_t GetTableID() const;
  ProductType GetProductType() const;
  std::int32_t GetAmount() const; // 1 for all but stacks
  std::int32_t GetLevel() const;
  std::int32_t GetExp() const;
  std::int32_t GetQualityGrade() const;
  bool GetLock() const;
  bool GetTrade() const;

  void SetTableID(std::int32_t id);
  void SetProductType(ProductType type);
  void SetAmount(std::int32_t amount);
  void SetLevel(std::int32_t level); // the stats follow
  void SetExp(std::int32_t exp);
  void SetQualityGrade(std::int32_t sockets);
  void SetLock(bool locked);
  // A number is the server's flag, and so says the opposite of a bool: not 0 binds.
  void SetTrade(bool tradeable);
  void SetTrade(std::int16_t belong);
  void SetBelong(std::int16_t belong); // of equipment only

  // Takes category, kind, grade and the like from the item's row.
  void MakeItemData(std::int32_t tableId, ProductType type);
  void SetCostumeItem(ProductType type, std::int32_t tableId);

  // Work out the stats of equipment: for its level alone, and with an enchant level on top.
  void UpdateEnchantEquipItemAbillity(std::int32_t enchantLevel);
  void EquipItem_SetGem(std::int32_t gemId, std::int32_t socket);
  void EquipItem_RemoveGem(std::int32_t socket);

  NftItemState GetNftItemState() const;

  // At most one of the three.
  std::shared_ptr<BaseItem> base_item;
  std::shared_ptr<SecretBook> skill_book;
  std::shared_ptr<BaseEquipItem> equip_item;

  ItemCategory item_category = ItemCategory::NONE;
  ItemKind item_kind = ItemKind::HEAD;
  ItemVariety item_variety = ItemVariety::NONE;
  std::int32_t grade = 0;
  std::int32_t equip_job = 0;
  std::int64_t wealth_add_value = 0; // of goods: what was gained
  std::int64_t wealth_final_value = 0; // and the balance after it
  bool isEquip = false; // worn
  bool isUseWarehouse = false;
  bool isCostume = false;
  std::int32_t set_item_id = 0;
  std::int32_t linkIdx = 0; // of a material: its row in the journal
  std::int32_t limit_lv = 0;
  std::int32_t questID = 0;

 private:
  void Derive();
  void WrapNew(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int32_t amount);
};

// What changed hands when one player killed another.
struct PK_ItemInfo {
  std::string itemName;
  std::int32_t itemCount = 0;
};

} // namespace CommonClass

// MakeItem(record) for any of ItemInfo's constructors.
template <class... From>
SharedItem MakeItem(From&&... from) {
  return std::make_shared<CommonClass::ItemInfo>(std::forward<From>(from)...);
}
