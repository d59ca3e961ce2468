/*
 * Keeps the event definitions and the player's progress as the server sends them, and works out
 * from both which events are visible and which rewards are waiting. The setters store packets; the
 * queries join definitions with progress on each call, so results reflect the last packet and
 * nothing derived has to be refreshed. Goals of both kinds of mission events share one map of
 * progress, keyed by event and mission. Pointers returned by the queries point into the stored
 * packets and become invalid when those are replaced.
 */
#include "features/events/event_data.h"

#include "core/global_util.h"
#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "features/missions/claims.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/content/roulettes.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

using enum eEventBoardType;
using Status = eEventRewardStatus;

namespace {

constexpr int daysOfEvent = 7;
constexpr std::uint32_t lastBenefit = 1000; // events up to this order are on the tab for benefits

eEventBoardType KindOf(const EventInfo& event) {
  return eEventBoardType{static_cast<std::int32_t>(event.eventType)};
}

// Returns true if the player can only take part once the server has sent his progress.
bool NeedsProgress(eEventBoardType kind) {
  return (kind >= DAY_7 && kind <= DAY_MISSION) || kind == GUILD_MISSION || kind == LOGIN_MISSION ||
         kind == PAYBACK_MISSION;
}

bool IsClaimed(eEventBoardType kind) {
  return kind != MONSTERKILL_SERVER &&
         kind != MONSTERKILL_SERVER_2; // there, only the first player who reaches a goal gets its reward
}

template <class List, class Id>
auto FindBy(List& list, Id id, std::uint32_t value) {
  const auto found = std::ranges::find(list, value, id);
  return found == list.end() ? nullptr : &*found;
}

// Works for any packet type that has these three fields, for instance both the reward of a day and
// the reward for a whole event.
RewardLine LineOf(const auto& reward) {
  return {static_cast<int>(reward.reward_type), static_cast<std::int32_t>(reward.reward_item),
          static_cast<int>(reward.reward_count)};
}

// Received takes precedence over earned, so a claimed reward can't appear as claimable again.
Status StatusOf(bool isReceived, bool isEarned) {
  return isReceived ? Status::RECEIVED : isEarned ? Status::READY_ACTIVE : Status::READY_INACTIVE;
}

// Returns true if the event also lists goals that have no reward.
bool ListsEveryGoal(eEventBoardType kind) {
  return kind == MONSTERKILL_PRIVATE || (kind >= ACCUMULATE_CHARGE && kind <= GREENRUBBY_ACCUMULATE);
}

} // namespace

// Reaching the count exactly is enough: with a condition of 10, a value of 9 is inactive and 10 is
// ready. A condition of 0 is met at once.
Status EventMissionSlot::Status() const {
  return StatusOf(isReward, value >= tableCondition);
}

DateTime EventDate(std::uint64_t seconds) {
  return UI_ServerTime::ConvertUtcTimeToServerLocalTime(CommonMethod::ConvertTimeStampToDateTime(seconds));
}

std::string EventText(const std::string& text) {
  if (text == "0") return ""; // the tables' sign for no text
  return HasLocalText(text) ? Text(text) : text;
}

// A mission's reward is named by `missionID`. With the mission 0, `day` selects the reward of that
// day, and day 0 the reward for the whole event. `Complete` reads the server's answer by the same
// rule.
void ClaimEvent(std::uint32_t eventID, int day, std::uint32_t missionID) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == E_SceneType::PRIVATELOBBY || scene == E_SceneType::GUILDLOBBY)
    return ShowTooltipText("SysMsg_Not_available_here");
  Request_Event_Complete request(WorldMap_CM_Protocol::CM_EVENT_COMPLETE);
  request.eventID = eventID;
  request.dayConstant = static_cast<std::uint8_t>(day);
  request.missionID = missionID;
  Claim(request);
}

EventData& EventData::instance() {
  return ThisAccount().Of<EventData>();
}

void EventData::SetTable(const Receive_Event_TableInfo& events) {
  table = events;
  // The sort is stable, so events with the same order keep the sequence in which the server sent
  // them. `Listed` relies on this order and doesn't sort again.
  std::ranges::stable_sort(table.lst_event, {}, &EventInfo::order);
}

// Replaces all progress. The map is emptied first, so that missions which the new packet no longer
// contains disappear.
void EventData::SetProgress(const Receive_Event_Info& update) {
  progress = update;
  missions.clear();
  const auto keep = [this](std::uint32_t event, const std::vector<CSPACKET_EVENT_MISSION>& listed) {
    for (const CSPACKET_EVENT_MISSION& mission : listed) missions[{event, mission.mission_ID}] = mission;
  };
  // These missions carry their own event id, while the missions of a day take the id of the event
  // that contains them.
  for (const CSPACKET_EVENT_MISSION& mission : update.lst_eventCommon) keep(mission.event_ID, {mission});
  for (const auto& event : update.lst_eventMission) {
    for (const auto& day : event.attend_dayInfo) keep(event.eventID, day.listMission);
  }
}

// Overwrites whole records and adds unknown ones; missions that aren't listed keep their progress.
void EventData::Change(const Receive_Event_ChangeInfo& changes) {
  for (const CSPACKET_EVENT_MISSION& change : changes.lst_eventMission)
    missions[{change.event_ID, change.mission_ID}] = change;
}

void EventData::SetKills(const Receive_Event_Serverkill_Info& kills) {
  serverKills.insert_or_assign(kills.eventID, kills);
}

// Marks a reward as received without waiting for new progress. A mission's entry is created if it
// isn't there yet.
void EventData::Complete(const Receive_Event_Complete& claimed) {
  if (claimed.missionID != 0) {
    missions[{claimed.eventID, claimed.missionID}].isReward = 1;
    return;
  }
  if (auto* attendance = FindBy(progress.lst_eventAttend, &CSPACKET_EVENT_ATTEND::event_ID, claimed.eventID))
    attendance->isReward = 1;
  auto* days = FindBy(progress.lst_eventMission, &CSPACKET_EVENT_ATTEND_MISSION::eventID, claimed.eventID);
  if (!days) return;
  // Days count from 1 and the array from 0, so day 3 is stored at index 2. Numbers above 7 are
  // ignored, which keeps the index inside the week.
  if (claimed.dayConstant == 0) {
    days->rewardFinal = 1;
  } else if (claimed.dayConstant <= daysOfEvent) {
    days->attend_dayInfo[claimed.dayConstant - 1u].isReward = 1;
  }
}

// The result comes from the set itself: inserting a present id or erasing an absent one changes
// nothing and gives false. With 0 of 1 free plays used, the first call returns true and a repeated
// one false; at 1 of 1 the id is removed and the result is true again.
bool EventData::SetFreePlays(const Receive_Event_Roulette6_Info& info) {
  const bool isFree = info.nFreePlay < info.nFreeMax;
  return isFree ? freeRoulettes.insert(info.nGroupId).second : freeRoulettes.erase(info.nGroupId) > 0;
}

const EventInfo* EventData::Find(std::uint32_t eventID) const {
  return FindBy(table.lst_event, &EventInfo::eventID, eventID);
}

bool EventData::HasProgress(const EventInfo& event) const {
  // The map is sorted by event and then by mission, so this finds the event's first mission
  // without a full search. For event 12 with only mission 3, it finds {12, 3}; if event 12 has
  // none, it may find one of event 13, hence the comparison of ids below.
  const auto first = missions.lower_bound({event.eventID, 0});
  return AttendProgressOf(event) || DayProgressOf(event) ||
         (first != missions.end() && first->first.first == event.eventID);
}

bool EventData::IsOn(const EventInfo& event) const {
  if (NeedsProgress(KindOf(event)) && !HasProgress(event)) return false;
  const DateTime now = UI_ServerTime::ServerNow();
  // Both the first and the last moment belong to the event.
  if (now < EventDate(event.date_start) || now > EventDate(event.date_end)) return false;
  // Dropping the time of day leaves the date, from which the weekday follows. `c_encoding` counts
  // from Sunday as 0 to Saturday as 6, and `showDays` is indexed in the same way.
  const std::chrono::weekday today(std::chrono::floor<std::chrono::days>(CommonMethod::GameNow()));
  return event.showDays[today.c_encoding()] != 0;
}

// Returns true if the player can see the event now. The event for the first purchase is hidden once its
// reward has been received.
bool EventData::IsShown(const EventInfo& event) const {
  constexpr std::int32_t firstPurchaseCommand = 1;
  if (event.isActive != 1 || !IsOn(event)) return false;
  const auto level = UserInfo::instance().GetLevel();
  // A maximum of 0 means that there is no limit, and the minimum is then ignored too.
  if (event.pageViewLvMax != 0 && (level < event.pageViewLvMin || level > event.pageViewLvMax)) return false;
  // The comparison is made without converting signs, so a negative number can't match a large
  // event id.
  if (std::cmp_not_equal(event.eventID, CommandNumber(firstPurchaseCommand).value_or(0))) return true;
  return std::ranges::none_of(missions, [&event](const auto& entry) {
    return entry.first.first == event.eventID && entry.second.isReward == 1;
  });
}

// An order of 1000 still belongs to the benefits, 1001 to the other tab. The pointers stay valid
// until the next `SetTable`.
std::vector<const EventInfo*> EventData::Listed(eEventTab tab) const {
  std::vector<const EventInfo*> events;
  for (const EventInfo& event : table.lst_event) {
    const bool isBenefit = event.order <= lastBenefit;
    if (isBenefit == (tab == eEventTab::TAB_BENEFIT) && IsShown(event)) events.push_back(&event);
  }
  return events;
}

bool EventData::HasReward(eEventTab tab) const {
  return std::ranges::any_of(Listed(tab), [this](const EventInfo* event) { return HasReward(*event); });
}

// Checks the free draw first, since roulettes need no goals for it. Kinds whose rewards go to the
// first player are left out, because there is nothing to claim.
bool EventData::HasReward(const EventInfo& event) const {
  const auto isDue = [](const EventMissionSlot& mission) { return mission.Status() == Status::READY_ACTIVE; };
  if (freeRoulettes.contains(event.eventID)) return true;
  if (!IsClaimed(KindOf(event))) return false;
  if (std::ranges::any_of(MissionsOf(event), isDue)) return true;
  if (!DayMissionsOf(event)) return false;
  return FinalRewardOf(event).status == Status::READY_ACTIVE ||
         std::ranges::any_of(DaysOf(event), [&](const EventMissonDayContainer& day) {
           // Days to come are skipped even if their goals are already met: on day 3, a finished
           // goal of day 4 doesn't count yet.
           return day.dayRewardInfo.day <= TodayOf(event) &&
                  (day.dayRewardInfo.status == Status::READY_ACTIVE ||
                   std::ranges::any_of(day.listMissionSlots, isDue));
         });
}

std::string EventData::PictureOf(const EventInfo& event) const {
  const eEventBoardType kind = KindOf(event);
  std::string picture;
  // Each kind of event has its own list, and ids can be the same in two lists.
  if (kind >= DAY_7 && kind <= DAY_7_RETURNUSER) {
    if (const auto* days = AttendanceOf(event)) picture = days->str_Popup_Desc_BG;
  } else if (kind == DAY_MISSION) {
    if (const auto* days = DayMissionsOf(event)) picture = days->str_Popup_Desc_BG;
  } else if (const auto* goals = DefinitionOf(event)) {
    picture = goals->str_Popup_Desc_BG;
  }
  const bool isRanking = kind >= RANK_EVENT_GREENRUBBY_ACCUMULATE;
  // Keeps the part before the first semicolon: "a;b" gives "a". Without a semicolon, the whole
  // text is kept.
  if (isRanking || (kind >= ROULETTE && kind <= ROULETTE6))
    picture = event.str_url.substr(0, event.str_url.find(';'));
  // "0" stands for no picture. Only rankings then fall back on the background of their first
  // reward band; an empty text is returned as it is.
  if (picture != "0") return picture;
  const auto bands = TableManager::instance->tableDataEventRankBoardReward.GetGroupData(
      static_cast<std::int32_t>(event.eventID));
  return isRanking && !bands.empty() ? bands.front()->bgFileName : "";
}

const CSPACKET_TABLE_EVENT_COMMON_INFO* EventData::DefinitionOf(const EventInfo& event) const {
  return FindBy(table.lst_eventCommon, &CSPACKET_TABLE_EVENT_COMMON_INFO::eventID, event.eventID);
}

// A mission without a record keeps its defaults, which are a count of 0 and no reward received.
void EventData::SetProgressOf(EventMissionSlot& mission) const {
  const auto state = missions.find({mission.eventID, mission.missionID});
  if (state == missions.end()) return;
  mission.value = state->second.value;
  mission.isReward = state->second.isReward == 1;
}

std::vector<EventMissionSlot> EventData::MissionsOf(const EventInfo& event) const {
  const eEventBoardType kind = KindOf(event);
  const auto kills = serverKills.find(event.eventID);
  std::vector<EventMissionSlot> goals;
  for (const auto& definition : table.lst_eventCommon) {
    const bool isListed = !definition.list_rewardInfo.empty() || ListsEveryGoal(kind);
    if (definition.eventID != event.eventID || !isListed) continue;
    // The reference is used only within this pass, since the next `emplace_back` can move the
    // elements.
    EventMissionSlot& mission = goals.emplace_back();
    mission.eventID = event.eventID;
    mission.missionID = definition.subGroupID;
    mission.isClaimed = IsClaimed(kind);
    const bool isNamedByResult = kind == GUILD_MISSION || EventText(definition.str_condition).empty();
    mission.strName = isNamedByResult ? definition.str_result : definition.str_condition;
    mission.tableCondition = definition.condition_count;
    for (const auto& reward : definition.list_rewardInfo)
      mission.rewards.push_back(
          {reward.item_type, static_cast<std::int32_t>(reward.item_id), static_cast<int>(reward.item_value)});
    SetProgressOf(mission);
    // For events with a shared kill count, the server's total replaces the player's own value. The
    // name of the first player becomes the description, and a goal that has such a name counts as
    // received.
    if (kills == serverKills.end()) continue;
    mission.value = kills->second.killcount_server;
    const auto* first = FindBy(kills->second.lst_eventMission, &CSPACKET_EVENT_SERVERKILL_INFO::mission_id,
                               mission.missionID);
    if (first) mission.strDescription = first->nickName;
    mission.isReward = !mission.strDescription.empty();
  }
  return goals;
}

// Definitions are found by `event_subID`, but the player's progress by `eventID`. The same holds
// for the events with goals for each day, so the two ids must not be exchanged.
const CSPACKET_TABLE_EVENT_ATTEND_7DAY* EventData::AttendanceOf(const EventInfo& event) const {
  return FindBy(table.lst_attend, &CSPACKET_TABLE_EVENT_ATTEND_7DAY::eventID, event.event_subID);
}

const CSPACKET_EVENT_ATTEND* EventData::AttendProgressOf(const EventInfo& event) const {
  return FindBy(progress.lst_eventAttend, &CSPACKET_EVENT_ATTEND::event_ID, event.eventID);
}

int EventData::DaysAttended(const EventInfo& event) const {
  const auto* attendance = AttendProgressOf(event);
  return attendance ? std::min<int>(attendance->dayCount, daysOfEvent) : 0;
}

// Days are never reported as ready to claim, only as received or not: after 3 days, days 1 to 3
// are received and 4 to 7 inactive. The eighth entry, with day 0, is the reward for the whole
// week.
std::vector<EventRewardInfo> EventData::AttendanceRewards(const EventInfo& event) const {
  const auto* definition = AttendanceOf(event);
  std::vector<EventRewardInfo> rewards;
  if (!definition) return rewards;
  const auto* attendance = AttendProgressOf(event);
  for (int day = 1; day <= daysOfEvent; ++day) {
    const auto& reward = definition->day_rewardInfo[static_cast<std::size_t>(day) - 1];
    rewards.push_back({event.eventID, day, LineOf(reward), StatusOf(day <= DaysAttended(event), false)});
  }
  rewards.push_back({event.eventID, 0, LineOf(definition->allclear_rewardInfo),
                     StatusOf(attendance && attendance->isReward != 0, false)});
  return rewards;
}

const CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY* EventData::DayMissionsOf(const EventInfo& event) const {
  return FindBy(table.lst_attendMission, &CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY::eventID,
                event.event_subID);
}

const CSPACKET_EVENT_ATTEND_MISSION* EventData::DayProgressOf(const EventInfo& event) const {
  return FindBy(progress.lst_eventMission, &CSPACKET_EVENT_ATTEND_MISSION::eventID, event.eventID);
}

int EventData::TodayOf(const EventInfo& event) const {
  const auto* days = DayProgressOf(event);
  return days ? std::min<int>(days->dayNow, daysOfEvent) : 0;
}

// Empty unless both the definition and the progress exist. The progress must have an entry for
// each defined day, because both are read with the same index.
std::vector<EventMissonDayContainer> EventData::DaysOf(const EventInfo& event) const {
  const auto* definition = DayMissionsOf(event);
  const auto* state = DayProgressOf(event);
  std::vector<EventMissonDayContainer> days;
  for (std::size_t i = 0; definition && state && i < definition->day_missionInfo.size(); ++i) {
    const auto& definedDay = definition->day_missionInfo[i];
    EventMissonDayContainer& day = days.emplace_back();
    for (const auto& row : table.lst_eventMission) {
      // Each day owns a range of mission ids that includes both ends.
      if (row.mission_ID < definedDay.mission_start || row.mission_ID > definedDay.mission_end) continue;
      day.listMissionSlots.push_back({
          .eventID = event.eventID,
          .missionID = row.mission_ID,
          .strName = row.str_mission_Title,
          .strDescription = row.str_mission_Desc,
          .tableCondition = row.mission_tablecount,
          .rewards = {{row.reward_type_1, static_cast<std::int32_t>(row.reward_item_1),
                       static_cast<int>(row.reward_count_1)}},
      });
      SetProgressOf(day.listMissionSlots.back());
    }
    const int number = static_cast<int>(i) + 1;
    // A day is done when the rewards of all its goals have been received, not merely when the
    // goals are reached. On day 3, day 2 is ready once its last goal is claimed. A day without
    // goals is done as soon as it has come.
    const bool isDone =
        number <= TodayOf(event) && std::ranges::all_of(day.listMissionSlots, &EventMissionSlot::isReward);
    day.dayRewardInfo = {event.eventID, number, LineOf(definedDay),
                         StatusOf(state->attend_dayInfo[i].isReward == 1, isDone)};
  }
  return days;
}

// Ready only after the rewards of all days have been received. Without a definition or progress,
// the empty result has the status READY_INACTIVE, so it never counts as waiting.
EventRewardInfo EventData::FinalRewardOf(const EventInfo& event) const {
  const auto* definition = DayMissionsOf(event);
  const auto* state = DayProgressOf(event);
  if (!definition || !state) return {};
  const bool hasAll =
      std::ranges::all_of(state->attend_dayInfo, [](const auto& day) { return day.isReward == 1; });
  return {event.eventID, 0, LineOf(definition->allclear_rewardInfo),
          StatusOf(state->rewardFinal != 0, hasAll)};
}
