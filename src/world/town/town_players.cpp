// The heroes that stand in a town.
#include "combat/cameras/main_camera_manager.h"
#include "combat/heroes/player_parts.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/host/host.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "protocol/field/moves.h"
#include "protocol/guild/castles.h"
#include "protocol/hero/hero_look.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/field/scene_setup.h"
#include "world/town/lobby_camera.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

// Returns null if the town has no template for the class.
Ref<SceneObject> TemplateOf(std::span<const Ref<SceneObject>> prefabs, E_CHARACTER heroClass) {
  // The order must match that of the prefabs. BOW is index 2, so it needs at least three of them.
  constexpr std::array classes{E_CHARACTER::LONG_SWARD, E_CHARACTER::Macho, E_CHARACTER::BOW,
                               E_CHARACTER::SORCERER};
  const auto found = std::ranges::find(classes, heroClass);
  const std::size_t index = found - classes.begin();
  return found != classes.end() && index < prefabs.size() ? prefabs[index] : nullptr;
}

void Dress(const Ref<SceneObject>& figure, std::span<const std::uint32_t> equips,
           std::string_view complaint) {
  // A missing figure is passed over silently, as equipment may arrive for a player who isn't in
  // the town. A figure without PlayerParts is logged.
  if (!figure) return;
  const auto parts = figure->Get<PlayerParts>();
  if (!parts) return LogMgr::LogWarning(LogEnum::Default, complaint);
  parts->ChangeParts(equips);
}

// Shows the floating button of the publisher's service.
void ShowCobrel() {
  LogMgr::Log(LogEnum::Default, "SHOW_COBREL");
  ThisHost().activity->Call("ShowFloatingButton");
}

} // namespace

Ref<WorldMap_PC_LobbyController> WorldMapLobby::GetLocalPlayerController() const {
  // Goes by the hero's own flag and not by localUserObjectID, so it doesn't depend on that ID
  // being current.
  for (const auto& [id, player] : dic_players) {
    if (player && player->isLocalPlayer) return player;
  }
  return {};
}

Ref<WorldMap_PC_LobbyController> WorldMapLobby::GetPlayerInfo(std::uint32_t id) const {
  // Uses find, since the index operator would add an empty entry for an unknown ID. An entry may
  // also hold null, so callers have to check the result either way.
  const auto found = dic_players.find(id);
  return found == dic_players.end() ? nullptr : found->second;
}

Ref<SceneObject> WorldMapLobby::GetPlayerPosition(std::uint32_t id) const {
  const auto player = GetPlayerInfo(id);
  return player ? Ref(player->Object()) : nullptr;
}

Vec3 WorldMapLobby::GetLocalPlayerPosition() const {
  const auto hero = GetLocalPlayerController();
  // The origin also stands for "no hero yet"; callers can't tell the two apart.
  return hero ? hero->Object().Position() : Vec3(0);
}

int WorldMapLobby::GetLocalCharacter_PreLevel() const {
  // This is the account's level. The hero's own level field may lag behind until LevelUp copies
  // it.
  return UserInfo::instance().GetLevel();
}

void WorldMapLobby::CreatePlayer(const CSPACKET_LOBBY_HEROINFO& info, bool localUser) {
  // Heroes are not created here in a guild scene.
  if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILD) return;
  if (localUser) {
    DestroyOtherPlayer(info.object_id); // the town's list may have added him as another player
    // after a reconnection, the hero may have a new id
    if (info.object_id != localUserObjectID) RemovePlayer(localUserObjectID);
  }
  // A hero who is already present isn't built again. Another player only gets his new level and
  // job step, and the player's own hero is left as he is.
  if (const auto known = GetPlayerInfo(info.object_id)) {
    if (known->isLocalPlayer) return;
    known->level = info.level;
    return known->SetJobStep(info.jobStep);
  }
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(info.character);
  if (!row) return;
  const auto heroClass = static_cast<E_CHARACTER>(info.character);
  const Ref<SceneObject> figure = GlobalUtil::CreateWorldMapUnit(
      TemplateOf(prefabs, heroClass), info, playersPool, startPoint, row->outgameprefabPath + "_Network");
  if (!figure) return;
  figure->SetActive(true);
  const auto player = figure->Get<WorldMap_PC_LobbyController>();
  // Initialize runs before the hero is listed, so lookups by ID find him already set up.
  player->Initialize(info, localUser);
  dic_players[info.object_id] = player;

  const auto parts = figure->Get<PlayerParts>();
  if (!parts) return;
  parts->ChangeParts(heroClass,
                     CommonMethod::GetCurrentCharEquipInfo(info.equip, info.costume, info.nCostumeShow));
  dic_players_nick.emplace(info.nickName, info.object_id);
  if (localUser) Welcome(*player, row->chargeAttackID);
}

// Shows the town, and makes the camera and buttons follow the player's own hero.
void WorldMapLobby::Welcome(WorldMap_PC_LobbyController& hero, std::int32_t chargeAttackID) {
  LiftCovers();
  // The free camera is run by the camera manager. Otherwise the town's own Camera_Test follows the
  // hero, the kind of camera for which name tags have fixed places.
  if (GlobalUtil::GetUseFreeCamera()) {
    if (MainCameraManager::instance) MainCameraManager::instance->SetCameraTarget(hero.Object());
  } else if (const auto camera = Object().GetBelow<Camera_Test>()) {
    camera->Init(hero.Object());
  }
  UI_ButtonIcons::SetButtonIcon(E_BUTTONS::CHARGE, chargeAttackID);
  if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
  ShowCobrel();
}

void WorldMapLobby::RemovePlayer(std::uint32_t id) {
  if (const auto player = GetPlayerInfo(id)) {
    // The controller cleans up while its object still exists. The entry is erased even if it held
    // null.
    player->Destroy();
    player->Object().Destroy();
  }
  dic_players.erase(id);
}

bool WorldMapLobby::DestroyOtherPlayer(std::uint32_t id) {
  const auto player = GetPlayerInfo(id);
  // The player's own hero is refused, so messages about other players can't remove him. The result
  // tells whether anyone was removed.
  if (!player || player->isLocalPlayer) return false;
  RemovePlayer(id);
  return true;
}

void WorldMapLobby::DeleteAllOtherPlayer() {
  if (dic_players.empty()) return;
  // Loops over a copy, because RemovePlayer erases from dic_players and would invalidate the
  // iterator of the running loop.
  for (const auto players = dic_players; const auto& [id, player] : players) {
    if (id != localUserObjectID) DestroyOtherPlayer(id);
  }
  // Rebuilt from the stored name and ID, so that chat still finds the player's own hero.
  dic_players_nick = {{localUserNickName, localUserObjectID}};
}

void WorldMapLobby::LeaveOutLobby(const Receive_Leave& leave) {
  // RemovePlayer doesn't touch the nickname index, so the name is erased here, while the player
  // can still be asked for it.
  if (const auto player = GetPlayerInfo(leave.objectID)) dic_players_nick.erase(player->nickName);
  RemovePlayer(leave.objectID);
}

void WorldMapLobby::RenamePlayer(std::uint32_t id, const std::string& nickName) {
  const auto player = GetPlayerInfo(id);
  if (!player) return;
  // Must come before SetNickName, which overwrites the old name that serves as the key.
  dic_players_nick.erase(player->nickName);
  dic_players_nick[nickName] = id;
  // DeleteAllOtherPlayer rebuilds the index from this copy, so it has to follow the change.
  if (player->isLocalPlayer) localUserNickName = nickName;
  player->SetNickName(nickName);
}

void WorldMapLobby::SetPlayerMovePacket(const std::shared_ptr<ReceivePacket>& move) {
  const auto player = GetPlayerInfo(move->objectID);
  // The player's own hero is moved directly by MoveInput. Reports about him are dropped rather
  // than queued.
  if (player && !player->isLocalPlayer) player->PacketProcess(move);
}

void WorldMapLobby::SetPlayerLobbyWarpPacket(const std::shared_ptr<ReceivePacket>& warp) {
  const auto player = GetPlayerInfo(warp->objectID);
  const auto move = std::dynamic_pointer_cast<Receive_Move>(warp);
  // Unlike ordinary moves, a warp also applies to the player's own hero. A packet of another type
  // makes the cast null and is ignored.
  if (player && move) player->Received_HeroWarpPacket(*move);
}

void WorldMapLobby::ChangePlayerParts(const Receive_HeroEquip& change) {
  Dress(GetPlayerPosition(change.equips.objectID), change.equips.equips,
        "[WorldMapLobby : CreatePlayer] Player Parts is Null");
}

void WorldMapLobby::ChangePlayerParts(std::uint32_t id, std::span<const std::uint32_t> equips) {
  Dress(GetPlayerPosition(id), equips, "Player Parts is Null");
}

void WorldMapLobby::ShapeffectChange(std::uint32_t id, int num, int armorlevel) {
  // num is the weapon's level; without a glow from the weapon, armorlevel has no effect.
  if (const auto player = GetPlayerInfo(id)) player->SetEnchantEff(num, armorlevel);
}

void WorldMapLobby::UpdatePlayersWing() {
  for (const auto& [id, player] : dic_players) {
    if (player) player->UpdateWing();
  }
}

// Updates which castle the players' guilds hold. Without a guild in the message, nobody holds it.
void WorldMapLobby::UpdateCastleTitle(const Receive_CastleOccupyWarWinnerInfo& winner) {
  for (const auto& [id, player] : dic_players) {
    if (!player) continue;
    // If guild B takes castle 3 from guild A, B's players get 3, and A's, who had 3, go back to 0.
    // Holders of other castles keep theirs. The test for an empty name matters because players
    // without a guild would otherwise match a message without one.
    if (!winner.guildName.empty() && player->guildName == winner.guildName) {
      player->guildOccupyCastleID = winner.castleID;
    } else if (std::cmp_equal(player->guildOccupyCastleID, winner.castleID)) {
      player->guildOccupyCastleID = 0;
    }
    player->SetTitleCastleInfo(player->guildGrade, player->guildOccupyCastleID);
  }
}

void WorldMapLobby::UpdateUserProfile() {
  if (const auto hero = GetLocalPlayerController()) hero->SetMaxHP();
}

void WorldMapLobby::UpdateUserProfile(int hp, int maxHp) {
  if (const auto hero = GetLocalPlayerController()) hero->SetHP(hp, maxHp);
}

void WorldMapLobby::SetSpeechBubble(const std::string& nick, const ChatMessage& message) {
  const auto found = dic_players_nick.find(nick);
  // An ID of 0 counts as no player. Hidden heroes get no bubble either, as checked below.
  if (nick.empty() || found == dic_players_nick.end() || found->second == 0) return;
  const auto player = GetPlayerInfo(found->second);
  if (player && player->Object().Active()) player->SetSpeechBubble(message);
}
