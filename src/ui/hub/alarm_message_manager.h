#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/events/callbacks.h"
#include "core/helpers/hook.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
enum class eEventDelegate : std::int32_t;
struct QuestInfo;

// What an alarm tells of. A later one goes before an earlier one.
enum class eAlarmGroup : std::int32_t {
  NONE,
  ALARM_MISSION,
  ALARM_UNLOCK,
  ALARM_OVERHUNT,
  ALARM_NPC_SMITH,
  ALARM_NPC_BOSSINFO,
  ALARM_FRIEND_INVITE,
  ALARM_RAID_INVITE,
  ALARM_GUEST_LEVELUP,
  ALARM_NPC_STORAGE,
  ALARM_ETC3,
  CENTER_QUESTCOMPLETE,
  CENTER_EPISODE,
  CENTER_EPISODE_END,
  CENTER_LEVELUP,
  CENTER_LEVELUP_RESTORE,
  ALARM_NPC_POTIONSTORE,
  ALARM_NPC_EQUIPMENTSTORE,
  ALARM_NPC_GOLDSTORE,
  ALARM_NPC_GUILDSTORE,
  MAX,
};

// When an alarm makes room: after its lifetime, at once (the next two), or also for any new alarm.
enum class eDialogType : std::int32_t { ONLY_TIME, RESPONSE_WAIT, SPECIAL_EVENT, ONCE_PLAY };

struct AlarmUnit {
  void Reset() { *this = {}; }

  eAlarmGroup _eGroup = eAlarmGroup::NONE;
  eDialogType _eType = eDialogType::ONLY_TIME;
  float _lifeTime = 3;
  std::string _message{};
  int _episode_RefID = 0, _episode_currentStep = 0, _episode_maxStep = 0;
  std::shared_ptr<QuestInfo> questInfo{};
  VoidVoidDelegate delegateFunc{}; // for an achievement's banner, or for when a level-up closes
  int nextLevel_SingleDungeon = 0; // the level reached in a stage
  int previousLevel = 0, reachedLevel = 0; // of a level-up: by its turn the hero may have risen again
  int delegateEventId = 0; // what is unlocked
};

// Shows one alarm at a time, that of the highest group first. What each looks like is in alarm_windows.cpp.
class AlarmMessageManager : public Component {
 public:
  // Makes one if there is none.
  static AlarmMessageManager& instance();

  static void Describe(Kind<AlarmMessageManager>& kind);
  void OnCreate() override;

  void Start_Alarm(eAlarmGroup group, eDialogType type, const std::string& message = {},
                   std::shared_ptr<QuestInfo> quest = {}, VoidVoidDelegate callback = {}, int nextLevel = 0,
                   int eventId = 0);
  void Start_Alarm(eAlarmGroup group, eDialogType type, int episode, int currentStep, int maxStep,
                   std::shared_ptr<QuestInfo> quest, VoidVoidDelegate callback = {}, int nextLevel = 0);
  // Only if it is the one on show.
  void Stop_Alarm(eAlarmGroup group);
  // Those that wait, when the player has opened by himself what they would tell of.
  void DeleteAlarm(eAlarmGroup group);
  // Shown or waiting: what it tells of is over.
  void Withdraw(eAlarmGroup group);
  // Who has found that content needn't be told any more that it is unlocked.
  void NoteVisit(eEventDelegate content);
  // The same for the smith's, boss guide's or storage's only.
  void Stop_NPC_Alarm(eAlarmGroup group);
  void AllStopAlarm(bool keepsUnlocked = false); // to tell of it in the next scene
  static float GetAlarm_Time(eAlarmGroup group);
  // A reward, an episode, a new level or what that unlocks is on show, or waits for its turn.
  bool HasNews() const;
  bool IsTellingInCenter() const; // of a reward, an episode or a new level
  bool ShowsBanner() const; // of these, or of what is unlocked

  std::shared_ptr<AlarmUnit> Priority_Peek(); // none while an alarm is on show

  static void EndPopup_LevelUp();

  eEventDelegate unlocked{}; // the content that was told of last
  bool isShowingUnlocked = false; // by its banner, or the panel behind that

 private:
  static inline Ref<AlarmMessageManager> instance_;

  void Queue(AlarmUnit alarm);
  void PickUp_Priority();
  void UpdatePopUP();
  void DisplayAlarm();
  Routine TimeDelta();
  void EndTopAlarm();
  void TakeDown();
  void RemoveFirstOf(eAlarmGroup group);

  std::vector<std::shared_ptr<AlarmUnit>> list_alarm; // in the order of their turns
  std::shared_ptr<AlarmUnit> topAlarmUnit, lastUnlockAlarm;
  bool isShowPopUP = false, isChecking = false;
};

// What each group of alarms opens and closes. The functions are defined in alarm_windows.cpp.

// Notes which level the hero has reached, and which one he had before.
inline constinit Hook<void(AlarmUnit& alarm)> NoteLevels;
// Returns false if the alarm can't be shown now; its time doesn't run then.
inline constinit Hook<bool(const AlarmUnit& alarm)> OpenAlarmWindow;
inline constinit Hook<void(AlarmUnit& alarm)> CloseAlarmWindow;
