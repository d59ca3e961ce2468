#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/math.h"
#include "tables/rows/kinds/state_attribute.h"

// How a buff's value is counted. A rate is in ten-thousandths.
enum class E_BUFF_VALUE_TYPE : std::int32_t { RATE, VALUE };

// Buffs that set one fixed state, whatever statuses their rows list.
enum class E_SPECIAL_BUFF : std::int32_t {
  DEMONFORM = 1,
  AGGRO = 10021,
  RAGE_MODE_1 = 20001,
  RAGE_MODE_2,
  BARRIER,
  RAGE_MODE_3
};

// One state of a buff, as its handlers receive it.
struct BuffInfo {
  std::int32_t buffID = 0;
  StateAttribute buffType = StateAttribute::NONE;
  E_BUFF_VALUE_TYPE buffValueType = E_BUFF_VALUE_TYPE::RATE;
  Vec3 pos{0};
  Vec2 dir{0};
  std::uint32_t durationTime = 0; // seconds
  float value = 0; // strength; for a tick, its damage
  std::string message{}; // text to show; for a zone's buff, the key of the text
  bool showMessage = true;
};

using BuffApplyFunction = std::function<void(const BuffInfo&)>;
using BuffReleaseFunction = std::function<void(StateAttribute)>;

// The effect of a state on a unit. `durationTime` and `value` are those of the buff that applied the state
// last.
struct BuffFunction {
  BuffApplyFunction applyFunc;
  BuffReleaseFunction releaseFunc;
  BuffApplyFunction updateFunc; // runs at each tick that the server sends
  float durationTime = 0;
  float value = 0;
};
