// Finds the units of a field by id or node.
#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "net/world_map_packet_manager.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/player_kill.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"

namespace {

using Node = Ref<SceneObject>;

// Searches up the tree, so a node that is only a part of a unit still leads to its controller.
template <class Unit>
Ref<Unit> UnitAt(const Node& node) {
  return node ? node->GetAbove<Unit>(true) : nullptr;
}

template <class Unit>
std::uint32_t IdOf(const Node& node) {
  const auto unit = UnitAt<Unit>(node);
  // 0 stands for "no unit" here and in both versions of `GetTargetObjectID`.
  return unit ? unit->objectID : 0;
}

// Returns true if the player is the hero's friend, or in a safe zone.
bool Spares(const WorldMap_PC_Controller& hero, const WorldMap_PC_Controller& player) {
  // `PKM_GUILDPARTY` spares both the party and the guild, whereas `PKM_PARTY` spares only the
  // party.
  const bool sparesParty = hero.pkMode == PKM_PARTY || hero.pkMode == PKM_GUILDPARTY;
  // The safe zone protects a player in every mode, so it is tested without regard to `pkMode`.
  return WorldMap_FieldManager::InTheSafeZone(player.Object()) ||
         (sparesParty && ThisHero().Of<Party>().Includes(player.objectID, player.nickName)) ||
         (hero.pkMode == PKM_GUILDPARTY && hero.CheckMyGuild(player.guildName));
}

} // namespace

FieldObjectType WorldMap_FieldManager::GetObjectIDType(std::uint32_t id) const {
  // The managers are asked in turn and the first that knows the id decides. A manager that doesn't
  // exist counts as not knowing it, so the answer may be `NONE` while the field is incomplete.
  if (CheckPlayer(id)) return FieldObjectType::PLAYER;
  if (CheckMonster(id)) return FieldObjectType::MONSTER;
  if (CheckGadget(id)) return FieldObjectType::GADGET;
  return gimmickMgr && gimmickMgr->CheckGimmickObject(id) ? FieldObjectType::GIMMICK : FieldObjectType::NONE;
}

bool WorldMap_FieldManager::CheckPlayer(std::uint32_t id) const {
  return playerMgr && playerMgr->CheckPlayer(id);
}

bool WorldMap_FieldManager::CheckLocalPlayer(std::uint32_t id) const {
  return playerMgr && playerMgr->CheckLocalPlayer(id);
}

bool WorldMap_FieldManager::CheckMonster(std::uint32_t id) const {
  return monsterMgr && monsterMgr->CheckMonster(id);
}

Node WorldMap_FieldManager::GetPlayer(std::uint32_t id) const {
  return playerMgr ? playerMgr->GetPlayerTransform(id) : nullptr;
}

Node WorldMap_FieldManager::GetMonster(std::uint32_t id) const {
  return monsterMgr ? monsterMgr->GetMonster(id) : nullptr;
}

Node WorldMap_FieldManager::GetTarget(std::uint32_t id) const {
  const Node player = GetPlayer(id);
  // Players come first: a monster is looked up only if no player has the id.
  return player ? player : GetMonster(id);
}

Node WorldMap_FieldManager::GetTarget(std::uint32_t id, FieldObjectType type) const {
  // Each type other than `PLAYER` is looked up among the monsters, so a gadget's id isn't searched
  // for among gadgets here.
  return type == FieldObjectType::PLAYER ? GetPlayer(id) : GetMonster(id);
}

Ref<WorldMap_PC_Controller> WorldMap_FieldManager::GetPlayerController(std::uint32_t id) const {
  return playerMgr ? playerMgr->GetPlayerController(id) : nullptr;
}

Ref<WorldMap_Monster_Controller> WorldMap_FieldManager::GetMonsterController(std::uint32_t id) const {
  return monsterMgr ? monsterMgr->GetMonsterController(id) : nullptr;
}

Vec3 WorldMap_FieldManager::GetPlayerPosition(std::uint32_t id) const {
  // Without a manager, the result is the origin, which the caller can't tell from a real position
  // there.
  return playerMgr ? playerMgr->GetPlayerPosition(id) : Vec3(0);
}

std::vector<Node> WorldMap_FieldManager::GetActiveMonsters() const {
  return monsterMgr ? monsterMgr->GetActivateMonster() : std::vector<Node>();
}

std::uint32_t WorldMap_FieldManager::GetTargetObjectID(Node node) {
  const auto player = UnitAt<WorldMap_PC_Controller>(node);
  // A node that belongs to neither a player nor a monster gives 0, as does a null node.
  return player ? player->objectID : IdOf<WorldMap_Monster_Controller>(node);
}

std::uint32_t WorldMap_FieldManager::GetTargetObjectID(FieldObjectType type, Node node) {
  if (type == FieldObjectType::PLAYER) return IdOf<WorldMap_PC_Controller>(node);
  // Unlike the version without a type, this one doesn't try the other kind: a monster's node with
  // type `PLAYER` gives 0 unless a player is above it.
  return type == FieldObjectType::MONSTER ? IdOf<WorldMap_Monster_Controller>(node) : 0;
}

bool WorldMap_FieldManager::CheckTargetObject(std::uint32_t /*id*/, Node node) {
  // The id plays no part; the node alone decides.
  return UnitAt<WorldMap_PC_Controller>(node) || UnitAt<WorldMap_Monster_Controller>(node);
}

bool WorldMap_FieldManager::TargetObjectDie(Node node) const {
  // Goes from the node to the id and then asks the managers, so a unit counts only while they
  // still know it.
  const std::uint32_t id = GetTargetObjectID(node);
  if (const auto player = GetPlayerController(id)) return player->IsObjectDie();
  const auto monster = GetMonsterController(id);
  // A target that neither manager knows counts as dead, so a node left over from a removed unit is
  // not treated as alive.
  return !monster || monster->IsObjectDie();
}

bool WorldMap_FieldManager::TargetObjectAlliance(Node node) const {
  const auto monster = GetMonsterController(GetTargetObjectID(node));
  // Only monsters can be allies in this sense; for a player's node the result is false.
  return monster && monster->isAlliance;
}

bool WorldMap_FieldManager::IsOutOfPlay(Node node) const {
  // Must come first, because the protection below concerns only players, while death and alliance
  // also rule out monsters.
  if (TargetObjectDie(node) || TargetObjectAlliance(node)) return true;
  const auto hero = GetLocalPlayerController();
  const auto player = GetPlayerController(GetTargetObjectID(node));
  // Compares the levels of both, but takes the mode and state from the other player only. For a
  // living monster that is no ally, `player` is null and the result is false.
  return hero && player && IsProtected(hero->level, player->level, player->pkMode, player->pkState);
}

bool WorldMap_FieldManager::CannotBeAttacked(Node node) const {
  // Whatever is out of play can't be attacked either. This method adds the hero's own choice: his
  // mode may spare his party or guild.
  if (IsOutOfPlay(node)) return true;
  const auto hero = GetLocalPlayerController();
  const auto player = GetPlayerController(GetTargetObjectID(node));
  // Without a hero, or if the target is a monster, there is nobody to spare and the attack is
  // allowed.
  return hero && player && Spares(*hero, *player);
}

Node WorldMap_FieldManager::GetOrbSource(std::uint32_t id) const {
  // A monster takes precedence; gadgets are tried only if no monster has the id.
  if (const Node monster = GetMonster(id)) return monster;
  const auto gadget = GetActivateGadget(id);
  return gadget ? Ref(gadget->Object()) : nullptr;
}

std::deque<Node>* WorldMap_FieldManager::IdleSkillObjects(std::int32_t skillId) const {
  // Points into the manager's own pool rather than to a copy, so changes by the caller affect
  // everyone who uses it. The pointer must not be kept longer than the manager exists.
  return playerMgr ? &playerMgr->dic_skillPool[skillId] : nullptr;
}

bool WorldMap_FieldManager::InTheSafeZone(const Vec3& position) {
  return GlobalUtil::IsSafeZone(PresentRegion(), position);
}

void WorldMap_FieldManager::GetPlayerPos_Other(std::vector<IconInfo>& list) const {
  // Without a manager, the list stays as the caller passed it. The three methods below treat it
  // the same way.
  if (playerMgr) playerMgr->GetPlayerPos_Other(list);
}

void WorldMap_FieldManager::ActivateMonsterPosList(std::vector<IconInfo>& list) const {
  // The packet manager is not used here, but it must exist or no icons are added.
  if (WorldMap_PacketManager::instance && monsterMgr) monsterMgr->ActiveMonster_PosList(list);
}

void WorldMap_FieldManager::ActivateGadgetPosList(std::vector<IconInfo>& list) const {
  if (WorldMap_PacketManager::instance && gadgetMgr) gadgetMgr->ActiveGadget_PosList(list);
}

void WorldMap_FieldManager::GetGadgetPos(std::vector<IconInfo>& list) const {
  // Unlike `ActivateGadgetPosList`, this works without the packet manager.
  if (gadgetMgr) gadgetMgr->GetGadgetPos(list);
}
