#pragma once
#include <memory>
#include <optional>
#include <string_view>

#include "core/helpers/hook.h"
#include "player/account/autopilot_status.h"
#include "protocol/guild/guild_war_state.h"

enum class eEventDelegate : std::int32_t;

// Checks that the main menu and the shortcut menu make before they run an entry's action.

// Returns true if the party is about to move, and tells the player so.
inline constinit Hook<bool()> BlockedByPartyMove;
// Returns true if the player can't enter another game mode from here, and tells him why.
bool BlockedByGameMode();
// Returns true if the hero's level is high enough for that entry of the main menu.
bool IsOpenAtLevel(eEventDelegate content);
// Tells the player from which level on the entry is open. For mounts, also says how to get the first one.
void ShowUnlockLevel(eEventDelegate content);
// Stops the hero's automatic walk, and returns true if the player is in a guild. If he isn't, or if his party
// is about to move, tells him so and returns false.
bool RequireGuild();
// Returns true if the state of the guild's tower is known and the tower isn't at war. Otherwise tells the
// player why he can't manage it.
bool MayManageGuildStrength(std::optional<GuildWarState> towerState);
// Stops the hero's automatic walk.
void StopHeroNavigation(eSTATUSPLAYER_AUTOPILOT reason = eSTATUSPLAYER_AUTOPILOT::SCENE_CHANGE);
// Opens the help page of that row in the table of help pages.
void OpenHelperPage(int row, std::string_view titleKey = {});
inline constexpr int noticePage = 53, communityPage = 54;
