#include "ui/hub/alarm_message_manager.h"

#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "player/account/played_stage.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"

COMPONENT(AlarmMessageManager);

namespace {

constexpr double checkInterval = 0.1;
constexpr float untilStopped = 9999;

// Seconds, by group.
constexpr std::array<float, static_cast<std::size_t>(eAlarmGroup::MAX)> arrayAlarmTime{
    0, 5, 7, 3, untilStopped, untilStopped, 60, 60, 1, untilStopped, 0, 2, 5, 8, 2.4f, 2.4f, 1, 1, 1, 1};

// Returns true if the player can't go to unlocked content from here (in a stage, its lobby or a raid), or
// wouldn't read about it (on the loading page).
bool IsElsewhere() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  return PlayedStage::type != E_StageEventType::NONE || ActiveScene() == SceneName::LOADING ||
         scene == E_SceneType::DUNGEON || scene == E_SceneType::GUILD_RAID;
}

// Returns true if the alarm can't be shown yet. Nothing interrupts the epilogue or the announcement of other
// content. The level-up comes before the news about the new level. Missions and unlocked content would lead
// the player away from an open window. Quest, episode and level banners would pass unseen behind it.
bool Waits(const AlarmUnit& alarm) {
  using enum eAlarmGroup;
  if (IsOpen(Page::Epilogue)) return true;
  if (alarm._eGroup <= ALARM_UNLOCK && AlarmMessageManager::instance().isShowingUnlocked) return true;
  if (alarm._eGroup == ALARM_UNLOCK && (IsElsewhere() || IsAreaNameShown())) return true;
  if ((alarm._eGroup == ALARM_UNLOCK || alarm._eGroup == ALARM_GUEST_LEVELUP) && IsLevelUpComing())
    return true;
  if (alarm._eGroup <= ALARM_UNLOCK) return IsAnythingOpen() || !MayBeInterrupted();
  return alarm._eGroup >= CENTER_QUESTCOMPLETE && alarm._eGroup <= CENTER_EPISODE_END && IsWindowOpen();
}

// Returns the most important alarm that can be shown now, or null.
std::shared_ptr<AlarmUnit> FirstReady(std::span<const std::shared_ptr<AlarmUnit>> alarms) {
  const auto next = std::ranges::find_if_not(alarms, [](const auto& alarm) { return Waits(*alarm); });
  return next == alarms.end() ? nullptr : *next;
}

bool IsInCenter(const AlarmUnit& alarm) {
  return alarm._eGroup >= eAlarmGroup::CENTER_QUESTCOMPLETE &&
         alarm._eGroup <= eAlarmGroup::CENTER_LEVELUP_RESTORE;
}

} // namespace

AlarmMessageManager& AlarmMessageManager::instance() {
  return instance_ ? *instance_ : NewObject("AlarmMessageManager").Add<AlarmMessageManager>();
}

void AlarmMessageManager::Describe(Kind<AlarmMessageManager>& kind) {
  kind.Operation("UpdatePopUP", &AlarmMessageManager::UpdatePopUP);
}

bool AlarmMessageManager::HasNews() const {
  // Unlocked content that waits for the end of another announcement is no news yet.
  return std::ranges::any_of(alarms, [this](const auto& alarm) {
    return IsInCenter(*alarm) ||
           (alarm->_eGroup == eAlarmGroup::ALARM_UNLOCK && (alarm == topAlarmUnit || !isShowingUnlocked));
  });
}

bool AlarmMessageManager::IsTellingInCenter() const {
  return isShowPopUP && topAlarmUnit && IsInCenter(*topAlarmUnit);
}

bool AlarmMessageManager::ShowsBanner() const {
  return IsTellingInCenter() ||
         (isShowPopUP && topAlarmUnit && topAlarmUnit->_eGroup == eAlarmGroup::ALARM_UNLOCK);
}

void AlarmMessageManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance_)) Object().Destroy();
}

float AlarmMessageManager::GetAlarm_Time(eAlarmGroup group) {
  const auto index = static_cast<std::size_t>(group);
  return index < arrayAlarmTime.size() ? arrayAlarmTime[index] : 0;
}

void AlarmMessageManager::Start_Alarm(eAlarmGroup group, eDialogType type, const std::string& message,
                                      std::shared_ptr<QuestInfo> quest, VoidVoidDelegate callback,
                                      int nextLevel, int eventId) {
  Queue({._eGroup = group,
         ._eType = type,
         ._message = message,
         .questInfo = std::move(quest),
         .delegateFunc = std::move(callback),
         .nextLevel_SingleDungeon = nextLevel,
         .delegateEventId = eventId});
}

void AlarmMessageManager::Start_Alarm(eAlarmGroup group, eDialogType type, int episode, int currentStep,
                                      int maxStep, std::shared_ptr<QuestInfo> quest,
                                      VoidVoidDelegate callback, int nextLevel) {
  Queue({._eGroup = group,
         ._eType = type,
         ._episode_RefID = episode,
         ._episode_currentStep = currentStep,
         ._episode_maxStep = maxStep,
         .questInfo = std::move(quest),
         .delegateFunc = std::move(callback),
         .nextLevel_SingleDungeon = nextLevel});
}

void AlarmMessageManager::Queue(AlarmUnit alarm) {
  using enum eAlarmGroup;
  if (alarm._eGroup == NONE) return;
  if (!alarms.empty() && alarms[0]->_eType == eDialogType::ONCE_PLAY) Stop_Alarm(alarms[0]->_eGroup);
  alarm._lifeTime = GetAlarm_Time(alarm._eGroup);
  if (alarm._eGroup == CENTER_LEVELUP || alarm._eGroup == CENTER_LEVELUP_RESTORE) NoteLevels(alarm);
  const auto turn = std::ranges::upper_bound(alarms, alarm._eGroup, std::greater(), &AlarmUnit::_eGroup);
  alarms.insert(turn, std::make_shared<AlarmUnit>(std::move(alarm)));
  PickUpPriority();
}

void AlarmMessageManager::PickUpPriority() {
  const auto next = FirstReady(alarms);
  if (topAlarmUnit && next && next->_eGroup > topAlarmUnit->_eGroup) {
    CancelCalls();
    isChecking = false;
    TakeDown(); // the alarm stays in the queue, and is shown again at its turn
  }
  if (!topAlarmUnit && !alarms.empty()) topAlarmUnit = alarms.front();
  if (!std::exchange(isChecking, true)) CallRepeating("UpdatePopUP", 0, checkInterval);
}

std::shared_ptr<AlarmUnit> AlarmMessageManager::Priority_Peek() {
  return isShowPopUP ? nullptr : FirstReady(alarms);
}

void AlarmMessageManager::UpdatePopUP() {
  const std::shared_ptr<AlarmUnit> next = Priority_Peek();
  if (!next) return;
  topAlarmUnit = next;
  if (next->_eGroup == eAlarmGroup::ALARM_UNLOCK) {
    unlocked = eEventDelegate{next->delegateEventId};
    lastUnlockAlarm = next;
  }
  DisplayAlarm();
}

void AlarmMessageManager::DisplayAlarm() {
  isShowPopUP = true;
  // Keep the alarm alive: opening its window closes other windows, and these may remove it.
  const std::shared_ptr<AlarmUnit> alarm = topAlarmUnit;
  const bool isOpen = OpenAlarmWindow(*alarm);
  if (topAlarmUnit != alarm) return;
  isShowPopUP = isOpen; // if the window can't open yet, it is tried again
  if (isOpen) StartRoutine(CloseAfterLifetime());
}

Routine AlarmMessageManager::CloseAfterLifetime() {
  const eDialogType type = topAlarmUnit->_eType;
  const float lifeTime = topAlarmUnit->_lifeTime;
  if (type == eDialogType::ONLY_TIME || type == eDialogType::ONCE_PLAY) co_await Seconds(lifeTime);
  if (type == eDialogType::ONLY_TIME)
    LogMgr::Log(LogEnum::Default, "[TimeDelta] WaitForSeconds {}", lifeTime);
  // Don't close the window of unlocked content here: its banner opens a panel, which closes itself.
  if (topAlarmUnit->_eGroup == eAlarmGroup::ALARM_UNLOCK)
    std::erase(alarms, std::exchange(topAlarmUnit, nullptr));
  EndTopAlarm();
}

void AlarmMessageManager::EndTopAlarm() {
  std::erase(alarms, topAlarmUnit);
  TakeDown();
}

// Hides the alarm that is shown. Its window closes last, because the callback may start or stop alarms.
void AlarmMessageManager::TakeDown() {
  StopAllRoutines();
  isShowPopUP = false;
  if (const auto alarm = std::exchange(topAlarmUnit, nullptr)) CloseAlarmWindow(*alarm);
}

void AlarmMessageManager::Stop_Alarm(eAlarmGroup group) {
  if (topAlarmUnit && topAlarmUnit->_eGroup == group) EndTopAlarm();
}

void AlarmMessageManager::Stop_NPC_Alarm(eAlarmGroup group) {
  using enum eAlarmGroup;
  if (group == ALARM_NPC_SMITH || group == ALARM_NPC_BOSSINFO || group == ALARM_NPC_STORAGE) Withdraw(group);
}

void AlarmMessageManager::DeleteAlarm(eAlarmGroup group) {
  std::erase_if(alarms, [=, this](const auto& alarm) {
    const bool isOnShow = isShowPopUP && alarm == topAlarmUnit;
    return !isOnShow && alarm->_eGroup == group;
  });
  if (!isShowPopUP) topAlarmUnit = alarms.empty() ? nullptr : alarms.front();
}

void AlarmMessageManager::Withdraw(eAlarmGroup group) {
  RemoveFirstOf(group);
  Stop_Alarm(group);
}

void AlarmMessageManager::NoteVisit(eEventDelegate content) {
  const auto tellsOfIt = [content](const std::shared_ptr<AlarmUnit>& alarm) {
    return alarm->_eGroup == eAlarmGroup::ALARM_UNLOCK && eEventDelegate{alarm->delegateEventId} == content;
  };
  std::erase_if(alarms, tellsOfIt);
  const bool isTold = lastUnlockAlarm && tellsOfIt(lastUnlockAlarm);
  if (topAlarmUnit && tellsOfIt(topAlarmUnit)) {
    TakeDown();
  } else if (isTold && isShowingUnlocked) {
    CloseAlarmWindow(*lastUnlockAlarm);
  }
  if (isTold) lastUnlockAlarm = nullptr;
}

void AlarmMessageManager::AllStopAlarm(bool keepsUnlocked) {
  CancelCalls();
  isChecking = false;
  std::erase_if(alarms, [keepsUnlocked](const auto& alarm) {
    return !keepsUnlocked || alarm->_eGroup != eAlarmGroup::ALARM_UNLOCK;
  });
  // If the change of scene has closed the panel of unlocked content, announce that content again.
  if (keepsUnlocked && isShowingUnlocked && lastUnlockAlarm &&
      std::ranges::count(alarms, lastUnlockAlarm) == 0)
    alarms.insert(alarms.begin(), lastUnlockAlarm);
  TakeDown();
  if (!alarms.empty()) PickUpPriority();
}

void AlarmMessageManager::RemoveFirstOf(eAlarmGroup group) {
  const auto alarm = std::ranges::find(alarms, group, &AlarmUnit::_eGroup);
  if (alarm != alarms.end()) alarms.erase(alarm);
}
