/*
 * Declares what client and server tell each other in a fight. A request gives the position,
 * direction and skill of the player's own hero; the replies name the acting object by id, as they
 * can concern others too. For melee attacks the swing and its hits are separate messages,
 * `Receive_NormalAttack` and then `Receive_NormalStruck`, whereas the archer's normal attack and
 * targeted skill bring the damage in the reply itself. Shared records such as `CSPACKET_ATTACK`
 * and `CSPACKET_NORMALSTRUCK` keep the layouts of several messages alike, so a change to one
 * reaches all its users.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Attacks, skills and hits in the fields, and the gauges that they fill.
void AddCombatMessages(MessageTable& table);

struct CSPACKET_ATTACK {
  std::uint32_t objectID = 0;
  vector2 pos;
  vector2 newPos;
  vector2 dir;
  std::uint16_t skillID = 0;
  // A value of 25 means 2.5 seconds.
  std::uint32_t coolTime = 0; // in tenths of a second
  void Layout(Codec& io) { io(objectID, pos, newPos, dir, skillID, coolTime); }
};

// One target's share of an attack. `CSPACKET_SKILLSTRUCK` is only another name for this type, so a
// new field here also changes the skill, area and archer messages that list it.
struct CSPACKET_NORMALSTRUCK {
  std::uint32_t objectID = 0;
  std::uint8_t actionType = 0; // 0 a plain hit, else one that knocks back
  vector2 newPos;
  // Holds the flags of `HpType`, so test single bits instead of comparing the whole value: 80 is
  // CRITICAL (16) together with COOLING (64). HEALTH is 0 and means that no flag is set.
  std::uint8_t damageType = 0;
  // Signed, unlike `hp`, so take care when mixing the two in one calculation.
  std::int32_t damage = 0;
  std::uint32_t hp = 0;
  std::array<std::int32_t, 4> lstElementDamage{};
  void Layout(Codec& io) { io(objectID, actionType, newPos, damageType, damage, hp, lstElementDamage); }
};

using CSPACKET_SKILLSTRUCK = CSPACKET_NORMALSTRUCK;

// Also the base of the skill attack and skill strike requests, which inherit this layout. A field
// added here goes out in all three.
struct Request_NormalAttack : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 newPos;
  vector2 dir;
  std::uint16_t skillID = 0;
  void Layout(Codec& io) override { io(pos, newPos, dir, skillID); }
};

struct Receive_NormalAttack : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The acting object is `attack.objectID`. This layout leaves the `objectID` inherited from the
  // packet untouched.
  CSPACKET_ATTACK attack;
  void Layout(Codec& io) override { io(attack); }
};

struct Receive_NormalStruck : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t attackerID = 0;
  std::uint16_t skillID = 0;
  // Passed to `io.List` together with the list, and 16 bits wide, so one message can describe at
  // most 65535 hits.
  std::uint16_t count = 0;
  std::vector<CSPACKET_NORMALSTRUCK> lst_Hit;
  void Layout(Codec& io) override {
    io(attackerID, skillID);
    io.List(count, lst_Hit);
  }
};

// Adds no fields. It is a type of its own so that the message table can give it its own id and
// reply.
struct Request_SkillAttack : Request_NormalAttack {
  using Request_NormalAttack::Request_NormalAttack;
};

struct Receive_SkillAttack : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Present whatever `result` says, because the layout passes both without a condition. Check
  // `result` before acting on it.
  CSPACKET_ATTACK info;
  std::uint16_t result = 0; // 0 when the skill was used
  void Layout(Codec& io) override { io(info, result); }
};

// Same content as a skill attack, but its reply is a list of struck targets instead of a single
// attack record.
struct Request_SkillStrike : Request_NormalAttack {
  using Request_NormalAttack::Request_NormalAttack;
};

struct Receive_SkillStrike : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t attackerID = 0;
  std::uint16_t skillID = 0;
  std::uint16_t count = 0;
  std::vector<CSPACKET_SKILLSTRUCK> lst_info;
  void Layout(Codec& io) override {
    io(attackerID, skillID);
    io.List(count, lst_info);
  }
};

// A monster starts an area skill that chases its targets.
struct Receive_SkillException : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_ATTACK info;
  std::uint16_t result = 0;
  std::uint16_t count = 0;
  // Bare positions without object ids, so the list does not say which target a position belongs
  // to.
  std::vector<vector2> poslist;
  void Layout(Codec& io) override {
    io(info, result);
    io.List(count, poslist);
  }
};

struct Receive_Skill_AOE_Struck : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t attackerID = 0;
  std::uint16_t skillID = 0;
  // One point for the whole strike; the targets in the list have their own `newPos` besides.
  vector2 strikePos;
  std::uint16_t count = 0;
  std::vector<CSPACKET_SKILLSTRUCK> lst_targets;
  void Layout(Codec& io) override {
    io(attackerID, skillID, strikePos);
    io.List(count, lst_targets);
  }
};

struct Request_GrabAttack : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 newPos;
  vector2 dir;
  // A grab names its one target, which the other melee requests leave out.
  std::uint32_t targetID = 0;
  std::uint16_t skillID = 0;
  void Layout(Codec& io) override;
};

// Reports that the hero's grab has failed.
struct Receive_GrabAttack : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t errorCode = 0;
  void Layout(Codec& io) override { io(errorCode); }
};

// The grab itself, seen from both sides: where the attacker moves and where the target is moved.
struct CSPACKET_GRABATTACK {
  std::uint32_t objectID = 0;
  vector2 oldPos;
  vector2 newPos;
  std::uint16_t skillID = 0;
  std::uint32_t targetID = 0;
  vector2 targetPos;
  vector2 targetNewPos;
  // The two damage values have an element array each, but there is only one `targetHP`, so the
  // health between the two is not sent.
  std::int32_t damage1 = 0;
  std::int32_t damage2 = 0;
  std::uint32_t targetHP = 0;
  std::array<std::int32_t, 4> lstElementDamage1{};
  std::array<std::int32_t, 4> lstElementDamage2{};
  void Layout(Codec& io);
};

// Like `CSPACKET_NORMALSTRUCK` but without `actionType`, so the two records are not
// interchangeable on the wire.
struct CSPACKET_GRABSTRUCK {
  std::uint32_t objectID = 0;
  vector2 newPos;
  std::uint8_t damageType = 0;
  std::int32_t damage = 0;
  std::uint32_t hp = 0;
  std::array<std::int32_t, 4> lstElementDamage{};
  void Layout(Codec& io);
};

struct Receive_GrabStruck : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_GRABATTACK mainInfo;
  std::uint16_t listCount = 0;
  std::vector<CSPACKET_GRABSTRUCK> lst_throwHit; // other targets that the thrown target hits
  void Layout(Codec& io) override {
    io(mainInfo);
    io.List(listCount, lst_throwHit);
  }
};

struct Request_ActionRoll : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t skillID = 0;
  vector2 curPos;
  vector2 newPos;
  vector2 dir;
  void Layout(Codec& io) override { io(skillID, curPos, newPos, dir); }
};

struct Receive_ActionRoll : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t skillID = 0;
  std::uint32_t coolTime = 0;
  vector2 pos;
  vector2 newPos;
  vector2 dir;
  void Layout(Codec& io) override;
};

struct Request_Defence : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t skillID = 0;
  vector2 pos;
  vector2 dir;
  // Part of the same message for raising and lowering the guard, hence a flag instead of a second
  // request type.
  std::uint8_t defenceOn = 0;
  void Layout(Codec& io) override { io(skillID, pos, dir, defenceOn); }
};

// Has a target but no `newPos`, unlike the melee request. The targeted skill request inherits this
// layout.
struct Request_Archer_NormalAttack : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 dir;
  std::uint16_t skillID = 0;
  std::uint32_t targetID = 0;
  void Layout(Codec& io) override { io(pos, dir, skillID, targetID); }
};

// Attack and hit in one record: the first fields describe the archer, and those from `targetID` on
// describe the one target.
struct CSPACKET_ARCHER_ATTACK {
  std::uint32_t objectID = 0;
  vector2 curPos;
  vector2 curDir;
  std::uint16_t skillID = 0;
  std::uint32_t targetID = 0;
  std::uint8_t damageType = 0;
  std::int32_t damage = 0;
  std::uint32_t hp = 0;
  std::array<std::int32_t, 4> lstElementDamage{};
  void Layout(Codec& io);
};

struct Receive_Archer_NormalAttack : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_ARCHER_ATTACK info;
  void Layout(Codec& io) override { io(info); }
};

struct Request_SkillArcher_NonTarget : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 dir;
  std::uint16_t skillID = 0;
  void Layout(Codec& io) override { io(pos, dir, skillID); }
};

// Names no target and brings no damage, only the shot and its cooldown.
struct CSPACKET_ARCHER_SKILL_NONTARGET {
  std::uint32_t objectID = 0;
  vector2 pos;
  vector2 dir;
  std::uint16_t skillID = 0;
  std::uint32_t coolTime = 0; // in tenths of a second
  void Layout(Codec& io) { io(objectID, pos, dir, skillID, coolTime); }
};

struct Receive_SkillArcher : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_ARCHER_SKILL_NONTARGET info;
  void Layout(Codec& io) override { io(info); }
};

struct Request_SkillArcher_Target : Request_Archer_NormalAttack {
  using Request_Archer_NormalAttack::Request_Archer_NormalAttack;
};

// `CSPACKET_ARCHER_ATTACK` with a cooldown added in the middle, after `skillID`, so the fields
// behind it sit at other offsets.
struct CSPACKET_ARCHER_SKILL_TARGET {
  std::uint32_t objectID = 0;
  vector2 pos;
  vector2 dir;
  std::uint16_t skillID = 0;
  std::uint32_t coolTime = 0; // in tenths of a second
  std::uint32_t targetID = 0;
  std::uint8_t damageType = 0;
  std::int32_t damage = 0;
  std::uint32_t hp = 0;
  std::array<std::int32_t, 4> lstElementDamage{};
  void Layout(Codec& io) {
    io(objectID, pos, dir, skillID, coolTime, targetID, damageType, damage, hp, lstElementDamage);
  }
};

struct Receive_SkillArcher_Target : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_ARCHER_SKILL_TARGET info;
  std::uint16_t count = 0;
  // Further hits in the same form as those of a melee skill, beside the single target that `info`
  // describes.
  std::vector<CSPACKET_SKILLSTRUCK> lst_targets;
  void Layout(Codec& io) override {
    io(info);
    io.List(count, lst_targets);
  }
};

// Monsters that are forced to attack one hero.
struct Receive_Forced_Aggro_Target : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nAttackerId = 0;
  std::uint16_t m_nSkillId = 0;
  std::uint32_t m_nDuration = 0;
  std::uint16_t m_nListCount = 0;
  // Plain object ids, without any record around them.
  std::vector<std::uint32_t> m_list;
  void Layout(Codec& io) override {
    io(m_nAttackerId, m_nSkillId, m_nDuration);
    io.List(m_nListCount, m_list);
  }
};

struct Request_HeroTransform : RequestPacket {
  using RequestPacket::RequestPacket;
  vector2 pos;
  vector2 dir;
  void Layout(Codec& io) override { io(pos, dir); }
};

// The gauge for transforming the hero. `objectID` is the object whose death or use has filled it.
struct Receive_HeroTransformGauge : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t maxGauge = 0;
  std::uint16_t currentGauge = 0;
  std::uint8_t type = 0; // 1 shows orbs that fly to the hero
  // `objectID` is inherited from `ReceivePacket`, which is why it is not among the fields above.
  void Layout(Codec& io) override { io(objectID, maxGauge, currentGauge, type); }
};

struct CSPACKET_GAUGEINFO {
  // The maximum comes first, as in the transform gauge. Both fields have the same type, so
  // swapping them would still decode, but 30 of 100 would turn into 100 of 30.
  std::uint16_t maxGauge = 0;
  std::uint16_t gauge = 0;
  void Layout(Codec& io) { io(maxGauge, gauge); }
};

struct Receive_SkillGauge : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The position in the list tells which button an entry belongs to, so keep the order.
  std::vector<CSPACKET_GAUGEINFO> lst_gauge; // one for each skill button
  std::uint8_t type = 0; // 1 shows orbs that fly to the hero
  void Layout(Codec& io) override;
};

struct Receive_ComboHitInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t comboCount = 0;
  void Layout(Codec& io) override { io(comboCount); }
};

struct Receive_RecoveryHP : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t recoveryValue = 0;
  std::uint32_t finalHP = 0;
  void Layout(Codec& io) override;
};

struct Receive_CrystalChanged : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t finalCrystal = 0;
  void Layout(Codec& io) override { io(finalCrystal); }
};

struct Request_HeroResurrection : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t resurrectionType = 0; // 0 leaves, 1 revives on the spot
  void Layout(Codec& io) override { io(resurrectionType); }
};

struct Receive_HeroResurrection : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  vector2 pos;
  void Layout(Codec& io) override;
};

struct Request_Cheat_NoDie : RequestPacket {
  using RequestPacket::RequestPacket;
  std::int32_t code = 0;
  void Layout(Codec& io) override { io(code); }
};

struct Request_CheatKey : RequestPacket {
  using RequestPacket::RequestPacket;
  // Characters above U+00FF do not survive `Layout`: U+0141 becomes 41, the letter A, and
  // `command` itself holds that result afterwards.
  std::string command; // sent as one byte for each UTF-16 unit, its low byte
  void Layout(Codec& io) override;
};
