// Transcending equipment: it gets an option, a socket or the enchant level of another piece, which is used
// up.
#include "practice/items/gambles.h"
#include "practice/items/lost_equipment.h"
#include "practice/items/random_options.h"
#include "practice/shared_tables.h"
#include "practice/world/chat/item_announcements.h"
#include "practice/world/hero/looks.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Combines two rows of the same table: one names the currency, which both ways of transcending
// share, and the other, chosen by the caller, holds the amount.
ItemAmount Price(std::int32_t variable) {
  return ItemAmount(variables.Row(VariableId::transcendCurrency).value,
                    static_cast<std::uint64_t>(variables.Row(variable).value));
}

// Returns the piece that transcends. Returns null if one of the two is missing, or if the other one can't be
// given away.
CSPACKET_EQUIPITEMINFO* FindPiece(Bag& bag, std::uint64_t id, std::uint64_t otherId) {
  // The ids must differ, or a piece could be used up to improve itself. The result points into the
  // bag, so what the callers write through it changes the hero's own piece.
  const auto* other = bag.FindPiece(otherId);
  return other && id != otherId && bag.IsSpare(*other) ? bag.FindPiece(id) : nullptr;
}

// Adds a socket or an option. Returns false if the piece has the maximum.
bool AddTo(CSPACKET_EQUIPITEMINFO& piece, Transcendence_Type type) {
  // quality_grade counts the open sockets, and list_jewel has one entry for each possible socket.
  // With four entries, a piece at 3 goes to 4, and a piece at 4 is refused.
  if (type == Transcendence_Type::GEMSOCKET) {
    if (piece.quality_grade >= piece.list_jewel.size()) return false;
    ++piece.quality_grade;
    return true;
  }
  // A statusID of 0 marks a free entry. The new option goes into the first one, so the options
  // that the piece already has stay as they are.
  const auto free = std::ranges::find(piece.list_random_option, 0, &CSPACKET_RANDOMOPTION::statusID);
  if (free == piece.list_random_option.end()) return false;
  *free = RollOption();
  return true;
}

// Checks the request, decides the outcome, trades, and changes the piece last. The outcome has to
// come before the trade because it determines whether the other piece is part of the price.
void Transcend(WorldService& world, WorldClient& client, const Request_Inven_Item_Transcend& request) {
  Bag& bag = client.player->Leader().bag;
  auto* piece = FindPiece(bag, request.nItemDBIndex, request.nMaterialItemDBIndex);
  if (!piece) return world.Refuse(client, request, Refusal::ItemLocked);
  // The improvement is tried on a copy, which replaces the piece only after a paid success. A
  // refusal or a failed attempt thus leaves the piece unchanged.
  CSPACKET_EQUIPITEMINFO better = *piece;
  const auto grade = static_cast<std::size_t>(equipmentTable.Row(piece->itemID).grade);
  // Grades count from 1 but the prices from 0, so a piece of grade 3 costs transcendPrices[2]. A
  // negative grade becomes a huge number in the cast and is refused too.
  if (grade < 1 || grade > VariableId::transcendPrices.size() ||
      !AddTo(better, Transcendence_Type{request.nType}))
    return world.Refuse(client, request, Refusal::NotUsable);
  Bargain bargain{.price = {Price(VariableId::transcendPrices[grade - 1])}};
  const auto& row = equipmentTable.Row(piece->itemID);
  if (request.nUseRateItem) bargain.price.emplace_back(row.transcendence_rate_item_id);
  if (request.nUseProtectItem) bargain.price.emplace_back(row.transcendence_protect_item_id);
  // Comes before the outcome is decided, so a hero who can't pay gets no attempt.
  if (const auto refusal = WhyNoTrade(client.player->Leader(), bargain))
    return world.Refuse(client, request, *refusal);

  // A copy, because the trade may remove this piece from the bag, while KeepLost still needs it
  // afterwards.
  const CSPACKET_EQUIPITEMINFO other = bag.pieces.at(request.nMaterialItemDBIndex);
  // The chance comes from the piece that is given away, not from the one that transcends. If the
  // rate item is used, its bonus is added: 20 and 5 make 25.
  const int rate =
      equipmentTable.Row(other.itemID).transcendence_rate +
      (request.nUseRateItem ? materialTable.Row(row.transcendence_rate_item_id).plus_enchant_rate : 0);
  const bool succeeds = Succeeds(client.player->Leader(), rate);
  // The other piece survives in just one case: the attempt fails and the protecting item was used.
  // The protecting item itself is in the price either way.
  const bool isUsedUp = succeeds || !request.nUseProtectItem;
  if (isUsedUp) bargain.spares = {request.nMaterialItemDBIndex};
  if (!Trade(world, client, request, bargain)) return;
  if (isUsedUp && !succeeds) KeepLost(world, client, other);
  if (succeeds) {
    *piece = better;
    AnnounceTranscending(world, *client.player, *piece, request.nType);
  }
  Receive_Inven_Item_Transcend answer(SM_INVEN_ITEM_TRANSCEND);
  answer.nResult = succeeds;
  answer.rInfo = *piece;
  if (isUsedUp) answer.nMaterialItemDBIndex = request.nMaterialItemDBIndex;
  world.Send(client, answer);
  ShowEquipment(world, client);
}

// Raises the piece to the other piece's enchant level, less a margin. The other piece is only used up if this
// succeeds.
void TakeEnchantLevel(WorldService& world, WorldClient& client,
                      const Request_Inven_Item_Transcend_Enchant& request) {
  Bag& bag = client.player->Leader().bag;
  auto* piece = FindPiece(bag, request.nItemDBIndex, request.nMaterialItemDBIndex);
  if (!piece) return world.Refuse(client, request, Refusal::ItemLocked);
  // With a margin of 2, a piece at 9 offers level 7, so the receiving piece must be at 6 or lower.
  // The number is signed, so a piece at 1 offers -1, which the next check refuses.
  const int level = bag.pieces.at(request.nMaterialItemDBIndex).enchant_level -
                    variables.Row(VariableId::transcendLeastAhead).value;
  if (level <= piece->enchant_level) return world.Refuse(client, request, Refusal::NotUsable);
  Bargain bargain{.price = {Price(VariableId::transcendEnchantPrice),
                            ItemAmount(variables.Row(VariableId::transcendEnchantScroll).value)}};
  if (const auto refusal = WhyNoTrade(client.player->Leader(), bargain))
    return world.Refuse(client, request, *refusal);
  Receive_Inven_Item_Transcend_Enchant answer(SM_INVEN_ITEM_TRANSCEND_ENCHANT);
  // Decided before the trade, since the other piece joins the bargain only on success. The
  // currency and the scroll are paid even if the attempt fails.
  answer.nResult = Succeeds(client.player->Leader(), variables.Row(VariableId::transcendScrollRate).value);
  if (answer.nResult) bargain.spares = {request.nMaterialItemDBIndex};
  if (!Trade(world, client, request, bargain)) return;
  if (answer.nResult) {
    // The check above let through only levels higher than the current one, so the cast gets no
    // negative number.
    piece->enchant_level = static_cast<std::uint8_t>(level);
    AnnounceTranscending(world, *client.player, *piece,
                         static_cast<std::uint8_t>(Transcendence_Type::ENCHANT));
  }
  answer.nItemDBIndex = piece->uniqueID;
  answer.nFinalEnchantLevel = piece->enchant_level;
  // Sent after a failure too, although the piece is still in the bag then. In the answer, nResult
  // tells the two cases apart.
  answer.nMaterialItemDBIndex = request.nMaterialItemDBIndex;
  world.Send(client, answer);
  ShowEquipment(world, client);
}

const WorldFeature transcending([](WorldService& world) {
  world.On(CM_INVEN_ITEM_TRANSCEND, Transcend);
  world.On(CM_INVEN_ITEM_TRANSCEND_ENCHANT, TakeEnchantLevel);
});

} // namespace
} // namespace practice
