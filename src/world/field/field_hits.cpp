// The server has decided each hit. This file passes it to the manager that shows it.
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/monsters/world_map_monster_manager.h"

// Routes hits to the player manager or the monster manager, depending on the target or on the kind
// of message. Single hits and strikes are sorted by CheckPlayer, while projectile hits go to both
// managers in turn, because one list can hold targets of both kinds. The calls that return bool
// answer false when the manager they need is absent.
void WorldMap_FieldManager::AddHit(const WorldMap_HitInfo_Detail& d) {
  if (CheckPlayer(d.objectID)) return playerMgr->AddHit(d);
  // Gets whatever id CheckPlayer turned down, so it may also be one that belongs to no monster.
  if (monsterMgr) monsterMgr->AddMonsterHit(d);
}

// Uses the same test as AddHit, so a target's added hits and its strike reach the same manager.
void WorldMap_FieldManager::Strike(std::uint32_t target) {
  if (CheckPlayer(target)) return playerMgr->Strike(target);
  if (monsterMgr) monsterMgr->Strike(target);
}

// The order matters: the player manager removes from `h` the hits it has shown, so the monster
// manager sees only those that are left.
void WorldMap_FieldManager::ProjectileHits(Node projectile, WorldMap_HitInfo& h) {
  if (playerMgr) playerMgr->PlayerProjectileHits(*projectile, h);
  if (monsterMgr) monsterMgr->MonsterProjectileHits(projectile, h);
}

// Shows what is left without looking at distance, which is why the projectile isn't used. The
// player manager doesn't shorten the list here, so the monster manager receives it whole.
void WorldMap_FieldManager::ClearProjectileHits(Node /*projectile*/, WorldMap_HitInfo& h) {
  if (playerMgr) playerMgr->ClearPlayerProjectileHits(h);
  if (monsterMgr) monsterMgr->ClearMonsterProjectileHits(h);
}

bool WorldMap_FieldManager::MonsterNormalAttackHits(const Receive_NormalStruck& hit, int skillID, int curHit,
                                                    int maxHit, bool isLocal) {
  return monsterMgr && monsterMgr->MonstersNormalAttackHit(hit, skillID, curHit, maxHit, isLocal);
}

// Unpacks the shot, because MonsterTargetAttack takes single values. It covers one target only.
bool WorldMap_FieldManager::MonsterNormalAttackLong(const Receive_Archer_NormalAttack& hit, int skillID,
                                                    int curHit, int maxHit, bool isLocal) {
  const CSPACKET_ARCHER_ATTACK& shot = hit.info;
  return monsterMgr && monsterMgr->MonsterTargetAttack(shot.objectID, shot.targetID, skillID, curHit, maxHit,
                                                       shot.damageType, shot.damage, shot.hp, isLocal,
                                                       shot.lstElementDamage);
}

void WorldMap_FieldManager::MonsterGrabHit(const std::shared_ptr<Receive_GrabStruck>& grab) {
  if (monsterMgr) monsterMgr->GrabHit(grab);
}

void WorldMap_FieldManager::MonsterGrabThrowHit(Receive_GrabStruck& grab) {
  if (monsterMgr) monsterMgr->GrabThrowHit(grab);
}

void WorldMap_FieldManager::CleraGrabInfo(Receive_GrabStruck& grab) {
  if (monsterMgr) monsterMgr->CleraGrabInfo(grab);
}

// Drops isLocal, since the player manager shows the hit in the same way for any attacker.
bool WorldMap_FieldManager::PlayerNormalHit_PK(const Receive_NormalStruck& hit, int skillID, int curHit,
                                               int maxHit, bool /*isLocal*/) {
  return playerMgr && playerMgr->PlayerNormalHit_PK(hit, skillID, curHit, maxHit);
}

bool WorldMap_FieldManager::PlayerSkillAttackHits(const Receive_SkillStrike& hit, int skillId, int curHit,
                                                  int maxHit) {
  return playerMgr && playerMgr->PlayerSkillAttackHits(hit, skillId, curHit, maxHit);
}

bool WorldMap_FieldManager::PlayerArrowAttackHits(const Receive_Archer_NormalAttack& hit) {
  return playerMgr && playerMgr->PlayerArrowAttackHits(hit);
}

// Repacks an area strike as a Receive_SkillStrike, so that code written for that type, such as
// SetSkillHit, can show it. The result carries the protocol id of a skill strike, not that of `m`.
std::shared_ptr<Receive_SkillStrike> WorldMap_FieldManager::Converter_Receive_SkillStrike(
    const Receive_Skill_AOE_Struck& m) {
  auto strike = std::make_shared<Receive_SkillStrike>(WorldMap_SM_Protocol::FIELD_SM_SKILLSTRUCK);
  strike->attackerID = m.attackerID;
  strike->skillID = m.skillID;
  strike->count = m.count;
  strike->lst_info = m.lst_targets;
  return strike;
}

void WorldMap_FieldManager::ReleaseMonster(std::uint32_t id) {
  if (monsterMgr) monsterMgr->ReleaseMonsters(id, false);
}
