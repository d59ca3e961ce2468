// Buttons that lead out of the private lobby.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/settings/present_region.h"
#include "gear/bag/ui_char_management.h"
#include "net/ask_once.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/enter_content.h"
#include "ui/popups/alerts.h"
#include "ui/popups/ui_common.h"
#include "world/private_lobby/lobby.h"
#include "world/world_hooks.h"

namespace {

// Records the lobby as the previous scene before the bag opens. Lobby::OnCreate has made sure that
// the name isn't empty.
void ShowBag(ItemCategory tab) {
  UserInfo::instance().beforeSceneName = UserInfo::instance().beforeLobbyName;
  UI_CharManagement::Open(tab);
}

} // namespace

// Registers the button handlers under their names. A new exit needs a row here as well as its
// method, and the method must take no arguments and return nothing.
void Lobby::DescribeExits(Kind<Lobby>& kind) {
  constexpr std::pair<const char*, void (Lobby::*)()> buttons[] = {
      {"OnClickStory", &Lobby::OnClickStory},
      {"OnClickGuildWar", &Lobby::OnClickGuildWar},
      {"OnClickWorldMap", &Lobby::OnClickWorldMap},
      {"OnClickBossRaid", &Lobby::OnClickBossRaid},
      {"OnClickTeamManagement", &Lobby::OnClickTeamManagement},
      {"OnClickSkillManagement", &Lobby::OnClickSkillManagement},
      {"OnClickGuildStrengthManagement", &Lobby::OnClickGuildStrengthManagement},
      {"OnClickMakeGem", &Lobby::OnClickMakeGem},
      {"OnClickMakeSoulstone", &Lobby::OnClickMakeSoulstone},
      {"OnClickTowerOfOrdeal", &Lobby::OnClickTowerOfOrdeal},
      {"OnClickStore", &Lobby::OnClickStore},
      {"OnClickWayOfAsceticism", &Lobby::OnClickWayOfAsceticism},
      {"OnClickSealedMemory", &Lobby::OnClickSealedMemory},
      {"OnClickPVE", &Lobby::OnClickPVE},
      {"OnClickSingleLobby", &Lobby::OnClickSingleLobby},
  };
  for (const auto& [name, operation] : buttons) kind.Operation(name, operation);
}

void Lobby::OnClickGuildWar() {
  // Without a guild the click has no effect; unlike the guild strength button, this one shows no
  // message.
  if (GuildData::IsGuild()) OpenGuildWar();
}

Ref<WorldMap_PacketManager> Lobby::Connection() {
  // An existing connection is reused. With neither a connection nor a lobby the result is null, so
  // callers outside the lobby must check it.
  if (WorldMap_PacketManager::instance || !instance) return WorldMap_PacketManager::instance;
  NetworkManager& network = NetworkManager::instance();
  // The pair holds copies, so the address put back below is the one from before the new connection
  // was made.
  const auto [ip, port] = std::pair(network.mobileWorldMapIP, network.worldMap_Lobby_Port);
  network.Object().GetOrAdd<WorldMap_PacketManager>().ChangeWorldMapScene(true);
  // Set the server's address again: a new connection goes to the sign-in server, where the game can't check
  // in.
  ClientNetwork::Instance().WorldMap_Disconnect();
  network.SetWorldServer(ip, port);
  return WorldMap_PacketManager::instance;
}

void Lobby::GoToTown() {
  if (instance) return instance->OnClickWorldMap(); // this also changes the scene; connecting alone doesn't
  // Outside the lobby the packet manager is added if needed and makes the change of scene itself.
  NetworkManager::instance().Object().GetOrAdd<WorldMap_PacketManager>().ChangeWorldMapScene(true);
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
}

void Lobby::OnClickWorldMap() {
  // Called for its effect: the connection has to exist before the town starts to load.
  Connection();
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
  constexpr std::string_view town = SceneName::WORLDMAP_LOBBY;
  // without this, the scene wouldn't count as a town
  SetPresentRegion(GlobalUtil::GetApplicationLoaded_Region(town));
  CommonMethod::LoadLevel(town, true);
}

void Lobby::OnClickBossRaid() {
  OnClickWorldMap(); // the gates of the raids are in the town
}

void Lobby::OnClickTeamManagement() {
  Open(Page::Bag);
}

void Lobby::OnClickSkillManagement() {
  Open(Page::Skills);
}

// The checks run from cheap to costly: guild membership, then the connection, and then a request
// to the server. The towers open from the callback for the answer and not from the click itself.
void Lobby::OnClickGuildStrengthManagement() {
  if (!GuildData::IsGuild()) return ShowTooltipText("IDS_Guild_IsNotJoin");
  if (RefusedOffline("IDS_PrivateLobby_NoGuildStrength")) return;
  AskOnce(Request_Guild_Tower_Info(WorldMap_CM_Protocol::CM_GUILD_TOWER_INFO),
          {*this, [this] { MMOResultOnClickGuildStrengthManagement(); }, Nothing});
}

void Lobby::ResultOnClickGuildStrengthManagement() {
  OpenGuildTowers();
}

void Lobby::OnClickMakeGem() {
  ShowBag(ItemCategory::GEM);
}

void Lobby::OnClickMakeSoulstone() {
  ShowBag(ItemCategory::STONE);
}

void Lobby::OnClickTowerOfOrdeal() {
  LogMgr::Log(LogEnum::Default, "OnClickTowerOfOrdeal");
}

void Lobby::ResultOnClickStore() {
  // RefusedOffline returns true when it has turned the player away, so the shop opens on false.
  if (!RefusedOffline("IDS_Dungeon_ShopErr")) Open(Page::Shop);
}

void Lobby::OnClickWayOfAsceticism() {
  // This and OnClickPVE share one way in and differ just in the type of dungeon they pass.
  EnterContent(SingleDungeonType::DAYDUNGEON);
}

void Lobby::OnClickPVE() {
  EnterContent(SingleDungeonType::HEROCOMBAT);
}

void Lobby::OnClickSingleLobby() {
  // Set before loading, because the OnCreate of the next lobby fills in this name only when it is
  // empty and would otherwise keep that of another lobby.
  UserInfo::instance().beforeLobbyName = SceneName::LOBBY;
  CommonMethod::LoadLevel(SceneName::LOBBY, false);
}
