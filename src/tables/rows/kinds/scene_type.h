#pragma once
#include "engine/base/enum_names.h"

// The kind of a scene.
NAMED_ENUM(E_SceneType, std::int32_t, NONE, PRIVATELOBBY, LOBBY, GUILDLOBBY, BASE, FIELD, ADEVENTURE,
           SEALSTONE, DUNGEON, PERFORM, INFERNO, MUTU, GUILD, GUILD_RAID, QUESTWARP = 100, MAX)

// The kind of a field.
NAMED_ENUM(E_FIELDSCENE_SUBTYPE, std::int32_t, NONE, MINE, PVP, CASTLE, BOSS_EVENT, SEVER_BATTLE)
