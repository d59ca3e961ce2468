/*
 * Puts heroes into a field and takes them out again, reusing figures and name plates. OnCreate
 * fills the pools; the own hero is built as a separate unit, while other heroes borrow a pooled
 * figure in CreatePlayer and return it in LeaveOut. Register enters both kinds in the maps by id
 * and by name, through which later calls find them. If the own hero already exists, his
 * CreatePlayer brings him up to date instead of building another. OnFrame shows or hides figures
 * by their distance from the own hero.
 */
#include "world/field/world_map_player_manager.h"

#include "combat/cameras/camera_manager.h"
#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/settings/game_option.h"
#include "engine/physics/mover.h"
#include "engine/scene/assets.h"
#include "engine/scene/kind.h"
#include "engine/scene/scene.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "player/social/party.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/scene_setup.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_network_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/npc_lobby_controller.h"
#include "world/windows/ui_world_die.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

struct PooledClass {
  std::uint32_t id;
  std::string_view name;
};

// The order matters: the index of a class here also picks its entry in the field's `prefabs`. The
// name just labels the pool's node, as in "Unit_warrior_Pool".
constexpr std::array<PooledClass, 4> pooledClasses{
    {{10101001, "warrior"}, {10102001, "Macho"}, {10103001, "archer"}, {10104001, "sorcerer"}}};
// Four classes with five figures each make 20 at the start, if all templates load. Neither number
// is a limit, since more are made when a queue runs dry.
constexpr int figuresOfClass = 5, platesAtStart = 10;
constexpr Vec3 parkedFigure{-1000, 0, -1000}, parkedPlate{1000, 0, 1000};
constexpr float dropHeight = 100; // height from which a figure is put onto the ground
constexpr float playerSightBonus = 5; // metres by which players are seen from farther away than NPCs

// Returns the size of `pooledClasses` for a class without a pool.
std::size_t IndexOf(std::uint32_t heroClass) {
  return std::ranges::find(pooledClasses, heroClass, &PooledClass::id) - pooledClasses.begin();
}

// Gives an empty path if the table or the row is missing; OnCreate then leaves the pool without a
// template.
std::string TemplatePathOf(std::uint32_t heroClass) {
  const auto* row =
      TableManager::instance ? TableManager::instance->tableBaseCharacter.GetData(heroClass) : nullptr;
  return row ? row->ingameprefabPath + "_Network" : "";
}

Ref<UI_WorldMapNickName> NewPlate() {
  const auto field = WorldMap_FieldManager::instance;
  // Without the prefab or the map window there is no plate, so callers must cope with an empty
  // result.
  if (!field || !field->nickNamePrefab || !UI_WorldMap::instance) return {};
  const auto plate =
      field->nickNamePrefab->CopyUnder(UI_WorldMap::instance->GetTranNickName(), SceneObject::Place::Zero);
  plate->SetActive(false);
  return plate->Get<UI_WorldMapNickName>();
}

// Returns a hero for trying out a field without a server.
CSPACKET_HEROINFO OfflineHero() {
  CSPACKET_HEROINFO hero;
  hero.nickName = "Local";
  hero.character = 10104001;
  hero.hp = 500;
  hero.maxHp = 1000;
  hero.selectSkills = {3501, 3504, 3510, 3510, 3510};
  hero.moveSpeed = 2.3f;
  hero.attackSpeed = 1.2f;
  return hero;
}

void AimCameraAt(SceneObject& hero) {
  if (GlobalUtil::GetUseFreeCamera()) {
    if (MainCameraManager::instance) MainCameraManager::instance->SetCameraTarget(hero);
  } else if (const auto camera = CameraManager::instance) {
    camera->Object().SetPosition(hero.Position());
    camera->SetCameraTarget(hero);
  }
}

// Handles a message that was lost with the connection, as if it arrived now.
template <class Message>
void HandleLate(const WorldMap_PC_Controller& hero, WorldMap_SM_Protocol id) {
  // Apart from the protocol id, only the hero's id is filled in; other fields keep what the
  // constructor gives them.
  const auto update = std::make_shared<Message>(id);
  update->objectID = hero.objectID;
  WorldMap_FieldManager::instance->PacketProcess(update);
}

// Revives the hero. Also ends the warp that should have followed, because its messages were lost too.
void Rise(WorldMap_PC_Controller& hero) {
  HandleLate<Receive_HeroResurrection>(hero, WorldMap_SM_Protocol::FIELD_SM_HERO_RESURRECTION);
  hero.SetIsWarp(false, WorldMap_PC_Controller::noWarp);
  if (UserInfo::instance().revival) hero.ShowDeadGuid();
}

// Updates the player's hero after a lost connection.
void CatchUp(WorldMap_PC_Controller& hero, const CSPACKET_HEROINFO& info) {
  hero.Object().SetPosition(
      GlobalUtil::GetWorldMapStartPosition({info.pos.x, 0, info.pos.z}, Vec3(0), dropHeight));
  hero.buffState->AllBuffClear(); // the server sends the running buffs again
  hero.SetAutoQuickSlot(); // uses potions and talismans once the buffs have arrived
  // Read both now, since Rise and SetUnitHP may change what IsDead() returns. Alive to alive needs
  // just the new health; dead to alive calls Rise; alive to dead replays the death message; dead
  // to dead only tells the death window.
  const bool wasDead = hero.IsDead(), isDead = info.hp == 0;
  if (wasDead && !isDead) Rise(hero);
  // Comes after Rise, so that the server's numbers replace whatever the revival set.
  hero.unitData->SetUnitHP(static_cast<int>(info.hp), static_cast<int>(info.maxHp));
  if (UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->SetHp(hero.unitData->hp, hero.unitData->maxHp, false);
  if (!isDead) return;
  if (!wasDead) return HandleLate<Receive_ObjectDie>(hero, WorldMap_SM_Protocol::FIELD_SM_DIE);
  if (UI_WorldDie::instance) UI_WorldDie::instance->TakeRefusal(); // the answer to a paid revival was lost
}

void ShowOnHud(const WorldMap_PC_Controller& hero, const CSPACKET_HEROINFO& info) {
  if (UserInfo::instance().Character) {
    std::array<std::int32_t, 5> skills{};
    std::ranges::copy(info.selectSkills, skills.begin());
    UI_ButtonIcons::SetButtonIcon(info.character, skills);
    UI_ButtonIcons::SetButtonIcon(E_BUTTONS::CHARGE, hero.unitData->chargetAttackID);
    if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
  }
  if (UI_UserInfo_mmo::instance)
    UI_UserInfo_mmo::instance->SetWorldUserInfo(info.character, info.hp, info.maxHp, info.level);
}

} // namespace

void WorldMap_PlayerManager::OnCreate() {
  Object().name = "Players_Pool";
  const Ref<SceneObject> pools = NewObject("Unit_Pool", Object());
  for (const auto& [id, name] : pooledClasses) {
    FigurePool& pool = playerPools[id];
    pool.node = NewObject(fmt::format("Unit_{}_Pool", name), pools);
    if (const std::string path = TemplatePathOf(id); !path.empty()) pool.unitPrefab = LoadTemplate(path);
    while (pool.unitPrefab && pool.idle.size() < figuresOfClass) pool.idle.push_back(pool.NewFigure());
  }
  for (int count = 0; count < platesAtStart; ++count) {
    if (const auto plate = NewPlate()) nickNameQueue.push_back(plate);
  }
  OnChange(*this, Change::Party, [this] {
    for (const auto& [id, player] : playersById) {
      if (player) player->SetGroup(GroupOf(*player));
    }
    if (const Player hero = GetLocalPlayerController()) hero->SparePicked();
  });
  OnChange(*this, Change::Guild, [this] {
    SetGuild(GetLocalPlayerObjId(), GuildData::Badge());
    for (const auto& [id, player] : playersById) {
      if (!player) continue;
      player->SetGroup(GroupOf(*player));
      player->RefreshPKState(); // the other player's guild may be hostile now
    }
  });
}

Ref<SceneObject> WorldMap_PlayerManager::FigurePool::NewFigure() const {
  const Ref<SceneObject> figure = unitPrefab->CopyUnder(node);
  figure->SetPosition(parkedFigure);
  figure->SetActive(true);
  if (const auto body = figure->Get<Mover>()) body->SetEnabled(false);
  return figure;
}

void WorldMap_PlayerManager::Initialize(Ref<SceneObject> startPoint) {
  playerStartTransform = startPoint;
  // Without a packet manager no server will send a hero. The start point must be stored before
  // this, because CreatePlayer hands it to the new unit.
  if (!WorldMap_PacketManager::instance) CreatePlayer(OfflineHero(), true);
  npcPool = NewObject("NPC_Pool");
  CreateNPCPlayer();
}

void WorldMap_PlayerManager::OnDestroy() {
  if (npcPool) npcPool->Destroy();
  // Destroy the plates here: they are part of the HUD, which outlives the field.
  for (const auto& [id, player] : playersById) {
    // Plates in use join the idle ones, so that one loop destroys both.
    if (player) nickNameQueue.push_back(player->nickCom);
  }
  for (const auto& plate : nickNameQueue) {
    if (plate) plate->Object().Destroy();
  }
}

void WorldMap_PlayerManager::CreatePlayer(const CSPACKET_HEROINFO& info, bool /*localPlayer*/) {
  const auto field = WorldMap_FieldManager::instance;
  if (!field || info.character == 0) return;
  // The own hero exists already, so this is fresh data after a lost connection, maybe with another
  // object id. The old entries must go first, as Register doesn't replace entries, and the new id
  // must be in place before CatchUp, whose late messages are addressed by it.
  if (const Player hero = GetLocalPlayerController()) {
    playersById.erase(hero->objectID);
    playerNicks.erase(hero->nickName);
    localHeroInfo = info;
    hero->objectID = info.object_id;
    Register(*hero, info);
    return CatchUp(*hero, info);
  }
  const std::size_t index = IndexOf(info.character);
  // Taking the smaller size covers a field with fewer prefabs: the archer has index 2, so with two
  // prefabs it isn't listed and a null prefab is passed along with the path.
  const bool isListed = index < std::min(pooledClasses.size(), field->prefabs.size());
  const auto figure =
      GlobalUtil::CreateWorldMapUnit(isListed ? field->prefabs[index] : nullptr, info, Object(),
                                     playerStartTransform, TemplatePathOf(info.character));
  if (!figure) return;
  figure->SetActive(true);
  // The unit comes with the controller for other players' heroes; it is swapped for the own
  // hero's.
  const auto remote = figure->Get<WorldMap_PC_NetworkController>();
  if (!remote) return;
  remote->SetEnabled(false); // disable it now, because Remove() only takes effect at the end of the frame
  remote->Remove();
  auto& hero = figure->Add<WorldMap_PC_Controller>();
  AimCameraAt(*figure);

  // Stored before Initialize, so that GetLocalPlayerObjId() already gives this hero's id if it is
  // asked for there.
  localHeroInfo = info;
  hero.Initialize(info, FetchPlayerNickName());
  hero.SetPkPoint(static_cast<int>(UserInfo::instance().GetGoods(WealthType::PKPoint)));
  hero.SetPKTime(info.pkTime);
  Register(hero, info);
  ShowOnHud(hero, info);
  if (!field->IsDungeon) CreateQuestManager(info.level);
  LiftCovers();
}

void WorldMap_PlayerManager::CreatePlayer(const CSPACKET_HEROINFO& userData) {
  const std::uint32_t id = userData.object_id;
  // The checks that can reject a hero by his data come before FetchFigure, because that takes a
  // figure out of its pool.
  if (CheckLocalPlayer(id)) return;
  if (playersById.contains(id)) return LogWarning("Create Fail. already Player Unit");
  if (userData.character == 0) return;
  const Ref<SceneObject> figure = FetchFigure(userData.character);
  const auto player = figure ? figure->Get<WorldMap_PC_NetworkController>() : nullptr;
  if (!player) return;
  figure->SetPosition(
      GlobalUtil::GetWorldMapStartPosition({userData.pos.x, 0, userData.pos.z}, Vec3(0), dropHeight));
  figure->SetActive(true); // the figure may have been hidden when its last hero left
  player->Initialize(userData, FetchPlayerNickName());
  Register(*player, userData);
  const Player hero = GetLocalPlayerController();
  if (const auto body = figure->Get<Mover>(); body && hero && hero->targetDetectArea)
    hero->targetDetectArea->AddInAllTarget(*body);
  // Riding needs both values: vehicle 7 with vehicleOn 0 leaves the hero on foot. ReleaseVehicle
  // is called even for a hero who never rode, since a reused figure may have had a rider before.
  // Both calls go by id, so they must follow Register.
  userData.vehicleID != 0 && userData.vehicleOn == 1 ? SetVehicle(id, userData.vehicleID)
                                                     : ReleaseVehicle(id);
}

void WorldMap_PlayerManager::CreatePlayer(std::uint32_t objectID) {
  if (const auto found = dic_userData.find(objectID); found != dic_userData.end())
    CreatePlayer(found->second);
}

void WorldMap_PlayerManager::Register(WorldMap_PC_Controller& player, const CSPACKET_HEROINFO& info) {
  // Neither map replaces an entry that exists, so whoever registers a hero anew must erase the old
  // id and name first.
  playersById.try_emplace(info.object_id, player);
  playerNicks.try_emplace(info.nickName, info.object_id);
}

Ref<SceneObject> WorldMap_PlayerManager::FetchFigure(std::uint32_t heroClass) {
  const auto found = playerPools.find(heroClass);
  if (found == playerPools.end() || !found->second.unitPrefab) {
    LogWarning("FAIL");
    return {};
  }
  FigurePool& pool = found->second;
  const Ref<SceneObject> figure = TakeIdle(pool.idle);
  // An empty pool grows by one figure, which joins the idle ones when its hero leaves.
  return figure ? figure : pool.NewFigure();
}

Ref<UI_WorldMapNickName> WorldMap_PlayerManager::FetchPlayerNickName() {
  Ref<UI_WorldMapNickName> plate;
  // An empty queue is normal and leads to a new plate. An empty entry in the queue is logged, then
  // replaced in the same way.
  if (!nickNameQueue.empty()) {
    plate = TakeOldest(nickNameQueue);
    if (!plate) LogWarning("Nick Name Is Null. Current Pos = Fetch_PlayerNickName.Dequeue()");
  }
  if (!plate) plate = NewPlate();
  if (plate) plate->Object().SetLocalPosition(parkedPlate);
  return plate;
}

// Hands the hero's plate and figure back and removes him from both maps. His record in
// dic_userData stays, so CreatePlayer(objectID) can bring him back.
void WorldMap_PlayerManager::LeaveOut(std::uint32_t objectID) {
  const Player player = GetPlayerController(objectID);
  if (!player || CheckLocalPlayer(objectID)) return;
  playerNicks.erase(player->nickName);
  if (const auto plate = player->nickCom) {
    plate->Object().SetActive(false);
    nickNameQueue.push_back(plate);
  }
  // The class decides which pool gets the figure. Read it before ResetUnit(), which may clear the
  // unit's data.
  const std::uint32_t heroClass = player->unitData->unitId;
  player->ResetUnit();
  playerPools[heroClass].idle.emplace_back(player->Object());
  if (const auto hero = GetLocalPlayerController(); hero && hero->targetDetectArea)
    hero->targetDetectArea->RemoveInAllTarget(*player);
  playersById.erase(objectID);
}

bool WorldMap_PlayerManager::SectorRemovePlayer(std::uint32_t objectID) {
  // False means that the id had no entry. For the own hero the result is true, although LeaveOut
  // keeps him.
  if (!playersById.contains(objectID)) return false;
  LeaveOut(objectID);
  if (const auto scan = UI_SelectPlayerForPKScan::instance) scan->RemoveTarget(objectID);
  return true;
}

void WorldMap_PlayerManager::LocalPlayerWarp() {
  // Loops over a copy, because LeaveOut erases from playersById.
  for (const auto players = playersById; const auto& [id, player] : players) LeaveOut(id);
}

// Unlike LocalPlayerWarp, this drops the own hero as well, so playersById no longer holds him
// afterwards.
void WorldMap_PlayerManager::ReleaseAll() {
  for (const auto& [id, player] : playersById) {
    if (player) player->Deactivate();
  }
  playersById.clear();
  playerNicks.clear();
}

void WorldMap_PlayerManager::OnFrame() {
  const Player hero = GetLocalPlayerController();
  if (!hero || !GameOption::instance) return;
  const auto sight = static_cast<float>(GameOption::instance->maxEyesight);
  const auto isWithin = [eye = hero->Object().Position()](const Component& unit, float range) {
    return glm::distance(unit.Object().Position(), eye) < range;
  };
  for (const auto& [id, npc] : npcs.dic_npcs) {
    if (npc) npc->Object().SetActive(isWithin(*npc, sight));
  }
  const Party& party = ThisHero().Of<Party>();
  // With an eyesight of 30, an NPC at 32 metres is hidden but a player is shown; at 36 the player
  // is hidden too, unless he is in the party. The own hero is in this loop as well, at distance 0.
  for (const auto& [id, player] : playersById) {
    if (player)
      player->Object().SetActive(isWithin(*player, sight + playerSightBonus) ||
                                 party.Includes(id, player->nickName));
  }
}
