// Boxes that are opened and equipment that is taken apart.
#include "practice/world/hero_load.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/shop_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint32_t ironOre = 52001001;

// One row for each product in a box; a row's group_id is the item id of its box.
const Table<TableDataGachaPackageReward> contentsTable("Kestrix/GachaPackage_Reward");

// The answer only shows stacks and currencies: their new amounts travel by themselves.
void Unpack(WorldService& world, WorldGuest& guest, const TableDataGachaPackageReward& content,
            Receive_ItemBox_Open& answer) {
  constexpr std::int32_t currency = 0;
  Hero& hero = guest.player->Leader();
  // For a currency, item_id is a WealthType rather than the id of an item, so this test must come
  // before the lookup in equipmentTable.
  if (content.product_type == currency) {
    answer.listWealth.push_back(hero.purse.Add(WealthType{content.item_id}, content.item_count));
    SendWealth(world, guest, WealthType{content.item_id});
  } else if (equipmentTable->GetData(content.item_id)) {
    answer.listEquips.push_back(hero.bag.AddPiece(content.item_id));
  } else {
    answer.listCost.push_back(
        {static_cast<std::uint32_t>(content.item_id), static_cast<std::uint16_t>(content.item_count)});
    ChangeItems(world, guest, content.item_id, content.item_count);
  }
}

void OpenBox(WorldService& world, WorldGuest& guest, Place&, const Request_ItemBox_Open& request) {
  auto contents = contentsTable->GetDatas();
  // Erasing only shortens this local list of row pointers. std::cmp_not_equal compares by value
  // even if just one of the ids is signed.
  std::erase_if(contents, [&](const auto* row) { return std::cmp_not_equal(row->group_id, request.itemID); });
  // SpendItems runs only if the id has contents, so a request for anything that isn't a box takes
  // nothing.
  if (contents.empty() || !SpendItems(world, guest, request.itemID, 1))
    return world.Refuse(guest, request, Refusal::NotOwned);
  Receive_ItemBox_Open answer(SM_ITEMBOX_OPEN);
  answer.itemID = request.itemID;
  // Read after SpendItems and before Unpack: the number of boxes left.
  answer.itemCount = static_cast<std::uint16_t>(guest.player->Leader().bag.Count(request.itemID));
  answer.level = guest.player->Leader().Level();
  for (const auto* content : contents) Unpack(world, guest, *content, answer);
  world.Send(guest, answer);
}

// A piece that isn't worn gives as much ore as its grade.
void Disassemble(WorldService& world, WorldGuest& guest, Place&,
                 const Request_Inven_Equip_Disassemble& request) {
  Bag& bag = guest.player->Leader().bag;
  const auto worn = bag.Worn();
  Receive_Inven_Equip_Disassemble answer(SM_INVEN_EQUIP_DISASSEMBLE);
  int ore = 0;
  for (const std::uint64_t id : request.listEquips) {
    // An id listed twice counts once, because its piece is gone by the second time. Unknown or
    // worn ids are skipped without refusing the rest.
    if (!bag.pieces.contains(id) || std::ranges::count(worn, id, &CSPACKET_EQUIPITEMINFO::uniqueID) > 0)
      continue;
    // Read the grade before the erase. Pieces of grades 2 and 3 give 5 ore in total.
    ore += equipmentTable->GetData(bag.pieces[id].itemID)->grade;
    bag.pieces.erase(id);
    answer.listEquips.push_back(id);
  }
  if (answer.listEquips.empty()) return world.Refuse(guest, request, Refusal::NotOwned);
  ChangeItems(world, guest, ironOre, ore);
  answer.listCost = {{ironOre, static_cast<std::uint16_t>(ore)}};
  world.Send(guest, answer);
}

// Static initialization only stores this function; the constructor of WorldService calls it. Both
// handlers take a Place, so On refuses their requests while the hero is in no place.
const WorldFeature unpacking([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_ITEMBOX_OPEN, OpenBox);
  world.On(WorldMap_CM_Protocol::CM_INVEN_EQUIP_DISASSEMBLE, Disassemble);
});

} // namespace
} // namespace practice
