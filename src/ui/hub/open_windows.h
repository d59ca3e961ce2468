#pragma once
#include <string_view>

#include "core/events/window_open.h"
#include "engine/scene/object.h"

// Functions for all windows and popups together.

void GoBack(); // does what the back key does
bool CanGoBack(); // returns true if `GoBack` would close something
void CloseUIAll();
void SupportUIClose(); // closes everything that would lie below a tutorial
void AllClose(); // closes everything that lies over the scene
// Closes also the questions that wait for the player, because the next scene is loaded. Nobody answers them.
void CloseForNextScene();
// Returns true while a window is open that the back key closes.
bool IsAnythingOpen();
// Returns true if a window is open for which a hero who walks automatically has to wait. The next scene would
// close it under the player's finger. Offers and the window of way points open without a request, so the hero
// doesn't wait for them.
bool IsPageOpen();
bool IsPopupOpen();
bool IsQuestionOpen(); // returns true if a popup asks the player to choose, or somebody talks
bool IsScreenCovered(); // returns true if a window covers the screen
// Adds a copy of the template to the object that holds all windows. Returns null if there is no such
// template.
Ref<SceneObject> CreateWindow(std::string_view path);
// Disables the back key while that object is shown. It works again once the object is hidden or destroyed.
void DisableBackKeyWhile(SceneObject& whileShown);
// Returns false while something is shown that the player has to see to its end.
bool MayBeInterrupted();
