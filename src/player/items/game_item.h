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

#include "engine/base/ordered_map.h"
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

// Which items a count leaves out.
struct CountRule {
  bool ignoresWorn = true, ignoresLocked = true;
};

// Parts of the text of an item's option. The value is always in it.
struct OptionTextParts {
  bool name = true, sign = true;
};

// The player's inventory, on the object of UserInfo. Functions that only read the tables are static. Look-ups
// return the stored records themselves, in lists that the caller may sort.
class GameItem : public Component {
 public:
  using Item = CommonClass::ItemInfo;
  using NftTokens = std::map<std::uint64_t, std::string>; // by unique id

  static inline Ref<GameItem> instance;

  static void Describe(Kind<GameItem>&) {}
  void OnCreate() override { instance = *this; }

  // Classes of items (item_classes.cpp). The range of the table id determines the product type.
  static ProductType GetItemType_ProductType(std::int32_t tableId) { return ProductTypeById(tableId); }
  // Returns `nullopt` for currencies, and for items without a row.
  static std::optional<ItemCategory> GetCategory(ProductType type, std::int32_t tableId);
  static ItemKind GetItemKind(ProductType type, std::int32_t tableId);
  // Returns NONE for the kinds from JOURNAL up to the costumes.
  static ItemCategory GetItemCategory(ItemKind kind, std::int32_t tableId);
  static std::vector<ItemKind> GetCategory_equipType(ItemCategory category);
  static bool IsCostumeCategory(ItemCategory category);
  static bool IsCostumeItemKind(ItemKind kind) { return IsCostume(kind); }
  static bool IsPaymentCostumeTabType(int tabType);
  static bool UsePaymentCostume();

  // Look-ups and counts (game_item.cpp). A stack's unique id is its table id, and an equipment item may have
  // the same number. The first function then returns the equipment item; the next two decide by the table id.
  SharedItem GetInventoryItem(std::int64_t uniqueId) const;
  SharedItem GetInventoryItem(std::int64_t uniqueId, std::int32_t tableId) const;
  SharedItem GetInventoryItem(ProductType type, std::int64_t uniqueId, std::int32_t tableId) const;
  SharedItem GetInventoryItem_QuestID(std::int32_t questId) const;
  SharedItems GetFindItem_Category(ItemCategory category) const;
  SharedItems GetFindItems_Kind(ItemCategory category, ItemKind kind) const;
  SharedItems GetFindItems_Kind(ItemKind kind, bool ignoreWorn) const;
  SharedItems GetFindItemsFromTableID(std::int32_t tableId) const;
  // These count a stack as one item. The first function only skips locked items if it also skips worn ones.
  int GetCategoryItemCount(ItemCategory category, CountRule rule = {}) const;
  int GetInventoryAllItemCount() const;
  // These add up the amounts.
  int GetItemCount(ProductType type, std::int32_t tableId, CountRule rule = {}) const;
  int GetItemAmount_UniqueID(std::int64_t uniqueId) const;

  // How full the bag is. The hero's record stores the bag's size.
  int GetMaxInvenSize() const;
  void SetMaxInvenSize(int size);
  int GetCurInvenItemAmount();
  int GetInvenSizePercent();

  // Changes (inventory_updates.cpp). An added item replaces the stored one. An amount below 1 removes it.
  void AddInventoryItemData(ItemCategory category, SharedItem item, bool isNew);
  void AddInventoryItemData(SharedItem item, bool isNew);
  // Add new items, and append them to `shown` for a reward screen.
  void AddInventoryItemData(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces, SharedItems* shown = nullptr);
  void AddInventoryItemData(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books,
                            SharedItems* shown = nullptr);
  // Only appends the stacks to `shown`: a reward contains the gained amount, not the new total.
  void AddInventoryItemData(const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks, SharedItems* shown);
  SharedItems AddInventoryItemData(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces,
                                   const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks,
                                   const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books);
  // Adds the amount to a stack instead of replacing the stack.
  void AddInventoryItemData_InsertAmount(ItemCategory category, SharedItem item, bool isNew);
  void AddInventoryItemData_InsertAmount(SharedItem item, bool isNew);
  void RemoveInventoryItemData(ItemCategory category, SharedItem item);
  void RemoveInventoryItemData(SharedItem item);
  void RemoveInventoryItemData(std::int64_t uniqueId);
  std::string RemoveInventoryItemData_GetName(std::int64_t uniqueId);
  SharedItem RemoveInventoryItemData_GetItemClass(std::int64_t uniqueId);
  void KeepLock(std::int64_t uniqueId, bool isLocked);
  void ClearInventoryItemData(); // empties the bag for the next account
  // The first three functions each replace only the bag's items of their own kind.
  void InitEquipItemList(const std::vector<CSPACKET_EQUIPITEMINFO>& pieces);
  void InitCostItemList(const std::vector<CSPACKET_INVEN_COUNT_INFO>& stacks);
  void InitSkillBookList(const std::vector<CSPACKET_SKILLBOOKITEMINFO>& books);
  void ClearEquipItemList();
  void ClearCostItemList();
  void ClearSkillBookList();

  // Numbered sets of equipment (equipment_sets.cpp). Every change also updates UserInfo.
  void SetInventoryItem_EquipInfo(std::int64_t uniqueId, bool worn);
  // Replaces the set's item of the same kind.
  void SetQuickEquipItemData(std::int32_t set, SharedItem piece);
  void RemoveQuickEquipItem(std::int32_t set, std::int64_t uniqueId);
  void RemoveQuickEquipItem_PartType(std::int32_t set, ItemKind part);
  void ClearQuickEquipItemData();
  void ClearQuickEquipItemData(std::int32_t set);
  // Returns true if the item is in any set, or used by a skill.
  bool IsWorn(const Item& item) const;
  // Returns true if the item is neither worn nor locked, and no equipment that has become a token. Only such
  // an item may be given away or used up.
  bool IsSpare(const Item& item) const {
    return !IsWorn(item) && !item.GetLock() &&
           (!item.equip_item || item.GetNftItemState() == Item::NftItemState::NonNftItem);
  }
  // The next three functions return -1 if no set has the item.
  std::int32_t GetEquipItem_SlotNum(std::int64_t uniqueId) const;
  int GetQuickEquipItem_EquipIndex(std::int32_t set, ItemKind part);
  int GetQuickEquipItem_EquipIndex(std::int32_t set, std::int64_t uniqueId);
  SharedItems GetQuickEquipList(std::int32_t set) const;
  SharedItem GetQuickEquipItemData(std::int32_t set, ItemKind part);
  SharedItem GetQuickEquipItemData(std::int32_t set, std::int64_t uniqueId) const;
  // Deleted because nobody could tell whether the number is a part of the body or a unique id.
  SharedItem GetQuickEquipItemData(std::int32_t set, std::int32_t) const = delete; // nothing calls this
  SharedItem GetQuickEquipItemData(std::int64_t uniqueId) const;
  // Returns the parts for which the set has items of that group of matching equipment.
  std::vector<ItemKind> GetSetItemInfos(std::int32_t set, std::int32_t setItemId) const;
  bool IsEquipEpicCostumeWeapon() const; // returns true if the weapon costume has one of the rarest looks

  // Marks on items that the player hasn't looked at yet (new_item_marks.cpp).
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
  void DropStaleMarks(); // removes the marks of items that aren't in the bag any more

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
  static std::string GetItemDecoSpriteName(std::int32_t grade); // a space if the grade has none
  static std::string GetItemIconPath(ProductType type, std::int32_t tableId, Item::IconProperty property,
                                     Item::IconSize size = Item::IconSize::Small);
  static std::string GetIconSpritePath(ProductType type, std::int32_t tableId);
  static std::string GetIconBGSpritePath(ProductType type, std::int32_t tableId, int large);
  static std::string GetItemOptionText(std::int32_t statusId, float value, OptionTextParts parts = {});
  // Returns only the name, and stores the value in `valueText`.
  static std::string GetItemOptionText(std::int32_t statusId, float value, std::string& valueText,
                                       OptionTextParts parts = {});
  static std::int32_t GetItemEnchantIndex(std::int32_t tableId);
  // Enchant levels are grouped in steps of five. These return the step, and the position within the step.
  static std::int32_t GetItemEnchantType(std::int32_t enchantLevel);
  static float GetItemEnchantCorrentValue(std::int32_t enchantLevel);
  static std::int32_t GetLowTableItemGradeID(std::int32_t tableId);
  static std::int32_t GetItemID_CharacterType(std::int32_t tableId, std::int32_t heroClass);
  static void Converter_GetItemInfo(const CSPACKET_GUILD_WAR_REWARD& reward, SharedItems& shown);
  static std::optional<CommonClass::PK_ItemInfo> GetPkDropItemInfo(const Receive_PK_DropItem_Get& won);
  std::optional<CommonClass::PK_ItemInfo> GetPkDropItemInfo(const Receive_PK_Item_Drop& lost) const;

  // Equipment that has been minted as tokens (item_tokens.cpp). Unlocked tokens have a category of their own.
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

  // Sort orders (item_orders.cpp). They return a number below 0 if `left` comes first. Use them with
  // SortItems.
  static int CompareItem(const Item& left, const Item& right); // the best first, of any class; never 0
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
  // A stable sort. It also works with orders that never return 0 or aren't transitive.
  static void SortItems(SharedItems& items, const std::function<int(const Item&, const Item&)>& compare);

  GachaInventoryInfo userGachaInventoryInfo; // boxes from the field (features/gacha)

 private:
  using EquipmentSet = std::vector<QuickEquipInfo>;
  using MarksByKind = OrderedMap<ItemKind, std::unordered_set<std::int64_t>>;

  const ItemShelf& Shelf(std::optional<ItemCategory> category) const;
  const EquipmentSet& PiecesOf(std::int32_t set) const;
  const MarksByKind& MarksOf(ItemCategory category) const;
  void TakeOut(ItemCategory category, const Item& stored);
  void RemoveWhere(const std::function<bool(ItemCategory, const Item&)>& goes);
  void SetWorn(std::int32_t set, bool worn);
  void PutInSet(std::int32_t set, int index, QuickEquipInfo piece); // -1 appends
  void TakeFromSet(std::int32_t set, int index);

  // Searches go through these maps in the order in which the keys were added.
  OrderedMap<ItemCategory, ItemShelf> categoryItems;
  OrderedMap<std::int32_t, EquipmentSet> quickEquipData;
  OrderedMap<ItemCategory, MarksByKind> newItemIds;
  bool storeDropped = false;
  std::optional<NftTokens> nftLockedTokens; // `nullopt` until the server has sent them
  std::optional<NftTokens> nftUnlockedTokens;
};
