// Hours of the free battle, the player's results and his rewards.
#include "practice/free_battle/free_battle.h"
#include "practice/player/hero_stats.h"
#include "practice/player/tables.h"
#include "practice/single/arena.h"
#include "practice/world/debug_commands.h"
#include "practice/world/mail.h"
#include "practice/world/rankings/rankings.h"
#include "practice/world/trade.h"
#include "protocol/content/free_battle.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/stage_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Holds rewards of more than one type; the rows of type `daily` are picked out by DailyRewards.
const Table<TableDataFreeBattleReward> rewardTable("Kestrix/FreeBattle_Reward");

// What this client was told last about the hours. FollowHours compares it with the present state,
// so a message goes out when the state changes and not at each update.
struct LastSent {
  bool isOpen = false;
};

constexpr std::int32_t daily = 1; // type of the reward

// The rows keep the order of the table, and PayReward relies on it. `auto` takes a copy of the
// list, so erasing from it leaves the table whole.
std::vector<const TableDataFreeBattleReward*> DailyRewards() {
  auto rows = rewardTable->GetDatas();
  std::erase_if(rows, [](const auto* row) { return row->result_type != daily; });
  return rows;
}

// Mails the rewards that the player has earned on an earlier day and hasn't claimed.
void PostUnclaimed(WorldService& world, Player& player, const BattleRecord& record) {
  constexpr std::uint8_t ofBattle = 33; // row of the mail table Mail_Path
  std::vector<ItemAmount> goods;
  for (const auto* row : DailyRewards()) {
    // With a score of 250, goals of 100, 200 and 300, and the first reward claimed, only the
    // second one is mailed. The std::cmp functions compare the unsigned score with the signed goal
    // by their true values.
    if (std::cmp_greater_equal(record.score, row->goalpoint_value) &&
        !record.claimed.contains(static_cast<std::uint32_t>(row->subgroup_id)))
      goods.emplace_back(row->reward_item_id, row->reward_item_cnt);
  }
  MailItems(world, player, ofBattle, goods);
}

void SendRecord(WorldService& world, WorldClient& client, const Request_FreeBattle_Info&) {
  const BattleRecord& record = RecordOf(world, *client.player);
  Receive_FreeBattle_Info info(SM_FREEBATTLE_INFO);
  info.m_nBattlePower = static_cast<std::uint32_t>(HeroStats(client.player->Leader()).BattlePower());
  info.m_nScore = record.score;
  info.m_nKillCount = record.kills;
  info.m_nDeathCount = record.deaths;
  // Unlike the score, kills and deaths above, which are today's, the rank depends on the day of
  // the season.
  info.m_nRank =
      PlaceOf(*client.player, RankFighters(world, client.player->world, DayOfSeason(world.Today())));
  for (const auto* row : DailyRewards()) {
    const auto id = static_cast<std::uint32_t>(row->subgroup_id);
    info.m_listReward.push_back({id, record.claimed.contains(id)});
  }
  world.Send(client, info);
}

// Pays the next reward. Players can only claim the rewards in their order.
void PayReward(WorldService& world, WorldClient& client, const Request_FreeBattle_Reward& request) {
  BattleRecord& record = RecordOf(world, *client.player);
  const auto rows = DailyRewards();
  const auto next = std::ranges::find_if(rows, [&record](const auto* row) {
    return !record.claimed.contains(static_cast<std::uint32_t>(row->subgroup_id));
  });
  // Only the first unclaimed row is tried. With goals of 100, 200 and 300, the first two claimed
  // and a score of 250, the request is refused.
  if (next == rows.end() || std::cmp_less(record.score, (*next)->goalpoint_value))
    return world.Refuse(client, request, Refusal::NoRewardDue);
  const auto gains = Trade(world, client, request,
                           {.goods = {ItemAmount((*next)->reward_item_id, (*next)->reward_item_cnt)}});
  if (!gains) return;
  const auto id = static_cast<std::uint32_t>((*next)->subgroup_id);
  // Noted only after the trade has succeeded, so a failed one leaves the reward to be claimed
  // again.
  record.claimed.insert(id);
  Receive_FreeBattle_Reward answer(SM_FREEBATTLE_REWARD);
  answer.m_sReward = {id, 1};
  for (const CSPACKET_WEALTHINFO& wealth : gains->wealth) {
    if (WealthType(wealth.wealth_id) == WealthType::Gold) answer.m_nAddGold = wealth.add_value;
    if (WealthType(wealth.wealth_id) == WealthType::Crystal) answer.m_nAddCashGreen = wealth.add_value;
    if (WealthType(wealth.wealth_id) == WealthType::Cash) answer.m_nAddCashRed = wealth.add_value;
  }
  answer.listEquip = gains->pieces;
  answer.lstCost = gains->stacks;
  answer.listBooks = gains->books;
  world.Send(client, answer);
}

void SendHours(WorldService& world, WorldClient& client) {
  Receive_FreeBattle_EventTime time(SM_FREEBATTLE_EVENTTIME);
  // Stores the same value that is sent, or FollowHours would send it again.
  time.isEventTime = client.Of<LastSent>().isOpen = IsBattleTime(world);
  world.Send(client, time);
}

void FollowHours(WorldService& world, WorldClient& client, double) {
  // Called for its effect: the rewards of the last day are mailed even if the player never opens
  // the battle's window.
  RecordOf(world, *client.player); // ends the player's last day
  // A client without a place isn't told yet. As LastSent stays unchanged, the message follows at
  // an update after it has a place.
  if (client.place && client.Of<LastSent>().isOpen != IsBattleTime(world)) SendHours(world, client);
}

template <bool isOpen>
void Announce(WorldService& world, WorldClient& client) {
  // Overrides the clock for the whole world until the other command is given. The other clients
  // learn of it through FollowHours.
  world.Of<BattleHours>().announced = isOpen;
  SendHours(world, client);
}

void Praise(WorldService& world, WorldClient& client) {
  RecordOf(world, *client.player).score += 100;
  client.player->Of<BattleSeason>().points += 100;
}

const DebugCommand begin("free-battle", Announce<true>);
const DebugCommand end("free-battle-end", Announce<false>);
const DebugCommand points("free-battle-points", Praise);
const WorldFeature records([](WorldService& world) {
  world.On(CM_FREEBATTLE_INFO, SendRecord);
  world.On(CM_FREEBATTLE_REWARD, PayReward);
  world.OnEntry(SendHours);
  world.OnUpdate(FollowHours);
});

} // namespace

BattleRecord& RecordOf(WorldService& world, Player& player) {
  const auto today = world.Today();
  BattleRecord& record = player.Of<BattleRecord>();
  // The new record is in place before the old one is mailed, so a further call on the same day
  // mails nothing. A new player comes through here too, with a score of 0.
  if (record.day != today) PostUnclaimed(world, player, std::exchange(record, {.day = today}));
  return record;
}

// A player gains some 1,000 to 2,000 points in a battle. The strongest bots gain a little more on each day,
// so that the season isn't won by a single battle.
std::uint64_t SeasonPointsOf(Player& player, std::int64_t days) {
  constexpr std::uint64_t powerPerPoint = 8;
  if (player.hasClient) return player.Of<BattleSeason>().points;
  // A bot with a power of 8,000 has 1,000 points on the first day and 3,000 on the third.
  return PowerOf(player.Leader()) / powerPerPoint * std::uint64_t(days);
}

bool IsBattleTime(WorldService& world) {
  constexpr std::uint64_t halfHour = 30 * 60, peace = 20 * 60;
  // The remainder runs from 0 to 1,799 seconds: at 1,199 the battle is closed, from 1,200 on it is
  // open, and at the full half hour it starts again at 0.
  return world.Of<BattleHours>().announced.value_or(world.SecondsSince1970() % halfHour >= peace);
}

} // namespace practice
