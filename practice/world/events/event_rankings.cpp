// Rankings for a limited time: one for each day of a world's first week, and one on the event board. Their
// first places get prizes by mail.
#include "engine/base/date.h"
#include "practice/player/bag.h"
#include "practice/world/events/events.h"
#include "practice/world/hero/best_hero.h"
#include "practice/world/hero/mounts.h"
#include "practice/world/mail.h"
#include "practice/world/rankings/rankings.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataChinaRankEvent> contestDays("Kestrix/ChinaRank_Event");
const Table<TableDataChinaRankReward> dayPrizes("Kestrix/ChinaRank_Reward");
const TwoKeyTable<TableDataEventRankBoardReward> boardPrizes("Kestrix/Event_RankBoard_Reward");

// The days of the contest use the rows from ofFirstDay on, one for each date.
constexpr std::uint8_t ofRanking = 15, ofFirstDay = 94; // rows of the mail table Mail_Path
constexpr std::int32_t crystalDays = 90030;

// RankDay casts rankgame_type to this, so the numbers must stay those of the table.
enum class Contest { Equipment = 1, Gems, Mounts, Bosses, Upgrades, Level, Power };

// Adds up the worth of all worn pieces except costumes. The worth must not be negative, as it
// would turn into a huge number in the cast.
template <class Worth>
std::uint64_t SumOfWorn(const Hero& hero, Worth worth) {
  std::uint64_t sum = 0;
  for (const CSPACKET_EQUIPITEMINFO& piece : hero.bag.Worn()) {
    if (piece.equipSet != costumeSet) sum += static_cast<std::uint64_t>(worth(piece));
  }
  return sum;
}

int GradesOfGems(const CSPACKET_EQUIPITEMINFO& piece) {
  int grades = 0;
  for (const std::int32_t id : piece.list_jewel) {
    // Ids without a row add nothing.
    if (const auto* gem = upgradeItemTable->GetData(id)) grades += gem->grade;
  }
  return grades;
}

std::uint64_t ScoreIn(Contest contest, Player& player, Hero& hero) {
  switch (contest) {
    case Contest::Equipment:
      return SumOfWorn(hero, [](const CSPACKET_EQUIPITEMINFO& piece) {
        // A piece of grade 5 and level 12 counts 512, so grade outweighs level as long as levels
        // stay below 100.
        return 100 * equipmentTable.Row(piece.itemID).grade + piece.level;
      });
    case Contest::Gems:
      return SumOfWorn(hero, GradesOfGems);
    case Contest::Mounts:
      return MountLevels(hero);
    case Contest::Bosses: {
      constexpr int mostRaids = 8;
      std::uint64_t points = 0;
      for (int group = 1; group <= mostRaids; ++group) points += RaidPointsOf(player, group);
      return points;
    }
    case Contest::Upgrades:
      return SumOfWorn(hero, std::mem_fn(&CSPACKET_EQUIPITEMINFO::enchant_level));
    case Contest::Level:
      return hero.totalExp;
    case Contest::Power:
      return PowerOf(hero);
  }
  // Reached if the table names a contest outside 1 to 7: then everybody scores 0.
  return 0;
}

Ranking RankDay(const WorldService& world, std::uint16_t worldId, const TableDataChinaRankEvent& day) {
  Ranking ranking = RankPlayers(world, worldId, [contest = Contest{day.rankgame_type}](Player& player) {
    return BestScore(player, [&](Hero& hero) { return ScoreIn(contest, player, hero); });
  });
  // Only ever shortens the ranking. Whoever is cut off gets no prize and finds no row of his own
  // in the list.
  if (std::cmp_greater(ranking.size(), day.max_rank)) ranking.resize(static_cast<std::size_t>(day.max_rank));
  return ranking;
}

// Places follow the order of the ranking, from 1, so equal scores still get different places.
// Record must begin with place, key, score and nickname, in this order.
template <class Record>
std::vector<Record> Listed(const Ranking& ranking) {
  std::vector<Record> rows;
  for (const Ranked& ranked : ranking) {
    const auto place = static_cast<std::uint16_t>(rows.size() + 1);
    rows.push_back({place, ranked.player->key, ranked.score, ranked.player->nickname});
  }
  return rows;
}

// Gives an empty record to a player who is not listed. The key is a parameter because the two
// kinds of records spell it differently, nUserID and nUserId.
template <class Record>
Record RowOf(const Player& player, const std::vector<Record>& rows, std::uint64_t Record::* key) {
  const auto row = std::ranges::find(rows, player.key, key);
  return row == rows.end() ? Record() : *row;
}

struct Week {
  static constexpr std::string_view savedAs = "ranking week";
  void Layout(StateCodec& io) { io(paidUntil, results); }

  // The due time of the last day that was paid, or the time of the first look; 0 before that.
  // PayDays unpacks the members by position, so their order matters.
  std::uint64_t paidUntil = 0; // seconds since 1970
  // Final rankings of the days whose prizes were sent, by world and day.
  std::map<std::pair<std::uint16_t, std::int32_t>, std::vector<CSPACKET_CNRANK_BASIC>> results;
};

void SendRanksOfDay(WorldService& world, WorldClient& client, const Request_CNRank_List& request) {
  Receive_CNRank_List list(SM_EVENT_CNRANK_LIST_COMMON);
  list.nEventCNRankID = request.nEventCNRankID;
  const Player& asker = *client.player;
  if (const auto* day = contestDays->GetData(static_cast<std::int32_t>(request.nEventCNRankID))) {
    const auto& results = world.Of<Week>().results;
    const auto result = results.find({asker.world, day->date});
    // Once a day is paid, its stored result is shown, since scores go on changing and the list has
    // to match the prizes. Until then it is ranked afresh for each request.
    list.listRank = result != results.end()
                        ? result->second
                        : Listed<CSPACKET_CNRANK_BASIC>(RankDay(world, asker.world, *day));
    list.sMyInfo = RowOf(asker, list.listRank, &CSPACKET_CNRANK_BASIC::nUserID);
  }
  world.Send(client, list);
}

// Returns the prizes for that place. If several rows contain the place, the last one counts, as in the
// client's windows.
std::vector<ItemAmount> PrizesOf(const TableDataChinaRankEvent& day, int place) {
  std::vector<ItemAmount> prizes;
  for (const auto* row : dayPrizes->GetDatas(day.date)) {
    if (place < row->ranking_min || place > row->ranking_max) continue;
    prizes = {
        ItemAmount(row->rewardId_01, row->rewardcount_01), ItemAmount(row->rewardId_02, row->rewardcount_02),
        ItemAmount(row->rewardId_03, row->rewardcount_03), ItemAmount(row->rewardId_04, row->rewardcount_04)};
  }
  return prizes;
}

// Here the first row that contains the place counts, whereas PrizesOf takes the last.
std::vector<ItemAmount> PrizesOnBoard(std::int32_t event, int place) {
  std::vector<ItemAmount> prizes;
  for (const auto* row : boardPrizes->GetGroupData(event)) {
    if (place < row->minRank || place > row->maxRank) continue;
    for (std::size_t i = 0; i < row->resultId.size(); ++i)
      prizes.emplace_back(row->resultId[i], row->resultValue[i]);
    break;
  }
  return prizes;
}

// Bots keep their places but get no mail: a player behind two bots gets the prizes of place 3.
void Pay(WorldService& world, const Ranking& ranking, std::uint8_t reason, auto prizesOf) {
  for (int place = 1; const Ranked& ranked : ranking) {
    std::vector<Parcel> parcels;
    for (const ItemAmount& prize : prizesOf(place)) {
      // Rows may leave some of their prizes empty, with id 0.
      if (prize.id != 0) parcels.push_back({reason, prize, std::to_string(place)});
    }
    if (ranked.player->hasClient) PostParcels(world, *ranked.player, parcels);
    ++place;
  }
}

// Pays each day whose time has come since the last look. If several came due meanwhile, all are
// paid now, by the scores of this moment.
void PayDays(WorldService& world) {
  auto& [paidUntil, results] = world.Of<Week>();
  const std::uint64_t now = world.SecondsSince1970();
  if (paidUntil == 0) paidUntil = now; // no prizes for earlier days
  for (const auto* day : contestDays->GetDatas()) {
    const std::uint64_t due = world.OpenedAt() + static_cast<std::uint64_t>(day->add_reward_time) * 3600;
    // Needs the rows in rising order of their due times: one that is not later than the row just
    // paid would be skipped for good.
    if (due <= paidUntil || due > now) continue;
    paidUntil = due;
    for (const World& each : world.realm.worlds) {
      const std::uint16_t worldId = each.info.nWorldID;
      const Ranking ranking = RankDay(world, worldId, *day);
      // Stored under the same world and date that SendRanksOfDay looks up.
      results[{worldId, day->date}] = Listed<CSPACKET_CNRANK_BASIC>(ranking);
      // The day with date 3 uses mail row 94 + 3 - 1 = 96.
      Pay(world, ranking, static_cast<std::uint8_t>(ofFirstDay + day->date - 1),
          [day](int place) { return PrizesOf(*day, place); });
    }
  }
}

// Crystals that a player has earned during an event, with all his heroes.
struct Earnings {
  static constexpr std::string_view savedAs = "earned crystals";
  void Layout(StateCodec& io) { io(event, crystals); }

  // Tells which event the crystals belong to. An older sum counts as 0 in the current event but
  // has to stay until PayEarners has ranked it.
  DateTime event{}; // begin of the event
  std::uint64_t crystals = 0;
};

// Kept for each hero, as each has his own purse. Empty until CountCrystals first looks at him.
struct PurseBefore {
  std::optional<std::int64_t> crystals; // below 0 if the hero has sent crystals that he has only just earned
};

// Returns the player's crystals. Bots earn some each day.
std::uint64_t CrystalsOf(Player& player, DateTime event) {
  if (player.hasClient) return player.Of<Earnings>().event == event ? player.Of<Earnings>().crystals : 0;
  const auto days = std::chrono::floor<std::chrono::days>(ServerTime() - event).count();
  // A bot of level 40 has 40 * 3 = 120 after three and a half days. The first day counts as 1, and
  // the sum stops at 30 days, so a late payment finds the final one.
  return static_cast<std::uint64_t>(player.Leader().Level() * std::clamp<std::int64_t>(days, 1, 30));
}

Ranking RankEarners(const WorldService& world, std::uint16_t worldId, DateTime event) {
  return RankPlayers(world, worldId, [event](Player& player) { return CrystalsOf(player, event); });
}

struct CrystalDays {
  static constexpr std::string_view savedAs = "crystal days";
  void Layout(StateCodec& io) { io(begin); }

  DateTime begin{};
};

void PayEarners(WorldService& world, DateTime event) {
  const DateTime last = std::exchange(world.Of<CrystalDays>().begin, event);
  // Ends here on nearly every update: the event is still the same, or none was noted before and
  // there is nothing to pay.
  if (last == event || last == DateTime()) return;
  for (const World& each : world.realm.worlds) {
    Pay(world, RankEarners(world, each.info.nWorldID, last), ofRanking,
        [](int place) { return PrizesOnBoard(crystalDays, place); });
  }
}

// Compares the leader's purse with the last look. Only the difference shows: who gains 50 and
// spends 30 in between has earned 20.
void CountCrystals(WorldService& world, Player& player, DateTime event) {
  Hero& hero = player.Leader();
  const auto now = static_cast<std::int64_t>(hero.purse.Amount(WealthType::Crystal));
  // On the first look `before` equals `now`, so what the hero already owns does not count as
  // earned.
  const std::int64_t before = std::exchange(hero.Of<PurseBefore>().crystals, now).value_or(now);
  if (now < before) CountSpending(world, player, static_cast<std::uint64_t>(before - now));
  if (now <= before) return;
  Earnings& earnings = player.Of<Earnings>();
  // The first gain in a new event drops the sum of the old one.
  if (earnings.event != event) earnings = {.event = event};
  earnings.crystals += static_cast<std::uint64_t>(now - before);
}

void SendEarners(WorldService& world, WorldClient& client, const Request_Rank_Event_List& request) {
  Receive_Rank_Event_List list(SM_RANK_EVENT_LIST);
  list.eventId = request.eventId;
  // Lists the current season whatever event was asked for; the id is merely sent back.
  list.listRank =
      Listed<CSPACKET_RANK_EVENT_INFO>(RankEarners(world, client.player->world, BeginOfSeason(world)));
  list.myInfo = RowOf(*client.player, list.listRank, &CSPACKET_RANK_EVENT_INFO::nUserId);
  world.Send(client, list);
}

// Runs for each client, but the saved times keep the payments from happening twice. PayEarners
// must come before CountCrystals, which may overwrite the sums of the event that has just ended.
void Follow(WorldService& world, WorldClient& client, double) {
  const DateTime event = BeginOfSeason(world);
  PayDays(world);
  PayEarners(world, event);
  CountCrystals(world, *client.player, event);
}

const WorldFeature eventRankings([](WorldService& world) {
  world.On(CM_EVENT_CNRANK_LIST_COMMON, SendRanksOfDay);
  world.On(CM_RANK_EVENT_LIST, SendEarners);
  world.OnUpdate(Follow);
});

} // namespace

// Moves the last known amount along, so that a transfer counts neither as earned nor as spent.
// With 100 at the last look, 200 gained and 250 sent, it becomes -150; the purse holds 50, and 200
// count as earned. Before the first look there is nothing to move.
void NoteTransfer(Hero& hero, std::int64_t crystals) {
  if (auto& before = hero.Of<PurseBefore>().crystals) *before += crystals;
}

} // namespace practice
