// Measures how many messages a second can be read, in the way in which the client reads them.
#include <benchmark/benchmark.h>

#include "net/packet_encoder.h"
#include "protocol/account/session.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/items/inventory.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_SM_Protocol;

// Packet&& only binds to the caller's message, so a derived one reaches Encode whole. Encoding
// happens once before the loop, and just the decoding is timed.
void Read(benchmark::State& state, Packet&& packet) {
  const auto message = Encode(packet).value();
  // A message that GetPackets rejects could look like a very fast one, so it is tried once before
  // the timing starts.
  if (!Packet_Encoder::GetPackets(message)) return state.SkipWithError("the message is dropped, not read");
  for (auto _ : state) benchmark::DoNotOptimize(Packet_Encoder::GetPackets(message));
  // These give the rates per second: one message, and its encoded size in bytes, for each
  // iteration.
  state.SetItemsProcessed(state.iterations());
  state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(message.size()));
}

void ReadKeepAlive(benchmark::State& state) {
  Read(state, Receive_KEEPALIVE(SM_SYS_KEEPALIVE));
}
BENCHMARK(ReadKeepAlive);

void ReadMove(benchmark::State& state) {
  Read(state, Receive_UpdateMove(FIELD_SM_UPDATE_POSITION));
}
BENCHMARK(ReadMove);

void ReadStrike(benchmark::State& state) {
  Receive_NormalStruck strike(FIELD_SM_NORMALSTRUCK);
  // Three hits with default values: the length of the list is set, not its contents.
  strike.lst_Hit.resize(3);
  Read(state, std::move(strike));
}
BENCHMARK(ReadStrike);

void ReadInventoryOf200Items(benchmark::State& state) {
  Receive_Inven_Equip_Info inventory(SM_INVEN_EQUIP_INFO);
  inventory.m_list.resize(200);
  Read(state, std::move(inventory));
}
BENCHMARK(ReadInventoryOf200Items);

// 300 goods and 50 packages, with texts of a usual length.
void ReadShopCatalogue(benchmark::State& state) {
  Receive_Shop_All_Infos shop(SM_SHOP_ALLINFOS);
  for (std::uint32_t id = 1; id <= 300; ++id) {
    auto& goods = shop.listShop.emplace_back();
    // The id makes the texts of the goods differ, as in "Healing potion 1" and "icon/item_1",
    // while the 50 packages below share one description.
    goods.nID = id;
    goods.m_strGoodsName = "Healing potion " + std::to_string(id);
    goods.m_strGoodsStringName = "IDS_Item_" + std::to_string(id);
    goods.m_strGoodsDesc = "Brings back a good part of a hero's health at once.";
    goods.m_strGoodsImage = "icon/item_" + std::to_string(id);
  }
  shop.listPackageGoods.resize(50);
  for (auto& goods : shop.listPackageGoods) goods.m_wstrDesc = "Many things for little money";
  Read(state, std::move(shop));
}
BENCHMARK(ReadShopCatalogue);

} // namespace
