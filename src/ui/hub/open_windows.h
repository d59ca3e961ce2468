#pragma once
#include <string_view>

#include "core/events/window_open.h"
#include "engine/scene/object.h"

// All windows and popups, taken together.

void GoBack(); // what the back key does
bool CanGoBack(); // while that would close something
void CloseUIAll();
void SupportUIClose(); // all that would lie below a tutorial
void AllClose(); // all that lies over the scene, before it changes
// Returns true while a window is open that the back key closes.
inline constinit Hook<bool()> IsAnythingOpen;
// Any for which a hero who walks by himself waits: the next scene would shut it under the player's finger.
// Offers, and the way points that he stands at, come unasked and hold nobody up.
bool IsPageOpen();
bool IsPopupOpen();
bool IsScreenCovered(); // by a window
// A copy of the template, where windows lie; none when there is no such template.
inline constinit Hook<Ref<SceneObject>(std::string_view path)> CreateWindow;
// The back key does nothing while that object is shown, however it goes.
void DisableBackKeyWhile(SceneObject& whileShown);
// False while something plays that the player must see to its end.
bool MayBeInterrupted();
