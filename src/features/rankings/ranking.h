#pragma once
#include <compare>
#include <cstdint>
#include <string>

// The rankings of the server, and the categories of the menu to which they belong.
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

// A list in a ranking. For heroes, `part` is their class, or 0 for all classes together. For raids, it is a
// group of raids.
struct RankBoardInfo {
  auto operator<=>(const RankBoardInfo&) const = default;

  RankBoard board{};
  std::int32_t part = 0;
};

// A place in a list. A player or a guild holds it. Fields that only make sense for the other kind are 0.
struct RankEntity {
  RankBoardInfo ranking;
  std::int32_t rankNum = 0; // 0 if the holder has no rank
  std::uint64_t id = 0;
  std::string nick{};
  std::string belowNick{}; // text below the name: the guild of a player, or the master of a guild
  std::int32_t level = 0;
  std::uint64_t score = 0; // value that decides the rank

  std::int32_t charType = 0; // 0 if the ranking is about players, and not about their heroes
  std::int32_t combatGradeId = 0;

  std::int32_t markId = 0;
  std::int32_t memberCnt = 0, memberMaxCnt = 0;
  std::int32_t warCnt = 0, warWinCnt = 0, warLoseCnt = 0;
  float winRate = 0; // in per cent
};
