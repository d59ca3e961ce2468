/*
 * Runs the life of a town scene. OnCreate publishes the instance and makes the pools, OnEnable
 * sets up name plates, NPCs, the message handler and the portals, and OnStart either asks the
 * server who is in the town or just listens. Messages arrive through the handler that Listen sets
 * and go to PacketProcess. The connection outlives the scene, and the state of its
 * packetProcessLock links Connect with OnStart. Without a connection, the network steps are
 * skipped and a made-up local hero is created.
 */
#include "world/town/world_map_lobby.h"

#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/base/date.h"
#include "engine/scene/assets.h"
#include "engine/scene/kind.h"
#include "engine/scene/scene.h"
#include "net/world_map_packet_manager.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "player/social/party.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/hero_class.h"
#include "world/field/scene_setup.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/world_hero.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"

COMPONENT(WorldMapLobby);

namespace {

void StartPortals() {
  // A town without this group is passed over silently. A group that lacks its manager is logged.
  const Ref<SceneObject> group = FindObject("Potal_Triggers");
  if (!group) return;
  const auto portals = group->Get<WorldMap_PortalManager>();
  if (!portals) return LogWarning("Potal_Triggers of this town has no WorldMap_PortalManager");
  portals->Initialize(0);
}

} // namespace

// Layouts refer to members and operations by the quoted names, so a changed string breaks that
// link although the code still compiles.
void WorldMapLobby::Describe(Kind<WorldMapLobby>& kind) {
  kind.Member("startPoint", &WorldMapLobby::startPoint);
  kind.Member("prefabs", &WorldMapLobby::prefabs);
  kind.Member("obj_wall", &WorldMapLobby::obj_wall);
  kind.Operation("OnClickGoToLobby", &WorldMapLobby::OnClickGoToLobby);
  kind.Operation("OnClickGoToGuildLobby", &WorldMapLobby::OnClickGoToGuildLobby); // no layout calls this
  kind.Operation("OnClickGoToFieldMap1", &WorldMapLobby::OnClickGoToFieldMap1);
  kind.Operation("OnClickGoToFieldMap2", &WorldMapLobby::OnClickGoToFieldMap2);
}

void WorldMapLobby::OnCreate() {
  LogMgr::Log(LogEnum::Default, "LOBBY AWAKE :::: {}", FormatDate(LocalNow(), "yyyy-MM-dd HH:mm:ss"));
  instance = *this;
  playersPool = NewObject("Player_Pool");
  npcPool = NewObject("NPC_Pool");
  // Looks the hero up at the time of the change, so a change that comes before he exists does
  // nothing.
  OnChange(*this, Change::Guild, [this] {
    if (const auto hero = GetLocalPlayerController()) hero->SetGuild(GuildData::Badge());
  });
}

void WorldMapLobby::OnEnable() {
  ThisHero().Of<Party>().BeginScene();
  if (UI_WorldMap::instance) UI_WorldMap::instance->Initialize();
  nickNamePrefab = LoadTemplate("Prefabs/OutGame/CommonLobby/NickName");
  // Runs before Listen, so that the name plates and NPCs exist before this town's handler can
  // receive a message.
  Initialize();
  StartRoutine(LoadSoundManager());
  Connect();
  Listen();
  StartPortals();
  MakeFreeCamera();
}

void WorldMapLobby::Initialize() {
  nickNameManager = std::make_shared<WorldMap_NickNameManager>();
  nickNameManager->Initialize();
  if (!WorldMap_PacketManager::instance) { // the scene was started without a server, to try it out
    CSPACKET_LOBBY_HEROINFO hero;
    hero.nickName = "Local";
    hero.character = static_cast<std::uint32_t>(E_CHARACTER::LONG_SWARD);
    CreatePlayer(hero, true);
  }
  npcs.Create(npcPool);
}

// If the connection is locked, the last scene has passed it on to this one.
void WorldMapLobby::Connect() {
  const auto connection = WorldMap_PacketManager::instance;
  if (!connection) return;
  if (!connection->packetProcessLock) return connection->Connect();
  // Returns with the connection still locked. OnStart sees the lock, empties the player maps and
  // asks the server for the players.
  if (connection->preSceneName == SceneName::CHARACTER_SELECT) return;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // The lock also stays in the two guild scenes. In GUILD, OnStart asks for the players with or
  // without it; in GUILDLOBBY, the lock decides.
  if (scene != E_SceneType::GUILDLOBBY && scene != E_SceneType::GUILD) connection->PacketProcessLock(false);
}

// Sets a handler that does nothing once the town is destroyed: the connection keeps it until the next scene
// sets its own.
void WorldMapLobby::Listen() {
  if (!WorldMap_PacketManager::instance) return;
  WorldMap_PacketManager::instance->SetPacketProcess([town = Ref<WorldMapLobby>(*this)](const auto& message) {
    if (town) town->PacketProcess(message);
  });
}

void WorldMapLobby::AskForPlayers() {
  const auto connection = WorldMap_PacketManager::instance;
  if (!connection) return;
  // Unlocks and sets the handler before the request goes out, so that this town's handler is in
  // place for the answer.
  connection->PacketProcessLock(false);
  Listen();
  connection->SendPacket(Request_LobbyInfo(WorldMap_CM_Protocol::LOBBY_CM_LOBBYINFO));
}

void WorldMapLobby::OnStart() {
  vehicleManager = Object().GetOrAdd<VehicleManager>();
  vehicleManager->Initialize();
  // Returns early, so the guild scene keeps its player maps and leaves the minimap as it is.
  if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILD) return AskForPlayers();
  if (WorldMap_PacketManager::instance && WorldMap_PacketManager::instance->packetProcessLock) {
    dic_players.clear();
    dic_players_nick.clear();
    AskForPlayers();
  } else {
    Listen();
  }
  if (const auto minimap = UI_WorldMiniMap::instance) {
    minimap->SetZoneNumber(0);
    minimap->UpdateSafeZone(true);
  }
}

void WorldMapLobby::OnFrame() {
  if (nickNameManager) nickNameManager->Update();
}

void WorldMapLobby::OnDestroy() {
  dic_players.clear();
  dic_players_nick.clear();
  for (const Ref<SceneObject>& pool : {playersPool, npcPool}) {
    if (pool) pool->Destroy();
  }
  nickNamePrefab = {};
  // The next town may already have registered itself in OnCreate. Its entry must stay.
  if (instance.Get() == this) instance = {};
  StopAllRoutines();
  // Empties the member before the manager is destroyed, so nothing that runs meanwhile finds it
  // half destroyed through the town.
  if (const auto plates = std::exchange(nickNameManager, nullptr)) plates->Destroy();
}

int WorldMapLobby::GetNPCID_PlayerCloser() const {
  // Without the player's own hero there is no position to measure from, so the result is the same
  // as if no NPC were near.
  return GetLocalPlayerController() ? npcs.NearestTo(GetLocalPlayerPosition(), DETECT_NPC_RADIUS) : -1;
}

void WorldMapLobby::Visible_CollisionWall(bool visible) {
  if (obj_wall) obj_wall->SetActive(visible);
}

void WorldMapLobby::CreateQuestManager(int level) {
  StartQuestGuide(level);
}
