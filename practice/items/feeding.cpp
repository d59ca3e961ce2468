// Feeding items to a piece of equipment, which raises its level.
#include "practice/world/chat/item_announcements.h"
#include "practice/world/hero/looks.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;

namespace {

// Row of the experience table for the piece's present level: `exp_id` is the base and the level is
// the offset. With `exp_id` 100, a piece of level 3 uses row 103. The result therefore changes as
// soon as the level does.
const TableDataLevelUpExpItem& ExpOf(const CSPACKET_EQUIPITEMINFO& piece) {
  return itemExpTable.Row(equipmentTable.Row(piece.itemID).exp_id + piece.level);
}

// Adds up the gold for the fed pieces. A piece without a row in `itemLevelTable` adds nothing to
// the price.
std::uint64_t PriceOf(const std::vector<CSPACKET_EQUIPITEMINFO>& fed) {
  std::uint64_t gold = 0;
  for (const auto& piece : fed) {
    if (const auto* row = itemLevelTable->GetData(piece.itemID))
      gold += static_cast<std::uint64_t>(row->levelup_goldCost);
  }
  return gold;
}

// Adds the experience of all fed pieces first, then turns it into levels. If the next two levels
// need 100 and 150, a piece with 300 rises two levels and keeps 50.
void Grow(CSPACKET_EQUIPITEMINFO& piece, const std::vector<CSPACKET_EQUIPITEMINFO>& fed) {
  const int most = equipmentTable.Row(piece.itemID).maxlv;
  for (const auto& other : fed) piece.exp += static_cast<std::uint32_t>(ExpOf(other).giveExp);
  while (piece.level < most && piece.exp >= static_cast<std::uint32_t>(ExpOf(piece).needExp)) {
    // Subtract before raising the level, because `ExpOf` would otherwise return the need of the
    // next level.
    piece.exp -= static_cast<std::uint32_t>(ExpOf(piece).needExp);
    ++piece.level;
  }
  // Experience left over at the highest level is dropped.
  if (piece.level == most) piece.exp = 0;
}

void Feed(WorldService& world, WorldClient& client, const Request_Inven_Equip_LevelUp& request) {
  Bag& bag = client.player->Leader().bag;
  const auto found = bag.pieces.find(request.itemDBIndex);
  // A piece that is in its own list of food is refused too.
  if (found == bag.pieces.end() || std::ranges::count(request.resourceItems, request.itemDBIndex) > 0)
    return world.Refuse(client, request, Refusal::NotOwned);
  CSPACKET_EQUIPITEMINFO& piece = found->second;
  if (piece.level >= equipmentTable.Row(piece.itemID).maxlv)
    return world.Refuse(client, request, Refusal::NotUsable);
  // These are copies, so their ids and levels are still at hand after the trade has taken the
  // pieces.
  const auto fed = bag.Spares(request.resourceItems);
  if (fed.empty()) return world.Refuse(client, request, Refusal::ItemLocked);
  if (!Trade(world, client, request,
             {.price = {ItemAmount(WealthType::Gold, PriceOf(fed))}, .spares = request.resourceItems}))
    return;
  const int before = piece.level;
  Grow(piece, fed);
  Receive_Inven_Equip_LevelUp answer(WorldMap_SM_Protocol::SM_INVEN_EQUIP_LEVELUP);
  answer.itemDBIndex = piece.uniqueID;
  answer.itemLevel = piece.level;
  answer.itemExp = piece.exp;
  answer.finalGold = client.player->Leader().purse.Amount(WealthType::Gold);
  for (const auto& used : fed) answer.items.push_back(used.uniqueID);
  world.Send(client, answer);
  ShowEquipment(world, client);
  if (piece.level > before) AnnounceLevel(world, *client.player, piece);
  // Counts once for each request, however many levels the weapon gains.
  if (piece.level > before && ItemKind{piece.equipType} == ItemKind::WEAPON)
    CountFor(world, *client.player, eQuestIdTutorial::WEAPON_LEVEL_UP);
}

const WorldFeature feeding([](WorldService& world) { world.On(CM_INVEN_EQUIP_LEVELUP, Feed); });

} // namespace
} // namespace practice
