/*
 * Runs the window in which a guild applies for a siege or withdraws. The server's basic info opens
 * or refreshes it and sets the times and the castle the guild has applied for. A tap on a castle
 * only sends a request, and the answer stores the castle's guilds and selects it. Applying and
 * withdrawing go through a popup and a request too, so myGuildApplicationCastleID changes only
 * when a server message is handled. The buttons, the mark in the list and the right to enter
 * depend on that field and on the stored times.
 */
#include "features/castles/ui_castle_application.h"

#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "features/castles/ui_castle_auction.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/social/guild_data.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/system_values.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CastleApplication);

namespace CM = CommonMethod;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const PageOf<UI_CastleApplication> applicationPage(Page::CastleApplication,
                                                   {.path = "Prefabs/InGame/UI_CastleApplication",
                                                    .disablesChat = true,
                                                    .hidesJoystick = true});

} // namespace

void UI_CastleApplication::Describe(Kind<UI_CastleApplication>& kind) {
  using Self = UI_CastleApplication;
  kind.Extends<CastleWindow>();
  kind.Widget("Left/AuctionTime/lbl_EndText", &Self::siegeTitle);
  kind.Widget("Left/AuctionTime/lbl_RemainTime", &Self::siegeTime);
  kind.Widget("Right/Application/GuildList/Scroll View/Grid", &Self::guildGrid);
  kind.Widget("Right/Application/btn_Application", &Self::applyButton);
  kind.Widget("Right/Application/btn_Cancel", &Self::cancelButton);
  kind.Operation("OnClickApplication", &Self::OnClickApplication);
  kind.Operation("OnClickApplicationCancel", &Self::OnClickApplicationCancel);
}

void UI_CastleApplication::Open(const Receive_CastleWarApplicationBasicInfo& info) {
  // An answer to ReadAgain() can come after the player has closed the window, and then it must not
  // open one again. Either page counts as open, because this message may also replace the auction
  // window.
  if (IsReadAgain() && !IsOpen(Page::CastleApplication) && !IsOpen(Page::CastleAuction)) return;
  if (UI_CastleAuction::instance) UI_CastleAuction::instance->OnClickBack();
  // An open window is filled again in place. A new one is made only if the page isn't open.
  const auto window = IsOpen(Page::CastleApplication) ? instance : applicationPage.Make();
  if (window) window->Show(info);
}

void UI_CastleApplication::Show(const Receive_CastleWarApplicationBasicInfo& info) {
  myGuildApplicationCastleID = static_cast<std::int32_t>(info.myGuildCastleId);
  applicationEnd = ServerTimeIn(static_cast<double>(info.applicationFinishRemainTime));
  siegeBegin = ServerTimeIn(static_cast<double>(info.occupyWarEnterRemainTime));
  const DateTime siegeEnd = ServerTimeIn(static_cast<double>(info.occupyWarEnterFinishRemainTime));
  ShowSiege(siegeEnd);
  changes.Set({applicationEnd, siegeBegin, siegeEnd});
  KeepGuildGold(info.myGuildGold);
  // An answer to ReadAgain() leaves a filled list alone, and with it the guilds already stored for
  // its castles.
  if (castleData.empty() || !IsReadAgain()) OpenList();
}

// Shows when the guild can take part in a siege: until when it can enter now, or when the next one is.
void UI_CastleApplication::ShowSiege(DateTime end) const {
  constexpr std::string_view dayAndTime = "MM/dd HH:mm";
  // The server sends whole seconds from now, so the sums lie a little beside the full minutes.
  const DateTime first = round<std::chrono::minutes>(siegeBegin), last = round<std::chrono::minutes>(end);
  // Compares the rounded times, so an end at 23:59:59 counts as 00:00 of the next day. A siege
  // from 20:00 to 21:00 shows its date once, while one from 23:30 to 00:30 shows a date on both
  // sides.
  const bool isSameDay = floor<std::chrono::days>(first) == floor<std::chrono::days>(last);
  const std::string until = FormatDate(last, isSameDay ? "HH:mm" : dayAndTime);
  siegeTitle->SetText(Text(IsSiegeOn() ? "IDS_Occup_Entry_End" : "IDS_Occup_Siege_Next"));
  siegeTime->SetText(UI_ServerTime::WithZone(IsSiegeOn() ? Text("IDS_Occup_Siege_Until", until)
                                                         : FormatDate(first, dayAndTime) + " - " + until));
}

bool UI_CastleApplication::IsApplicationTime() const {
  return LeftUntil(applicationEnd).total > 0;
}

bool UI_CastleApplication::IsSiegeOn() const {
  return LeftUntil(siegeBegin).total == 0;
}

void UI_CastleApplication::AskAbout(std::int32_t castle) {
  Request_CastleWarApplicationInfo request(CM_CASTLE_WAR_APPLICATION_INFO);
  request.castleId = static_cast<std::uint32_t>(castle);
  // The castle isn't selected here. UpdateCastleApplicationInfo() does that with the data from the
  // server.
  AskOnce(request, NoCallbacks());
}

void UI_CastleApplication::ShowRow(CastleAuctionItem& row, const CastleData& castle) {
  row.ShowMark("IDS_NewOccupy_ApplicationMSG08", castle.regionCode == myGuildApplicationCastleID);
}

void UI_CastleApplication::ShowDetails(const CastleData& castle) {
  guildRows.Fill(castle.lst_guild, "Prefabs/InGame/CastleGuildItem", *guildGrid,
                 [](CastleGuildItem& row, const auto& guild) { row.Show(guild); });
  UpdateApplicationButton();
}

// OnFrame() calls this too, so both buttons disappear when the time for applications runs out,
// without a message from the server. At most one is shown: if the guild has applied for castle 3
// and castle 5 is selected, neither is. The test for 0 keeps the cancel button hidden while no
// castle is selected and no application exists, as the two ids would then be equal.
void UI_CastleApplication::UpdateApplicationButton() const {
  const bool isTime = IsApplicationTime();
  SetShown(applyButton, isTime && myGuildApplicationCastleID == 0);
  SetShown(cancelButton, isTime && currentCastle != 0 && myGuildApplicationCastleID == currentCastle);
}

void UI_CastleApplication::KeepGuilds(CastleData& castle,
                                      const std::vector<CSPACKET_CASTLE_WAR_APPLICATION_INFO>& guilds) const {
  castle.lst_guild.clear();
  for (const auto& guild : guilds) {
    // An entry without a name gets no row in the list of guilds.
    if (guild.guildName.empty()) continue;
    castle.lst_guild.push_back({.guildName = guild.guildName,
                                .guildMark = static_cast<std::int32_t>(guild.guildMarkId),
                                .guildLevel = LevelOf(guild.guildTotalExp)});
  }
}

void UI_CastleApplication::UpdateCastleApplicationInfo(const Receive_CastleWarApplicationInfo& info) {
  CastleData* castle = Find(info.castleID);
  if (!castle) return;
  castle->occupyGuild = {.guildName = info.occupyGuildName,
                         .guildMark = static_cast<std::int32_t>(info.occupyGuildMark)};
  KeepGuilds(*castle, info.listInfo);
  // Comes last, so that the castle is selected with its new holder and guilds.
  Choose(*castle);
}

void UI_CastleApplication::UpdateCastleApplication(const Receive_CastleWarApplication& applied) {
  CastleData* castle = Find(applied.guildCastleId);
  if (!castle) return;
  // Must be set before Choose(), because the details and the buttons compare the castle with it.
  myGuildApplicationCastleID = castle->regionCode;
  KeepGuildGold(applied.guildGold);
  KeepGuilds(*castle, applied.listInfo);
  Choose(*castle);
  ShowTooltipText("IDS_NewOccupy_ApplicationMSG09");
}

void UI_CastleApplication::UpdateCastleApplicationCancel(
    const Receive_CastleWarApplicationCancel& withdrawn) {
  // Takes the old castle and clears the field in one step. The guild's name is removed from that
  // castle's list here, since this handler gets no new list. The castle to select is looked up
  // separately, by the id in the message.
  const auto before = static_cast<std::uint32_t>(std::exchange(myGuildApplicationCastleID, 0));
  if (CastleData* castle = Find(before))
    std::erase_if(castle->lst_guild,
                  [](const auto& guild) { return guild.guildName == GuildData::GuildName(); });
  if (const CastleData* castle = Find(withdrawn.castleId)) Choose(*castle);
  ShowTooltipText("IDS_NewOccupy_ApplicationMSG10");
}

void UI_CastleApplication::OnClickApplication() {
  // IsLeader() is tested last because it also shows a message. Without a selected castle the click
  // stays silent.
  if (currentCastle == 0 || !IsLeader()) return;
  // A guild that holds any castle in the list can't apply, whichever one is selected.
  if (std::ranges::any_of(castleData, [this](const CastleData& castle) { return IsHolder(castle); }))
    return ShowTooltipText("IDS_Occup_Notic07");
  const std::int32_t cost = SystemVariable(VariableId::siegeApplicationPrice);
  CM::CreateEventOpenPopupTwoButtonCost(
      {.title = Text("IDS_NewOccupy_ApplicationMSG03"),
       .text = Text("IDS_NewOccupy_ApplicationMSG04"),
       .yes = Text("IDS_NewOccupy_ApplicationMSG01"),
       .onYes = AnswerTo(*this,
                         [this, castle = currentCastle, cost] {
                           // The gold is read when the player confirms, as it may have changed
                           // while the popup was open. The price is the one the popup has shown.
                           // std::cmp_less compares the unsigned gold with the signed price by
                           // value, without converting the sign away.
                           if (std::cmp_less(GuildGold(), cost))
                             return ShowTooltipText("IDS_Bid_Goods_Empty");
                           Request_CastleWarApplication request(CM_CASTLE_WAR_APPLICATION);
                           request.castleId = static_cast<std::uint32_t>(castle);
                           // Success needs no callback, since UpdateCastleApplication() handles
                           // the server's message. In other cases the window reads its data again,
                           // so that it doesn't keep showing an outdated state.
                           AskOnce(request, {.owner = *this, .answered = Nothing, .otherwise = [this] {
                                               ReadAgain();
                                             }});
                         }),
       .cost = cost,
       .costId = static_cast<std::int32_t>(WealthType::guild_gold)});
}

void UI_CastleApplication::OnClickApplicationCancel() {
  if (!IsLeader()) return;
  CM::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_NewOccupy_ApplicationMSG05"),
       .text = Text("IDS_NewOccupy_ApplicationMSG06"),
       .yes = Text("IDS_NewOccupy_ApplicationMSG02"),
       .onYes = AnswerTo(*this, [this, castle = currentCastle] {
         // The castle was captured when the popup opened, so a later selection can't redirect the
         // withdrawal.
         Request_CastleWarApplicationCancel request(CM_CASTLE_WAR_APPLICATION_CANCEL);
         request.castleId = static_cast<std::uint32_t>(castle);
         AskOnce(request, {.owner = *this, .answered = Nothing, .otherwise = [this] { ReadAgain(); }});
       })});
}

std::string_view UI_CastleApplication::EntryRefusal(bool isInvolved) const {
  // A guild without a part in the siege gets this reason first, whatever the time is.
  if (!isInvolved) return "IDS_Not_BattleGuild";
  if (IsApplicationTime()) return "IDS_Not_Battle_Time";
  return IsSiegeOn() ? "" : "IDS_Occup_War_IsOver";
}
