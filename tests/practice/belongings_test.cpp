// Requests about items, sent by a test client.
#include <gmock/gmock.h>

#include "kit/wire_game.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/shop/shop.h"
#include "practice/single/single_play.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/mail.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skills.h"
#include "protocol/items/account_storage.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/items/inventory.h"
#include "protocol/items/item_making.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/social/chat_notices.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"

using practice::Bag;
using practice::ItemAmount;
using practice::Refusal;
using testing::ElementsAre;
using testing::SizeIs;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// What the tests below rely on: the ticket makes the bag five places larger, the tonic answers
// with a buff, and the herb can't be used through an item-use request, so it serves as a plain
// stack for the mail and storage tests.
constexpr std::uint32_t bagTicket = 58001001, tonic = 54003001, herb = 52001003;

// Fixture for requests about one hero's items. A test usually changes the hero directly through
// Hero() and bag(), sends a request through the client, then compares the answer with the same
// hero on the server. The helpers only shorten the set-up, so each test still has to bring about
// the levels, amounts and sizes that it depends on.
class Belongings : public WireGame {
 protected:
  // This is a reference to the live bag, so writes through it take effect on the server's hero
  // without any request or message.
  Bag& bag() { return Hero().bag; }
  // The purse is read anew at each call; a test that measures a change has to keep the earlier
  // amount before it sends the request.
  std::uint64_t Gold() { return Hero().purse.Amount(WealthType::Gold); }

  // Adds an item that nobody wears, and returns its id.
  std::uint64_t Spare(std::int32_t tableId) { return bag().AddPiece(tableId).uniqueID; }

  static Request_Item_Use Use(std::uint32_t item, std::uint32_t count = 1) {
    Request_Item_Use request(LOBBY_CM_ITEM_USE);
    request.itemID = item;
    request.Count = count;
    return request;
  }
  // The set defaults to 1. Callers pass another number only to check that the set is refused, as
  // with 7 or costumeSet.
  static Request_Equip_Equip Wear(std::uint64_t piece, std::uint8_t set = 1) {
    Request_Equip_Equip request(CM_INVEN_EQUIP_EQUIP);
    request.info = {piece, set, 0};
    return request;
  }
};

} // namespace

// Two kinds of use request are covered here: the ticket goes through LOBBY_CM_ITEM_USE and the
// tonic through CM_INVEN_COUNT_USE. After the answers come the refusals, which must leave the
// number of tickets as it is.
TEST_F(Belongings, AnItemGoesToWhoeverKnowsIt) {
  const int tickets = bag().Count(bagTicket);
  // A fixed size well below the limit makes the result known: 60 places and one ticket give 65.
  bag().size = 60;
  player.world.Send(Use(bagTicket));
  EXPECT_EQ(player.world.Expect<Receive_Inven_Equip_AddSlot_ByUseItem>(SM_INVEN_EQUIP_ADDSLOT_BYUSEITEM)
                .finalInvenSlotQty,
            65);
  // This message carries the difference, -1, while the next one carries what remains of the stack.
  EXPECT_EQ(player.world.Expect<Receive_ItemCountChanged>(LOBBY_SM_ITEM_COUNTCHANGED).value, -1);
  EXPECT_EQ(player.world.Expect<Receive_Item_Use>(LOBBY_SM_ITEM_USE).item_value, tickets - 1u);

  Request_Inven_Count_Use drink(CM_INVEN_COUNT_USE);
  drink.info.item_id = tonic;
  player.world.Send(drink);
  const auto buff = player.world.Expect<Receive_Hero_Buff>(SM_HERO_BUFF).buffInfo;
  EXPECT_EQ(buff.buffID, 7);
  const practice::HeroStats stats(Hero());
  // The buff is a tenth of the lowest and highest damage added together, but at least 20. Damage
  // of 150 to 250 gives 400 / 10 = 40; any sum below 200 gives 20. The tolerance of 1 leaves room
  // for rounding.
  EXPECT_NEAR(buff.value[0], std::max(20.0f, (stats.MinDamage() + stats.MaxDamage()) / 10), 1);
  player.world.Expect(LOBBY_SM_ITEM_COUNTCHANGED);
  EXPECT_EQ(player.world.Expect<Receive_Inven_Count_Use>(SM_INVEN_COUNT_USE).info.item_use_qty, 1);

  EXPECT_EQ(RefusalOf(Use(herb)), Refusal::NotUsable);
  // One ticket is already used, so asking for the old number is asking for one more than the hero
  // holds. A count of zero gets the same refusal.
  EXPECT_EQ(RefusalOf(Use(bagTicket, tickets)), Refusal::NotOwned);
  EXPECT_EQ(RefusalOf(Use(bagTicket, 0)), Refusal::NotOwned);
  // At the class's limit a ticket could add nothing, so it is refused, and the count below shows
  // that it wasn't taken either.
  bag().size = static_cast<std::uint16_t>(Hero().Class().inven_limit);
  EXPECT_EQ(RefusalOf(Use(bagTicket)), Refusal::FullyGrown);
  EXPECT_EQ(bag().Count(bagTicket), tickets - 1);
}

// Rewards are given twice, first with room in the bag and then without, to show which of them
// enter the bag and which become letters.
TEST_F(Belongings, RewardsWithoutRoomComeByMail) {
  // Equipment for another class is changed to the hero's class.
  const auto gains =
      practice::Give(server.world, Client(), {ItemAmount(11021001, 2), ItemAmount(WealthType::Gold, 7)});
  // An assertion, because the next line reads the first piece and would go out of bounds if there
  // were none.
  ASSERT_THAT(gains.pieces, SizeIs(2));
  EXPECT_EQ(gains.pieces[0].itemID, 11011001u);
  EXPECT_EQ(gains.wealth.front().total_value, Gold());

  // With the size equal to the number of entries there is no free place left, whatever the hero
  // started with.
  bag().size = static_cast<std::uint16_t>(bag().Entries());
  const int herbs = bag().Count(herb);
  const auto others = practice::Give(server.world, Client(),
                                     {ItemAmount(11011001), ItemAmount(herb, 5), ItemAmount(herb, 9'999)});
  // Five herbs need no new entry, so even a full bag takes them. The 9'999 go to the mail whole:
  // had a part of them been added, the count would be above herbs + 5. Together with the sword
  // that makes two mailed rewards.
  EXPECT_EQ(bag().Count(herb), herbs + 5);
  EXPECT_THAT(others.mailed, SizeIs(2));
  EXPECT_THAT(
      Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 1), SM_POST_LIST).listPost,
      SizeIs(2));
}

// Refusals come first, then one sword is put on, taken off and tried again at too low a level. The
// steps share that sword, so their order matters.
TEST_F(Belongings, OnlyWhatSuitsTheHeroIsWorn) {
  struct {
    std::int32_t piece;
    std::uint8_t set;
    Refusal refusal;
  } const cases[]{{11021001, 1, Refusal::WrongClass}, // a warhammer
                  {11003004, 1, Refusal::NotUsable}, // this item is sealed
                  {11011001, 7, Refusal::NotUsable},
                  {11011001, costumeSet, Refusal::NotUsable},
                  {33011009, 1, Refusal::NotUsable}};
  // Each case gets a piece of its own in the bag, so that the refusal comes from the piece or the
  // set and not from a missing item. Id 1, tried after the loop, belongs to no piece of the hero.
  for (const auto& [piece, set, refusal] : cases)
    EXPECT_EQ(RefusalOf(Wear(Spare(piece), set)), refusal) << piece;
  EXPECT_EQ(RefusalOf(Wear(1)), Refusal::NotOwned);

  // The sword needs a level that the hero might not have. The last check sets the experience to 0
  // and gets LevelTooLow for the same piece.
  Hero().totalExp = practice::ExpOfLevel(60);
  const std::uint64_t sword = Spare(11018001);
  player.world.Send(Wear(sword));
  // Putting a piece on binds it to the hero, and the answer says so.
  EXPECT_EQ(player.world.Expect<Receive_Equip_Equip>(SM_INVEN_EQUIP_EQUIP).info.makeBelong, 1);
  EXPECT_EQ(player.world.Expect<Receive_Lobby_ChangeShape>(LOBBY_SM_HERO_CHANGESHAPE).equip_items[3],
            11018001u);
  const auto power =
      player.world.Expect<Receive_Hero_BattlePower_Info>(SM_HERO_BATTLEPOWER_INFO).battle_power;

  Request_EquipItem_UnEquip takeOff(CM_EQUIPITEM_UNEQUIP);
  // Set 1 is the one that Wear uses by default, and 3 is the place where the sword appeared in
  // equip_items above.
  takeOff.info = {1, 3};
  player.world.Send(takeOff);
  player.world.Await(SM_EQUIPITEM_UNEQUIP);
  EXPECT_LT(player.world.Await<Receive_Hero_BattlePower_Info>(SM_HERO_BATTLEPOWER_INFO).battle_power, power);
  // The same request again finds nothing on that place, which counts as not owned.
  EXPECT_EQ(RefusalOf(takeOff), Refusal::NotOwned);

  Hero().totalExp = 0;
  EXPECT_EQ(RefusalOf(Wear(sword)), Refusal::LevelTooLow);
}

// Battle power is compared at three moments: before the costume is bought, after it has arrived
// and after it is gone. Each value comes from a message to the client, not from a calculation in
// the test.
TEST_F(Belongings, ACostumeStrengthensFromItsComingToItsGoing) {
  // Every call waits for a further battle power message, so there must be exactly one reason for
  // such a message between two calls.
  const auto told = [this] {
    return player.world.Await<Receive_Hero_BattlePower_Info>(SM_HERO_BATTLEPOWER_INFO).battle_power;
  };
  const practice::Ware& costume = *practice::WaresOf(practice::costumeCategory).back();
  // The hero receives just the price, so the purchase can't fail for lack of means. The battle
  // power is requested after this, so that the base value is taken before the costume.
  practice::Give(server.world, Client(), {costume.price});
  practice::SendBattlePower(server.world, Client());
  const auto power = told();
  Request_Shop_Buy buy(CM_SHOP_BUY);
  buy.m_nShopVersion = 1;
  buy.m_nShopID = costume.id;
  buy.m_nPayType = 1;
  player.world.Send(buy);
  const auto raised = told();
  EXPECT_GT(raised, power);
  // Pieces are ordered by id and the costume came last, so it is the final entry. No request
  // follows: the lower value awaited below has to come from the server noticing the change by
  // itself.
  bag().pieces.erase(std::prev(bag().pieces.end())); // as if it had been sold, mailed or stored
  EXPECT_LT(told(), raised);
}

// Riding raises the power that HeroStats works out, but the record made by RecordOf keeps the
// value on foot. The cast drops the fraction, since the record holds a whole number.
TEST_F(Belongings, AMountStrengthensItsRiderExceptInStages) {
  const auto onFoot = practice::HeroStats(Hero()).BattlePower();
  Hero().isRiding = true;
  EXPECT_GT(practice::HeroStats(Hero()).BattlePower(), onFoot);
  EXPECT_EQ(practice::RecordOf(Hero()).nBattlePower, static_cast<std::int32_t>(onFoot));
}

TEST_F(Belongings, AHornIsOnlySoldToAHeroWithoutItsMount) {
  Request_Shop_Buy horn(CM_SHOP_BUY);
  horn.m_nShopVersion = practice::ShopVersion(server.world);
  horn.m_nShopID = 14004;
  horn.m_nPayType = 1;
  // A fresh hero of the same class replaces the current one, so that neither a horn nor its mount
  // is there from the start. The purse is filled afterwards because the replacement brings its
  // own.
  Hero() = practice::NewHero(Hero().heroClass);
  Hero().purse.Fill();
  player.world.Send(horn);
  player.world.Await(SM_SHOP_BUY);
  // The two refusals have different causes. Here the horn just bought is still in the bag; below,
  // its stack is removed and the mount is set instead, so only the mount can be the reason.
  EXPECT_EQ(RefusalOf(horn), Refusal::SoldOut);
  bag().stacks.erase(52004001);
  Hero().mount = 1001;
  EXPECT_EQ(RefusalOf(horn), Refusal::SoldOut);
}

// The ticket is first bought while the storage can still grow. That purchase shows that the hero
// may buy and pay for it, so the refusal at the end can only be due to the full size.
TEST_F(Belongings, NoTicketIsSoldForAStorageThatCannotGrow) {
  // Buying all the remaining storage places costs crystals, and this amount is meant to be more
  // than enough.
  practice::Give(server.world, Client(), {practice::ItemAmount(WealthType::Crystal, 1'000'000)});
  Request_Shop_Buy ticket(CM_SHOP_BUY);
  ticket.m_nShopVersion = practice::ShopVersion(server.world);
  ticket.m_nShopID = 21007;
  ticket.m_nPayType = 1;
  player.world.Send(ticket);
  player.world.Await(SM_SHOP_BUY);
  // The difference between the class's limit and its starting size is all that can be bought, so a
  // single request takes the storage to its limit.
  const int more = Hero().Class().warehouse_limit - Hero().Class().warehouse_int;
  Ask<Receive_Awarehouse_Slot_Buy>(
      About(CM_AWAREHOUSE_SLOT_BUY, &Request_Awarehouse_Slot_Buy::nSlotQty, static_cast<std::uint16_t>(more)),
      SM_AWAREHOUSE_SLOT_BUY);
  EXPECT_EQ(RefusalOf(ticket), Refusal::FullyGrown);
}

TEST_F(Belongings, ABindingIsReleasedForAFeeThatIsToldFirst) {
  const std::uint64_t sword = bag().WornOn(ItemKind::WEAPON).uniqueID; // at +5
  const std::uint64_t cash = Hero().purse.Amount(WealthType::Cash);
  player.world.Send(About(CM_INVEN_EQUIP_UNBELONG, &Reuqest_Inven_Equip_Unbelong::itemidx, sword));
  // The new amount of cash, 60 lower, is told before the answer about the piece. A client that
  // shows the purse relies on that order.
  EXPECT_EQ(player.world.Expect<Receive_Hero_Wealth_Info>(SM_HERO_WEALTH_INFO).final_value, cash - 60);
  EXPECT_EQ(player.world.Expect<Receive_Inven_Equip_Unbelong>(SM_INVEN_EQUIP_UNBELONG).itemIndex, sword);
  // Once released, the piece has no binding left, so a second request is refused instead of
  // costing another fee.
  EXPECT_EQ(RefusalOf(About(CM_INVEN_EQUIP_UNBELONG, &Reuqest_Inven_Equip_Unbelong::itemidx, sword)),
            Refusal::NotOwned);
}

// A request to take pieces apart is accepted or refused as a whole. The spare piece is listed
// beside each forbidden one and has to survive all those refusals, because it is taken apart
// successfully afterwards.
TEST_F(Belongings, WornAndLockedPiecesAreNeitherSoldNorTakenApart) {
  const std::uint64_t spare = Spare(11015001), locked = Spare(11015001);
  auto lock = About(CM_INVEN_EQUIP_ITEMLOCK, &Request_Inven_Equip_ItemLock::itemIndex, locked);
  lock.itemLock = true;
  EXPECT_EQ(Ask<Receive_Inven_Equip_ItemLock>(std::move(lock), SM_INVEN_EQUIP_ITEMLOCK).itemLock, 1);
  const auto takeApart = [](std::vector<std::uint64_t> pieces) {
    return About(CM_INVEN_EQUIP_DISASSEMBLE, &Request_Inven_Equip_Disassemble::listEquips, pieces);
  };
  // This item is worn in a set that isn't chosen.
  const auto worn =
      std::ranges::find(bag().pieces, 2, [](const auto& piece) { return piece.second.equipSet; });
  // Locked, worn and unknown pieces all give the same refusal. Id 1 stands for the unknown one.
  for (const std::uint64_t piece : {locked, worn->first, std::uint64_t{1}})
    EXPECT_EQ(RefusalOf(takeApart({spare, piece})), Refusal::ItemLocked);

  const int stones = bag().Count(41004001);
  // Naming one piece twice is refused as well, otherwise it could yield its parts twice.
  EXPECT_EQ(RefusalOf(takeApart({spare, spare})), Refusal::ItemLocked);
  const auto parts = Ask<Receive_Inven_Equip_Disassemble>(takeApart({spare}), SM_INVEN_EQUIP_DISASSEMBLE);
  EXPECT_THAT(parts.listEquips, ElementsAre(spare));
  ASSERT_THAT(parts.listCost, SizeIs(1));
  // The stones in the bag must rise by exactly the number told in the answer.
  EXPECT_EQ(bag().Count(41004001), stones + parts.listCost[0].item_qty);

  const std::uint64_t gold = Gold();
  const auto sale = Ask<Receive_Inven_Equip_SellItem>(
      About(CM_INVEN_EQUIP_SELLITEM, &Request_Inven_Equip_SellItem::item_list,
            std::vector<std::uint64_t>{Spare(17002003)}),
      SM_INVEN_EQUIP_SELLITEM);
  EXPECT_EQ(sale.final_gold, gold + 5000);
}

// Things and gold go into the storage, the storage is enlarged, and the sword is taken out again.
// Later checks build on earlier ones: the final list must hold just what the accepted requests put
// there.
TEST_F(Belongings, TheStorageKeepsThingsAndGold) {
  const std::uint64_t sword = Spare(11011001);
  // The request is built at each call, since it is sent twice: once while the sword is in the bag,
  // and once when it has already left.
  const auto keep = [&] {
    return About(CM_AWAREHOUSE_EQUIP_KEEP, &Request_Awarehouse_Equip_Keep::nItemDBIdx, sword);
  };
  const auto list = [&] {
    return Ask<Receive_Awarehouse_Item_Info>(Request_Awarehouse_Item_Info(CM_AWAREHOUSE_ITEM_INFO),
                                             SM_AWAREHOUSE_ITEM_INFO);
  };
  EXPECT_EQ(list().nAwrehouseSize, 40);
  EXPECT_EQ(Ask<Receive_Awarehouse_Equip_Keep>(keep(), SM_AWAREHOUSE_EQUIP_KEEP).nItemDBIdx, sword);
  EXPECT_EQ(RefusalOf(keep()), Refusal::NotOwned);

  Request_Awarehouse_Count_Keep part(CM_AWAREHOUSE_COUNT_KEEP);
  part.nItemId = herb;
  // The hero holds 99 herbs at first. Storing 50 leaves 49, so the identical second request asks
  // for more than is left and is refused, not filled in part.
  part.nItemQty = 50;
  player.world.Send(part);
  player.world.Expect(SM_AWAREHOUSE_COUNT_KEEP);
  EXPECT_EQ(player.world.Expect<Receive_Awarehouse_CountItem_Qty_Changed>(SM_AWAREHOUSE_COUNTITEM_QTY_CHANGED)
                .nItemQty,
            50);
  EXPECT_EQ(player.world.Expect<Receive_ItemCountChanged>(LOBBY_SM_ITEM_COUNTCHANGED).itemCount, 49u);
  EXPECT_EQ(RefusalOf(part), Refusal::NotOwned);

  const std::uint64_t gold = Gold();
  player.world.Send(About(CM_AWAREHOUSE_GOLD_KEEP, &Request_Awarehouse_Gold_Keep::nKeepGld, 1000));
  EXPECT_EQ(player.world.Expect<Receive_Hero_Wealth_Info>(SM_HERO_WEALTH_INFO).final_value, gold - 1000);
  EXPECT_EQ(player.world.Expect<Receive_Awarehouse_Gold_Keep>(SM_AWAREHOUSE_GOLD_KEEP).nAwarehouseFinalGold,
            1000u);
  // The storage holds 1000 gold, so asking for 1001 is the smallest amount that must fail.
  EXPECT_EQ(RefusalOf(About(CM_AWAREHOUSE_GOLD_TAKE, &Request_Awarehouse_Gold_Take::nTakeGold, 1001)),
            Refusal::NotAffordable);

  const std::uint64_t crystals = Hero().purse.Amount(WealthType::Crystal);
  // The storage starts with 40 places, and 12 more make 52. The answer gives the new total and not
  // the number bought.
  EXPECT_EQ(
      Ask<Receive_Awarehouse_Slot_Buy>(
          About(CM_AWAREHOUSE_SLOT_BUY, &Request_Awarehouse_Slot_Buy::nSlotQty, 12), SM_AWAREHOUSE_SLOT_BUY)
          .nFinalBuySlotQty,
      52);
  EXPECT_EQ(Hero().purse.Amount(WealthType::Crystal), crystals - 140); // two slots cost twice as much as one
  EXPECT_EQ(RefusalOf(About(CM_AWAREHOUSE_SLOT_BUY, &Request_Awarehouse_Slot_Buy::nSlotQty, 1000)),
            Refusal::FullyGrown);

  const auto stored = list();
  // One entry each for the sword and the herbs: the refused repeats added nothing. Fifty herbs are
  // one entry because the list counts stacks.
  ASSERT_THAT(stored.listEquipItems, SizeIs(1));
  EXPECT_THAT(stored.listCountItems, SizeIs(1));
  Ask<Receive_Awarehouse_Equip_Take>(
      About(CM_AWAREHOUSE_EQUIP_TAKE, &Request_Awarehouse_Equip_Take::nItemDBIdx, sword),
      SM_AWAREHOUSE_EQUIP_TAKE);
  // The sword comes back under the id it had before it was stored.
  EXPECT_TRUE(bag().pieces.contains(sword));
}

// One piece goes through the wallet's requests in order: too plain to be made a token, then good
// enough, then unlocked and locked, and finally worn. The same piece is changed in place between
// the steps.
TEST_F(Belongings, AWalletTurnsTheAskedPieceIntoATokenForAFee) {
  const std::uint64_t before = Hero().purse.Amount(WealthType::Cash);
  // The search runs from the end and takes the last piece that may become a token and isn't worn.
  // The hero must have one, since the result is used at once. The iterator is kept, so later
  // changes reach the piece in the bag.
  const auto last = std::ranges::find_if(bag().pieces | std::views::reverse, [](const auto& entry) {
    return practice::equipmentTable->GetData(entry.second.itemID)->useNft != 0 && entry.second.equipSet == 0;
  });
  const std::uint64_t piece = last->first;
  last->second.level = last->second.enchant_level = 1;
  // The requests have different types but share the field for the piece, so this takes any of them
  // by value and returns the filled copy.
  const auto ask = [piece](auto request) {
    request.nItemDBIdx = piece;
    return request;
  };
  // Unlocking is refused as long as the piece hasn't been made a token.
  EXPECT_EQ(RefusalOf(ask(RequestNftInfo(CM_NFT_UNLOCK_INFO))), Refusal::NotOwned);
  EXPECT_EQ(RefusalOf(ask(RequestNftMintInfo(CM_NFT_MINT_INFO))), Refusal::NotUsable) << "it is too plain";
  last->second.level = last->second.enchant_level = 10;
  EXPECT_EQ(
      Ask<ReceiveNftMintAndBurnInfo>(ask(RequestNftMintInfo(CM_NFT_MINT_INFO)), SM_NFT_MINT_INFO).nItemDBIdx,
      piece);
  // A piece for which this has been granted once can't be asked for again.
  EXPECT_EQ(RefusalOf(ask(RequestNftMintInfo(CM_NFT_MINT_INFO))), Refusal::NotUsable);
  for (const auto& [request, answer] :
       {std::pair(CM_NFT_UNLOCK_INFO, SM_NFT_UNLOCK_INFO), {CM_NFT_LOCK_INFO, SM_NFT_LOCK_INFO}})
    EXPECT_EQ(Ask<ReceiveNftLockAndUnlockInfo>(ask(RequestNftInfo(request)), answer).nItemDBIdx, piece);
  // The fees of the three granted requests, making, unlocking and locking, add up to 70. The
  // refused ones in between cost nothing, or the sum would be higher.
  EXPECT_EQ(before - Hero().purse.Amount(WealthType::Cash), 70);
  last->second.equipSet = 1;
  EXPECT_EQ(RefusalOf(ask(RequestNftInfo(CM_NFT_UNLOCK_INFO))), Refusal::ItemWorn);
}

TEST_F(Belongings, APieceBecomesATokenAndComesBackIntoPlay) {
  // The unlock command comes first on purpose, before this test has made a token, and it must
  // still report success.
  for (const auto command : {"token-unlocked", "token-made"})
    ASSERT_TRUE(practice::RunDebugCommand(server.world, command));
  // The id in this message is the reference for the rest: unlocking and locking must both name
  // this piece.
  const auto made = player.world.Await<ReceiveNftMintAndBurnInfo>(SM_NFT_MINT_INFO);
  for (const auto& [command, id] :
       {std::pair("token-unlocked", SM_NFT_UNLOCK_INFO), {"token-locked", SM_NFT_LOCK_INFO}}) {
    practice::RunDebugCommand(server.world, command);
    EXPECT_EQ(player.world.Await<ReceiveNftLockAndUnlockInfo>(id).nItemDBIdx, made.nItemDBIdx);
  }
}

TEST_F(Belongings, AnUnlockedTokenIsAnOrdinaryPieceOutsideOfKw) {
  for (const auto command : {"token-made", "token-unlocked"})
    practice::RunDebugCommand(server.world, command);
  const std::uint64_t token = player.world.Await<ReceiveNftLockAndUnlockInfo>(SM_NFT_UNLOCK_INFO).nItemDBIdx;
  // The first KW pass shows the token kept apart, the GLOBAL pass shows it as a normal piece and
  // puts it on, and the second KW pass shows that wearing it elsewhere is undone.
  for (const auto edition : {e_Server_Mode::KW, e_Server_Mode::GLOBAL, e_Server_Mode::KW}) {
    const bool isKw = edition == e_Server_Mode::KW;
    server.world.edition = edition;
    // This local name hides the fixture's bag(), hence the this-> in the rest of the loop.
    const auto bag =
        Ask<Receive_Inven_Equip_Info>(Request_HERO_INVENINFO(LOBBY_CM_HERO_INVENINFO), SM_INVEN_EQUIP_INFO);
    EXPECT_EQ(std::ranges::count(bag.m_list, token, &CSPACKET_EQUIPITEMINFO::uniqueID), isKw ? 0 : 1);
    if (!isKw) {
      this->bag().pieces.at(token).equipSet = 1; // he puts it on
      continue;
    }
    // In KW the token is missing from the normal list but is told in a message of its own, so the
    // client still learns of it.
    EXPECT_TRUE(player.world.Await<ReceiveInvenEquipNftUnlockInfo>(SM_INVEN_EQUIP_NFT_UNLOCK_INFO)
                    .mapTokens.contains(token));
    // Asking for the inventory is what takes the token off; in the last pass the hero came here
    // wearing it in set 1.
    EXPECT_EQ(this->bag().pieces.at(token).equipSet, 0);
    EXPECT_EQ(RefusalOf(Wear(token)), Refusal::NotUsable);
  }
  this->bag().pieces.erase(token); // as if he had given it away in another edition
  // The server drops its note of a token that is no longer in the bag when the inventory is asked
  // for. Waiting for this answer makes sure that it has done so before the check.
  Ask<ReceiveNftTokensInfo>(Request_HERO_INVENINFO(LOBBY_CM_HERO_INVENINFO), SM_NFT_TOKENS_INFO);
  EXPECT_FALSE(practice::IsUnlockedToken(Hero(), token)) << "another hero may make it a token again";
}

TEST_F(Belongings, ATokenIsNeverSoldStoredNorEnchantedInKw) {
  practice::RunDebugCommand(server.world, "token-made");
  const std::uint64_t token = player.world.Await<ReceiveNftMintAndBurnInfo>(SM_NFT_MINT_INFO).nItemDBIdx;
  const auto sale = [token] {
    return About(CM_INVEN_EQUIP_SELLITEM, &Request_Inven_Equip_SellItem::item_list, std::vector{token});
  };
  // KW has to come first, since the sale that succeeds in GLOBAL removes the piece and leaves
  // nothing to refuse.
  for (const auto edition : {e_Server_Mode::KW, e_Server_Mode::GLOBAL}) {
    server.world.edition = edition;
    player.world.Send(
        Request_HERO_INVENINFO(LOBBY_CM_HERO_INVENINFO)); // the client sends this after each sign-in
    if (edition == e_Server_Mode::KW) {
      EXPECT_EQ(RefusalOf(sale()), Refusal::ItemLocked);
      EXPECT_EQ(RefusalOf(About(CM_AWAREHOUSE_EQUIP_KEEP, &Request_Awarehouse_Equip_Keep::nItemDBIdx, token)),
                Refusal::NotUsable);
      Request_Inven_Equip_Enchant enchanting(CM_INVEN_EQUIP_ENCHANT);
      enchanting.info = {token, {53001001}};
      EXPECT_EQ(RefusalOf(std::move(enchanting)), Refusal::NotUsable);
    } else {
      Ask<Receive_Inven_Equip_SellItem>(sale(), SM_INVEN_EQUIP_SELLITEM);
    }
  }
  EXPECT_FALSE(bag().pieces.contains(token));
}

// Two more players join the chat, while the fixture's own hero plays without it. Sharing an item
// needs both a piece of one's own and a place in the chat.
TEST_F(Belongings, TheWorldSpeaksThroughTheChat) {
  WirePlayer aru(server, "first"), bori(server, "second");
  for (const auto& [talker, name] : {std::pair(&aru, "Aru"), {&bori, "Bori"}}) {
    talker->JoinChat(name);
    talker->Arrive();
  }
  const std::uint64_t piece = bag().pieces.begin()->first;
  EXPECT_EQ(RefusalOf(About(CM_INVEN_SHARE_ITEMINFO, &Request_Inven_Share_ItemInfo::nItemDBIndex, 1)),
            Refusal::NotOwned);
  // This request is valid, but its sender isn't in the chat. Bori's first shared item must
  // therefore be Aru's, sent after it.
  player.world.Send(About(CM_INVEN_SHARE_ITEMINFO, &Request_Inven_Share_ItemInfo::nItemDBIndex, piece));
  const auto& own = server.realm.FindPlayer(1, "Aru")->Leader().bag.pieces.begin()->second;
  aru.world.Send(About(CM_INVEN_SHARE_ITEMINFO, &Request_Inven_Share_ItemInfo::nItemDBIndex, own.uniqueID));
  const auto shown =
      bori.chat.Expect<Receive_ChatSystemShareItemInfo>(Chat_SM_Protocol::SM_CHAT_SYSTEM_SHARE_ITEMINFO);
  EXPECT_EQ(shown.nickname, "Aru"); // the veteran isn't in the chat
  EXPECT_EQ(shown.sItem.itemID, own.itemID);
  practice::RunDebugCommand(server.world, "notice");
  bori.chat.Expect<Receive_ChatSystem_GM_Notify>(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
}

// The steps go from an empty mailbox to one letter claimed, then to all letters claimed with a
// full bag. An id of 0 claims everything that can be claimed.
TEST_F(Belongings, MailPaysWhoeverClaimsIt) {
  const auto page = [&](std::uint32_t start) {
    auto request = About(CM_POST_LIST, &Request_Post_List::nStart, start);
    request.nPostType = 1;
    return Ask<Receive_Post_List>(std::move(request), SM_POST_LIST);
  };
  const auto claim = [](std::uint64_t id) {
    auto request = About(CM_POST_RECEIVE, &Request_Post_Receive::post_id, id);
    request.post_box_type = 1;
    return request;
  };
  // With no letters at all, claiming everything is an error and not an empty success.
  EXPECT_EQ(RefusalOf(claim(0)), Refusal::NoSuchPost);
  practice::RunDebugCommand(server.world, "much-mail");
  EXPECT_TRUE(player.world.Await<Receive_HeroNewPostExists>(SM_HERO_NEW_POST_EXISTS).bPostExists);
  const auto first = page(0);
  EXPECT_EQ(first.lstNewPost.front().nPostQty, 60u);
  // The next page starts where the first one ended. Since the last index of the first page is
  // greater than the first of the second, the list runs downwards and the pages don't overlap.
  EXPECT_GT(first.listPost.back().nPostIdx, page(first.nCount).listPost.front().nPostIdx);

  const auto sword = first.listPost.front();
  const auto one = Ask<Receive_Post_Receive>(claim(sword.nPostIdx), SM_POST_RECEIVE);
  EXPECT_THAT(one.lstPostIdx, ElementsAre(sword.nPostIdx));
  EXPECT_EQ(one.lst_equip_info.front().itemID, sword.nItemID);
  EXPECT_EQ(RefusalOf(claim(sword.nPostIdx)), Refusal::NoSuchPost);

  // Swords for which there is no room stay in the mail.
  practice::RunDebugCommand(server.world, "full-bag");
  const std::uint64_t gold = Gold();
  // One of the 60 letters is already claimed. Of the other 59, 40 are paid and 19 stay behind.
  // That is why the next claim answers BagFull and not NoSuchPost: letters remain, but none of
  // them fits.
  EXPECT_THAT(Ask<Receive_Post_Receive>(claim(0), SM_POST_RECEIVE).lstPostIdx, SizeIs(40));
  EXPECT_EQ(Gold(), gold + 20'000);
  EXPECT_EQ(RefusalOf(claim(0)), Refusal::BagFull);
}

TEST_F(Belongings, EachFifthLevelBringsAGiftOnce) {
  const auto list = About(CM_POST_LIST, &Request_Post_List::nPostType, 1);
  Hero().totalExp = practice::ExpOfLevel(14);
  // Setting the experience directly to level 14 passes level 10 without its gift. Reaching 15
  // therefore brings two, for 10 and 15; 16 brings nothing new, and 20 adds the third.
  for (const auto& [level, gifts] : {std::pair(15, 2u), {16, 2u}, {20, 3u}}) {
    // ExpOfLevel gives a total, so only the difference to what the hero has is handed out.
    practice::GiveExp(server.world, Client(), practice::ExpOfLevel(level) - Hero().totalExp);
    EXPECT_THAT(Ask<Receive_Post_List>(Request_Post_List(list), SM_POST_LIST).listPost, SizeIs(gifts))
        << level;
  }
}

// The test follows a note from sending to reading, with a second client as the receiver, and ends
// with two names to which no note can go.
TEST_F(Belongings, ANoteGoesToAnotherPlayerWithItsCrystals) {
  WirePlayer friendly(server, "friendly");
  friendly.EnterTown("Bori");
  Request_Post_Send_Msg note(CM_POST_SEND_MSG);
  note.send_msg = {"Bori", "Thirty letters are more than what the list has room for, so it shows a start.",
                   30};
  player.world.Send(note);
  player.world.Await(SM_POST_SEND_MSG);
  friendly.world.Await(SM_HERO_NEW_POST_EXISTS);
  auto list = About(CM_POST_LIST, &Request_Post_List::nPostType, 3);
  friendly.world.Send(list);
  const auto shown = friendly.world.Expect<Receive_Post_List>(SM_POST_LIST);
  ASSERT_THAT(shown.listPost, SizeIs(1));
  // The list carries only the first 50 characters; the whole text comes with the answer to reading
  // the note.
  EXPECT_EQ(shown.listPost[0].wstrMessage, note.send_msg.wstrFullMessage.substr(0, 50));

  auto read = About(CM_POST_READ, &Request_Post_Read::nPostIdx, shown.listPost[0].nPostIdx);
  friendly.world.Send(read);
  // Reading pays the 30 crystals, so the receiver had 100 before. The amount is told ahead of the
  // text.
  EXPECT_EQ(friendly.world.Expect<Receive_Hero_Wealth_Info>(SM_HERO_WEALTH_INFO).final_value, 130u);
  EXPECT_EQ(friendly.world.Expect<Receive_Post_Read>(SM_POST_READ).sInfo.wstrFullMessage,
            note.send_msg.wstrFullMessage);
  friendly.world.Send(read);
  friendly.world.Expect(SM_POST_READ); // the reward is paid only once

  note.send_msg.wstrNickName = "Veteran";
  EXPECT_EQ(RefusalOf(note), Refusal::Oneself);
  note.send_msg.wstrNickName = "Nobody";
  EXPECT_EQ(RefusalOf(note), Refusal::NoSuchPlayer);
}

// Two notes differ only in whether they carry crystals. After 40 days the plain one is gone and
// the other remains; once its crystals are taken, it goes after the same time too.
TEST_F(Belongings, ANoteWaitsUntilItsCrystalsAreTaken) {
  const practice::Player friendly(1);
  practice::PostNote(server.world, friendly, *Client().player, "Hail!");
  practice::PostNote(server.world, friendly, *Client().player, "For you.", 30);
  // Moving the world's date ahead replaces waiting. The steps add up, so the second one reaches
  // day 80.
  server.world.daysAhead += std::chrono::days(40);
  const auto notes = [this] {
    return Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 3), SM_POST_LIST)
        .listPost;
  };
  const auto left = notes();
  ASSERT_THAT(left, SizeIs(1));
  const auto crystals = Hero().purse.Amount(WealthType::Crystal);
  Ask(About(CM_POST_READ, &Request_Post_Read::nPostIdx, left[0].nPostIdx), SM_POST_READ);
  // The gain of 30 also proves that the note left over is the one with crystals.
  EXPECT_EQ(Hero().purse.Amount(WealthType::Crystal), crystals + 30);
  server.world.daysAhead += std::chrono::days(40);
  EXPECT_THAT(notes(), testing::IsEmpty());
}

TEST_F(Belongings, ALevelPutsANewSkillOnItsFreeButton) {
  // The button is emptied and its former skill remembered, so the check can ask for that very
  // skill to return when the level rises.
  const std::uint32_t skill = std::exchange(Hero().skills.sets.front()[1], 0);
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "level"));
  EXPECT_EQ(player.world.Await<Receive_Skills_Info>(SM_SKILLS_INFO).select_skill[1], skill);
}

TEST_F(Belongings, StatPointsArePlacedAndTakenBack) {
  const auto place = [](std::uint16_t count) {
    return About(CM_HERO_STAT_SET, &Request_Hero_Stat_Set::alloc_stat_point,
                 CSPACKET_HEROINFO_STAT{count, 0, 0, 0});
  };
  const auto set = Ask<Receive_Hero_Stat_Set>(place(5), SM_HERO_STAT_SET);
  EXPECT_EQ(set.alloc_stat_point.strength, 5);
  EXPECT_EQ(set.remain_point, set.all_point - 5);
  // The number still fits the 16-bit field but is far more than the points a hero has, so it is
  // refused as too expensive.
  EXPECT_EQ(RefusalOf(place(60'000)), Refusal::NotAffordable);
  EXPECT_EQ(
      Ask<Receive_Hero_Stat_Reset>(Request_Hero_Stat_Reset(CM_HERO_STAT_RESET), SM_HERO_STAT_RESET).all_point,
      set.all_point);
  // After the first reset no point is placed any more, so there is nothing to take back.
  EXPECT_EQ(RefusalOf(Request_Hero_Stat_Reset(CM_HERO_STAT_RESET)), Refusal::NotOwned);
}

TEST_F(Belongings, ALetterMayBringTheLevelForWhichOthersCome) {
  constexpr std::uint8_t gift = 11;
  Hero().totalExp = 0;
  // Experience and herbs become two separate letters, and the experience is enough to go from
  // nothing to level 20.
  practice::MailItems(server.world, *Client().player, gift,
                      {ItemAmount(WealthType::EXP, practice::ExpOfLevel(20)), ItemAmount(herb, 3)});
  const auto claim = [this] {
    return Ask<Receive_Post_Receive>(About(CM_POST_RECEIVE, &Request_Post_Receive::post_box_type, 1),
                                     SM_POST_RECEIVE);
  };
  EXPECT_THAT(claim().lstPostIdx, SizeIs(2));
  EXPECT_EQ(Hero().Level(), 20);
  // The gifts for the new levels arrive while the first claim is being paid. They aren't part of
  // its answer and wait for a second claim.
  EXPECT_THAT(claim().lstPostIdx, SizeIs(3)) << "for the levels 10, 15 and 20";
}

// If the player uses a fortune scroll, a try for +6 can only fail as a great failure.
TEST_F(Belongings, AProtectionScrollIsTakenOnlyWhereItCanHelp) {
  constexpr std::uint32_t protection = 53001002;
  // From +5 the try is for +6, where the protection must stay in the bag; from +6 exactly one is
  // used up.
  for (const auto& [level, taken] : {std::pair(5, 0), std::pair(6, 1)}) {
    Request_Inven_Equip_Enchant request(CM_INVEN_EQUIP_ENCHANT);
    request.info = {Spare(11015001), {53001001, protection, 53001003, 53001004}};
    bag().pieces.at(request.info.item_DB_index).enchant_level = static_cast<std::uint8_t>(level);
    const auto held = bag().Count(protection);
    Ask<Receive_Inven_Equip_Enchant>(std::move(request), SM_INVEN_EQUIP_ENCHANT);
    EXPECT_EQ(held - bag().Count(protection), taken) << level;
  }
}

// Windows show the chances of the tables.
TEST_F(Belongings, EachGambleSucceedsAsOftenAsItsWindowSays) {
  constexpr int tries = 250;
  constexpr std::int32_t sword = 11015001;
  // Called before each try, so that hundreds of tries never run out of gold or materials and a
  // refusal can't be mistaken for a failure.
  const auto fillBag = [this] {
    Hero().purse.Fill();
    for (const std::uint32_t item : {52001003u, 52001004u, 52003001u, 53001001u, 53001006u, 53002001u})
      bag().AddToStack(item, 1000);
  };
  const auto enchant = [&](std::uint32_t fortuneScroll) {
    fillBag();
    Request_Inven_Equip_Enchant request(CM_INVEN_EQUIP_ENCHANT);
    request.info = {Spare(sword), {53001001, 0, fortuneScroll, 0}};
    bag().pieces.at(request.info.item_DB_index).enchant_level = 5;
    const auto answer = Ask<Receive_Inven_Equip_Enchant>(std::move(request), SM_INVEN_EQUIP_ENCHANT).info;
    // The sword is removed after each try. Otherwise the swords would pile up and fill the bag
    // long before the last one.
    bag().pieces.erase(answer.item_DB_index);
    return answer.new_enchant_level > 5;
  };
  const auto transcend = [&] {
    fillBag();
    Request_Inven_Item_Transcend request(CM_INVEN_ITEM_TRANSCEND);
    request.nItemDBIndex = Spare(sword);
    request.nMaterialItemDBIndex = Spare(sword);
    request.nUseRateItem = 1;
    const bool succeeds =
        Ask<Receive_Inven_Item_Transcend>(std::move(request), SM_INVEN_ITEM_TRANSCEND).nResult != 0;
    bag().pieces.erase(request.nItemDBIndex);
    return succeeds;
  };
  const auto make = [&] {
    fillBag();
    Request_MakeItem request(CM_MAKE_ITEM);
    request.m_nID = 2;
    request.m_nValue = 1;
    request.m_nUserSuccessItem = 1;
    return Ask<Receive_MakeItem>(std::move(request), SM_MAKE_ITEM).listResult.front() != 0;
  };
  const std::tuple<std::string_view, double, std::function<bool()>> gambles[] = {
      {"enchanting", 0.94, [&] { return enchant(0); }},
      {"enchanting with a scroll", 1, [&] { return enchant(53001006); }},
      {"transcending", 0.55, transcend},
      {"crafting", 0.85, make}};
  for (const auto& [name, chance, attempt] : gambles) {
    int successes = 0;
    for (int count = 0; count < tries; ++count) successes += attempt();
    // This is the standard deviation of the share of successes, and three of them are allowed. For
    // 0.94 it is about 0.015, so the share may lie between roughly 0.895 and 0.985, which means
    // 224 to 246 successes. More tries would narrow the range.
    const double spread = std::sqrt(chance * (1 - chance) / tries);
    EXPECT_NEAR(static_cast<double>(successes) / tries, chance, 3 * spread) << name;
  }
}
