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

// What a production answers. No request of the client brings these records.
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

// The places of a recipe: what is made, the piece that is worked on, and what is added.
enum class SmithyMaterial : std::int32_t {
  Product,
  MainMaterial,
  OpationMaterial1,
  OpationMaterial2,
  OpationMaterial3,
  OpationMaterial4,
};

// Something that the player has.
struct MaterialInfo {
  std::int32_t item_id = 0;
  ProductType product_type{};
  int value = 0;
  int level = 0;
  bool locked = false;
};

// What a slot of the smithy shows.
class ItemSlotParam {
 public:
  using IconProperty = CommonClass::ItemInfo::IconProperty;
  using IconSize = CommonClass::ItemInfo::IconSize;

  int GetCurrCount() const { return material_info ? material_info->value : curr_count; }
  bool IsFull() const { return GetCurrCount() >= need_count; }
  bool IsEmpty() const { return GetCurrCount() < 1; }
  bool IsLock() const { return material_info && material_info->locked; }
  void InitializeAfterProduce(); // uses up what is needed

  std::string GetItemName() const { return Look(IconProperty::ItemName); }
  std::string Look(IconProperty property, IconSize size = IconSize::Small) const;
  Color GetItemNameColor() const;

  // Where the material is found: "" and "0-0" when the tables don't say.
  std::string GetStageType() const;
  std::string GetStageIDToString() const;

  ProductType product_type{};
  std::int64_t guid = 0; // of what the player has; else the table id
  std::int32_t item_id = 0;
  int curr_count = 1; // where nothing is linked
  int need_count = 1;
  int level = 1;
  std::shared_ptr<MaterialInfo> material_info{}; // whose count the slot shows
  std::int32_t make_item_colum_id = 0; // the row that let a candidate in
};

class ProductionItem;

// What one kind of product says of itself.
class ProductionItemInternal {
 public:
  explicit ProductionItemInternal(const ProductionItem& production_item) : production_item(production_item) {}
  virtual ~ProductionItemInternal() = default;

  virtual std::string GetPanelTitle() const { return ""; }
  virtual int GetMainValue() const { return 0; }
  virtual std::string GetMainValueToString() const { return ""; }
  virtual std::string GetMainType() const { return ""; }
  virtual std::string GetOptionToString(int /*option_index, from 1*/) const { return ""; }
  virtual std::string GetElementIconPath() const { return ""; }
  virtual std::string GetElementToString() const { return ""; }
  virtual std::string GetElementAltToString() const { return ""; }
  virtual int GetProbability() const; // of 10,000

 protected:
  const TableDataMakeItem& Row() const;

  const ProductionItem& production_item;
};

// One thing that the smithy makes.
class ProductionItem {
 public:
  ProductionItem(const TableDataMakeItem& item_, bool is_locked_, const UI_SmithyData& data_);
  ProductionItem(const ProductionItem&) = delete;

  const TableDataMakeItem& GetMakeItemTable() const { return table_make_item; }
  const ProductionItemInternal& Kind() const { return *production_item_internal; }
  bool IsLocked() const { return is_locked; }
  const std::shared_ptr<ItemSlotParam>& GetItem(SmithyMaterial slot) const {
    return items[static_cast<std::size_t>(slot)];
  }
  void SetItem(SmithyMaterial slot, std::shared_ptr<ItemSlotParam> item) {
    items[static_cast<std::size_t>(slot)] = std::move(item);
  }
  bool IsSetting(SmithyMaterial slot) const; // the recipe wants something there
  UI_SmithyManager::ItemType GetItemType() const;
  std::string GetCostIconPath() const;
  std::string GetProbabilityToString() const;

 private:
  const TableDataMakeItem& table_make_item;
  std::array<std::shared_ptr<ItemSlotParam>, 6> items;
  bool is_locked;
  std::unique_ptr<ProductionItemInternal> production_item_internal;
};

// The main materials that a recipe takes, as rows of lists.
std::array<std::int32_t, 7> MainMaterialRows(const TableDataMakeItem& recipe);
