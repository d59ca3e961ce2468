#pragma once
#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

#include "engine/log.h"
#include "engine/scene.h"

// A game without a window, whose clock the test steps by hand. What it logs is kept.
class HeadlessGame : public testing::Test {
 public:
  HeadlessGame();
  ~HeadlessGame() override;

  // Runs frames of a sixtieth of a second, or of the time given.
  static void Frame(int count = 1, double seconds = 1.0 / 60);
  // Runs frames for so long.
  static void Wait(double seconds);

  // A template read from its text; none of its faults are fatal.
  static Ref<SceneObject> Template(std::string_view xml);

  bool Logged(std::string_view part) const;

  std::vector<std::string> log;

 private:
  LogSink outer;
};
