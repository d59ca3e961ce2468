#pragma once
#include <cstdint>

#include "engine/base/enum_names.h"

// Windows and actions that the slots of the main menu open. The table UI_MainCategory contains these numbers.
// NONE is the header of a group.
NAMED_ENUM(eEventDelegate, std::int32_t, NONE = 0, CHARACTER_CHANGE = 1, EQUIPMENT = 2, SKILL = 3,
           VEHICLE = 4, UPGRADE_CLASS = 5, ACHIEVEMENT = 6, STORE = 7, GUILD_LOBBY = 8,
           GUILDMANAGER_MYGUILD = 9, GUILDWAR = 10, GUILDWAR_STRENGTH = 11, GAMEOPTION = 12,
           DUNGEON_SINGLE = 13, FRIEND = 14, COLLECTION_BOOK = 15, RANK = 16, DAILYBOOK = 17, QUESTBOOK = 18,
           EVENT = 19, BOARD = 20, EXCHANGE_MARKET = 21, NORMAL_MAKE_ITEM = 22, SKILL_PASSIVE = 23,
           CALL_TITLE = 24, COSTUME = 25, SOULSTONE = 26, COMMUNITY = 27, ITEM_COLLECTION_BOOK = 28,
           JOURNAL_ITEM_BOOK = 29, BOSS_EVENT_DUNGEON = 30, SERVER_BATTLE = 31,
           INFINITY_DUNGEON_ITEM_BOOK = 33, PASS_SHOP = 34, PASS_ADMISSION = 35, EXIT = 999)
