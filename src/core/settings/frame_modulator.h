#pragma once
#include <cstdint>

#include "core/helpers/stopwatch.h"
#include "engine/scene/component.h"

class ConfigReader;
template <class T>
class Kind;

// Measures how many frames the device can draw without a limit. Then sets the limit a little lower, so that
// the device stays cool.
class FrameModulator : public Component {
 public:
  enum class EvaluationType : std::int32_t { Test, Play };

  static void Describe(Kind<FrameModulator>&) {}
  void OnCreate() override { Restart(EvaluationType::Test); }
  void OnFrame() override;
  void OnSceneLoaded(const std::string& scene) override;

  // If `enable` is false, the target stays fixed.
  void SetEnable(bool enable, int targetFrameRate);
  void ConfigEvaluationTest(const ConfigReader& read);

  static bool IsBadFps(int fps) { return fps < 15; }

  EvaluationType evaluationType = EvaluationType::Test;
  int testSeconds = 6, playSeconds = 100;
  float frameScaler = 0.85f; // share of the measured frame rate

 private:
  void Restart(EvaluationType type);
  void TestWithoutLimit();
  void FinishTest(int fps);

  Stopwatch stopwatch;
  std::int64_t updateCounter = 0;
};
