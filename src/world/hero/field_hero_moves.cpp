/*
 * Turns movement, death, box and grab messages into WorldMap_PlayerState records or direct changes
 * of position. SetPacket only appends its record to que_State, whereas SetMoveEndPacket and
 * GrabAttack act at once. Positions in these messages have just x and z, so AtOwnHeight adds the
 * height at which the hero stands.
 */
#include "core/helpers/log_mgr.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/any_field_hero.h"
#include "world/skills/worldmap_pc_all_skill.h"

Vec3 AnyFieldHero::AtOwnHeight(const vector2& pos) const {
  return {pos.x, Object().Position().y, pos.z};
}

WorldMap_PlayerState AnyFieldHero::MoveRecord(const CSPACKET_HEROMOVE& move) const {
  WorldMap_PlayerState record;
  record.nextState = E_PC_State::MOVE;
  record.objectID = move.objectID;
  record.curPos = AtOwnHeight(move.pos);
  record.dir = {move.dir.x, move.dir.z};
  return record;
}

WorldMap_PlayerState AnyFieldHero::PacketToPlayerInfo(const ReceivePacket& message) const {
  if (const auto* move = dynamic_cast<const Receive_MoveStart*>(&message)) return MoveRecord(move->move);
  if (const auto* use = dynamic_cast<const Receive_Use_Object*>(&message)) return BoxRecord(*use);
  WorldMap_PlayerState record;
  // Death is known by its protocol number, not by its type. The record keeps the hero's present
  // position, so he falls where he stands.
  if (message.protocol == WorldMap_SM_Protocol::FIELD_SM_DIE) {
    record.nextState = E_PC_State::DIE;
    record.objectID = message.objectID;
    record.curPos = Object().Position();
    return record;
  }
  LogMgr::LogWarning(LogEnum::Default, "[WorldMap_FieldManager : PacketProcess] No Match Protocol_{0}",
                     NameOf(message.protocol));
  // An unknown message still yields a record, and SetPacket queues it, so the hero goes idle after
  // the warning.
  record.nextState = E_PC_State::IDLE;
  return record;
}

void AnyFieldHero::SetPacket(const ReceivePacket& message) {
  que_State.push_back(PacketToPlayerInfo(message));
}

void AnyFieldHero::SetMoveEndPacket(const CSPACKET_HEROMOVE& move) {
  Object().SetPosition(AtOwnHeight(move.pos));
}

void AnyFieldHero::GuardMove(const ReceivePacket& message) {
  // Guarding and rolling states handle the move themselves; in any other state it is passed on as
  // a counterattack's move.
  if (GetState() == E_PC_State::GUARD || GetState() == E_PC_State::ROLL)
    return pcState->GuardMoveUpdate(message);
  pcState->allSkill->CounterAttackMoveUpdate(message);
}

WorldMap_PlayerState AnyFieldHero::TakeGrab(const std::shared_ptr<Receive_GrabStruck>& grab) {
  grabInfo = grab;
  // The target can be null if the field doesn't know the ID. The record then carries null too, and
  // GrabAttack leaves out the target's move.
  backHoldTarget = WorldMap_FieldManager::instance->GetMonster(grab->mainInfo.targetID);
  WorldMap_PlayerState record;
  record.nextState = E_PC_State::BACKHOLD;
  // The hero starts from the old position in the message, at his own height.
  record.curPos = AtOwnHeight(grab->mainInfo.oldPos);
  record.skillID = grab->mainInfo.skillID;
  record.targetObject = backHoldTarget;
  return record;
}

void AnyFieldHero::GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab) {
  const WorldMap_PlayerState record = TakeGrab(grab);
  const vector2& place = grab->mainInfo.targetPos;
  // The target is put in place before the state changes, so the new state finds it there. It keeps
  // its own height, not the hero's.
  if (backHoldTarget) backHoldTarget->SetPosition({place.x, backHoldTarget->Position().y, place.z});
  pcState->ChangeState(record);
}
