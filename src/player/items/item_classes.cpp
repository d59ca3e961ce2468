/*
 * Sorts items into categories and kinds by reading the row of their table id. The product type
 * selects the table, and TableOf finds that table when a caller knows only the kind. A missing row
 * isn't an error: it gives no category, NONE or MAX, depending on the method. The remaining
 * methods describe the categories themselves, such as which equipment kinds they hold.
 */
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/system_values.h"

namespace {

constexpr std::int32_t paymentCostumeCommand = 46;

// Includes both ends. With enumerators it depends on their order, so moving one in its enum can
// change the result.
template <class T>
bool Within(T value, T first, T last) {
  return value >= first && value <= last;
}

template <class Row>
std::optional<ItemCategory> CategoryOf(const Row* row) {
  return row ? std::optional(ItemCategory{row->item_category}) : std::nullopt;
}

// The column is a parameter because the tables name it differently: item_type for equipment, type
// for the others.
template <class Row>
ItemKind KindIn(const Row* row, std::int32_t Row::* column) {
  return row ? ItemKind{row->*column} : ItemKind::MAX;
}

// Returns the table for items of that kind, or MAX for kinds that aren't looked up.
ProductType TableOf(ItemKind kind) {
  using enum ItemKind;
  if (Within(kind, HEAD, HANDS) || IsCostume(kind)) return ProductType::Equip;
  if (kind == STONE || kind == GEM) return ProductType::UpgradeItem;
  if (kind == SKILL_BOOK) return ProductType::SecretBook;
  // GOODS is excluded by name, since currencies have a table of their own.
  return Within(kind, Q_SCROLL, TICKET_WEALTH) && kind != GOODS ? ProductType::MaterialItem
                                                                : ProductType::MAX;
}

} // namespace

std::optional<ItemCategory> GameItem::GetCategory(ProductType type, std::int32_t tableId) {
  switch (type) {
    case ProductType::Equip:
      return CategoryOf(EquipmentRow(tableId));
    case ProductType::UpgradeItem:
      return CategoryOf(UpgradeItemRow(tableId));
    case ProductType::SecretBook:
      return CategoryOf(SkillBookRow(tableId));
    // Types without a case of their own are looked up among the materials, while GetItemKind
    // answers MAX for them.
    default:
      return CategoryOf(MaterialRow(tableId));
  }
}

ItemKind GameItem::GetItemKind(ProductType type, std::int32_t tableId) {
  switch (type) {
    case ProductType::Goods:
      // The row only proves that the currency exists, as its kind is the same for all of them.
      return WealthRow(tableId) ? ItemKind::GOODS : ItemKind::MAX;
    case ProductType::Equip:
      return KindIn(EquipmentRow(tableId), &TableDataBaseItem::item_type);
    case ProductType::MaterialItem:
      return KindIn(MaterialRow(tableId), &TableDataMaterialItem::type);
    case ProductType::UpgradeItem:
      return KindIn(UpgradeItemRow(tableId), &TableDataUpgradeItem::type);
    case ProductType::SecretBook:
      return KindIn(SkillBookRow(tableId), &TableDataSkillSecretBook::type);
    default:
      return ItemKind::MAX;
  }
}

// NONE covers two cases: a kind without a table, and a table id without a row.
ItemCategory GameItem::GetItemCategory(ItemKind kind, std::int32_t tableId) {
  const ProductType table = TableOf(kind);
  if (table == ProductType::MAX) return ItemCategory::NONE;
  return GetCategory(table, tableId).value_or(ItemCategory::NONE);
}

// An empty list also tells the bag that a category holds no equipment. A category of equipment
// that is missing here would be cleared and refilled together with the stacks or books.
std::vector<ItemKind> GameItem::GetCategory_equipType(ItemCategory category) {
  using enum ItemKind;
  switch (category) {
    case ItemCategory::ARMS:
      return {WEAPON};
    case ItemCategory::PROTECTOR:
      return {HEAD, ARMOR, HANDS, BOOTS, CLOAK};
    case ItemCategory::ACCESSORY:
      return {RING, NECKACE};
    case ItemCategory::COSTUME_ARMS:
      return {COSTUME_WEAPON};
    case ItemCategory::COSTUME_HEAD:
      return {COSTUME_HEAD};
    case ItemCategory::COSTUME_ARMOR:
      return {COSTUME_ARMOR};
    case ItemCategory::COSTUME_CLOAK:
      return {COSTUME_CLOAK};
    case ItemCategory::COSTUME_PAYMENT:
      return {PAYMENT_COSTUME_RING, PAYMENT_COSTUME_NECKLACE, PAYMENT_COSTUME_SHOES, PAYMENT_COSTUME_GLOVES};
    default:
      return {};
  }
}

// Needs the costume categories to stay next to each other in the enum.
bool GameItem::IsCostumeCategory(ItemCategory category) {
  return Within(category, ItemCategory::COSTUME_ARMS, ItemCategory::COSTUME_PAYMENT);
}

// Tab 10 is still an ordinary one, and 11 is the first that counts.
bool GameItem::IsPaymentCostumeTabType(int tabType) {
  return tabType > 10;
}

bool GameItem::UsePaymentCostume() {
  return CommandNumber(paymentCostumeCommand) == 1;
}
