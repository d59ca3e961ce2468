// Gems in equipment: putting them into sockets, taking them out, and adding sockets.
#include "practice/items/slot_prices.h"
#include "practice/shared_tables.h"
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

// Sockets are numbered from 1, and `quality_grade` is the number of open ones: a piece of grade 2
// has sockets 1 and 2. Callers must check this before they use `socket - 1` as an index into
// `list_jewel`.
bool IsOpen(const CSPACKET_EQUIPITEMINFO& piece, int socket) {
  return socket >= 1 && socket <= piece.quality_grade;
}

// Puts the gem into the socket. A gem that was there is lost.
void PutIn(WorldService& world, WorldClient& client, const Request_Inven_Equip_Jewel_Mount& request) {
  const auto& [id, socket, gem] = request.info;
  auto* piece = client.player->Leader().bag.FindPiece(id);
  const auto* row = upgradeItemTable->GetData(static_cast<std::int32_t>(gem));
  // The order matters: the piece and the row may be null, and are tested before they are read.
  if (!piece || !IsOpen(*piece, socket) || !row || ItemKind{row->type} != ItemKind::GEM)
    return world.Refuse(client, request, Refusal::NotUsable);
  // The gem itself is the price. The socket is written only after the trade, so a refused request
  // leaves the old gem in place.
  if (!Trade(world, client, request, {.price = {ItemAmount(gem)}})) return;
  piece->list_jewel[socket - 1u] = gem;
  Receive_Inven_Equip_Jewel_Mount answer(SM_INVEN_EQUIP_JEWEL_MOUNT);
  // The count is read after the trade and so no longer includes the mounted gem.
  answer.info = {id, socket, gem, static_cast<std::uint16_t>(client.player->Leader().bag.Count(gem))};
  world.Send(client, answer);
  ShowEquipment(world, client);
}

// Takes a gem out. There are two such requests, which differ in the price and in whether the gem is returned.
template <class Answer>
void TakeOut(WorldService& world, WorldClient& client, const Request_Inven_Equip_Jewel_UnMount& request,
             WorldMap_SM_Protocol answerId, const ItemAmount& price, bool comesBack) {
  const auto& [id, socket] = request.info;
  auto* piece = client.player->Leader().bag.FindPiece(id);
  // A 0 in `list_jewel` marks an empty socket, from which nothing can be taken.
  if (!piece || !IsOpen(*piece, socket) || piece->list_jewel[socket - 1u] == 0)
    return world.Refuse(client, request, Refusal::NotUsable);
  // This refers to the socket itself, so setting it to 0 further down empties the socket in the
  // bag's piece.
  std::uint32_t& gem = piece->list_jewel[socket - 1u];
  std::vector<ItemAmount> goods;
  // The gem's id has to go into the goods here, while the socket still holds it.
  if (comesBack) goods.emplace_back(gem);
  if (!Trade(world, client, request, {.price = {price}, .goods = std::move(goods)})) return;
  // Only a completed trade empties the socket.
  gem = 0;
  Answer answer(answerId);
  answer.info.item_DB_index = id;
  answer.info.jewel_slot = socket;
  world.Send(client, answer);
  ShowEquipment(world, client);
}

// Takes the gem out for gold. The gem is lost, because `comesBack` is false.
void Remove(WorldService& world, WorldClient& client, const Request_Inven_Equip_Jewel_UnMount& request) {
  TakeOut<Receive_Inven_Equip_Jewel_UnMount>(
      world, client, request, SM_INVEN_EQUIP_JEWEL_UNMOUNT,
      ItemAmount(WealthType::Gold, variables.Row(VariableId::gemRemovalPrice).value), false);
}

// Takes the gem out and puts it back into the bag. The table chooses the currency by its position
// in `currencies`: 0 is cash, 1 is crystal and 2 is gold.
void Return(WorldService& world, WorldClient& client, const Request_Inven_Equip_Jewel_UnMount& request) {
  constexpr std::array currencies{WealthType::Cash, WealthType::Crystal, WealthType::Gold};
  const auto currency = static_cast<std::size_t>(variables.Row(VariableId::gemReturnCurrency).value);
  // A negative table value becomes a very large number in the conversion, so this one test refuses
  // it as well.
  if (currency >= currencies.size()) return world.Refuse(client, request, Refusal::NotUsable);
  TakeOut<Receive_Inven_Equip_Jewel_UnMount_ToInven>(
      world, client, request, SM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN,
      ItemAmount(currencies[currency], variables.Row(VariableId::gemReturnPrice).value), true);
}

// Opens the next socket of a piece. A missing piece, a piece with all sockets open and a socket
// without a price all lead to an empty `price`, and so to the same refusal.
void OpenSocket(WorldService& world, WorldClient& client, const Request_Inven_Equip_Jewel_Unlock& request) {
  auto* piece = client.player->Leader().bag.FindPiece(request.info.item_DB_index);
  const bool hasRoom = piece && piece->quality_grade < piece->list_jewel.size();
  const auto price =
      hasRoom ? PriceOfNext(SlotKind::Gem, *piece, piece->quality_grade, world.edition == e_Server_Mode::KW)
              : std::nullopt;
  if (!price) return world.Refuse(client, request, Refusal::NotUsable);
  if (!Trade(world, client, request, {.price = {*price}})) return;
  Receive_Inven_Equip_Jewel_Unlock answer(SM_INVEN_EQUIP_JEWEL_UNLOCK);
  // The increment in this answer is what opens the socket, so it must stay behind the trade. A
  // piece with 2 open sockets gets its third, and the client is told 3.
  answer.info = {piece->uniqueID, client.player->Leader().purse.Amount(WealthType::Cash),
                 ++piece->quality_grade};
  world.Send(client, answer);
}

const WorldFeature gems([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_JEWEL_MOUNT, PutIn);
  world.On(CM_INVEN_EQUIP_JEWEL_UNMOUNT, Remove);
  world.On(CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN, Return);
  world.On(CM_INVEN_EQUIP_JEWEL_UNLOCK, OpenSocket);
});

} // namespace
} // namespace practice
