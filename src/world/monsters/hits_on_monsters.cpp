// The four ways in which a hero's hits reach monsters: queued, forced, by a projectile, and by a grab.
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "hud/ui_combo.h"
#include "protocol/field/combat.h"
#include "tables/rows/kinds/state_attribute.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"

namespace {

using Controller = WorldMap_Monster_Controller;
using Node = WorldMap_MonsterManager::Node;

// Metres.
constexpr float projectileReach = 3, throwReach = 1;

// The result can be null. HitByThrow gives up in that case, while the other callers hand it on to
// the monster.
Node Hero(std::uint32_t objectID) {
  return WorldMap_FieldManager::instance->GetPlayer(objectID);
}

// The first attacker stays the target: once lookTargetID is set, later attackers don't replace it
// here.
void Notice(Controller& monster, std::uint32_t attackerID) {
  if (monster.lookTargetID == 0) monster.lookTargetID = attackerID;
}

void Hit(Controller& monster, Node attacker, std::uint32_t attackerID, const CSPACKET_NORMALSTRUCK& record,
         int hitCount, bool isFirst) {
  monster.Hit(attacker, attackerID, record.damageType, record.damage, record.hp, hitCount,
              record.lstElementDamage, isFirst);
}

// Bosses take a knock as a plain hit.
void KnockDown(Controller& monster, Node attacker, std::uint32_t attackerID,
               const CSPACKET_NORMALSTRUCK& record, int hitCount) {
  monster.KnockDownHit(attacker, attackerID, record.newPos, record.damageType, record.damage, record.hp,
                       hitCount, record.actionType, record.lstElementDamage);
}

// Applies the hits at once. Returns true if a sound should play, because a monster has survived its hit.
bool Force(const WorldMap_MonsterManager& monsters, std::uint32_t attackerID,
           const std::vector<CSPACKET_NORMALSTRUCK>& records, int hitCount) {
  const Node attacker = Hero(attackerID);
  bool isHeard = false;
  for (const auto& record : records) {
    const auto monster = monsters.GetMonsterController(record.objectID);
    // Records for monsters that are unknown, inactive or guardians are skipped, and the rest of
    // the message still counts.
    if (!monster || !monster->Object().Active() || monster->monsterType == e_MonsterType::GUARDIAN) continue;
    // Tested before the hit is applied, so a monster that is already dead takes no new target. The
    // hit itself still goes through.
    if (!monster->IsDead()) Notice(*monster, attackerID);
    if (record.actionType != 0) {
      KnockDown(*monster, attacker, attackerID, record, hitCount);
    } else {
      // The last argument is true only for the record at the front of the message, found by
      // comparing addresses.
      Hit(*monster, attacker, attackerID, record, hitCount, &record == &records.front());
    }
    // Read after the hit, so a monster that this hit has killed doesn't count. One survivor among
    // the records is enough for the sound.
    isHeard |= !monster->IsDead();
  }
  return isHeard;
}

// Shared by both projectile methods, so that a hit counts for the attacker's combo when it is
// shown, not when the message arrives.
void ShowArrival(Controller& monster, const WorldMap_HitInfo_Detail& hit) {
  monster.NoneOwnerHitEvent(hit);
  CountCombo(hit.attackerID);
}

} // namespace

// Hands the hit to the monster's controller. A hit on a monster that can't be found is dropped.
void WorldMap_MonsterManager::AddMonsterHit(const WorldMap_HitInfo_Detail& hit) {
  if (const Monster monster = GetMonsterController(hit.objectID)) monster->AddHitInfo(hit);
}

void WorldMap_MonsterManager::Strike(std::uint32_t targetID) {
  if (const Monster monster = GetMonsterController(targetID)) monster->HitEvent();
}

// The result tells whether the series is over, not whether anything was hit: with maxHit 3, hits 1
// and 2 return false and hit 3 returns true.
bool WorldMap_MonsterManager::MonstersNormalAttackHit(const Receive_NormalStruck& hit, int, int curHit,
                                                      int maxHit, bool isLocal) {
  // Force must stay on the left of &&. It applies the hits, which have to happen for other
  // players' attacks too; only the sound is limited to the local player.
  if (Force(*this, hit.attackerID, hit.lst_Hit, maxHit) && isLocal) SoundManager::PlayOneOf("Hit");
  return curHit >= maxHit;
}

bool WorldMap_MonsterManager::MonsterTargetAttack(std::uint32_t attackerID, std::uint32_t targetID, int,
                                                  int curHit, int maxHit, int damageType, int damage,
                                                  std::uint32_t hp, bool, std::span<const int> elements) {
  // Unlike Force, this leaves dead monsters out completely, and it plays the sound even when the
  // hit kills.
  if (const Monster monster = ShownMonster(targetID); monster && !monster->IsDead()) {
    Notice(*monster, attackerID);
    monster->Hit(Hero(attackerID), attackerID, damageType, damage, hp, maxHit, elements, true);
    SoundManager::PlayOneOf("Hit");
  }
  return curHit >= maxHit;
}

void WorldMap_MonsterManager::MonsterProjectileHits(Node projectile, WorldMap_HitInfo& hits) {
  // The list is moved out and left empty, so hits that are still too far away can be put back
  // without disturbing the loop. The next call tests them again.
  for (WorldMap_HitInfo_Detail& hit : std::exchange(hits.lst_HitDetail, {})) {
    const Monster monster = GetMonsterController(hit.objectID);
    // A hit whose monster is gone isn't put back, so it is lost here.
    if (!monster) continue;
    // A distance of exactly 3 still counts as too far, and the hit waits for a later call.
    if (glm::length(OnGround(monster->Object().Position() - projectile->Position())) >= projectileReach) {
      hits.lst_HitDetail.push_back(std::move(hit));
    } else {
      ShowArrival(*monster, hit);
    }
  }
}

// Shows the hits that are still waiting, without testing the distance. The list stays filled, so a
// second call with the same list would show them again.
void WorldMap_MonsterManager::ClearMonsterProjectileHits(const WorldMap_HitInfo& hits) {
  for (const auto& hit : hits.lst_HitDetail) {
    if (const Monster monster = GetMonsterController(hit.objectID)) ShowArrival(*monster, hit);
  }
}

void WorldMap_MonsterManager::GrabHit(const std::shared_ptr<Receive_GrabStruck>& grab) {
  if (!grab)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_MonsterManager : GrabHit] Receive Grab Data Is Null");
  const CSPACKET_GRABATTACK& info = grab->mainInfo;
  const Monster monster = GetMonsterController(info.targetID);
  if (!monster) return;
  if (monster->IsDead()) return LogMgr::LogWarning(LogEnum::Default, "Back Hold Is Die");
  // The height is kept from before the grab. Only x and z of the message's positions are used, so
  // the monster stays at its own level.
  const float height = monster->Object().Position().y;
  monster->buffState->EndBuff(StateAttribute::STUN, 0);
  monster->grabInfo = grab;
  // The message and the landing point are stored before GrabHit is called, so they are already in
  // place when it runs.
  monster->m_KnockBackNewPos = {info.targetNewPos.x, height, info.targetNewPos.z};
  monster->GrabHit(info.damage1, info.damage2, info.targetHP, info.lstElementDamage1, info.lstElementDamage2,
                   info.objectID);
  monster->Object().SetPosition({info.targetPos.x, height, info.targetPos.z});
}

void WorldMap_MonsterManager::GrabThrowHit(Receive_GrabStruck& grab) {
  const Monster thrown = GetMonsterController(grab.mainInfo.targetID);
  if (!thrown)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_MonsterManager : GrabThrowHit] Deactivate Monster");
  // Only a thrown monster that still has health hits others. For a dead one the hits stay in the
  // message, where CleraGrabInfo can still apply them.
  if (thrown->unitData->hp > 0) return HitByThrow(grab, thrown->Object());
  thrown->state->ChangeState(E_MonsterState::DIE);
  LogMgr::LogWarning(LogEnum::Default, "Already Monster Die");
}

// The empty node switches off the distance test in HitByThrow, so whatever is left in the message
// hits now.
void WorldMap_MonsterManager::CleraGrabInfo(Receive_GrabStruck& grab) {
  HitByThrow(grab, {});
}

// Hits the monsters near the thrown one. Without `thrown`, hits all that are left in the message.
void WorldMap_MonsterManager::HitByThrow(Receive_GrabStruck& grab, Node thrown) {
  const Node hero = Hero(grab.mainInfo.objectID);
  // Returns before the list is taken out, so the hits stay in the message when the hero can't be
  // found.
  if (!hero) return;
  // Taking the list out first lets the loop add waiting hits to the same message without changing
  // what it is walking through.
  for (const CSPACKET_GRABSTRUCK& record : std::exchange(grab.lst_throwHit, {})) {
    const Monster monster = GetMonsterController(record.objectID);
    // keep the hit, because the monster may still appear
    if (!monster && thrown) grab.lst_throwHit.push_back(record);
    // Without a thrown monster this is the last round, so a hit whose target is missing ends here.
    if (!monster) continue;
    monster->buffState->EndBuff(StateAttribute::STUN, 0);
    // This distance includes height, and exactly 1 is already too far. Such a hit goes back into
    // the message.
    if (thrown && glm::distance(thrown->Position(), monster->Object().Position()) >= throwReach) {
      grab.lst_throwHit.push_back(record);
      continue;
    }
    monster->KnockDownHit(hero, grab.mainInfo.objectID, record.newPos, record.damageType, record.damage,
                          record.hp, 1, Knock::out, record.lstElementDamage);
  }
}
