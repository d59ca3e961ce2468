// Selling items to the server: equipment, parts of stacks, and skill books.
#include "practice/world/trade.h"
#include "protocol/hero/skill_books.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Gives the player the gold for the items that he has sold. Returns his new amount of gold.
std::uint64_t PayGold(WorldService& world, WorldClient& client, std::uint64_t gold) {
  Give(world, client, {ItemAmount(WealthType::Gold, gold)});
  return client.player->Leader().purse.Amount(WealthType::Gold);
}

void SellPieces(WorldService& world, WorldClient& client, const Request_Inven_Equip_SellItem& request) {
  const auto sold = client.player->Leader().bag.TakeSpare(request.item_list);
  if (sold.empty()) return world.Refuse(client, request, Refusal::ItemLocked);
  Receive_Inven_Equip_SellItem answer(SM_INVEN_EQUIP_SELLITEM);
  std::uint64_t gold = 0;
  for (const auto& piece : sold) {
    gold += equipmentTable->GetData(piece.itemID)->price;
    answer.item_list.push_back(piece.uniqueID);
  }
  answer.final_gold = PayGold(world, client, gold);
  world.Send(client, answer);
}

// Returns `nullopt` if the item can't be sold.
std::optional<std::uint64_t> PriceOf(std::int32_t id) {
  if (const auto* gem = upgradeItemTable->GetData(id)) return gem->price;
  const auto* item = materialTable->GetData(id);
  return item && item->Sell_Type != 1 ? std::optional(item->cost_gold) : std::nullopt;
}

void SellFromStack(WorldService& world, WorldClient& client, const Request_Inven_Count_SellItem& request) {
  const auto& [id, count] = request.info;
  const auto price = PriceOf(id);
  if (!price) return world.Refuse(client, request, Refusal::NotUsable);
  if (count == 0 || !Pay(world, client, {ItemAmount(id, count)}))
    return world.Refuse(client, request, Refusal::NotOwned);
  Receive_Inven_Count_SellItem answer(SM_INVEN_COUNT_SELLITEM);
  answer.info = {id, static_cast<std::uint16_t>(client.player->Leader().bag.Count(id)),
                 PayGold(world, client, *price * count)};
  world.Send(client, answer);
}

void SellBooks(WorldService& world, WorldClient& client, const Request_Inven_SkillBook_SellItem& request) {
  Hero& hero = client.player->Leader();
  const auto isSpare = [&hero](std::uint64_t id) {
    return hero.bag.books.contains(id) && !hero.skills.HoldsBook(id);
  };
  if (request.item_list.empty() || !std::ranges::all_of(request.item_list, isSpare))
    return world.Refuse(client, request, Refusal::ItemWorn);
  Receive_Inven_SkillBook_SellItem answer(SM_INVEN_SKILLBOOK_SELLITEM);
  std::uint64_t gold = 0;
  for (const std::uint64_t id : request.item_list) {
    const auto book = hero.bag.books.extract(id);
    if (!book) continue;
    gold += skillBookTable->GetData(book.mapped().nID)->sell_value;
    answer.item_list.push_back(id);
  }
  answer.final_gold = PayGold(world, client, gold);
  world.Send(client, answer);
}

const WorldFeature sales([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_SELLITEM, SellPieces);
  world.On(CM_INVEN_COUNT_SELLITEM, SellFromStack);
  world.On(CM_INVEN_SKILLBOOK_SELLITEM, SellBooks);
});

} // namespace
} // namespace practice
