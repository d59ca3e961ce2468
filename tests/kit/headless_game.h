#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/log.h"
#include "engine/drawing/bitmap.h"
#include "engine/host/input.h"
#include "engine/scene/scene.h"
#include "kit/errors.h"

// A game without a window, whose clock the test steps by hand: frames move the date and RealTime() too.
// What it logs is kept.
class HeadlessGame : public testing::Test {
 public:
  HeadlessGame();
  ~HeadlessGame() override;

  // Runs frames of a sixtieth of a second, or of the time given.
  static void Frame(int count = 1, double seconds = 1.0 / 60);
  // Runs frames for so long.
  static void Wait(double seconds);
  // Lets servers and sockets work until the condition holds, while no time passes in the game. False after
  // naps of so many seconds in all.
  static bool Soon(const std::function<bool()>& condition, double seconds = 10);
  // The same while time goes by.
  static bool InTime(const std::function<bool()>& condition);
  // The same where no other thread has a share, in frames that are long, to be cheap. False when it takes
  // longer than so many seconds of the game.
  static bool Within(double seconds, const std::function<bool()>& condition, double frame = 1.0 / 30);

  // A template read from its text; none of its faults are fatal.
  static Ref<SceneObject> Template(std::string_view xml);

  // An interface with a camera of its own and these elements in it, shown in the scene.
  static Ref<SceneObject> Interface(std::string_view elements);

  // Fingers on the screen, over the middle of an object that is given by its path in the scene. A frame
  // passes after each. What lies over the object, or nothing that takes touches, fails the test.
  static void Tap(std::string_view path);
  static void Press(std::string_view path, int finger = 0);
  static void Move(Vec2 units, int finger = 0);
  static void Release(int finger = 0);
  // For the input field that was tapped last.
  static void Type(std::string_view text);
  static void Strike(Key key);
  // Presses the back key.
  static void Back();

  // What the player would see now.
  static Bitmap Look();

  // Such a line may be an error.
  bool Logged(std::string_view part) const;

  std::vector<std::string> log;
  // Run before each game. The programs that hold more than the engine add functions (fresh_statics.cpp).
  static inline constinit std::vector<void (*)()> putBackStatics;

 private:
  LogSink outer;
};
