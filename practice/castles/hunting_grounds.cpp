// The field of a castle as a hunting ground: how full it is, and what its hunters earn each day.
#include "practice/castles/castles.h"
#include "practice/field/damage.h"
#include "practice/field/rewards.h"
#include "practice/world/debug_commands.h"
#include "practice/world/mail.h"
#include "protocol/guild/castles.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Counts the points that players earn by killing monsters in castle fields, ranks them together
// with simulated bots, and mails rewards. A player's points are in his Hunt, which is valid for a
// single day. Code that needs today's points gets them through HuntOf, since it notices a new day
// and has EndDay settle the old one for all players of the world before the points are replaced.
// HuntersAt builds the ranking from scratch for the window as well as for the payment, so both
// follow the same rules.
constexpr std::uint16_t mostPlayers = 100;
// Used for players and bots alike, which keeps their scores comparable in one ranking.
constexpr std::uint32_t pointsPerMonster = 10;
const TwoKeyTable<TableDataBaseCastleRankReward> rankRewards("Kestrix/BaseInfo_Castle_Rank_Reward");

// A player's points of one day, by castle.
struct Hunt {
  static constexpr std::string_view savedAs = "castle hunt";
  void Layout(StateCodec& io) { io(day, scores, rewarded); }

  // All scores and rewards below belong to this day. By default it is the first day of 1970, so
  // HuntOf replaces a new player's Hunt at its first call.
  std::chrono::local_days day;
  // Reading a castle with [] adds it with 0 points, so an entry doesn't prove that the player
  // hunted there.
  std::map<std::uint32_t, std::uint32_t> scores{};
  // Castles whose reward the player has claimed himself. EndDay skips them so that he isn't paid
  // twice.
  std::set<std::uint32_t> rewarded{};
};

struct Hunter {
  std::string name;
  std::uint32_t score = 0;
};

// Returns the members of bots' guilds who hunt at that castle. Each has another number of monsters each day,
// which grows until midnight.
std::vector<Hunter> BotsAt(WorldService& world, std::uint16_t worldId, std::uint32_t castle, DateTime when) {
  constexpr std::uint32_t mostMonsters = 90;
  const auto day = std::chrono::floor<std::chrono::days>(when);
  const double share = std::chrono::duration<double>(when - day) / std::chrono::days(1);
  const auto castles = castleTable->GetIDList();
  // The castle's position in the table. For an unknown castle it equals the number of castles,
  // which no remainder below can reach, so no bots are returned.
  const auto own = std::ranges::find(castles, static_cast<std::int32_t>(castle)) - castles.begin();
  std::vector<Hunter> bots;
  std::uint32_t number = 0;
  for (const auto& guild : GuildsOf(world, worldId)) {
    for (const GuildMember& member : guild->members) {
      // Players are skipped before the number goes up, so it counts bots only. With three castles,
      // bots 1, 4 and 7 hunt at position 1, and no bot hunts at two castles.
      if (member.player->hasClient || std::cmp_not_equal(++number % castles.size(), own)) continue;
      // Computed, not random, so repeated calls on a day agree. For bot 4 on day 20000 this is
      // (148 + 220000) % 100 = 48. That gives 90 * 48 / 100 = 43 monsters for the full day, and at
      // noon 21, which is 210 points.
      const auto mood = (number * 37 + static_cast<std::uint32_t>(day.time_since_epoch().count()) * 11) % 100;
      const auto monsters = static_cast<std::uint32_t>(mostMonsters * mood / 100 * share);
      bots.push_back({member.player->nickname, monsters * pointsPerMonster});
    }
  }
  return bots;
}

// Returns 1 for the best hunter.
std::uint32_t RankOf(std::span<const Hunter> hunters, std::uint32_t score) {
  // Equal scores share a rank: 300, 200, 200 and 100 give the ranks 1, 2, 2 and 4.
  return 1 + static_cast<std::uint32_t>(std::ranges::count_if(
                 hunters, [score](const Hunter& other) { return other.score > score; }));
}

// Returns all hunters of that day, both players and bots.
std::vector<Hunter> HuntersAt(WorldService& world, std::uint16_t worldId, std::uint32_t castle,
                              std::chrono::local_days day) {
  // For a past day this takes the last second, when the bots' numbers are at their highest. For
  // today the present time is earlier and is used instead.
  const DateTime midnight = day + std::chrono::days(1) - std::chrono::seconds(1);
  auto hunters = BotsAt(world, worldId, castle, std::min(midnight, world.Now()));
  for (const auto& player : world.realm.PlayersOf(worldId)) {
    if (player->hasClient && player->Of<Hunt>().day == day)
      hunters.push_back({player->nickname, player->Of<Hunt>().scores[castle]});
  }
  return hunters;
}

void PayRank(WorldService& world, Player& player, const TableDataBaseCastle& castle, std::uint32_t rank) {
  for (const auto* reward : rankRewards->GetGroupData(castle.rankRewardGroupID)) {
    // Both limits belong to the range. The loop goes on after a match, so a rank covered by
    // several rows gets all their rewards.
    if (std::cmp_less(rank, reward->rankValueLow) || std::cmp_greater(rank, reward->rankValueHigh)) continue;
    MailItems(world, player, static_cast<std::uint8_t>(castle.scoreRewardmailPath),
              {ItemAmount(reward->rewardItemID, static_cast<std::uint64_t>(reward->rewardItemCount))});
  }
}

// Checks neither the score nor an earlier payment. Callers must do both.
void PayScore(WorldService& world, Player& player, const TableDataBaseCastle& castle) {
  MailItems(world, player, static_cast<std::uint8_t>(castle.scoreRewardmailPath),
            {ItemAmount(castle.scoreRewardID, static_cast<std::uint64_t>(castle.scoreRewardCount))});
}

// Pays all players at once, because each one's rank depends on the others. Also pays the reward for their
// points to players who haven't claimed it.
void EndDay(WorldService& world, std::uint16_t worldId, std::chrono::local_days day) {
  auto players = world.realm.PlayersOf(worldId);
  std::erase_if(players, [day](const std::shared_ptr<Player>& player) {
    return !player->hasClient || player->Of<Hunt>().day != day;
  });
  for (const auto* castle : castleTable->GetDatas()) {
    const auto region = static_cast<std::uint32_t>(castle->reference_id);
    const auto hunters = HuntersAt(world, worldId, region, day);
    for (const auto& player : players) {
      Hunt& hunt = player->Of<Hunt>();
      const std::uint32_t score = hunt.scores[region];
      if (score > 0) PayRank(world, *player, *castle, RankOf(hunters, score));
      if (std::cmp_greater_equal(score, castle->needScore) && !hunt.rewarded.contains(region))
        PayScore(world, *player, *castle);
    }
  }
  // Must come after all castles, because HuntersAt finds players by the day in their Hunt and
  // would miss those already reset. The new day also keeps their own next call of HuntOf from
  // paying them again.
  for (const auto& player : players) player->Of<Hunt>() = {.day = world.Today()};
}

// Returns the player's points of today. At the first call on a new day, pays everybody for the last one.
Hunt& HuntOf(WorldService& world, Player& player) {
  Hunt& hunt = player.Of<Hunt>();
  if (hunt.day == world.Today()) return hunt;
  // Settles the day on which this player last hunted, along with all others whose Hunt is of that
  // day. The day is passed by value, which is needed because EndDay overwrites this same Hunt.
  if (!hunt.scores.empty()) EndDay(world, player.world, hunt.day);
  return hunt = {.day = world.Today()};
}

void SendCrowds(WorldService& world, WorldClient& client, const RequestCastleUserCountInfo&) {
  ReceiveCastleUserCountInfo crowds(SM_CASTLE_USERCOUNT_INFO);
  for (const std::int32_t region : castleTable->GetIDList()) {
    const auto isThere = [&](const WorldClient& other) {
      return other.place && other.place->region == region && other.place->world == client.player->world;
    };
    const auto players = static_cast<std::uint16_t>(std::ranges::count_if(world.Playing(), isThere));
    crowds.listCastleUserCountInfos.push_back({static_cast<std::uint32_t>(region), players, mostPlayers});
  }
  world.Send(client, crowds);
}

void SendHunt(WorldService& world, WorldClient& client, const Request_CastleInfo& request) {
  const std::uint32_t castle = request.regionCode;
  if (!castleTable->GetData(castle)) return world.Refuse(client, request, Refusal::NotHere);
  Receive_CastleInfo info(SM_CASTLE_INFO);
  info.regionCode = castle;
  if (const auto holder = HolderOf(world, client.player->world, castle)) {
    info.guildMark = holder->mark;
    info.guildName = holder->name;
    info.guildMasterNick = holder->Leader().player->nickname;
  }
  // Must come before the hunters are listed. On a new day it pays for the old one and empties the
  // points, and the list is then made for the new day.
  Hunt& hunt = HuntOf(world, *client.player);
  auto hunters = HuntersAt(world, client.player->world, castle, hunt.day);
  // The sort is stable, so among equal scores the bots stay ahead of the players, as HuntersAt
  // lists them first.
  std::ranges::stable_sort(hunters, std::greater(), &Hunter::score);
  for (std::size_t i = 0; i < std::min(hunters.size(), info.lst_ranker.size()); ++i) {
    if (hunters[i].score == 0) break;
    info.lst_ranker[i] = {static_cast<std::uint8_t>(i + 1), hunters[i].name, hunters[i].score};
  }
  info.score = info.dailyScore = hunt.scores[castle];
  if (info.score > 0) info.rank = RankOf(hunters, info.score);
  info.dailyReward = hunt.rewarded.contains(castle);
  world.Send(client, info);
}

void PayReward(WorldService& world, WorldClient& client, const Request_CastleReward& request) {
  const auto* castle = castleTable->GetData(request.regionCode);
  Hunt& hunt = HuntOf(world, *client.player);
  // The order of the conditions matters. The castle must be known before its needed score is read,
  // and the insertion comes last, so a request made too early doesn't use up the day's reward. The
  // insertion fails if the reward was already claimed.
  if (!castle || std::cmp_less(hunt.scores[request.regionCode], castle->needScore) ||
      !hunt.rewarded.insert(request.regionCode).second)
    return world.Refuse(client, request, Refusal::NoRewardDue);
  PayScore(world, *client.player, *castle);
  Receive_CastleReward answer(SM_CASTLE_REWARD);
  answer.dailyReward = 1;
  world.Send(client, answer);
}

void CountPrey(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  if (!castleTable->GetData(zone.place.region)) return;
  // The points aren't divided: if three hunters share a monster, each gets 10. Going through
  // HuntOf puts a kill just after midnight into the new day.
  for (const auto& hunter : HuntersOf(zone, slain, killer))
    HuntOf(zone.world, *hunter->player).scores[static_cast<std::uint32_t>(zone.place.region)] +=
        pointsPerMonster;
}

void Praise(WorldService& world, WorldClient& client) {
  for (const auto* castle : castleTable->GetDatas())
    HuntOf(world, *client.player).scores[static_cast<std::uint32_t>(castle->reference_id)] += 100;
}

const FightFeature prey({.monsterDied = CountPrey});
const DebugCommand score("castle-score", Praise);
const WorldFeature huntingGrounds([](WorldService& world) {
  world.On(CM_CASTLE_USERCOUNT_INFO, SendCrowds);
  world.On(CM_CASTLE_INFO, SendHunt);
  world.On(CM_CASTLE_REWARD, PayReward);
  // This runs in all places, so that players are paid wherever they are.
  world.OnUpdate([](WorldService& service, WorldClient& client, double) {
    // Called for its change of day alone; the result isn't needed. The first such call after
    // midnight can pay everyone who hunted on the same day.
    if (client.place) HuntOf(service, *client.player);
  });
});

} // namespace

} // namespace practice
