// The event board. It has one event of each kind, and all of them are running.
#include "practice/world/events/events.h"

#include <set>

#include "engine/base/date.h"
#include "practice/names.h"
#include "practice/player/tables.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quests.h"
#include "protocol/account/account.h"
#include "protocol/content/event_kinds.h"
#include "protocol/content/events.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using enum eEventBoardType;

namespace {

// Tells each player about the events of a season, counts progress towards their goals and mails
// the rewards. On entry, and again when the date changes, SendEvents brings the player's saved
// Progress up to date, pays and sends attendance, then sends the event tables and the progress.
// Kills, purchases and spending reach CountGoals, which raises counters in Progress and notifies
// the client. A claim goes through RewardEvent to TakeRewards, which marks the reward as paid
// before it is mailed. ServerHunt adds up the kills of all players, and BeginOfSeason clears it
// for a new season.
constexpr std::uint8_t ofToday = 23, ofDaysInRow = 24, ofFirstWeek = 25; // rows of the mail table Mail_Path
const Table<TableDataAttendNormal> calendar("Kestrix/Attend_Normal");
const Table<TableDataAttendContinue> rowOfDays("Kestrix/Attend_continue");
constexpr std::uint32_t gold = 50000001, crystals = 50000002, potions = 54001001;

// The ids run on from 90001 for week to 90014 for adMissions. A name inserted among them would
// shift the later ids, and Progress saves its missions under these numbers.
enum EventId : std::uint32_t {
  week = 90001,
  dayMissions,
  logins,
  payments,
  guildHunt,
  ownHunt,
  serverHunt,
  firstPurchase,
  picture,
  shopPicture,
  powerPicture,
  invitation,
  page,
  adMissions,
  wheel = 90020,
  wheelWithFreePlays,
  wheelForTickets,
  wheelOfSteps,
  earners = 90030,
  spending = 111192
};

// Returns the row of Mail_Path for rewards of the event.
std::uint8_t MailOf(std::uint32_t event) {
  constexpr std::uint8_t anyEvent = 9, firstRow = 40;
  // The position in this list picks the row, so the order must match rows 40 to 48 of the mail
  // table. `payments` has index 4 and gets row 44; an event that isn't listed, such as wheel, gets
  // row 9.
  constexpr std::array events{week,     dayMissions, logins,     firstPurchase, payments,
                              spending, ownHunt,     serverHunt, guildHunt};
  const auto found = std::ranges::find(events, event);
  return found == events.end() ? anyEvent : static_cast<std::uint8_t>(firstRow + (found - events.begin()));
}

// Each goal has a counter of its own, and one kill raises the counters of all goals of its event.
// So `count` is a total, not the distance from the goal before: 100 kills fulfil both ownHunt 1
// (5) and ownHunt 2 (100).
struct Goal {
  std::uint32_t event, mission, count;
  std::string_view text; // key of the text
  std::vector<CSPACKET_EVENT_COMMON_REWARD> rewards;
};

// AddGoals shows these rewards and TakeGoal pays them, so both stay in step. Each event used here
// must also be listed in AddEvents, because AddGoals takes the title from that row.
const std::vector<Goal>& Goals() {
  static const std::vector<Goal> goals = {
      {logins, 1, 1, "IDS_Event_Goal_Login", {{0, gold, 5000}}},
      {logins, 2, 3, "IDS_Event_Goal_Login", {{0, crystals, 30}}},
      {logins, 3, 5, "IDS_Event_Goal_Login", {{2, potions, 20}}},
      {payments, 1, 100, "IDS_Event_Goal_Payment", {{0, crystals, 50}, {2, potions, 10}}},
      {payments, 2, 500, "IDS_Event_Goal_Payment", {{0, crystals, 300}, {0, gold, 50000}, {2, potions, 50}}},
      {guildHunt, 1, 100, "IDS_Event_Goal_Hunt", {{0, gold, 10000}}},
      {guildHunt, 2, 1000, "IDS_Event_Goal_Hunt", {{0, crystals, 100}}},
      {ownHunt, 1, 5, "IDS_Event_Goal_Hunt", {{0, gold, 3000}}},
      {ownHunt, 2, 100, "IDS_Event_Goal_Hunt", {{0, gold, 10000}, {2, potions, 10}}},
      {ownHunt, 3, 500, "IDS_Event_Goal_Hunt", {{0, crystals, 100}, {0, gold, 50000}, {2, potions, 50}}},
      {serverHunt, 1, 1000, "IDS_Event_Goal_HuntOfAll", {{0, crystals, 500}}},
      {serverHunt, 2, 100000, "IDS_Event_Goal_HuntOfAll", {{0, crystals, 1000}}},
      {firstPurchase, 1, 1, "IDS_Event_Goal_Purchase", {{0, crystals, 100}}},
      {spending, 1, 100, "IDS_Event_Goal_Spend", {{0, gold, 10000}}},
      {spending, 2, 1000, "IDS_Event_Goal_Spend", {{0, gold, 100000}, {2, potions, 100}}},
  };
  return goals;
}

// Three goals for each day of the event `dayMissions`.
struct DayGoal {
  std::uint32_t count, reward;
};
// Missions are numbered through all seven days, three to a day: day 2 has missions 4, 5 and 6, for
// 5, 20 and 50 kills. Another number of goals would renumber the missions that saved progress
// refers to.
constexpr DayGoal dayGoals[] = {{5, 1000}, {20, 3000}, {50, 10000}};
constexpr std::uint32_t goalsOfDay = std::size(dayGoals), daysOfEvent = 7, goldOfDay = 1000;

// One player's saved state. A new season clears the missions and the marks of paid rewards, while
// lastDay, days and daysInRow carry over, because the attendance calendars run on across seasons.
struct Progress {
  static constexpr std::string_view savedAs = "events";
  void Layout(StateCodec& io) {
    io(missions, rewardedDays, hasFinal, hasWeek, firstDay, lastDay, days, daysInRow, isGreeted, season,
       daysOfSeason);
  }

  // Progress of each mission, by event and mission.
  std::map<std::pair<std::uint32_t, std::uint32_t>, CSPACKET_EVENT_MISSION> missions{};
  std::set<int> rewardedDays{};
  bool hasFinal = false, hasWeek = false;
  std::chrono::local_days firstDay{}; // the season's first day; the fields above also belong to the season
  std::chrono::local_days lastDay{};
  std::uint32_t days = 0, daysInRow = 0; // on which the player has signed in
  bool isGreeted = false; // true if today's window was opened
  DateTime season{}; // begin of the season
  std::uint32_t daysOfSeason = 0; // on which the player has signed in
};

// Gives 1 on the player's first day of the season, even if the season is older, and 3 two days
// later. It stops at 7, so callers can use it as the number of days whose missions are open.
int DayOf(const WorldService& world, const Progress& progress) {
  const auto days = (world.Today() - progress.firstDay).count() + 1;
  return static_cast<int>(std::min<std::int64_t>(days, daysOfEvent));
}

// Creates a missing entry, so even reading a mission adds it to the map. CountGoals relies on
// this, as it walks only the entries that exist. A new entry doesn't know its ids, which is why
// they are set here.
CSPACKET_EVENT_MISSION& MissionOf(Progress& progress, std::uint32_t event, std::uint32_t mission) {
  CSPACKET_EVENT_MISSION& state = progress.missions[{event, mission}];
  state.event_ID = event;
  state.mission_ID = mission;
  return state;
}

// Monsters that all players together have killed.
struct ServerHunt {
  static constexpr std::string_view savedAs = "server hunt";
  // Serves both loading and saving. A loaded file that names only `first` gets that player entered
  // as winner of mission 1, or CountServerHunt would give the goal's reward a second time.
  void Layout(StateCodec& io) {
    io(kills, first, winners, keys);
    if (io.Reads() && winners.empty() && !first.empty()) winners[1] = first;
  }

  std::uint32_t kills = 700; // the first goal, 1000, is within reach of a single player
  std::string first; // winner of the first goal in files of older builds
  std::map<std::uint32_t, std::string> winners{}; // by mission: the player who reached the goal for all
  std::map<std::uint32_t, std::uint64_t> keys{}; // winner's key by mission; older files have none
};

// All events run for thirty days. The first season began two days before the first player asks, and the next
// ones begin with a new day.
constexpr std::chrono::days seasonLength(30), headStart(2);
struct EventSeason {
  static constexpr std::string_view savedAs = "event season";
  void Layout(StateCodec& io) { io(begin); }

  std::optional<DateTime> begin;
};

void AddEvents(Receive_Event_TableInfo& table, WorldService& world) {
  struct Listed {
    EventId id;
    eEventBoardType kind;
    std::uint32_t order;
    // `url` goes to the client as str_url, and what it holds depends on the kind: a picture's path
    // for IMAGEONLY, the key of a text for REFERRAL_GUIDE, a web page for URL_EXTERNAL_1.
    std::string_view title, url{};
  };
  constexpr Listed events[] = {
      {week, DAY_7, 10, "IDS_Event_Week"},
      {dayMissions, DAY_MISSION, 20, "IDS_Event_DayMissions"},
      {logins, LOGIN_MISSION, 30, "IDS_Event_Logins"},
      {firstPurchase, ACCUMULATE_CHARGE, 40, "IDS_Event_FirstPurchase"},
      {payments, PAYBACK_MISSION, 50, "IDS_Event_Payments"},
      {spending, ACCUMULATE_SPEND, 60, "IDS_Event_Spending"},
      {ownHunt, MONSTERKILL_PRIVATE, 1010, "IDS_Event_OwnHunt"},
      {serverHunt, MONSTERKILL_SERVER, 1020, "IDS_Event_ServerHunt"},
      {guildHunt, GUILD_MISSION, 1030, "IDS_Event_GuildHunt"},
      {wheel, ROULETTE, 1031, "IDS_Event_Wheel"},
      {wheelWithFreePlays, ROULETTE, 1032, "IDS_Event_Wheel6"},
      {wheelForTickets, ROULETTE, 1033, "IDS_Event_WheelTickets"},
      {wheelOfSteps, SPECIAL_ROULETTE, 1034, "IDS_Event_WheelSteps"},
      {earners, RANK_EVENT_GREENRUBBY_ACCUMULATE, 1035, "IDS_RankBoard_1", ";5016"},
      {picture, IMAGEONLY, 1040, "IDS_Event_Picture", "event/festival"},
      {shopPicture, IMAGESTOREBUTTON, 1050, "IDS_Event_ShopPicture", "event/sale"},
      {powerPicture, IMAGERANKBUTTON_TOTALPOWER, 1060, "IDS_Event_PowerPicture", "event/power;5015"},
      {invitation, REFERRAL_GUIDE, 1070, "IDS_Event_Invitation", "IDS_Event_Invitation_Text"},
      {page, URL_EXTERNAL_1, 1080, "IDS_Event_Page", "https://example.com/events"},
      {adMissions, AD_MISSIONGUIDE, 1090, "IDS_Event_AdMissions", "IDS_Event_AdMissions_Text"},
  };
  const DateTime begin = BeginOfSeason(world);
  for (const Listed& event : events) {
    CSPACKET_TABLE_EVENT_LIST& row = table.lst_event.emplace_back();
    row.eventID = row.event_subID = event.id;
    row.order = event.order;
    row.eventType = static_cast<std::uint32_t>(event.kind);
    row.date_start = SecondsSince1970(begin);
    // The last second of the last day, because clients show this date as the event's last day.
    row.date_end = SecondsSince1970(begin + seasonLength) - 1;
    row.showDays.fill(1);
    row.isActive = 1;
    row.str_title = event.title;
    row.str_url = event.url;
  }
}

// Needs a table that AddEvents has already filled, because each goal's window takes its title from
// the event's row in lst_event.
void AddGoals(Receive_Event_TableInfo& table) {
  for (const Goal& goal : Goals()) {
    CSPACKET_TABLE_EVENT_COMMON_INFO& row = table.lst_eventCommon.emplace_back();
    row.eventID = goal.event;
    row.subGroupID = goal.mission;
    row.condition_count = goal.count;
    row.str_condition = goal.text;
    row.str_result = goal.text; // clients also show this text as the name of a guild's goal
    row.list_rewardInfo = goal.rewards;
    row.str_popup_title =
        std::ranges::find(table.lst_event, goal.event, &CSPACKET_TABLE_EVENT_LIST::eventID)->str_title;
    row.str_popup_desc = "IDS_Event_Time";
    // The prefix also matches IDS_Event_Goal_HuntOfAll, so the goals of serverHunt get this
    // background too.
    if (goal.text.starts_with("IDS_Event_Goal_Hunt")) row.str_Popup_Desc_BG = "event/hunt";
    if (goal.event == serverHunt) row.str_event_title = "IDS_Event_AllTogether";
    if (goal.event == guildHunt) row.str_event_title = "IDS_Event_ForGuild";
  }
}

void AddDays(Receive_Event_TableInfo& table) {
  CSPACKET_TABLE_EVENT_ATTEND_7DAY& attendance = table.lst_attend.emplace_back();
  attendance.eventID = week;
  attendance.str_Popup_TitleID = "IDS_Event_Week";
  attendance.str_Event_Time = "IDS_Event_Time";
  attendance.str_Popup_Desc_BG = "event/week";
  attendance.str_Addition_TextID = "IDS_Event_Week_Text";
  // The amounts in lst_attend and lst_attendMission are for display. TakeDays has its own numbers
  // for the 500 and 1000 crystals and for the 10 per day, so a change must be made in both places.
  attendance.allclear_rewardInfo = {0, crystals, 500};
  CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY& missions = table.lst_attendMission.emplace_back();
  missions.eventID = dayMissions;
  missions.str_Popup_TitleID = "IDS_Event_DayMissions";
  missions.str_Event_Time = "IDS_Event_Time";
  missions.allclear_rewardInfo = {0, crystals, 1000};
  for (std::uint32_t day = 0; day < daysOfEvent; ++day) {
    attendance.day_rewardInfo[day] = {0, gold, goldOfDay * (day + 1)};
    // `day` starts from 0 here, but the client and TakeDays count from 1. For the third day, `day`
    // is 2: missions 7 to 9, and 30 crystals for completing them all.
    const std::uint32_t first = day * goalsOfDay + 1;
    missions.day_missionInfo[day] = {goalsOfDay, first, first + goalsOfDay - 1, 0, crystals, 10 * (day + 1)};
    for (std::uint32_t i = 0; i < goalsOfDay; ++i) {
      CSPACKET_TABLE_EVENT_MISSION_LIST& row = table.lst_eventMission.emplace_back();
      row.mission_ID = first + i;
      row.mission_tablecount = dayGoals[i].count;
      row.str_mission_Title = "IDS_Event_Goal_Hunt";
      row.reward_item_1 = gold;
      row.reward_count_1 = dayGoals[i].reward;
    }
  }
}

// Besides informing the client, the calls of MissionOf create entries for the 21 day missions and
// all goals. After ComeToday has cleared the map for a new season, kills and purchases count only
// once these entries exist.
void SendProgress(WorldService& world, WorldClient& client) {
  Progress& progress = client.player->Of<Progress>();
  Receive_Event_Info info(SM_EVENT_INFO);
  // daysOfSeason goes on rising after the first week, so the number shown stops at 7.
  info.lst_eventAttend = {{week, week,
                           static_cast<std::uint8_t>(std::min(progress.daysOfSeason, daysOfEvent)),
                           SecondsSince1970(), progress.hasWeek}};
  CSPACKET_EVENT_ATTEND_MISSION& days = info.lst_eventMission.emplace_back();
  days.eventID = days.event_mission_ID = dayMissions;
  days.dayNow = static_cast<std::uint8_t>(DayOf(world, progress));
  days.rewardFinal = progress.hasFinal;
  for (std::uint32_t day = 0; day < daysOfEvent; ++day) {
    auto& listed = days.attend_dayInfo[day];
    listed.day = static_cast<std::uint8_t>(day + 1);
    listed.isReward = progress.rewardedDays.contains(listed.day);
    for (std::uint32_t i = 1; i <= goalsOfDay; ++i)
      listed.listMission.push_back(MissionOf(progress, dayMissions, day * goalsOfDay + i));
  }
  for (const Goal& goal : Goals())
    info.lst_eventCommon.push_back(MissionOf(progress, goal.event, goal.mission));
  world.Send(client, info);
}

std::vector<ItemAmount> RewardsOf(const Goal& goal) {
  std::vector<ItemAmount> rewards;
  for (const auto& reward : goal.rewards) rewards.emplace_back(reward.item_id, reward.item_value);
  return rewards;
}

// Returns true if the player has reached the count and wasn't rewarded before.
bool TakeReward(Progress& progress, const Request_Event_Complete& request, std::uint32_t count) {
  CSPACKET_EVENT_MISSION& state = MissionOf(progress, request.eventID, request.missionID);
  // The count is tested first, so a claim made too early leaves the mark unset. `exchange` returns
  // the old mark, so a second claim gives false.
  return state.value >= count && !std::exchange(state.isReward, 1);
}

std::vector<ItemAmount> TakeGoal(const WorldService& world, Progress& progress,
                                 const Request_Event_Complete& request) {
  if (request.eventID == dayMissions) {
    // missionID is at least 1 here, because TakeRewards sends 0 to TakeDays. Mission 5 gives place
    // 4: 4 % 3 = 1 picks the goal of 20 kills, and 4 / 3 = 1 means that it opens on day 2. As
    // DayOf is at most 7, the same test turns away missions above 21.
    const std::uint32_t place = request.missionID - 1;
    const DayGoal& goal = dayGoals[place % goalsOfDay];
    const bool isOpen = std::cmp_less(place / goalsOfDay, DayOf(world, progress));
    if (!isOpen || !TakeReward(progress, request, goal.count)) return {};
    return {ItemAmount(gold, goal.reward)};
  }
  // The goals of serverHunt are found here too, but kills don't raise the player's own counters
  // for them. CountServerHunt mails those rewards itself.
  const auto goal = std::ranges::find_if(Goals(), [&](const Goal& row) {
    return row.event == request.eventID && row.mission == request.missionID;
  });
  if (goal == Goals().end() || !TakeReward(progress, request, goal->count)) return {};
  return RewardsOf(*goal);
}

// Looks at the marks, not the counters: a day is done when the rewards of its three goals have
// been taken. `day` starts from 1, so day 2 checks missions 4 to 6.
bool IsDayDone(Progress& progress, std::uint32_t day) {
  for (std::uint32_t i = 1; i <= goalsOfDay; ++i) {
    if (!MissionOf(progress, dayMissions, (day - 1) * goalsOfDay + i).isReward) return false;
  }
  return true;
}

// Handles requests without a mission. For `week`, only day 7 can be claimed, since PayAttendance
// mails the daily gold unasked. For dayMissions, day 0 means the final reward and 1 to 7 mean the
// reward of that day.
std::vector<ItemAmount> TakeDays(const WorldService& world, Progress& progress,
                                 const Request_Event_Complete& request) {
  const std::uint32_t day = request.dayConstant;
  if (request.eventID == week) {
    const bool isDue = day == daysOfEvent && progress.daysOfSeason >= daysOfEvent;
    if (!isDue || std::exchange(progress.hasWeek, true)) return {};
    return {ItemAmount(crystals, 500)};
  }
  if (request.eventID != dayMissions) return {};
  if (day == 0) {
    if (progress.rewardedDays.size() < daysOfEvent || std::exchange(progress.hasFinal, true)) return {};
    return {ItemAmount(crystals, 1000)};
  }
  const bool isOpen = std::cmp_less_equal(day, DayOf(world, progress));
  // The insertion comes last, so a day is recorded only if it is open and done, and a day recorded
  // earlier pays nothing. Day 0 was handled above and DayOf allows at most 7, so the set can reach
  // size 7 only with all days claimed.
  if (!isOpen || !IsDayDone(progress, day) || !progress.rewardedDays.insert(static_cast<int>(day)).second)
    return {};
  return {ItemAmount(crystals, 10 * day)};
}

// Marks the rewards as paid, and returns them. Returns nothing if the player hasn't earned them or has them
// already.
std::vector<ItemAmount> TakeRewards(const WorldService& world, Progress& progress,
                                    const Request_Event_Complete& request) {
  return request.missionID == 0 ? TakeDays(world, progress, request) : TakeGoal(world, progress, request);
}

// Mails the rewards that the player has earned in the last season and hasn't claimed. Goods of the same kind
// share a mail, or a player who never claims anything would get some forty.
void PostUnclaimed(WorldService& world, Player& player) {
  constexpr std::uint8_t ofPastEvents = 36; // row of the mail table Mail_Path
  std::vector<ItemAmount> goods;
  // Builds the request that a client would send, so leftovers pass the same tests and set the same
  // marks as claims through RewardEvent.
  const auto take = [&](std::uint32_t event, std::uint32_t mission, std::uint32_t day) {
    Request_Event_Complete request(CM_EVENT_COMPLETE);
    request.eventID = event;
    request.missionID = mission;
    request.dayConstant = day;
    for (const ItemAmount& reward : TakeRewards(world, player.Of<Progress>(), request))
      goods.push_back(reward);
  };
  // The order matters: a day needs the marks of its goals, and the final reward needs all seven
  // days. A player who fulfilled all 21 day missions and claimed none gets 98000 gold for them,
  // 280 crystals for the days and 1000 for the whole.
  for (const Goal& goal : Goals()) take(goal.event, goal.mission, 0);
  for (std::uint32_t mission = 1; mission <= daysOfEvent * goalsOfDay; ++mission)
    take(dayMissions, mission, 0);
  for (std::uint32_t day = 1; day <= daysOfEvent; ++day) take(dayMissions, 0, day);
  take(dayMissions, 0, 0); // 0, 0: the reward for having fulfilled all days
  take(week, 0, daysOfEvent);
  MailSums(world, player, ofPastEvents, goods);
}

void ComeToday(WorldService& world, Player& player) {
  Progress& progress = player.Of<Progress>();
  // Lets the counts below rise at most once a day, however often the player enters.
  if (progress.lastDay == world.Today()) return;
  const DateTime season = BeginOfSeason(world);
  // The season's date lies headStart before the day it was set up, so `age` counts the days since
  // that setup. If it was five days ago, the difference is 7 and `age` is 5: a player last seen
  // within these five days already belongs to the present season and keeps the progress.
  const auto age = std::chrono::floor<std::chrono::days>(ServerTime() - season) - headStart;
  // Older files don't contain the player's last season.
  if (progress.season == DateTime() && progress.lastDay >= world.Today() - age) {
    progress.season = season;
    progress.daysOfSeason = progress.days;
  }
  if (progress.season != season) {
    // Must come before the assignment, which wipes the counters and marks that it reads. A new
    // player also passes here, has earned nothing, and gets firstDay from the assignment.
    PostUnclaimed(world, player);
    progress = {.firstDay = world.Today(),
                .lastDay = progress.lastDay,
                .days = progress.days,
                .daysInRow = progress.daysInRow,
                .season = season};
  }
  // Needs the old lastDay, so it stands before the next line. A visit on the very next day extends
  // the row; after a gap it starts again at 1.
  progress.daysInRow = progress.lastDay + std::chrono::days(1) == world.Today() ? progress.daysInRow + 1 : 1;
  progress.lastDay = world.Today();
  progress.isGreeted = false;
  ++progress.days;
  ++progress.daysOfSeason;
  // One sign-in raises all three login goals, which are due at 1, 3 and 5. CountGoals wouldn't do
  // here, because after a new season's reset the entries don't exist yet.
  for (std::uint32_t mission = 1; mission <= 3; ++mission) ++MissionOf(progress, logins, mission).value;
}

// Returns the day's reward. If its row names a ware of the shop, returns that ware's item.
ItemAmount GoodsOf(const TableDataAttendNormal& day) {
  const auto* ware = ProductType{day.productType} == ProductType::ShopItem
                         ? FindWare(static_cast<std::uint32_t>(day.rewardId))
                         : nullptr;
  const auto count = static_cast<std::uint64_t>(day.rewardCount);
  // A ware can hold several pieces: a ware of 10 given 3 times makes 30. If no ware is found,
  // rewardId itself is taken as the item.
  return ware ? ItemAmount(ware->item, ware->count * count) : ItemAmount(day.rewardId, count);
}

void PayAttendance(WorldService& world, Player& player, const Receive_Login_Attend_Info& attendance,
                   const Progress& progress) {
  std::vector<Parcel> rewards;
  if (const auto* day = calendar->GetData(attendance.nAttendNormal))
    rewards.push_back({ofToday, GoodsOf(*day)});
  if (const auto* day = rowOfDays->GetData(attendance.nAttendContinue))
    rewards.push_back(
        {ofDaysInRow, ItemAmount(day->resultItemID, static_cast<std::uint64_t>(day->resultItemValue))});
  // Only the first seven visits of a season pay this gold, and the third pays 3000. `days` runs on
  // across seasons while daysOfSeason restarts, so equal counts select the mail for a player's
  // first season.
  if (progress.daysOfSeason <= daysOfEvent)
    rewards.push_back({progress.days == progress.daysOfSeason ? ofFirstWeek : MailOf(week),
                       ItemAmount(gold, goldOfDay * progress.daysOfSeason)});
  PostParcels(world, player, rewards);
}

// Returns the row for that many days of attendance. Each row contains the id of the next one.
std::uint16_t DueAfter(const auto& rows, int days) {
  std::int32_t due = 1;
  // Takes one step for each day after the first, so day 3 is two steps from row 1. The table
  // itself decides which row follows its last one.
  for (int day = 1; day < days; ++day) due = rows.Row(due).nextAttend;
  return static_cast<std::uint16_t>(due);
}

// Sends the attendance, which opens a window on the player's first visit of a day. A hero of level 1 gets his
// reward without the window, because his lessons come first.
void SendAttendance(WorldService& world, WorldClient& client, Progress& progress) {
  Receive_Login_Attend_Info attendance(SM_LOGIN_ATTEND_INFO);
  // `exchange` stands on the left so that the visit is marked even if greetsNewcomers is off.
  // Later entries on the same day then send the attendance without paying again.
  const bool isFirst = !std::exchange(progress.isGreeted, true) && world.greetsNewcomers;
  attendance.nFirst = isFirst && client.player->Leader().Level() > 1;
  attendance.nAttendNormal = DueAfter(calendar, static_cast<int>(progress.days));
  attendance.nAttendContinue = DueAfter(rowOfDays, static_cast<int>(progress.daysInRow));
  if (isFirst) PayAttendance(world, *client.player, attendance, progress);
  world.Send(client, attendance);
}

// Sends the event board. After the last of these messages, the client shows its first notices.
void SendEvents(WorldService& world, WorldClient& client) {
  Progress& progress = client.player->Of<Progress>();
  // Comes first because the attendance, its payment and the progress sent below all use the counts
  // that it updates.
  ComeToday(world, *client.player);
  SendAttendance(world, client, progress);
  Receive_Event_TableInfo table(SM_EVENT_TABLE_INFO);
  AddEvents(table, world);
  AddGoals(table);
  AddDays(table);
  world.Send(client, table);
  SendProgress(world, client);
}

void FollowDate(WorldService& world, WorldClient& client, double) {
  // SendEvents sets lastDay through ComeToday, so this holds for one update per new day and the
  // board isn't sent again and again.
  if (client.place && client.player->Of<Progress>().lastDay != world.Today()) SendEvents(world, client);
}

void RewardEvent(WorldService& world, WorldClient& client, const Request_Event_Complete& request) {
  // The list is empty for an unknown event, a day not yet open, an unmet count and a reward
  // already taken, and all of these get the same refusal.
  const auto rewards = TakeRewards(world, client.player->Of<Progress>(), request);
  if (rewards.empty()) return world.Refuse(client, request, Refusal::NoRewardDue);
  MailItems(world, *client.player, MailOf(request.eventID), rewards);
  Receive_Event_Complete answer(SM_EVENT_COMPLETE);
  answer.eventID = request.eventID;
  answer.dayConstant = request.dayConstant;
  answer.missionID = request.missionID;
  world.Send(client, answer);
}

void SendServerKills(WorldService& world, WorldClient& client, const Request_ServerKill_Info& request) {
  ServerHunt& hunt = world.Of<ServerHunt>();
  Receive_Event_Serverkill_Info info(SM_EVENT_SERVERKILL_INFO);
  info.eventID = request.eventID;
  info.killcount_server = hunt.kills;
  // A winner without a saved key passes 0 to PresentName, and operator[] then keeps that 0 in
  // `keys`.
  for (const auto& [mission, winner] : hunt.winners)
    info.lst_eventMission.push_back(
        {request.eventID, mission, PresentName(world.realm, hunt.keys[mission], winner)});
  world.Send(client, info);
}

// Raises the entries that `countsFor` accepts by event and mission, and sends just these. Counters
// aren't capped and rise even after the reward was taken. Without a playing client the progress is
// still counted, and SendProgress shows it at the next entry.
void CountGoals(WorldService& world, Player& player, const auto& countsFor, std::uint32_t times) {
  Progress& progress = player.Of<Progress>();
  Receive_Event_ChangeInfo changes(SM_EVENT_MISSION_CHANGE_INFO);
  for (auto& [key, state] : progress.missions) {
    if (!countsFor(key.first, key.second)) continue;
    state.value += times;
    changes.lst_eventMission.push_back(state);
  }
  WorldClient* client = changes.lst_eventMission.empty() ? nullptr : world.ClientOf(player);
  if (client && client->IsPlaying()) world.Send(*client, changes);
}

// Clears the marks so that goals can be claimed again, and adds 100000, the highest count in
// Goals. The marks for whole days, the week and the final reward stay.
void FinishGoals(WorldService& world, WorldClient& client) {
  for (auto& [key, state] : client.player->Of<Progress>().missions) state.isReward = 0;
  CountGoals(world, *client.player, [](std::uint32_t, std::uint32_t) { return true; }, 100000);
}

// Counts kills towards the goals of all players. The player who completes a goal gets its rewards by mail.
void CountServerHunt(WorldService& world, Player& player, int times) {
  ServerHunt& hunt = world.Of<ServerHunt>();
  // A season starts with 700 kills, so 300 more reach the first goal. One call can pass several
  // goals, which is why the loop goes through all of them.
  hunt.kills += static_cast<std::uint32_t>(times);
  for (const Goal& goal : Goals()) {
    if (goal.event != serverHunt || hunt.kills < goal.count) continue;
    // Enters the player only if the goal has no winner yet. The kills stay above the count
    // afterwards, so without this each further kill would pay the reward again.
    if (!hunt.winners.try_emplace(goal.mission, player.nickname).second) continue;
    hunt.keys[goal.mission] = player.key;
    MailItems(world, player, MailOf(goal.event), RewardsOf(goal));
  }
}

void CountTowardsEvents(WorldService& world, Player& player, QuestTitleType kind, std::int32_t, int times) {
  if (kind != QuestTitleType::BATTLE) return;
  CountServerHunt(world, player, times);
  const auto today = static_cast<std::uint32_t>(DayOf(world, player.Of<Progress>()));
  CountGoals(
      world, player,
      [today, hasGuild = !player.guild.expired()](std::uint32_t event, std::uint32_t mission) {
        // Mission 7 gives (7 - 1) / 3 + 1 = 3, so it counts from the third day on. Missions of
        // earlier days go on counting and can still be completed.
        return event == ownHunt || (event == guildHunt && hasGuild) ||
               (event == dayMissions && (mission - 1) / goalsOfDay + 1 <= today);
      },
      static_cast<std::uint32_t>(times));
}

void CountGoalsOf(WorldService& world, Player& player, std::uint32_t event, std::uint64_t times) {
  CountGoals(
      world, player, [event](std::uint32_t other, std::uint32_t) { return other == event; },
      static_cast<std::uint32_t>(times));
}

const DeedListener deedsForEvents(CountTowardsEvents);
const WorldFeature events([](WorldService& world) {
  world.On(CM_EVENT_COMPLETE, RewardEvent);
  world.On(CM_EVENT_SERVERKILL_INFO, SendServerKills);
  world.OnEntry(SendEvents);
  world.OnUpdate(FollowDate);
});
const DebugCommand finishedGoals("events-done", FinishGoals);

} // namespace

// Bots have signed in once for each of their levels.
std::uint32_t DaysOfAttendance(Player& player) {
  return player.hasClient ? player.Of<Progress>().days : static_cast<std::uint32_t>(player.Leader().Level());
}

DateTime BeginOfSeason(WorldService& world) {
  // Subtracts the time since midnight from ServerTime(), which gives today's midnight on that
  // clock. At 15:30 by world.Now(), it lies 15.5 hours back.
  const DateTime midnight = ServerTime() - (world.Now() - DateTime(world.Today()));
  auto& begin = world.Of<EventSeason>().begin;
  // The first comparison also drops a season that would begin in the future, for example after the
  // clock was set back.
  if (begin && *begin <= midnight && midnight < *begin + seasonLength) return *begin;
  world.Of<ServerHunt>() = {};
  // A new season is dated two days back, so the test above accepts it today and on the next 27
  // days.
  return begin.emplace(midnight - headStart);
}

void CountPurchase(WorldService& world, Player& player, const std::vector<ItemAmount>& price) {
  // Counts one purchase, whatever the price contains. An empty price still counts here but adds
  // nothing to `payments`.
  CountGoalsOf(world, player, firstPurchase, 1);
  for (const ItemAmount& goods : price) {
    if (WealthType{goods.id} == WealthType::Cash) CountGoalsOf(world, player, payments, goods.count);
  }
}

void CountSpending(WorldService& world, Player& player, std::uint64_t amount) {
  CountGoalsOf(world, player, spending, amount);
}

} // namespace practice
