/*
 * Lists the kinds of unit that stats can belong to.
 */
#pragma once
#include "engine/base/enum_names.h"

NAMED_ENUM(UnitDataType, std::int32_t, NONE, PLAYER, MONSTER, AI_PLAYER, BOSS, GUARDIAN)
