/*
 * Finds items in the bag that beat what a set holds. Wearable gathers and sorts the candidates,
 * and Outfit compares them with the set and returns those it has put on.
 */
#include "gear/bag/better_items.h"

#include "gear/bag/ui_char_management.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/items/outfit.h"

using CommonClass::ItemInfo;

namespace {

// Returns the items for these parts that the hero can wear: those in no set, or those in other sets than
// `besides`.
SharedItems Wearable(std::int32_t heroClass, ItemKind firstPart, ItemKind lastPart,
                     std::int32_t besides = -1) {
  const GameItem& bag = *GameItem::instance;
  SharedItems found;
  for (auto part = static_cast<int>(firstPart); part <= static_cast<int>(lastPart); ++part) {
    for (const SharedItem& item : bag.GetFindItems_Kind(ItemKind{part}, false)) {
      const std::int32_t set = bag.GetEquipItem_SlotNum(item->GetUniqueID());
      // With `besides` 2, an item in set 1 counts, but one in set 2 or in none does not.
      const bool isMeant = besides == -1 ? !bag.IsWorn(*item) : set != -1 && set != besides;
      if (isMeant && CanBeWorn(item->GetTableID(), heroClass) &&
          item->GetNftItemState() != ItemInfo::NftItemState::UnlockedNftItem)
        found.push_back(item);
    }
  }
  GameItem::SortItems(found, UI_CharManagement::CompareItem_AuteEquip); // decides between equals
  return found;
}

} // namespace

SharedItems FindBetterItems(std::int32_t heroClass, std::int32_t set) {
  using enum ItemKind;
  return Outfit(set).PutOnBetter(set == UI_CharManagement::costume_quick_equip
                                     ? Wearable(heroClass, COSTUME_HEAD, PAYMENT_COSTUME_GLOVES)
                                     : Wearable(heroClass, HEAD, MAPAE));
}

bool HaveOtherSetsBetter(std::int32_t heroClass, std::int32_t set) {
  using enum ItemKind;
  Outfit outfit(set);
  // Fills the outfit with the better free items first, so that the second call finds only what
  // beats those too.
  outfit.PutOnBetter(Wearable(heroClass, HEAD, MAPAE));
  return !outfit.PutOnBetter(Wearable(heroClass, HEAD, MAPAE, set)).empty();
}

SharedItem UI_CharManagement::Find_HighRankItem(std::int32_t set, ItemKind part) const {
  const SharedItems better = Outfit(set).PutOnBetter(Wearable(curCharId, part, part));
  // Only one part was searched, so the first item is enough.
  return better.empty() ? nullptr : better.front();
}

int UI_CharManagement::CompareItem_AuteEquip(const ItemInfo& left, const ItemInfo& right) {
  const auto isLate = [](const ItemInfo& item) {
    // Takes the digit of the ten millions: 31,234,567 gives 3 and is late, 12,000,000 gives 1 and
    // is not. Late items compare as greater whatever their main ability.
    return static_cast<int>(static_cast<float>(item.GetTableID()) * 1e-7f) == 3;
  };
  if (isLate(left) != isLate(right)) return isLate(left) ? 1 : -1;
  return GameItem::CompareItem_MainAbility(left, right);
}
