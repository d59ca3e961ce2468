#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "gear/rewards/ui_quest_reward_slot.h"
#include "protocol/content/event_kinds.h"
#include "protocol/content/events.h"

struct Receive_Event_Roulette6_Info;

using EventInfo = CSPACKET_TABLE_EVENT_LIST;

enum class eEventTab : std::int32_t { TAB_BENEFIT, TAB_EVENT };

// Status of a reward: not earned yet, waiting to be claimed, received.
enum class eEventRewardStatus : std::int32_t { READY_INACTIVE, READY_ACTIVE, RECEIVED };

// A goal of an event, and its reward.
struct EventMissionSlot {
  eEventRewardStatus Status() const;

  std::uint32_t eventID = 0, missionID = 0;
  std::string strName, strDescription;
  // The count that the goal asks for, and the count that has been reached.
  std::uint32_t tableCondition = 0, value = 0;
  bool isReward = false;
  // The player claims the reward; if false, only the first player who reaches the goal gets it.
  bool isClaimed = true;
  std::vector<RewardLine> rewards;
};

// The reward for one day of an event. Day 0 stands for the whole event.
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

// The running events, and the player's progress in each, as the server sent them last. The event board and
// its panels only show this data.
class EventData {
 public:
  static EventData& instance();

  void SetTable(const Receive_Event_TableInfo& events);
  void SetProgress(const Receive_Event_Info& progress);
  void Change(const Receive_Event_ChangeInfo& changes);
  void SetKills(const Receive_Event_Serverkill_Info& kills);
  void Complete(const Receive_Event_Complete& claimed);
  // Stores whether the roulette's next draw is free. Returns true if that has changed.
  bool SetFreePlays(const Receive_Event_Roulette6_Info& info);

  const std::vector<EventInfo>& All() const { return table.lst_event; }
  const EventInfo* Find(std::uint32_t eventID) const;
  bool IsOn(const EventInfo& event) const; // returns true if the event runs today for this player
  // Returns the tab's events that the player can see now, in the order of display.
  std::vector<const EventInfo*> Listed(eEventTab tab) const;
  bool HasReward(const EventInfo& event) const; // returns true if a reward or a free draw waits
  bool HasReward(eEventTab tab) const;
  // Picture behind the event's panel; empty if there is none.
  std::string PictureOf(const EventInfo& event) const;

  // `DefinitionOf` and `MissionsOf` are for events that consist of goals. The first definition contains the
  // event's title and texts.
  const CSPACKET_TABLE_EVENT_COMMON_INFO* DefinitionOf(const EventInfo& event) const;
  std::vector<EventMissionSlot> MissionsOf(const EventInfo& event) const;

  // `AttendanceOf` and the next two functions are for events that reward each of seven days on which the
  // player comes, and then all seven together.
  const CSPACKET_TABLE_EVENT_ATTEND_7DAY* AttendanceOf(const EventInfo& event) const;
  int DaysAttended(const EventInfo& event) const;
  std::vector<EventRewardInfo> AttendanceRewards(const EventInfo& event) const;

  // `DayMissionsOf` and the next functions are for events that last seven days and have goals for each day.
  const CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY* DayMissionsOf(const EventInfo& event) const;
  int TodayOf(const EventInfo& event) const; // number of the day, from 1; 0 before the event begins
  std::vector<EventMissonDayContainer> DaysOf(const EventInfo& event) const;
  EventRewardInfo FinalRewardOf(const EventInfo& event) const;

 private:
  bool IsShown(const EventInfo& event) const;
  bool HasProgress(const EventInfo& event) const;
  const CSPACKET_EVENT_ATTEND_MISSION* DayProgressOf(const EventInfo& event) const;
  const CSPACKET_EVENT_ATTEND* AttendProgressOf(const EventInfo& event) const;
  void SetProgressOf(EventMissionSlot& mission) const;

  Receive_Event_TableInfo table;
  Receive_Event_Info progress; // progress in events; for missions, read `missions` instead
  std::map<std::pair<std::uint32_t, std::uint32_t>, CSPACKET_EVENT_MISSION> missions; // by event and mission
  std::map<std::uint32_t, Receive_Event_Serverkill_Info> serverKills;
  std::set<std::uint32_t> freeRoulettes; // events whose next draw is free
};

// Claims one reward. In the private lobby and the guild's lobby, only shows the player a message.
void ClaimEvent(std::uint32_t eventID, int day, std::uint32_t missionID);
// Returns the text for a key. If the server has sent a text instead of a key, returns it unchanged.
std::string EventText(const std::string& text);
// Converts the server's seconds into the date on which an event begins or ends.
DateTime EventDate(std::uint64_t seconds);
