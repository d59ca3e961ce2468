#pragma once
#include <memory>
#include <optional>
#include <string_view>

#include "core/helpers/hook.h"
#include "player/account/autopilot_status.h"
#include "protocol/guild/guild_war_state.h"

enum class eEventDelegate : std::int32_t;

// What the main menu and the shortcut menu both do before they act.

// True while the party is about to move; the player is told.
bool BlockedByPartyMove();
// True where no other content can be entered from; the player is told.
inline constinit Hook<bool()> BlockedByGameMode;
// Whether the hero's level opens that entry of the main menu.
bool IsOpenAtLevel(eEventDelegate content);
// From which level on it is open. For mounts also what brings the first one.
inline constinit Hook<void(eEventDelegate content)> ShowUnlockLevel;
// Whether the player is in a guild; if not, or if his party is about to move, he is told. His hero stops.
bool RequireGuild();
// Whether the guild's tower is known and not at war; if not, the player is told.
bool MayManageGuildStrength(std::optional<GuildWarState> towerState);
// He no longer walks by himself.
void StopHeroNavigation(eSTATUSPLAYER_AUTOPILOT reason = eSTATUSPLAYER_AUTOPILOT::SCENE_CHANGE);
// The page of a row of the table of help pages.
void OpenHelperPage(int row, std::string_view titleKey = {});
inline constexpr int noticePage = 53, communityPage = 54, socialPage = 55;
