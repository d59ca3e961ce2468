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
  const Ref<SceneObject> attacker = field.GetPlayer(strike.attackerID);
  for (const CSPACKET_SKILLSTRUCK& hit : strike.lst_info) {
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

void WorldMap_GimmickManager::AddGimmickInfo(const Receive_SectorNewGimmick& _gimmick) {
  const CSPACKET_OBJINFO_GIMMICK& info = _gimmick.info;
  if (CheckGimmickObject(info.objectID) || E_GimmickType{info.gimmickType} != E_GimmickType::CATAPULT) return;
  const auto field = WorldMap_FieldManager::instance;
  const auto owner = field ? field->GetPlayerController(info.ownerId) : nullptr;
  const auto skill = dic_ownerSkillId.find(info.ownerId);
  if (owner && skill != dic_ownerSkillId.end())
    owner->pcState->allSkill->FetchSkillObject(info.objectID, skill->second);
}

void WorldMap_GimmickManager::AddGimmickObject(std::uint32_t, Ref<Bow_SkillTurretObj> _obj) {
  if (_obj) dic_catapult[_obj->catapultObjectID] = _obj;
}

void WorldMap_GimmickManager::Attack(const std::shared_ptr<Receive_SkillStrike>& _strike) {
  const auto turret = dic_catapult.find(_strike->attackerID);
  if (turret != dic_catapult.end() && turret->second) return turret->second->Attack(*_strike);
  const auto field = WorldMap_FieldManager::instance;
  if (!field) return;
  if (field->gadgetMgr) field->gadgetMgr->GadgetAttack(*_strike);
  HitTargets(*field, *_strike);
}

void WorldMap_GimmickManager::ReleaseGimmick(std::uint32_t _releaseObjectID) {
  const auto turret = dic_catapult.find(_releaseObjectID);
  if (turret == dic_catapult.end()) return;
  if (turret->second) turret->second->ReceiveDiePacket();
  dic_catapult.erase(_releaseObjectID);
}

void WorldMap_GimmickManager::ReleaseGimmick() {
  while (!dic_catapult.empty()) ReleaseGimmick(dic_catapult.begin()->first);
}
