// Handlers of the server's messages about castles: hunting grounds, auctions, applications and wars.
#include "features/castles/siege_times.h"
#include "features/castles/ui_castle_application.h"
#include "features/castles/ui_castle_auction.h"
#include "features/castles/ui_castle_hunting_ground.h"
#include "player/social/guild_data.h"
#include "protocol/guild/castles.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_player_manager.h"
#include "world/maps/world_map_window.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_castle_occupation.h"
#include "world/town/world_map_lobby.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Null while there is no world map window or it has no occupation panel yet, so callers test the
// result before they use it.
Ref<UI_WorldMapCastleOccupation> WarPanel() {
  return UI_WorldMap::instance ? UI_WorldMap::instance->castleOccupationSc : nullptr;
}

// Makes the panel only if there is none, so a second war message fills the same panel again. The
// panel is then looked up anew, because the map window may be absent altogether.
void BeginWar(const Receive_CastleOccupyWarInfo& war) {
  if (UI_WorldMap::instance && !WarPanel()) UI_WorldMap::instance->CreateCastleOccupation();
  const auto panel = WarPanel();
  if (!panel) return;
  panel->InitializeData(war);
  // The server sends the war to everybody in the castle, but only these guilds earn points.
  const auto own = static_cast<std::uint64_t>(GuildData::GuildGuid());
  // The tooltip is for a player whose guild is in the list of points; others in the castle get the
  // panel alone. The guild's id is made unsigned first to compare it with guildIdx.
  if (std::ranges::count(war.lst_pointInfo, own, &CSPACKET_CASTLE_OCCUPY_WAR_GUILD_POINT::guildIdx) > 0)
    ShowTooltipText("IDS_Occup_War_Begin");
  if (const auto players = FieldPlayers()) players->RefreshCastleUserCount();
}

// Forgets the siege times before the open windows ask again, so that it can't discard the times
// that their answers bring through KeepSiegeTimes. Windows that aren't open are left alone. The
// new title goes to the lobby and to the players in the field, whichever exists.
void ChangeHolder(const Receive_CastleOccupyWarWinnerInfo& winner) {
  ForgetSiegeTimes(); // this castle's siege is over
  if (UI_CastleApplication::instance) UI_CastleApplication::instance->ReadAgain();
  if (UI_CastleAuction::instance) UI_CastleAuction::instance->ReadAgain();
  if (WorldMapLobby::instance) WorldMapLobby::instance->UpdateCastleTitle(winner);
  if (const auto players = FieldPlayers()) players->UpdateCastleTitle(winner);
}

void ShowBidders(const Receive_CastleAuctionInfo& info) {
  if (UI_CastleAuction::instance) UI_CastleAuction::instance->UpdateCastleAuctionItem(info);
}

// Basic infos open a window. The other answers of the auction and the application change one, and
// ShowBidders drops its message if the auction window is closed.
void AddWindows(PacketHandlers& handlers) {
  using Auction = UI_CastleAuction;
  using Application = UI_CastleApplication;
  handlers.On<Receive_CastleInfo>({SM_CASTLE_INFO}, UI_Castle_HuntingGround::Open);
  // What KeepSiegeTimes returns decides whether the window opens; on false the message goes no
  // further. Applications below follow the same rule.
  handlers.On<Receive_CastleAuctionBasicInfo>({SM_CASTLE_AUCTION_BASIC_INFO}, [](const auto& auction) {
    if (KeepSiegeTimes(auction)) Auction::Open(auction);
  });
  handlers.On<Receive_CastleWarApplicationBasicInfo>({SM_CASTLE_WAR_APPLICATION_BASIC_INFO},
                                                     [](const auto& applications) {
                                                       if (KeepSiegeTimes(applications))
                                                         Application::Open(applications);
                                                     });
  Forward(handlers, SM_CASTLE_REWARD, &UI_Castle_HuntingGround::ReceiveReward);
  handlers.On<Receive_CastleAuctionInfo>({SM_CASTLE_AUCTION_INFO}, ShowBidders);
  // UpdateCastleAuctionItem takes several kinds of message, so the message and the window are
  // spelled out here and for the give-up; the function's name alone wouldn't tell which one is
  // meant.
  Forward<Receive_CastleAuctionBid, Auction>(handlers, SM_CASTLE_AUCTION_BID,
                                             &Auction::UpdateCastleAuctionItem);
  Forward<Receive_CastleAuctionGiveup, Auction>(handlers, SM_CASTLE_AUCTION_GIVEUP,
                                                &Auction::UpdateCastleAuctionItem);
  Forward(handlers, SM_CASTLE_WAR_APPLICATION_INFO, &Application::UpdateCastleApplicationInfo);
  Forward(handlers, SM_CASTLE_WAR_APPLICATION, &Application::UpdateCastleApplication);
  Forward(handlers, SM_CASTLE_WAR_APPLICATION_CANCEL, &Application::UpdateCastleApplicationCancel);
}

const PacketFamily castles(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  AddWindows(handlers);
  Forward(handlers, SM_CASTLE_USERCOUNT_INFO, &WorldMapWindow::RefreshCastleUserCountInfo);
  handlers.On<Receive_CastleOccupyWarWinnerInfo>({SM_CASTLE_OCCUPY_WAR_WINNER_INFO}, ChangeHolder);
});

// Of these three handlers only BeginWar can make the panel. A change of points or a winner that
// arrives without one is dropped; the war message carries the list of points itself, so a panel
// made later still starts with them.
const PacketFamily wars(PacketFamily::Field, [](PacketHandlers& handlers) {
  handlers.On<Receive_CastleOccupyWarInfo>({SM_CASTLE_OCCUPY_WAR_INFO}, BeginWar);
  handlers.On<Receive_CastleOccupyWarPointChange>({SM_CASTLE_OCCUPY_WAR_POINT_CHANGE},
                                                  [](const auto& change) {
                                                    if (const auto panel = WarPanel())
                                                      panel->UpdateGuildData(change);
                                                  });
  handlers.On<Receive_CastleOccupyWarWinnerNotify>({SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY},
                                                   [](const auto& winner) {
                                                     if (const auto panel = WarPanel())
                                                       panel->FinishOccupation(winner);
                                                   });
});

} // namespace
