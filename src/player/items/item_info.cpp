/*
 * Builds and changes ItemInfo, which wraps one of three payloads: a piece of equipment, a stack or
 * a skill book. The constructors turn server records, auction listings or bare table ids into a
 * payload, and MakeItemData then fills the shared fields from the tables. Getters read the payload
 * that is set and have a default for the others, and setters skip payloads that are null. The
 * stats of equipment are derived values: UpdateEnchantEquipItemAbillity calculates them from the
 * level and then adds the enchant, so it has to run after a change of level, grade or enchant.
 */
#include "player/items/item_info.h"

#include "core/helpers/log_mgr.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/hero/hero_records.h"
#include "protocol/shop/auction.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"

namespace CommonClass {
namespace {

std::shared_ptr<BaseItem> NewStack(ProductType type, std::int32_t tableId, std::int64_t amount) {
  return std::make_shared<BaseItem>(static_cast<std::int32_t>(type), tableId,
                                    static_cast<std::int32_t>(amount));
}

// Without a table row the piece has only its ids.
std::shared_ptr<BaseEquipItem> PieceFromTable(std::int64_t uniqueId, std::int32_t tableId) {
  auto piece = std::make_shared<BaseEquipItem>(uniqueId, tableId);
  if (const auto* row = EquipmentRow(tableId)) {
    piece->JobType = row->job;
    piece->EquipType = row->item_type;
    piece->MainAbility = StatV{};
    piece->Maxdamage = static_cast<float>(row->atkDmg_max);
  }
  return piece;
}

// Copies what the server sent but calculates no stats. The constructor that calls this does so
// afterwards with the enchant level.
std::shared_ptr<BaseEquipItem> PieceFromServer(const CSPACKET_EQUIPITEMINFO& sent) {
  auto piece =
      std::make_shared<BaseEquipItem>(sent.uniqueID, sent.itemID, sent.level, sent.exp, sent.equipType);
  piece->QualityGrade = sent.quality_grade;
  piece->Attribute = StatV{sent.attribute.id, static_cast<float>(sent.attribute.value)};
  piece->belong = sent.belong;
  piece->RemoveLock = sent.itemLock != 0;
  if (const auto* row = EquipmentRow(piece->ItemID)) piece->JobType = row->job;
  // Empty options are skipped but still counted, so each option keeps its slot: with the second of
  // three empty, the others are in slots 0 and 2.
  for (int slot = 0; const auto& option : sent.list_random_option) {
    if (option.statusID != 0) piece->RandomAbility.emplace_back(option.statusID, option.value, slot);
    ++slot;
  }
  // Sockets count from 1, and empty ones are counted, too: a gem in second place is in socket 2
  // even if the first is empty.
  for (int socket = 1; const std::int32_t gem : sent.list_jewel) {
    if (gem != 0) piece->Jewels.push_back({gem, 1, socket});
    ++socket;
  }
  return piece;
}

// Gives a listed piece the shape of an owned one, so both are built the same way. Members that
// aren't named, such as uniqueID and belong, keep their defaults. The initializers have to follow
// the order of the struct's declaration.
CSPACKET_EQUIPITEMINFO Unlisted(const CSPACKET_AUCTION_EQUIPITEMINFO& listed) {
  return {.itemID = listed.nItemId,
          .quality_grade = listed.nQualityGrade,
          .level = listed.nItemLevel,
          .exp = listed.nItemExp,
          .enchant_level = listed.enchant_level,
          .equipType = listed.nEquipType,
          .list_random_option = listed.sRandomOption,
          .attribute = listed.sAttribute,
          .list_jewel = listed.nJewels};
}

// Both kinds of book records have these three values under the same names. The ids are named
// differently, so the callers pass them.
template <class Sent>
std::shared_ptr<SecretBook> BookFromServer(const Sent& sent, std::int64_t uniqueId, std::int32_t tableId,
                                           std::int16_t belong) {
  auto book = std::make_shared<SecretBook>(uniqueId, tableId);
  book->Percent = sent.nPercent;
  book->LifeTime = sent.nLifeTime;
  book->Value = sent.nValue;
  book->belong = belong;
  return book;
}

// Copies the columns that the tables of all kinds of items have.
template <class Row>
void Classify(ItemInfo& item, const Row& row, std::int32_t kind, std::int32_t grade) {
  item.grade = grade;
  item.item_category = ItemCategory{row.item_category};
  item.item_kind = ItemKind{kind};
  item.isUseWarehouse = row.warehouse_use != 0;
}

// Needs a piece whose stats were just calculated: MainAbility must be set, and Abilitys must be in
// the order of the table's sub options, because the gains are matched by position.
void AddEnchant(BaseEquipItem& piece, const TableDataEnchantItem& gain) {
  // The enchant row itself decides: with both damages at 1 or more it raises the damage, otherwise
  // the main option.
  const bool weapon = gain.atkDmg_min >= 1 && gain.atkDmg_max >= 1;
  piece.MainAbility->Value += weapon ? gain.atkDmg_min : gain.option_main_value;
  if (weapon) piece.Maxdamage += gain.atkDmg_max;
  // The shorter list sets the end, so a row with fewer or more gains than the piece has abilities
  // is fine.
  for (std::size_t i = 0; i < std::min(piece.Abilitys.size(), gain.list_option_sub_value.size()); ++i) {
    piece.Abilitys[i].Value += gain.list_option_sub_value[i];
  }
}

// Calculates the stats for the item's level. Returns false and changes nothing if the tables lack a row.
bool WorkOutLevelStats(BaseEquipItem& piece) {
  const auto* row = EquipmentRow(piece.ItemID);
  if (!row) {
    LogMgr::LogError(LogEnum::Default, "NOT SETTING BaseItem Item ID = {}", piece.ItemID);
    return false;
  }
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(piece.ItemID);
  if (!step) {
    LogMgr::LogError(LogEnum::Default, "NOT SETTING LevelUpINfo Item ID = {}", piece.ItemID);
    return false;
  }
  // The table row describes level 1, so levels 0 and 1 both add nothing.
  const int steps = std::max(piece.ItemLevel - 1, 0);
  const ItemKind kind{row->item_type};
  // A weapon whose damage columns hold a 0 is treated like other equipment and uses its main
  // option.
  const bool weapon = (kind == ItemKind::WEAPON || kind == ItemKind::COSTUME_WEAPON) &&
                      row->atkDmg_min != 0 && row->atkDmg_max != 0;
  // A weapon with a least damage of 100 that gains 10 per level has 100 + 4 * 10 = 140 at level 5.
  const int main = weapon ? row->atkDmg_min + steps * step->atkDmg_min
                          : row->option_main_value + steps * step->option_main_value;
  piece.MainAbility = StatV{row->option_main_type, static_cast<float>(main)};
  // Without this, each recalculation would append the abilities once more.
  piece.Abilitys.clear();
  for (std::size_t i = 0; i < row->option_sub_type.size(); ++i) {
    piece.Abilitys.push_back(
        {row->option_sub_type[i], step->option_sub_value[i] * steps + row->option_sub_value[i]});
  }
  // The greatest damage grows with the level itself, all other stats with the level minus one.
  piece.Maxdamage = static_cast<float>(row->atkDmg_max + step->atkDmg_max * piece.ItemLevel);
  return true;
}

} // namespace

ItemInfo::ItemInfo(const ItemInfo& item)
    : item_category(item.item_category),
      item_kind(item.item_kind),
      item_variety(item.item_variety),
      grade(item.grade),
      equip_job(item.equip_job),
      wealth_add_value(item.wealth_add_value),
      wealth_final_value(item.wealth_final_value),
      isEquip(item.isEquip),
      isUseWarehouse(item.isUseWarehouse),
      set_item_id(item.set_item_id),
      linkIdx(item.linkIdx),
      limit_lv(item.limit_lv) {
  // Copies the payload and not just the pointer, so changing the level or amount of one item
  // leaves the other alone.
  if (item.equip_item) equip_item = std::make_shared<BaseEquipItem>(*item.equip_item);
  if (item.base_item) base_item = std::make_shared<BaseItem>(*item.base_item);
  if (item.skill_book) skill_book = std::make_shared<SecretBook>(*item.skill_book);
  // Has to follow the copies above, because it writes to the new payloads.
  SetTrade(item.GetTrade());
  SetCostumeItem(item.GetProductType(), item.GetTableID());
}

ItemInfo::ItemInfo(std::shared_ptr<BaseEquipItem> item) : equip_item(std::move(item)) {
  Derive();
}

ItemInfo::ItemInfo(std::shared_ptr<BaseItem> item) : base_item(std::move(item)) {
  Derive();
  // An item without a payload has the type MAX, so base_item isn't null when this is reached.
  if (GetProductType() == ProductType::Goods) wealth_add_value = base_item->Value;
}

ItemInfo::ItemInfo(std::shared_ptr<SecretBook> book) : skill_book(std::move(book)) {
  // A null book leaves the item empty, with the defaults of its fields.
  if (skill_book) MakeItemData(skill_book->ID, ProductType::SecretBook);
}

// The enchant level isn't part of what PieceFromServer copies, so it is handed over here, which
// also calculates the stats for the first time.
ItemInfo::ItemInfo(const CSPACKET_EQUIPITEMINFO& item) : ItemInfo(PieceFromServer(item)) {
  UpdateEnchantEquipItemAbillity(item.enchant_level);
}

ItemInfo::ItemInfo(const CSPACKET_AUCTION_EQUIPITEMINFO& item) : ItemInfo(Unlisted(item)) {}

ItemInfo::ItemInfo(const CSPACKET_INVEN_COUNT_INFO& item)
    : base_item(NewStack(GameItem::GetItemType_ProductType(item.item_id), item.item_id, item.item_qty)) {
  Derive();
}

ItemInfo::ItemInfo(const CSPACKET_WEALTHINFO& wealth)
    : ItemInfo(ProductType::Goods, 0, wealth.wealth_id, static_cast<std::int64_t>(wealth.add_value)) {
  // The record has both the gain and the new balance. The gain went to wealth_add_value, the
  // balance is kept here.
  wealth_final_value = static_cast<std::int64_t>(wealth.total_value);
}

ItemInfo::ItemInfo(const CSPACKET_SKILLBOOKITEMINFO& book)
    : ItemInfo(BookFromServer(book, book.nSkillBookIdx, book.nID, book.belong)) {}

ItemInfo::ItemInfo(const CSPACKET_AUCTION_SKILLBOOKITEMINFO& book)
    : ItemInfo(BookFromServer(book, 0, book.nItemId, 1)) {}

// Other types leave the item without a payload, and GetProductType then returns MAX.
ItemInfo::ItemInfo(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int32_t amount) {
  using enum ProductType;
  if (type != Goods && type != Equip && type != MaterialItem && type != UpgradeItem && type != SecretBook)
    return;
  WrapNew(type, uniqueId, tableId, amount);
  if (type == Goods) wealth_add_value = amount;
  // Only equipment is bound by this, because SetBelong ignores stacks and books.
  SetBelong(1);
  // Also calculates the stats of a piece that wasn't at level 1 yet.
  SetLevel(1);
}

// The type of the amount selects this overload, which accepts only currencies. With a 64-bit
// amount, any other type gives an empty item.
ItemInfo::ItemInfo(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int64_t amount) {
  if (type != ProductType::Goods) return;
  WrapNew(type, uniqueId, tableId, static_cast<std::int32_t>(amount));
  // Keeps the full amount, while the stack made above holds just 32 bits of it.
  wealth_add_value = amount;
}

// Makes a sample of an item from its table id, which stands in for the unique id, too.
ItemInfo::ItemInfo(std::int32_t tableId)
    : ItemInfo(GameItem::GetItemType_ProductType(tableId), tableId, tableId, 1) {
  // Overrides the binding that the other constructor gave, so a piece made this way counts as
  // tradeable.
  SetBelong(0);
}

void ItemInfo::WrapNew(ProductType type, std::int64_t uniqueId, std::int32_t tableId, std::int32_t amount) {
  if (type == ProductType::Equip) {
    equip_item = PieceFromTable(uniqueId, tableId);
  } else if (type == ProductType::SecretBook) {
    skill_book = std::make_shared<SecretBook>(uniqueId, tableId);
    // A book has no amount, so its Value takes the number.
    skill_book->Value = amount;
  } else {
    base_item = NewStack(type, tableId, amount);
  }
  // Needs the payload, since the table id and type are read from it.
  Derive();
}

void ItemInfo::Derive() {
  MakeItemData(GetTableID(), GetProductType());
}

// A stack has no id of its own and is known by its table id. An empty item gives 0.
std::int64_t ItemInfo::GetUniqueID() const {
  if (equip_item) return equip_item->ID;
  return skill_book ? skill_book->UniqueID : GetTableID();
}

std::int32_t ItemInfo::GetTableID() const {
  if (equip_item) return equip_item->ItemID;
  if (skill_book) return skill_book->ID;
  return base_item ? base_item->ID : 0;
}

ProductType ItemInfo::GetProductType() const {
  if (equip_item) return ProductType::Equip;
  if (base_item) return ProductType{base_item->Type};
  return skill_book ? ProductType::SecretBook : ProductType::MAX;
}

// Everything but a stack counts as one, even an item without a payload.
std::int32_t ItemInfo::GetAmount() const {
  return base_item ? base_item->Value : 1;
}

std::int32_t ItemInfo::GetLevel() const {
  return equip_item ? equip_item->ItemLevel : 0;
}

std::int32_t ItemInfo::GetExp() const {
  return equip_item ? equip_item->ItemExp : 0;
}

std::int32_t ItemInfo::GetQualityGrade() const {
  return equip_item ? equip_item->QualityGrade : 0;
}

bool ItemInfo::GetLock() const {
  return equip_item && equip_item->RemoveLock;
}

// A belong of 0 means tradeable, and any other value means bound.
bool ItemInfo::GetTrade() const {
  if (equip_item) return equip_item->belong == 0;
  if (base_item) return base_item->belong == 0;
  return skill_book && skill_book->belong == 0;
}

// Changes nothing but the id. The category, grade and stats still describe the old row until
// MakeItemData and the stat calculation run, as in ChangeGrade.
void ItemInfo::SetTableID(std::int32_t id) {
  if (equip_item) equip_item->ItemID = id;
  if (base_item) base_item->ID = id;
  if (skill_book) skill_book->ID = id;
}

// Equipment is skipped because its payload alone tells the type.
void ItemInfo::SetProductType(ProductType type) {
  if (base_item) base_item->Type = static_cast<std::int32_t>(type);
  if (skill_book) skill_book->Type = static_cast<std::int32_t>(type);
}

void ItemInfo::SetAmount(std::int32_t amount) {
  if (base_item) base_item->Value = amount;
}

void ItemInfo::SetLevel(std::int32_t level) {
  // An unchanged level skips the recalculation, so this can't be used to refresh stats.
  if (!equip_item || equip_item->ItemLevel == level) return;
  equip_item->ItemLevel = level;
  UpdateEnchantEquipItemAbillity(equip_item->enchant_level);
}

void ItemInfo::SetExp(std::int32_t exp) {
  if (equip_item) equip_item->ItemExp = exp;
}

void ItemInfo::SetQualityGrade(std::int32_t sockets) {
  if (equip_item) equip_item->QualityGrade = sockets;
}

void ItemInfo::SetLock(bool locked) {
  if (equip_item) equip_item->RemoveLock = locked;
}

void ItemInfo::SetTrade(bool tradeable) {
  SetTrade(static_cast<std::int16_t>(tradeable ? 0 : 1));
}

void ItemInfo::SetTrade(std::int16_t belong) {
  SetBelong(belong);
  if (base_item) base_item->belong = belong;
  if (skill_book) skill_book->belong = belong;
}

// Sets only equipment, while SetTrade sets whichever payload there is.
void ItemInfo::SetBelong(std::int16_t belong) {
  if (equip_item) equip_item->belong = belong;
}

void ItemInfo::MakeItemData(std::int32_t tableId, ProductType type) {
  SetProductType(type);
  // Clears what not every table fills, so nothing of an earlier row remains when an item changes
  // its table id.
  equip_job = set_item_id = limit_lv = 0;
  isUseWarehouse = isCostume = false;
  item_variety = ItemVariety::NORMAL;
  // Gives these two types a grade even without a row. A material's row then replaces it.
  if (type == ProductType::Goods || type == ProductType::MaterialItem) grade = 1;

  if (type == ProductType::Goods) {
    item_category = ItemCategory::ETC;
    item_kind = ItemKind::GOODS;
  } else if (const auto* piece = type == ProductType::Equip ? EquipmentRow(tableId) : nullptr) {
    Classify(*this, *piece, piece->item_type, piece->grade);
    item_variety = ItemVariety{piece->item_variety};
    equip_job = piece->job;
    set_item_id = piece->setGroup;
  } else if (const auto* material = type == ProductType::MaterialItem ? MaterialRow(tableId) : nullptr) {
    // Materials have no column for the grade, so their level is used.
    Classify(*this, *material, material->type, material->level);
    // A probability of 0 for being bound makes the item tradeable.
    SetTrade(material->attribution_prob == 0);
    linkIdx = material->JopId1;
    limit_lv = material->limit_lv;
    questID = material->questID;
  } else if (const auto* stone = type == ProductType::UpgradeItem ? UpgradeItemRow(tableId) : nullptr) {
    Classify(*this, *stone, stone->type, stone->grade);
    SetTrade(stone->attribution_prob == 0);
  } else if (const auto* book = type == ProductType::SecretBook ? SkillBookRow(tableId) : nullptr) {
    Classify(*this, *book, book->type, book->grade);
  }
  SetCostumeItem(type, tableId);
}

void ItemInfo::SetCostumeItem(ProductType type, std::int32_t tableId) {
  const auto* row = type == ProductType::Equip ? EquipmentRow(tableId) : nullptr;
  // Only ever sets the flag, so MakeItemData has to clear it beforehand.
  if (row && GameItem::IsCostumeItemKind(ItemKind{row->item_type})) isCostume = true;
}

// Turns a piece into the one with the new table id. It starts again at level 1 without experience
// but keeps its enchant level, gems and random options.
void ItemInfo::ChangeGrade(std::int32_t newTableId) {
  if (!equip_item) return;
  SetTableID(newTableId);
  MakeItemData(newTableId, ProductType::Equip);
  equip_item->ItemExp = 0;
  // Set directly and not through SetLevel, which would return early for a piece already at level 1
  // and leave the stats of the old grade.
  equip_item->ItemLevel = 1;
  UpdateEnchantEquipItemAbillity(equip_item->enchant_level);
}

void ItemInfo::UpdateEnchantEquipItemAbillity(std::int32_t enchantLevel) {
  if (!equip_item) return;
  // Noted before the calculation, so the level is kept even if the tables lack a row and the stats
  // stay as they are.
  equip_item->enchant_level = enchantLevel;
  // If the stats weren't calculated from scratch, this gain would be added again with every call.
  if (!WorkOutLevelStats(*equip_item)) return;
  // Pieces whose grades share enchant rows are looked up under the id of their first grade.
  // Without a row, the piece just keeps the stats of its level.
  const auto gain =
      TableDataEnchantItemBuilder::GetData(GameItem::GetItemEnchantIndex(GetTableID()), enchantLevel);
  if (gain) AddEnchant(*equip_item, *gain);
}

void ItemInfo::EquipItem_SetGem(std::int32_t gemId, std::int32_t socket) {
  if (!equip_item) return;
  const auto* row = UpgradeItemRow(gemId);
  // An unknown gem is still set, with a value of 0.
  const VInfoInt gem{gemId, row ? row->option_value : 0, socket};
  auto& gems = equip_item->Jewels;
  // Extra holds the socket, and a socket holds one gem, so a new gem replaces the old one there.
  if (const auto old = std::ranges::find(gems, socket, &VInfoInt::Extra); old != gems.end()) {
    *old = gem;
  } else {
    gems.push_back(gem);
  }
}

// Does nothing if the socket is empty.
void ItemInfo::EquipItem_RemoveGem(std::int32_t socket) {
  if (!equip_item) return;
  auto& gems = equip_item->Jewels;
  if (const auto gem = std::ranges::find(gems, socket, &VInfoInt::Extra); gem != gems.end()) gems.erase(gem);
}

// The tokens are looked up by unique id, which for a stack is its table id. An unlocked token wins
// over a locked one, and the bag uses this result to choose the shelf of a stack.
ItemInfo::NftItemState ItemInfo::GetNftItemState() const {
  const auto inventory = GameItem::instance;
  if (!inventory) return NftItemState::NonNftItem;
  if (!inventory->GetNftUnlockedToken(GetUniqueID()).empty()) return NftItemState::UnlockedNftItem;
  if (!inventory->GetNftLockedToken(GetUniqueID()).empty()) return NftItemState::LockedNftItem;
  return NftItemState::NonNftItem;
}

} // namespace CommonClass
