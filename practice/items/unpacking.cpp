// Opening boxes, and taking equipment apart.
#include "practice/items/unpacking.h"

#include "engine/base/game_time.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/shop_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataGachaPackageReward> contentsTable("Kestrix/GachaPackage_Reward");

} // namespace

// Rows with item_group_id 0 are certain contents; the others compete within their group. A box
// with A in group 0 and B and C in group 1 yields A and either B or C. A box without rows yields
// an empty list.
std::vector<ItemAmount> ContentsOf(std::uint32_t box) {
  std::map<std::int32_t, std::vector<ItemAmount>> choices;
  std::vector<ItemAmount> contents;
  for (const auto* row : contentsTable->GetDatas()) {
    if (std::cmp_not_equal(row->group_id, box)) continue;
    auto& list = row->item_group_id == 0 ? contents : choices[row->item_group_id];
    list.emplace_back(row->item_id, row->item_count);
  }
  // No list here is empty, since each was created by the row that added its first item. Random
  // leaves out its upper bound, so the size itself can't come up as an index.
  for (const auto& [group, goods] : choices)
    contents.push_back(goods[Random(0, static_cast<int>(goods.size()))]);
  return contents;
}

namespace {

// The contents are picked before the trade, which takes the box and hands them over in one step.
// Without contents the request is refused, so an item that isn't a box isn't used up.
void OpenBox(WorldService& world, WorldClient& client, const Request_ItemBox_Open& request) {
  const auto contents = ContentsOf(request.itemID);
  if (contents.empty()) return world.Refuse(client, request, Refusal::NotUsable);
  auto gains = Trade(world, client, request, {.price = {ItemAmount(request.itemID)}, .goods = contents});
  if (!gains) return;
  Receive_ItemBox_Open answer(SM_ITEMBOX_OPEN);
  answer.itemID = request.itemID;
  // Counted after the trade, so this is the number of boxes left.
  answer.itemCount = static_cast<std::uint16_t>(client.player->Leader().bag.Count(request.itemID));
  answer.level = client.player->Leader().Level();
  answer.listWealth = std::move(gains->wealth);
  answer.listEquips = std::move(gains->pieces);
  answer.listCost = std::move(gains->stacks);
  answer.listBooks = std::move(gains->books);
  world.Send(client, answer);
}

void Disassemble(WorldService& world, WorldClient& client, const Request_Inven_Equip_Disassemble& request) {
  const auto pieces = client.player->Leader().bag.Spares(request.listEquips);
  if (pieces.empty()) return world.Refuse(client, request, Refusal::ItemLocked);
  // Sums the parts by item, so two pieces that yield 3 and 5 of the same item add a single entry
  // of 8 to the bargain.
  std::map<std::int32_t, std::uint64_t> parts;
  for (const auto& piece : pieces) {
    const auto& row = equipmentTable.Row(piece.itemID);
    // A piece whose row names no item yields nothing but is still given away. For the others, the
    // 1 added to the maximum makes it reachable: 2 to 4 parts need Random(2, 5).
    if (row.disassemble_item != 0)
      parts[row.disassemble_item] += Random(row.disassemble_count_min, row.disassemble_count_max + 1);
  }
  Bargain bargain{.spares = request.listEquips};
  for (const auto& [id, count] : parts) bargain.goods.emplace_back(id, count);
  const auto gains = Trade(world, client, request, bargain);
  if (!gains) return;
  Receive_Inven_Equip_Disassemble answer(SM_INVEN_EQUIP_DISASSEMBLE);
  answer.listEquips = request.listEquips;
  answer.listCost = gains->stacks;
  world.Send(client, answer);
}

const WorldFeature unpacking([](WorldService& world) {
  world.On(CM_ITEMBOX_OPEN, OpenBox);
  world.On(CM_INVEN_EQUIP_DISASSEMBLE, Disassemble);
});

} // namespace
} // namespace practice
