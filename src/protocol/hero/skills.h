/*
 * Gives the contents of the messages on skills, quick slots and stats. A choice of skills is an
 * array of five ids, and it recurs in the skill sets, in the message with the full skill list and
 * in the messages that change the choice. Some messages bring whole lists, while others bring a
 * single record of the same type, so a receiver can refresh one skill or one slot. Where Layout is
 * written out, its argument order fixes the order of the fields in the message.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Skills, their points and the sets that the buttons show; quick slots; the hero's stats.
void AddSkillMessages(MessageTable& table);

struct CSPACKET_SKILLSET_INFO {
  std::array<std::uint32_t, 5> skills32{}; // one for each button, 0 where it is empty
  void Layout(Codec& io);
};

// The index arrives independently of the length of skillSetInfos, which can be empty, so compare
// it with the size before using it.
struct CSPACKET_SKILLSET_INFOS {
  std::uint8_t selectedSkillSetIndex = 0;
  std::vector<CSPACKET_SKILLSET_INFO> skillSetInfos;
  void Layout(Codec& io);
};

struct Receive_Skills_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t cur_skill_point = 0;
  std::uint32_t max_skill_point = 0;
  std::uint32_t buy_skill_point = 0;
  std::array<std::uint32_t, 5> select_skill{};
  CSPACKET_SKILLSET_INFOS skillSets;
  std::vector<CSPACKET_SKILLINFO> listSkill;
  void Layout(Codec& io) override;
};

struct Receive_Skill_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_SKILLINFO info;
  void Layout(Codec& io) override { io(info); }
};

// Layout does not branch on type: rune_id is part of the message even when type is 0 for a skill.
struct Request_Skill_LevelUp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t type = 0; // 0 skill, 1 rune
  std::uint32_t skill_id = 0;
  std::uint32_t rune_id = 0;
  void Layout(Codec& io) override { io(type, skill_id, rune_id); }
};

// The skill record comes whole for both types; its listRune holds the runes, so a rune's level
// arrives inside it.
struct Receive_Skill_LevelUp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t type = 0; // 0 skill, 1 rune
  std::uint32_t skill_point = 0;
  CSPACKET_SKILLINFO skill_info;
  void Layout(Codec& io) override { io(type, skill_point, skill_info); }
};

struct Request_Skill_Point_Init : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t type = 0; // 0 resets one skill, 1 all skills
  std::uint32_t skill_id = 0;
  void Layout(Codec& io) override { io(type, skill_id); }
};

struct Receive_Skill_Point_Init : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t type = 0; // 0: one skill was reset, 1: all skills
  std::uint64_t gold = 0;
  std::uint64_t cash_green = 0;
  std::uint64_t cash_red = 0;
  std::uint32_t cur_skill_point = 0;
  std::uint32_t max_skill_point = 0;
  std::uint16_t skill_count = 0;
  std::vector<CSPACKET_SKILLINFO> listSkill;
  // The skills pass through List whatever type says, so one reset skill and a reset of all skills
  // arrive in the same shape.
  void Layout(Codec& io) override {
    io(type, gold, cash_green, cash_red, cur_skill_point, max_skill_point);
    io.List(skill_count, listSkill);
  }
};

struct Request_Skill_Point_Buy : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t skill_ponit = 0; // the number of points to buy
  void Layout(Codec& io) override { io(skill_ponit); }
};

struct Receive_Skill_Point_Buy : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t cur_skill_point = 0;
  std::uint32_t max_skill_point = 0;
  std::uint32_t buy_skill_point = 0;
  std::uint64_t gold = 0;
  std::uint64_t cash_green = 0;
  std::uint64_t cash_red = 0;
  // The points come before the currencies here, the reverse of Receive_Skill_Point_Init.
  void Layout(Codec& io) override {
    io(cur_skill_point, max_skill_point, buy_skill_point, gold, cash_green, cash_red);
  }
};

struct Request_Skill_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::array<std::uint32_t, 5> m_nSelectSkill{}; // one for each button, 0 where it is empty
  std::uint8_t skillSetIndex = 0;
  void Layout(Codec& io) override { io(m_nSelectSkill, skillSetIndex); }
};

// nObjectId is a member of its own, separate from the objectID inherited from ReceivePacket.
struct Receive_Skill_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nObjectId = 0;
  std::array<std::uint32_t, 5> m_nSelectSkill{};
  void Layout(Codec& io) override { io(nObjectId, m_nSelectSkill); }
};

struct ReceiveSkillChangeResult : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t skillSetIndex = 0;
  std::array<std::uint32_t, 5> selectedSkills32{}; // ids of the skills; the message has 16 bits for each
  // The index precedes the skills here, while Request_Skill_Change puts it after them.
  void Layout(Codec& io) override {
    io(skillSetIndex);
    for (std::uint32_t& skill : selectedSkills32) {
      // The 16-bit copy starts from the stored id so that a writing codec gets the right value.
      // The id must fit: 70000 would become 70000 - 65536 = 4464.
      auto selected = static_cast<std::uint16_t>(skill);
      io(selected);
      // A reading codec fills the copy and not the array, so the value is stored back; without
      // this the array would keep its old ids.
      skill = selected;
    }
  }
};

struct RequestSkillSetChange : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t skillSetIndex = 0;
  void Layout(Codec& io) override { io(skillSetIndex); }
};

struct ReceiveSkillSetChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t skillSetIndex = 0;
  void Layout(Codec& io) override { io(skillSetIndex); }
};

struct CSPACKET_QUICKSLOT_INFO {
  std::uint16_t slotIndex = 0;
  std::uint32_t itemID = 0;
  std::uint32_t coolTime = 0;
  void Layout(Codec& io) { io(slotIndex, itemID, coolTime); }
};

struct Receive_Hero_Quickslot_Infos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t listCount = 0;
  std::vector<CSPACKET_QUICKSLOT_INFO> lst_quickInfo;
  void Layout(Codec& io) override { io.List(listCount, lst_quickInfo); }
};

struct Receive_Hero_Quickslot_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_QUICKSLOT_INFO quickSlotInfo;
  void Layout(Codec& io) override { io(quickSlotInfo); }
};

// Slot information is split over two vectors, so entry i of both belongs together and their
// lengths must agree. With slotID {0, 2} and itemID {501, 502}, item 502 is in slot 2, not in slot
// 1.
struct Receive_QuickSlotInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t count = 0;
  std::vector<std::uint16_t> slotID;
  std::vector<std::uint32_t> itemID; // one for each slot
  void Layout(Codec& io) override;
};

struct Request_QuickSlot_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t slotID = 0;
  std::uint32_t itemID = 0; // 0 empties the slot
  void Layout(Codec& io) override { io(slotID, itemID); }
};

struct Receive_QuickSlot_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t slotID = 0;
  std::uint32_t itemID = 0;
  void Layout(Codec& io) override { io(slotID, itemID); }
};

struct Request_Use_QuickSlot : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t slotID = 0;
  void Layout(Codec& io) override { io(slotID); }
};

struct Request_Hero_StatWindow_AllInfos : RequestPacket {
  using RequestPacket::RequestPacket;
};

// The four lists have the same element type, so swapping two of them in Layout would still compile
// but put the values in the wrong lists.
struct Receive_Hero_StatWindow_AllInfos : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_HERO_STATWINDOW_ALLINFO info;
  std::vector<CSPACKET_STATUS_INFO> listItem;
  std::vector<CSPACKET_STATUS_INFO> listSkillTrans;
  std::vector<CSPACKET_STATUS_INFO> listEtc;
  std::vector<CSPACKET_STATUS_INFO> listBuff;
  void Layout(Codec& io) override { io(info, listItem, listSkillTrans, listEtc, listBuff); }
};

struct CSPACKET_HEROINFO_STAT {
  std::uint16_t strength = 0;
  std::uint16_t dexterity = 0;
  std::uint16_t intelligence = 0;
  std::uint16_t vital = 0;
  void Layout(Codec& io) { io(strength, dexterity, intelligence, vital); }
};

struct Receive_Hero_Stat_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t all_point = 0;
  std::uint32_t remain_point = 0;
  CSPACKET_HEROINFO_STAT basic_stat_point;
  CSPACKET_HEROINFO_STAT alloc_stat_point;
  CSPACKET_HEROINFO_STAT rBuyStatPoint;
  void Layout(Codec& io) override;
};

struct Request_Hero_Stat_Set : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_HEROINFO_STAT alloc_stat_point;
  void Layout(Codec& io) override { io(alloc_stat_point); }
};

// Takes its fields and Layout from Receive_Hero_Stat_Info, so the answer to setting stats brings
// the full set of points, and a change there applies to both messages.
struct Receive_Hero_Stat_Set : Receive_Hero_Stat_Info {
  using Receive_Hero_Stat_Info::Receive_Hero_Stat_Info;
};

struct Request_Hero_Stat_Reset : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Unlike the answer to setting stats, it has no members for remaining, allocated or bought points,
// so a receiver cannot read those from here.
struct Receive_Hero_Stat_Reset : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t all_point = 0;
  CSPACKET_HEROINFO_STAT basic_stat_point;
  void Layout(Codec& io) override;
};
