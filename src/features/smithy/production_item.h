#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "features/smithy/ui_smithy_manager.h"
#include "player/items/item_info.h"

class UI_SmithyData;
struct Color;
struct TableDataMakeItem;

// Records with the result of a production. The client has no request for them.
struct RES_MAKE_ITEM_EQUIP {
  bool IsSuccess = false;
  std::shared_ptr<BaseEquipItem> ItemInfo;
};
struct RES_MAKE_ITEM_SECRETBOOK {
  bool IsSuccess = false;
  std::shared_ptr<SecretBook> ItemInfo;
};
struct RES_MAKE_ITEM_COST {
  bool IsSuccess = false;
  std::shared_ptr<BaseItem> ItemInfo;
};

// Places of a recipe: the product, the item that is improved, and the added materials.
enum class SmithyMaterial : std::int32_t {
  Product,
  MainMaterial,
  OpationMaterial1,
  OpationMaterial2,
  OpationMaterial3,
  OpationMaterial4,
};

// An item that the player has.
struct MaterialInfo {
  std::int32_t item_id = 0;
  ProductType product_type{};
  int value = 0;
  int level = 0;
  bool locked = false;
};

// Data for a slot of the smithy.
class ItemSlotParam {
 public:
  using IconProperty = CommonClass::ItemInfo::IconProperty;
  using IconSize = CommonClass::ItemInfo::IconSize;

  int GetCurrCount() const { return material_info ? material_info->value : curr_count; }
  bool IsFull() const { return GetCurrCount() >= need_count; }
  bool IsEmpty() const { return GetCurrCount() < 1; }
  bool IsLock() const { return material_info && material_info->locked; }
  void InitializeAfterProduce(); // reduces the player's amount by what the recipe needs

  std::string GetItemName() const { return Look(IconProperty::ItemName); }
  std::string Look(IconProperty property, IconSize size = IconSize::Small) const;
  Color GetItemNameColor() const;

  // Return the kind and number of the stage that has the material. If the tables have none, the results are
  // empty and "0-0".
  std::string GetStageType() const;
  std::string GetStageIDToString() const;

  ProductType product_type{};
  std::int64_t guid = 0; // unique id if the player has the item; otherwise its table id
  std::int32_t item_id = 0;
  int curr_count = 1; // amount if `material_info` is null
  int need_count = 1;
  int level = 1;
  std::shared_ptr<MaterialInfo> material_info{}; // the player's item, whose amount the slot shows
  // Nothing reads this.
  std::int32_t make_item_colum_id = 0; // table row that lists this item as a possible material
};

class ProductionItem;

// Texts and chances that depend on the kind of product.
class ProductionItemInternal {
 public:
  explicit ProductionItemInternal(const ProductionItem& productionItem) : productionItem_(productionItem) {}
  virtual ~ProductionItemInternal() = default;

  virtual std::string GetPanelTitle() const { return ""; }
  virtual int GetMainValue() const { return 0; }
  virtual std::string GetMainValueToString() const { return ""; }
  virtual std::string GetMainType() const { return ""; }
  virtual std::string GetOptionToString(int /*option_index, from 1*/) const { return ""; }
  virtual std::string GetElementIconPath() const { return ""; }
  virtual std::string GetElementToString() const { return ""; }
  virtual std::string GetElementAltToString() const { return ""; }
  virtual int GetProbability() const; // unit: 1/10,000

 protected:
  const TableDataMakeItem& Row() const;

  const ProductionItem& productionItem_;
};

// A recipe of the smithy, with its slots.
class ProductionItem {
 public:
  ProductionItem(const TableDataMakeItem& item, bool isLocked, const UI_SmithyData& data);
  ProductionItem(const ProductionItem&) = delete;

  const TableDataMakeItem& GetMakeItemTable() const { return tableMakeItem; }
  const ProductionItemInternal& Kind() const { return *productionItemInternal; }
  bool IsLocked() const { return isLocked_; }
  const std::shared_ptr<ItemSlotParam>& GetItem(SmithyMaterial slot) const {
    return items[static_cast<std::size_t>(slot)];
  }
  void SetItem(SmithyMaterial slot, std::shared_ptr<ItemSlotParam> item) {
    items[static_cast<std::size_t>(slot)] = std::move(item);
  }
  bool IsSetting(SmithyMaterial slot) const; // returns true if the recipe uses this slot
  UI_SmithyManager::ItemType GetItemType() const;
  std::string GetCostIconPath() const;
  std::string GetProbabilityToString() const;

 private:
  const TableDataMakeItem& tableMakeItem;
  std::array<std::shared_ptr<ItemSlotParam>, 6> items;
  bool isLocked_;
  std::unique_ptr<ProductionItemInternal> productionItemInternal;
};

// Returns the ids of the rows that list the possible main materials of a recipe.
std::array<std::int32_t, 7> MainMaterialRows(const TableDataMakeItem& recipe);
