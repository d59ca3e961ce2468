#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "engine/base/ordered_map.h"
#include "features/smithy/production_item.h"

// Result of the last production. At most one of the three items is set.
struct ProducedResult {
  void SetByEquipResult(const RES_MAKE_ITEM_EQUIP& result);
  void SetBySecretBookResult(const RES_MAKE_ITEM_SECRETBOOK& result);
  void SetByCostResult(const RES_MAKE_ITEM_COST& result);
  // Sets the result from `success`: 0 is a failure, 1 equipment, 7 a skill book, and any other number a
  // countable item.
  void SetByResult(int success, const CommonClass::ItemInfo& result, bool isGreat);

  bool is_success = false;
  bool is_great = false; // only SetByResult changes it
  std::shared_ptr<BaseEquipItem> equip_item;
  std::shared_ptr<SecretBook> book_item;
  std::shared_ptr<BaseItem> cost_item;

 private:
  void Set(bool success, std::shared_ptr<BaseEquipItem> piece, std::shared_ptr<SecretBook> book,
           std::shared_ptr<BaseItem> stack);
};

// Occasions on which the smith says something.
enum class SmithySpeech : std::int32_t {
  BubbleSpeechEnter,
  BubbleSpeechLocked,
  BubbleSpeechUnlockedPossible,
  BubbleSpeechUnlockedImpossible,
  BubbleSpeechSuccess,
  BubbleSpeechFail,
};

// Data of the smithy while its scene is open: the products, the player's materials, his choice and the last
// result. The caller that opens the scene fills in products and materials.
class UI_SmithyData {
 public:
  using ItemType = UI_SmithyManager::ItemType;
  using ProductionItems = std::vector<std::shared_ptr<ProductionItem>>;
  using Slots = std::vector<std::shared_ptr<ItemSlotParam>>;

  static std::string ItemTypeToString(ItemType itemType);

  // The products of a kind, filtered by the player's settings.
  ProductionItems GetProductionItemList(ItemType itemType) const;
  ProductionItems GetSpecialProductionItemList(ItemType /*itemType*/) const;
  std::string GetSelectedTiemTypeListToString() const { return ItemTypeToString(selected_item_type_list); }

  // The product and the materials that the player has chosen.
  const std::shared_ptr<ProductionItem>& GetSelectedProductionItem() const {
    return selected_production_item;
  }
  bool IsSelectedMaterial() const { return Selected_Material != SmithyMaterial::Product; }
  bool IsMaterialFull(SmithyMaterial slot) const;
  // IsProduce returns true if all materials are in place. CheckProduceMaterial returns true if the player has
  // them all.
  bool IsProduce() const;
  bool CheckProduceMaterial() const;

  // The player's materials.
  std::shared_ptr<MaterialInfo> GetMaterial(std::int32_t materialId) const;
  int GetMaterialCount(std::int32_t materialId) const;
  // Adds an item. For a stack that exists already, adds to its amount. Returns false if the list already
  // contains the equipment or book.
  bool AddMainMaterial(std::int64_t guid, std::int32_t itemId, ProductType productType, int count, int level,
                       bool locked = false);
  void RemoveMainMaterial(std::int64_t mainMaterialId) { dic_main_material.erase(mainMaterialId); }
  void InitSelectedProductionMainMaterial();

  void InitializeAfterProduce(); // removes the used materials
  std::shared_ptr<ItemSlotParam> GetProducedItemToSlotParam() const;
  void TakeProducedItem(); // adds the product to the materials

  std::string GetSpecialItemTerm() const;
  std::string GetSpecialLogoTitle() const;
  std::string GetSpecialItemJob() const;

  void SetCurrentSpeech(SmithySpeech speech) { currentSpeech = speech; }
  // Returns the pages of the text, which are shown one after the other.
  std::vector<std::string> GetBubbleSpeech() const;

  // Open panels, and whether the smith is working or has just failed.
  bool isSpecialListOpen = false, isTypeListOpen = false, isProductionOpen = false, isSuccessOpen = false;
  bool isWorking = false, hasFailed = false;

  ProductionItems lst_special_production_item;
  ProductionItems lst_production_item;
  ItemType selected_item_type_list = ItemType::ENTIRE;
  std::shared_ptr<ProductionItem> selected_production_item;
  SmithyMaterial Selected_Material = SmithyMaterial::Product; // Product: no material is chosen
  OrderedMap<std::int64_t, std::shared_ptr<MaterialInfo>> dic_main_material; // by unique id
  std::map<std::int32_t, std::shared_ptr<MaterialInfo>> dic_option_material; // by table id
  Slots lst_main_material; // main materials for the chosen product
  bool is_checked_enable = false; // if true, lists only products whose materials are complete
  bool is_checked_enable_special = false;
  DateTime special_start_date, special_end_date;
  std::string special_logo_title;
  std::int32_t special_item_jod_id = 0; // id of the hero class for which the special products are
  std::string special_logo_sprite_path;
  std::int32_t lockedUntil = 0; // level that the smith mentions for a locked product
  ProducedResult produced_result;

 private:
  void AddCandidates(std::int32_t listRow);

  SmithySpeech currentSpeech = SmithySpeech::BubbleSpeechEnter;
};
