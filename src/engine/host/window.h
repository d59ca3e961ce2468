#pragma once
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/math.h"
#include "engine/host/key.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// Positions are in pixels from the bottom left. The mouse with its button down counts as one touch.
struct TouchEvent {
  int number = 0; // the lowest that is free when the finger goes down
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;
};
struct HoverEvent {
  Vec2 position;
};
struct WheelEvent {
  float turn = 0; // notches, away from the player
};
struct KeyEvent {
  Key key{};
  bool down = false;
  bool repeated = false; // still down, for those who type
};
struct TextEvent {
  std::string text;
  bool composing = false; // not final: replaces what was composed before
};
struct FocusEvent {
  bool focused = false;
};
struct PauseEvent {
  bool paused = false;
};
struct QuitEvent {};

using WindowEvent =
    std::variant<TouchEvent, HoverEvent, WheelEvent, KeyEvent, TextEvent, FocusEvent, PauseEvent, QuitEvent>;

// The one window, with OpenGL ES 3 made current. Without a display it draws off screen; without OpenGL there
// is no window, and nothing is drawn. What is missing is logged once.
class Window {
 public:
  Window(const std::string& title, int width, int height);
  ~Window();

  bool CanDraw() const;
  // The name and version that the OpenGL driver gives itself, or an empty text if nothing can be drawn.
  std::string GraphicsDriver() const;
  // Off screen nobody sees a frame unless its picture is asked for.
  bool IsOffScreen() const;
  // In pixels; the size asked for when there is no window.
  glm::ivec2 Size() const;
  // Of what is drawn into it, and of the places of touches: smaller where the game prefers speed.
  glm::ivec2 PictureSize() const;
  std::vector<WindowEvent> TakeEvents();
  // Shows what was drawn since the last call.
  void Present();
  // Opens and closes the keyboard of a phone; texts are only reported in between.
  void AcceptText(bool accept);

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};
