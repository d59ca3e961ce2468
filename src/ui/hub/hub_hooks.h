#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

#include "core/helpers/hook.h"
#include "engine/base/ref.h"

class SceneObject;
enum class eEventDelegate : std::int32_t;

// Functions that the shared windows call. Code in higher directories defines them.

inline constinit Hook<bool()> IsLessonRunning;
inline constinit Hook<bool()> IsPrivateLobby;

inline constinit Hook<void(std::int32_t item, Ref<SceneObject> beside)> DescribeItem;
// Offers two ways to a point of the world map: on foot, or at once for tickets. Without `tickets`, the price
// is that of the point. The offer ends after some seconds; 0: never.
inline constinit Hook<void(std::string_view question, std::int32_t point, std::optional<int> tickets,
                           int seconds)>
    OfferWayTo;

// Hooks for the buttons at the top of the screen.
inline constinit Hook<void(bool shown)> ShowLostItemsButton;
// Shows or hides the buttons for limited offers, a new level's products, and the free battle.
inline constinit Hook<void()> RefreshOfferButtons;
// Show or hide the red dots of the shop and of the bag of boxes.
inline constinit Hook<void(bool on)> MarkShopButton, MarkBoxesButton;

// Hooks for the back key.
inline constinit Hook<bool()> IsPurchasePending; // the back key does nothing until the purchase has ended
inline constinit Hook<bool()> CloseScanSetting; // returns false if the scan settings aren't open
inline constinit Hook<void()> LeaveByBackKey; // called when no window is left to close
// Returns true near a smith or boss guide, who offers his services on a card.
inline constinit Hook<bool()> IsTownsmanNear;

inline constinit Hook<bool()> IsAreaNameShown;

// Called when a page opens or closes that hides these parts of the HUD.
inline constinit Hook<void(bool hidden)> HideChat;
// Shows the chat after the change to that scene, if the scene has a chat.
inline constinit Hook<void(std::string_view scene)> ResumeChat;
inline constinit Hook<void(bool hidden)> HideJoystick;

// Hooks for the main menu.
inline constinit Hook<void(bool faded)> FadeHudForMenu;
inline constinit Hook<void()> RestartCoolTimesOfSkills;
inline constinit Hook<void(eEventDelegate entry)> RunMenuEntry;
inline constinit Hook<void()> RefreshMenuDot; // updates the red dot of the button that opens the main menu
inline constinit Hook<void()> ShowBetterEquipment; // shows the mark for better equipment
inline constinit Hook<void()> ForgetBetterEquipment; // hides the mark for better equipment
