// Random options of equipment: replacing them, and adding one.
#include "practice/items/random_options.h"
#include "practice/items/slot_prices.h"
#include "practice/world/hero/looks.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The price column depends on the currency in rand_wealth_type. Change charges the price in that
// same currency, so the two must stay in step. A currency other than Cash and Gold uses
// randoption_cost.
std::int32_t BasePrice(const TableDataBaseItem& row) {
  if (WealthType{row.rand_wealth_type} == WealthType::Cash) return row.randoption_cost_cashB;
  if (WealthType{row.rand_wealth_type} == WealthType::Gold) return row.randoption_cost_cashC;
  return row.randoption_cost;
}

// Replaces the options that the player has chosen. Each option that he keeps raises the price.
void Change(WorldService& world, WorldClient& client, const Request_Inven_Equip_Option_Change& request) {
  auto* piece = client.player->Leader().bag.FindPiece(request.info.item_DB_index);
  if (!piece) return world.Refuse(client, request, Refusal::NotOwned);
  const auto& row = equipmentTable.Row(piece->itemID);
  std::int32_t price = BasePrice(row);
  std::vector<std::size_t> changed;
  // A statusID of 0 marks an empty slot. It is skipped even if the player has chosen it, because
  // only Add fills empty slots. With a base price of 100, one chosen option and two kept ones that
  // add 20 and 30, the price becomes 150.
  for (std::size_t slot = 0; slot < piece->list_random_option.size(); ++slot) {
    const std::uint16_t id = piece->list_random_option[slot].statusID;
    if (id == 0) continue;
    if (request.info.option_slot[slot] != 0) {
      changed.push_back(slot);
    } else if (const auto* kept = randomOptionTable->GetData(id)) {
      price += kept->add_randoption_cost;
    }
  }
  // This also covers a request that chose nothing but empty slots, so nobody pays for a change
  // without effect.
  if (changed.empty()) return world.Refuse(client, request, Refusal::NotUsable);
  // Payment comes before the roll. If the trade fails, the piece keeps its old options.
  if (!Trade(world, client, request,
             {.price = {ItemAmount(row.rand_wealth_type, static_cast<std::uint64_t>(price))}}))
    return;
  // Each roll is independent of the old options and of the other slots, so an option can come back
  // or appear twice.
  for (const std::size_t slot : changed) piece->list_random_option[slot] = RollOption();

  Receive_Inven_Equip_Option_Change answer(SM_INVEN_EQUIP_OPTION_CHANGE);
  answer.info.item_DB_index = piece->uniqueID;
  // The answer lists all slots, including kept and empty ones, each with its slot number.
  for (std::uint8_t slot = 0; slot < piece->list_random_option.size(); ++slot) {
    const auto& [id, value] = piece->list_random_option[slot];
    answer.info.option[slot] = {id, value, slot};
  }
  const Purse& purse = client.player->Leader().purse;
  answer.info.final_cash_green = purse.Amount(WealthType::Crystal);
  answer.info.final_cash_red = purse.Amount(WealthType::Cash);
  world.Send(client, answer);
  ShowEquipment(world, client);
}

// Fills the first empty slot of a piece. The price depends on how many options the piece already
// has, not on which slot is empty.
void Add(WorldService& world, WorldClient& client, const Request_Inven_Equip_Option_Unlock& request) {
  auto* piece = client.player->Leader().bag.FindPiece(request.info.item_DB_index);
  if (!piece) return world.Refuse(client, request, Refusal::NotOwned);
  auto& slots = piece->list_random_option;
  const auto free = std::ranges::find(slots, 0, &CSPACKET_RANDOMOPTION::statusID);
  // Counts the filled slots as all slots minus the empty ones. With the IDs 7, 0 and 9, `free` is
  // slot 1 and `count` is 2, so the price is that of a third option.
  const auto count =
      slots.size() - static_cast<std::size_t>(std::ranges::count(slots, 0, &CSPACKET_RANDOMOPTION::statusID));
  // Without an empty slot there is no price, and PriceOfNext isn't called with a count that is too
  // high. A missing price from either branch leads to the same refusal.
  const auto price = free == slots.end()
                         ? std::nullopt
                         : PriceOfNext(SlotKind::Option, *piece, count, world.edition == e_Server_Mode::KW);
  if (!price) return world.Refuse(client, request, Refusal::NotUsable);
  if (!Trade(world, client, request, {.price = {*price}})) return;
  *free = RollOption();
  Receive_Inven_Equip_Option_Unlock answer(SM_INVEN_EQUIP_OPTION_UNLOCK);
  answer.info.item_DB_index = piece->uniqueID;
  answer.info.finalCashB = client.player->Leader().purse.Amount(WealthType::Cash);
  // `free` still points into the piece, so it gives the newly rolled values, and its distance from
  // the start is the slot number.
  answer.info.option = {free->statusID, free->value, static_cast<std::uint8_t>(free - slots.begin())};
  world.Send(client, answer);
  ShowEquipment(world, client);
}

const WorldFeature optionChanges([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_OPTION_CHANGE, Change);
  world.On(CM_INVEN_EQUIP_OPTION_UNLOCK, Add);
});

} // namespace
} // namespace practice
