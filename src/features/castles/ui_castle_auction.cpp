/*
 * Runs the window in which guilds bid for a castle, from the first bid to giving up. The basic
 * info sets the phases and the guild's own bid, and messages about a castle update its three
 * stored bidders and select it. A click on the bid button first requests the castle again, and
 * only that answer opens the popup, so its limits come from fresh data. The amount entered is
 * checked once more before it is sent. The guild's castle, rank and money belong together: they
 * describe its one bid, and castle 0 means that there is none.
 */
#include "features/castles/ui_castle_auction.h"

#include "engine/widgets/label.h"
#include "features/castles/ui_castle_application.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/castles.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CastleAuction);

namespace {

const PageOf<UI_CastleAuction> auctionPage(Page::CastleAuction, {.path = "Prefabs/InGame/UI_CastleAuction",
                                                                 .disablesChat = true,
                                                                 .hidesJoystick = true});

// Request before a bid, which gets the present limits.
struct Request_BeforeBid : Request_CastleAuctionInfo {};

} // namespace

void UI_CastleAuction::Describe(Kind<UI_CastleAuction>& kind) {
  using Self = UI_CastleAuction;
  kind.Extends<CastleWindow>();
  kind.Widget("Left/AuctionTime/lbl_EndText", &Self::timeTitle);
  kind.Widget("Left/AuctionTime/lbl_RemainTime", &Self::remainTime);
  kind.Widget("Right/TenderInfo/GuildInfo", &Self::ownGuild);
  kind.Widget("Right/TenderInfo/btn_Cancel", &Self::giveUpButton);
  kind.Widget("Popup_Tender", &Self::tender);
  kind.Member("bidders", &Self::bidders);
  kind.Operation("OnClickOpenBiddingPopup", &Self::OnClickOpenBiddingPopup);
  kind.Operation("OnClickTenderCancel", &Self::OnClickTenderCancel);
}

void UI_CastleAuction::Open(const Receive_CastleAuctionBasicInfo& info) {
  if (IsReadAgain() && !IsOpen(Page::CastleApplication) && !IsOpen(Page::CastleAuction)) return;
  // Bids and applications have separate windows, so the other one closes before this one shows.
  if (UI_CastleApplication::instance) UI_CastleApplication::instance->OnClickBack();
  const auto window = IsOpen(Page::CastleAuction) ? instance : auctionPage.Make();
  if (window) window->Show(info);
}

void UI_CastleAuction::Show(const Receive_CastleAuctionBasicInfo& info) {
  const auto bidSeconds = static_cast<double>(info.auctionFinishTime);
  myGuildTenderCastleID = static_cast<std::int32_t>(info.guildCastleID);
  myGuildRank = static_cast<std::int32_t>(info.guildRank);
  myGuildTenderMoney = info.guildBidGold;
  KeepGuildGold(info.guildGold);
  bidEnd = ServerTimeIn(bidSeconds);
  // Counts on from the end of the bids, while noticeTime counts from now: 600, 300 and 4500
  // seconds give 600, 900 and 4500. KeepSiegeTimes() stores this same sum as the begin of the
  // siege.
  entryEnd = ServerTimeIn(bidSeconds + static_cast<double>(info.occupyWarEnterRemainTime));
  noticeTime = ServerTimeIn(static_cast<double>(info.occupyWarEnterEndTime));
  changes.Set({bidEnd, entryEnd, noticeTime});
  // Must be decided before OpenList(). The popup stays open only when a filled window is read
  // again and bids are still possible.
  const bool isOpen = !castleData.empty() && IsReadAgain();
  if (!isOpen || LeftUntil(bidEnd).total == 0) tender->Close(); // the player may be typing a bid
  if (!isOpen) OpenList();
}

void UI_CastleAuction::ShowTime() {
  const TimeLeft left = LeftUntil(bidEnd);
  if (left.total > 0) return remainTime->SetText(Text("IDS_Occup_Time_Count", left.AllHours(), left.minutes));
  SetShown(giveUpButton, false); // now the bid decides who may fight for the castle
  SetShown(timeTitle, false);
  const bool isOver = LeftUntil(entryEnd).total == 0;
  // Tied to isOver, so that the texts follow in order. With ends at 600, 900 and 4500 seconds, the
  // time left shows until 600, the preparing text until 900, the entry text until 4500, and then
  // the notice.
  const bool isNoticed = isOver && LeftUntil(noticeTime).total == 0;
  remainTime->SetText(Text(isNoticed ? "IDS_Entry_EndTime_Notic"
                           : isOver  ? "IDS_Occup_Entry_End"
                                     : "IDS_Guild_Occup_Preparing"));
}

void UI_CastleAuction::AskAbout(std::int32_t castle) {
  Request_CastleAuctionInfo request;
  request.regionCode = static_cast<std::uint32_t>(castle);
  AskOnce(request, NoCallbacks());
}

void UI_CastleAuction::ShowRow(CastleAuctionItem& row, const CastleData& castle) {
  const bool isOwn = castle.regionCode == myGuildTenderCastleID;
  // The rank belongs to the guild's one bid, so the other castles show "-" instead.
  row.ShowBid(isOwn ? std::to_string(myGuildRank) : "-", castle.baseTenderMoney);
  row.ShowMark("IDS_Occup_Intender", isOwn);
}

void UI_CastleAuction::ShowDetails(const CastleData& castle) {
  // The rows are fixed widgets. With 2 stored guilds, the first two are filled and the rest are
  // hidden.
  for (std::size_t i = 0; i < bidders.size(); ++i) {
    const bool isTaken = i < castle.lst_guild.size();
    SetShown(bidders[i], isTaken);
    if (isTaken) bidders[i]->Show(castle.lst_guild[i]);
  }
  const bool isOwn = castle.regionCode == myGuildTenderCastleID;
  SetShown(ownGuild, isOwn);
  // Asks GuildData instead of IsLeader(), which would show a message to members who merely look at
  // the castle.
  SetShown(giveUpButton, isOwn && GuildData::IsGuildLeader() && LeftUntil(bidEnd).total > 0);
  if (isOwn)
    ownGuild->Show({.guildName = GuildData::GuildName(),
                    .guildMark = GuildData::GetGuildEntity().markId,
                    .guildLevel = GuildData::GuildLevel(),
                    .guildRank = myGuildRank,
                    .tenderMoney = myGuildTenderMoney});
}

// Stores the three best bidders, sorted by rank.
void UI_CastleAuction::KeepBidders(CastleData& castle,
                                   const std::vector<CSPACKET_CASTLE_AUCTION_INFO>& bidders) {
  castle.lst_guild.clear();
  // The cut comes before the sort and before the test for names. So the best three must lead the
  // message, and a nameless entry among them leaves fewer than three.
  for (const auto& bidder : bidders | std::views::take(3)) {
    if (bidder.guildName.empty()) continue;
    castle.lst_guild.push_back({.guildName = bidder.guildName,
                                .guildMark = static_cast<std::int32_t>(bidder.guildMark),
                                .guildLevel = LevelOf(bidder.guildTotalExp),
                                .guildRank = static_cast<std::int32_t>(bidder.rank),
                                .tenderMoney = bidder.totalBidGold});
  }
  std::ranges::stable_sort(castle.lst_guild, {}, &CastleData::GuildInfo::guildRank);
}

// Clears the three fields together, because BoundsOf() and the total in OnClickTender() would
// otherwise count money from a bid that is over.
void UI_CastleAuction::ForgetBid() {
  myGuildTenderCastleID = myGuildRank = 0;
  myGuildTenderMoney = 0;
}

// Updates a castle. A value of 0 may mean that the server has left it out, so it doesn't replace the old one.
// But if the list of the castle for which the guild has bid doesn't contain the guild either, the bid is
// over.
void UI_CastleAuction::UpdateCastleAuctionItem(const Receive_CastleAuctionInfo& info) {
  CastleData* castle = Find(info.castleID);
  if (!castle) return;
  // Searches the whole message, not the three bidders that are kept, so a guild in fifth place
  // still counts as listed.
  const bool isListed = std::ranges::count(info.lst_auctionInfo, GuildData::GuildName(),
                                           &CSPACKET_CASTLE_AUCTION_INFO::guildName) > 0;
  if (info.myGuildCastle == 0 && castle->regionCode == myGuildTenderCastleID && !isListed) ForgetBid();
  if (info.myGuildCastle != 0) myGuildTenderCastleID = static_cast<std::int32_t>(info.myGuildCastle);
  if (info.myGuildRank != 0) myGuildRank = static_cast<std::int32_t>(info.myGuildRank);
  if (info.myGuildBidGold != 0) myGuildTenderMoney = info.myGuildBidGold;
  KeepBidders(*castle, info.lst_auctionInfo);
  castle->occupyGuild = {.guildName = info.occupyGuildName,
                         .guildMark = static_cast<std::int32_t>(info.occupyGuildMark)};
  Choose(*castle);
  // Runs after the new bidders are stored, because the popup's limits are computed from them.
  // Answers to AskAbout() don't open the popup.
  if (Asked<Request_BeforeBid>()) OpenBiddingPopup(*castle);
}

void UI_CastleAuction::UpdateCastleAuctionItem(const Receive_CastleAuctionBid& bid) {
  CastleData* castle = Find(bid.castleID);
  if (!castle) return;
  myGuildTenderCastleID = castle->regionCode;
  // The values replace the old ones even if they are 0, unlike those in the castle's info. The
  // money is the guild's whole bid, not the amount just added.
  myGuildRank = static_cast<std::int32_t>(bid.finalRank);
  myGuildTenderMoney = bid.finalBidGuildGold;
  KeepGuildGold(bid.finalGuildgold);
  KeepBidders(*castle, bid.lst_auctionInfo);
  Choose(*castle);
  ShowTooltipText("IDS_Bid_Goods_Success");
}

void UI_CastleAuction::UpdateCastleAuctionItem(const Receive_CastleAuctionGiveup& end) {
  KeepGuildGold(end.finalGuildGold);
  // Comes before the search for the castle, so the bid is forgotten even if the castle isn't
  // listed.
  ForgetBid();
  const CastleData* castle = Find(end.castleID);
  if (!castle) return;
  Choose(*castle);
  AskAbout(castle->regionCode); // the answer doesn't list the other bidders
}

void UI_CastleAuction::OnClickOpenBiddingPopup() {
  if (myGuildTenderCastleID != 0 && myGuildTenderCastleID != currentCastle)
    return ShowTooltipText("IDS_Guild_Occup_NotChangeMap");
  if (std::ranges::any_of(castleData, [this](const CastleData& castle) { return IsHolder(castle); }))
    return ShowTooltipText("IDS_Occup_Notic07");
  // The popup doesn't open here. Its own request type lets the answer be recognised as the one
  // that opens it.
  Request_BeforeBid request;
  request.regionCode = static_cast<std::uint32_t>(currentCastle);
  AskOnce(request, ReadsAnew(currentCastle));
}

// Returns callbacks that request the castle again after a refusal or a lost answer, because other guilds may
// have bid in the meantime.
AskCallbacks UI_CastleAuction::ReadsAnew(std::int32_t castle) {
  // Captures only the castle's id and looks the window up when it runs, since that may be after a
  // reconnection, when the window may be gone.
  const auto ask = [castle] {
    if (instance) instance->AskAbout(castle);
  };
  return {.owner = *this, .answered = Nothing, .otherwise = [ask] { WhenReconnected(ask); }};
}

// Returns the least and the most gold that may be added now. Take a base of 1000, a step of 100
// and a maximum of 5000. Without bids that gives 1100 to 6000. With a top bid of 3000, a new
// bidder gets 1100 to 3100, and a guild that has already bid 2000 gets 100 to 1100. So a raise can
// pass the top bid by one step at most.
CastleTender::Bounds UI_CastleAuction::BoundsOf(const CastleData& castle) const {
  const auto& [base, step, most] =
      std::tie(castle.baseTenderMoney, castle.minTenderMoney, castle.maxTenderMoney);
  if (castle.lst_guild.empty()) return {base + step, base + most};
  const auto top = std::ranges::max(castle.lst_guild, {}, &CastleData::GuildInfo::tenderMoney).tenderMoney;
  // The sum is unsigned, so it needs the guild's own bid to be no higher than the top bid plus one
  // step.
  const std::uint64_t toTop = top + static_cast<std::uint64_t>(step) - myGuildTenderMoney;
  return {myGuildTenderCastleID != 0 ? step : base + step, static_cast<std::int64_t>(toTop)};
}

void UI_CastleAuction::OpenBiddingPopup(const CastleData& castle) {
  // The bids may have ended while the request was on its way.
  if (LeftUntil(bidEnd).total == 0) return ShowTooltipText("IDS_Not_Bid_Time");
  const auto leads = [](const auto& guild) {
    return guild.guildRank == 1 && guild.guildName == GuildData::GuildName();
  };
  // A guild in first place doesn't get to raise its own bid.
  if (std::ranges::any_of(castle.lst_guild, leads)) return ShowTooltipText("IDS_Auction_Error_Notic_01");
  // OnClickOpenBiddingPopup() turns such a guild away, but the answer may have brought a new
  // castle for its bid since then.
  const bool isMove = myGuildTenderCastleID != 0 && myGuildTenderCastleID != castle.regionCode;
  // Keeps the id instead of the reference, because the castle is looked up again when the player
  // confirms.
  const auto bid = [this, id = castle.regionCode, isMove](std::int64_t gold) {
    OnClickTender(id, isMove, gold);
  };
  isMove ? tender->Move(castle, bid) : tender->Raise(BoundsOf(castle), myGuildTenderMoney, bid);
}

void UI_CastleAuction::OnClickTender(std::int32_t id, bool isMove, std::int64_t gold) {
  const CastleData* castle = Find(static_cast<std::uint32_t>(id));
  if (!castle || !IsLeader()) return;
  // The gold may have changed while the popup was open. std::cmp_greater compares the signed
  // amount with the unsigned gold by value.
  if (std::cmp_greater(gold, GuildGold())) return ShowTooltipText("IDS_Bid_Goods_Empty");
  if (!isMove) {
    const auto [least, most] = BoundsOf(*castle);
    if (gold < least || gold > most) return ShowTooltipText("IDS_Bid_Goods_Fail");
    const std::uint64_t total = myGuildTenderMoney + static_cast<std::uint64_t>(gold);
    // No two bids may be equal. With 2000 already bid and a rival at 3000, adding 1000 lies within
    // the limits but is refused here, while 1100 passes. Only the stored bidders can be compared.
    if (std::ranges::count(castle->lst_guild, total, &CastleData::GuildInfo::tenderMoney) > 0)
      return ShowTooltipText("IDS_Auction_Error_Notic_02");
  }
  Request_CastleAuctionBid request;
  request.castleID = static_cast<std::uint32_t>(id);
  request.addGold = static_cast<std::uint64_t>(gold);
  // If the request isn't accepted for sending, the popup stays open with the player's amount.
  if (AskOnce(request, ReadsAnew(id))) tender->Close();
}

void UI_CastleAuction::OnClickTenderCancel() {
  // Only the castle with the guild's own bid can be given up, and 0 is ruled out because both ids
  // are 0 when nothing is selected and no bid exists.
  if (currentCastle == 0 || currentCastle != myGuildTenderCastleID) return;
  AskPlayer({.title = "IDS_Auction_Cancel",
             .text = Text("IDS_Auction_Cancel_Notic"),
             .yes = "IDS_Party_Button_Label_Yes",
             .no = "IDS_Party_Button_Label_No",
             .onYes = AnswerTo(*this, [this, castle = currentCastle] {
               Request_CastleAuctionGiveup request;
               request.castleID = static_cast<std::uint32_t>(castle);
               AskOnce(request, ReadsAnew(castle));
               AskAbout(castle);
             })});
}

std::string_view UI_CastleAuction::EntryRefusal(bool isInvolved) const {
  // Before the bids end, nobody's part in the siege is settled, so this reason comes before the
  // one about the guild.
  if (LeftUntil(bidEnd).total > 0) return "IDS_Guild_Occup_Preparing";
  if (!isInvolved) return "IDS_Not_BattleGuild";
  return LeftUntil(noticeTime).total > 0 ? "" : "IDS_Occup_War_IsOver";
}
