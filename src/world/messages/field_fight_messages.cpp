// Messages about fights in a field: attacks, hits, buffs and deaths. Each goes to the manager of its unit.
#include "core/helpers/log_mgr.h"
#include "gear/items/renewed_buffs.h"
#include "hud/ui_buttons.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "protocol/field/combat.h"
#include "protocol/field/damage_kinds.h"
#include "protocol/field/field_objects.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/state_attribute.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/field_receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/panels/ui_select_player_for_pk_scan.h"

namespace {

using enum WorldMap_SM_Protocol;

// A handler that takes Kept gets the shared pointer instead of the bare message. It can then
// change the message, as TakeCooling does, or keep it alive after the call, as Grab does.
template <class Message>
using Kept = const std::shared_ptr<Message>&;

// Takes both normal strikes and skill strikes, hence the open type. Nothing is noted while the
// scan panel doesn't exist.
void NoteFighters(const auto& strike) {
  if (const auto scan = UI_SelectPlayerForPKScan::instance) scan->TryAddFightUser(strike);
}

// Ends the hero's wait for an answer, during which he can't walk.
void StopWaiting() {
  using enum AttackUnderWay::Kind;
  // Names both kinds because refused skills and failed grabs share this function.
  if (const auto hero = FieldHero()) hero->underWay.EndOf(Skill, Grab);
}

// Result 0 means that the server accepted the skill. Every other value is logged and returns true,
// and the caller must then not show the skill.
bool IsRefused(const auto& skill) {
  if (skill.result == 0) return false;
  LogMgr::LogWarning(LogEnum::Default, "[WorldMap_FieldManager : PacketProcess.{}] Skill Attack Faill : {}",
                     NameOf(skill.protocol), skill.result);
  return true;
}

// Removes the flag COOLING from the hit, because the functions that show hits don't expect it. Shortens the
// cooldowns of the player's hero if he is the attacker.
void TakeCooling(std::uint32_t attackerID, auto& hit) {
  // The flag shares damageType with other bits, so it is tested with a mask and not compared as a
  // whole value.
  constexpr auto cooling = static_cast<std::uint8_t>(HpType::COOLING);
  if ((hit.damageType & cooling) == 0) return;
  // The operator ~ widens its operand to int, so the cast brings the mask back to eight bits. The
  // flag goes before the attacker is checked, because other fighters' hits are shown by the same
  // functions.
  hit.damageType &= static_cast<std::uint8_t>(~cooling);
  if (!TheField().CheckLocalPlayer(attackerID)) return;
  // Runs once for each flagged hit: a strike with three of them shortens every one of these slots
  // three times.
  for (int slot = 0; slot < slotsThatHitsCool; ++slot)
    ThisHero().Of<CoolTimes>().Shorten(ButtonOfSlot(slot), secondsSavedByHit);
}

void StrikeNormally(Kept<Receive_NormalStruck> strike) {
  for (auto& hit : strike->lst_Hit) TakeCooling(strike->attackerID, hit);
  // The strikes of gadgets and monsters end here, after their flags are removed. Only the rest
  // reach the player manager and the scan panel.
  if (TheField().CheckGadget(strike->attackerID) || TheField().CheckMonster(strike->attackerID)) return;
  Players().SetAttackStrike(strike);
  NoteFighters(*strike);
}

// A shot carries a single hit in info, and info.objectID is the shooter. Gadgets are passed over,
// shooters that aren't monsters go to the player manager, and monsters need two calls: one for the
// arrow and one for the players it hits.
void Shoot(Kept<Receive_Archer_NormalAttack> shot) {
  TakeCooling(shot->info.objectID, shot->info);
  if (TheField().CheckGadget(shot->info.objectID)) return;
  if (!TheField().CheckMonster(shot->info.objectID)) return Players().SetAttack_Long(shot);
  Monsters().SetArrowAttack(*shot);
  Monsters().SetHitPlayers(shot);
}

void CastSkill(Kept<Receive_SkillAttack> skill) {
  // A refusal has to end the wait, or the hero would go on standing still for a skill that never
  // starts.
  if (IsRefused(*skill)) return StopWaiting();
  if (TheField().CheckPlayer(skill->info.objectID))
    return Players().SetSkill(skill, skill->info.objectID, skill->info.skillID);
  // In both casts of monsters the transform is set before the attack, so keep this order.
  Monsters().SetMonsterTransform(*skill);
  Monsters().SetAttack_New(*skill);
}

void CastChase(Kept<Receive_SkillException> skill) {
  // Only logs a refusal and doesn't touch the hero's wait. Chases cast by players are dropped, so
  // what follows is for monsters.
  if (IsRefused(*skill) || TheField().CheckPlayer(skill->info.objectID)) return;
  Monsters().SetMonsterTransform(*skill);
  Monsters().SetAttack_New(*skill);
  Monsters().SetSkill_Event(*skill);
}

// Sorts by attacker in two steps: monsters first, then whoever isn't a player either, which leaves
// the strikes of gimmicks. NoteFighters is reached for players only.
void StrikeWithSkill(Kept<Receive_SkillStrike> strike) {
  for (auto& hit : strike->lst_info) TakeCooling(strike->attackerID, hit);
  if (TheField().CheckMonster(strike->attackerID)) return Monsters().SetSkillHit(strike);
  if (!TheField().CheckPlayer(strike->attackerID)) return TheField().gimmickMgr->Attack(strike);
  Players().SetSkillHit(strike);
  NoteFighters(*strike);
}

// The flag can be in the caster's own info as well as in each target, so both are cleaned before
// the skill is shown.
void CastAtTarget(Kept<Receive_SkillArcher_Target> skill) {
  const std::uint32_t attackerID = skill->info.objectID;
  TakeCooling(attackerID, skill->info);
  for (auto& hit : skill->lst_targets) TakeCooling(attackerID, hit);
  Players().SetSkill(skill, attackerID, skill->info.skillID);
}

// The strike is converted so that monsters can use the same SetSkillHit as for StrikeWithSkill.
// SetSkill_Event still gets the unconverted message.
void StrikeArea(Kept<Receive_Skill_AOE_Struck> strike) {
  if (TheField().CheckPlayer(strike->attackerID)) return;
  Monsters().SetSkillHit(TheField().Converter_Receive_SkillStrike(*strike));
  Monsters().SetSkill_Event(*strike);
}

// The content isn't read: the arrival of this message is the failure. A grab that succeeds comes
// as Receive_GrabStruck.
void FailGrab(const Receive_GrabAttack&) {
  LogMgr::LogWarning(LogEnum::Default,
                     "[WorldMap_FieldManager : PacketProcess.FIELD_SM_GRABATTACK] Grab Fail");
  StopWaiting();
}

void Grab(Kept<Receive_GrabStruck> grab) {
  Players().GrabAttack(grab);
  // A grabbed monster holds the message itself, which therefore lives on after this handler.
  // Nothing is stored if the target has no monster controller.
  if (const auto monster = TheField().GetMonsterController(grab->mainInfo.targetID)) monster->grabInfo = grab;
}

void Die(const Receive_ObjectDie& death) {
  // Whatever isn't a player is treated as a monster.
  if (!TheField().CheckPlayer(death.objectID)) return Monsters().DieMonster(FIELD_SM_DIE, death.objectID);
  Players().PlayerDie(death.objectID);
  // Only the death of the player's own hero in a dungeon sets this. Revive in the hero's messages
  // takes it back.
  if (TheField().IsDungeon && TheField().CheckLocalPlayer(death.objectID) && UI_DungeonManager::instance)
    UI_DungeonManager::instance->SetDungeonDie(true);
}

// On accepts handlers of two shapes: Die and FailGrab take the message itself, the ones with Kept
// take its shared pointer.
void AddAttacks(PacketHandlers& handlers) {
  handlers.On<Receive_NormalAttack>({FIELD_SM_NORMALATTACK},
                                    [](const auto& attack) { Players().SetAttack(attack); });
  handlers.On<Receive_NormalStruck>({FIELD_SM_NORMALSTRUCK}, StrikeNormally);
  handlers.On<Receive_Archer_NormalAttack>({FIELD_SM_ARCHER_NORMALATTACK}, Shoot);
  handlers.On<Receive_SkillAttack>({FIELD_SM_SKILLATTACK}, CastSkill);
  handlers.On<Receive_SkillException>({FIELD_SM_SKILLATTACK_TARGETAOE_CHASE}, CastChase);
  handlers.On<Receive_SkillStrike>({FIELD_SM_SKILLSTRUCK}, StrikeWithSkill);
  handlers.On<Receive_Skill_AOE_Struck>({SM_SKILL_AOE_STRUCK}, StrikeArea);
  handlers.On<Receive_SkillArcher>({FIELD_SM_SKILL_ARCHER}, [](Kept<Receive_SkillArcher> skill) {
    Players().SetSkill(skill, skill->info.objectID, skill->info.skillID);
  });
  handlers.On<Receive_SkillArcher_Target>({FIELD_SM_SKILL_ARCHER_TARGET}, CastAtTarget);
  handlers.On<Receive_GrabAttack>({FIELD_SM_GRABATTACK}, FailGrab);
  handlers.On<Receive_GrabStruck>({FIELD_SM_GRABSTRUCK}, Grab);
  handlers.On<Receive_ActionRoll>({FIELD_SM_SKILL_ROLLING},
                                  [](const auto& roll) { Players().SpecialActionRoll(roll); });
  handlers.On<Receive_ObjectDie>({FIELD_SM_DIE}, Die);
  handlers.On<Receive_Monster_Reward_Info>(
      {SM_MONSTER_REWARD_INFO},
      [](Kept<Receive_Monster_Reward_Info> reward) { Monsters().SetDropItemInfo(reward); });
}

// The server sends only a duration and a list of ids, so the buff is built here and then follows
// the usual path of buffs.
void Provoke(const Receive_Forced_Aggro_Target& aggro) {
  constexpr std::size_t valueCount = 10;
  CSPACKET_BUFFINFO buff;
  buff.buffID = static_cast<std::uint16_t>(StateAttribute::AGGRO);
  buff.durationTime = aggro.m_nDuration;
  // The message has no values for the buff. Ten default ones are added so that code that reads
  // them by index finds elements.
  buff.value.resize(valueCount);
  // One buff serves for the whole list and only its objectID changes. An empty list does nothing.
  for (const std::uint32_t id : aggro.m_list) {
    buff.objectID = id;
    TheField().CheckPlayer(id) ? Players().ApplyBuff(buff) : Monsters().ApplyBuff(buff);
  }
}

void AddBuffs(PacketHandlers& handlers) {
  handlers.On<Receive_Forced_Aggro_Target>({FIELD_SM_FORCED_AGGRO_TARGET}, Provoke);
  handlers.On<Receive_ZoneMapBuff>({FIELD_SM_ZONE_MAPBUFF},
                                   [](const auto& buff) { Players().ApplyBuff(buff); });
  // Asks for monsters, while Provoke asks for players. An id that is neither thus goes to the
  // player manager here, but to the monster manager there.
  handlers.On<Receive_Buff>({FIELD_SM_USERBUFF}, [](const auto& start) {
    const CSPACKET_BUFFINFO& buff = start.buffInfo;
    TheField().CheckMonster(buff.objectID) ? Monsters().ApplyBuff(buff) : Players().ApplyBuff(buff);
  });
  handlers.On<Receive_BuffEnd>({FIELD_SM_USERBUFF_END}, [](const auto& message) {
    const CSPACKET_BUFFENDINFO& end = message.endInfo;
    TheField().CheckMonster(end.objectID) ? Monsters().EndBuff(end) : Players().EndBuff(end);
    // Comes after EndBuff, so the old buff has been ended by the time its renewal is considered.
    // Other players' buffs are not renewed.
    if (TheField().CheckLocalPlayer(end.objectID)) RenewBuff(end.buffID);
  });
  handlers.On<Receive_UserBuffStruck>({FIELD_SM_USERBUFF_STRUCK}, [](const auto& tick) {
    TheField().CheckMonster(tick.buffStruck.objectID) ? Monsters().BuffStrike(tick)
                                                      : Players().BuffStruck(tick);
  });
}

// Both families add to the handlers of fields only, so none of these messages is handled in a
// town.
const PacketFamily attacks(PacketFamily::Field, AddAttacks);
const PacketFamily buffs(PacketFamily::Field, AddBuffs);

} // namespace
