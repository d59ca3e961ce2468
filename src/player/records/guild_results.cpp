/*
 * Ranks a guild's members by comparing their nicknames with those of the leader and sub-leaders,
 * then sorts them by rank.
 */
#include "player/records/guild_results.h"

#include <algorithm>

void RES_GUILD_INFO::SetMemberPosition() {
  bool hasLeader = false;
  std::size_t subLeaders = 0;
  for (GMemberInfo& member : Members) {
    if (!hasLeader && member.nickname == GuildLeader) {
      hasLeader = true;
      member.position = GuildPosion::LEADER;
    } else if (subLeaders < SubLeaders.size() && std::ranges::count(SubLeaders, member.nickname) > 0) {
      ++subLeaders;
      member.position = GuildPosion::SUBLEADER;
    } else {
      member.position = GuildPosion::MEMBER;
    }
  }
  // The sort is stable, so members of equal rank keep their earlier order.
  std::ranges::stable_sort(Members, {}, &GMemberInfo::position);
}
