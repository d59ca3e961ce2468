// The rules of all trades: a bargain is made completely or not at all, and what is paid makes room.
#include <gtest/gtest.h>

#include <random>

#include "kit/wire_game.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world/trade.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/items/item_making.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"

using practice::Bag;
using practice::Bargain;
using practice::ItemAmount;
using practice::Refusal;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::int32_t herb = 52001003, potion = 54001001, sword = 11011001;

// The helpers describe everything the hero owns as one map, so that a whole trade can be compared
// before and after.
class Bargains : public WireGame {
 protected:
  using Amounts = std::map<std::int32_t, std::int64_t>; // by currency or table id, without zeros

  Bag& bag() { return Hero().bag; }

  // Stacks count by their amount, pieces and books by one each under their table id. Zeros are
  // removed, so an empty purse or stack equals one that was never there.
  Amounts Held() {
    Amounts held;
    for (const WealthType currency : {WealthType::Gold, WealthType::Crystal})
      held[static_cast<std::int32_t>(currency)] = static_cast<std::int64_t>(Hero().purse.Amount(currency));
    for (const auto& [id, stack] : bag().stacks) held[static_cast<std::int32_t>(id)] = stack.item_qty;
    for (const auto& [id, piece] : bag().pieces) ++held[static_cast<std::int32_t>(piece.itemID)];
    for (const auto& [id, book] : bag().books) ++held[static_cast<std::int32_t>(book.nID)];
    std::erase_if(held, [](const auto& entry) { return entry.second == 0; });
    return held;
  }

  // Adds the difference to the present count, which may be negative: from 3 to 1 it adds -2.
  void SetStack(std::int32_t id, int count) {
    bag().AddToStack(static_cast<std::uint32_t>(id), count - bag().Count(static_cast<std::uint32_t>(id)));
  }
};

} // namespace

TEST_F(Bargains, AreMadeExactlyIfTheyEndWithinAllLimits) {
  // The fixed seed gives the same 500 rounds in each run, so a round named in a failure can be
  // repeated.
  std::mt19937 random(1);
  const auto below = [&random](int limit) { return static_cast<int>(random() % unsigned(limit)); };
  int made = 0, refused = 0;
  for (int round = 0; round < 500; ++round) {
    SetStack(herb, 1 + below(3));
    // The stack is at most two short of full, so one or two more potions may or may not fit.
    SetStack(potion, Bag::largestStack - below(3));
    // There is one free place at most, so nearly each new entry decides whether the bargain fits.
    bag().size = static_cast<std::uint16_t>(bag().Entries() + unsigned(below(2)));
    Hero().purse.Spend(WealthType::Crystal, Hero().purse.Amount(WealthType::Crystal));
    // The purse ends up 0 to 2 below its limit, after it was emptied so that the amount is known.
    Hero().purse.Add(WealthType::Crystal, 999'999'999u - unsigned(below(3)));

    const ItemAmount parts[]{ItemAmount(herb, 1 + unsigned(below(3))),
                             ItemAmount(potion, 1 + unsigned(below(2))),
                             ItemAmount(WealthType::Crystal, 1 + below(2)), ItemAmount(sword)};
    Bargain bargain;
    // Prices are drawn from the first three parts and goods from all four, so the sword is only
    // ever given. A part may be drawn twice.
    for (int i = below(3); i > 0; --i) bargain.price.push_back(parts[below(3)]);
    for (int i = below(3); i > 0; --i) bargain.goods.push_back(parts[below(4)]);
    for (int i = below(3); i > 0; --i)
      bargain.spares.push_back(
          std::next(bag().pieces.begin(), below(static_cast<int>(bag().pieces.size())))->first);

    const Amounts before = Held();
    Amounts after = before;
    // The same piece may have been drawn twice, and it cannot be handed over twice.
    bool isAllowed = std::set(bargain.spares.begin(), bargain.spares.end()).size() == bargain.spares.size();
    // The price is checked before the goods are added, because the goods cannot help to pay for
    // themselves. With 1 herb, a price of 3 and a gift of 2 is refused although it would end at 0.
    for (const ItemAmount& part : bargain.price) after[part.id] -= static_cast<std::int64_t>(part.count);
    for (const auto& [id, amount] : after) isAllowed &= amount >= 0;
    for (const ItemAmount& gift : bargain.goods) after[gift.id] += static_cast<std::int64_t>(gift.count);
    for (const std::uint64_t id : bargain.spares) {
      // The piece is looked up before the trade, while it is still in the bag.
      const CSPACKET_EQUIPITEMINFO& piece = *bag().FindPiece(id);
      isAllowed &= bag().IsSpare(piece);
      --after[static_cast<std::int32_t>(piece.itemID)];
    }
    std::erase_if(after, [](const auto& entry) { return entry.second == 0; });
    std::int64_t entries = 0;
    for (const auto& [id, amount] : after) {
      if (practice::Purse::IsCurrency(id)) continue;
      // A stack takes one place whatever its amount, but each piece takes its own.
      entries += Bag::IsStacked(id) ? 1 : amount;
      isAllowed &= !Bag::IsStacked(id) || amount <= Bag::largestStack;
    }
    // The limits hold for the end result, so a stack that is used up by the price has already made
    // room.
    isAllowed &=
        entries <= bag().size && after[static_cast<std::int32_t>(WealthType::Crystal)] <= 999'999'999;

    EXPECT_EQ(practice::Trade(server.world, Client(), bargain).has_value(), isAllowed) << "round " << round;
    // A refused bargain must leave everything as it was, including the parts that could have been
    // paid.
    EXPECT_EQ(Held(), isAllowed ? after : before) << "round " << round;
    ++(isAllowed ? made : refused);
  }
  // Both outcomes have to be common, or the rounds would prove only one half of the rule.
  EXPECT_GT(made, 50);
  EXPECT_GT(refused, 50);
}

// Each request pays with a stack for something that needs a place. In a full bag, it is refused if anything
// is left of the stack, and accepted if it is the last one.
TEST_F(Bargains, WhoeverPaysWithHisLastStackHasRoomForTheGoods) {
  constexpr std::int32_t stone = 41001001, betterStone = 41002001, box = 55300001;
  // The ticket and its count are read from the table, so the test follows changes of the price.
  const auto value = [](std::int32_t variable) { return practice::variables->GetData(variable)->value; };
  // Gives the hero a lost sword; the list that arrives next holds the id that the restore request
  // needs.
  practice::RunDebugCommand(server.world, "lost-sword");
  const auto lost = player.world.Await<Receive_Inven_Equip_RestoreBox_List>(SM_INVEN_EQUIP_RESTOREBOX_LIST);
  const auto items = practice::materialTable->GetDatas();
  const auto* manual = *std::ranges::find(items, static_cast<int>(ItemKind::SKILL_BOOK_MATERIAL),
                                          [](const auto* row) { return static_cast<int>(row->type); });

  auto combining =
      std::make_unique<Request_Inven_Count_UpgradeItem_Combine>(CM_INVEN_COUNT_UPGRADEITEM_COMBINE);
  combining->info = {stone, 1};
  auto opening = std::make_unique<Request_ItemBox_Open>(CM_ITEMBOX_OPEN);
  opening->itemID = box;
  auto learning = std::make_unique<Request_Item_Use>(LOBBY_CM_ITEM_USE);
  learning->itemID = static_cast<std::uint32_t>(manual->reference_id);
  learning->Count = 1;
  auto restoring = std::make_unique<Request_Inven_Equip_Restore>(CM_INVEN_EQUIP_RESTORE);
  restoring->nItemDBIndex = lost.list.front().itemGuid;
  auto brewing = std::make_unique<Request_MakeItem>(CM_MAKE_ITEM);
  brewing->m_nID = brewing->m_nValue = 1;

  // The requests are kept by pointer to their common base, so that one loop can send all kinds.
  struct {
    std::int32_t price;
    int count;
    std::int32_t goods;
    std::unique_ptr<RequestPacket> request;
    WorldMap_SM_Protocol answer;
  } const trades[]{{stone, 5, betterStone, std::move(combining), SM_INVEN_COUNT_UPGRADEITEM_COMBINE},
                   {box, 1, potion, std::move(opening), SM_ITEMBOX_OPEN},
                   {manual->reference_id, 1, 0, std::move(learning), LOBBY_SM_ITEM_USE},
                   {value(VariableId::lostItemTicket), value(VariableId::lostItemTicketCount), 0,
                    std::move(restoring), SM_INVEN_EQUIP_RESTORE},
                   {herb, 3, potion, std::move(brewing), SM_MAKE_ITEM}};
  for (const auto& [price, count, goods, request, answer] : trades) {
    SCOPED_TRACE(NameOf(answer));
    // The goods must not be in the bag yet, or they would join their stack and need no place. Zero
    // marks goods that are not stacked here.
    if (goods != 0) SetStack(goods, 0);
    // One more than the price, so a rest stays behind and keeps its place. Three herbs are needed
    // for brewing, for example, and the bag holds four.
    SetStack(price, count + 1);
    bag().size = static_cast<std::uint16_t>(bag().Entries());
    const Amounts before = Held();
    const Refusal refusal = RefusalOf(*request);
    EXPECT_TRUE(refusal == Refusal::BagFull || refusal == Refusal::NotGivable) << int(refusal);
    EXPECT_EQ(Held(), before);

    SetStack(price, count);
    player.world.Send(*request);
    player.world.Await(answer);
    EXPECT_EQ(bag().Count(static_cast<std::uint32_t>(price)), 0);
    // The bag is full again: the goods have taken the place of the stack that was paid.
    EXPECT_EQ(bag().Entries(), bag().size);
  }
}

// The second payment arrives while the rewards of the first one are still coming.
TEST_F(Bargains, APassThatIsPaidTwiceBeginsAgainWhenItIsFinished) {
  Request_Shop_InApp_Reserve pass(CM_SHOP_INAPP_RESERVE);
  pass.info.wstrProductID = "ware-100001";
  const auto order = [&] {
    player.world.Send(pass);
    return player.world.Await<Receive_Shop_InApp_Reserve>(SM_SHOP_INAPP_RESERVE).result;
  };
  // Both orders are reserved before either is paid, so the second payment comes while the first
  // pass is running.
  const std::array orders{order(), order()};
  const auto runningPass = [&] {
    const auto shop = Ask<Receive_Shop_All_Infos>(Request_Shop_All_Infos(CM_SHOP_ALLINFOS), SM_SHOP_ALLINFOS);
    return shop.listPurchasePackage.empty() ? 0 : shop.listPurchasePackage.front().nPackageIdx;
  };
  for (const auto& paid : orders) {
    Request_Shop_InApp_Complete claim(CM_SHOP_INAPP_COMPLETE);
    claim.info.wstrOrderID = paid.wstrOrderID;
    EXPECT_TRUE(practice::HandlePayment(server.world, paid.wstrOrderID));
    player.world.Send(claim);
    player.ReceiveAll();
    // The second payment must not restart or replace the running pass, so this is 1 after both
    // claims.
    EXPECT_EQ(runningPass(), 1u);
  }
  server.world.daysAhead += std::chrono::days(6);
  player.ReceiveAll();
  player.ReceiveAll();
  // With the days gone by, the first pass is finished and the one paid in advance takes its turn.
  EXPECT_EQ(runningPass(), 2u);
}
