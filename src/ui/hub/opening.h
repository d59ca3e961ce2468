#pragma once
#include <cstdint>
#include <string_view>

enum class NoticeType : std::int32_t;

// What the hub's openers share, and others with them. Whoever is told of something here may be missing.

// True without the world's connection, as in the private lobby; the player then reads that text.
bool RefusedOffline(std::string_view key);
// Any behind which the hero stands still.
bool IsWindowOpen();
// That or any other that the back key closes.
bool IsAnythingOpen();
// Any for which a hero who walks by himself waits: the next scene would shut it under the player's finger.
// Offers, and the way points that he stands at, come unasked and hold nobody up.
bool IsPageOpen();
void AdvanceTutorial();
void RefreshRedDot(NoticeType type);
// Whether the hero's level lets him trade with other players.
bool IsMarketUnlockLevel();
// The market at the kind of that item.
void OpenMarketFor(std::int32_t itemId);
// The shop's red dot, in both menus.
void MarkStore(bool on);
