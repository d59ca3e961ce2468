/*
 * Keeps each player's progress in missions and achievements, and pays their rewards by mail. Deeds
 * arrive from the quest code through a DeedListener, raise the counters in the player's Missions
 * state, and reach the client as short change messages. Claims of either kind end in PayMission,
 * which marks a row as rewarded before it posts the mail, so that a repeated claim pays nothing.
 * BeginAnew closes the periods that are over; CountTowardsMissions, CompleteAds and SendMissions
 * call it first, so that old and new progress don't mix. Two update handlers watch the date, the
 * highest level and the advertisement pass, and send the list again when needed.
 */
#include "practice/world/quests/missions.h"

#include <set>

#include "practice/field/buffs.h"
#include "practice/player/tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/best_hero.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quests.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/quest_tab.h"
#include "tables/rows/quest_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Day = std::chrono::local_days;
using Ids = std::vector<std::uint32_t>;

// Besides the missions, this table has the rows that reward a whole tab. Only periodType tells
// them apart.
const Table<TableDataQuestPeriod> missionTable("Kestrix/Daily_Quest");
const Table<TableDataQuestAchieve> achievementTable("Kestrix/Achieve");

// Period after which a mission is reset.
enum class Period { Day, Week, Month };
// periodType has two readings, as the tab of a mission or as the kind of a reward for a whole tab,
// so both enums are tried. A value that is neither weekly nor monthly counts as daily.
Period PeriodOf(const TableDataQuestPeriod& mission) {
  using enum QUEST_TAB;
  using enum QUEST_COMPLETE;
  const std::int32_t type = mission.periodType;
  if (QUEST_TAB{type} == MONTHLY || QUEST_COMPLETE{type} == MONTHLY_COMPLETE) return Period::Month;
  const bool isWeekly = QUEST_TAB{type} == WEEKLY || QUEST_TAB{type} == ADWEEKLY ||
                        QUEST_COMPLETE{type} == WEEKLY_COMPLETE || QUEST_COMPLETE{type} == ADWEEKLY_COMPLETE;
  return isWeekly ? Period::Week : Period::Day;
}

Day BeginOf(Period period, Day today) {
  if (period == Period::Day) return today;
  // The difference of two weekdays is always 0 to 6 days, so weeks begin on Monday: a Wednesday
  // goes back 2 days, and a Sunday 6 days instead of forward by one.
  if (period == Period::Week) return today - (std::chrono::weekday(today) - std::chrono::Monday);
  const std::chrono::year_month_day date(today);
  return Day(date.year() / date.month() / 1);
}

// The result is the first day that no longer belongs to the period. For a Wednesday and a weekly
// mission, that is Wednesday - 2 + 7, the next Monday.
Day EndOf(Period period, Day today) {
  const Day begin = BeginOf(period, today);
  if (period != Period::Month) return begin + std::chrono::days(period == Period::Day ? 1 : 7);
  // Adding a month is only sure to give a valid date because `begin` is the first of a month; from
  // the 31st it could name a day that doesn't exist. December leads to January of the next year.
  return Day(std::chrono::year_month_day(begin) + std::chrono::months(1));
}

// State of a player, not of a single hero. Missions and achievements share both containers, so
// their ids must differ between the two tables. Resets erase only the ids of missions, and
// achievements stay.
struct Missions {
  static constexpr std::string_view savedAs = "missions";
  void Layout(StateCodec& io) { io(counts, rewarded, day, toldLevel); }

  std::map<std::int32_t, int> counts; // progress of missions and achievements, by id
  // rows that have been paid; for missions, only until their period ends
  std::set<std::int32_t> rewarded;
  Day day{}; // when the missions were last reset
  // highest hero level in the list that was last sent; FollowCalendar sends a new list when it
  // differs
  int toldLevel = 0;
};

// Returns when the mission is reset, in seconds since 1970.
std::uint64_t ResetOf(const WorldService& world, const TableDataQuestPeriod& mission) {
  // The time left is measured in the world's own calendar and then added to the server's clock, so
  // the local date itself needs no conversion.
  const auto left = DateTime(EndOf(PeriodOf(mission), world.Today())) - world.Now();
  return SecondsSince1970(ServerTime() + left);
}

// Rows about levels have no counter: their progress is the highest level of the player's heroes.
// For other rows, a missing counter is created with 0, which is why `missions` can't be const.
std::uint32_t CountOf(const Player& player, Missions& missions, const QuestMission& row) {
  const bool isLevel = QuestTitleType{row.questType} == QuestTitleType::LEVELUP;
  return static_cast<std::uint32_t>(isLevel ? HighestLevel(player) : missions.counts[row.questID]);
}

// An activeday of 7 means every day. Otherwise it is a weekday from 0 for Sunday to 6 for
// Saturday.
bool IsListed(const TableDataQuestPeriod& row, Day today) {
  return row.activeday == 7 || std::cmp_equal(row.activeday, std::chrono::weekday(today).c_encoding());
}

// Returns the tab whose missions must all have been rewarded for this row's reward. Returns 0 if the row is a
// mission, or the reward for all tabs of advertisements.
int TabOfWhole(const TableDataQuestPeriod& row) {
  using enum QUEST_COMPLETE;
  const QUEST_COMPLETE type{row.periodType};
  // The rewards for tabs of advertisements are numbered 4 above their tab, the others 3 above it.
  // ALLQUEST_COMPLETE is excluded, because it stands for several tabs.
  if (type >= ADREPEAT_COMPLETE && type < ALLQUEST_COMPLETE) return row.periodType - 4;
  return type >= DAILY_COMPLETE && type <= MONTHLY_COMPLETE ? row.periodType - 3 : 0;
}

// Returns true if the mission's reward may be claimed. For the reward of a whole tab, all missions of the tab
// must have been rewarded in this period.
bool IsDone(const Player& player, Missions& missions, const TableDataQuestPeriod& row) {
  using enum QUEST_COMPLETE;
  const QUEST_COMPLETE type{row.periodType};
  const int tab = TabOfWhole(row);
  if (tab == 0 && type != ALLQUEST_COMPLETE) {
    // Uses the day of the last reset instead of today. While BeginAnew pays for a past day, this
    // still is that day, so its missions count as listed.
    return IsListed(row, missions.day) &&
           std::cmp_greater_equal(CountOf(player, missions, row), row.count_condition);
  }
  const auto belongs = [&](const TableDataQuestPeriod& member) {
    // The reward for all tabs of advertisements depends on the rewards of those single tabs, not
    // on their missions.
    if (type == ALLQUEST_COMPLETE)
      return member.periodType >= static_cast<int>(ADREPEAT_COMPLETE) && member.periodType < row.periodType;
    // Missions of other weekdays are left out, or they would block the tab's reward.
    return member.periodType == tab && IsListed(member, missions.day);
  };
  return std::ranges::all_of(missionTable->GetDatas(), [&](const auto* member) {
    return !belongs(*member) || missions.rewarded.contains(member->questID);
  });
}

// Posts the mission's rewards. Returns false if it isn't done or was rewarded before.
bool PayMission(WorldService& world, Player& player, const QuestMission& row, bool isDone) {
  constexpr std::uint8_t ofAchievement = 4;
  // The order matters: the row is only marked as rewarded if it is done. The insertion fails if
  // the id is there already, which prevents a second payment.
  if (!isDone || !player.Of<Missions>().rewarded.insert(row.questID).second) return false;
  const auto* mission = dynamic_cast<const TableDataQuestPeriod*>(&row);
  // The reason is 1 for a daily, 2 for a weekly and 3 for a monthly mission, and 4 for an
  // achievement. The type of the row decides, since both kinds come here as QuestMission.
  const std::uint8_t reason =
      mission ? static_cast<std::uint8_t>(1 + static_cast<int>(PeriodOf(*mission))) : ofAchievement;
  // The mail contains the achievement's name.
  const std::string message = mission ? "" : std::to_string(row.questID);
  for (const QuestReward& reward : row.Rewards())
    PostParcels(world, player, {{reason, ItemAmount(reward.id, std::uint64_t(reward.count)), message}});
  return true;
}

// Resets the missions whose day, week or month is over, and mails the rewards that the player hasn't claimed.
// Mails no rewards of advertisement missions, because the player may have a pass that fulfils them all.
void BeginAnew(WorldService& world, Player& player) {
  Missions& missions = player.Of<Missions>();
  const Day today = world.Today();
  if (missions.day == today) return;
  std::vector<const TableDataQuestPeriod*> over;
  for (const auto* row : missionTable->GetDatas()) {
    // Compares the beginnings of the periods, so a player who was away for long is handled the
    // same way. From Wednesday the 30th to Thursday the 1st, daily and monthly missions are over,
    // but weekly ones aren't, as both days belong to the same week.
    if (BeginOf(PeriodOf(*row), missions.day) != BeginOf(PeriodOf(*row), today)) over.push_back(row);
  }
  // Missions come before the reward for their whole tab, which needs them to have been rewarded.
  std::ranges::stable_sort(over, {}, &TableDataQuestPeriod::periodType);
  for (const auto* row : over) {
    // Players without a client get no mail here, but their missions are reset all the same.
    if (player.hasClient && !IsOfAds(QUEST_TAB{row->periodType}))
      PayMission(world, player, *row, IsDone(player, missions, *row));
  }
  // Needs a loop of its own after all payments: the reward for a tab looks up its missions in
  // `rewarded`, and would fail if they had been erased already.
  for (const auto* row : over) {
    missions.counts.erase(row->questID);
    missions.rewarded.erase(row->questID);
  }
  // Must come after the payments, because IsDone reads the old day.
  missions.day = today;
  missions.toldLevel = 0; // makes the server send the new list
}

void SendMissions(WorldService& world, WorldClient& client) {
  BeginAnew(world, *client.player);
  Missions& missions = client.player->Of<Missions>();
  // Together with the day set by BeginAnew, this keeps FollowCalendar quiet until something
  // changes again.
  missions.toldLevel = HighestLevel(*client.player);
  Receive_DailyQuest_Info list(SM_DAILY_QUEST_INFO);
  // The list has all rows, also the rewards for whole tabs and missions of other weekdays.
  for (const auto* row : missionTable->GetDatas()) {
    const auto id = static_cast<std::uint32_t>(row->questID);
    list.lst_info.push_back({id, CountOf(*client.player, missions, *row), ResetOf(world, *row)});
    if (missions.rewarded.contains(row->questID)) list.lst_doneinfo.push_back({id, ResetOf(world, *row)});
  }
  world.Send(client, list);
}

void SendAchievements(WorldService& world, WorldClient& client) {
  Missions& missions = client.player->Of<Missions>();
  Receive_Achievement_Info achievements(SM_ACHIEVEMENT_INFO);
  for (const auto* row : achievementTable->GetDatas()) {
    const auto id = static_cast<std::uint32_t>(row->questID);
    achievements.lst_info.push_back({id, CountOf(*client.player, missions, *row)});
    if (missions.rewarded.contains(row->questID)) achievements.lst_doneInfo.push_back({id});
  }
  world.Send(client, achievements);
}

// Turns a function that only sends something into a handler for a request whose content doesn't
// matter.
template <auto tell, class Request>
void Answer(WorldService& world, WorldClient& client, const Request&) {
  tell(world, client);
}

void SendAllMissions(WorldService& world, WorldClient& client) {
  SendMissions(world, client);
  SendAchievements(world, client);
}

void FollowCalendar(WorldService& world, WorldClient& client, double) {
  if (!client.place) return;
  const Missions& missions = client.player->Of<Missions>();
  // The level is compared because missions about levels have no counter that could report a
  // change.
  if (missions.day != world.Today() || missions.toldLevel != HighestLevel(*client.player))
    SendAllMissions(world, client);
}

// Completes the advertisement missions while the hero has the pass.
void CompleteAds(WorldService& world, WorldClient& client, double) {
  constexpr std::uint16_t adPass = 517;
  if (!client.place || !HasBuff(client.player->Leader(), adPass)) return;
  // Comes before the counters are filled, or the reset on a new day would erase them again.
  BeginAnew(world, *client.player);
  Missions& missions = client.player->Of<Missions>();
  bool isNew = false;
  for (const auto* row : missionTable->GetDatas()) {
    if (!IsOfAds(QUEST_TAB{row->periodType})) continue;
    int& count = missions.counts[row->questID];
    // Only a counter that was below its goal makes the list go out. Otherwise each update would
    // send it while the pass lasts.
    isNew |= count < row->count_condition;
    count = std::max(count, row->count_condition);
  }
  if (isNew) SendMissions(world, client);
}

// Returns the missions' number for that kind of deed, or 0 if no mission is about it.
int MissionTypeOf(QuestTitleType deed) {
  using enum QuestTitleType;
  // CountTowardsMissions compares the result with questType. LEVELUP gives 0, too, because CountOf
  // reads the level directly.
  switch (deed) {
    case BATTLE:
      return 1;
    case SINGLE_DUNGEON_COMBAT:
      return 5;
    case SINGLE_DUNGEON_MEMORY:
      return 6;
    case SINGLE_DUNGEON_WEEK:
      return 7;
    case SINGLE_DUNGEON_ENDLESS:
      return 8;
    default:
      return 0;
  }
}

// Adds to all rows that ask for the deed, and sends the client only those. `Change` is the message
// and `Row` the table's row, so that missions and achievements can share this.
template <class Change, class Row>
void Count(WorldService& world, Player& player, WorldMap_SM_Protocol id, const std::vector<const Row*>& rows,
           const auto& asksFor, int times) {
  Missions& missions = player.Of<Missions>();
  Change change(id);
  for (const Row* row : rows) {
    if (!asksFor(*row) || row->count_condition == 0) continue;
    // Progress isn't capped at the goal, and is kept even if no client can be told.
    missions.counts[row->questID] += times;
    change.lst_info.emplace_back().ID = static_cast<std::uint32_t>(row->questID);
    change.lst_info.back().value = CountOf(player, missions, *row);
  }
  WorldClient* client = change.lst_info.empty() ? nullptr : world.ClientOf(player);
  if (client && client->IsPlaying()) world.Send(*client, change);
}

bool RewardMission(WorldService& world, WorldClient& client, const TableDataQuestPeriod* row) {
  return row &&
         PayMission(world, *client.player, *row, IsDone(*client.player, client.player->Of<Missions>(), *row));
}

// Rewards an achievement. In a chain, each one needs the one before it to have been rewarded.
bool RewardAchievement(WorldService& world, WorldClient& client, const TableDataQuestAchieve* row) {
  Missions& missions = client.player->Of<Missions>();
  // A preQuest of 0 marks the beginning of a chain. A null row, from an unknown id, ends the check
  // first.
  return row && (row->preQuest == 0 || missions.rewarded.contains(row->preQuest)) &&
         PayMission(world, *client.player, *row,
                    std::cmp_greater_equal(CountOf(*client.player, missions, *row), row->count_condition));
}

void ClaimMission(WorldService& world, WorldClient& client, const Request_DailyQuest_Complete& request) {
  const auto* row = missionTable->GetData(static_cast<std::int32_t>(request.m_nAchievementID));
  if (!RewardMission(world, client, row)) return world.Refuse(client, request, Refusal::NoRewardDue);
  Receive_DailyQuest_Complete answer(SM_DAILY_QUEST_REWARD);
  answer.questID = request.m_nAchievementID;
  world.Send(client, answer);
}

// Rewards all missions of a tab that are done, and then the whole tab if none is left.
void ClaimMissions(WorldService& world, WorldClient& client,
                   const Request_Daily_Quest_All_Complete& request) {
  Receive_Daily_Quest_All_Complete answer(SM_DAILY_QUEST_ALL_COMPLETE);
  const auto claim = [&](const auto& belongs) {
    for (const auto* row : missionTable->GetDatas()) {
      if (belongs(*row) && RewardMission(world, client, row))
        answer.listDailyQuest.push_back(static_cast<std::uint32_t>(row->questID));
    }
  };
  // The missions go first, because the second pass pays for the tab only if they are in
  // `rewarded`.
  claim([&](const TableDataQuestPeriod& row) { return row.periodType == request.m_nDailyQuestType; });
  claim([&](const TableDataQuestPeriod& row) { return TabOfWhole(row) == request.m_nDailyQuestType; });
  if (answer.listDailyQuest.empty()) return world.Refuse(client, request, Refusal::NoRewardDue);
  world.Send(client, answer);
}

void ClaimAchievement(WorldService& world, WorldClient& client, const Request_Achievement_Complete& request) {
  const auto* row = achievementTable->GetData(static_cast<std::int32_t>(request.m_nAchievementID));
  if (!RewardAchievement(world, client, row)) return world.Refuse(client, request, Refusal::NoRewardDue);
  Receive_Achievement_Complete answer(SM_ACHIEVEMENT_REWARD);
  answer.m_nAchievementID = request.m_nAchievementID;
  world.Send(client, answer);
}

// Rewards all achievements that are done, also several of a chain.
void ClaimAchievements(WorldService& world, WorldClient& client,
                       const Request_Achievement_All_Complete& request) {
  Receive_Achievement_All_Complete answer(SM_ACHIEVEMENT_ALL_COMPLETE);
  std::size_t before = 0;
  // If the table lists a chain of three in reverse, the first pass pays the first achievement, the
  // second pass the next, and the third pass the last. A fourth one adds nothing and ends the
  // loop. It always ends, since PayMission pays each row only once.
  do { // again, because a later row may come before another one in its chain
    before = answer.listAchievement.size();
    for (const auto* row : achievementTable->GetDatas()) {
      if (RewardAchievement(world, client, row))
        answer.listAchievement.push_back(static_cast<std::uint32_t>(row->questID));
    }
  } while (answer.listAchievement.size() > before);
  if (answer.listAchievement.empty()) return world.Refuse(client, request, Refusal::NoRewardDue);
  world.Send(client, answer);
}

// Completes all missions.
void FinishMissions(WorldService& world, WorldClient& client) {
  Missions& missions = client.player->Of<Missions>();
  for (const auto* row : missionTable->GetDatas()) {
    // The rewards aren't paid here. Forgetting the earlier ones lets the player claim them again.
    missions.counts[row->questID] = row->count_condition;
    missions.rewarded.erase(row->questID);
  }
  SendAllMissions(world, client);
}

void CountTowardsMissions(WorldService& world, Player& player, QuestTitleType kind, std::int32_t target,
                          int times) {
  const int type = MissionTypeOf(kind);
  if (type == 0) return;
  BeginAnew(world, player); // in single play, FollowCalendar doesn't run
  const auto asksFor = [&](const QuestMission& row) {
    // An exception_condition of 0 accepts any target; otherwise it must be the deed's target, such
    // as the species of a monster.
    return row.questType == type && (row.exception_condition == 0 || row.exception_condition == target);
  };
  const auto isOwnMission = [&](const TableDataQuestPeriod& row) {
    // Deeds don't count for missions of advertisements; CountAd and CompleteAds raise those.
    return !IsOfAds(QUEST_TAB{row.periodType}) && asksFor(row);
  };
  Count<Receive_DailyQuest_Change>(world, player, SM_DAILY_QUEST_CHANGE, missionTable->GetDatas(),
                                   isOwnMission, times);
  Count<Receive_Achievement_Change>(world, player, SM_ACHIEVEMENT_CHANGE, achievementTable->GetDatas(),
                                    asksFor, times);
}

void CountHunt(WorldService& world, WorldClient& client) {
  constexpr std::int32_t slime = 20010001;
  // Takes the same way as real deeds, as if 100 slimes had been hunted at once.
  CountTowardsMissions(world, *client.player, QuestTitleType::BATTLE, slime, 100);
}

// Count in quests.cpp also calls the listeners for shared deeds, so kills by other members of the
// party count for missions, too.
const DeedListener deedsForMissions(CountTowardsMissions);
const WorldFeature missions([](WorldService& world) {
  world.On(CM_DAILY_QUEST_INFO, Answer<SendMissions, Request_DailyQuest_Info>);
  world.On(CM_ACHIEVEMENT_INFO, Answer<SendAchievements, Request_Achievement_Info>);
  world.On(CM_DAILY_QUEST_REWARD, ClaimMission);
  world.On(CM_DAILY_QUEST_ALL_COMPLETE, ClaimMissions);
  world.On(CM_ACHIEVEMENT_REWARD, ClaimAchievement);
  world.On(CM_ACHIEVEMENT_ALL_COMPLETE, ClaimAchievements);
  world.OnEntry(SendAllMissions);
  world.OnUpdate(FollowCalendar);
  world.OnUpdate(CompleteAds);
});
const DebugCommand finishedMissions("missions-done", FinishMissions);
const DebugCommand hunted("slimes-hunted", CountHunt);

} // namespace

// Finds the row by its id alone. If no row matches, nothing is counted or sent.
void CountAd(WorldService& world, Player& player, std::int32_t mission) {
  Count<Receive_DailyQuest_Change>(
      world, player, SM_DAILY_QUEST_CHANGE, missionTable->GetDatas(),
      [mission](const TableDataQuestPeriod& row) { return row.questID == mission; }, 1);
}

} // namespace practice
