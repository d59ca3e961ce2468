#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include <tsl/ordered_map.h>

#include "engine/base/date.h"
#include "features/smithy/production_item.h"

// What the last production brought: at most one of the three items.
struct ProducedResult {
  void SetByEquipResult(const RES_MAKE_ITEM_EQUIP& result);
  void SetBySecretBookResult(const RES_MAKE_ITEM_SECRETBOOK& result);
  void SetByCostResult(const RES_MAKE_ITEM_COST& result);
  // By its first number: 0 a failure, 1 equipment, 7 a skill book, any other something counted.
  void SetByResult(int success_, const CommonClass::ItemInfo& result_, bool is_great_);

  bool is_success = false;
  bool is_great = false; // the others leave it as it was
  std::shared_ptr<BaseEquipItem> equip_item;
  std::shared_ptr<SecretBook> book_item;
  std::shared_ptr<BaseItem> cost_item;

 private:
  void Set(bool success, std::shared_ptr<BaseEquipItem> piece, std::shared_ptr<SecretBook> book,
           std::shared_ptr<BaseItem> stack);
};

// What the smith says.
enum class SmithySpeech : std::int32_t {
  BubbleSpeechEnter,
  BubbleSpeechLocked,
  BubbleSpeechUnlockedPossible,
  BubbleSpeechUnlockedImpossible,
  BubbleSpeechSuccess,
  BubbleSpeechFail,
};

// All that the smithy knows, for as long as its scene plays: what can be made, what the player has for it,
// what he chose, and what came of it. Whoever opens the scene fills the first two.
class UI_SmithyData {
 public:
  using ItemType = UI_SmithyManager::ItemType;
  using ProductionItems = std::vector<std::shared_ptr<ProductionItem>>;
  using Slots = std::vector<std::shared_ptr<ItemSlotParam>>;

  static std::string ItemTypeToString(ItemType item_type_);

  // The catalogues, filtered.
  ProductionItems GetProductionItemList(ItemType item_type_) const;
  ProductionItems GetSpecialProductionItemList(ItemType item_type_) const;
  std::string GetSelectedTiemTypeListToString() const { return ItemTypeToString(selected_item_type_list); }

  // What is chosen.
  const std::shared_ptr<ProductionItem>& GetSelectedProductionItem() const {
    return selected_production_item;
  }
  bool IsSelectedMaterial() const { return Selected_Material != SmithyMaterial::Product; }
  bool IsMaterialFull(SmithyMaterial slot) const;
  // Everything lies ready; and whether it could, as far as the player has a piece to put in.
  bool IsProduce() const;
  bool CheckProduceMaterial() const;

  // What the player has.
  std::shared_ptr<MaterialInfo> GetMaterial(std::int32_t material_id_) const;
  int GetMaterialCount(std::int32_t material_id_) const;
  // More of a stack adds to it. A piece that is there already is refused.
  bool AddMainMaterial(std::int64_t guid_, std::int32_t item_id_, ProductType product_type_, int count_,
                       int level_, bool locked_ = false);
  void RemoveMainMaterial(std::int64_t main_material_id_) { dic_main_material.erase(main_material_id_); }
  void InitSelectedProductionMainMaterial();

  void InitializeAfterProduce(); // uses the materials up
  std::shared_ptr<ItemSlotParam> GetProducedItemToSlotParam() const;
  void TakeProducedItem(); // as a material for the next

  std::string GetSpecialItemTerm() const;
  std::string GetSpecialLogoTitle() const;
  std::string GetSpecialItemJob() const;

  void SetCurrentSpeech(SmithySpeech speech) { curr_speech = speech; }
  // In pages, which are shown one after another.
  std::vector<std::string> GetBubbleSpeech() const;

  // What is open, and whether the smith works or has just failed.
  bool isSpecialListOpen = false, isTypeListOpen = false, isProductionOpen = false, isSuccessOpen = false;
  bool isWorking = false, hasFailed = false;

  ProductionItems lst_special_production_item;
  ProductionItems lst_production_item;
  ItemType selected_item_type_list = ItemType::ENTIRE;
  std::shared_ptr<ProductionItem> selected_production_item;
  SmithyMaterial Selected_Material = SmithyMaterial::Product; // which means none
  tsl::ordered_map<std::int64_t, std::shared_ptr<MaterialInfo>> dic_main_material; // by unique id
  std::map<std::int32_t, std::shared_ptr<MaterialInfo>> dic_option_material; // by table id
  Slots lst_main_material; // what suits the selected product
  bool is_checked_enable = false; // only what can be made already
  bool is_checked_enable_special = false;
  DateTime special_start_date, special_end_date;
  std::string special_logo_title;
  std::int32_t special_item_jod_id = 0; // a hero class
  std::string special_logo_sprite_path;
  std::int32_t locked_until = 0; // the level that the smith names for what he doesn't make yet
  ProducedResult produced_result;

 private:
  void AddCandidates(std::int32_t listRow);

  SmithySpeech curr_speech = SmithySpeech::BubbleSpeechEnter;
};
