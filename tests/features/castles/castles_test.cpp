/*
 * Plays castle sieges and castle auctions from both ends: the tests work the windows as a player
 * does, then compare them with the practice server's own record, which is the guild's claim and
 * its gold. Debug commands start a siege or an auction, daysAhead moves the server's calendar, and
 * faults deny, delay or lose packets. The Castles fixture founds a guild with 100,000 gold, and
 * the two fixtures built on it also open their window. Requests are answered some frames later, so
 * a test has to wait before it reads a result.
 */
#include "practice/castles/castles.h"
#include "app/developer/look_check.h"
#include "engine/scene/scene.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "features/castles/siege_times.h"
#include "features/castles/ui_castle_application.h"
#include "features/castles/ui_castle_auction.h"
#include "features/castles/ui_castle_hunting_ground.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/chat_lines.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/world/debug_commands.h"
#include "protocol/guild/castles.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/support_manager.h"
#include "world/maps/world_map_window.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// The regions of the first two castles, in the order of the windows' rows: Choose(0) means ember
// and Choose(1) means mist.
constexpr std::uint32_t ember = 4001, mist = 4002;
constexpr std::string_view confirm = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK";

// The veteran leads a guild, and looks at a window about castles.
class Castles : public TownGame {
 protected:
  // The player must be in town before a guild can be founded for him. A fatal failure in the base
  // only leaves the base's own function, so it is wrapped here to stop this one as well.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
    practice::AddToGuild(server.world, *guild, WealthType::guild_gold, 100'000);
    Wait(1);
  }
  // Gives a reference to the server's record. Tests write to it to play what happened without this
  // client, which doesn't tell the open window anything by itself.
  practice::CastleClaim& Claim() { return practice::ClaimOf(*guild); }
  // Works for both windows, because it looks for rows below the object that holds them. A row that
  // isn't there makes at() throw rather than click on something else.
  void Choose(int castle) {
    const auto rows = SupportManager::instance->Object().GetAllBelow<CastleAuctionItem>();
    rows.at(castle)->OnClick();
    Wait(0.5);
  }
  static std::string Tooltip() { return TextAt("UI_Tooltip"); }
  static void ExpectTooltip(const char* key) { EXPECT_EQ(Tooltip(), Text(key)); }

  std::shared_ptr<practice::Guild> guild;
};

// The same request opens either window, depending on the server's calendar. Here guilds apply for
// a siege; on Mondays it brings up the auction instead.
class Sieges : public Castles {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(Castles::SetUp());
    UI_WorldMap::SendCastleAuction();
    ASSERT_TRUE(InTime([] { return UI_CastleApplication::instance != nullptr; }));
  }
  // Valid only while the window is open: once it has closed, instance is null.
  static UI_CastleApplication& Window() { return *UI_CastleApplication::instance; }
};

TEST_F(Sieges, AGuildAppliesForOneCastleAndEntersItWhenTheTimeIsOver) {
  EXPECT_TRUE(IsShown("Castle/lbl_Name")); // the window opens with a castle chosen
  EXPECT_EQ(TextAt("AuctionTime/lbl_RemainTime"), "12/16 21:30 - 22:30 (Server time)");
  Choose(0);
  ExpectGoodLooks("UI_CastleApplication(Clone)");
  Window().OnClickApplication();
  Frame(3);
  EXPECT_EQ(FindShown("UI_Popup_TowButton_Cost/Frame/ConfirmButton/SpriteIcn")->Get<Sprite>()->Name(),
            "goods_guildgold");
  Choose(1); // behind the open question, which is about the first castle
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  Wait(0.5);
  // The question keeps the castle it was opened for, so the later choice of row 1 doesn't turn the
  // application towards mist.
  EXPECT_EQ(Claim().appliedFor, ember);
  // Applying costs 10,000 of the 100,000. The client's own count has to follow the server's.
  EXPECT_EQ(guild->gold, 90'000);
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::guild_gold), 90'000);
  EXPECT_TRUE(IsShown("Application/btn_Cancel"));
  // While the guild has applied for ember, the row of another castle offers neither to apply nor
  // to withdraw.
  Choose(1);
  EXPECT_FALSE(IsShown("Application/btn_Cancel"));
  EXPECT_FALSE(IsShown("Application/btn_Application"));

  Choose(0);
  Window().OnClickEnter();
  Frame(2);
  ExpectTooltip("IDS_Not_Battle_Time");
  // Once the siege is on, the application can't be withdrawn any more, and the same Enter that
  // gave only a tooltip now asks and then leads into the castle.
  practice::RunDebugCommand(server.world, "castle-siege");
  Wait(0.5);
  Choose(0);
  EXPECT_FALSE(IsShown("Application/btn_Cancel"));
  Window().OnClickEnter();
  Frame(3);
  Tap(confirm);
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  ASSERT_TRUE(InTime([] { return IsShown("CastleOccupation"); }));
}

TEST_F(Sieges, WhoAppliesTooLateIsToldSo) {
  Choose(0);
  Window().OnClickApplication();
  Frame(3);
  // The siege begins while the question is still open, so the confirmation reaches the server too
  // late and must leave no application behind.
  practice::RunDebugCommand(server.world, "castle-siege");
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  Wait(0.5);
  EXPECT_EQ(Claim().appliedFor, 0);
  EXPECT_EQ(Tooltip(), "That can't be done now.");
}

TEST_F(Sieges, WhoClosesTheWindowAfterARefusalIsntShownItAgain) {
  Choose(0);
  Window().OnClickApplication();
  Frame(3);
  // An application made behind the client's back causes the refusal. The information that follows
  // is held up until the window has been closed, and its arrival must not open the window again.
  Claim().appliedFor = mist;
  server.world.Misbehave({practice::Fault::Kind::late, "SM_CASTLE_WAR_APPLICATION_BASIC_INFO", 1});
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  Wait(0.5);
  Window().OnClickBack();
  Wait(2);
  EXPECT_FALSE(UI_CastleApplication::instance);
}

TEST_F(Sieges, OnlyTheLeaderWithdrawsAndTheWindowOpensOnce) {
  const auto first = UI_CastleApplication::instance;
  // Asking again while the window is open refreshes that window. A second one would show up as
  // another instance.
  for (int times = 0; times < 2; ++times) UI_WorldMap::SendCastleAuction();
  Wait(0.5);
  EXPECT_EQ(UI_CastleApplication::instance, first);
  Claim().appliedFor = mist;
  // The claim was changed on the server only, so the window needs a new answer before row 1 can
  // offer to withdraw.
  UI_WorldMap::SendCastleAuction();
  Wait(0.5);
  Choose(1);
  Window().OnClickApplicationCancel();
  Frame(3);
  Tap(confirm);
  Wait(0.5);
  EXPECT_EQ(Claim().appliedFor, 0);
  EXPECT_TRUE(IsShown("Application/btn_Application"));
  Window().OnClick_Open_Popup_OccupationReward();
  Frame(2);
  ExpectGoodLooks("Popup_Reward");
  // The popup repeats the rewards that the window shows, so the two must not drift apart.
  EXPECT_EQ(TextAt("Popup_Reward/Frame/Result/Exp/lbl_Win"), TextAt("RewardInfo/RewardIcon_01/lbl_Value"));
  EXPECT_EQ(TextAt("Popup_Reward/Frame/Result/Gold/lbl_Win"), TextAt("RewardInfo/RewardIcon_02/lbl_Value"));
  Back();
  Window().OnClick_Open_Popup_Rule();
  Frame(2);
  ExpectGoodLooks("Popup_Rule");
  // Back closes the topmost thing first: here the rules, and with the next call the window itself.
  Back();
  Back();
  Frame(2);
  EXPECT_FALSE(UI_CastleApplication::instance);
}

TEST_F(Sieges, EachSeasonAsksPlayersAnew) {
  Claim().appliedFor = ember;
  // The claim stays as it is in both rounds. On the same day it hides the button; a day later it
  // belongs to a siege that is over, and the guild may apply again.
  for (const bool isOver : {false, true}) {
    if (isOver) server.world.daysAhead += std::chrono::days(1);
    Frame();
    UI_WorldMap::SendCastleAuction();
    Wait(0.5);
    Choose(0);
    EXPECT_EQ(IsShown("Application/btn_Application"), isOver);
  }
}

class CastleAuction : public Castles {
 protected:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(Castles::SetUp());
    // The command opens the window by itself for a player who has a guild, so no request is sent
    // here.
    practice::RunDebugCommand(server.world, "castle-auction");
    ASSERT_TRUE(InTime([] { return UI_CastleAuction::instance != nullptr; }));
    Choose(0);
  }
  static UI_CastleAuction& Window() { return *UI_CastleAuction::instance; }
  // Types the bid digit by digit, and waits for the server's answer.
  void Bid(std::string_view gold) {
    Window().OnClickOpenBiddingPopup();
    Wait(0.5);
    // The game may refuse to open the popup and show a tooltip instead. Then there are no keys to
    // tap, and the caller checks the tooltip.
    if (!IsShown("Popup_Tender")) return;
    for (const char digit : gold) Tap(fmt::format("Keys/{}", digit));
    Tap("Popup_Tender/TenderInfo/btn_Tender");
    Wait(0.5);
  }
};

TEST_F(CastleAuction, ABidLeadsIsOutbidIsRaisedAndIsGivenUp) {
  EXPECT_EQ(TextAt("AuctionTime/lbl_RemainTime"),
            Text("IDS_Occup_Time_Count", std::array<std::string, 2>{"26", "0"}));
  ExpectGoodLooks("UI_CastleAuction(Clone)");
  // A refused bid leaves the popup open, so Back has to close it before the next attempt.
  Bid("500");
  ExpectTooltip("IDS_Bid_Goods_Fail");
  ExpectGoodLooks("Popup_Tender");
  Back();
  Bid("40000");
  ExpectTooltip("IDS_Auction_Error_Notic_02"); // the same amount as another guild's bid
  Back();
  Bid("50000");
  EXPECT_EQ(Claim().bid, 50'000);
  EXPECT_FALSE(IsShown("Popup_Tender"));
  Bid("1");
  ExpectTooltip("IDS_Auction_Error_Notic_01");
  // Returns a check instead of a result, so that it can be made at once or repeated by InTime. The
  // text is kept inside the returned lambda, because it is needed after this call has ended.
  const auto isShownAs = [](int rank) {
    return [text = Text("IDS_Occup_Bid_Rank_Count", rank)] { return FindText(text).has_value(); };
  };
  EXPECT_TRUE(isShownAs(1)());
  practice::RunDebugCommand(server.world, "castle-outbid");
  EXPECT_TRUE(InTime(isShownAs(2))) << "the open window follows";
  // A raise is typed as the amount to add: 50,000 and 20,000 make a bid of 70,000, which leaves
  // 30,000 of the guild's 100,000.
  Bid("20000");
  EXPECT_EQ(Claim().bid, 70'000);
  EXPECT_EQ(guild->gold, 30'000);
  // With a bid on ember, the guild can't open the bidding for mist and is told so.
  Choose(1);
  Window().OnClickOpenBiddingPopup();
  Frame(2);
  ExpectTooltip("IDS_Guild_Occup_NotChangeMap");

  Choose(0);
  Tap("TenderInfo/btn_Cancel");
  Frame(3);
  Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  Wait(0.5);
  EXPECT_EQ(Claim().bidsFor, 0);
  // Giving up returns the whole bid, both the first 50,000 and the raise of 20,000.
  EXPECT_EQ(guild->gold, 100'000);
  EXPECT_FALSE(IsShown("TenderInfo/btn_Cancel"));
}

TEST_F(CastleAuction, WhenTheBidsEndTheSiegeIsOnForThoseWhoHaveBid) {
  for (const bool hasBid : {false, true}) {
    // Writing the claim is enough to make the guild a bidder. The command is then run a second
    // time, so that the window shows the other text.
    if (hasBid) Claim().bidsFor = ember;
    EXPECT_TRUE(practice::RunDebugCommand(server.world, "castle-auction-end"));
    Wait(1);
    EXPECT_EQ(TextAt("AuctionTime/lbl_RemainTime"),
              Text(hasBid ? "IDS_Occup_Entry_End" : "IDS_Entry_EndTime_Notic"));
  }
}

TEST_F(CastleAuction, ABidThatWasGivenUpIsGoneThoughItsAnswerIsLost) {
  Bid("50000");
  ASSERT_TRUE(IsShown("TenderInfo/btn_Cancel"));
  // The server does give up the bid and only its answer is lost. The window has to find out
  // without that packet, or it would go on offering to cancel.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_CASTLE_AUCTION_GIVEUP"});
  Tap("TenderInfo/btn_Cancel");
  Frame(3);
  Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  Wait(0.5);
  EXPECT_EQ(Claim().bidsFor, 0);
  EXPECT_FALSE(IsShown("TenderInfo/btn_Cancel"));
}

TEST_F(CastleAuction, AMemberSeesThatTheLeaderHasGivenUp) {
  const auto isListed = [] { return TextAt("Rank/GuildInfo_01/lbl_GuildMasterName") == "Larkspur"; };
  Bid("50000");
  ASSERT_TRUE(isListed());
  // The server forgets the bid first, and then the client is handed the notice that a member would
  // get. In the other order, a window that asks anew could still be told of the old bid.
  Claim() = {};
  Receive_CastleAuctionGiveup end(SM_CASTLE_AUCTION_GIVEUP);
  end.castleID = ember;
  Handle(end);
  EXPECT_TRUE(InTime([&] { return !isListed(); }));
}

TEST_F(CastleAuction, ABidIsNotGivenUpOnceTheAuctionIsOver) {
  Bid("50000");
  practice::RunDebugCommand(server.world, "castle-auction-end");
  Wait(0.5);
  EXPECT_FALSE(IsShown("TenderInfo/btn_Cancel"));
  // The button is hidden by now, so its handler is called directly. Even a confirmed request must
  // change nothing on the server: the bid stands and its 50,000 stay paid.
  Window().OnClickTenderCancel();
  Frame(3);
  Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  Wait(0.5);
  EXPECT_EQ(Claim().bidsFor, ember);
  EXPECT_EQ(guild->gold, 50'000);
}

TEST_F(CastleAuction, ARivalRaisesHisBidWithinHisMeans) {
  // Chooses the row again each time, so that the list read is that of the first castle.
  const auto leads = [this] {
    Choose(0);
    return TextAt("GuildInfo_01/lbl_GuildMasterName") == "Larkspur";
  };
  Bid("50000");
  EXPECT_TRUE(leads());
  Wait(30);
  EXPECT_FALSE(leads());
  // The first bid is topped within 30 seconds. The raise to 70,000 isn't, because the rival can't
  // afford more.
  Bid("20000");
  Wait(30);
  EXPECT_TRUE(leads());
}

TEST_F(CastleAuction, TheHighestBidderHoldsTheCastleAndAllOthersHaveTheirGoldBack) {
  const auto endAuction = [this] {
    // Two days reach beyond the end of the auction, and the wait gives the server time to settle
    // it.
    server.world.daysAhead += std::chrono::days(2);
    Wait(1);
  };
  Bid("50000");
  endAuction();
  EXPECT_EQ(guild->castle, ember);
  // The winner's 50,000 are spent, and its claim is cleared for the next auction.
  EXPECT_EQ(guild->gold, 50'000);
  EXPECT_EQ(Claim().bidsFor, 0);

  practice::RunDebugCommand(server.world, "castle-auction"); // the next auction
  const auto holder = practice::HolderOf(server.world, 1, ember);
  endAuction();
  EXPECT_NE(practice::HolderOf(server.world, 1, ember), holder) << "it has won no siege";
  practice::GiveCastle(server.world, guild, ember);
  practice::RunDebugCommand(server.world, "castle-auction");
  // A castle is kept through the next auction only by a guild that has won a siege. The victory is
  // dated 27 hours ahead, which falls within the two days that endAuction skips.
  Claim().siegeWon = server.world.SecondsSince1970() + 27 * 3600;
  endAuction();
  EXPECT_EQ(guild->castle, ember) << "it has";

  guild->castle = 0;
  practice::RunDebugCommand(server.world, "castle-auction");
  // The guild has 50,000 left and gets 20,000 more. The claim below is written without paying for
  // it, so when the bid loses, its return of 30,000 brings the gold to exactly 100,000.
  practice::AddToGuild(server.world, *guild, WealthType::guild_gold, 20'000);
  Claim() = {.bidsFor = ember, .bid = 30'000}; // a lower bid than those of the other guilds
  const auto guildOfBots = practice::GuildsOf(server.world, 1)[1];
  practice::ClaimOf(*guildOfBots).payer = practice::CastleClaim::Payer::Unsaid; // from an older save file
  const auto itsGold = guildOfBots->gold;
  endAuction();
  // Where it isn't recorded who paid, the guild's gold must stay the same, or it would be given
  // gold that it may never have spent.
  EXPECT_EQ(guildOfBots->gold, itsGold);
  EXPECT_NE(practice::HolderOf(server.world, 1, ember), guild);
  EXPECT_TRUE(practice::HolderOf(server.world, 1, ember));
  EXPECT_EQ(guild->gold, 100'000);
}

TEST_F(CastleAuction, ABidBeyondAllGoldIsSurvived) {
  constexpr auto most = std::numeric_limits<std::int64_t>::max();
  const auto& guilds = practice::GuildsOf(server.world, 1);
  const auto rival = std::ranges::find_if(
      guilds, [](const auto& other) { return practice::ClaimOf(*other).bidsFor == ember; });
  // This is the largest signed 64-bit number, so any sum on top of it would overflow. The player's
  // 50,000 is far below it and must simply be refused.
  practice::ClaimOf(**rival).bid = static_cast<std::uint64_t>(most);
  Bid("50000");
  EXPECT_EQ(Claim().bid, 0);
}

TEST_F(CastleAuction, ABidThatWasMadeElsewhereMeanwhileCanMove) {
  // The window was opened before this bid existed. Opening the popup has to notice it and offer to
  // move it to the chosen castle, and no digits are typed before it is sent.
  Claim() = {.bidsFor = mist, .bid = 40'000};
  Window().OnClickOpenBiddingPopup();
  Wait(0.5);
  EXPECT_EQ(TextAt("ChangeCastle/lbl_Value"), Text("IDS_Castle_4001"));
  Tap("Popup_Tender/TenderInfo/btn_Tender");
  Wait(0.5);
  EXPECT_FALSE(IsShown("Popup_Tender"));
}

TEST_F(CastleAuction, KnowsTheGuildsGoldWhateverBecomesOfTheAnswer) {
  using enum practice::Fault::Kind;
  for (const auto kind : {denied, missing, late}) {
    SCOPED_TRACE(NameOf(kind));
    // Each round may spend 50,000, so as much is added first. The claim is cleared and the window
    // opened anew, so that no round builds on the one before.
    practice::AddToGuild(server.world, *guild, WealthType::guild_gold, 50'000);
    Window().OnClickBack(); // the window still shows the former bid
    Claim() = {};
    practice::RunDebugCommand(server.world, "castle-auction");
    ASSERT_TRUE(InTime([] { return UI_CastleAuction::instance != nullptr; }));
    Choose(0);
    // A denied request never becomes a bid, so the fault is set on the client's packet. In the
    // other two cases the bid is made and only the server's answer suffers.
    server.world.Misbehave({kind, kind == denied ? "CM_CASTLE_AUCTION_BID" : "SM_CASTLE_AUCTION_BID"});
    Bid("50000");
    EXPECT_FALSE(IsShown("Popup_Tender"));
    if (kind == late) Window().OnClickBack();
    // The request must not stay pending for ever, even if its answer is lost, because the gold is
    // compared only after that.
    EXPECT_TRUE(Within(60, [] { return !IsAsked(WorldMap_CM_Protocol::CM_CASTLE_AUCTION_BID); }, 0.1));
    EXPECT_EQ(Claim().bid, kind == denied ? 0 : 50'000);
    // The two amounts differ in signedness, and std::cmp_equal compares their values without
    // converting one to the other's type.
    EXPECT_TRUE(std::cmp_equal(UserInfo::instance().GetGoods(WealthType::guild_gold), guild->gold));
  }
  // The last round closed the window before the late answer came, and that answer must not bring
  // it back.
  EXPECT_FALSE(UI_CastleAuction::instance);
}

TEST_F(Castles, AButtonLeadsToASiegeWhileTheGuildCanGoThere) {
  constexpr std::string_view button = "btn_GuildWarOccupyNotice";
  Client().player->guild.reset(); // so that the command doesn't open the window
  practice::RunDebugCommand(server.world, "castle-siege");
  Client().player->guild = guild;
  Wait(15);
  EXPECT_FALSE(IsShown(button)) << "the guild hasn't applied";
  Claim().appliedFor = ember;
  // The client keeps the siege times it was told while the guild had no claim. It has to drop
  // them, or it wouldn't ask again and the button would stay hidden.
  ForgetSiegeTimes();
  Wait(15);
  EXPECT_FALSE(UI_CastleApplication::instance) << "the game has only asked for the time";
  EXPECT_FALSE(IsShown("btn_dailybook"));
  const auto dot = UI_Shortcut_MMO::instance->Object().Find("Frame/btn_GuildWarOccupyNotice/spt_dirty");
  EXPECT_TRUE(dot->Active());
  Tap(button);
  EXPECT_TRUE(InTime([] { return UI_CastleApplication::instance != nullptr; }));
  CloseUIAll();
  // The shortcuts are set up again as after a change of scene. The button must return, but without
  // the dot that marks an unopened notice.
  UI_Shortcut_MMO::instance->Enable_SceneChange();
  EXPECT_TRUE(InTime([&] { return IsShown(button); }));
  EXPECT_FALSE(dot->Active()) << "the player has opened the notice";
}

TEST_F(Castles, OnMondaysTheyAreAuctioned) {
  // Subtracting weekdays gives 0 to 6 days, so the calendar never goes back: from a Wednesday it
  // moves 5 days on, and on a Monday it stays.
  server.world.daysAhead += std::chrono::Monday - std::chrono::weekday(server.world.Today());
  Wait(1);
  UI_WorldMap::SendCastleAuction();
  EXPECT_TRUE(InTime([] { return UI_CastleAuction::instance != nullptr; }));
}

TEST_F(Castles, EachHasMonstersAndAtTheTimeForSiegesAWarForWhoseGuildWantsIt) {
  Claim().bidsFor = ember;
  practice::SendRegionWarp(server.world, Client(), ember, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  Wait(3);
  EXPECT_FALSE(IsShown("CastleOccupation"));
  // Going back to town makes the next warp a real change of scene, so the castle is entered anew
  // after the siege has begun.
  practice::SendRegionWarp(server.world, Client(), townRegion, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_ComLobby_A"; }));
  Wait(3);
  practice::RunDebugCommand(server.world, "castle-siege");
  for (const auto& [region, scene] :
       {std::pair(4001, "Castle_01"), {4002, "Castle_02"}, {4003, "Castle_03"}}) {
    SCOPED_TRACE(scene);
    // The guild has a claim on the first and third castles but none on 4002. Monsters are expected
    // in all three, the siege's display only where there is a claim.
    Claim().bidsFor = region == 4002 ? 0 : static_cast<std::uint32_t>(region);
    practice::SendRegionWarp(server.world, Client(), region, {100, 96});
    ASSERT_TRUE(InTime([scene] { return ActiveScene() == scene; }));
    Wait(3);
    EXPECT_EQ(IsShown("CastleOccupation"), region != 4002);
    EXPECT_FALSE(practice::Zone(server.world, *Client().place).All<practice::ZoneMonster>().empty());
  }
}

TEST_F(Castles, ASiegeIsWonByWhoseHeroesHuntThere) {
  constexpr std::uint16_t callToArms = 10006;
  practice::GiveCastle(server.world, guild, ember);
  practice::RunDebugCommand(server.world, "castle-siege");
  practice::SendRegionWarp(server.world, Client(), ember, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  Wait(3);
  EXPECT_TRUE(practice::HasBuff(Client().player->Leader(), callToArms));
  practice::Zone castle(server.world, *Client().place);
  practice::EndBuff(castle, Client().player->location.objectId, callToArms); // as if the hero came late
  practice::SendRegionWarp(server.world, Client(), townRegion, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_ComLobby_A"; }));
  Wait(3);
  EXPECT_TRUE(practice::HasBuff(Client().player->Leader(), callToArms)) << "who comes later is called, too";
  practice::SendRegionWarp(server.world, Client(), ember, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  Wait(3);
  // The new holder is the enemy now, so the player has to win the castle back, and the advice on
  // attacking must appear once, not repeatedly.
  practice::GiveCastle(server.world, practice::GuildsOf(server.world, 1).front(),
                       ember); // as if the player's guild had lost the castle
  Wait(5);
  const std::string advice(server.world.realm.InItsTongue(
      "Touch the dove beside your portrait and choose \"Judgement\" to attack the enemy guilds."));
  EXPECT_EQ(std::ranges::count(TakeChatLines(), advice), 1);
  practice::Zone zone(server.world, *Client().place);
  // The blows are dealt in the hero's name, so the kills count for his guild. The damage is set
  // far too high for a monster to outlast it.
  for (const auto& monster : zone.All<practice::ZoneMonster>())
    practice::ApplyDamage(zone, monster->objectId,
                          {.attackerId = zone.HeroOf(Client())->objectId, .damage = 1e9f});
  // Only the server is moved on, second by second and without drawing frames, which takes the
  // siege past the point where the castle changes hands.
  for (int second = 0; second < 125; ++second) server.Update(1);
  EXPECT_EQ(practice::HolderOf(server.world, 1, ember), guild);
  practice::SendRegionWarp(server.world, Client(), mist, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_02"; }));
  Wait(3);
  practice::SendRegionWarp(server.world, Client(), ember, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  Wait(3);
  EXPECT_FALSE(IsShown("CastleOccupation")) << "it is his guild's until the next siege";
}

TEST_F(Castles, WhileOneIsFoughtOverOnlyItsSidesMayEnter) {
  practice::GiveCastle(server.world, guild, ember);
  practice::RunDebugCommand(server.world, "castle-siege");
  practice::SendRegionWarp(server.world, Client(), ember, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
  Wait(3);
  practice::SendRegionWarp(server.world, Client(), townRegion, {100, 96});
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_ComLobby_A"; }));
  Wait(3);
  // Without a guild the player belongs to neither side and is turned away. A day later the siege
  // is over, and the same request lets him in.
  Client().player->guild.reset();
  WorldMapWindow::SendPacket_GoCastle(ember);
  EXPECT_TRUE(InTime([] { return IsShown("UI_TitlePopup_OneButton"); }));
  Tap(confirm);
  server.world.daysAhead += std::chrono::days(1);
  WorldMapWindow::SendPacket_GoCastle(ember);
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Castle_01"; }));
}

TEST_F(Castles, ALeaderIsInvitedToTheAuction) {
  constexpr std::uint32_t invitation = 1006;
  // The invitation arrives as a numbered system message, and the client has to answer that number
  // with a popup.
  server.world.chat.SendSystemMessage(*Client().player, invitation);
  Wait(1);
  EXPECT_TRUE(IsShown("UI_TitlePopup_OneButton/Frame"));
}

TEST_F(Castles, AHuntingGroundPaysOnceADayAndStaysWithTheMap) {
  practice::RunDebugCommand(server.world, "castle-score");
  practice::GiveCastle(server.world, guild, ember);
  const auto ask = [] {
    Request_CastleInfo request;
    request.regionCode = ember;
    SendRequest(request);
  };
  ask(); // opens no window, because the map isn't open
  Wait(0.5);
  EXPECT_FALSE(UI_Castle_HuntingGround::instance);
  for (const char* button : {"btn_WorldMap", "Info/WorldName", "World_1/2"}) {
    Tap(button);
    Wait(0.5);
  }
  // Two requests are sent, yet a single Back closes the window later on, so the second answer must
  // not have stacked another one on top.
  ask();
  ask();
  Wait(0.5);
  ASSERT_TRUE(UI_Castle_HuntingGround::instance);
  ExpectGoodLooks("Panel_Popup_Castle_HuntingGround(Clone)");
  EXPECT_EQ(TextAt("GuildName/lbl_GuildName"), "Larkspur");
  EXPECT_EQ(TextAt("lbl_PointReward/lbl_PointRewardValue"), "100/100");
  Tap("RewardPoint/btn_Reward");
  Wait(0.5);
  ExpectTooltip("IDS_ScoreReward_Send");
  // The button's handler is called directly for a second claim on the same day, which gives only a
  // tooltip.
  UI_Castle_HuntingGround::instance->OnClickReward();
  Frame(2);
  ExpectTooltip("IDS_Castle_Already_Reward");
  for (const int level : {1, 50}) {
    // Changes the level on the client, which words the question: at level 1 it warns of the
    // monsters, at level 50 it doesn't. Back closes each question before the next is read.
    UserInfo::instance().GetCurrentCharacterStatus().Level = level;
    UI_Castle_HuntingGround::instance->OnClickEnter();
    Frame(3);
    const std::string question = TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent");
    EXPECT_EQ(question.find("The monsters there are level") != std::string::npos, level == 1) << question;
    Back();
  }
  Tap("ButtonSet/btn_RankInfo");
  Frame(2);
  ExpectGoodLooks("Popup_RankReward");
  Back();
  EXPECT_FALSE(IsShown("Popup_RankReward"));
  // The ranking popup is already gone, so this closes the hunting ground's window and must leave
  // the map beneath it open.
  Back();
  Frame(2);
  EXPECT_FALSE(UI_Castle_HuntingGround::instance);
  EXPECT_TRUE(IsOpen(Page::WorldMap));
}

} // namespace
