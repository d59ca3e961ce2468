#pragma once
#include "core/helpers/hook.h"

enum class E_UIResultDungeon : std::int32_t;

// Functions that towns and fields call. Code in higher directories defines them.

// Adapt the panels of features to the scene in which the player has arrived, in this order.
inline constinit Hook<void()> AdaptFreeBattleHud, AdaptExits, AdaptShortcuts, AdaptQuestTracker,
    AdaptPartyPanel;

// Ends the search for partners before the party moves. Returns false if the party is already moving.
inline constinit Hook<bool()> BeginPartyMove;

// Dungeons. The dialog asks the player whether to go through that portal.
inline constinit Hook<void(int portal)> OpenDungeonDialog;
inline constinit Hook<void()> CloseDungeonSignBoard;
inline constinit Hook<void(E_UIResultDungeon type)> ShowDungeonResult;
inline constinit Hook<void()> HideDungeonResult;

// Windows.
inline constinit Hook<void()> OpenScanTab; // shows the result of a scan for enemies
inline constinit Hook<void()> OpenQuestTab; // shows the quest tracker, if the party's panel hides it
inline constinit Hook<void()> OpenGachaBag; // opens the bag of boxes, or closes it if it is open
inline constinit Hook<void()> OpenVehicleWindow;
inline constinit Hook<void()> OpenGuildWar, OpenGuildTowers;
inline constinit Hook<void()> OpenGuildDonation; // a member gives gold or gems to his guild there
// Suggests ways to grow stronger to a hero who has been revived. Returns false in scenes where players fight
// each other, which have no such window.
inline constinit Hook<bool()> ShowDeathGuide;
