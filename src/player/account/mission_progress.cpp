/*
 * Stores the progress and the claimed ids that the server sends, and combines them with the
 * table's rows into QuestInfo whenever someone asks. Missions and achievements have separate
 * stores of the same shape, and the QuestType picks one. Info messages replace a store, Change
 * messages update counts in it, and MarkRewarded adds claimed ids. Rewards build on each other:
 * missions lead to a tab's group reward, and the groups of the advertisement tabs lead to a final
 * one.
 */
#include "player/account/mission_progress.h"

#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "player/account/achievement_chains.h"
#include "protocol/content/quests.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"

using enum QUEST_TAB;

namespace {

// Weekdays are encoded as 0 for Sunday to 6 for Saturday, so 7 can't be mistaken for one of them.
constexpr std::int32_t everyDay = 7;
constexpr QUEST_TAB tabsOfAds[] = {ADREPEAT, ADDAILY, ADWEEKLY};

const auto& Missions() {
  return TableManager::instance->tableDataQuestPeriod;
}

// Returns the first row of that type in the table's order, or null if there is none.
const TableDataQuestPeriod* FirstOf(std::int32_t periodType) {
  const auto rows = Missions().GetDatas();
  const auto found = std::ranges::find(rows, periodType, &TableDataQuestPeriod::periodType);
  return found == rows.end() ? nullptr : *found;
}

QUEST_COMPLETE GroupTypeOf(QUEST_TAB tab) {
  // The group's row is found by the tab's number plus 3, or plus 4 for tabs of advertisements.
  // Both enumerations must keep this distance when values are added.
  return QUEST_COMPLETE{static_cast<std::int32_t>(tab) + (IsOfAds(tab) ? 4 : 3)};
}

// Uses the weekday of the server's calendar, because missions are reset by that calendar.
bool IsToday(const TableDataQuestPeriod& row) {
  const std::chrono::weekday today(std::chrono::floor<std::chrono::days>(UI_ServerTime::ServerNow()));
  return row.activeday == everyDay || std::cmp_equal(row.activeday, today.c_encoding());
}

bool IsListed(const TableDataQuestPeriod& row, QUEST_TAB tab) {
  // Only the two daily tabs look at the weekday. In other tabs a row is listed whatever its
  // activeday.
  return row.periodType == static_cast<std::int32_t>(tab) &&
         ((tab != DAILY && tab != ADDAILY) || IsToday(row));
}

QUEST_TAB PeriodOf(QUEST_TAB tab) {
  // Tabs of advertisements use the reset of the ordinary missions. ADWEEKLY has to be tested
  // first, because the general test for advertisements leads to DAILY.
  return tab == ADWEEKLY ? WEEKLY : IsOfAds(tab) ? DAILY : tab;
}

void Fill(MissionQuest_Info& progress, const auto& running, const auto& done) {
  // Without this, ids that the new list lacks would remain, and emplace would keep the old count
  // of an id that is already there.
  progress = {};
  for (const auto& mission : running)
    progress.lst_info.emplace(mission.ID, static_cast<std::int32_t>(mission.value));
  for (const auto& mission : done) progress.lst_doneInfo.insert(static_cast<std::int32_t>(mission.ID));
}

// Ignores missions that the server hasn't listed for this player. Returns the ids of the others.
std::vector<std::int32_t> ApplyChanges(MissionQuest_Info& progress, const auto& changes) {
  std::vector<std::int32_t> known;
  for (const auto& change : changes) {
    const auto mission = progress.lst_info.find(static_cast<std::int32_t>(change.ID));
    // Changes never add a mission, so one that arrives before the list has no effect.
    if (mission == progress.lst_info.end()) continue;
    mission->second = static_cast<std::int32_t>(change.value);
    known.push_back(mission->first);
  }
  return known;
}

} // namespace

const QuestMission& RowOf(const QuestInfo& mission) {
  // One of the two pointers must be set. The placeholder with id -1 that GroupOf and FinalOfAds
  // return has neither, so check its id before calling this.
  if (mission.AchieveTable) return *mission.AchieveTable;
  return *mission.QuestTable;
}

bool MissionQuest_Info::IsComplete(const QuestMission& row) const {
  const auto progress = lst_info.find(row.questID);
  // A mission that the server hasn't listed is never complete, even if its required count is 0.
  return progress != lst_info.end() && progress->second >= row.count_condition;
}

MissionProgress& MissionProgress::instance() {
  static MissionProgress progress;
  return progress;
}

void MissionProgress::Reveived_DailyQuest_Info(const Receive_DailyQuest_Info& list) {
  Fill(receiveDailyQuest, list.lst_info, list.lst_doneinfo);
  for (const CSPACKET_DAILYQUEST_INFO& mission : list.lst_info) {
    const auto* row = Missions().GetData(static_cast<std::int32_t>(mission.ID));
    // All missions of a period share one entry, so the last one with a date decides. A date of 0
    // leaves the earlier entry in place, since the resets aren't cleared with the progress.
    if (row && mission.resetDate != 0)
      resets[row->periodType] = CommonMethod::ConvertTimeStampToDateTime(mission.resetDate);
  }
}

void MissionProgress::Reveived_DailyQuest_Change(const Receive_DailyQuest_Change& changes) {
  ApplyChanges(receiveDailyQuest, changes.lst_info);
}

void MissionProgress::Reveived_Achievement_Info(const Receive_Achievement_Info& list) {
  Fill(receiveAchievement, list.lst_info, list.lst_doneInfo);
}

MissionProgress::Ids MissionProgress::Reveived_Achivement_Change(const Receive_Achievement_Change& changes) {
  const auto isComplete = [this](std::int32_t id) {
    const auto* row = TableManager::instance->tableDataQuestAchieve.GetData(id);
    return row && receiveAchievement.IsComplete(*row);
  };
  // Note what was complete before the counts are overwritten, as it can't be told afterwards. With
  // a required count of 10, a change from 8 to 10 reports the achievement, but one from 10 to 12
  // doesn't.
  Ids before;
  for (const auto& change : changes.lst_info) {
    if (isComplete(static_cast<std::int32_t>(change.ID)))
      before.push_back(static_cast<std::int32_t>(change.ID));
  }
  Ids complete = ApplyChanges(receiveAchievement, changes.lst_info);
  std::erase_if(complete,
                [&](std::int32_t id) { return !isComplete(id) || std::ranges::count(before, id) > 0; });
  return complete;
}

void MissionProgress::MarkRewarded(QuestType type, const Ids& ids) {
  // Every type other than ACHIVEMENTS goes to the missions, as in StateOf.
  auto& done = (type == QuestType::ACHIVEMENTS ? receiveAchievement : receiveDailyQuest).lst_doneInfo;
  done.insert(ids.begin(), ids.end());
}

bool MissionProgress::IsReward(std::int32_t questID) const {
  return receiveDailyQuest.lst_doneInfo.contains(questID) ||
         receiveAchievement.lst_doneInfo.contains(questID);
}

// The row must come from the table that belongs to the type. The casts below aren't checked, so a
// wrong pair would read a row as a different struct.
QuestInfo MissionProgress::StateOf(const QuestMission& row, QuestType type) const {
  const bool isAchievement = type == QuestType::ACHIVEMENTS;
  const MissionQuest_Info& progress = isAchievement ? receiveAchievement : receiveDailyQuest;
  const auto count = progress.lst_info.find(row.questID);
  QuestInfo mission{.QuestID = row.questID, .eQuestType = type};
  if (isAchievement) {
    mission.AchieveTable = static_cast<const TableDataQuestAchieve*>(&row);
  } else {
    mission.QuestTable = static_cast<const TableDataQuestPeriod*>(&row);
  }
  mission.Proceeding = count != progress.lst_info.end();
  // Unlisted missions show a count of 0 and aren't Proceeding, but they can still be marked as
  // claimed.
  mission.CurCount = mission.Proceeding ? count->second : 0;
  mission.Complete = progress.IsComplete(row);
  mission.Reward = progress.lst_doneInfo.contains(row.questID);
  return mission;
}

std::vector<QuestInfo> MissionProgress::MissionsOf(QUEST_TAB tab) const {
  std::vector<QuestInfo> missions;
  for (const TableDataQuestPeriod* row : Missions().GetDatas()) {
    if (IsListed(*row, tab)) missions.push_back(StateOf(*row, QuestType::DAILY));
  }
  // Claimable missions come first, claimed ones last.
  std::ranges::stable_sort(missions, {}, [](const QuestInfo& mission) {
    // Test the claim first, because a claimed mission is usually still complete. Within each rank
    // the stable sort keeps the table's order.
    return mission.Reward ? 2 : mission.Complete ? 0 : 1;
  });
  return missions;
}

// Returns the reward for claiming all of the tab's missions. It is complete when the player has claimed each
// mission that he sees today.
QuestInfo MissionProgress::GroupOf(QUEST_TAB tab) const {
  const TableDataQuestPeriod* row = FirstOf(static_cast<std::int32_t>(GroupTypeOf(tab)));
  // The placeholder isn't complete, so IsClaimable is false for it and HasReward needs no check of
  // its own.
  if (!row) return {.QuestID = -1};
  QuestInfo group = StateOf(*row, QuestType::DAILY);
  // Replaces what StateOf found, because this reward depends on claims and not on a count from the
  // server. Having completed the missions isn't enough.
  group.Complete = std::ranges::all_of(MissionsOf(tab), &QuestInfo::Reward);
  return group;
}

QuestInfo MissionProgress::FinalOfAds() const {
  const TableDataQuestPeriod* row = FirstOf(static_cast<std::int32_t>(QUEST_COMPLETE::ALLQUEST_COMPLETE));
  if (!row) return {.QuestID = -1};
  QuestInfo all = StateOf(*row, QuestType::DAILY);
  // Asks for the claimed reward of each group, not for its completion. The player has to claim all
  // three groups before this one becomes complete.
  all.Complete = std::ranges::all_of(tabsOfAds, [this](QUEST_TAB tab) { return GroupOf(tab).Reward; });
  return all;
}

std::vector<QuestInfo> MissionProgress::Achievements() const {
  std::vector<QuestInfo> claimable, running, finished;
  for (const AchievementChain& chain : AchievementChains()) {
    // The present step is the first one whose reward hasn't been claimed. In a chain of three with
    // the first claimed, that is the second, even if the third is complete too.
    const auto next = std::ranges::find_if(chain, [this](const TableDataQuestAchieve* row) {
      return !receiveAchievement.lst_doneInfo.contains(row->questID);
    });
    // When all steps are claimed, the last one stands for the chain. A chain must therefore have
    // at least one step.
    const QuestInfo step = StateOf(next == chain.end() ? *chain.back() : **next, QuestType::ACHIVEMENTS);
    (step.Reward ? finished : step.Complete ? claimable : running).push_back(step);
  }
  // Claimable steps come first, then running ones, then finished chains. Each part keeps the order
  // of the chains.
  claimable.insert(claimable.end(), running.begin(), running.end());
  claimable.insert(claimable.end(), finished.begin(), finished.end());
  return claimable;
}

bool MissionProgress::HasReward(QUEST_TAB tab) const {
  if (tab == ACHIEVEMENTS) return std::ranges::any_of(Achievements(), IsClaimable);
  // The group's reward isn't among the tab's missions, so it is asked for separately.
  return std::ranges::any_of(MissionsOf(tab), IsClaimable) || IsClaimable(GroupOf(tab));
}

bool MissionProgress::HasReward() const {
  return std::ranges::any_of(std::initializer_list{DAILY, WEEKLY, MONTHLY, ACHIEVEMENTS},
                             [this](QUEST_TAB tab) { return HasReward(tab); });
}

std::optional<DateTime> MissionProgress::ResetOf(QUEST_TAB tab) const {
  const auto reset = resets.find(static_cast<std::int32_t>(PeriodOf(tab)));
  if (reset == resets.end()) return std::nullopt;
  // Convert only now, because the server's time zone may arrive after the list.
  return UI_ServerTime::ConvertUtcTimeToServerLocalTime(reset->second);
}
