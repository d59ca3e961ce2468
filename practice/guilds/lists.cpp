// Other guilds: search, bookmarks, rankings and details.
#include "practice/guilds/war.h"
#include "practice/world/quests/quests.h"
#include "protocol/guild/guild_rankings.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The client sends an offset in guilds, not a page number: with `from` at 20, it gets the 21st to
// the 30th match.
constexpr std::size_t pageSize = 10;

// Holds ids rather than guilds, so a bookmark doesn't keep a deleted guild alive. Readers must
// expect ids that FindGuild no longer knows.
struct Bookmarks {
  static constexpr std::string_view savedAs = "guild bookmarks";
  void Layout(StateCodec& io) { io(guilds); }

  std::vector<std::uint64_t> guilds;
};

// Returns true if the name contains that part, in upper or lower case.
bool HasPart(std::string_view name, std::string_view part) {
  // `std::tolower` needs a value that fits `unsigned char`, and a plain `char` may be negative.
  // Letters of several bytes are compared byte by byte.
  const auto lower = [](unsigned char letter) { return std::tolower(letter); };
  // A search for an empty part returns an empty range, which looks like a failure, so this case is
  // tested first.
  return part.empty() || !std::ranges::search(name, part, {}, lower, lower).empty();
}

// Returns true if the guild fits the search. 0 and empty texts in the search fit every guild.
bool IsWanted(const CSPACKET_Guild_Search_Info& search, const CSPACKET_Guild_Info& guild) {
  // Each of the three fields names one accepted join type or is empty. "A", "" and "M" accept
  // guilds that are open or ask their leaders.
  const std::array joinTypes{search.joinTypeA, search.joinTypeB, search.joinTypeC};
  const bool takesAny = std::ranges::all_of(joinTypes, &std::string::empty);
  // The limit itself still fits: a `most` of 10 accepts rank 10 and refuses 11. The minimums below
  // need no such exception, because 0 excludes nobody.
  const auto isBelow = [](std::uint32_t most, std::uint32_t value) { return most == 0 || value <= most; };
  return HasPart(guild.name, search.guildName) &&
         (takesAny || std::ranges::count(joinTypes, guild.joinType) > 0) &&
         isBelow(search.expRank, guild.expRank) && isBelow(search.warRank, guild.warRank) &&
         guild.level >= search.level && guild.memberCnt >= search.memMin &&
         isBelow(search.memMax, guild.memberCnt);
}

// Builds a new summary of each guild in the player's world at each call. Search and RankByExp rely
// on the order by `expRank`; RankByWars sorts again.
std::vector<CSPACKET_Guild_Info> Summaries(WorldService& world, const Player& player) {
  std::vector<CSPACKET_Guild_Info> all;
  for (const auto& guild : GuildsOf(world, player.world)) all.push_back(SummaryOf(world, *guild));
  std::ranges::stable_sort(all, {}, &CSPACKET_Guild_Info::expRank);
  return all;
}

void Search(WorldService& world, WorldClient& client, const Request_Guild_Search& request) {
  NeedsNoLesson(client.player->Leader(), Lesson::Guild);
  const auto& search = request.m_GuildSeachInfo;
  Receive_Guild_Search answer(SM_GUILD_SEARCH);
  auto found = Summaries(world, *client.player);
  // Filtering comes before paging, so that `from` counts matches. With 25 matches and `from` at
  // 20, five remain; an offset beyond the end gives an empty page.
  std::erase_if(found, [&search](const auto& guild) { return !IsWanted(search, guild); });
  for (const auto& guild : found | std::views::drop(search.from) | std::views::take(pageSize))
    answer.m_listGuildInfo.push_back(guild);
  // Without an own guild the list of hostile guilds stays empty, and the search still works.
  if (const auto own = client.player->guild.lock()) answer.hostileGuilds = HostileGuildsOf(world, *own);
  world.Send(client, answer);
}

// Looks only in the player's own world, so a guild of another world counts as missing.
void AnswerAboutGuild(WorldService& world, WorldClient& client, const Request_Guild_Opponent_Info& request) {
  const auto guild = FindGuild(world, client.player->world, request.m_nGuildIdx);
  if (!guild) return world.Refuse(client, request, Refusal::NoSuchGuild);
  Receive_Guild_Opponent_Info info(SM_GUILD_OPPONENT_INFO);
  info.m_GuildDetailInfo = DetailsOf(world, *guild);
  info.m_listMembers = MembersOf(world, *guild);
  world.Send(client, info);
}

void ListBookmarks(WorldService& world, WorldClient& client, const Request_Guild_Bookmark_List&) {
  Receive_Guild_Bookmark_List list(SM_GUILD_BOOKMARK_LIST);
  for (const auto id : client.player->Of<Bookmarks>().guilds) {
    // Leaves out guilds that no longer exist, but keeps their ids in the bookmarks.
    if (const auto guild = FindGuild(world, client.player->world, id))
      list.m_listBookmark.push_back(SummaryOf(world, *guild));
  }
  world.Send(client, list);
}

void AddBookmark(WorldService& world, WorldClient& client, const Request_Guild_Bookmark_Regist& request) {
  const auto guild = FindGuild(world, client.player->world, request.m_nGuildIdx);
  if (!guild) return world.Refuse(client, request, Refusal::NoSuchGuild);
  auto& guilds = client.player->Of<Bookmarks>().guilds;
  // A second request for the same guild adds nothing, and gets the same answer as the first.
  if (std::ranges::count(guilds, guild->id) == 0) guilds.push_back(guild->id);
  Receive_Guild_Bookmark_Regist answer(SM_GUILD_BOOKMARK_REGIST);
  answer.m_GuildInfo = SummaryOf(world, *guild);
  world.Send(client, answer);
}

void DeleteBookmark(WorldService& world, WorldClient& client, const Request_Guild_Bookmark_Delete& request) {
  // Doesn't look the guild up, so the bookmark of a deleted guild can be removed, too. An id that
  // isn't in the list changes nothing and is answered as well.
  std::erase(client.player->Of<Bookmarks>().guilds, request.m_nGuildIdx);
  Receive_Guild_Bookmark_Delete answer(SM_GUILD_BOOKMARK_DELETE);
  answer.m_nGuildIdx = request.m_nGuildIdx;
  world.Send(client, answer);
}

// Fills the fields that the rows of both rankings have in common.
template <class Row>
Row Ranked(const CSPACKET_Guild_Info& guild, std::uint32_t rank) {
  // The caller passes the rank, because each ranking takes it from another field of the summary.
  // Fields that only one kind of row has are left to the caller.
  Row row;
  row.nRank = static_cast<std::uint16_t>(rank);
  row.nGuildId = guild.guildIdx;
  row.nGuildExp = guild.totalExp;
  row.nGuildMark = guild.markId;
  row.wstrGuildName = guild.name;
  row.wstrNickName = guild.masterUserNickname;
  return row;
}

void RankByExp(WorldService& world, WorldClient& client, const Request_Rank_Guild_Exp_List&) {
  const auto own = client.player->guild.lock();
  Receive_Rank_Guild_Exp_List list(SM_RANK_GUILD_EXP_LIST);
  for (const auto& guild : Summaries(world, *client.player)) {
    auto row = Ranked<CSPACKET_RANK_GUILD_INFO>(guild, guild.expRank);
    row.nMemberQty = static_cast<std::uint16_t>(guild.memberCnt);
    row.nMemberMaxQty = static_cast<std::uint16_t>(guild.memberMaxCnt);
    row.nScore = guild.totalExp;
    // The copy must wait until the row is complete. Without a guild, `sMyInfo` keeps its initial
    // value.
    if (own && own->id == guild.guildIdx) list.sMyInfo = row;
    list.listRank.push_back(row);
  }
  world.Send(client, list);
}

void RankByWars(WorldService& world, WorldClient& client, const Request_Rank_Guild_War_List&) {
  const auto own = client.player->guild.lock();
  Receive_Rank_Guild_War_List list(SM_RANK_GUILD_WAR_LIST);
  auto guilds = Summaries(world, *client.player);
  // Summaries sorts by experience. As this sort is stable, guilds with the same war rank stay in
  // that order.
  std::ranges::stable_sort(guilds, {}, &CSPACKET_Guild_Info::warRank);
  for (const auto& info : guilds) {
    // The summary lacks the numbers of wars. The id has just come from the guilds of the same
    // world, so the result is used without a test for null.
    const auto guild = FindGuild(world, client.player->world, info.guildIdx);
    auto row = Ranked<CSPACKET_RANK_GUILD_WAR_INFO>(info, info.warRank);
    row.nWarCnt = static_cast<std::uint16_t>(guild->wars);
    row.nWarWinCnt = static_cast<std::uint16_t>(guild->warsWon);
    // Draws are neither won nor lost: 10 wars with 6 won and 1 drawn leave 3 lost. Won and drawn
    // wars together must not exceed `wars`.
    row.nWarLoseCnt = static_cast<std::uint16_t>(guild->wars - guild->warsWon - DrawnWarsOf(*guild));
    // The share of won wars in percent, where draws lower the result: 6 of 10 give 60. A guild
    // without wars gets 0 instead of a division by zero.
    row.fScore =
        guild->wars == 0 ? 0 : 100 * static_cast<float>(guild->warsWon) / static_cast<float>(guild->wars);
    // Compares the pointers themselves. A player without a guild has null here, which matches no
    // row.
    if (guild == own) list.sMyInfo = row;
    list.listRank.push_back(row);
  }
  world.Send(client, list);
}

const WorldFeature lists([](WorldService& world) {
  world.On(CM_GUILD_SEARCH, Search);
  world.On(CM_GUILD_OPPONENT_INFO, AnswerAboutGuild);
  world.On(CM_GUILD_BOOKMARK_LIST, ListBookmarks);
  world.On(CM_GUILD_BOOKMARK_REGIST, AddBookmark);
  world.On(CM_GUILD_BOOKMARK_DELETE, DeleteBookmark);
  world.On(CM_RANK_GUILD_EXP_LIST, RankByExp);
  world.On(CM_RANK_GUILD_WAR_LIST, RankByWars);
});

} // namespace

} // namespace practice
