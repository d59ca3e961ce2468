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

// Subject of an alarm. The last ones in this list are shown first.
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

// When an alarm ends. ONLY_TIME: after its lifetime. ONCE_PLAY: after its lifetime, or as soon as there is a
// new alarm. RESPONSE_WAIT and SPECIAL_EVENT: as soon as its window has opened.
enum class eDialogType : std::int32_t { ONLY_TIME, RESPONSE_WAIT, SPECIAL_EVENT, ONCE_PLAY };

struct AlarmUnit {
  void Reset() { *this = {}; } // nothing calls this

  eAlarmGroup _eGroup = eAlarmGroup::NONE;
  eDialogType _eType = eDialogType::ONLY_TIME;
  float _lifeTime = 3;
  std::string _message{};
  int _episode_RefID = 0, _episode_currentStep = 0, _episode_maxStep = 0;
  std::shared_ptr<QuestInfo> questInfo{};
  VoidVoidDelegate delegateFunc{}; // passed to an achievement's banner, or called when a level-up closes
  int nextLevel_SingleDungeon = 0; // the level reached in a stage
  // Levels before and after a level-up, since the hero may rise again before the alarm is shown.
  int previousLevel = 0, reachedLevel = 0;
  int delegateEventId = 0; // the unlocked content, as an eEventDelegate
};

// Shows one alarm at a time, that of the highest group first. The window of each group is in
// alarm_windows.cpp.
class AlarmMessageManager : public Component {
 public:
  // Creates the manager on first use.
  static AlarmMessageManager& instance();

  static void Describe(Kind<AlarmMessageManager>& kind);
  void OnCreate() override;

  void Start_Alarm(eAlarmGroup group, eDialogType type, const std::string& message = {},
                   std::shared_ptr<QuestInfo> quest = {}, VoidVoidDelegate callback = {}, int nextLevel = 0,
                   int eventId = 0);
  void Start_Alarm(eAlarmGroup group, eDialogType type, int episode, int currentStep, int maxStep,
                   std::shared_ptr<QuestInfo> quest, VoidVoidDelegate callback = {}, int nextLevel = 0);
  // Ends the group's alarm only if it is shown now.
  void Stop_Alarm(eAlarmGroup group);
  // Removes the group's waiting alarms. Call this when the player has opened by himself what they announce.
  void DeleteAlarm(eAlarmGroup group);
  // Removes the group's alarm, whether it is shown or waits, because its subject is over.
  void Withdraw(eAlarmGroup group);
  // Removes the announcement that this content is unlocked, because the player has found it.
  void NoteVisit(eEventDelegate content);
  // Removes the alarm of the smith, the boss guide or the storage. Ignores other groups.
  void Stop_NPC_Alarm(eAlarmGroup group);
  // `keepsUnlocked` keeps announcements of unlocked content for the next scene.
  void AllStopAlarm(bool keepsUnlocked = false);
  static float GetAlarm_Time(eAlarmGroup group);
  // Returns true if a reward, an episode, a new level or unlocked content is shown or waits.
  bool HasNews() const;
  bool IsTellingInCenter() const; // returns true while a reward, an episode or a new level is shown
  // Returns true while a reward, an episode, a new level or unlocked content is shown.
  bool ShowsBanner() const;

  std::shared_ptr<AlarmUnit> Priority_Peek(); // returns null while an alarm is shown

  static void EndPopup_LevelUp();

  eEventDelegate unlocked{}; // content that was announced last
  bool isShowingUnlocked = false; // true while the banner or the panel of unlocked content is shown

 private:
  static inline Ref<AlarmMessageManager> instance_;

  void Queue(AlarmUnit alarm);
  void PickUpPriority();
  void UpdatePopUP();
  void DisplayAlarm();
  Routine CloseAfterLifetime();
  void EndTopAlarm();
  void TakeDown();
  void RemoveFirstOf(eAlarmGroup group);

  std::vector<std::shared_ptr<AlarmUnit>> alarms; // in the order in which they will be shown
  std::shared_ptr<AlarmUnit> topAlarmUnit, lastUnlockAlarm;
  bool isShowPopUP = false, isChecking = false;
};

// These hooks open and close the window of an alarm. They are defined in alarm_windows.cpp.

// Stores in the alarm which level the hero has reached, and which one he had before.
inline constinit Hook<void(AlarmUnit& alarm)> NoteLevels;
// Returns true if a monster's reward has brought a new level, but the client hasn't shown the monster's death
// yet. The level-up is shown with that death.
inline constinit Hook<bool()> IsLevelUpComing;
// Returns false if the alarm can't be shown now; its time doesn't run then.
inline constinit Hook<bool(const AlarmUnit& alarm)> OpenAlarmWindow;
inline constinit Hook<void(AlarmUnit& alarm)> CloseAlarmWindow;
