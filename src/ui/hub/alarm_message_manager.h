#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "core/events/callbacks.h"
#include "engine/scene/component.h"

struct QuestInfo;

// What an alarm tells of.
enum class eAlarmGroup : std::int32_t { CENTER_LEVELUP = 14 };

// When an alarm makes room for the next one.
enum class eDialogType : std::int32_t { ONLY_TIME, RESPONSE_WAIT, SPECIAL_EVENT, ONCE_PLAY };

// Shows one alarm after the other.
class AlarmMessageManager : public Component {
 public:
  static inline Ref<AlarmMessageManager> instance;

  void AllStopAlarm() {}
  void Start_Alarm(eAlarmGroup /*group*/, eDialogType /*type*/, const std::string& /*message*/ = {},
                   std::shared_ptr<QuestInfo> /*quest*/ = {}, VoidVoidDelegate /*callback*/ = {},
                   int /*nextLevel*/ = 0, int /*eventId*/ = 0) {}
};
