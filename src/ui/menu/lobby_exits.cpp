// The buttons that lead out of the private lobby.
#include "core/common_method.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "net/ask_once.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/enter_content.h"
#include "ui/menu/lobby.h"
#include "ui/popups/tell_player.h"
#include "ui/popups/ui_common.h"

using CM = CommonMethod;

namespace {

// The region code is looked up from the scene's name and stored before the load is started.
void LoadTown() {
  constexpr std::string_view town = SceneName::WORLDMAP_LOBBY;
  Store().SetInt("RegionCode", GlobalUtil::GetApplicationLoaded_Region(town)); // or it would count as no town
  CM::LoadLevel(town, true);
}

// Relies on beforeLobbyName, which OnClickSingleLobby sets when it loads the lobby. Call this
// before loading the next scene.
void ComeBackHere() {
  UserInfo::instance().beforeSceneName = UserInfo::instance().beforeLobbyName;
}

} // namespace

// Registers each button's method under a name. A new exit needs a line in this table, and its name
// has to be the one that the button uses.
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

// Does nothing, and says nothing, if the guild lobby's manager doesn't exist or the player has no
// guild.
void Lobby::OnClickGuildWar() {
  if (const auto lobby = UI_GuildLobbyManager::instance; lobby && GuildData::IsGuild())
    lobby->EventClickedGuildWarButton();
}

void Lobby::OnClickWorldMap() {
  NetworkManager& network = NetworkManager::instance();
  // The pair holds copies made before the connection changes, so the address set below is the one
  // that was known at the click.
  const auto [ip, port] = std::pair(network.mobileWorldMapIP, network.worldMap_Lobby_Port);
  network.Object().GetOrAdd<WorldMap_PacketManager>().ChangeWorldMapScene(true);
  // A new connection turns to the sign-in server, where no town can check in.
  network.SetWorldServer(ip, port);
  // Set before the town is loaded, so that the new scene already finds the right lobby type.
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
  LoadTown();
}

// Loads the same town as OnClickWorldMap, but leaves the connection, the world server and the
// lobby type as they are.
void Lobby::OnClickBossRaid() {
  LoadTown();
}

void Lobby::OnClickTeamManagement() {
  CM::LoadLevel(SceneName::CHARACTER_MANAGEMENT, false);
}

void Lobby::OnClickSkillManagement() {
  CM::LoadLevel(SceneName::SKILL_MANAGEMENT, false);
}

// Without a guild, the player is told so and no request goes out. Otherwise no scene is loaded
// here: the callback goes on when the request has ended.
void Lobby::OnClickGuildStrengthManagement() {
  if (!GuildData::IsGuild()) return TellPlayer("IDS_Guild_IsNotJoin");
  AskOnce(Request_Guild_Tower_Info(WorldMap_CM_Protocol::CM_GUILD_TOWER_INFO),
          {*this, [this] { MMOResultOnClickGuildStrengthManagement(); }});
}

// The management scene is opened only if the tower's data is there. Otherwise the player stays and
// gets a message.
void Lobby::ResultOnClickGuildStrengthManagement() {
  if (GuildData::GetGuildTowerInfoDataContainer())
    return CM::LoadLevel(SceneName::GUILD_STRENGTH_MANAGEMENT, false);
  TellPlayer("SysMsg_Invalid_Path_Management_Menu");
}

// Opens the same scene as OnClickTeamManagement, but first records the lobby as the previous
// scene.
void Lobby::OnClickMakeGem() {
  ComeBackHere();
  LoadScene(SceneName::CHARACTER_MANAGEMENT);
}

void Lobby::OnClickMakeSoulstone() {
  ComeBackHere();
  CM::LoadLevel(SceneName::CHARACTER_MANAGEMENT, false);
}

void Lobby::OnClickTowerOfOrdeal() {
  LogMgr::Log(LogEnum::Default, "OnClickTowerOfOrdeal");
}

void Lobby::ResultOnClickStore() {
  CM::LoadLevel(SceneName::STORE, false);
}

// The result can be ignored, because EnterContent itself tells the player why he can't enter.
void Lobby::OnClickWayOfAsceticism() {
  EnterContent(SingleDungeonType::DAYDUNGEON);
}

void Lobby::OnClickPVE() {
  CM::LoadLevel("Level_Pve_01", false);
}

void Lobby::OnClickSingleLobby() {
  // Recorded before the load, since ComeBackHere later copies this name as the scene to return to.
  UserInfo::instance().beforeLobbyName = SceneName::LOBBY;
  CM::LoadLevel(SceneName::LOBBY, false);
}
