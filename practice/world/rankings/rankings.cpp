// Rankings by power, experience, fights and raids, and what a player can see of another one.
#include "practice/world/rankings/rankings.h"

#include "practice/free_battle/free_battle.h"
#include "practice/guilds/guilds.h"
#include "practice/player/hero_stats.h"
#include "practice/raids/gates.h"
#include "practice/single/arena.h"
#include "practice/single/single_play.h"
#include "practice/single/trials.h"
#include "practice/world/bots/companions.h"
#include "practice/world/events/events.h"
#include "practice/world/friends/friends.h"
#include "practice/world/hero/best_hero.h"
#include "practice/world/party/party.h"
#include "practice/world/settings/settings.h"
#include "protocol/hero/hero.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Limits the rows of a list, not the ranking itself: places are still counted beyond it.
constexpr std::size_t mostRows = 100;
constexpr std::uint64_t pointsPerTier = 1000, highestTier = 5; // in the arena

std::uint64_t ExpOf(const Hero& hero) {
  return hero.totalExp;
}

// Ranks the heroes of one class. If `heroClass` is 0, ranks the best hero of each player.
Ranking Rank(const WorldService& world, const Player& asker, std::uint32_t heroClass,
             std::uint64_t (*score)(const Hero&)) {
  // Unlike RankPlayers, this keeps heroes with a score of 0. The entries hold plain pointers to
  // players and heroes, so use a ranking at once and don't store it.
  Ranking ranking;
  for (const auto& player : world.realm.PlayersOf(asker.world)) {
    if (heroClass != 0 && !player->Has(heroClass)) continue;
    const Hero& hero =
        heroClass == 0 ? BestHero(std::as_const(*player), score) : std::as_const(*player).HeroOf(heroClass);
    ranking.push_back({player.get(), &hero, score(hero)});
  }
  // Equal scores keep the order in which the realm lists the players, and still get different
  // places.
  std::ranges::stable_sort(ranking, std::greater(), &Ranked::score);
  return ranking;
}

// Returns the player's tier in the arena. Players rise by winning challenges. The tier of bots follows from
// their points.
std::uint32_t TierOf(const Ranked& ranked) {
  // For bots, 1 to 1000 points give tier 1, 1001 gives tier 2 and 5000 gives tier 5. The score has
  // to be arena points of at least 1, since 0 - 1 would wrap around to a huge unsigned number.
  return static_cast<std::uint32_t>(ranked.player->hasClient ? StandingOf(*ranked.player).tier
                                                             : (ranked.score - 1) / pointsPerTier + 1);
}

template <class Record>
Record RowOf(const Ranked& ranked, std::size_t place) {
  Record row;
  row.nRank = static_cast<std::uint16_t>(place + 1);
  row.nUserID = ranked.player->key;
  // The record types differ in their fields. Each `requires` check is decided at compile time and
  // fills a field only where the record has it, so a misspelt name here would be skipped silently
  // instead of failing to compile.
  if constexpr (requires { row.nTotalExp; }) row.nTotalExp = ranked.hero->totalExp;
  row.nScore = ranked.score;
  row.wstrNickName = ranked.player->nickname;
  const auto guild = ranked.player->guild.lock();
  if constexpr (requires { row.wstrGuildName; }) row.wstrGuildName = guild ? guild->name : "";
  if constexpr (requires { row.nCharacterType; }) row.nCharacterType = ranked.hero->heroClass;
  if constexpr (requires { row.nCombatGrade; }) row.nCombatGrade = static_cast<std::uint8_t>(TierOf(ranked));
  return row;
}

template <class Record>
void Fill(const Ranking& ranking, const Player& asker, Record& own, std::vector<Record>& rows) {
  // Goes through the whole ranking, even past the last row that is sent, because the asker may be
  // further down. At place 150 he gets his own row but doesn't appear in the list. If he isn't
  // ranked at all, `own` stays as it was.
  for (std::size_t place = 0; place < ranking.size(); ++place) {
    const Record row = RowOf<Record>(ranking[place], place);
    if (ranking[place].player == &asker) own = row;
    if (place < mostRows) rows.push_back(row);
  }
}

// Sends the ranking by power. Only the list for all classes contains the class of each hero.
void RankByPower(WorldService& world, WorldClient& client,
                 const Request_Rank_Character_Battlepower_List& request) {
  // Class 0 stands for all classes here, and it also decides which of the two messages answers the
  // request, as their records differ.
  const auto ranking = Rank(world, *client.player, request.nCharacterType, PowerOf);
  if (request.nCharacterType == 0) {
    Receive_Rank_Character_BattlePower_All_List all(SM_RANK_CHARACTER_BATTLEPOWER_ALL_LIST);
    Fill(ranking, *client.player, all.MyInfo, all.listRank);
    return world.Send(client, all);
  }
  Receive_Rank_Character_Battlepower_List list(SM_RANK_CHARACTER_BATTLEPOWER_LIST);
  list.nCharacterType = request.nCharacterType;
  Fill(ranking, *client.player, list.sMyInfo, list.listRank);
  world.Send(client, list);
}

void RankByExp(WorldService& world, WorldClient& client, const Request_Rank_Character_Exp_List& request) {
  Receive_Rank_Character_Exp_List list(SM_RANK_CHARACTER_EXP_LIST);
  list.nCharacterType = request.nCharacterType;
  // With class 0, each player is represented by the hero with the most experience, who needn't be
  // his leader.
  Fill(Rank(world, *client.player, request.nCharacterType, ExpOf), *client.player, list.sMyInfo,
       list.listRank);
  world.Send(client, list);
}

// Returns the player's points in the arena. Those of bots follow from their power.
std::uint64_t ArenaPointsOf(Player& player, int = 0) {
  constexpr std::uint64_t powerPerPoint = 6;
  // A leader with a power of 12000 gives a bot 2000 points, which TierOf turns into tier 2. From
  // 30000 on, the points stay at 5000; without this limit, TierOf would return tiers above the
  // highest.
  if (!player.hasClient)
    return std::min(PowerOf(player.Leader()) / powerPerPoint, pointsPerTier * highestTier);
  const ArenaStanding& standing = StandingOf(player);
  // Until his first win, a player has 0 points here whatever his standing says, and RankPlayers
  // therefore leaves him out.
  return standing.wins > 0 ? static_cast<std::uint64_t>(standing.points) : 0;
}

template <auto points>
Ranking RankBy(const WorldService& world, std::uint16_t worldId, int group) {
  // RankPlayers wants a score that takes only the player, so the group is captured here.
  // ArenaPointsOf has an unused second parameter to fit this call.
  return RankPlayers(world, worldId, [group](Player& player) { return points(player, group); });
}

// The unnamed group is there only because SendFighters passes one to each ranking function.
Ranking RankThisSeason(const WorldService& world, std::uint16_t worldId, int) {
  return RankFighters(world, worldId, DayOfSeason(world.Today()));
}

template <class Answer, WorldMap_SM_Protocol id, auto rank, class Request>
void SendFighters(WorldService& world, WorldClient& client, const Request& request) {
  Answer list(id);
  int group = 0;
  // The group is copied into the answer as well. Requests without such a field are ranked with
  // group 0.
  if constexpr (requires { request.nGroupId; }) group = list.nGroupId = request.nGroupId;
  const Ranking ranking = rank(world, client.player->world, group);
  Fill(ranking, *client.player, list.sMyInfo, list.listRank);
  world.Send(client, list);
}

void SendPlayer(WorldService& world, WorldClient& client, const Request_HeroOtherHeroInfo& request) {
  const auto other = world.realm.FindPlayer(client.player->world, request.nickName);
  // A request for class 0 shows the leader. If no player has that name, the class becomes 0, and
  // the check below refuses before `other` is used. It refuses a class that the player doesn't
  // have in the same way.
  const std::uint32_t heroClass = request.char_type != 0 ? static_cast<std::uint32_t>(request.char_type)
                                  : other                ? other->leader
                                                         : 0;
  if (!other || !other->Has(heroClass)) return world.Refuse(client, request, Refusal::NoSuchPlayer);
  const Hero& hero = other->HeroOf(heroClass);
  Receive_HeroOtherHeroInfo info(SM_HERO_OTHER_HERO_INFO);
  info.nickname = other->nickname;
  info.char_type = heroClass;
  info.char_level = hero.Level();
  info.char_battle_power = HeroStats(hero).BattlePower();
  info.jobStep = hero.jobStep;
  for (const auto& piece : hero.bag.Worn())
    (piece.equipSet == costumeSet ? info.listEquipCostumes : info.listEquips).push_back(piece);
  info.costume_show = hero.costumesShown;
  // This ranks players by their strongest hero of any class, so the place may be due to another
  // hero than the one shown.
  info.battle_power_rank = PlaceOf(*other, Rank(world, *client.player, 0, PowerOf));
  const auto arena = RankPlayers(world, other->world, [](Player& player) { return ArenaPointsOf(player); });
  info.combat_rank = PlaceOf(*other, arena);
  // Places start at 1 and indices at 0. Place 0 means that he isn't in the ranking, so there is no
  // entry to read and the grade keeps its initial value.
  if (info.combat_rank > 0) info.combat_grade = TierOf(arena[info.combat_rank - 1]);
  info.story_stage_id = LastClearedStory(*other);
  const TrialProgress& trials = TrialsOf(*other);
  info.trial_stage_id = trials.floor;
  // Takes the key of the last entry. The check is needed because an empty container has no last
  // entry to read.
  if (!trials.memories.empty()) info.seal_stage_id = trials.memories.rbegin()->first;
  info.attend_check_count = DaysOfAttendance(*other);
  info.disableCharInfoShow = Hides(*other, ClientUserOptionSwitch::CUOS_CHARACTER_INFO_SHOW_DISABLE);
  info.is_my_friend = AreFriends(world, client.player, other);
  if (const auto guild = other->guild.lock()) {
    info.guild_name = guild->name;
    info.guild_mark_id = guild->mark;
    info.grade_in_guild = static_cast<std::uint32_t>(guild->MemberOf(*other).grade);
  }
  world.Send(client, info);
}

const WorldFeature rankings([](WorldService& world) {
  world.On(CM_RANK_CHARACTER_BATTLEPOWER_LIST, RankByPower);
  world.On(CM_RANK_CHARACTER_EXP_LIST, RankByExp);
  // These three requests share one handler. The template arguments choose the answer's type, its
  // message id and the function that makes the ranking.
  world.On(CM_RANK_COMBAT_LIST, SendFighters<Receive_Rank_Combat_List, SM_RANK_COMBAT_LIST,
                                             RankBy<ArenaPointsOf>, Request_Rank_Combat_List>);
  world.On(CM_RANK_FREEBATTLE_LIST, SendFighters<Receive_Rank_Freebattle_List, SM_RANK_FREEBATTLE_LIST,
                                                 RankThisSeason, Request_Rank_Freebattle_List>);
  world.On(CM_RANK_RAID_GROUP_LIST, SendFighters<Receive_Rank_Raid_Group_List, SM_RANK_RAID_GROUP_LIST,
                                                 RankBy<RaidPointsOf>, Request_Rank_Raid_Group_List>);
  world.On(CM_HERO_OTHER_HERO_INFO, SendPlayer);
});

} // namespace

Ranking RankPlayers(const WorldService& world, std::uint16_t worldId,
                    const std::function<std::uint64_t(Player&)>& score) {
  Ranking ranking;
  for (const auto& player : world.realm.PlayersOf(worldId)) {
    // Scores of 0 are dropped here, so places count only players with points. The entry names the
    // leader even if the score was taken from another hero.
    if (const std::uint64_t points = score(*player); points > 0)
      ranking.push_back({player.get(), &player->Leader(), points});
  }
  std::ranges::stable_sort(ranking, std::greater(), &Ranked::score);
  return ranking;
}

std::int32_t PlaceOf(const Player& player, const Ranking& ranking) {
  // Compares addresses, so `player` has to be the realm's own object; a copy would not be found.
  const auto found = std::ranges::find(ranking, &player, &Ranked::player);
  return found == ranking.end() ? 0 : static_cast<std::int32_t>(found - ranking.begin()) + 1;
}

std::uint64_t PowerOf(const Hero& hero) {
  return HeroStats(hero).BattlePower();
}

Ranking RankFighters(const WorldService& world, std::uint16_t worldId, std::int64_t days) {
  return RankPlayers(world, worldId, [days](Player& player) { return SeasonPointsOf(player, days); });
}

// Returns the player's points for the boss of that group. Seasoned bots have beaten each boss, and their
// points follow from their power.
std::uint64_t RaidPointsOf(Player& player, int group) {
  constexpr std::uint64_t powerPerDifficulty = 7'000, mostSecondsLeft = 600;
  // Has to come first, so that the points are never looked up for a group without a raid.
  if (!HasRaid(group)) return 0;
  if (player.hasClient) return player.Of<RaidRecord>().points[group];
  if (!IsSeasoned(player)) return 0;
  const std::uint64_t power = PowerOf(player.Leader());
  // With a power of 15100 and group 3, this is (1 + 2) * 1000 + 45300 % 600 = 3300. The remainder
  // stays below 600, so it never outweighs a step of difficulty. As it depends on the group, bots
  // of similar power can be ordered differently for each boss.
  return (1 + power / powerPerDifficulty) * 1000 +
         power * static_cast<std::uint64_t>(group) % mostSecondsLeft;
}

} // namespace practice
