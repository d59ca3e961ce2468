// Requests of the player's hero in a fight. A state only begins when the server has answered.
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "net/send_request.h"
#include "protocol/field/combat.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"

namespace {

using enum WorldMap_CM_Protocol;
using Attack = AttackUnderWay::Kind;

// Distance ahead of the hero that SendGrabAttackPacket names as the new position of a grab.
constexpr float grabStep = 0.2f; // metres
// Number of ids, counted from btypeAttackStartID, that GetAttackState takes for the chain after a
// charge attack.
constexpr int mostFollowUps = 3;

// Makes a request with the hero's position and direction.
template <class Request>
Request RequestOf(const SceneObject& hero, WorldMap_CM_Protocol id, std::int32_t skillID) {
  // Position and direction are read at the moment of the call. A caller that wants the hero turned
  // must turn him first, and one that wants other values must overwrite the fields afterwards.
  Request request(id);
  request.pos = OnMap(hero.Position());
  request.dir = OnMap(hero.Forward());
  request.skillID = static_cast<std::uint16_t>(skillID);
  return request;
}

} // namespace

// Reports the hero's position first, then asks for the blow. The new position is worked out with
// the present skillPartIndex, so UpdateSkillPartIndex may only run after the request is filled.
// Await comes last and starts the time within which the server must answer.
void Worldmap_PC_State::SendAttackPacket(std::int32_t comboID) {
  if (!IsLocalPlayer()) return;
  SendUpdatePosition();
  auto request = RequestOf<Request_NormalAttack>(Object(), FIELD_CM_NORMALATTACK, comboID);
  // With the target in the weapon's area, the request points from the hero to the target instead
  // of along his view. The hero himself isn't turned here.
  if (const auto target = controller->GetTargetMonster(); controller->IsInWeaponArea(target))
    request.dir = OnMap(target->Position() - Object().Position());
  const bool isArcher = controller->HeroClass() == E_CHARACTER::BOW;
  // An archer shoots from where he stands, so his new position equals the old one. For the other
  // classes the attack itself moves the hero.
  request.newPos = isArcher ? request.pos : OnMap(GetSkillNextPosition(comboID, skillPartIndex));
  SendRequest(request);
  UpdateSkillPartIndex(comboID);
  // Whatever GetAttackState doesn't call ATTACK is noted as a charge, so the follow-ups of a
  // charge attack count as Charge too.
  controller->underWay.Await(GetAttackState(comboID) == E_PC_State::ATTACK ? Attack::Blow : Attack::Charge);
}

// The target travels as an id, and the direction stays the hero's own. No new position is set,
// unlike in SendAttackPacket.
void Worldmap_PC_State::SendLongAttackPacket(std::int32_t attackID, std::uint32_t targetObjectID) {
  if (!IsLocalPlayer()) return;
  auto request = RequestOf<Request_Archer_NormalAttack>(Object(), FIELD_CM_ARCHER_NORMALATTACK, attackID);
  request.targetID = targetObjectID;
  SendUpdatePosition();
  SendRequest(request);
  UpdateSkillPartIndex(attackID);
  controller->underWay.Await(Attack::Blow);
}

void Worldmap_PC_State::SendGrabAttackPacket(std::uint32_t targetID) {
  if (!IsLocalPlayer()) return;
  // Both the component and the table row of the grab are needed. If one is absent, the method
  // returns before Await, so no attack is noted that the server was never asked for.
  if (!unitData || !TableManager::instance->tableDataCommonSkill.GetData(unitData->grabAttackID)) {
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_PC_StateManager : SendGrabAttackPacket] Not Found {0}",
                              unitData ? "Table Data" : "WorldMap_UnitData Component");
  }
  // Must come before RequestOf, because the direction and the new position below are both taken
  // from where the hero looks. If the monster is gone, he keeps his direction.
  if (const auto monster = WorldMap_FieldManager::instance->GetMonster(targetID))
    FaceOnGround(Object(), monster->Position());
  auto request = RequestOf<Request_GrabAttack>(Object(), FIELD_CM_GRABATTACK, unitData->grabAttackID);
  // A hero at (10, 0, 5) who looks along z asks for (10, 0, 5.2).
  request.newPos = OnMap(Object().Position() + Object().Forward() * grabStep);
  request.targetID = targetID;
  SendRequest(request);
  controller->underWay.Await(Attack::Grab);
}

// Follows the same order as SendAttackPacket: position, request, then the next part index. The
// direction is the hero's own, even if he has a target.
void Worldmap_PC_State::SendSkillAttackPacket(std::int32_t id) {
  if (!IsLocalPlayer()) return;
  SendUpdatePosition();
  auto request = RequestOf<Request_SkillAttack>(Object(), FIELD_CM_SKILLATTACK, id);
  request.newPos = OnMap(GetSkillNextPosition(id, skillPartIndex));
  SendRequest(request);
  UpdateSkillPartIndex(id);
  controller->underWay.Await(Attack::Skill);
}

// Shared end of the two strike requests, which have already checked for the local player. Here the
// part index moves on before the request is filled, so the new position belongs to the part that
// now begins. There is no Await: a strike leaves underWay and its waiting time as they are.
void Worldmap_PC_State::SendStrikeAt(std::int32_t id, const Vec3& place) {
  UpdateSkillPartIndex(id);
  auto request = RequestOf<Request_SkillStrike>(Object(), FIELD_CM_SKILLSTRIKE, id);
  request.pos = OnMap(place);
  request.newPos = OnMap(GetSkillNextPosition(id, skillPartIndex));
  SendUpdatePosition();
  SendRequest(request);
}

void Worldmap_PC_State::SendSkillStrikePacket(std::int32_t id) {
  if (IsLocalPlayer()) SendStrikeAt(id, Object().Position());
}

// Strikes at the target's place, or at the hero's own if he has no target.
void Worldmap_PC_State::SendTargetSkillStrikePacket(std::int32_t id) {
  if (!IsLocalPlayer()) return;
  const auto target = controller->GetTargetMonster();
  SendStrikeAt(id, target ? target->Position() : Object().Position());
}

// Neither this nor SendSkill_NoneTarget sets a new position or moves the part index on.
void Worldmap_PC_State::SendSkill_Target(std::int32_t id, std::uint32_t targetObjectID) {
  if (!IsLocalPlayer()) return;
  SendUpdatePosition();
  auto request = RequestOf<Request_SkillArcher_Target>(Object(), FIELD_CM_SKILL_ARCHER_TARGET, id);
  request.targetID = targetObjectID;
  SendRequest(request);
  controller->underWay.Await(Attack::Skill);
}

void Worldmap_PC_State::SendSkill_NoneTarget(std::int32_t id) {
  if (!IsLocalPlayer()) return;
  SendUpdatePosition();
  SendRequest(RequestOf<Request_SkillArcher_NonTarget>(Object(), FIELD_CM_SKILL_ARCHER, id));
  controller->underWay.Await(Attack::Skill);
}

// Needs unitData. The roll and the charge are compared first, so their ids win even if they lie in
// the range of the follow-ups. If that range starts at 500, then 500 to 502 give BTYPEATTACK,
// while 499 and 503 give ATTACK.
E_PC_State Worldmap_PC_State::GetAttackState(std::int32_t id) const {
  if (id == unitData->specialActionID) return E_PC_State::ROLL;
  if (id == unitData->chargetAttackID) return E_PC_State::CHARGE_ATTACK;
  // Decide by the id alone, because the client doesn't know whether another player's charge is active.
  const int followUp = id - unitData->btypeAttackStartID;
  return followUp >= 0 && followUp < mostFollowUps ? E_PC_State::BTYPEATTACK : E_PC_State::ATTACK;
}
