/*
 * Adds up the stat bonuses that a player earns through his guild, his place by power and his arena
 * tier, and stores the same sums in each of his heroes. When a client enters the world, the sums
 * are gathered anew from the tables and compared with those the heroes hold. Only a difference
 * makes the client receive battle power and health again. The place by power is kept in the
 * player's state and reused for the rest of the day.
 */
#include "practice/world/rankings/rank_bonuses.h"

#include "practice/field/buffs.h"
#include "practice/guilds/guilds.h"
#include "practice/shared_tables.h"
#include "practice/single/arena.h"
#include "practice/world/hero/best_hero.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/rankings/rankings.h"
#include "tables/rows/result_tables.h"

namespace practice {
namespace {

const Table<TableDataRankTier> tierTable("Common/Rank_Tier");
const Table<TableDataResultRankBoardReward> boardRewards("Kestrix/Result_RankBoard_Reward");

using Sums = std::map<std::int32_t, float>; // by stat

// Adds the value to each of the buff's stats.
void AddBuff(Sums& sums, std::int32_t buff, std::int32_t value) {
  // An unknown buff adds nothing. Otherwise each stat in the row gets the full value; it isn't
  // divided among them.
  const auto* row = buffTable->GetData(buff);
  if (!row) return;
  for (const std::int32_t stat : row->statusID) sums[stat] += static_cast<float>(value);
}

void AddRank(Sums& sums, RankBoard board, std::int32_t place) {
  for (const auto* row : RewardsOf(board, place)) AddBuff(sums, row->rewardBuffId, row->buffValue);
}

void AddGuild(Sums& sums, WorldService& world, const Guild& guild) {
  if (const auto* castle = castleTable->GetData(guild.castle))
    AddBuff(sums, castle->occupyGuildBuffID, castle->occupyGuildBuffValue);
  if (guild.exp > 0)
    AddRank(sums, RankBoard::GuildLevel, static_cast<std::int32_t>(SummaryOf(world, guild).expRank));
}

// A player's place in the ranking of power. It is calculated once a day, since bots that appear later could
// change it at any time.
struct PowerRank {
  static constexpr std::string_view savedAs = "power rank";
  void Layout(StateCodec& io) { io(day, place); }

  std::chrono::local_days day{};
  std::int32_t place = 0;
};

std::int32_t PowerRankOf(const WorldService& world, Player& player) {
  constexpr std::size_t fewest = 20; // in a young world, everybody would be among the best
  PowerRank& rank = player.Of<PowerRank>();
  // The exchange stores today's date first, so later calls on the same day return the kept place,
  // even if it is 0.
  if (std::exchange(rank.day, world.Today()) != world.Today()) {
    const auto power = [](const Player& other) { return BestScore(other, PowerOf); };
    const Ranking ranking = RankPlayers(world, player.world, power);
    rank.place = ranking.size() < fewest ? 0 : PlaceOf(player, ranking);
  }
  return rank.place;
}

Sums HonoursOf(WorldService& world, Player& player) {
  Sums sums;
  const TableDataRankTier& tier = tierTable.Row(StandingOf(player).tier);
  // Unlike the buffs above, these ids are used directly as stats, without a look into the buff
  // table.
  for (std::size_t i = 0; i < tier.rank_buff_id.size(); ++i)
    sums[tier.rank_buff_id[i]] += static_cast<float>(tier.rank_buff_value[i]);
  if (const auto guild = player.guild.lock()) AddGuild(sums, world, *guild);
  AddRank(sums, RankBoard::Power, PowerRankOf(world, player));
  // Whatever was added under stat 0 is dropped here, before the sums are compared or stored.
  sums.erase(0);
  return sums;
}

const WorldFeature rankBonuses([](WorldService& world) { world.OnEntry(UpdateRankBonuses); });

} // namespace

std::vector<const TableDataResultRankBoardReward*> RewardsOf(RankBoard board, std::int32_t place) {
  std::vector<const TableDataResultRankBoardReward*> rewards;
  std::ranges::copy_if(
      boardRewards->GetDatas(), std::back_inserter(rewards), [board, place](const auto* row) {
        // Both bounds are inclusive, so a row for places 2 to 5 matches 2 and 5. If several rows
        // match, all of them count.
        return RankBoard{row->rankingType} == board && row->minRank <= place && place <= row->maxRank;
      });
  return rewards;
}

bool RefreshRankBonuses(WorldService& world, Player& player) {
  if (player.heroes.empty()) return false;
  const Sums sums = HonoursOf(world, player);
  bool isNew = false;
  // `|=` evaluates its right side even if `isNew` is already true, so the remaining heroes get the
  // new sums too.
  for (Hero& hero : player.heroes) isNew |= std::exchange(hero.rankBonuses, sums) != sums;
  return isNew;
}

void UpdateRankBonuses(WorldService& world, WorldClient& client) {
  if (!RefreshRankBonuses(world, *client.player)) return;
  SendBattlePower(world, client);
  SendHealth(world, client);
}

} // namespace practice
