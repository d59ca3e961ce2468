/*
 * Runs the life of a field from creation to destruction. OnCreate makes the parent objects,
 * OnEnable finds the start point, builds the managers below those parents and opens the
 * connection, and OnStart takes over the message handler or asks for the zone again. The portal
 * key in the store and the exit flag in UserInfo carry facts over from the previous scene.
 * Messages from the connection reach PacketProcess through a handler bound to this field.
 */
#include "world/field/world_map_field_manager.h"

#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "engine/scene/kind.h"
#include "engine/scene/scene.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/field_objects.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"
#include "world/field/scene_setup.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/travel/vehicle_manager.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"

COMPONENT(WorldMap_FieldManager);

namespace {

constexpr const char* portalKey = WorldMap_PortalManager::portalKey;

void StartPortals() {
  // Makes sure that the key has a value, as CreateManagers reads it too when it looks for the
  // dungeon.
  if (!Store().Has(portalKey)) Store().SetInt(portalKey, 0); // 0: the hero hasn't come by a portal
  const Ref<SceneObject> group = FindObject("PortalGroup");
  if (!group) return;
  const auto portals = group->Get<WorldMap_PortalManager>();
  if (!portals) return LogWarning("NotFound Portal Manager Component");
  portals->Initialize(Store().GetInt(portalKey));
}

// Returns a handler that does nothing once the field is destroyed: the connection keeps it until the next
// scene sets its own.
WorldMap_PacketManager::GamePacketProcess HandlerOf(Ref<WorldMap_FieldManager> field) {
  return [field](const std::shared_ptr<ReceivePacket>& message) {
    if (field) field->PacketProcess(message);
  };
}

} // namespace

void WorldMap_FieldManager::Describe(Kind<WorldMap_FieldManager>& kind) {
  kind.Member("startPoint", &WorldMap_FieldManager::startPoint);
  kind.Member("lst_FieldArea", &WorldMap_FieldManager::lst_FieldArea);
  kind.Member("IsDungeon", &WorldMap_FieldManager::IsDungeon);
  kind.Member("prefabs", &WorldMap_FieldManager::prefabs);
  kind.Operation("OnClickFieldLeave", &WorldMap_FieldManager::OnClickFieldLeave);
}

void WorldMap_FieldManager::OnCreate() {
  // Both pointers name this object, so code that knows only FightField reaches the same field.
  FightField::instance = instance = *this;
  // The parents must exist before CreateManagers, which attaches the player and monster managers
  // to them.
  poolObject = NewObject("Unit_Pool");
  playerObject = NewObject("", poolObject);
  monsterObject = NewObject("", poolObject);
}

void WorldMap_FieldManager::OnEnable() {
  ThisHero().Of<Party>().BeginScene();
  if (UI_WorldMap::instance) UI_WorldMap::instance->Initialize();
  nickNamePrefab = LoadTemplate("Prefabs/OutGame/CommonLobby/NickName");
  StartPortals();
  // A start point set in the scene takes precedence over the search by name. If there is neither,
  // OnEnable stops before it creates managers or connects.
  if (!startPoint) startPoint = FindObject("StartPoint");
  if (!startPoint)
    return LogMgr::LogError(LogEnum::Default, "[WorldMap_FieldManager : Awake] Not Found Start Point");
  // Enabling the field again must not build a second set of managers.
  if (!playerMgr) CreateManagers();
  IsLoadingDungeon = Ready_Dungeon = false;
  IsExitDungeon = UserInfo::instance().exitDungeon;
  // If the connection is locked, the last scene has passed it on to this one.
  if (const auto connection = WorldMap_PacketManager::instance;
      connection && !connection->packetProcessLock) {
    // The handler is set before connecting, so that it is in place for the first message.
    connection->SetPacketProcess(HandlerOf(*this));
    connection->Connect();
  }
  MakeFreeCamera();
}

// The order matters: the player manager needs the start point that OnEnable has found, and the
// dungeon id must be settled before the monster and gadget managers are set up with it.
void WorldMap_FieldManager::CreateManagers() {
  nickNameMgr = std::make_shared<WorldMap_NickNameManager>();
  nickNameMgr->Initialize();
  playerMgr = playerObject->Add<WorldMap_PlayerManager>();
  playerMgr->Initialize(startPoint);
  gimmickMgr = Object().Add<WorldMap_GimmickManager>();
  gimmickMgr->Initialize();
  vehicleManager = Object().Add<VehicleManager>();
  vehicleManager->Initialize();

  if (IsDungeon) {
    // The portal that the hero left by names the dungeon. If this gives no positive id, the id is
    // looked up by the loaded scene's reference id instead.
    if (const auto* portal = WorldMap_PortalManager::GetDeparturePortalData(Store().GetInt(portalKey)))
      dungeonID = portal->dungeonID;
    const auto* scene = GlobalUtil::GetApplicationLoaded_SceneInfo();
    if (dungeonID <= 0 && scene) // the hero hasn't come through the dungeon's gate
      dungeonID = WorldMap_PortalManager::GetDungeonID(scene->reference_id);
  }
  // A dungeon whose id stays at 0 is treated like an open field: its monsters get the general
  // setup, and the gadget manager exists but isn't initialized.
  const bool isKnownDungeon = IsDungeon && dungeonID > 0;
  monsterMgr = monsterObject->Add<WorldMap_MonsterManager>();
  isKnownDungeon ? monsterMgr->InitializeDungeon(dungeonID) : monsterMgr->Initialize(0, -1);
  gadgetMgr = NewObject("").Add<WorldMap_GagetManager>();
  if (isKnownDungeon) gadgetMgr->Initialize(dungeonID);
}

void WorldMap_FieldManager::OnStart() {
  const auto connection = WorldMap_PacketManager::instance;
  if (!connection) return;
  if (IsDungeon && dungeonID > 0) IsLoadingDungeon = Ready_Dungeon = false;
  // After a dungeon exit, the players and monsters are cleared and OnStart ends, without setting a
  // handler or requesting a reload. The flag in UserInfo is cleared as well, so the next field
  // doesn't repeat this.
  if (IsExitDungeon) {
    IsExitDungeon = Ready_Dungeon = UserInfo::instance().exitDungeon = false;
    return ReleaseAll();
  }
  if (!connection->packetProcessLock) return connection->SetPacketProcess(HandlerOf(*this));
  // A locked connection comes from the last scene, so its handler is replaced by force. This must
  // come before the reload request, or the answer could go to the old handler.
  connection->SetPacketProcess_Force(HandlerOf(*this));
  connection->SendPacket(Request_ReloadFieldInfo(WorldMap_CM_Protocol::FIELD_CM_ZONE_ALLINFO_RELOAD));
}

void WorldMap_FieldManager::OnFrame() {
  if (nickNameMgr) nickNameMgr->Update();
}

void WorldMap_FieldManager::OnDestroy() {
  nickNamePrefab = {};
  StopAllRoutines();
  // The member is emptied before Destroy runs, so OnFrame finds null from then on and no longer
  // updates the name plates.
  if (const auto plates = std::exchange(nickNameMgr, nullptr)) plates->Destroy();
}

// Either manager can be missing, for example if OnEnable found no start point.
void WorldMap_FieldManager::ReleaseAll() {
  if (playerMgr) playerMgr->ReleaseAll();
  if (monsterMgr) monsterMgr->MonsterAllClear();
}
