#pragma once
#include "player/records/guild_records.h"

// A row of the list in which the leader chooses the fighters of a guild war.
struct GuildLobbyMember {
  explicit GuildLobbyMember(const RES_GuildMemberEntity& member)
      : nickname(member.nickName),
        level(member.charLevel),
        war_hope(member.isEntryWar == 1),
        war_entry(member.isEntryWarForce) {}

  std::string nickname;
  std::int32_t level = 0;
  bool war_hope = false; // the member wants to fight
  bool war_entry = false; // the leader has chosen the member
};
