#pragma once
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/date.h"
#include "player/account/quest_info.h"
#include "tables/rows/kinds/quest_tab.h"

struct QuestMission;
struct Receive_Achievement_Change;
struct Receive_Achievement_Info;
struct Receive_DailyQuest_Change;
struct Receive_DailyQuest_Info;

// Progress of all missions, or of all achievements.
struct MissionQuest_Info {
  bool IsComplete(const QuestMission& row) const;

  std::unordered_map<std::int32_t, std::int32_t> lst_info; // progress by id
  std::unordered_set<std::int32_t> lst_doneInfo; // ids whose rewards have been claimed
};

// The player's progress in missions and achievements, as the server last sent it.
class MissionProgress {
 public:
  using Ids = std::vector<std::int32_t>;

  static MissionProgress& instance();

  // Messages named Info list all missions or achievements, those named Change only the ones that have
  // changed.
  void Reveived_DailyQuest_Info(const Receive_DailyQuest_Info& list);
  void Reveived_DailyQuest_Change(const Receive_DailyQuest_Change& changes);
  void Reveived_Achievement_Info(const Receive_Achievement_Info& list);
  // Returns the ids of achievements that this change has completed.
  Ids Reveived_Achivement_Change(const Receive_Achievement_Change& changes);
  // Call when the rewards have been claimed.
  void MarkRewarded(QuestType type, const Ids& ids);

  bool IsReward(std::int32_t questID) const;
  QuestInfo StateOf(const QuestMission& row, QuestType type) const;
  // MissionsOf returns the missions of a tab, GroupOf the reward for claiming them all.
  std::vector<QuestInfo> MissionsOf(QUEST_TAB tab) const;
  QuestInfo GroupOf(QUEST_TAB tab) const;
  // Returns the reward for completing all tabs of advertisements.
  QuestInfo FinalOfAds() const;
  // Returns the player's present step in each chain.
  std::vector<QuestInfo> Achievements() const;

  bool HasReward(QUEST_TAB tab) const; // true if a reward can be claimed
  bool HasReward() const; // for all tabs except those of advertisements
  // Returns when the tab's missions are reset, by the server's clock, or `nullopt` before the server has sent
  // it.
  std::optional<DateTime> ResetOf(QUEST_TAB tab) const;

 private:
  MissionQuest_Info receiveDailyQuest, receiveAchievement;
  std::unordered_map<std::int32_t, DateTime> resets; // when each tab's missions are reset, in universal time
};

const QuestMission& RowOf(const QuestInfo& mission);
inline bool IsClaimable(const QuestInfo& mission) {
  return mission.Complete && !mission.Reward;
}
