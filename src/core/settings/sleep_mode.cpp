/*
 * Switches between waking and sleeping with one routine and one check per frame. WatchTouches
 * hides the screen, ends the mode and waits for the next input, over and over, while OnFrame
 * creates the mode once the stopwatch has passed waitSeconds. Both share `mode`, which is null
 * while awake.
 */
#include "core/settings/sleep_mode.h"

#include <algorithm>
#include <array>

#include "core/helpers/scene_name.h"
#include "core/settings/black_screen_mode.h"
#include "core/settings/game_option.h"
#include "engine/host/input.h"
#include "engine/scene/scene.h"

COMPONENT(SleepMode);
COMPONENT(SleepScreen);

namespace {

// The sleep screen never appears in these scenes, where the player often just waits.
constexpr std::array scenesWithoutSleep{SceneName::GAME_OPTION, SceneName::LOGIN, SceneName::LOADING,
                                        SceneName::CHARACTER_SELECT};

} // namespace

void SleepMode::Describe(Kind<SleepMode>& kind) {
  kind.Member("uiScreenMode", &SleepMode::uiScreenMode);
  kind.Member("uiCamera", &SleepMode::uiCamera);
}

// Stops the old routine first, so that just one WatchTouches runs. The new one begins by hiding
// the screen.
void SleepMode::WakeUp() {
  StopAllRoutines();
  StartRoutine(WatchTouches());
}

void SleepMode::OnPause(bool paused) {
  if (!paused) WakeUp();
}
void SleepMode::OnFocus(bool focused) {
  if (focused) WakeUp();
}

Routine SleepMode::WatchTouches() {
  while (true) {
    uiScreenMode->SetActive(false);
    uiCamera->SetActive(false);
    stopWatch.Start();
    // `mode` is already null when End runs, so IsAsleep returns false from here on.
    if (const auto ended = std::exchange(mode, nullptr)) {
      ended->End();
      GameOption::instance->SetFrameRateType(GameOption::instance->frameRateType);
    }
    // A command that comes after the wait has begun counts as a touch, too.
    co_await Until(
        [before = LastCommand()] { return AnyKeyPressed() || !Touches().empty() || LastCommand() > before; });
  }
}

void SleepMode::OnFrame() {
  if (std::ranges::count(scenesWithoutSleep, ActiveScene()) > 0) return;
  if (mode) return mode->Playing();
  if (stopWatch.Seconds() <= waitSeconds) return;
  uiScreenMode->SetActive(true);
  uiCamera->SetActive(true);
  stopWatch.Stop();
  mode = std::make_unique<BlackScreenMode>(*uiScreenMode);
}
