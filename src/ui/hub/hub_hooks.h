#pragma once
#include <cstdint>

#include "core/helpers/hook.h"
#include "engine/base/ref.h"

class SceneObject;
enum class eEventDelegate : std::int32_t;

// What the shared windows ask of the game above them. The class that knows the answer sets each hook.

inline constinit Hook<bool()> IsLessonRunning;
inline constinit Hook<bool()> IsPrivateLobby;

inline constinit Hook<void(std::int32_t item, Ref<SceneObject> beside)> DescribeItem;

// The back key.
inline constinit Hook<bool()> IsPurchasePending; // the back key waits for it
inline constinit Hook<bool()> CloseScanSetting; // returns false if it isn't open
inline constinit Hook<bool()> CloseSmallBag; // returns false if it isn't open
inline constinit Hook<void()> LeaveByBackKey; // nothing is left to close
inline constinit Hook<bool()> IsTownsmanNear; // a smith or boss guide, who offers his services on a card

// Alarms.
inline constinit Hook<bool()> IsHeroWalkingByItself;
inline constinit Hook<bool()> IsAreaNameShown;

// While a page is open.
inline constinit Hook<void(bool hidden)> HideChat;
inline constinit Hook<void(bool hidden)> HideJoystick;

// While the main menu is open.
inline constinit Hook<void(bool faded)> FadeHudForMenu;
inline constinit Hook<void()> RestartCoolTimesOfSkills;
inline constinit Hook<void(eEventDelegate entry)> RunMenuEntry;
inline constinit Hook<void()> GoToGuildLobby;
inline constinit Hook<void()> RefreshMenuDot; // of the button that opens the menu
inline constinit Hook<void()> ForgetBetterEquipment; // the player looks at his equipment
