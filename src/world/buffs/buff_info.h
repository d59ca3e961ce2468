#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/math.h"
#include "tables/rows/kinds/state_attribute.h"

// A rate is counted in ten-thousandths.
enum class E_BUFF_VALUE_TYPE : std::int32_t { RATE, VALUE };

// The buffs that set a fixed state, whatever their rows list.
enum class E_SPECIAL_BUFF : std::int32_t {
  DEMONFORM = 1,
  AGGRO = 10021,
  RAGE_MODE_1 = 20001,
  RAGE_MODE_2,
  BARRIER,
  RAGE_MODE_3
};

// One state of a buff, as its handlers get it.
struct BuffInfo {
  std::int32_t buffID = 0;
  StateAttribute buffType = StateAttribute::NONE;
  E_BUFF_VALUE_TYPE buffValueType = E_BUFF_VALUE_TYPE::RATE;
  Vec3 pos{0};
  Vec2 dir{0};
  std::uint32_t durationTime = 0; // seconds
  float value = 0; // of a tick, its damage
  std::string message{}; // a text; of a zone's buff, its key
  bool showMessage = true;
};

using BuffApplyFunction = std::function<void(const BuffInfo&)>;
using BuffReleaseFunction = std::function<void(StateAttribute)>;

// What a state does to a unit. Time and value are those of its last application, by whichever buff.
struct BuffFunction {
  BuffApplyFunction applyFunc;
  BuffReleaseFunction releaseFunc;
  BuffApplyFunction updateFunc; // at each tick of the server
  float durationTime = 0;
  float value = 0;
};
