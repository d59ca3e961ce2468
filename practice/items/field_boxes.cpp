// Boxes that monsters have left. They are all opened together, and sometimes free of charge. Players can buy
// slots for more of them.
#include "practice/items/unpacking.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/hero/hero.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/shop_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataBoxSlotInfo> priceTable(
    "Kestrix/BoxSlot_Info"); // row N: price of opening N boxes, and price of the Nth slot

constexpr int expOfBox = 40; // for each level

void OpenBoxes(WorldService& world, WorldClient& client, const Request_OpenGacha& request) {
  Hero& hero = client.player->Leader();
  const bool isFree = request.openType == 0;
  const auto* price = priceTable->GetData(static_cast<std::int32_t>(hero.boxes.size()));
  const std::uint64_t nextOpening = world.SecondsSince1970() + secondsToFreeOpening;
  hero.freeOpening = std::min(hero.freeOpening, nextOpening); // in case the clock was wrong before
  if (!price || (isFree && world.SecondsSince1970() < hero.freeOpening))
    return world.Refuse(client, request, Refusal::BoxNotReady);

  Bargain bargain;
  if (!isFree) bargain.price = {ItemAmount(price->open_wealth, price->open_cost)};
  for (const std::uint32_t box : hero.boxes)
    std::ranges::copy(ContentsOf(box), std::back_inserter(bargain.goods));
  auto gains = Trade(world, client, request, bargain);
  if (!gains) return;

  Receive_OpenGacha answer(SM_INVEN_GACHA_BOX_OPEN);
  answer.openType = request.openType;
  answer.addExp = expOfBox * hero.Level() * hero.boxes.size();
  for (const auto& gain : gains->wealth) answer.addGold += gain.add_value;
  GiveExpSilently(world, client, answer.addExp);
  if (isFree) hero.freeOpening = nextOpening;
  hero.boxes.clear();

  answer.level = static_cast<std::uint32_t>(hero.Level());
  answer.totalExp = hero.totalExp;
  answer.cashGreen = hero.purse.Amount(WealthType::Crystal);
  answer.nextOpenTime = hero.freeOpening;
  answer.lst_equip = std::move(gains->pieces);
  answer.lst_countItemInfo = std::move(gains->stacks);
  answer.lst_skillBook = std::move(gains->books);
  world.Send(client, answer);
}

void SellSlot(WorldService& world, WorldClient& client, const Request_GachaInventorySlot_Open& request) {
  Hero& hero = client.player->Leader();
  const auto* price = priceTable->GetData(hero.boxSlots + 1);
  if (!price) return world.Refuse(client, request, Refusal::FullyGrown);
  if (!Trade(world, client, request, {.price = {ItemAmount(price->buy_wealth, price->buy_cost)}})) return;
  Receive_GachaInventorySlot_Open answer(SM_INVEN_MMO_BUYSLOT);
  answer.gachaInventorySize = ++hero.boxSlots;
  answer.crystalGreen = hero.purse.Amount(WealthType{price->buy_wealth});
  world.Send(client, answer);
}

// Clients send this when the player has seen the contents. No answer is needed.
void IgnoreOpening(WorldService&, WorldClient&, const Request_Item_Open&) {}

const WorldFeature boxes([](WorldService& world) {
  world.On(CM_INVEN_GACHA_BOX_OPEN, OpenBoxes);
  world.On(CM_INVEN_MMO_BUYSLOT, SellSlot);
  world.On(FIELD_CM_ITEM_OPEN, IgnoreOpening);
});

} // namespace
} // namespace practice
