// Messages that only towns handle: who is there and where they walk, channels, warps and rest.
#include <strings.h>

#include "core/settings/present_region.h"
#include "player/account/user_info.h"
#include "protocol/account/channels.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/stage_popups.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/messages/town_receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map_channel.h"
#include "world/windows/ui_world_map_lobby_drop.h"

namespace {

using enum WorldMap_SM_Protocol;

// Treats the list as complete: all other players are removed first, so that nobody who has gone
// stays behind and nobody appears twice.
void ShowPlayers(const Receive_LobbyInfo& list) {
  Town().DeleteAllOtherPlayer();
  const std::string& ownName = UserInfo::instance().Account().NickName;
  for (const CSPACKET_LOBBY_HEROINFO& player : list.lst_player) {
    // The list can include the player himself, who must not be created again as a stranger. Names
    // are compared without regard to case, so "Ann" and "ANN" are the same.
    if (strcasecmp(player.nickName.c_str(), ownName.c_str()) != 0) Town().CreatePlayer(player, false);
  }
  // The hero may be absent. The area's name is shown even so; only the quests and the vehicle
  // depend on him.
  const auto hero = TownHero();
  if (hero) Town().CreateQuestManager(hero->level);
  CommonMethod::CreateEventOpenPopupAreaName(PresentRegion(), Town().GetLocalPlayerPosition(),
                                             NameType::MOVE_REGION);
  if (hero) hero->UpdateVehicleState();
}

void AddPlayers(PacketHandlers& handlers) {
  using Move = std::shared_ptr<Receive_Move>;
  handlers.On<Receive_LobbyInfo>({LOBBY_SM_INFO}, ShowPlayers);
  handlers.On<Receive_Lobby_PlayerInfo>(
      {LOBBY_SM_HERO_INFO}, [](const auto& coming) { Town().CreatePlayer(coming.playerInfo, false); });
  Forward(handlers, LOBBY_SM_HERO_MAPLEAVE, &WorldMapLobby::LeaveOutLobby);
  // Moves and warps are passed on as shared pointers, so the town can share the message instead of
  // copying it.
  handlers.On<Receive_Move>({LOBBY_SM_HERO_MAPMOVE},
                            [](const Move& move) { Town().SetPlayerMovePacket(move); });
  handlers.On<Receive_Move>({SM_HERO_WARP}, [](const Move& warp) { Town().SetPlayerLobbyWarpPacket(warp); });
  handlers.On<Receive_AdjustStartPosition>({SM_ADJUST_START_POSITION}, [](const auto&) {
    if (const auto hero = TownHero()) hero->AdjustPosition();
  });
}

void AddChannels(PacketHandlers& handlers) {
  Forward(handlers, LOBBY_SM_CHANNEL_CHANGE, &UI_WorldMap_Channel::ReceiveChannelChange);
  Forward(handlers, LOBBY_SM_CHANNEL_LIST, &UI_WorldMap_Channel::ReceiveChannelList);
  handlers.On<Receive_Channel_Notify>({LOBBY_SM_CHANNEL_NOTIFY}, [](const auto& notice) {
    // The channel is set only while the mini map exists as well; otherwise the notice is dropped.
    if (UI_WorldMap_Channel::instance && UI_WorldMiniMap::instance)
      UI_WorldMap_Channel::instance->SetCurrentChannelID(notice.currentChannelID);
  });
}

void AddTravel(PacketHandlers& handlers) {
  // A portal can lead to a region or a dungeon, so the town gets the same message twice, first as
  // a region warp.
  handlers.On<Receive_PortalWarp>({LOBBY_SM_MAP_PORTALWARP}, [](const auto& warp) {
    Town().RegionWarp(warp);
    Town().DungeonInOut(warp);
  });
  // RegionWarp also takes the portal message above. Naming the message type here settles which one
  // is meant.
  Forward<Receive_RegionWarp>(handlers, LOBBY_SM_REGION_WARP, &WorldMapLobby::RegionWarp);
}

void AddRest(PacketHandlers& handlers) {
  handlers.On<Receive_HeroRest>({SM_HERO_RESTGAME_INFO}, [](const auto& rest) {
    const auto hero = TownHero();
    // The flag and the state are set together or not at all, from the same value.
    if (!hero) return;
    hero->isRest = rest.bisRest;
    hero->SetRestState(rest.bisRest);
  });
  Forward(handlers, SM_HERO_RESTGAME_REWARD, &UI_WorldMap_LobbyDrop::AddReward);
}

const PacketFamily townMessages(PacketFamily::Town, [](PacketHandlers& handlers) {
  // The list works because all four functions have the same signature; a further group needs it
  // too, and must be added here to be registered.
  for (const auto add : {AddPlayers, AddChannels, AddTravel, AddRest}) add(handlers);
});

} // namespace
