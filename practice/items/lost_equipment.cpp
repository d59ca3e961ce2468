// Lost equipment. A player can get a piece back for a price, or exchange it for its materials.
#include "practice/items/lost_equipment.h"

#include "engine/base/game_time.h"
#include "practice/items/wearing.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

struct LostPiece {
  // The set is kept here so that `Restore` can put the piece on again.
  CSPACKET_EQUIPITEMINFO piece; // `equipSet` is the set in which the hero wore it
  std::uint64_t until = 0; // seconds since 1970
  void Layout(StateCodec& io) { io(piece, until); }
};

// The lost pieces of one hero, saved with his state.
struct LostPieces {
  static constexpr std::string_view savedAs = "lost equipment";
  void Layout(StateCodec& io) {
    io(list);
    // Drops pieces whose item is no longer in the tables, because `DisassembleLost` looks up the
    // row without a check. This comes before `FollowTables`, so that it only sees pieces that have
    // a row.
    std::erase_if(list, [](const LostPiece& lost) { return !equipmentTable->GetData(lost.piece.itemID); });
    for (LostPiece& lost : list) FollowTables(lost.piece);
  }

  std::vector<LostPiece> list;
};

// Returns the hero's own list, so callers can erase from it. Expired pieces are removed here, on
// access, and not by a timer: a piece with `until` 1000 is still there at 999 and gone at 1000.
// Requests should reach the list through this function.
std::vector<LostPiece>& LostOf(const WorldService& world, Hero& hero) {
  auto& list = hero.Of<LostPieces>().list;
  std::erase_if(list, [now = world.SecondsSince1970()](const LostPiece& lost) { return lost.until <= now; });
  return list;
}

void ListLost(WorldService& world, WorldClient& client, const Request_Inven_Equip_RestoreBox_List&) {
  Receive_Inven_Equip_RestoreBox_List box(SM_INVEN_EQUIP_RESTOREBOX_LIST);
  for (const auto& [piece, until] : LostOf(world, client.player->Leader())) {
    CSPACKET_RESTOREBOX_ITEM_INFO entry;
    entry.itemGuid = piece.uniqueID;
    entry.itemCode = static_cast<std::uint32_t>(piece.itemID);
    entry.qualityGrade = piece.quality_grade;
    entry.itemLevel = piece.level;
    entry.enchantLevel = piece.enchant_level;
    entry.belong = piece.belong;
    entry.expireDate = until;
    box.list.push_back(entry);
  }
  world.Send(client, box);
}

// Returns the place of the lost piece in the list. Refuses the request and returns the list's end if there is
// no such piece.
auto Find(WorldService& world, WorldClient& client, const RequestPacket& request,
          std::vector<LostPiece>& list, std::uint64_t id) {
  // Since the refusal is already sent, callers only have to return when they get the list's end.
  const auto found = std::ranges::find(list, id, [](const LostPiece& lost) { return lost.piece.uniqueID; });
  if (found == list.end()) world.Refuse(client, request, Refusal::NotOwned);
  return found;
}

// Sells a lost piece back to the player. Also puts it on again if the hero wore it when it was lost, and he
// wears nothing else in its place.
void Restore(WorldService& world, WorldClient& client, const Request_Inven_Equip_Restore& request) {
  Hero& hero = client.player->Leader();
  auto& list = LostOf(world, hero);
  const auto lost = Find(world, client, request, list, request.nItemDBIndex);
  if (lost == list.end()) return;
  const ItemAmount price(variables.Row(VariableId::lostItemTicket).value,
                         static_cast<std::uint64_t>(variables.Row(VariableId::lostItemTicketCount).value));
  // A copy, because the original is destroyed when it is erased from the list.
  CSPACKET_EQUIPITEMINFO piece = lost->piece;
  // The piece must enter the bag as one that is not worn, so its set is cleared and remembered for
  // later.
  const std::uint8_t set = std::exchange(piece.equipSet, 0);
  if (!Trade(world, client, request, {.price = {price}, .pieces = {piece}})) return;
  // Erased only after the trade, so a player who can't pay keeps the lost piece. Nothing may
  // change the list between `Find` and this line, or the iterator would be invalid.
  list.erase(lost);
  const bool isWornAgain = HasFreePlace(world, hero, piece, set);
  Receive_Inven_Equip_Restore answer(SM_INVEN_EQUIP_RESTORE);
  answer.equipItemInfo = piece;
  // The client learns the set from this answer, before `PutOn` runs.
  if (isWornAgain) answer.equipItemInfo.equipSet = set;
  world.Send(client, answer);
  // `PutOn` needs the piece that is now in the bag, not the local copy. It is found by its unique
  // id, which must therefore stay the same through the trade.
  if (isWornAgain) PutOn(world, client, hero.bag.pieces.at(piece.uniqueID), set);
}

// Exchanges a lost piece for its materials without a price. The piece leaves the list only if the
// trade succeeds.
void DisassembleLost(WorldService& world, WorldClient& client,
                     const Request_Inven_Restore_Equip_Disassemble& request) {
  auto& list = LostOf(world, client.player->Leader());
  const auto lost = Find(world, client, request, list, request.itemDBIndex);
  if (lost == list.end()) return;
  const auto& row = equipmentTable.Row(lost->piece.itemID);
  // The upper bound of `Random` is exclusive, hence the 1: a minimum of 2 and a maximum of 4 give
  // 2, 3 or 4.
  const int count = Random(row.disassemble_count_min, row.disassemble_count_max + 1);
  const auto gains = Trade(world, client, request, {.goods = {ItemAmount(row.disassemble_item, count)}});
  if (!gains) return;
  list.erase(lost);
  Receive_Inven_Restore_Equip_Disassemble answer(SM_INVEN_RESTORE_EQUIP_DISASSEMBLE);
  answer.itemDBIndex = request.itemDBIndex;
  answer.listCost = gains->stacks;
  world.Send(client, answer);
}

// Debug command: adds a good sword to the lost pieces.
void LoseSword(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  // The bag creates the piece, which gives it a unique id. It has to be copied before the next
  // line erases it from the bag.
  const CSPACKET_EQUIPITEMINFO piece = hero.bag.AddPiece(hero.VariantOf(11012001));
  hero.bag.pieces.erase(piece.uniqueID);
  KeepLost(world, client, piece);
  // Sends the list as if the client had asked for it, so that the new piece shows up at once.
  Request_Inven_Equip_RestoreBox_List request(CM_INVEN_EQUIP_RESTOREBOX_LIST);
  ListLost(world, client, request);
}

const WorldFeature lostEquipment([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_RESTOREBOX_LIST, ListLost);
  world.On(CM_INVEN_EQUIP_RESTORE, Restore);
  world.On(CM_INVEN_RESTORE_EQUIP_DISASSEMBLE, DisassembleLost);
});
const DebugCommand lostSword("lost-sword", LoseSword);

} // namespace

// Starts the time in which a lost piece can be restored. If the table says 60 minutes, `until` is
// 3600 seconds from now. Callers take the piece out of the bag themselves, and leave `equipSet` at
// the set in which it was worn.
void KeepLost(WorldService& world, WorldClient& client, const CSPACKET_EQUIPITEMINFO& piece) {
  const auto kept = std::chrono::minutes(variables.Row(VariableId::lostItemMinutes).value);
  const auto seconds = static_cast<std::uint64_t>(std::chrono::seconds(kept).count());
  client.player->Leader().Of<LostPieces>().list.push_back({piece, world.SecondsSince1970() + seconds});
}

} // namespace practice
