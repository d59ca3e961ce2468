#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <unordered_set>
#include <utility>
#include <vector>

#include <tsl/ordered_map.h>

#include "engine/scene/component.h"
#include "player/items/item_info.h"
#include "player/items/item_shelf.h"
#include "player/items/small_item_records.h"

template <class T>
class Kind;
struct Color;
struct CSPACKET_GUILD_WAR_REWARD;
struct Receive_PK_DropItem_Get;
struct Receive_PK_Item_Drop;

// The player's inventory, on the object of UserInfo. What only reads the tables is static. Look-ups hand out
// the stored records themselves, in lists that are the caller's to sort.
class GameItem : public Component {
 public:
  using Item = CommonClass::ItemInfo;
  using NftTokens = std::map<std::uint64_t, std::string>; // by unique id

  static constexpr std::int32_t costumeSet = 10;
  static inline Ref<GameItem> instance;

  static void Describe(Kind<GameItem>&) {}
  void OnCreate() override { instance = *this; }

  // What an item is (item_classes.cpp). The range of its table id tells its product type.
  static ProductType GetItemType_ProductType(std::int32_t tableId) { return ProductTypeById(tableId); }
  // None for goods, and without a row.
  static std::optional<ItemCategory> GetCategory(ProductType type, std::int32_t tableId);
  static ItemKind GetItemKind(ProductType type, std::int32_t tableId);
  // NONE for the kinds from JOURNAL up to the costumes.
  static ItemCategory GetItemCategory(ItemKind kind, std::int32_t tableId);
  static std::vector<ItemKind> GetCategory_equipType(ItemCategory category);
  static bool IsCostumeCategory(ItemCategory category);
  static bool IsCostumeItemKind(ItemKind kind) { return IsCostume(kind); }
  static bool IsPaymentCostumeTabType(int tabType);
  static bool UsePaymentCostume();

  // Look-ups and counts (game_item.cpp). A stack's unique id is its table id, which a piece may have too: the
  // first form finds the piece, the others what the table id says.
  SharedItem GetInventoryItem(std::int64_t uniqueId) const;
  SharedItem GetInventoryItem(std::int64_t uniqueId, std::int32_t tableId) const;
  SharedItem GetInventoryItem(ProductType type, std::int64_t uniqueId, std::int32_t tableId) const;
  SharedItem GetInventoryItem_QuestID(std::int32_t questId) const;
  SharedItems GetFindItem_Category(ItemCategory category) const;
  SharedItems GetFindItems_Kind(ItemCategory category, ItemKind kind) const;
  SharedItems GetFindItems_Kind(ItemKind kind, bool ignoreWorn) const;
  SharedItems GetFindItemsFromTableID(std::int32_t tableId) const;
  // These count entries: a stack is one. The first leaves out locked ones only together with worn ones.
  int GetCategoryItemCount(ItemCategory category, bool ignoreWorn, bool ignoreLocked) const;
  int GetInventoryAllItemCount() const;
  // These count amounts.
  int GetItemCount(ProductType type, std::int32_t tableId, bool ignoreWorn, bool ignoreLocked) const;
  int GetItemAmount_UniqueID(std::int64_t uniqueId) const;

  // How full the bag is. Its size is kept in the hero's record.
  int GetMaxInvenSize() const;
  void SetMaxInvenSize(int size);
  int GetCurInvenItemAmount();
  int GetInvenSizePercent();

  // Changes (inventory_updates.cpp). An added item is the whole new state; an amount below 1 removes it.
  void AddInventoryItemData(ItemCategory category, SharedItem item, bool isNew);
  void AddInventoryItemData(SharedItem item, bool isNew);
  // As new items, which are appended to `shown` for a reward screen.
  void AddInventoryItemData(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces, SharedItems* shown = nullptr);
  void AddInventoryItemData(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books,
                            SharedItems* shown = nullptr);
  // Stacks are only shown: a reward tells what was gained, not what is held.
  void AddInventoryItemData(const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks, SharedItems* shown);
  SharedItems AddInventoryItemData(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces,
                                   const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks,
                                   const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books);
  // Adds to a stack instead of replacing it.
  void AddInventoryItemData_InsertAmount(ItemCategory category, SharedItem item, bool isNew);
  void AddInventoryItemData_InsertAmount(SharedItem item, bool isNew);
  void RemoveInventoryItemData(ItemCategory category, SharedItem item);
  void RemoveInventoryItemData(SharedItem item);
  void RemoveInventoryItemData(std::int64_t uniqueId);
  std::string RemoveInventoryItemData_GetName(std::int64_t uniqueId);
  SharedItem RemoveInventoryItemData_GetItemClass(std::int64_t uniqueId);
  void KeepLock(std::int64_t uniqueId, bool isLocked);
  void ClearInventoryItemData(); // empties the bag for the next account
  // Each of the three lists replaces only its own kind.
  void InitEquipItemList(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces);
  void InitCostItemList(const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks);
  void InitSkillBookList(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books);
  void ClearEquipItemList();
  void ClearCostItemList();
  void ClearSkillBookList();

  // The numbered sets of equipment (equipment_sets.cpp). UserInfo is told of every change.
  void SetInventoryItem_EquipInfo(std::int64_t uniqueId, bool worn);
  // In place of the set's piece of that kind.
  void SetQuickEquipItemData(std::int32_t set, SharedItem piece);
  void RemoveQuickEquipItem(std::int32_t set, std::int64_t uniqueId);
  void RemoveQuickEquipItem_PartType(std::int32_t set, ItemKind part);
  void ClearQuickEquipItemData();
  void ClearQuickEquipItemData(std::int32_t set);
  // In any set, or held by a skill.
  bool IsWorn(const Item& item) const;
  // Neither worn nor locked: only such an item may be given away or used up.
  bool IsSpare(const Item& item) const { return !IsWorn(item) && !item.GetLock(); }
  // These three answer -1 for none.
  std::int32_t GetEquipItem_SlotNum(std::int64_t uniqueId) const;
  int GetQuickEquipItem_EquipIndex(std::int32_t set, ItemKind part);
  int GetQuickEquipItem_EquipIndex(std::int32_t set, std::int64_t uniqueId);
  SharedItems GetQuickEquipList(std::int32_t set) const;
  SharedItem GetQuickEquipItemData(std::int32_t set, ItemKind part);
  SharedItem GetQuickEquipItemData(std::int32_t set, std::int64_t uniqueId) const;
  SharedItem GetQuickEquipItemData(std::int32_t set, std::int32_t) const = delete; // a part, or a unique id?
  SharedItem GetQuickEquipItemData(std::int64_t uniqueId) const;
  // The parts on which the set has pieces of one group of matching equipment.
  std::vector<ItemKind> GetSetItemInfos(std::int32_t set, std::int32_t setItemId) const;
  bool IsEquipEpicCostumeWeapon() const; // of the rarest looks

  // Marks on what the player hasn't looked at yet (new_item_marks.cpp).
  void AddNewItem(ItemCategory category, ItemKind kind, std::int64_t id);
  void AddNewItem(ItemCategory category, const SharedItem& item);
  void AddNewItem(const SharedItem& item);
  void AddNewItem(const BaseEquipItem& piece);
  void AddNewItem(const BaseItem& stack);
  void AddNewItem_SkillBook(const SecretBook& book);
  void RemoveNewItem(ItemCategory category, ItemKind kind, std::int64_t id);
  bool CheckNewItem(ItemCategory category, ItemKind kind, std::int64_t id) const;
  bool CheckNewItem_Kind(ItemKind kind, std::int64_t id) const;
  bool CheckNewCategory(ItemCategory category) const;
  int GetNewItemCount_Category(ItemCategory category) const;
  int GetNewItemCount_All() const;
  void ClearNewItemCount(ItemCategory category);
  void ClearNewItemCount_All();
  void DropStaleMarks(); // of what isn't in the bag any more

  // How items are shown (item_display.cpp). Without a row, texts are empty and the grade is 1.
  static std::string GetItemName(ProductType type, std::int32_t tableId);
  static std::string GetItemSubName(ProductType type, std::int32_t tableId);
  static std::string GetItemDesc(std::int32_t tableId);
  static std::int32_t GetItemGrade(ProductType type, std::int32_t tableId);
  static std::int32_t GetItemGachaDisplayGrade(std::int32_t tableId);
  static Color GetItemGradeColor(ProductType type, std::int32_t tableId);
  static Color GetItemGradeColor(std::int32_t gradeLessOne);
  static std::string GetItemGradeName(std::int32_t grade);
  static std::string GetStringItemGrade(std::int32_t grade); // "D" to "SR"
  static std::string GetItemGradeSmallBGSpriteName(std::int32_t grade);
  static std::string GetItemGradeLargeBGSpriteName(std::int32_t grade);
  static std::string GetItemGradeRankSpriteName(std::int32_t grade);
  static std::string GetItemGradeHeadLineSpriteName(std::int32_t grade);
  static std::string GetItemDecoSpriteName(std::int32_t grade); // a space for a grade without one
  static std::string GetItemIconPath(ProductType type, std::int32_t tableId, Item::IconProperty property,
                                     Item::IconSize size = Item::IconSize::Small);
  static std::string GetIconSpritePath(ProductType type, std::int32_t tableId);
  static std::string GetIconBGSpritePath(ProductType type, std::int32_t tableId, int large);
  static std::string GetItemOptionText(std::int32_t statusId, float value, bool withName, bool withSign);
  // With the name, answers the name alone.
  static std::string GetItemOptionText(std::int32_t statusId, float value, bool withName, bool withSign,
                                       std::string& valueText);
  static std::int32_t GetItemEnchantIndex(std::int32_t tableId);
  // Enchant levels go in steps of five: which step, and how far into it.
  static std::int32_t GetItemEnchantType(std::int32_t enchantLevel);
  static float GetItemEnchantCorrentValue(std::int32_t enchantLevel);
  static std::int32_t GetLowTableItemGradeID(std::int32_t tableId);
  static std::int32_t GetItemID_CharacterType(std::int32_t tableId, std::int32_t heroClass);
  static void Converter_GetItemInfo(const CSPACKET_GUILD_WAR_REWARD& reward, SharedItems& shown);
  static std::optional<CommonClass::PK_ItemInfo> GetPkDropItemInfo(const Receive_PK_DropItem_Get& won);
  std::optional<CommonClass::PK_ItemInfo> GetPkDropItemInfo(const Receive_PK_Item_Drop& lost) const;

  // Equipment that has been minted as tokens (item_tokens.cpp). Unlocked pieces have a category of their own.
  void InitNftLockedItems(NftTokens tokens);
  void ClearNftLockedItems();
  void AddNftLockedItem(std::uint64_t uniqueId, std::string token);
  void RemoveNftLockedItem(std::uint64_t uniqueId);
  std::string GetNftLockedToken(std::uint64_t uniqueId) const;
  void ShowLogLockedToken(std::string_view tag) const;
  void InitNftUnlockedItems(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces, NftTokens tokens);
  void ClearNftUnlockedItems();
  void AddNftUnlockedItem(std::uint64_t uniqueId, std::string token);
  void RemoveNftUnlockedItem(std::uint64_t uniqueId);
  std::string GetNftUnlockedToken(std::uint64_t uniqueId) const;
  void ShowLogUnlockedToken(std::string_view tag) const;

  // Orders (item_orders.cpp): below 0 when left comes first. Sort with SortItems.
  static int CompareItem(const Item& left, const Item& right); // the best first, whoever wears it; never 0
  static int CompareItem_Job(const Item& left, const Item& right);
  static int CompareItem_ID(const Item& left, const Item& right);
  static int CompareItem_Grade(const Item& left, const Item& right, bool classFirst);
  static int CompareItem_GachaDisplay(const Item& left, const Item& right, bool classFirst);
  static int CompareItem_Level(const Item& left, const Item& right);
  static int CompareItem_Amount(const Item& left, const Item& right);
  static int CompareItem_MainAbility(const Item& left, const Item& right);
  static int CompareItem_Type(const Item& left, const Item& right, ItemKind first,
                              ItemKind second = ItemKind::MAX);
  static int CompareItem_Sell(const Item& left, const Item& right);
  static int CompareItem_Exp(const Item& left, const Item& right);
  // Stable, and safe with the orders that never answer 0 or aren't transitive.
  static void SortItems(SharedItems& items, const std::function<int(const Item&, const Item&)>& compare);

  GachaInventoryInfo userGachaInventoryInfo; // boxes from the field (features/gacha)

 private:
  using EquipmentSet = std::vector<QuickEquipInfo>;
  using MarksByKind = tsl::ordered_map<ItemKind, std::unordered_set<std::int64_t>>;

  const ItemShelf& Shelf(std::optional<ItemCategory> category) const;
  const EquipmentSet& PiecesOf(std::int32_t set) const;
  const MarksByKind& MarksOf(ItemCategory category) const;
  void TakeOut(ItemCategory category, const Item& stored);
  void RemoveWhere(const std::function<bool(ItemCategory, const Item&)>& goes);
  void SetWorn(std::int32_t set, bool worn);
  void PutInSet(std::int32_t set, int index, QuickEquipInfo piece); // -1 appends
  void TakeFromSet(std::int32_t set, int index);

  // Searches go through these in the order in which their keys came.
  tsl::ordered_map<ItemCategory, ItemShelf> dicCategoryItems;
  tsl::ordered_map<std::int32_t, EquipmentSet> quick_equip_data;
  tsl::ordered_map<ItemCategory, MarksByKind> dicNewItemIds;
  bool storeDropped = false;
  std::optional<NftTokens> nftLockedTokens; // none until the server has sent them
  std::optional<NftTokens> nftUnlockedTokens;
};
