#pragma once
#include "engine/base/enum_names.h"

// The kinds of single play, as the server numbers them.
NAMED_ENUM(SingleDungeonType, std::int32_t, NONE, STORY, TRIALTOWER, SEALSTONE, HEROCOMBAT, DAYDUNGEON,
           TUTORIAL = 9, MINE, PVP, CASTLE_AUCTION = 15, BOSS_EVENT, SEVER_BATTLE)
