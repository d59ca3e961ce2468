/*
 * Keeps the turrets by object id and decides who shows a strike. A new catapult from the server is
 * matched with the last turret skill of its owner, whose skill object then builds it, and the
 * finished turret is registered here. A strike goes to the registered turret of its attacker. If
 * there is none, the gadgets get it first, and then the hits are shown on players and monsters
 * directly.
 */
#include "world/gadgets/world_map_gimmick_manager.h"

#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "protocol/field/field_objects.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

void HitTargets(const WorldMap_FieldManager& field, const Receive_SkillStrike& strike) {
  // Looked up among the players only. Monsters therefore get the attacker's id as well.
  const Ref<SceneObject> attacker = field.GetPlayer(strike.attackerID);
  for (const CSPACKET_SKILLSTRUCK& hit : strike.lst_info) {
    // Each id is tried as a player first, then as a monster. A target that is neither is skipped.
    if (const auto player = field.GetPlayerController(hit.objectID)) {
      player->BaseHit(attacker, hit.damageType, hit.damage, static_cast<int>(hit.hp), hit.actionType,
                      {hit.newPos.x, 0, hit.newPos.z}, hit.lstElementDamage);
    } else if (const auto monster = field.GetMonsterController(hit.objectID)) {
      monster->Hit(attacker, strike.attackerID, hit.damageType, hit.damage, hit.hp, 1, hit.lstElementDamage,
                   true);
    }
  }
}

} // namespace

COMPONENT(WorldMap_GimmickManager);

void WorldMap_GimmickManager::AddGimmickInfo(const Receive_SectorNewGimmick& gimmick) {
  const CSPACKET_OBJINFO_GIMMICK& info = gimmick.info;
  if (CheckGimmickObject(info.objectID) || E_GimmickType{info.gimmickType} != E_GimmickType::CATAPULT) return;
  const auto field = WorldMap_FieldManager::instance;
  const auto owner = field ? field->GetPlayerController(info.ownerId) : nullptr;
  // Uses find, because operator[] would add skill 0 for an owner who hasn't cast anything.
  const auto skill = ownerSkillIds.find(info.ownerId);
  if (owner && skill != ownerSkillIds.end())
    owner->pcState->allSkill->FetchSkillObject(info.objectID, skill->second);
}

// The key is the id stored in the object, not the first argument. A later object with the same id
// replaces the earlier one.
void WorldMap_GimmickManager::AddGimmickObject(std::uint32_t, Ref<Bow_SkillTurretObj> object) {
  if (object) catapults[object->catapultObjectID] = object;
}

void WorldMap_GimmickManager::Attack(const std::shared_ptr<Receive_SkillStrike>& strike) {
  const auto turret = catapults.find(strike->attackerID);
  // An entry whose object is gone counts as no turret, so its hits are still shown below.
  if (turret != catapults.end() && turret->second) return turret->second->Attack(*strike);
  const auto field = WorldMap_FieldManager::instance;
  if (!field) return;
  if (field->gadgetMgr) field->gadgetMgr->GadgetAttack(*strike);
  HitTargets(*field, *strike);
}

void WorldMap_GimmickManager::ReleaseGimmick(std::uint32_t releaseObjectID) {
  const auto turret = catapults.find(releaseObjectID);
  if (turret == catapults.end()) return;
  if (turret->second) turret->second->ReceiveDiePacket();
  // Erases by id, which works even if the call above has changed the map.
  catapults.erase(releaseObjectID);
}

// Each pass removes the first entry, so the loop ends with an empty map. The owners' skill ids
// stay.
void WorldMap_GimmickManager::ReleaseGimmick() {
  while (!catapults.empty()) ReleaseGimmick(catapults.begin()->first);
}
