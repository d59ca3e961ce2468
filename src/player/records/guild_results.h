#pragma once
#include "player/records/guild_records.h"

// What the web server answers about guilds, as far as windows take it.

struct GMemberInfo {
  std::string nickname;
  std::int32_t level = 0;
  GuildPosion position = GuildPosion::MEMBER;
  DateTime date; // when he joined
  std::int32_t IsEntryWar = 0; // 1 when he wants to take part in the guild war
};

struct RES_GUILD_INFO {
  // Gives the members their ranks, and lists the plain ones first and the leader last.
  void SetMemberPosition();

  std::string GuildLeader;
  std::vector<std::string> SubLeaders;
  std::vector<GMemberInfo> Members;
};

struct RES_GUILD_TOWER_INFO {
  GuildWarState State = GuildWarState::NONE;
};

struct RES_GUILD_WAR_RESULT {
  std::string GuildName;
  std::int32_t DestroyRate = 0;
  std::int32_t WinCnt = 0;
  std::string OpponentGuildName;
  std::int32_t OpponentDestroyRate = 0;
  std::int32_t OpponentWinCnt = 0;
};
