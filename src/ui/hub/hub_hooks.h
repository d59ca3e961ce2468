#pragma once
#include <cstdint>

#include "core/helpers/hook.h"
#include "engine/base/ref.h"

class SceneObject;
enum class eEventDelegate : std::int32_t;

// Questions of the shared windows to the game above them. The file that knows the answer defines the hook.

inline constinit Hook<bool()> IsLessonRunning;
inline constinit Hook<bool()> IsPrivateLobby;

inline constinit Hook<void(std::int32_t item, Ref<SceneObject> beside)> DescribeItem;

// The back key.
inline constinit Hook<bool()> IsPurchasePending; // the back key does nothing until the purchase has ended
inline constinit Hook<bool()> CloseScanSetting; // returns false if it isn't open
inline constinit Hook<bool()> CloseSmallBag; // returns false if it isn't open
inline constinit Hook<void()> LeaveByBackKey; // called when no window is left to close
// Returns true near a smith or boss guide, who offers his services on a card.
inline constinit Hook<bool()> IsTownsmanNear;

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
inline constinit Hook<void()> OpenGuildLobby;
inline constinit Hook<void()> RefreshMenuDot; // of the button that opens the menu
inline constinit Hook<void()> ForgetBetterEquipment; // called when the player looks at his equipment
