#pragma once
#include <vector>

#include "engine/host/window.h"
#include "engine/scene/object.h"

class TouchArea;

// A finger on the screen, or the mouse with a pressed button.
struct Touch {
  int number = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position; // pixels from the bottom left
  Vec2 moved; // pixels since the previous frame
  Ref<TouchArea> over; // touch area at this position, or null
};

// Returns the touches of this frame, including those that have ended in it. A touch has only one phase in
// each frame, so code that checks once per frame sees all phases.
const std::vector<Touch>& Touches();
// Returns interface units per pixel. Distances in these units don't depend on the size of the screen.
float UnitsPerPixel();

// Returns when the player last clicked a widget, or pressed Escape or the key of a widget, by
// `Time().unscaledTime`. Returns a negative number if he hasn't done so.
double LastCommand();

// Returns the notches of the mouse wheel in this frame. Turning away from the player is positive.
float WheelTurn();
// Returns true if a widget would receive a touch at the mouse's position.
bool IsMouseOnInterface();

// KeyPressed: the key went down in this frame. KeyHeld: it is down.
bool KeyPressed(Key key);
bool KeyHeld(Key key);
bool AnyKeyPressed();
// Returns x to the right and y up, each -1 to 1, from the arrow keys or W, A, S and D.
Vec2 KeyAxes();
// Treats all keys as released. A key counts as held again when it is pressed the next time.
void LetGoOfKeys();

// Adds an event of the window or a test. The next frame handles it.
void PostInput(WindowEvent event);
// TakeInput and ForgetInput are for the frame loop.
void TakeInput();
void ForgetInput();
