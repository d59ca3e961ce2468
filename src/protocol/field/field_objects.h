/*
 * Declares the messages from which a client keeps its picture of the field. Records such as
 * `CSPACKET_OBJINFO_MONSTER` introduce an object with its full state, and later messages refer to
 * it by object id alone when it changes, dies or is removed. That makes the id the key that ties
 * them together, and an update only makes sense for an object already introduced. Using an object
 * takes a ready request, then a use or a cancel, each with its own reply. The loot of a monster
 * arrives in a message of its own.
 */
#pragma once
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero_load.h"
#include "protocol/items/item_records.h"

// The objects in a field: heroes, monsters, buff zones and gimmicks that appear, change and vanish.
void AddFieldObjectMessages(MessageTable& table);

// These values travel in messages, so they must not be renumbered. NONE is 0, which is also what
// the `{}` initializers in the records below produce.
NAMED_ENUM(E_ObjectState, std::uint8_t, NONE = 0, DEAD = 1, ACTIVE = 2, INACTIVE = 3, DISAPPEAR = 4)

struct Request_ReloadFieldInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Heroes and map buffs come as two lists, each with its own count. Monsters and gimmicks have no
// place here; they arrive by sector.
struct Receive_ZoneInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t heroCount = 0;
  std::vector<CSPACKET_HEROINFO> lst_hero;
  std::uint16_t mapbuffCount = 0;
  std::vector<CSPACKET_MAPBUFFINFO> lst_mapbuff;
  void Layout(Codec& io) override;
};

struct Receive_ZoneNewHero : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HEROINFO heroInfo;
  void Layout(Codec& io) override { io(heroInfo); }
};

struct Receive_ZoneRemoveObject : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The packet base supplies `objectID`. The messages for leaving a sector, coming back and dying
  // carry this same single value, so only their type tells them apart.
  void Layout(Codec& io) override { io(objectID); }
};

// The four object records, for heroes, monsters, buffs and gimmicks, open with the same five
// fields, from `objectID` to `dir`. Each is a separate type without a common base, so a change to
// these fields has to be made four times.
struct CSPACKET_OBJINFO_HERO {
  std::uint32_t objectID = 0;
  std::uint8_t objectType = 0;
  E_ObjectState objectState{};
  vector2 pos;
  vector2 dir;
  std::uint32_t hp = 0;
  std::uint32_t maxHp = 0;
  float moveSpeed = 0;
  float attackSpeed = 0;
  std::uint32_t title_id = 0;
  std::uint8_t jobStep = 0;
  void Layout(Codec& io);
};

struct CSPACKET_OBJINFO_MONSTER {
  std::uint32_t objectID = 0;
  std::uint8_t objectType = 0;
  E_ObjectState objectState{};
  vector2 pos;
  vector2 dir;
  std::uint32_t zenID = 0;
  std::uint32_t hp = 0;
  std::uint32_t maxHp = 0;
  // The shield has its own current and maximum value, apart from `hp` and `maxHp`.
  std::uint32_t shieldHp = 0;
  std::uint32_t shieldMaxHp = 0;
  // Where the monster is heading, while `pos` is where it is now; both are needed to show it
  // already on its way.
  vector2 destnation;
  float moveSpeed = 0;
  float attackSpeed = 0;
  void Layout(Codec& io) {
    io(objectID, objectType, objectState, pos, dir, zenID, hp, maxHp, shieldHp, shieldMaxHp, destnation,
       moveSpeed, attackSpeed);
  }
};

struct CSPACKET_MOBINFO {
  std::uint32_t object_id = 0;
  std::uint32_t monster_id = 0;
  // Two plain floats, x and z, in place of the `vector2` that the object records use.
  float pos_x = 0;
  float pos_z = 0;
  void Layout(Codec& io);
};

struct CSPACKET_OBJINFO_BUFF {
  std::uint32_t objectID = 0;
  std::uint8_t objectType = 0;
  E_ObjectState objectState{};
  vector2 pos;
  vector2 dir;
  std::uint32_t ownerID = 0;
  float range = 0;
  // A value of 2500 means two and a half seconds. Cooldowns in the combat messages use tenths of a
  // second instead.
  std::uint32_t duration = 0; // in milliseconds
  float value = 0;
  void Layout(Codec& io);
};

struct CSPACKET_OBJINFO_GIMMICK {
  std::uint32_t objectID = 0;
  std::uint8_t objectType = 0;
  E_ObjectState objectState{};
  vector2 pos;
  vector2 dir;
  std::uint32_t ownerId = 0;
  std::uint32_t zenID = 0;
  std::uint16_t gimmickID = 0;
  std::uint8_t gimmickType = 0;
  std::uint32_t durationTime = 0;
  std::uint32_t count = 0;
  void Layout(Codec& io) {
    io(objectID, objectType, objectState, pos, dir, ownerId, zenID, gimmickID, gimmickType, durationTime,
       count);
  }
};

// One list for each kind of object, so several objects can appear with a single message. The four
// messages after the next one introduce one object each.
struct Receive_SectorNewInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_OBJINFO_HERO> lst_hero;
  std::vector<CSPACKET_OBJINFO_MONSTER> lst_monster;
  std::vector<CSPACKET_OBJINFO_BUFF> lst_buff;
  std::vector<CSPACKET_OBJINFO_GIMMICK> lst_gimmick;
  void Layout(Codec& io) override;
};

struct Receive_SectorRemoveInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Ids of every kind of object in one list. The kind is not sent, so the receiver has to find out
  // from the id what it removes.
  std::vector<std::uint32_t> lst_infos;
  void Layout(Codec& io) override { io(lst_infos); }
};

struct Receive_SectorNewHero : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_OBJINFO_HERO heroInfo;
  void Layout(Codec& io) override { io(heroInfo); }
};

struct Receive_SectorNewMonster : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_OBJINFO_MONSTER monsterInfo;
  void Layout(Codec& io) override { io(monsterInfo); }
};

struct Receive_SectorNewBuff : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_OBJINFO_BUFF buffInfo;
  void Layout(Codec& io) override { io(buffInfo); }
};

struct Receive_SectorNewGimmick : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_OBJINFO_GIMMICK info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_SectorRemoveObject : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};

// `hp` comes along with `maxHp`, so a health bar never has to combine a new maximum with an old
// value.
struct CSPACKET_OBJ_ABILITY {
  std::uint32_t objectID = 0;
  float moveSpeed = 0;
  float attackSpeed = 0;
  std::uint32_t hp = 0;
  std::uint32_t maxHp = 0;
  void Layout(Codec& io) { io(objectID, moveSpeed, attackSpeed, hp, maxHp); }
};

struct Receive_AbilityChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_OBJ_ABILITY ability;
  void Layout(Codec& io) override { io(ability); }
};

struct Receive_SectorStateChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  E_ObjectState stateNew{};
  void Layout(Codec& io) override;
};

struct Receive_Object_HpChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Only 8 bits wide, though `HpType` has a 32-bit base; its largest flag, 64, still fits.
  std::uint8_t hpType = 0;
  std::uint32_t Hp = 0;
  std::uint32_t maxHp = 0;
  void Layout(Codec& io) override;
};

struct Receive_Object_Comeback : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_ObjectDie : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_GimmickCountChanged : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t count = 0;
  void Layout(Codec& io) override;
};

struct Request_Use_Object_Ready : RequestPacket {
  using RequestPacket::RequestPacket;
  // Declared here as a field of the request, while several replies above use the one they inherit.
  std::uint32_t objectID = 0;
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_Use_Object_Ready : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // One letter separates the two ids: `userObjectID` is the one who uses, `useObjectID` the object
  // being used. They have the same type, so mixing them up compiles.
  std::uint32_t userObjectID = 0;
  std::uint32_t useObjectID = 0;
  // A value of 1500 means one and a half seconds.
  std::uint64_t objectHoldTime = 0; // in milliseconds
  void Layout(Codec& io) override { io(userObjectID, useObjectID, objectHoldTime); }
};

struct Request_Use_Object : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t objectID = 0;
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_Use_Object : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t userObjectID = 0;
  std::uint32_t useObjectID = 0;
  void Layout(Codec& io) override { io(userObjectID, useObjectID); }
};

struct Request_Use_Object_Cancel : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t objectID = 0;
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_Use_Object_Cancel : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t userObjectID = 0;
  // The used object again, under another name than `useObjectID` in the two replies before.
  std::uint32_t gimmickObjectID = 0;
  void Layout(Codec& io) override { io(userObjectID, gimmickObjectID); }
};

// The loot of a killed monster.
struct Receive_Monster_Reward_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t targetObjectID = 0; // the monster
  // Experience and gold come both as a gain and as a final value. Take over the final value and
  // use the gain for display: 50 gained with a final 1050 leaves 1050, not 1100.
  std::uint64_t addExp = 0;
  std::uint64_t finalExp = 0;
  std::uint64_t addGold = 0;
  std::uint64_t finalGold = 0;
  // Has no final value beside it, unlike experience and gold.
  std::uint32_t addRedCash = 0;
  bool isLevelUp = false;
  std::uint16_t level = 0;
  // Items are split by kind into three lists because each kind has a record type of its own.
  std::vector<CSPACKET_EQUIPITEMINFO> lst_equip_item;
  std::vector<CSPACKET_INVEN_COUNT_INFO> lst_count_item;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> lst_skillbook_item;
  void Layout(Codec& io) override;
};

// Unused: the server has no id for this message yet.
struct Receive_Hero_Reward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_REWARDITEMINFO> lst_reward;
  void Layout(Codec& io) override { io(lst_reward); }
};
