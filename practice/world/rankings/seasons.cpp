// Seasons of the rankings for raids, guild wars and the free battle. They are the same as those of the arena.
// At the end of each one, the first places get prizes by mail.
#include "practice/world/rankings/seasons.h"

#include "practice/free_battle/free_battle.h"
#include "practice/guilds/guilds.h"
#include "practice/guilds/war.h"
#include "practice/raids/gates.h"
#include "practice/single/arena.h"
#include "practice/world/mail.h"
#include "practice/world/rankings/rank_bonuses.h"
#include "practice/world/rankings/rankings.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"

namespace practice {
namespace {

const Table<TableDataFreeBattleReward> battleRewards("Kestrix/FreeBattle_Reward");

constexpr std::uint8_t endOfSeason = 27; // row of the mail table Mail_Path
constexpr int mostRaids = 8;

struct Season {
  static constexpr std::string_view savedAs = "season";
  void Layout(StateCodec& io) { io(number, foughtUntil); }

  std::int64_t number = 0; // 0 before the first season
  std::chrono::local_days foughtUntil{};
};

void Pay(WorldService& world, Player& player, RankBoard board, std::int32_t place) {
  for (const auto* row : RewardsOf(board, place))
    MailItems(world, player, static_cast<std::uint8_t>(row->mailPathId),
              {ItemAmount(row->rewardItemType, row->itemValue)});
}

void EndRaids(WorldService& world, std::uint16_t worldId) {
  for (int group = 1; group <= mostRaids; ++group) {
    const Ranking ranking =
        RankPlayers(world, worldId, [group](Player& player) { return RaidPointsOf(player, group); });
    for (const Ranked& ranked : ranking) {
      if (ranked.player->hasClient)
        Pay(world, *ranked.player, RankBoard::Raid, PlaceOf(*ranked.player, ranking));
    }
  }
  for (const auto& player : world.realm.PlayersOf(worldId)) {
    if (player->hasClient) player->Of<RaidRecord>().points.clear();
  }
}

// Rewards the guilds that have had a war in the season.
void EndWars(WorldService& world) {
  for (const auto& guild : AllGuilds(world)) {
    if (guild->wars == 0) continue;
    const auto place = static_cast<std::int32_t>(SummaryOf(world, *guild).warRank);
    for (const auto& player : FightersOfSeason(*guild)) Pay(world, *player, RankBoard::GuildWar, place);
  }
  for (const auto& guild : AllGuilds(world)) ForgetWars(*guild);
}

// Adds a war to each bot's guild for every day of the season, or a player's first victory would put him in
// front. The higher the leader's level, the more of them are won.
void FightUnseen(WorldService& world, Season& season) {
  const Guilds guilds = season.foughtUntil == world.Today() ? Guilds() : AllGuilds(world);
  if (guilds.empty()) return; // there are no guilds until a player asks for them
  for (auto day = world.Today(); day > season.foughtUntil && SeasonOf(day) == season.number;
       day -= std::chrono::days(1)) {
    for (const auto& guild : guilds) {
      if (IsOfPlayers(world, *guild)) continue;
      const auto luck = (guild->id + static_cast<std::uint64_t>(day.time_since_epoch().count())) % 6;
      CountWar(*guild, std::cmp_less(luck, guild->Leader().player->Leader().Level() / 10),
               world.SecondsSince1970());
    }
  }
  season.foughtUntil = world.Today();
}

void EndBattles(WorldService& world, std::uint16_t worldId) {
  constexpr std::int32_t ofSeason = 2;
  const Ranking ranking = RankFighters(world, worldId, DaysOfSeason());
  for (std::int32_t place = 1; const Ranked& ranked : ranking) {
    for (const auto* row : battleRewards->GetDatas()) {
      if (!ranked.player->hasClient || row->result_type != ofSeason || place < row->season_min_rank ||
          place > row->season_max_rank)
        continue;
      MailItems(world, *ranked.player, endOfSeason, {ItemAmount(row->reward_item_id, row->reward_item_cnt)});
      ranked.player->Of<BattleSeason>() = {.hasReward = true};
    }
    ++place;
  }
}

void EndInTime(WorldService& world) {
  Season& season = world.Of<Season>();
  const std::int64_t today = SeasonOf(world.Today());
  const std::int64_t last = std::exchange(season.number, today);
  if (last != 0 && last < today) {
    for (const World& each : world.realm.worlds) {
      EndRaids(world, each.info.nWorldID);
      EndBattles(world, each.info.nWorldID);
    }
    EndWars(world);
  }
  FightUnseen(world, season);
}

const WorldFeature seasons([](WorldService& world) {
  world.OnUpdate([](WorldService& service, WorldClient&, double) { EndInTime(service); });
});

} // namespace

void SendSeason(WorldService& world, WorldClient& client) {
  EndInTime(world);
  Receive_SeasonReward update(WorldMap_SM_Protocol::SM_HERO_SEASON_REWARD);
  update.nCombatSeasonReward = TakeSeasonUpdate(world, client);
  update.nFreebattleSeasonReward = std::exchange(client.player->Of<BattleSeason>().hasReward, false);
  world.Send(client, update);
}

} // namespace practice
