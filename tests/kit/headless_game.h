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

// A game without a window. The test moves its clock: frames advance the date and RealTime(). The log is
// stored.
class HeadlessGame : public testing::Test {
 public:
  HeadlessGame();
  ~HeadlessGame() override;

  // Runs frames of a sixtieth of a second, or of the given length.
  static void Frame(int count = 1, double seconds = 1.0 / 60);
  // Runs frames for that many seconds.
  static void Wait(double seconds);
  // Waits until the condition is true, while servers and sockets work and no time passes in the game. Returns
  // false after sleeping for that many seconds in total.
  static bool Soon(const std::function<bool()>& condition, double seconds = 10);
  // Waits until the condition is true, while time passes in the game. Returns false if that takes too long.
  static bool InTime(const std::function<bool()>& condition);
  // Runs long frames until the condition is true, which saves work. Only for conditions that depend on no
  // other thread. Returns false if it takes longer than that many seconds of game time.
  static bool Within(double seconds, const std::function<bool()>& condition, double frame = 1.0 / 30);

  // Reads a template from its text. Faults in the text don't fail the test.
  static Ref<SceneObject> Template(std::string_view xml);

  // Shows an interface with these elements and a camera of its own.
  static Ref<SceneObject> Interface(std::string_view elements);

  // Put a finger on the middle of an object, which is given by its path in the scene, or lift it. A frame
  // runs after each. Fails the test if another object covers this one, or if nothing there takes touches.
  static void Tap(std::string_view path);
  static void Press(std::string_view path, int finger = 0);
  static void Move(Vec2 units, int finger = 0);
  static void Release(int finger = 0);
  // These write into the input field that was tapped last.
  static void Type(std::string_view text);
  static void Strike(Key key);
  // Presses the back key.
  static void Back();

  // Returns the picture that the player would see now.
  static Bitmap Look();

  // Returns true if a line of the log contains this text. The line may be an error.
  bool Logged(std::string_view part) const;

  std::vector<std::string> log;
  // Functions that reset static variables before each game. Test programs that contain more than the engine
  // add some (fresh_statics.cpp).
  static inline constinit std::vector<void (*)()> putBackStatics;

 private:
  LogSink outer;
};
