#pragma once
#include <map>
#include <string>
#include <vector>

#include "features/rewards/ui_quest_reward_slot.h"
#include "protocol/content/event_kinds.h"
#include "protocol/content/events.h"

using EventInfo = CSPACKET_TABLE_EVENT_LIST;

enum class eEventTab : std::int32_t { TAB_BENEFIT, TAB_EVENT };

// Of a reward: not earned yet, waiting to be claimed, received.
enum class eEventRewardStatus : std::int32_t { READY_INACTIVE, READY_ACTIVE, RECEIVED };

// A goal of an event with what it pays.
struct EventMissionSlot {
  eEventRewardStatus Status() const;

  std::uint32_t eventID = 0, missionID = 0;
  std::string strName, strDescription;
  std::uint32_t tableCondition = 0, value = 0; // how much it asks for, and how much there is
  bool isReward = false;
  bool isClaimed = true; // by the player; else the first to reach the goal has its reward
  std::vector<RewardLine> rewards;
};

// The reward for a day of an event, or on day 0 for all of it.
struct EventRewardInfo {
  std::uint32_t eventID = 0;
  int day = 0;
  RewardLine reward;
  eEventRewardStatus status{};
};

struct EventMissonDayContainer {
  std::vector<EventMissionSlot> listMissionSlots;
  EventRewardInfo dayRewardInfo;
};

// The running events and how far the player is with each, as the server last told. The board and its panels
// only show what is here.
class EventData {
 public:
  static EventData& instance();

  void SetTable(const Receive_Event_TableInfo& events);
  void SetProgress(const Receive_Event_Info& progress);
  void Change(const Receive_Event_ChangeInfo& changes);
  void SetKills(const Receive_Event_Serverkill_Info& kills);
  void Complete(const Receive_Event_Complete& claimed);

  const EventInfo* Find(std::uint32_t eventID) const;
  bool IsOn(const EventInfo& event) const; // today, for this player
  // Those that the player can see now, in their order.
  std::vector<const EventInfo*> Listed(eEventTab tab) const;
  bool HasReward(const EventInfo& event) const; // that waits to be claimed
  bool HasReward(eEventTab tab) const;
  std::string PictureOf(const EventInfo& event) const; // behind its panel; empty for none

  // Events made of goals. The first definition has the title and the texts.
  const CSPACKET_TABLE_EVENT_COMMON_INFO* DefinitionOf(const EventInfo& event) const;
  std::vector<EventMissionSlot> MissionsOf(const EventInfo& event) const;

  // Seven days, each with its reward for having come; then one for all.
  const CSPACKET_TABLE_EVENT_ATTEND_7DAY* AttendanceOf(const EventInfo& event) const;
  int DaysAttended(const EventInfo& event) const;
  std::vector<EventRewardInfo> AttendanceRewards(const EventInfo& event) const;

  // Seven days with goals of their own.
  const CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY* DayMissionsOf(const EventInfo& event) const;
  int TodayOf(const EventInfo& event) const; // from 1; 0 before its begin
  std::vector<EventMissonDayContainer> DaysOf(const EventInfo& event) const;
  EventRewardInfo FinalRewardOf(const EventInfo& event) const;

 private:
  bool IsShown(const EventInfo& event) const;
  bool HasProgress(const EventInfo& event) const;
  const CSPACKET_EVENT_ATTEND_MISSION* DayProgressOf(const EventInfo& event) const;
  const CSPACKET_EVENT_ATTEND* AttendProgressOf(const EventInfo& event) const;
  void SetProgressOf(EventMissionSlot& mission) const;

  Receive_Event_TableInfo table;
  Receive_Event_Info progress; // but for that of missions, which lists needn't name before they are begun
  std::map<std::pair<std::uint32_t, std::uint32_t>, CSPACKET_EVENT_MISSION> missions; // by event and mission
  std::map<std::uint32_t, Receive_Event_Serverkill_Info> serverKills;
};

// Rewards of events are claimed one at a time too; not in the lobbies.
void ClaimEvent(std::uint32_t eventID, int day, std::uint32_t missionID);
// The server writes some texts itself, and names others by their key.
std::string EventText(const std::string& text);
// When an event begins or ends, by the server's clock.
DateTime EventDate(std::uint64_t seconds);
