// The arena: opponents, points, tiers and rewards.
#include "practice/single/arena.h"

#include <ranges>

#include "practice/names.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quests.h"
#include "protocol/content/arena.h"
#include "protocol/content/rivals.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/result_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataRankTier> tierTable("Common/Rank_Tier");
const Table<TableDataRankPoint> pointTable("Common/Rank_Point");
const TwoKeyTable<TableDataResetWealth> refreshTable("Common/Reset_Wealth");
const Table<TableDataResultRank> rewardTable("Kestrix/Result_Rank");
const Table<TableDataResultRankSeason> seasonTable("Kestrix/Result_Rank_Season");

using Row = ArenaStanding::Row;

enum RowType : std::uint8_t { rankingRow = 1, challengeRow };
enum Outcome : std::uint8_t { win, loss, draw };
enum RewardType : std::uint8_t { tierReward, dailyReward, seasonReward };

constexpr auto arena = SingleDungeonType::HEROCOMBAT;
constexpr std::uint32_t arenaStage = 40000001;
// Points by which the opponents are ahead of the player. It takes two wins to pass the first one.
constexpr std::array rankingLeads{-190, -120, -55, 15, 75};
constexpr int challengeRivals = 3;
constexpr std::array names{"Aldric", "Bettina", "Cassia", "Dagny", "Eamon", "Freya", "Gareth",
                           "Hesper", "Ivor",    "Junia",  "Kael",  "Liora", "Magnus"};
constexpr std::string_view namesake = "Nerys"; // replaces the player's own name in the list

// State of a player: day on which his opponents were last created, and the hero for whom they were.
struct RivalsMade {
  static constexpr std::string_view savedAs = "arena rivals' day";
  void Layout(StateCodec& io) { io(day, leader); }

  std::chrono::local_days day{};
  std::uint32_t leader = 0; // class of the team's leader; 0 in older files
};

const TableDataRankTier& TierOf(const ArenaStanding& standing) {
  return tierTable.Row(standing.tier);
}

const TableDataRankPoint& PointsOfAMatch() {
  return *pointTable->GetDataByIndex(0);
}

bool MayChallenge(const ArenaStanding& standing) {
  const TableDataRankTier& tier = TierOf(standing);
  return tier.h_rank_tier_id != standing.tier && standing.points >= tier.h_rank_point;
}

// Returns the rank for these points, as if there were one player for every five points below the highest
// tier's limit.
std::uint32_t RankOf(std::int64_t points) {
  const std::int64_t behind = tierTable->GetDatas().back()->rank_point - points;
  return static_cast<std::uint32_t>(std::max<std::int64_t>(behind, 0) / 5 + 1);
}

// Returns heroes with the usual equipment of that level. Their points aren't placed, because few players do
// that for all their heroes.
std::vector<Hero> TeamOf(int level) {
  std::vector<Hero> heroes;
  for (const E_CHARACTER heroClass : heroClasses)
    heroes.emplace_back(OrdinaryHero(static_cast<int>(heroClass), level)).placedPoints = {};
  return heroes;
}

// Returns the hero's power on foot, because nobody fights from the saddle.
std::uint32_t PowerOnFoot(const Hero& hero) {
  return HeroStats(hero, false).BattlePower();
}

bool IsKw(const WorldService& world) {
  return world.edition == e_Server_Mode::KW;
}

// Adds up the power of the heroes who fight. In KW, that is only the swordsman.
std::uint64_t PowerOf(const WorldService& world, const std::vector<Hero>& heroes) {
  std::uint64_t power = 0;
  for (const Hero& hero : heroes) {
    if (!IsKw(world) || E_CHARACTER(hero.heroClass) == E_CHARACTER::LONG_SWARD) power += PowerOnFoot(hero);
  }
  return power;
}

// Returns the player's team. Most players only play one hero, so the others are raised to the usual strength
// of his level if they are weaker. In KW, those who are nearly as strong stay as they are, because the only
// hero who fights would wear other armour than in the lobby.
std::vector<Hero> OwnTeam(const WorldService& world, Player& player) {
  const Hero& leader = player.Leader();
  const double enough = IsKw(world) ? 0.8 : 1; // share of the usual power
  std::vector<Hero> team = TeamOf(leader.Level());
  for (Hero& hero : team) {
    const Hero& own = player.HeroOf(static_cast<std::uint32_t>(hero.heroClass));
    if (&own == &leader || PowerOnFoot(own) > enough * PowerOnFoot(hero)) hero = own;
  }
  return team;
}

// Returns the level at which opponents are as strong as the player's team, including its equipment and
// skills.
int LevelToMatch(const WorldService& world, Player& player) {
  const std::uint64_t power = PowerOf(world, OwnTeam(world, player));
  const auto levels = std::views::iota(1, player.Leader().Class().limiteLevel);
  return *std::ranges::partition_point(levels,
                                       [&](int level) { return PowerOf(world, TeamOf(level)) < power; });
}

// Creates an opponent of the player's strength, or above it from the third tier on. Those who guard the next
// tier are stronger.
Rival MakeRival(const WorldService& world, Player& player, ArenaStanding& standing, std::int64_t points,
                bool guardsTier = false) {
  constexpr int levelsOfGuard = 3;
  const std::uint64_t id = ++standing.rivalsMade;
  const int lead =
      2 * std::max(standing.tier - 2, 0) - static_cast<int>(id % 5) + (guardsTier ? levelsOfGuard : 0);
  const int level = std::clamp(LevelToMatch(world, player) + lead, 1, player.Leader().Class().limiteLevel);
  return {.id = id,
          .nickname = names[id % names.size()],
          .points = std::max<std::int64_t>(points, 0),
          .leader = static_cast<std::int32_t>(heroClasses[id % heroClasses.size()]),
          .heroes = TeamOf(level)};
}

// Removes the opponents. New ones are created when the player next looks for them, by his strength at that
// time.
void DismissRivals(ArenaStanding& standing) {
  standing.ranking.rivals.clear();
  standing.challenge.rivals.clear();
}

// Returns the opponents of that type, after adding missing ones. Replaces them if the player has another
// leader now, because they match his team. Returns null if the type doesn't exist or isn't open.
Row* RowOf(const WorldService& world, Player& player, std::uint8_t type) {
  ArenaStanding& standing = StandingOf(player);
  const std::uint32_t before = std::exchange(player.Of<RivalsMade>().leader, player.leader);
  if (before != 0 && before != player.leader) DismissRivals(standing);
  if (type == rankingRow) {
    auto& rivals = standing.ranking.rivals;
    while (rivals.size() < rankingLeads.size())
      rivals.push_back(MakeRival(world, player, standing, standing.points + rankingLeads[rivals.size()]));
    return &standing.ranking;
  }
  if (type != challengeRow || !MayChallenge(standing)) return nullptr;
  auto& rivals = standing.challenge.rivals;
  while (rivals.size() < challengeRivals)
    rivals.push_back(MakeRival(world, player, standing, standing.points, true));
  return &standing.challenge;
}

Rival* FindRival(const WorldService& world, Player& player, std::uint8_t rowType, std::uint64_t id) {
  Row* row = RowOf(world, player, rowType);
  if (!row) return nullptr;
  const auto rival = std::ranges::find(row->rivals, id, &Rival::id);
  return rival != row->rivals.end() ? &*rival : nullptr;
}

// Gives no opponent the player's own name, because the client distinguishes the teams by it.
std::vector<CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO> Listed(const WorldService& world, const Player& player,
                                                              const Row& row) {
  const Realm& realm = world.realm;
  std::vector<CSPACKET_SINGLE_DUNGEON_COMBAT_RIVAL_INFO> list;
  for (const Rival& rival : row.rivals) {
    auto& record = list.emplace_back();
    record.nUserIdx = rival.id;
    // The lobby shows the leader. In KW, only the team's swordsman fights.
    record.nBaseCharType = IsKw(world) ? static_cast<std::uint32_t>(E_CHARACTER::LONG_SWARD) : rival.leader;
    record.nCombatRank = RankOf(rival.points);
    record.nCombatScore = rival.points;
    record.nIsWin = rival.isBeaten;
    record.wstrNick = realm.InItsTongue(rival.nickname);
    if (IsSameName(record.wstrNick, player.nickname)) record.wstrNick = realm.InItsTongue(namesake);
    std::ranges::transform(rival.heroes, record.sCharacterInfo.begin(), RecordOf);
  }
  return list;
}

CSPACKET_SINGLE_DUNGEON_COMBAT_CHAR_INFO FighterOf(const Hero& hero) {
  return {static_cast<std::uint32_t>(hero.heroClass), StatsOf(hero), hero.skills.known};
}

// Fills the fields of any record that contains the score.
void FillScore(const ArenaStanding& standing, auto& record) {
  record.nCombatGrade = standing.tier;
  record.nCombatScore = standing.points;
  record.nCombatWinCount = standing.wins;
  record.nCombatSucc = standing.streak;
  record.nCombatDailyWinCnt = standing.daily.wins;
  record.nCombatSeasonWinCnt = standing.season.wins;
}

// Returns the time until the running season ends.
std::uint64_t SecondsOfSeason(const WorldService& world) {
  const std::chrono::local_days end(std::chrono::days((SeasonOf(world.Today()) + 1) * DaysOfSeason()));
  const auto left = std::chrono::floor<std::chrono::seconds>(end - world.Now());
  return static_cast<std::uint64_t>(std::max<std::int64_t>(left.count(), 0));
}

void SendStanding(WorldService& world, WorldClient& client, const Request_Basic_Info_Combat& request) {
  if (!EnterLobby(world, client, request, arena)) return;
  Player& player = *client.player;
  const ArenaStanding& standing = StandingOf(player);
  Receive_Basic_Info_Combat answer(SM_BASIC_INFO_COMBAT);
  auto& info = answer.sInfo;
  FillEntries(player, arena, info);
  FillScore(standing, info);
  info.nCombatRank = RankOf(standing.points);
  info.nCombatSeasonRank = standing.season.wins > 0 ? RankOf(standing.points) : 0;
  info.nCombatDailyReward = standing.daily.isTaken;
  info.nCombatSeasonReward = standing.season.isTaken;
  info.nCombatResetCount = standing.ranking.refreshes;
  info.nCombatGradeUpResetCount = standing.challenge.refreshes;
  info.nCombatCanUpgrade = MayChallenge(standing);
  info.nCombatTime = SecondsOfSeason(world);
  std::ranges::transform(OwnTeam(world, player), info.sCharacterInfo.begin(), RecordOf);
  answer.listRival = Listed(world, player, *RowOf(world, player, rankingRow));
  world.Send(client, answer);
}

void SendRivals(WorldService& world, WorldClient& client, const Request_Rival_Info& request) {
  const Row* row = RowOf(world, *client.player, request.nRivalType);
  if (!row) return world.Refuse(client, request, Refusal::StageClosed);
  Receive_Rival_Info answer(SM_RIVAL_INFO);
  answer.nRivalType = request.nRivalType;
  answer.listRival = Listed(world, *client.player, *row);
  world.Send(client, answer);
}

// Replaces the opponents. This is only free of charge if all of them are beaten.
void ChangeRivals(WorldService& world, WorldClient& client, const Request_Rival_Change& request) {
  Player& player = *client.player;
  Row* row = RowOf(world, player, request.nRivalType);
  if (!row) return world.Refuse(client, request, Refusal::StageClosed);
  if (request.nPayType != 0) {
    const auto* price = refreshTable->GetData(request.nRivalType, row->refreshes);
    if (!price) return world.Refuse(client, request, Refusal::NotAgainToday);
    if (!Trade(world, client, request, {.price = {ItemAmount(price->wealth_type, price->wealth_value)}}))
      return;
    ++row->refreshes;
  } else if (!std::ranges::all_of(row->rivals, &Rival::isBeaten)) {
    return world.Refuse(client, request, Refusal::NotNow);
  }
  row->rivals.clear();
  Receive_Rival_Change answer(SM_RIVAL_CHANGE);
  answer.nRivalType = request.nRivalType;
  answer.nResetCount = row->refreshes;
  answer.listRival = Listed(world, player, *RowOf(world, player, request.nRivalType));
  world.Send(client, answer);
}

void StartDuel(WorldService& world, WorldClient& client, const Request_Game_Start_Combat& request) {
  Player& player = *client.player;
  const Rival* rival = FindRival(world, player, request.nCombatType, request.nRivalUserIdx);
  if (!rival || rival->isBeaten) return world.Refuse(client, request, Refusal::NoSuchPlayer);
  const auto play = BeginPlay(world, client, request, arena, arenaStage);
  if (!play) return;
  StandingOf(player).opponent = rival->id;
  Receive_Game_Start_Combat start(SM_GAME_START_COMBAT);
  start.sInfo.nStartTocken = play->nStartTocken;
  start.sInfo.nRivalUserIdx = rival->id;
  FillEntries(player, arena, start.sInfo);
  const std::vector<Hero> team = OwnTeam(world, player);
  std::ranges::transform(team, start.team.begin(), FighterOf);
  for (const Hero& hero : team) std::ranges::copy(BooksOf(hero), std::back_inserter(start.booksOfTeam));
  std::ranges::transform(rival->heroes, start.rivals.begin(), FighterOf);
  world.Send(client, start);
}

void ChangeTier(ArenaStanding& standing, std::int32_t tier) {
  if (std::exchange(standing.tier, tier) == tier) return;
  standing.hasChangedTier = true;
  DismissRivals(standing);
}

void Win(ArenaStanding& standing, bool wasChallenge) {
  ++standing.wins;
  ++standing.streak;
  ++standing.daily.wins;
  ++standing.season.wins;
  if (wasChallenge) ChangeTier(standing, TierOf(standing).h_rank_tier_id);
  standing.points =
      std::min<std::int64_t>(standing.points + PointsOfAMatch().win_point, TierOf(standing).rank_point);
}

void Lose(ArenaStanding& standing) {
  standing.streak = 0;
  standing.points = std::max<std::int64_t>(standing.points - PointsOfAMatch().lose_point, 0);
  if (standing.points < TierOf(standing).r_rank_point) ChangeTier(standing, TierOf(standing).r_rank_tier_id);
}

void FinishDuel(WorldService& world, WorldClient& client, const Request_Game_Finish_Combat& request) {
  Player& player = *client.player;
  ArenaStanding& standing = StandingOf(player);
  const auto& told = request.info;
  // This also answers repeated requests, after which the rival may be gone.
  if (!EndPlay(world, client, request, arena, told.nStartTocken, arenaStage)) return;
  Rival* rival = FindRival(world, player, told.nCombatType, told.nRivalUserIdx);
  if (!rival || rival->id != standing.opponent || told.nIsStageClear > draw) {
    Lose(standing);
    return world.Refuse(client, request, Refusal::UnknownPlay);
  }
  rival->isBeaten = told.nIsStageClear == win;
  if (told.nIsStageClear == win) Win(standing, told.nCombatType == challengeRow);
  if (told.nIsStageClear == loss) Lose(standing);
  if (told.nIsStageClear == win) CountDeed(world, player, QuestTitleType::SINGLE_DUNGEON_COMBAT, 0);

  Receive_Game_Finish_Combat finish(SM_GAME_FINISH_COMBAT);
  finish.nFreePlayCount = EntriesOf(player, arena).freePlays;
  finish.nFreePlayReset = EntriesOf(player, arena).recharges;
  FillScore(standing, finish);
  finish.nCombatResult = told.nIsStageClear;
  SendResult(world, client, std::move(finish));
}

// Returns the rows of the rewards that are due, and marks them as paid. These are several tiers if the player
// left without claiming one.
std::vector<const TableDataResultRank*> TakeRewards(ArenaStanding& standing, std::uint8_t type) {
  const int unpaid = type == tierReward ? standing.paidTier + 1 : standing.tier;
  auto rows = rewardTable->GetDatas();
  std::erase_if(rows, [&](const auto* row) {
    return row->resultType != type || row->rankTierType < unpaid || row->rankTierType > standing.tier;
  });
  if (rows.empty()) return {};
  if (type == tierReward) {
    standing.paidTier = standing.tier;
    return rows;
  }
  auto& reward = type == dailyReward ? standing.daily : standing.season;
  const bool isDue = reward.wins >= rows.front()->resultCondition && !std::exchange(reward.isTaken, true);
  return isDue ? rows : std::vector<const TableDataResultRank*>();
}

void Reward(WorldService& world, WorldClient& client, const Request_Game_Reward_Combat& request) {
  ArenaStanding& standing = StandingOf(*client.player);
  const auto rows = TakeRewards(standing, request.nRewardType);
  // After each change of the tier, the client asks for a reward. There is none for a fall, nor for a second
  // rise to the same tier.
  const bool isAsked = request.nRewardType == tierReward && std::exchange(standing.hasChangedTier, false);
  if (rows.empty() && !isAsked) return world.Refuse(client, request, Refusal::NoRewardDue);
  Receive_Game_Reward_Combat reward(SM_GAME_REWARD_COMBAT);
  reward.nRewardType = request.nRewardType;
  for (const auto* row : rows) {
    reward.nRewardGold += row->resultGoldValue;
    reward.nRewardCashGreen += row->resultGreenRubyValue;
    reward.nRewardCashRed += row->resultRedRubyValue;
    GivePrize(world, *client.player, row->resultItemId, reward,
              static_cast<std::uint16_t>(row->resultItemValue));
  }
  Give(world, client,
       {ItemAmount(WealthType::Gold, reward.nRewardGold),
        ItemAmount(WealthType::Crystal, reward.nRewardCashGreen),
        ItemAmount(WealthType::Cash, reward.nRewardCashRed)});
  world.Send(client, reward);
}

// Mails the rewards of that type that the player has earned and hasn't claimed.
void PostUnclaimed(WorldService& world, Player& player, std::uint8_t type) {
  constexpr std::uint8_t ofArena = 34; // row of the mail table Mail_Path
  std::vector<ItemAmount> goods;
  for (const auto* row : TakeRewards(StandingOf(player), type)) {
    goods.insert(goods.end(), {ItemAmount(row->resultItemId, row->resultItemValue),
                               ItemAmount(WealthType::Gold, row->resultGoldValue),
                               ItemAmount(WealthType::Crystal, row->resultGreenRubyValue),
                               ItemAmount(WealthType::Cash, row->resultRedRubyValue)});
  }
  std::erase_if(goods, [](const ItemAmount& gift) { return gift.id == 0 || gift.count == 0; });
  MailItems(world, player, ofArena, goods);
}

// Ends the season. A player who has won in it is rewarded for his rank. He keeps a part of his points, which
// decide his new tier.
void EndSeason(WorldService& world, Player& player, ArenaStanding& standing) {
  for (const RewardType type : {tierReward, seasonReward}) PostUnclaimed(world, player, type);
  const std::uint32_t rank = RankOf(standing.points);
  for (const auto* row : seasonTable->GetDatas()) {
    if (standing.season.wins == 0 || std::cmp_less(rank, row->season_min_rank) ||
        std::cmp_greater(rank, row->season_max_rank))
      continue;
    MailItems(world, player, static_cast<std::uint8_t>(row->mail_path_id),
              {ItemAmount(row->redruby_id, static_cast<std::uint64_t>(row->redruby_value))});
    standing.hasSeasonReward = true;
  }
  standing.season = {};
  standing.points = standing.points * TierOf(standing).reset_rank_per / 100;
  while (standing.points < TierOf(standing).r_rank_point) standing.tier = TierOf(standing).r_rank_tier_id;
  standing.paidTier = standing.tier;
}

// Starts a new day in the arena. If the player is fighting there at midnight, his season ends when he leaves.
void BeginDay(WorldService& world, WorldClient& client, double) {
  ArenaStanding& standing = StandingOf(*client.player);
  // Keep the opponents while the player is in the arena, since his client still shows them.
  if (client.place && std::exchange(client.player->Of<RivalsMade>().day, world.Today()) != world.Today())
    DismissRivals(standing);
  const bool isFirst = standing.day == std::chrono::local_days();
  const bool isNewSeason = !isFirst && SeasonOf(standing.day) < SeasonOf(world.Today());
  if (standing.day == world.Today() || (isNewSeason && !client.place)) return;
  PostUnclaimed(world, *client.player, dailyReward);
  if (isNewSeason) EndSeason(world, *client.player, standing);
  standing.day = world.Today();
  standing.daily = {};
  standing.ranking.refreshes = standing.challenge.refreshes = 0;
}

const WorldFeature arenaBattles([](WorldService& world) {
  world.OnUpdate(BeginDay);
  world.On(CM_BASIC_INFO_COMBAT, SendStanding);
  world.On(CM_RIVAL_INFO, SendRivals);
  world.On(CM_RIVAL_CHANGE, ChangeRivals);
  world.On(CM_GAME_START_COMBAT, StartDuel);
  world.On(CM_GAME_FINISH_COMBAT, FinishDuel);
  world.On(CM_GAME_REWARD_COMBAT, Reward);
});

} // namespace

void Rival::Layout(StateCodec& io) {
  int level = heroes.empty() ? 1 : heroes.front().Level();
  io(id, nickname, points, leader, isBeaten, level);
  if (io.Reads()) heroes = TeamOf(level);
}

ArenaStanding& StandingOf(Player& player) {
  ArenaStanding& standing = player.Of<ArenaStanding>();
  if (!tierTable->GetData(standing.tier)) {
    // A hero who was created with a high level needs one more win to challenge the third tier.
    const bool isGrown = player.Leader().IsGrown();
    standing.tier = standing.paidTier = isGrown ? 2 : 1;
    standing.points =
        isGrown ? TierOf(standing).h_rank_point - PointsOfAMatch().win_point : PointsOfAMatch().provide_point;
  }
  return standing;
}

void LoseDuel(Player& player) {
  Lose(StandingOf(player));
}

std::int64_t DaysOfSeason() {
  const auto rows = rewardTable->GetDatas();
  return (*std::ranges::find(rows, seasonReward, &TableDataResultRank::resultType))->resetDay;
}

std::int64_t DayOfSeason(std::chrono::local_days day) {
  return day.time_since_epoch().count() % DaysOfSeason() + 1;
}

std::int64_t SeasonOf(std::chrono::local_days day) {
  return day.time_since_epoch().count() / DaysOfSeason();
}

bool TakeSeasonUpdate(WorldService& world, WorldClient& client) {
  BeginDay(world, client, 0);
  return std::exchange(StandingOf(*client.player).hasSeasonReward, false);
}

} // namespace practice
