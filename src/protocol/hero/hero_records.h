#pragma once
#include "protocol/wire/codec.h"

// Records of heroes, skills and dungeons that several families of messages use.

// A place or a direction on the ground.
struct vector2 {
  float x = 0;
  float z = 0;
  void Layout(Codec& io) { io(x, z); }
};

// The address of a server.
struct SOCKADDR_INET {
  std::uint16_t family = 2; // IPv4
  std::array<std::uint8_t, 2> port{}; // high byte first
  std::array<std::uint8_t, 4> address{}; // first number first
  std::string hostName; // replaces the address unless empty
  void Layout(Codec& io) {
    io(family, port, address);
    io.Skip(8);
    io.FixedText(hostName, 512);
  }

  std::string GetIP() const;
  std::int32_t GetPort() const { return port[0] << 8 | port[1]; }
};

// A currency that changed.
struct CSPACKET_WEALTHINFO {
  std::uint32_t wealth_id = 0;
  std::uint64_t add_value = 0;
  std::uint64_t total_value = 0; // the amount after the change
  void Layout(Codec& io) { io(wealth_id, add_value, total_value); }
};

struct CSPACKET_RUNEINFO {
  std::uint32_t nID = 0;
  std::uint32_t nLv = 0;
  void Layout(Codec& io) { io(nID, nLv); }
};

struct CSPACKET_SKILLINFO {
  std::uint32_t skillID = 0;
  std::uint32_t skillLevel = 0;
  std::array<CSPACKET_RUNEINFO, 3> listRune;
  std::uint32_t slotNum = 0;
  std::uint32_t unlockLevel = 0;
  std::uint32_t sortIndex = 0;
  std::uint64_t skillBookIdx = 0; // the skill book worn in the skill, 0 for none
  std::uint8_t unlockedFormItem = 0; // 1 when an item unlocked the skill
  void Layout(Codec& io) {
    io(skillID, skillLevel, listRune, slotNum, unlockLevel, sortIndex, skillBookIdx, unlockedFormItem);
  }
};

struct CSPACKET_STATUS_INFO {
  std::uint16_t status_id = 0;
  float value = 0;
  void Layout(Codec& io) { io(status_id, value); }
};

struct CSPACKET_QUESTSCROLLINFO {
  std::uint64_t partyIndex = 0;
  std::uint32_t scrollType = 0;
  std::uint32_t questID = 0;
  std::uint32_t value = 0;
  void Layout(Codec& io) { io(partyIndex, scrollType, questID, value); }
};

struct CSPACKET_HEROINFO_ABLITY {
  std::uint32_t characterID = 0;
  std::uint16_t newLevel = 0;
  std::uint16_t str = 0;
  std::uint16_t dex = 0;
  std::uint16_t intelli = 0;
  std::uint16_t vit = 0;
  void Layout(Codec& io) { io(characterID, newLevel, str, dex, intelli, vit); }
};

struct CSPACKET_HERO_STATWINDOW_ALLINFO {
  std::uint16_t strength = 0;
  std::uint16_t dexterity = 0;
  std::uint16_t intelligence = 0;
  std::uint16_t vital = 0;
  std::array<std::uint16_t, 4> user_select_stat{}; // points that the player has placed, by stat
  std::array<std::uint32_t, 4> nUserBuyStat{}; // points that the player has bought, by stat
  std::uint16_t max_attack_damage = 0;
  std::uint16_t max_critical_attack = 0;
  void Layout(Codec& io) {
    io(strength, dexterity, intelligence, vital, user_select_stat, nUserBuyStat, max_attack_damage,
       max_critical_attack);
  }
};

// A monster, or a seal stone, that must be destroyed before a dungeon opens.
struct CSPACKET_INDUNOPENCONDITION {
  std::uint16_t monZenID = 0;
  bool terminated = false;
  void Layout(Codec& io) { io(monZenID, terminated); }
};

// A hero of a single-mode team.
struct CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO {
  std::uint32_t nCharacter = 0;
  std::uint64_t nTotalExp = 0;
  std::uint16_t nCharacterLevel = 0;
  std::int32_t nBattlePower = 0;
  std::uint32_t jobStep = 0;
  std::array<std::uint32_t, 4> nEquip{};
  std::uint8_t nWeaponEnchanLevel = 0;
  std::uint8_t nArmorWeaponEnchanLevel = 0;
  std::array<std::uint32_t, 5> nUseSkillD{}; // one for each button
  std::array<std::uint32_t, 4> costume{};
  std::array<std::uint8_t, 4> nCostumeShow{};
  void Layout(Codec& io) {
    io(nCharacter, nTotalExp, nCharacterLevel, nBattlePower, jobStep, nEquip, nWeaponEnchanLevel,
       nArmorWeaponEnchanLevel, nUseSkillD, costume, nCostumeShow);
  }
};

struct CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO {
  std::uint32_t nCharacter = 0;
  std::uint16_t nCharacterLevel = 0;
  std::int32_t nBattlePower = 0;
  std::uint32_t jobStep = 0;
  std::array<std::uint32_t, 5> nUseSkillD{};
  void Layout(Codec& io) { io(nCharacter, nCharacterLevel, nBattlePower, jobStep, nUseSkillD); }
};

// A team that the arena offers as opponent.
struct CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO {
  std::uint64_t nUserIdx = 0;
  std::uint32_t nBaseCharType = 0; // the leader's class
  std::uint64_t nCombatRank = 0;
  std::uint64_t nCombatScore = 0;
  std::uint16_t nIsWin = 0; // 1 if the player has beaten this team
  std::string wstrNick;
  std::array<CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO, 4> sCharacterInfo;
  void Layout(Codec& io) {
    io(nUserIdx, nBaseCharType, nCombatRank, nCombatScore, nIsWin);
    io.FixedText(wstrNick, 60);
    io(sCharacterInfo);
  }
};
