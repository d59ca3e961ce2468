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

// Sells the pieces or books that the request lists, for that much gold.
template <class Answer>
void Sell(WorldService& world, WorldClient& client, const auto& request, WorldMap_SM_Protocol id,
          std::uint64_t gold) {
  // Giving the items away and getting the gold is one trade, so a failure leaves both as they were
  // and no answer is sent here.
  if (!Trade(world, client, request,
             {.goods = {ItemAmount(WealthType::Gold, gold)}, .spares = request.item_list}))
    return;
  Answer answer(id);
  answer.item_list = request.item_list;
  // The balance is read after the trade, so it includes the gold from this sale.
  answer.final_gold = client.player->Leader().purse.Amount(WealthType::Gold);
  world.Send(client, answer);
}

void SellPieces(WorldService& world, WorldClient& client, const Request_Inven_Equip_SellItem& request) {
  // An empty result from Spares refuses the whole request. The pieces are looked up before Sell
  // runs, because their prices are needed and the trade takes them out of the bag.
  const auto sold = client.player->Leader().bag.Spares(request.item_list);
  if (sold.empty()) return world.Refuse(client, request, Refusal::ItemLocked);
  std::uint64_t gold = 0;
  for (const auto& piece : sold) gold += equipmentTable.Row(piece.itemID).price;
  Sell<Receive_Inven_Equip_SellItem>(world, client, request, SM_INVEN_EQUIP_SELLITEM, gold);
}

// Returns `nullopt` if the item can't be sold.
std::optional<std::uint64_t> PriceOf(std::int32_t id) {
  // Upgrade items are looked up first and have no sale flag to check. Other items must be in the
  // material table, where a Sell_Type of 1 bars the sale. An ID in neither table has no price.
  if (const auto* gem = upgradeItemTable->GetData(id)) return gem->price;
  const auto* item = materialTable->GetData(id);
  return item && item->Sell_Type != 1 ? std::optional(item->cost_gold) : std::nullopt;
}

void SellFromStack(WorldService& world, WorldClient& client, const Request_Inven_Count_SellItem& request) {
  const auto& [id, count] = request.info;
  const auto price = PriceOf(id);
  if (!price) return world.Refuse(client, request, Refusal::NotUsable);
  const Hero& hero = client.player->Leader();
  // Without the test for 0, an empty sale would go through as a trade of nothing for nothing.
  if (count == 0 || hero.bag.Count(id) < count) return world.Refuse(client, request, Refusal::NotOwned);
  // The roles are swapped compared with a purchase: the items are the price, and the gold is what
  // the hero gets. Selling 3 items at 50 each costs him the 3 items and brings 150 gold.
  if (!Trade(world, client, request,
             {.price = {ItemAmount(id, count)}, .goods = {ItemAmount(WealthType::Gold, *price * count)}}))
    return;
  Receive_Inven_Count_SellItem answer(SM_INVEN_COUNT_SELLITEM);
  // `hero` is a reference, so both values are those after the trade: what is left of the stack,
  // and the new balance.
  answer.info = {id, static_cast<std::uint16_t>(hero.bag.Count(id)), hero.purse.Amount(WealthType::Gold)};
  world.Send(client, answer);
}

void SellBooks(WorldService& world, WorldClient& client, const Request_Inven_SkillBook_SellItem& request) {
  const Hero& hero = client.player->Leader();
  const auto& books = hero.bag.books;
  const auto isBook = [&books](std::uint64_t id) { return books.contains(id); };
  // The order matters. The list is tested for being empty because all_of accepts an empty one, and
  // each ID must be known to be in the bag before books.at below, which throws for a missing ID.
  if (request.item_list.empty() || !std::ranges::all_of(request.item_list, isBook) ||
      !hero.AreSpare(request.item_list))
    return world.Refuse(client, request, Refusal::ItemWorn);
  // The sum is made before Sell, while the books are still in the bag and can be looked up.
  std::uint64_t gold = 0;
  for (const std::uint64_t id : request.item_list) gold += skillBookTable.Row(books.at(id).nID).sell_value;
  Sell<Receive_Inven_SkillBook_SellItem>(world, client, request, SM_INVEN_SKILLBOOK_SELLITEM, gold);
}

// Each request type is bound to its handler here. A new kind of sale needs a line here as well.
const WorldFeature sales([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_SELLITEM, SellPieces);
  world.On(CM_INVEN_COUNT_SELLITEM, SellFromStack);
  world.On(CM_INVEN_SKILLBOOK_SELLITEM, SellBooks);
});

} // namespace
} // namespace practice
