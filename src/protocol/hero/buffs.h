/*
 * Defines the notices by which the server starts, ends and lists buffs, and reports their damage.
 * Small records hold the fields and the messages wrap them, so the same buff record serves a
 * single notice and a whole list. Layout fixes the order in which the fields pass through the
 * Codec.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Buffs of heroes and monsters, of a map's zones and of events.
void AddBuffMessages(MessageTable& table);

// Shared by Receive_Buff, Receive_Hero_Buff and the list in Receive_Hero_Buff_Info; a change to
// its layout reaches all three.
struct CSPACKET_BUFFINFO {
  std::uint32_t objectID = 0;
  vector2 pos;
  vector2 dir;
  std::uint16_t buffID = 0;
  std::uint32_t durationTime = 0; // in seconds
  std::vector<float> value; // one for each status that the buff changes
  std::uint32_t attackerID = 0;
  void Layout(Codec& io);
};

struct CSPACKET_BUFFENDINFO {
  std::uint32_t objectID = 0;
  std::uint16_t buffID = 0;
  std::uint32_t attackerID = 0;
  std::uint16_t skillID = 0;
  void Layout(Codec& io) { io(objectID, buffID, attackerID, skillID); }
};

// The hp is sent along with the damage, so the client need not subtract one from the other. Only
// damage is signed.
struct CSPACKET_BUFFSTRUCK {
  std::uint32_t objectID = 0;
  std::uint16_t buffID = 0;
  std::uint8_t damageType = 0;
  std::int32_t damage = 0;
  std::uint32_t hp = 0;
  std::uint32_t attackerID = 0;
  void Layout(Codec& io) { io(objectID, buffID, damageType, damage, hp, attackerID); }
};

struct Receive_Buff : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_BUFFINFO buffInfo;
  void Layout(Codec& io) override { io(buffInfo); }
};

struct Receive_BuffEnd : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_BUFFENDINFO endInfo;
  void Layout(Codec& io) override { io(endInfo); }
};

struct Receive_UserBuffStruck : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_BUFFSTRUCK buffStruck;
  void Layout(Codec& io) override { io(buffStruck); }
};

struct Receive_Hero_Buff_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_BUFFINFO> lst_buffInfo;
  void Layout(Codec& io) override { io(lst_buffInfo); }
};

struct Receive_Hero_Buff : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_BUFFINFO buffInfo;
  void Layout(Codec& io) override { io(buffInfo); }
};

// Names the buff alone, without the objectID that CSPACKET_BUFFENDINFO has, so it can't tell
// heroes apart.
struct Receive_Hero_Buff_Del : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t buffID = 0;
  void Layout(Codec& io) override { io(buffID); }
};

struct CSPACKET_SPECIALBUFFINFO {
  std::uint16_t buffID = 0;
  std::uint32_t AffectTime = 0; // in seconds
  // An integer in spite of its prefix; reading it as a float would give a wrong value.
  std::int32_t fValue = 0;
  void Layout(Codec& io) { io(buffID, AffectTime, fValue); }
};

struct Receive_Hero_SpecialBuff_Infos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<CSPACKET_SPECIALBUFFINFO> listBuffs;
  // List takes the 16-bit count together with the vector, while Receive_Hero_Buff_Info passes its
  // vector alone; the two forms are not interchangeable.
  void Layout(Codec& io) override { io.List(count, listBuffs); }
};

struct Receive_Hero_SpecialBuff_Add : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SPECIALBUFFINFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_Hero_SpecialBuff_Delete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t buffId = 0;
  void Layout(Codec& io) override { io(buffId); }
};

struct CSPACKET_MAPBUFFINFO {
  std::uint16_t buffID = 0;
  std::uint32_t remainTime = 0; // in seconds, 0 when the buff ends
  std::uint8_t buffTargetType = 0;
  std::vector<float> values;
  void Layout(Codec& io);
};

struct Receive_ZoneMapBuff : ReceivePacket, CSPACKET_MAPBUFFINFO {
  using ReceivePacket::ReceivePacket;
  // Both bases have a Layout. This override sends the packet's virtual call on to the record's
  // version, and the qualified name keeps it from calling itself without end.
  void Layout(Codec& io) override { CSPACKET_MAPBUFFINFO::Layout(io); }
};
