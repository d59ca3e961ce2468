#pragma once
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/math.h"
#include "engine/host/key.h"

struct Bitmap;

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

// Positions are in pixels from the bottom left. The mouse with a pressed button counts as a touch.
struct TouchEvent {
  int number = 0; // lowest free number when the finger touched the screen
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;
};
struct HoverEvent {
  Vec2 position;
};
struct WheelEvent {
  float turn = 0; // notches; away from the player is positive
};
struct KeyEvent {
  Key key{};
  bool down = false;
  bool repeated = false; // the key is still down; for typing
};
struct TextEvent {
  std::string text;
  bool composing = false; // not final: replaces the previous text that was composed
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

// Returns for how many refreshes of the screen each picture stays, so that all stay equally long and there
// are about as many in a second as wanted.
int RefreshesPerPicture(int refreshRate, int picturesPerSecond);

// The program's only window, with a current OpenGL ES 3 context. Without a display it draws off screen.
// Without OpenGL there is no window, and nothing is drawn. Missing parts are logged once.
class Window {
 public:
  // Opens the window in this size, or in one that fits the screen.
  explicit Window(const std::string& title, std::optional<glm::ivec2> size = {});
  ~Window();

  // Sets the picture that the desktop shows for the program.
  void SetIcon(const Bitmap& icon);

  bool CanDraw() const;
  // Returns the driver's name and version, or "" if nothing can be drawn.
  std::string GraphicsDriver() const;
  // Returns true if the window isn't visible, so that frames need only be drawn when a picture is requested.
  bool IsOffScreen() const;
  // Returns true while the window is minimised or on another workspace, so that nobody sees its picture.
  bool IsHidden() const;
  // Returns the size in pixels, or the requested size if there is no window.
  glm::ivec2 Size() const;
  // Returns the size of the picture and of the area for touches. It is smaller than the window if the
  // game prefers speed.
  glm::ivec2 PictureSize() const;
  std::vector<WindowEvent> TakeEvents();
  // Shows the picture that was drawn. With a graphics card, waits until the screen can show it.
  void Present();
  // Returns the seconds for which each picture stays. Follows the screen, so that all pictures stay equally
  // long.
  double FrameSeconds() const;
  // Opens or closes a phone's keyboard. Text is only reported while it is open.
  void AcceptText(bool accept);

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};
