/*
 * Registers the combat messages and converts the text of the cheat command. A request with a
 * direct reply shares one entry with it, while news that the server sends unasked, such as hits
 * and gauges, stands alone.
 */
#include "protocol/field/combat.h"

#include "engine/base/unicode.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddCombatMessages(MessageTable& table) {
  table.Add<Request_NormalAttack, Receive_NormalAttack>({{FIELD_CM_NORMALATTACK, FIELD_SM_NORMALATTACK}});
  table.Add<Receive_NormalStruck>({FIELD_SM_NORMALSTRUCK});
  table.Add<Request_SkillAttack, Receive_SkillAttack>({{FIELD_CM_SKILLATTACK, FIELD_SM_SKILLATTACK}});
  table.Add<Request_SkillStrike, Receive_SkillStrike>({{FIELD_CM_SKILLSTRIKE, FIELD_SM_SKILLSTRUCK}});
  table.Add<Receive_SkillException>({FIELD_SM_SKILLATTACK_TARGETAOE_CHASE});
  table.Add<Receive_Skill_AOE_Struck>({SM_SKILL_AOE_STRUCK});
  // The paired reply covers only a failed grab. The hits of a grab arrive in `Receive_GrabStruck`,
  // which has its own entry.
  table.Add<Request_GrabAttack, Receive_GrabAttack>({{FIELD_CM_GRABATTACK, FIELD_SM_GRABATTACK}});
  table.Add<Receive_GrabStruck>({FIELD_SM_GRABSTRUCK});
  table.Add<Request_ActionRoll, Receive_ActionRoll>({{FIELD_CM_SKILL_ROLLING, FIELD_SM_SKILL_ROLLING}});
  table.Add<Request_Defence>({FIELD_CM_SKILL_DEFENCE});
  table.Add<Request_Archer_NormalAttack, Receive_Archer_NormalAttack>(
      {{FIELD_CM_ARCHER_NORMALATTACK, FIELD_SM_ARCHER_NORMALATTACK}});
  table.Add<Request_SkillArcher_NonTarget, Receive_SkillArcher>(
      {{FIELD_CM_SKILL_ARCHER, FIELD_SM_SKILL_ARCHER}});
  table.Add<Request_SkillArcher_Target, Receive_SkillArcher_Target>(
      {{FIELD_CM_SKILL_ARCHER_TARGET, FIELD_SM_SKILL_ARCHER_TARGET}});
  table.Add<Receive_Forced_Aggro_Target>({FIELD_SM_FORCED_AGGRO_TARGET});
  table.Add<Request_HeroTransform>({FIELD_CM_HERO_TRANSFORM});
  table.Add<Receive_HeroTransformGauge>({FIELD_SM_HERO_TRANSFORMGAUGE});
  table.Add<Receive_SkillGauge>({FIELD_SM_HERO_SKILLGAUGE});
  table.Add<Receive_ComboHitInfo>({SM_HERO_COMBOHIT_INFO});
  table.Add<Receive_RecoveryHP>({FIELD_SM_HERO_RECOVERHP});
  table.Add<Receive_CrystalChanged>({FIELD_SM_HERO_CRYSTALCHANGED});
  table.Add<Request_HeroResurrection, Receive_HeroResurrection>(
      {{FIELD_CM_HERO_RESURRECTION, FIELD_SM_HERO_RESURRECTION}}, Costs);
  // The names cross over here: `FIELD_CM_CHEATKEY` carries the numeric code, and
  // `FIELD_CM_ADDCHEATKEY` below carries the text of `Request_CheatKey`.
  table.Add<Request_Cheat_NoDie>({FIELD_CM_CHEATKEY});
  table.Add<Request_CheatKey>({FIELD_CM_ADDCHEATKEY});
}

void Request_CheatKey::Layout(Codec& io) {
  std::string bytes;
  // Keeps the low byte of each unit, so U+00E9 goes out as the single byte E9 instead of the two
  // bytes of its UTF-8 form.
  for (const char16_t unit : ToUtf16(command)) bytes += static_cast<char>(unit);
  io.FixedUtf8(bytes, 128);
  std::u16string units;
  // The cast to an unsigned byte matters where `char` is signed: without it E9 would widen to FFE9
  // instead of 00E9.
  for (const char byte : bytes) units += static_cast<std::uint8_t>(byte);
  command = ToUtf8(units);
}
