#pragma once
#include "engine/base/enum_names.h"

// The kind of single play that a stage belongs to.
NAMED_ENUM(E_StageEventType, std::int32_t, THEME, WARRIOR_THEME, MACHO_THEME, ARCHER_THEME, SORCERER_THEME,
           STORY, BONUS, WARRIOR, MACHO, ARCHER, SORCERER, RAID, GUILD, ORDEAL, PVE, WAYOFASCETICISM, SEAL,
           TUTORIAL, NONE)
