#pragma once
#include <vector>

#include "engine/host/window.h"
#include "engine/scene/object.h"

class TouchArea;

// A finger on the screen, or the mouse with its button down.
struct Touch {
  int number = 0;
  TouchPhase phase = TouchPhase::Began;
  Vec2 position; // pixels from the bottom left
  Vec2 moved; // since the frame before
  Ref<TouchArea> over; // what takes touches at this place, if anything does
};

// The touches of this frame; one that has ended is still among them. A touch goes through one phase a frame,
// so that those who look once a frame miss none.
const std::vector<Touch>& Touches();
// Of the interface: a finger's way is as long on every screen.
float UnitsPerPixel();

// Notches that the mouse's wheel has turned in this frame, away from the player.
float WheelTurn();
// Whether a widget would take a touch where the mouse is.
bool IsMouseOnInterface();

// Gone down in this frame, or held down.
bool KeyPressed(Key key);
bool KeyHeld(Key key);
bool AnyKeyPressed();
// Right and up, each -1 to 1: arrow keys, or W, A, S and D.
Vec2 KeyAxes();
// As if all had gone up: each is held again when it is pressed anew.
void LetGoOfKeys();

// What has come from the window, from a list of steps or from a test: the next frame takes it.
void PostInput(WindowEvent event);
// For the frame loop.
void TakeInput();
void ForgetInput();
