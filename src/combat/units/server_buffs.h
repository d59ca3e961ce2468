#pragma once
#include "engine/scene/component.h"

enum class StateAttribute : std::int32_t;

// Interface to the buffs that the server has given a unit in a town or field.
class ServerBuffs : public Component {
 public:
  virtual bool CheckBuff(StateAttribute state) const = 0;
};
