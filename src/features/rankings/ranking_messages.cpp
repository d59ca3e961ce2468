// Handlers of the server's rankings.
#include "features/events/event_rankings.h"
#include "features/rankings/ui_rank_board.h"
#include "net/packet_handlers.h"
#include "protocol/guild/guild_rankings.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/table_manager.h"

namespace {

using enum WorldMap_SM_Protocol;
using enum RankBoard;

// Serves the messages whose places are held by players. They share most field names; the others
// are tested with `requires`, so a field that a message doesn't have leaves its default of 0.
template <class Info>
RankEntity PlaceOfPlayer(const RankBoardInfo& ranking, const Info& info) {
  RankEntity place{.ranking = ranking,
                   .rankNum = info.nRank,
                   .id = info.nUserID,
                   .nick = info.wstrNickName,
                   .belowNick = info.wstrGuildName,
                   .level = TableManager::instance->GetExpToLevel(info.nTotalExp),
                   .score = info.nScore};
  // The class of the list is only the first choice. If the place itself names a class, that one
  // replaces it below. In the list of all classes `part` is 0, so only the place can tell the
  // class.
  if (CategoryOf(ranking.board) == eRankBoard_Type::CHARACTER) place.charType = ranking.part;
  if constexpr (requires { info.nCharacterType; })
    place.charType = static_cast<std::int32_t>(info.nCharacterType);
  if constexpr (requires { info.nCombatGrade; }) place.combatGradeId = info.nCombatGrade;
  return place;
}

template <class Info>
RankEntity PlaceOfGuild(const RankBoardInfo& ranking, const Info& info) {
  // The table lookup takes a signed number, while the score keeps the value as it was sent.
  const auto exp = static_cast<std::int64_t>(info.nGuildExp);
  // A place without a guild name gets level 0 instead of the level that the table gives for its
  // experience. In wars, too, the score is the guild's experience; the win rate is stored
  // separately.
  RankEntity place{.ranking = ranking,
                   .rankNum = info.nRank,
                   .id = info.nGuildId,
                   .nick = info.wstrGuildName,
                   .belowNick = info.wstrNickName,
                   .level = info.wstrGuildName.empty() ? 0 : TableManager::instance->GetGuildExpToLevel(exp),
                   .score = info.nGuildExp,
                   .markId = static_cast<std::int32_t>(info.nGuildMark)};
  // A message has either the member counts or the four war fields. One with neither fails to
  // compile, and the fields of the other kind stay 0.
  if constexpr (requires { info.nMemberQty; }) {
    place.memberCnt = info.nMemberQty;
    place.memberMaxCnt = info.nMemberMaxQty;
  } else {
    place.warCnt = info.nWarCnt;
    place.warWinCnt = info.nWarWinCnt;
    place.warLoseCnt = info.nWarLoseCnt;
    place.winRate = info.fScore;
  }
  return place;
}

template <class Info>
RankEntity PlaceOf(const RankBoardInfo& ranking, const Info& info) {
  // The guild's id decides, not the names: messages about players also carry a guild name, and
  // those about guilds a player's name.
  if constexpr (requires { info.nGuildId; }) {
    return PlaceOfGuild(ranking, info);
  } else {
    return PlaceOfPlayer(ranking, info);
  }
}

template <class Info>
void Show(const RankBoardInfo& ranking, const Info& own, const std::vector<Info>& infos) {
  // The answer is dropped if there is no board to show it.
  if (!UI_Rank_Board::instance) return;
  std::vector<RankEntity> places;
  for (const Info& info : infos) places.push_back(PlaceOf(ranking, info));
  // The ranking travels inside the player's own place. ShowRanking compares it with the selection
  // to recognise answers that come too late.
  UI_Rank_Board::instance->ShowRanking(PlaceOf(ranking, own), std::move(places));
}

template <class List>
void On(PacketHandlers& handlers, WorldMap_SM_Protocol id, RankBoard board) {
  handlers.On<List>({id}, [board](const List& list) {
    // The part is read from the answer and not remembered from the request. An answer for raid
    // group 4 becomes {RAID, 4}; a message with neither field keeps part 0, like the menu entries
    // for guilds and fights.
    RankBoardInfo ranking{board};
    if constexpr (requires { list.nCharacterType; })
      ranking.part = static_cast<std::int32_t>(list.nCharacterType);
    if constexpr (requires { list.nGroupId; }) ranking.part = list.nGroupId;
    Show(ranking, list.sMyInfo, list.listRank);
  });
}

// Nothing uses `family` by name. Its construction passes on the function that registers the
// handlers.
const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  On<Receive_Rank_Character_Battlepower_List>(handlers, SM_RANK_CHARACTER_BATTLEPOWER_LIST, TOTALPOWER);
  // Can't go through On, because this message calls the player's place MyInfo instead of sMyInfo.
  // Its ranking has part 0, the list of all classes.
  handlers.On<Receive_Rank_Character_BattlePower_All_List>(
      {SM_RANK_CHARACTER_BATTLEPOWER_ALL_LIST},
      [](const auto& list) { Show({TOTALPOWER}, list.MyInfo, list.listRank); });
  On<Receive_Rank_Character_Exp_List>(handlers, SM_RANK_CHARACTER_EXP_LIST, EXPERIENCE);
  On<Receive_Rank_Guild_Exp_List>(handlers, SM_RANK_GUILD_EXP_LIST, GUILD_LEVEL);
  On<Receive_Rank_Guild_War_List>(handlers, SM_RANK_GUILD_WAR_LIST, GUILDWAR);
  On<Receive_Rank_Combat_List>(handlers, SM_RANK_COMBAT_LIST, MUTU);
  On<Receive_Rank_Freebattle_List>(handlers, SM_RANK_FREEBATTLE_LIST, FREEBATTLE);
  On<Receive_Rank_Raid_Group_List>(handlers, SM_RANK_RAID_GROUP_LIST, RAID);
  handlers.On<Receive_Rank_Event_List>({SM_RANK_EVENT_LIST}, [](const auto& list) {
    if (UI_EventBoard_Rank::instance) UI_EventBoard_Rank::instance->ShowRanking(list);
  });
});

} // namespace
