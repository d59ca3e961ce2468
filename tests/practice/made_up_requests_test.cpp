// Requests that the real client never sends. They must have no effect, and do no harm.
#include "kit/wire_game.h"
#include "protocol/account/account.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/content/roulettes.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/field/combat.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/shop/app_store_purchases.h"
#include "protocol/shop/shop_purchases.h"
#include "tables/rows/kinds/single_dungeon_type.h"

using practice::Refusal;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

class MadeUpRequests : public WireGame {};

} // namespace

TEST_F(MadeUpRequests, DrawOnlyFromTheWheelThatTheyPayFor) {
  constexpr std::uint32_t exchange = 0, plain = 90020, ofSteps = 90023;
  // The plain request must refuse wheels that are played in another way, and the request for the
  // other kind must refuse the plain wheel. Otherwise, a player could draw from one wheel at the
  // price of another.
  for (const std::uint32_t wheel : {exchange, ofSteps})
    EXPECT_EQ(RefusalOf(About(CM_EVENT_ROULETTE_PLAY, &Request_Event_Roulette_Play::groupID, wheel)),
              Refusal::NotUsable);
  EXPECT_EQ(RefusalOf(About(CM_EVENT_ROULETTE6_PLAY, &Request_Event_Roulette6_Play::nGroupId, plain)),
            Refusal::NotUsable);
}

TEST_F(MadeUpRequests, BuyNothingThatNobodyHasPaidFor) {
  constexpr std::uint32_t rubies = 7001;
  Request_Shop_Buy purchase(CM_SHOP_BUY);
  purchase.m_nShopVersion = 1;
  purchase.m_nShopID = rubies;
  purchase.m_nPayType = 3;
  EXPECT_EQ(RefusalOf(purchase), Refusal::NotOnSale);
  // One product has no number in its name and the other has one that isn't sold in this way. Both
  // must be refused before an order exists.
  for (const char* product : {"ware-x", "ware-5003"}) {
    Request_Shop_InApp_Reserve order(CM_SHOP_INAPP_RESERVE);
    order.info.wstrProductID = product;
    EXPECT_EQ(RefusalOf(order), Refusal::NotOnSale) << product;
  }
}

TEST_F(MadeUpRequests, ClaimAnAdvertsRewardOnceADay) {
  const auto claim = [] {
    return About(CM_ADVERTISEMENT_REWARD, &RequestAdReward::nAdvertisementRewardID, 1u);
  };
  // The second round shows that the refusal ends with the day. Moving daysAhead changes the
  // server's date without any waiting.
  for (int day = 0; day < 2; ++day) {
    Ask(claim(), SM_ADVERTISEMENT_REWARD);
    EXPECT_EQ(RefusalOf(claim()), Refusal::NotAgainToday);
    server.world.daysAhead += std::chrono::days(1);
  }
}

TEST_F(MadeUpRequests, EnchantWithScrollsAlone) {
  constexpr std::uint32_t scroll = 53001001, potion = 54001001;
  Request_Inven_Equip_Enchant request(CM_INVEN_EQUIP_ENCHANT);
  // The potion stands once in the first place and once behind a real scroll, so a check of the
  // first place alone wouldn't be enough.
  for (const auto& scrolls : {std::array{potion, 0u, 0u, 0u}, {scroll, potion, 0u, 0u}}) {
    // Each attempt gets a piece of its own, so the first can't influence the second.
    request.info = {Hero().bag.AddPiece(11011001).uniqueID, scrolls};
    EXPECT_EQ(RefusalOf(request), Refusal::NotUsable);
  }
}

// Begins a play of one kind and reports the end of another. Token and stage are the real ones, so
// the kind is the only thing that can give the request away.
TEST_F(MadeUpRequests, EndAPlayOnlyAsWhatItBegan) {
  constexpr std::uint32_t stage = 101;
  // The player leaves the lobby first and then checks in again for a dungeon, with the account and
  // token he already has.
  player.world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
  Request_WEBLobby_CheckIn checkIn(CM_ACCOUNT_CHECKIN_WEBLOBBY);
  checkIn.accountID = player.way.accountIdx;
  checkIn.tokenKey = player.way.tokenId;
  checkIn.dungeonType = static_cast<std::uint8_t>(SingleDungeonType::STORY);
  Ask(std::move(checkIn), SM_MAP_DUNGEON_ENTER);
  Request_Game_Start_Grow start(CM_GAME_START_GROW);
  start.info = {static_cast<std::uint32_t>(E_CHARACTER::BOW), stage};
  const auto play = Ask<Receive_Game_Start_Grow>(std::move(start), SM_GAME_START_GROW).sInfo;
  Request_Game_Finish_Endless finish(CM_GAME_FINISH_ENDLESS);
  finish.info = {.nStartTocken = play.nStartTocken, .nStageID = stage};
  EXPECT_EQ(RefusalOf(finish), Refusal::UnknownPlay);
}

TEST_F(MadeUpRequests, StrikeWithNoSkill) {
  WireClient field(server.world.Warp(Client(), 2001, {100, 100}).GetPort());
  player.world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
  Request_AccountCheckIn checkIn = player.CheckInRequest();
  checkIn.protocol = FIELD_CM_ACCOUNT_CHECKIN;
  field.Send(checkIn);
  field.Send(RequestPacket(FIELD_CM_ZONE_ALLINFO_RELOAD));
  // Names no skill at all, as its fields keep their defaults.
  field.Send(Request_SkillStrike(FIELD_CM_SKILLSTRIKE));
  // A strike without a skill gets no answer to wait for. The answer to this harmless request shows
  // that the server has got past the strike and still serves the connection.
  field.Send(RequestServerGmtOffset(CM_SERVER_GMTOFF));
  field.Await(SM_SERVER_GMTOFF);
}

// The same holds for anything else that an item or a player lacks.
TEST_F(MadeUpRequests, EndAloneIfTheTablesLackWhatTheyNeed) {
  // The error is announced beforehand, since the test provokes it on purpose.
  ExpectError("has no row 1");
  const std::uint64_t unknown = Hero().bag.AddPiece(11011001).uniqueID;
  // There is no row 1, so whatever looks up this piece in the tables must fail. The request below
  // has to end with a refusal, while the server keeps running.
  Hero().bag.pieces.at(unknown).itemID = 1;
  Request_Equip_Equip wear(CM_INVEN_EQUIP_EQUIP);
  wear.info = {unknown, 1, 0};
  EXPECT_EQ(RefusalOf(wear), Refusal::NotNow);
  // The piece is removed before the remaining packets are taken, so that nothing stumbles over its
  // missing row again.
  Hero().bag.pieces.erase(unknown);
  player.ReceiveAll();
}

TEST_F(MadeUpRequests, ComeBackToNoWithdrawnAccount) {
  Ask(Request_AccountWithdrawal(CM_ACCOUNT_WITHDRAWAL), SM_ACCOUNT_WITHDRAWAL);
  player.world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
  // A result of 0 would mean that the check-in has succeeded.
  EXPECT_NE(Ask<Receive_AccountCheckIn>(player.CheckInRequest(), LOBBY_SM_ACCOUNT_CHECKIN).result, 0);
}
