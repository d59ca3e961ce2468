/*
 * Gathers the equipment of a set and the worn costumes, adds up what they give, and tries other
 * pieces in their places. The constructor fills `pieces` and sums the costumes that aren't worn
 * into `wardrobe`. Stats() starts from `wardrobe` and adds the pieces, and Power() puts the result
 * into the hero's sheet. PutOnBetter() changes one place at a time and asks Power() again.
 */
#include "player/items/outfit.h"

#include <set>

#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/worn_bonuses.h"
#include "tables/table_manager.h"

namespace {

// A piece without a main ability counts with the value of a default StatV.
float MainStatOf(const SharedItem& piece) {
  return piece->equip_item->MainAbility.value_or(StatV()).Value;
}

} // namespace

Outfit::Outfit(std::int32_t set) {
  const std::int32_t worn = UserInfo::instance().GetQuickEquipSlotIndex();
  // The costume set comes last, so its pieces replace those of the same kind. If the caller asks
  // for the costume set itself, the set in use supplies the other equipment.
  for (const std::int32_t each : {set == costumeSet ? worn : set, costumeSet}) {
    for (const SharedItem& piece : GameItem::instance->GetQuickEquipList(each)) {
      if (piece->equip_item) pieces[piece->item_kind] = piece;
    }
  }

  // A second costume of the same kind gives nothing.
  std::set<std::int32_t> counted;
  // Worn pieces count as seen from the start, so a spare copy of a worn costume adds nothing
  // either.
  for (const auto& [part, piece] : pieces) counted.insert(piece->GetTableID());
  for (auto category = ItemCategory::COSTUME_ARMS; category <= ItemCategory::COSTUME_PAYMENT;
       category = ItemCategory{static_cast<std::int32_t>(category) + 1}) {
    for (const SharedItem& costume : GameItem::instance->GetFindItem_Category(category)) {
      const auto* row = EquipmentRow(costume->GetTableID());
      if (!row || !costume->equip_item || !counted.insert(row->id).second) continue;
      Status_Item whole;
      whole.AddItemStatusData(*costume->equip_item);
      // An unworn costume gives only the share of its stats that its row states.
      wardrobe.status.Add(whole.status, static_cast<float>(row->not_equip_rate) * perTenThousand);
    }
  }
}

SharedItems Outfit::PutOnBetter(const SharedItems& candidates) {
  SharedItems chosen;
  float power = Power();
  for (const SharedItem& candidate : candidates) {
    // Creates an empty place if nothing of this kind is worn. Stats() skips it if the candidate is
    // turned down.
    SharedItem& place = pieces[candidate->item_kind];
    const SharedItem before = std::exchange(place, candidate);
    const float after = Power();
    // With equal power, a candidate wins only an empty place or by a higher main stat. A piece
    // that is already on therefore never wins against itself, and repeated calls with the same
    // candidates can end with an empty result.
    if (after > power || (after == power && (!before || MainStatOf(candidate) > MainStatOf(before)))) {
      power = after;
      // An earlier candidate may have held this place. It must leave the result, which lists only
      // what is worn in the end.
      std::erase(chosen, before);
      chosen.push_back(candidate);
    } else {
      place = before;
    }
  }
  return chosen;
}

float Outfit::Power() const {
  UserInfo& user = UserInfo::instance();
  return user.GetCurrentCharacterStatusData()
      .With(Stats(), user.GetCurrentCharacterStatus())
      .GetCalculateTotalPower();
}

Status_Item Outfit::Stats() const {
  const TableManager& tables = *TableManager::instance;
  Status_Item stats = wardrobe;
  std::vector<WornPiece> worn;
  for (const auto& [part, piece] : pieces) {
    if (!piece) continue;
    // Relies on `equip_item`: the constructor skips pieces without it, and candidates must have it
    // too.
    stats.AddItemStatusData(*piece->equip_item);
    worn.push_back({part, piece->set_item_id, piece->equip_item->enchant_level});
  }
  for (const auto& [stat, value] :
       WornBonuses(worn, tables.tableDataSetOption, tables.tableDataEnchantAddAbility))
    stats.Activate(stat, value);
  // General damage counts for the lowest and the greatest damage.
  Status_Info_Player& sheet = stats.status;
  for (const auto& [general, least, most] :
       {std::tuple(&Status_Info_Player::attackDamage, &Status_Info_Player::minAttackDamage,
                   &Status_Info_Player::maxAttackDamage),
        {&Status_Info_Player::criticalDamage_addRate, &Status_Info_Player::minCriticalDamage,
         &Status_Info_Player::maxCriticalDamage}}) {
    // Sets the general value to zero while moving it, or it would stay in the sheet as well. For
    // example, general 10 with least 5 and greatest 8 becomes 0, 15 and 18.
    const float value = std::exchange(sheet.*general, 0.0f);
    sheet.*least += value;
    sheet.*most += value;
  }
  return stats;
}
