#pragma once
#include "protocol/wire/codec.h"

// Records that the guild messages share. Dates are seconds since 1970.

struct CSPACKET_Guild_Detail_Info {
  std::uint64_t guildIdx = 0;
  std::uint64_t masterUserIdx = 0;
  std::string masterUserNickname;
  std::uint32_t masterCharType = 0;
  std::uint32_t masterCharLevel = 0;
  std::uint32_t masterBattlePower = 0;
  std::string name;
  std::uint64_t totalExp = 0;
  std::uint64_t exp = 0;
  std::uint32_t level = 0;
  std::uint32_t expRank = 0;
  std::uint32_t warRank = 0;
  std::uint64_t guild_gold = 0;
  std::uint64_t guild_seal = 0;
  std::uint32_t memberCnt = 0;
  std::uint32_t memberMaxCnt = 0;
  std::uint32_t markId = 0;
  std::string joinType; // "A" admits everyone, "M" after approval, "B" nobody
  std::string introduction;
  std::string notice;
  std::uint32_t warCnt = 0;
  std::uint32_t warWinCnt = 0;
  std::uint8_t warApplication = 0;
  std::uint32_t growTargetMerc = 0; // the war units that the guild develops
  std::uint32_t growTargetMercBoss = 0;
  std::uint32_t growTargetTower = 0;
  std::uint64_t battleIdx = 0; // id of the present guild war
  std::uint32_t buffType = 0;
  std::uint32_t buffValue = 0;
  std::uint64_t buffExpDate = 0; // when the buff ends
  std::uint64_t regDate = 0;
  std::uint32_t guildWarState = 0;
  void Layout(Codec& io) {
    io(guildIdx, masterUserIdx, masterUserNickname, masterCharType, masterCharLevel, masterBattlePower, name,
       totalExp, exp, level, expRank, warRank, guild_gold, guild_seal, memberCnt, memberMaxCnt, markId,
       joinType, introduction, notice, warCnt, warWinCnt, warApplication, growTargetMerc, growTargetMercBoss,
       growTargetTower, battleIdx, buffType, buffValue, buffExpDate, regDate, guildWarState);
  }
};

// A guild as an entry of a list.
struct CSPACKET_Guild_Info {
  std::uint64_t guildIdx = 0;
  std::uint64_t masterUserIdx = 0;
  std::string masterUserNickname;
  std::uint32_t masterCharType = 0;
  std::uint32_t masterCharLevel = 0;
  std::uint32_t masterBattlePower = 0;
  std::string name;
  std::uint64_t totalExp = 0;
  std::uint64_t exp = 0;
  std::uint32_t level = 0;
  std::uint64_t guild_gold = 0;
  std::uint64_t guild_seal = 0;
  std::uint32_t memberCnt = 0;
  std::uint32_t memberMaxCnt = 0;
  std::uint32_t markId = 0;
  std::string joinType;
  std::string introduction;
  std::string notice;
  std::uint32_t warWinCnt = 0;
  std::uint8_t warApplication = 0;
  std::uint32_t expRank = 0;
  std::uint32_t warRank = 0;
  std::uint64_t regDate = 0;
  void Layout(Codec& io) {
    io(guildIdx, masterUserIdx, masterUserNickname, masterCharType, masterCharLevel, masterBattlePower, name,
       totalExp, exp, level, guild_gold, guild_seal, memberCnt, memberMaxCnt, markId, joinType, introduction,
       notice, warWinCnt, warApplication, expRank, warRank, regDate);
  }
};

struct CSPACKET_Guild_Member_Info {
  std::uint64_t guildIdx = 0;
  std::uint64_t userIdx = 0;
  std::string nickName;
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0;
  std::uint32_t battlePower = 0;
  std::uint32_t memberGrade = 0; // 0 member, 1 sub-leader, 2 leader
  std::uint32_t playCnt = 0; // number of the member's fights in guild wars
  std::uint32_t winCnt = 0;
  std::uint32_t loseCnt = 0;
  std::uint32_t drawCnt = 0;
  std::uint64_t visitDate = 0;
  std::uint64_t lastPlayDate = 0;
  std::uint16_t isEntryWar = 0;
  std::uint8_t selectedEntryWar = 0; // not 0 when the leaders entered the member
  std::uint32_t joinWarCnt = 0;
  std::uint16_t memberStatus = 0;
  std::uint64_t regDate = 0; // when the member joined
  std::uint64_t guild_contribution = 0;
  void Layout(Codec& io) {
    io(guildIdx, userIdx, nickName, charType, charLevel, battlePower, memberGrade, playCnt, winCnt, loseCnt,
       drawCnt, visitDate, lastPlayDate, isEntryWar, selectedEntryWar, joinWarCnt, memberStatus, regDate,
       guild_contribution);
  }
};

// The hero's remaining amount of a currency.
struct CSPACKET_Guild_Wealth_Info {
  std::uint64_t charIdx = 0;
  std::uint32_t wealthType = 0;
  std::uint64_t amount = 0;
  void Layout(Codec& io) { io(charIdx, wealthType, amount); }
};

// A general, tower or soldier of the guild's war.
struct CSPACKET_Guild_War_Unit {
  std::uint32_t warUnitId = 0;
  std::uint32_t warUnitType = 0; // 1 general, 2 tower, 3 soldier
  std::uint32_t warUnitExp = 0;
  std::uint32_t warUnitLevel = 0;
  void Layout(Codec& io) { io(warUnitId, warUnitType, warUnitExp, warUnitLevel); }
};

// The number of places in a guild's defence, from 1 on.
struct GuildWarPlaces {
  static constexpr std::int32_t PlayerID = 2147483646; // in a general's place: the member's own hero
  static constexpr std::size_t TOWER_NUM = 6, GENERAL_NUM = 3;
};

// The war unit that defends a position.
struct CSPACKET_Guild_War_Setting {
  std::uint16_t slot = 0;
  std::uint16_t type = 0; // 1 general, 2 tower, 3 soldier
  std::uint32_t id = 0;
  void Layout(Codec& io) { io(slot, type, id); }
};
