#pragma once
#include <compare>
#include <cstdint>
#include <string>

// What the server ranks, and the part of the menu that it stands in.
enum class RankBoard : std::int32_t {
  TOTALPOWER,
  EXPERIENCE,
  GUILD_LEVEL,
  GUILDWAR,
  MUTU, // the arena
  FREEBATTLE,
  RAID
};
enum class eRankBoard_Type : std::int32_t { CHARACTER, GUILD, PVP, RAID };

constexpr eRankBoard_Type CategoryOf(RankBoard board) {
  if (board <= RankBoard::EXPERIENCE) return eRankBoard_Type::CHARACTER;
  if (board <= RankBoard::GUILDWAR) return eRankBoard_Type::GUILD;
  return board == RankBoard::RAID ? eRankBoard_Type::RAID : eRankBoard_Type::PVP;
}

// One list: that of a class of heroes, where 0 is all classes together, or that of a group of raids.
struct RankBoardInfo {
  auto operator<=>(const RankBoardInfo&) const = default;

  RankBoard board{};
  std::int32_t part = 0;
};

// A place in a list. A player or a guild holds it; what it says of the other kind is 0.
struct RankEntity {
  RankBoardInfo ranking;
  std::int32_t rankNum = 0; // 0 for who has none
  std::uint64_t id = 0;
  std::string nick{};
  std::string belowNick{}; // a player's guild, a guild's master
  std::int32_t level = 0;
  std::uint64_t score = 0; // what the list ranks by

  std::int32_t charType = 0; // 0 where only the player counts, whatever heroes he has
  std::int32_t combatGradeId = 0;

  std::int32_t markId = 0;
  std::int32_t memberCnt = 0, memberMaxCnt = 0;
  std::int32_t warCnt = 0, warWinCnt = 0, warLoseCnt = 0;
  float winRate = 0; // in hundredths
};
