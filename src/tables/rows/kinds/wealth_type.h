#pragma once
#include "engine/base/enum_names.h"

// Currencies and tickets, by their table ids.
NAMED_ENUM(WealthType, std::int32_t, None = 0, GatchaTicket = 34001001, Gold = 50000001, Crystal, AP,
           SkillPoint, DayChallenge, EXP, StatPoint, GuildPoint, GuildEXP, Cash, Mileage, PKGold, MinePoint,
           PKPoint = 50000019, guild_gold = 50000051, guild_seal, guild_Contribution, Ferl,
           StoryTicket = 56001001, DayDungeonTicket = 56002001, InfiniteTicket = 56003001,
           EliteDungeonTicket = 56004001, HeroCombatTicket = 56005001, MemorialStone = 60000001)
