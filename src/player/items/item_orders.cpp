/*
 * Compares items for sorted lists. A result below 0 puts the left item first, and one above 0 puts
 * the right item first. `HigherFirst` does the work for the public comparisons by walking a chain
 * of keys until one differs, and `SortItems` applies whichever comparison it is given. Comparisons
 * that put classes first read the account's leader at each call, so the same list can sort
 * differently after the leader changes.
 */
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"

namespace {

using Item = GameItem::Item;

// Compares by the first key that differs, the higher value first. A key is a member of the item or a function
// of it.
int HigherFirst(const Item& left, const Item& right, auto key, auto... others) {
  // `std::invoke` accepts data members, getters and lambdas alike, so the kinds of key can be
  // mixed in one chain.
  const auto ofLeft = std::invoke(key, left);
  const auto ofRight = std::invoke(key, right);
  // With levels 30 and 20 this returns -1, so the left item comes first. For bool keys, true
  // counts as higher.
  if (ofLeft != ofRight) return ofLeft > ofRight ? -1 : 1;
  if constexpr (sizeof...(others) > 0) return HigherFirst(left, right, others...);
  return 0;
}

// Compares the classes first, then the keys, and the ids last.
int ByClassThen(const Item& left, const Item& right, auto... keys) {
  if (const int order = GameItem::CompareItem_Job(left, right)) return order;
  return HigherFirst(left, right, keys..., &Item::GetTableID, &Item::GetUniqueID);
}

// Makes a key that is true for items whose field has that value. `HigherFirst` then puts those
// items before the others.
template <class T>
auto Has(T Item::* field, T value) {
  return [=](const Item& item) { return item.*field == value; };
}

// `MAX` stands for no preference: the key is false for both items then, and the next key decides.
auto IsPreferred(ItemKind kind) {
  return [=](const Item& item) { return kind != ItemKind::MAX && item.item_kind == kind; };
}

// Items without a main ability count as 0, so they can be compared with equipment without a null
// check.
float MainValue(const Item& item) {
  return item.equip_item && item.equip_item->MainAbility ? item.equip_item->MainAbility->Value : 0;
}

// Turns a tie into 1, whichever item is on the left. `SortItems` only asks whether a result is
// below 0, so it still treats such items as tied.
int NeverEqual(int order) {
  return order == 0 ? 1 : order;
}

} // namespace

int GameItem::CompareItem(const Item& left, const Item& right) {
  return NeverEqual(
      HigherFirst(left, right, &Item::grade, &Item::GetLevel, &Item::GetTableID, &Item::GetUniqueID));
}

// The leader's class comes first, and the others follow by ascending number, which is why the last
// result is negated. With leader 3, the classes 1, 2 and 3 are ordered 3, 1, 2. Items of the same
// class return 0, so that callers go on to their own keys.
int GameItem::CompareItem_Job(const Item& left, const Item& right) {
  if (left.equip_job == right.equip_job) return 0;
  const std::int32_t leader = UserInfo::instance().Account().LeaderCharater;
  if (const int order = HigherFirst(left, right, Has(&Item::equip_job, leader))) return order;
  return -HigherFirst(left, right, &Item::equip_job);
}

int GameItem::CompareItem_ID(const Item& left, const Item& right) {
  return NeverEqual(ByClassThen(left, right));
}

int GameItem::CompareItem_Grade(const Item& left, const Item& right, bool classFirst) {
  if (const int order = classFirst ? CompareItem_Job(left, right) : 0) return order;
  return HigherFirst(left, right, &Item::grade, &Item::GetLevel, &Item::GetAmount, &Item::GetTableID,
                     &Item::GetUniqueID);
}

// The display grade decides only if both items have an equipment row and their values differ.
// Otherwise the usual order by grade applies, without comparing the classes again.
int GameItem::CompareItem_GachaDisplay(const Item& left, const Item& right, bool classFirst) {
  if (const int order = classFirst ? CompareItem_Job(left, right) : 0) return order;
  const auto* leftRow = EquipmentRow(left.GetTableID());
  const auto* rightRow = EquipmentRow(right.GetTableID());
  if (leftRow && rightRow && leftRow->gacha_display_grade != rightRow->gacha_display_grade) {
    return leftRow->gacha_display_grade > rightRow->gacha_display_grade ? -1 : 1;
  }
  return CompareItem_Grade(left, right, false);
}

int GameItem::CompareItem_Level(const Item& left, const Item& right) {
  return ByClassThen(left, right, &Item::GetLevel, &Item::grade, &Item::GetAmount);
}

int GameItem::CompareItem_Amount(const Item& left, const Item& right) {
  return ByClassThen(left, right, &Item::GetAmount, &Item::GetLevel, &Item::grade);
}

int GameItem::CompareItem_MainAbility(const Item& left, const Item& right) {
  return ByClassThen(left, right, &MainValue, &Item::GetLevel, &Item::grade);
}

// Within a class, items of the first kind lead, then those of the second, then the rest. Grade,
// level and amount only decide within these groups.
int GameItem::CompareItem_Type(const Item& left, const Item& right, ItemKind first, ItemKind second) {
  return ByClassThen(left, right, IsPreferred(first), IsPreferred(second), &Item::grade, &Item::GetLevel,
                     &Item::GetAmount);
}

// Items of the variety `SELL` come first. The negation then reverses the whole order by grade,
// including level, amount and ids: grade 1 comes before grade 4.
int GameItem::CompareItem_Sell(const Item& left, const Item& right) {
  if (const int order = HigherFirst(left, right, Has(&Item::item_variety, ItemVariety::SELL))) return order;
  return -CompareItem_Grade(left, right, false);
}

// Items of the variety `LEVLE` come first, then the lowest grades. Two items of the same grade
// return 0, so sorting leaves them in their previous order.
int GameItem::CompareItem_Exp(const Item& left, const Item& right) {
  if (const int order = HigherFirst(left, right, Has(&Item::item_variety, ItemVariety::LEVLE))) return order;
  return -HigherFirst(left, right, &Item::grade);
}

void GameItem::SortItems(SharedItems& items, const std::function<int(const Item&, const Item&)>& compare) {
  // Sort a std::list: std::sort could read outside of a vector if the order contradicts itself.
  std::list<SharedItem> sorted(items.begin(), items.end());
  // `std::list::sort` is stable: items that compare as tied keep their order. The comparison gets
  // references, so the list must not contain null items.
  sorted.sort([&](const SharedItem& left, const SharedItem& right) { return compare(*left, *right) < 0; });
  // The list has as many entries as the vector, so this overwrites every place without resizing
  // it.
  std::ranges::move(sorted, items.begin());
}
