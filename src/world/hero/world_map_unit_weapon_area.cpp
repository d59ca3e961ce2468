/*
 * Lists what the hero may hit and keeps that list in step with his attack mode. A collider is
 * judged when it enters; the colliders of players are also remembered, because a change of mode,
 * party, guild or place can alter the verdict while they stay inside. Each search and each change
 * of mode therefore judges the remembered ones again, after dropping those who have left the
 * field.
 */
#include "world/hero/world_map_unit_weapon_area.h"

#include "player/records_of.h"
#include "player/social/party.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

COMPONENT(WorldMap_UnitweaponArea);

namespace {

// Judge lists the parent, not the collider's object, so a body without a parent can't count.
bool IsMonsterBody(const SceneObject& object) {
  return object.Parent() && (object.tag == "Enemy" || object.layer == LayerNamed("Enemy"));
}

} // namespace

void WorldMap_UnitweaponArea::Initialize(std::int32_t pkMode, bool isLocal) {
  isLocalPlayer = isLocal;
  Object().layer = LayerNamed("Player_WeaponArea");
  SetAttackMode(pkMode);
}

void WorldMap_UnitweaponArea::SetAttackMode(std::int32_t pkMode) {
  // A mode out of range keeps the old one, but the list is still rebuilt.
  if (pkMode >= PKM_NORMAL && pkMode < PKM_MAX) triggerMode = PK_MODE{pkMode};
  ClearTargets();
  JudgePlayers();
}

void WorldMap_UnitweaponArea::SetPlayerKillModeEnable(bool enable) {
  isPlayerKillModeEnable = enable;
  ClearTargets();
  JudgePlayers();
}

void WorldMap_UnitweaponArea::OnTriggerEnter(Collider& other) {
  if (&other.Object() != Object().Parent().Get()) AddInAllTarget(other);
}

void WorldMap_UnitweaponArea::AddInAllTarget(Collider& other) {
  if (CheckPlayer(other.Object()) && std::ranges::count(playerColliders, Ref(other)) == 0) {
    // Purges before adding, so a player whom the field doesn't know yet stays at least until the
    // next purge.
    ForgetLeftPlayers();
    playerColliders.emplace_back(other);
  }
  Judge(other);
}

void WorldMap_UnitweaponArea::OnTriggerExit(Collider& other) {
  DropTarget(other);
  std::erase(playerColliders, Ref(other));
}

void WorldMap_UnitweaponArea::DropTarget(const Collider& other) {
  // Undoes either way of listing: the parent for a monster, the collider's own object for a
  // player.
  const auto unit = other.Object().Parent();
  RemoveTarget(CheckTarget(unit) ? unit : Ref(other.Object()));
}

void WorldMap_UnitweaponArea::RemoveInAllTarget(const WorldMap_PC_Controller& player) {
  RemoveTarget(player.Object());
  std::erase_if(playerColliders,
                [&](Ref<Collider> body) { return body && &body->Object() == &player.Object(); });
}

void WorldMap_UnitweaponArea::UpdateTargets_World() {
  JudgePlayers();
  UnitWeaponArea::UpdateTargets_World();
}

void WorldMap_UnitweaponArea::ForgetLeftPlayers() {
  const auto field = WorldMap_FieldManager::instance;
  std::erase_if(playerColliders, [&](Ref<Collider> body) {
    // Without a field nobody's presence can be checked, so only empty references go.
    if (!body || !field) return !body;
    const auto player = body->Object().Get<WorldMap_PC_Controller>();
    return !player || !field->CheckPlayer(player->objectID);
  });
}

void WorldMap_UnitweaponArea::JudgePlayers() {
  ForgetLeftPlayers();
  for (const Ref<Collider>& body : playerColliders) Judge(*body);
}

void WorldMap_UnitweaponArea::Judge(Collider& other) {
  SceneObject& object = other.Object();
  // With PKM_PARTY, for example, monsters are taken only while isPlayerKillModeEnable is false;
  // with PKM_NORMAL they are taken either way.
  const bool takesMonsters = triggerMode == PKM_NORMAL || !isPlayerKillModeEnable;
  if (takesMonsters && IsMonsterBody(object)) ListOnce(lst_target, *object.Parent());
  if (triggerMode == PKM_NORMAL || !CheckPlayer(object)) return;
  // Also removes, since a player listed earlier may have joined the party or reached the safe
  // zone.
  IsTarget(object) ? ListOnce(lst_target, object) : RemoveTarget(object);
}

bool WorldMap_UnitweaponArea::IsTarget(SceneObject& player) const {
  switch (triggerMode) {
    case PKM_BROWNRED:
      return CheckCounterAttackTarget(player) && !WorldMap_FieldManager::InTheSafeZone(player);
    case PKM_GUILDPARTY:
      return !CheckParty(player) && !CheckMyGuild(player) && !WorldMap_FieldManager::InTheSafeZone(player);
    case PKM_PARTY:
      return !CheckParty(player);
    default:
      // PKM_PK takes every player, and a mode not named above takes nobody.
      return triggerMode == PKM_PK;
  }
}

bool WorldMap_UnitweaponArea::CheckPlayer(Ref<SceneObject> t) {
  return t && t->tag == "Player" && t->layer == LayerNamed("Player");
}

bool WorldMap_UnitweaponArea::CheckParty(const SceneObject& t) {
  const auto player = t.GetAbove<WorldMap_PC_Controller>(true);
  return player && ThisHero().Of<Party>().Includes(player->objectID, player->nickName);
}

bool WorldMap_UnitweaponArea::CheckMyGuild(const SceneObject& t) {
  const auto player = t.GetAbove<WorldMap_PC_Controller>(true);
  const auto hero = FieldHero();
  return player && hero && hero->CheckMyGuild(player->guildName);
}

bool WorldMap_UnitweaponArea::CheckCounterAttackTarget(const SceneObject& t) {
  const auto player = t.GetAbove<WorldMap_PC_Controller>(true);
  return player && (player->pkState == PKS_ATTACKER || player->pkState == PKS_MURDERER ||
                    player->pkState == PKS_HOSTILE_GUILD);
}
