#pragma once
#include "engine/base/enum_names.h"

// A rank in a guild; the last one is that of an outsider.
enum class GuildPosion : std::int32_t { MEMBER, SUBLEADER, LEADER, NUM };

// Whom a guild admits: everyone ("A" in the messages), players that it approves ("M"), or nobody ("B").
NAMED_ENUM(ApplyState, std::int32_t, NONE, FREE, CHECK, STOP)

// The kinds of units with which a guild goes to war.
enum class GuildStrengthType : std::int32_t { None, General, Tower, Soldier };
