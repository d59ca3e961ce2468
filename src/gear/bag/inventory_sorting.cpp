// The order of the bag, for all windows that list items.
#include "gear/bag/ui_char_management.h"
#include "player/items/game_item.h"
#include "player/items/item_identity.h"
#include "ui/hub/hub_hooks.h"

using CommonClass::ItemInfo;

namespace {

// Returns the orders through which the sort button steps. The first one is the default.
std::span<const ItemSortType> CycleOf(ItemCategory category) {
  // These arrays have to be static, because the returned span only points at them and would dangle
  // if they ended with the call.
  static constexpr std::array weapons{ItemSortType::GRADE, ItemSortType::LEVEL};
  static constexpr std::array armor{
      ItemSortType::GRADE,      ItemSortType::LEVEL,      ItemSortType::TYPE_HEAD, ItemSortType::TYPE_ARMOR,
      ItemSortType::TYPE_CLOAK, ItemSortType::TYPE_HANDS, ItemSortType::TYPE_BOOTS};
  static constexpr std::array jewels{ItemSortType::GRADE, ItemSortType::LEVEL, ItemSortType::TYPE_NECKLACE,
                                     ItemSortType::TYPE_RING};
  static constexpr std::array stones{ItemSortType::GRADE, ItemSortType::AMOUNT};
  static constexpr std::array others{ItemSortType::BASIC, ItemSortType::GRADE, ItemSortType::AMOUNT};
  switch (category) {
    case ItemCategory::ARMS:
      return weapons;
    case ItemCategory::PROTECTOR:
      return armor;
    case ItemCategory::ACCESSORY:
      return jewels;
    case ItemCategory::GEM:
    case ItemCategory::STONE:
      return stones;
    case ItemCategory::CONSUM:
    case ItemCategory::ETC:
      return others;
    // An empty span means that the category has no cycle: InitInvenSortData then chooses
    // GACHA_DISPLAY, and ChangeNextSortType changes nothing.
    default:
      return {};
  }
}

// Returns the kind that an order puts first, or nothing for orders such as GRADE that don't name a
// kind.
std::optional<ItemKind> KindFirst(ItemSortType type) {
  using enum ItemSortType;
  static const std::map<ItemSortType, ItemKind> kinds{
      {TYPE_HEAD, ItemKind::HEAD},       {TYPE_ARMOR, ItemKind::ARMOR}, {TYPE_CLOAK, ItemKind::CLOAK},
      {TYPE_HANDS, ItemKind::HANDS},     {TYPE_BOOTS, ItemKind::BOOTS}, {TYPE_RING, ItemKind::RING},
      {TYPE_NECKLACE, ItemKind::NECKACE}};
  const auto found = kinds.find(type);
  return found == kinds.end() ? std::nullopt : std::optional(found->second);
}

using Order = std::function<int(const ItemInfo&, const ItemInfo&)>;

// Returns how items of the category are compared. Falls back to their ids if the category doesn't have that
// order.
Order OrderOf(ItemCategory category, ItemSortType type) {
  using enum ItemCategory;
  // Captures the kinds by value, since the comparison is used after OrderOf has returned. Orders
  // with a single kind pass MAX as the second one.
  const auto byKind = [](ItemKind first, ItemKind second) {
    return [=](const ItemInfo& left, const ItemInfo& right) {
      return GameItem::CompareItem_Type(left, right, first, second);
    };
  };
  // Fits comparisons with a third argument to Order by fixing that argument to true.
  const auto classFirst = [](int (*compare)(const ItemInfo&, const ItemInfo&, bool)) {
    return [=](const ItemInfo& left, const ItemInfo& right) { return compare(left, right, true); };
  };
  // Relies on the enum's order: all values from ARMS to ACCESSORY count as equipment.
  const bool isEquipment = category >= ARMS && category <= ACCESSORY;
  // Has to come before the range check, which would give a costume category outside ARMS to ETC
  // the order by id.
  if (GameItem::IsCostumeCategory(category) && type == ItemSortType::GACHA_DISPLAY)
    return classFirst(GameItem::CompareItem_GachaDisplay);
  if (category < ARMS || category > ETC) return GameItem::CompareItem_ID;
  if (type == ItemSortType::GRADE) return classFirst(GameItem::CompareItem_Grade);
  // A pair that doesn't fit falls through to the ids at the end. LEVEL for a category that isn't
  // equipment fails here, matches none of the later tests, has no entry in KindFirst and so
  // reaches CompareItem_ID.
  if (type == ItemSortType::LEVEL && isEquipment) return GameItem::CompareItem_Level;
  if (type == ItemSortType::AMOUNT && !isEquipment) return GameItem::CompareItem_Amount;
  if (type == ItemSortType::TYPE_QUEST_SCROLL && category == CONSUM)
    return byKind(ItemKind::Q_SCROLL, ItemKind::Q_SCROLL_PARTY);
  if (type == ItemSortType::TYPE_POTION) return byKind(ItemKind::POTION_DOT, ItemKind::POTION_INSTANT);
  if (type == ItemSortType::TYPE_TALISMAN) return byKind(ItemKind::TALISMAN, ItemKind::MAX);
  // Weapons are excluded, so a type such as TYPE_HEAD sorts them by id.
  if (const auto kind = KindFirst(type); kind && isEquipment && category != ARMS)
    return byKind(*kind, ItemKind::MAX);
  return GameItem::CompareItem_ID;
}

} // namespace

void UI_CharManagement::InitInvenSortData() {
  // Forgets the orders that the player has chosen so far.
  currentSortTypes.clear();
  // Steps through the enum by its number, so the categories from ARMS up to UNLOCKED_NFT, which is
  // itself left out, must have consecutive values.
  for (auto category = ItemCategory::ARMS; category < ItemCategory::UNLOCKED_NFT;
       category = ItemCategory{static_cast<std::int32_t>(category) + 1}) {
    const auto cycle = CycleOf(category);
    currentSortTypes[category] = cycle.empty() ? ItemSortType::GACHA_DISPLAY : cycle.front();
  }
}

// Looks up with find, so asking about an unknown category adds no entry and yields ID.
ItemSortType UI_CharManagement::GetSortType(ItemCategory category) const {
  const auto current = currentSortTypes.find(category);
  return current == currentSortTypes.end() ? ItemSortType::ID : current->second;
}

void UI_CharManagement::ChangeNextSortType(ItemCategory category) {
  const auto cycle = CycleOf(category);
  // Also keeps the remainder below from dividing by zero.
  if (cycle.empty()) return;
  const auto current = std::ranges::find(cycle, currentSortTypes[category]);
  // An order outside the cycle counts as the first one, so the button moves on to the second. From
  // LEVEL, the last order of weapons, place is 1 and (1 + 1) % 2 = 0 leads back to GRADE.
  const auto place = current == cycle.end() ? 0 : current - cycle.begin();
  currentSortTypes[category] = cycle[static_cast<std::size_t>(place + 1) % cycle.size()];
}

// Lists the item of a running lesson first, then new items, then the rest. Worn items are left out
// only of the rest: a new item is listed even if the hero wears it.
SharedItems UI_CharManagement::SortListData(ItemCategory category) {
  const bool isLesson = IsLessonRunning();
  SharedItems lead, fresh, rest;
  for (const SharedItem& item : GameItem::instance->GetFindItem_Category(category)) {
    if (isLesson && item->GetUniqueID() == findId) {
      lead.push_back(item);
    } else if (IsMarkedNew(*item)) {
      fresh.push_back(item);
    } else if (!GameItem::instance->IsWorn(*item)) {
      rest.push_back(item);
    }
  }
  // initSortType holds for one call only. The exchange resets it to NONE, and the next call uses
  // the category's current order again.
  const ItemSortType opening = std::exchange(initSortType, ItemSortType::NONE);
  const ItemSortType type = opening == ItemSortType::NONE ? GetSortType(category) : opening;
  // Each group is sorted on its own, which keeps new items ahead of older ones in any order.
  for (SharedItems* group : {&fresh, &rest}) {
    const SharedItems sorted = ExecuteSort(category, type, std::move(*group));
    lead.insert(lead.end(), sorted.begin(), sorted.end());
  }
  return lead;
}

// Puts the items named in `first` at the top, even worn ones. Unlike the other overload, it
// ignores new marks and lessons and leaves initSortType for a later call.
SharedItems UI_CharManagement::SortListData(ItemCategory category,
                                            std::span<const std::int64_t> first) const {
  SharedItems named, rest;
  for (const SharedItem& item : GameItem::instance->GetFindItem_Category(category)) {
    if (std::ranges::count(first, item->GetUniqueID()) > 0) {
      named.push_back(item);
    } else if (!GameItem::instance->IsWorn(*item)) {
      rest.push_back(item);
    }
  }
  // The named items follow the category's order too, not the order of the ids in `first`.
  SharedItems items = ExecuteSort(category, GetSortType(category), std::move(named));
  std::ranges::copy(ExecuteSort(category, GetSortType(category), std::move(rest)), std::back_inserter(items));
  return items;
}

// Takes the list by value and sorts that copy in place, so a caller who doesn't move his list
// keeps it unchanged.
SharedItems UI_CharManagement::ExecuteSort(ItemCategory category, ItemSortType type,
                                           SharedItems items) const {
  GameItem::SortItems(items, OrderOf(category, type));
  return items;
}
