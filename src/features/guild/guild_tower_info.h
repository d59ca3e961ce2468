#pragma once
#include "protocol/guild/guild_war_state.h"

// The guild's towers, as the server last told.
// Not built yet.
struct RES_GUILD_TOWER_INFO {
  GuildWarState State = GuildWarState::NONE;
};
