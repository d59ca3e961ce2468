/*
 * Alternates between two phases. Test counts frames without a limit for `testSeconds`; Play then
 * keeps the limit derived from that for `playSeconds`, after which a new test begins. `Restart`
 * resets counter and stopwatch together, because the frame rate is their quotient.
 */
#include "core/settings/frame_modulator.h"

#include "core/settings/config_reader.h"
#include "engine/host/application.h"
#include "engine/scene/kind.h"

COMPONENT(FrameModulator);

namespace {

constexpr int unlimited = 9999;
constexpr float hitch = 0.25f; // seconds; a longer frame makes the measurement useless

} // namespace

void FrameModulator::SetEnable(bool enable, int target) {
  SetEnabled(enable);
  targetFrameRate = target;
  Restart(EvaluationType::Test);
}

void FrameModulator::ConfigEvaluationTest(const ConfigReader& read) {
  const ConfigReader info = read["FpsEvaluationInfo"];
  info("testSeconds", testSeconds, 1, 60);
  info("playSeconds", playSeconds, 1, 3600);
  info("frameScaler", frameScaler, 0.1f, 10.0f);
}

void FrameModulator::Restart(EvaluationType type) {
  evaluationType = type;
  updateCounter = 0;
  stopwatch.Start();
}

void FrameModulator::TestWithoutLimit() {
  targetFrameRate = unlimited;
  Restart(EvaluationType::Test);
}

void FrameModulator::OnSceneLoaded(const std::string&) {
  if (Enabled()) TestWithoutLimit();
}

void FrameModulator::OnFrame() {
  // Frames with a hidden picture say nothing about the drawing speed, so the current phase starts
  // again.
  if (isPictureHidden) return Restart(evaluationType);
  const double seconds = stopwatch.Seconds();
  if (seconds <= 0) return;
  ++updateCounter;
  const bool isTest = evaluationType == EvaluationType::Test;
  if (seconds > (isTest ? testSeconds : playSeconds)) {
    isTest ? FinishTest(static_cast<int>(static_cast<double>(updateCounter) / seconds)) : TestWithoutLimit();
  } else if (isTest && Time().unscaledDelta > hitch) {
    Restart(EvaluationType::Test);
  }
}

void FrameModulator::FinishTest(int fps) {
  // 60 measured frames give a target of 51. 17 give 14, which is below the minimum of 15, so the
  // test is repeated.
  const int target = static_cast<int>(static_cast<float>(fps) * frameScaler);
  if (IsBadFps(target)) return Restart(EvaluationType::Test);
  targetFrameRate = target;
  Restart(EvaluationType::Play);
}
