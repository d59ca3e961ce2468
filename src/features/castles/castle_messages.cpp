// What the server says of the castles: their hunting grounds, auctions, applications and wars.
#include "core/common_method.h"
#include "features/castles/ui_castle_application.h"
#include "features/castles/ui_castle_auction.h"
#include "features/castles/ui_castle_hunting_ground.h"
#include "protocol/guild/castles.h"
#include "ui/hub/support_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_castle_occupation.h"
#include "world/town/world_map_lobby.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

Ref<UI_WorldMapCastleOccupation> WarPanel() {
  return UI_WorldMap::instance ? UI_WorldMap::instance->castleOccupationSc : nullptr;
}

void BeginWar(const Receive_CastleOccupyWarInfo& war) {
  if (UI_WorldMap::instance && !WarPanel()) UI_WorldMap::instance->CreateCastleOccupation();
  const auto panel = WarPanel();
  if (!panel) return;
  panel->InitializeData(war);
  if (const auto players = FieldPlayers()) players->RefreshCastleUserCount();
}

void ChangeHolder(const Receive_CastleOccupyWarWinnerInfo& winner) {
  if (WorldMapLobby::instance) WorldMapLobby::instance->UpdateCastleTitle(winner);
  if (const auto players = FieldPlayers()) players->UpdateCastleTitle(winner);
  CommonMethod::Debug(fmt::format("Castle ID = {}, Guild Name = {}", winner.castleID, winner.guildName));
}

void ShowBidders(const Receive_CastleAuctionInfo& info) {
  if (WorldMapLobby::instance)
    CommonMethod::Debug(fmt::format("Auction Ranker Guild Count = {}", info.lst_auctionInfo.size()));
  const auto window = SupportManager::instance ? SupportManager::instance->GetCastleAuction() : nullptr;
  if (window) window->UpdateCastleAuctionItem(info);
}

// To a window that the hub finds, while it is open.
template <class Window, class Message>
void Tell(PacketHandlers& handlers, WorldMap_SM_Protocol id, Ref<Window> (SupportManager::*find)() const,
          void (Window::*hear)(const Message&)) {
  handlers.On<Message>({id}, [find, hear](const Message& message) {
    const Ref<Window> window = SupportManager::instance ? (*SupportManager::instance.*find)() : nullptr;
    if (window) (*window.*hear)(message);
  });
}

void AddWindows(PacketHandlers& handlers) {
  using Hub = SupportManager;
  using Auction = UI_CastleAuction;
  using Application = UI_CastleApplication;
  Forward(handlers, SM_CASTLE_INFO, &Hub::OpenCastleHuntingGround);
  Forward(handlers, SM_CASTLE_AUCTION_BASIC_INFO, &Hub::OpenCastleAuction);
  Forward(handlers, SM_CASTLE_WAR_APPLICATION_BASIC_INFO, &Hub::OpenCastleApplication);
  Tell(handlers, SM_CASTLE_REWARD, &Hub::GetCastleGround, &UI_Castle_HuntingGround::ReceiveReward);
  handlers.On<Receive_CastleAuctionInfo>({SM_CASTLE_AUCTION_INFO}, ShowBidders);
  Tell<Auction, Receive_CastleAuctionBid>(handlers, SM_CASTLE_AUCTION_BID, &Hub::GetCastleAuction,
                                          &Auction::UpdateCastleAuctionItem);
  Tell<Auction, Receive_CastleAuctionGiveup>(handlers, SM_CASTLE_AUCTION_GIVEUP, &Hub::GetCastleAuction,
                                             &Auction::UpdateCastleAuctionItem);
  Tell(handlers, SM_CASTLE_WAR_APPLICATION_INFO, &Hub::GetCastleApplication,
       &Application::UpdateCastleApplicationInfo);
  Tell(handlers, SM_CASTLE_WAR_APPLICATION, &Hub::GetCastleApplication,
       &Application::UpdateCastleApplication);
  Tell(handlers, SM_CASTLE_WAR_APPLICATION_CANCEL, &Hub::GetCastleApplication,
       &Application::UpdateCastleApplicationCancel);
}

const PacketFamily castles(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  AddWindows(handlers);
  Forward(handlers, SM_CASTLE_USERCOUNT_INFO, &SupportManager::RefreshCastleUserCountInfo);
  handlers.On<Receive_CastleOccupyWarWinnerInfo>({SM_CASTLE_OCCUPY_WAR_WINNER_INFO}, ChangeHolder);
});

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
