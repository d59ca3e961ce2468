// Equipment: putting it on and taking it off, alone or as a set, locking it, and releasing its binding.
#include "practice/items/wearing.h"

#include "practice/chat_service.h"
#include "practice/field/buffs.h"
#include "practice/player/hero_stats.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/hero/looks.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/inventory.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Looked up by the enchant level of the piece, so the price of a release depends on that level
// alone.
const Table<TableDataItemAttribution> releasePrices("Kestrix/Item_Attribution");

constexpr std::uint8_t setCount = 6;

// Valid sets are 1 to 6. A piece that isn't worn has 0 as its set, so 0 must not pass as a choice.
bool IsSet(int set) {
  return set >= 1 && set <= setCount;
}

// Returns the first reason against wearing the piece, or nothing if the hero can wear it.
// Ownership has to be tested first, because the lookup of the piece further down requires that its
// id is in the bag.
std::optional<Refusal> WhyNotWear(const WorldService& world, Hero& hero, std::uint64_t id, std::uint8_t set) {
  if (!hero.bag.pieces.contains(id)) return Refusal::NotOwned;
  if (world.edition == e_Server_Mode::KW && IsUnlockedToken(hero, id)) return Refusal::NotUsable;
  const auto& row = equipmentTable.Row(hero.bag.pieces.at(id).itemID);
  const bool isCostume = IsCostume(ItemKind{row.item_type});
  // Costumes go into costumeSet and nothing else, and all other equipment into one of the numbered
  // sets. So a costume for set 1 is refused, just like a weapon for costumeSet.
  if (ItemVariety{row.item_variety} != ItemVariety::NORMAL || (isCostume ? set != costumeSet : !IsSet(set)))
    return Refusal::NotUsable;
  // A job of 0 means that every class can wear the piece.
  if (row.job != 0 && row.job != hero.heroClass) return Refusal::WrongClass;
  if (hero.Level() < row.item_equiplevel) return Refusal::LevelTooLow;
  return std::nullopt;
}

void Wear(WorldService& world, WorldClient& client, const Request_Equip_Equip& request) {
  const auto& [id, set, part] = request.info;
  Hero& hero = client.player->Leader();
  if (const auto refusal = WhyNotWear(world, hero, id, set)) return world.Refuse(client, request, *refusal);
  PutOn(world, client, hero.bag.pieces.at(id), set);
}

// Puts on a set. Pieces that the hero can't wear stay in the bag.
void WearAll(WorldService& world, WorldClient& client, const Request_Equip_AutoEquip& request) {
  // Applies the same checks as Wear to each piece, but skips a piece that fails instead of
  // refusing the request. The client gets an answer even if nothing could be put on.
  Hero& hero = client.player->Leader();
  Receive_Equip_AutoEquip answer(SM_INVEN_EQUIP_AUTOEQUIP);
  answer.info.equip_set = request.info.equip_set;
  // The index is kept from request to answer. If the piece at index 2 is skipped, entry 2 of the
  // answer stays at its default and the later pieces don't move up.
  for (std::size_t part = 0; part < request.info.item_DB_index.size(); ++part) {
    const std::uint64_t id = request.info.item_DB_index[part];
    if (WhyNotWear(world, hero, id, request.info.equip_set)) continue;
    // Calls the bag directly rather than PutOn, which would send an answer and refresh the hero's
    // looks and stats for each piece. Here both happen once, after the loop.
    hero.bag.Wear(hero.bag.pieces.at(id), request.info.equip_set);
    answer.info.equipItems[part] = {id, hero.bag.pieces.at(id).belong};
  }
  world.Send(client, answer);
  ShowEquipment(world, client);
}

void TakeOff(WorldService& world, WorldClient& client, const Request_EquipItem_UnEquip& request) {
  const auto& [set, part] = request.info;
  if (!client.player->Leader().bag.TakeOff(set, ItemKind{part}))
    return world.Refuse(client, request, Refusal::NotOwned);
  Receive_EquipItem_UnEquip answer(SM_EQUIPITEM_UNEQUIP);
  answer.info = {set, part};
  world.Send(client, answer);
  ShowEquipment(world, client);
}

void ChooseSet(WorldService& world, WorldClient& client, const Request_EquipItem_Set_Change& request) {
  // Must come before the cast below: it guarantees a number from 1 to 6, which fits into the
  // narrower type.
  if (!IsSet(request.equip_set)) return world.Refuse(client, request, Refusal::NotUsable);
  client.player->Leader().bag.chosenSet = static_cast<std::uint8_t>(request.equip_set);
  Receive_EquipItem_Set_Change answer(SM_EQUIPITEM_SET_CHANGE);
  answer.equip_set = request.equip_set;
  world.Send(client, answer);
  ShowEquipment(world, client);
}

void ShowCostume(WorldService& world, WorldClient& client,
                 const Request_Inven_Costume_Setting_Change& request) {
  auto& shown = client.player->Leader().costumesShown;
  // The slot comes from the client and is used as an index, so it has to be below the size.
  if (request.nSlotid >= shown.size()) return world.Refuse(client, request, Refusal::NotUsable);
  shown[request.nSlotid] = request.nShow;
  Receive_Inven_Costume_Setting_Change answer(SM_INVEN_COSTUME_SETTING_CHANGE);
  answer.nSlotId = request.nSlotid;
  answer.nShow = request.nShow;
  world.Send(client, answer);
  // ShowShape is enough here. Hiding a costume changes how the hero looks but not his stats, so
  // battle power and health needn't be sent.
  ShowShape(world, client);
}

void Lock(WorldService& world, WorldClient& client, const Request_Inven_Equip_ItemLock& request) {
  auto* piece = client.player->Leader().bag.FindPiece(request.itemIndex);
  if (!piece) return world.Refuse(client, request, Refusal::NotOwned);
  Receive_Inven_Equip_ItemLock answer(SM_INVEN_EQUIP_ITEMLOCK);
  answer.itemIndex = request.itemIndex;
  // Takes over the requested state instead of toggling it, so this handler both locks and unlocks,
  // and a repeated request changes nothing.
  answer.itemLock = piece->itemLock = request.itemLock;
  world.Send(client, answer);
}

void Release(WorldService& world, WorldClient& client, const Reuqest_Inven_Equip_Unbelong& request) {
  auto* piece = client.player->Leader().bag.FindPiece(request.itemidx);
  // There is no price if the piece is missing or if the table has no row for its enchant level. A
  // price therefore implies a piece, which is why the next line can read its binding.
  const auto* price = piece ? releasePrices->GetData(piece->enchant_level) : nullptr;
  if (!price || !piece->belong) return world.Refuse(client, request, Refusal::NotOwned);
  if (!Trade(world, client, request, {.price = {ItemAmount(price->fee_value, price->fee_count)}})) return;
  // Cleared only once the fee has been paid; if the trade fails, the piece stays bound.
  piece->belong = 0;
  Receive_Inven_Equip_Unbelong answer(SM_INVEN_EQUIP_UNBELONG);
  answer.itemIndex = request.itemidx;
  world.Send(client, answer);
}

// Shows the piece in the chat. All players in the channel get the answer, including this one.
void Share(WorldService& world, WorldClient& client, const Request_Inven_Share_ItemInfo& request) {
  const auto& pieces = client.player->Leader().bag.pieces;
  if (!pieces.contains(request.nItemDBIndex)) return world.Refuse(client, request, Refusal::NotOwned);
  Receive_ChatSystemShareItemInfo piece(Chat_SM_Protocol::SM_CHAT_SYSTEM_SHARE_ITEMINFO);
  piece.nickname = client.player->nickname;
  piece.sItem = pieces.at(request.nItemDBIndex);
  piece.characterType = client.player->leader;
  // Goes out through the chat service instead of world.Send. The sender gets no separate answer,
  // so he depends on being in the channel himself.
  world.chat.SendToChannelOf(*client.player, piece);
}

const WorldFeature wearing([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_EQUIP, Wear);
  world.On(CM_INVEN_EQUIP_AUTOEQUIP, WearAll);
  world.On(CM_EQUIPITEM_UNEQUIP, TakeOff);
  world.On(CM_EQUIPITEM_SET_CHANGE, ChooseSet);
  world.On(CM_INVEN_COSTUME_SETTING_CHANGE, ShowCostume);
  world.On(CM_INVEN_EQUIP_ITEMLOCK, Lock);
  world.On(CM_INVEN_EQUIP_UNBELONG, Release);
  world.On(CM_INVEN_SHARE_ITEMINFO, Share);
});

} // namespace

// The place follows from the kind of the piece, not from a request. The piece must already be in
// the bag, because WhyNotWear looks it up there by its id.
bool HasFreePlace(const WorldService& world, Hero& hero, const CSPACKET_EQUIPITEMINFO& piece,
                  std::uint8_t set) {
  return !WhyNotWear(world, hero, piece.uniqueID, set) && !hero.bag.PieceIn(set, ItemKind{piece.equipType});
}

// Checks nothing itself, so callers have to make sure first that the hero can wear the piece, as
// Wear does with WhyNotWear. The piece must belong to the leader's bag.
void PutOn(WorldService& world, WorldClient& client, CSPACKET_EQUIPITEMINFO& piece, std::uint8_t set) {
  client.player->Leader().bag.Wear(piece, set);
  Receive_Equip_Equip answer(SM_INVEN_EQUIP_EQUIP);
  answer.info = {piece.uniqueID, set, piece.equipType, piece.belong};
  world.Send(client, answer);
  ShowEquipment(world, client);
}

// Called after each change that can affect both looks and stats, which includes transcending a
// worn piece. Call it after the bag has changed, so that the new state is what gets sent.
void ShowEquipment(WorldService& world, WorldClient& client) {
  ShowShape(world, client);
  SendBattlePower(world, client);
  SendHealth(world, client);
}
} // namespace practice
