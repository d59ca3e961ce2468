// Attacks of heroes, and hits on heroes. If the attacker isn't shown, his hits are shown at once.
#include "core/sound/sound_manager.h"
#include "engine/base/log.h"
#include "hud/ui_combo.h"
#include "protocol/field/combat.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/field_receivers.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/monsters/world_map_monster_controller.h"

namespace {

using Players = WorldMap_PlayerManager;
using Node = Ref<SceneObject>;
using Struck = CSPACKET_NORMALSTRUCK;

// SetSkillHit turns a strike of this skill into a normal strike.
constexpr int skillShownAsAttack = 1409;
// The greatest distance between projectile and player at which a hit lands: at 2.4 it is shown, at
// 2.6 it stays in the list.
constexpr float projectileReach = 2.5f;

// Returns the hit on an arrow's target as a plain hit.
Struck TargetOf(const auto& shot) {
  // The values are matched by position, so their order must follow the fields of
  // CSPACKET_NORMALSTRUCK. The 0 and the {} fill fields for which a shot has no value.
  return {shot.targetID, 0, {}, shot.damageType, shot.damage, shot.hp, shot.lstElementDamage};
}

// Both versions return false if the target isn't a visible player.
bool ShowHit(const Players& players, const Node& attacker, const Struck& hit, bool actionPass = false) {
  const auto player = players.GetPlayerController(hit.objectID);
  if (!player) return false;
  // The packet's position has no height, so the player keeps his own. With newPos x 3 and z 8, a
  // player at height 1.5 goes to (3, 1.5, 8).
  const Vec3 destination(hit.newPos.x, player->Object().Position().y, hit.newPos.z);
  player->BaseHit(attacker, hit.damageType, hit.damage, hit.hp, hit.actionType, destination,
                  hit.lstElementDamage, actionPass);
  return true;
}

bool ShowHit(const Players& players, const Node& attacker, const WorldMap_HitInfo_Detail& hit) {
  const auto player = players.GetPlayerController(hit.objectID);
  if (!player) return false;
  // Passes newPos on as it stands, without filling in the player's height as the other version
  // does.
  player->BaseHit(attacker, hit.damageType, hit.damage, hit.hp, hit.actionType, hit.newPos,
                  hit.lst_ElementDamage);
  return true;
}

// Shows a hit that has no visible attacker. It tries the target as a player first, then as a
// monster; if it is neither, the hit is dropped.
void StrikeForce(const Players& players, const Struck& struck) {
  if (ShowHit(players, {}, struck)) return;
  const auto monster = TheField().GetMonsterController(struck.objectID);
  if (monster) monster->NoneOwnerHitEvent(WorldMap_HitInfo_Detail(struck, 0, false, false, 1));
}

void StrikeForce(const Players& players, std::span<const Struck> strikes) {
  for (const Struck& struck : strikes) StrikeForce(players, struck);
}

// Shows the hits without testing distance. The attacker is looked up among the players only, and
// without him nothing is shown.
void ShowRemainingHits(const Players& players, std::uint32_t attackerID, const auto& hits) {
  const Node attacker = players.GetPlayerTransform(attackerID);
  if (!attacker) return LogWarning("not Found Attacker");
  for (const auto& hit : hits) {
    // A target that isn't a visible player makes ShowHit return false, so hits on monsters in the
    // same list don't add to the combo here.
    if (ShowHit(players, attacker, hit)) CountCombo(attackerID);
  }
}

// Shows one of `maxHit` hits, among which the damage is divided. Returns false if the attacker isn't shown.
bool ShowPlayerKillHits(const Players& players, std::uint32_t attackerID, std::span<const Struck> hits,
                        int maxHit, bool isHeard) {
  const Node attacker = players.GetPlayerTransform(attackerID);
  if (!attacker) return false;
  bool hasHit = false;
  // Works on a copy, because the division below must not touch the message: the next of the maxHit
  // calls needs the full damage again.
  for (Struck hit : hits) {
    const Node target = players.GetPlayerTransform(hit.objectID);
    if (!target || !target->Active()) continue;
    // A damage of 90 over 3 hits shows 30 each time. If maxHit is 0 or less, the full damage is
    // shown.
    if (maxHit > 0) hit.damage /= maxHit;
    hasHit = ShowHit(players, attacker, hit);
  }
  // Plays one sound for the whole group, not one for each target.
  if (hasHit && isHeard) SoundManager::PlayOneOf("Hit");
  // True says that the attacker is shown, even if no target was.
  return true;
}

} // namespace

void Players::SetAttack(const Receive_NormalAttack& attack) {
  if (const Player attacker = GetPlayerController(attack.attack.objectID))
    attacker->SetAttackPacket(attack.attack);
}

// A visible attacker takes the message and shows the hits himself. Otherwise they are shown at
// once, with no attacker.
void Players::SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>& strike) {
  const Player attacker = GetPlayerController(strike->attackerID);
  attacker ? attacker->SetAttackStrike(strike) : StrikeForce(*this, strike->lst_Hit);
}

void Players::SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>& shot) {
  const Player attacker = GetPlayerController(shot->info.objectID);
  attacker ? attacker->SetAttack_Long(shot) : StrikeForce(*this, TargetOf(shot->info));
}

// A visible attacker handles any kind of skill message. Without him only an archer's targeted
// skill is shown, because the cast gives null for the other types.
void Players::SetSkill(const std::shared_ptr<ReceivePacket>& message, std::uint32_t objectID, int skillID) {
  if (const Player attacker = GetPlayerController(objectID)) return attacker->SetSkill(message, skillID);
  const auto shot = std::dynamic_pointer_cast<Receive_SkillArcher_Target>(message);
  if (!shot) return;
  // The main target is held apart from the list of other targets, so it needs a call of its own.
  StrikeForce(*this, TargetOf(shot->info));
  StrikeForce(*this, shot->lst_targets);
}

// Without a visible attacker the hits are shown at once. With one, the skill goes to him, except
// skillShownAsAttack, which is rebuilt as a normal strike.
void Players::SetSkillHit(const std::shared_ptr<Receive_SkillStrike>& strike) {
  const Player attacker = GetPlayerController(strike->attackerID);
  if (!attacker) return StrikeForce(*this, strike->lst_info);
  if (strike->skillID != skillShownAsAttack) return attacker->SkillStrike(strike, strike->skillID);
  const auto normal = std::make_shared<Receive_NormalStruck>(WorldMap_SM_Protocol::FIELD_SM_NORMALSTRUCK);
  normal->attackerID = strike->attackerID;
  normal->skillID = strike->skillID;
  normal->count = strike->count;
  normal->lst_Hit = strike->lst_info;
  // Hands the rebuilt message to the field's packet handling, as if it had arrived as a normal
  // strike.
  TheField().PacketProcess(normal);
}

// Needs both sides: a visible grabber and a target that GetMonster finds. If either is absent, the
// grab is ignored.
void Players::GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab) {
  const Player attacker = GetPlayerController(grab->mainInfo.objectID);
  if (attacker && TheField().GetMonster(grab->mainInfo.targetID)) attacker->GrabAttack(grab);
}

bool Players::PlayerSkillAttackHits(const Receive_SkillStrike& hit, int /*skillId*/, int /*curHit*/,
                                    int /*maxHit*/) {
  const Node attacker = TheField().GetMonster(hit.attackerID);
  for (const Struck& struck : hit.lst_info) {
    // ShowHit runs first for each entry, so players are hit even when the attacking monster isn't
    // found. Only the monster branch below needs the attacker.
    if (ShowHit(*this, attacker, struck) || !attacker) continue;
    const auto monster = TheField().GetMonsterController(struck.objectID);
    if (monster)
      monster->Hit(attacker, struck.objectID, struck.damageType, struck.damage, struck.hp, 1,
                   struck.lstElementDamage, true);
  }
  return true;
}

bool Players::PlayerArrowAttackHits(const Receive_Archer_NormalAttack& hit) {
  Struck struck = TargetOf(hit.info);
  const Vec3 place = GetPlayerPosition(struck.objectID);
  // TargetOf leaves the position empty, and ShowHit would send the player to x 0, z 0. His own
  // place keeps him where he stands. For an unknown target the place is zero too, but then ShowHit
  // does nothing.
  struck.newPos = {place.x, place.z};
  ShowHit(*this, TheField().GetMonster(hit.info.objectID), struck);
  return true;
}

// The test that picks entries for removal also shows them, so a hit that has landed can't be shown
// again by a later call. Hits on players out of reach, and on targets that aren't players, stay in
// the list for the monster manager, a later call or ClearPlayerProjectileHits.
void Players::PlayerProjectileHits(const SceneObject& t, WorldMap_HitInfo& hitInfo) {
  const Node attacker = TheField().GetTarget(hitInfo.attackerID);
  std::erase_if(hitInfo.lst_HitDetail, [&](const WorldMap_HitInfo_Detail& hit) {
    const Node target = GetPlayerTransform(hit.objectID);
    if (!target || glm::distance(target->Position(), t.Position()) > projectileReach) return false;
    ShowHit(*this, attacker, hit);
    CountCombo(hitInfo.attackerID);
    return true;
  });
}

void Players::ClearPlayerProjectileHits(const WorldMap_HitInfo& hitInfo) {
  ShowRemainingHits(*this, hitInfo.attackerID, hitInfo.lst_HitDetail);
}

void Players::AddHit(const WorldMap_HitInfo_Detail& detail) {
  if (const Player target = GetPlayerController(detail.objectID)) target->AddHit(detail);
}

void Players::Strike(std::uint32_t target_) {
  if (const Player target = GetPlayerController(target_)) target->HitEvent();
}

bool Players::PlayerNormalHit_PK(const Receive_NormalStruck& hit, int /*skillID*/, int /*curHit*/,
                                 int maxHit) {
  return ShowPlayerKillHits(*this, hit.attackerID, hit.lst_Hit, maxHit, true);
}
