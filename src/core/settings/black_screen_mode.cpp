/*
 * Runs the dark screen of the sleep mode. The constructor finds the widgets, remembers the
 * camera's range and starts the fade; when that ends, `OnFinished` lowers the frame rate and
 * shortens the range. `Playing` refreshes clock and battery, and `End` restores the range.
 */
#include "core/settings/black_screen_mode.h"

#include "core/helpers/widgets_by_path.h"
#include "core/settings/game_option.h"
#include "engine/animation/tween.h"
#include "engine/base/date.h"
#include "engine/drawing/camera.h"
#include "engine/host/device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "tables/local_text.h"

BlackScreenMode::BlackScreenMode(const SceneObject& screen)
    : time(screen.Find("Time")->Get<Label>()),
      battery(screen.Find("Battery")->Get<Label>()),
      batteryState(screen.Find("Battery/Frame/State")->Get<ProgressBar>()),
      fade(screen.Find("BackGround")->Get<AlphaTween>()),
      camera(Camera::Main()),
      cameraFar(camera ? camera->farthest : 0) {
  // A device that reports no charge gets no battery display, and `Playing` then skips it.
  battery->Object().SetActive(ThisDevice().BatteryLevel() > 0);
  CommonMethod::UpdateUILabel(screen, "Title", Text("IDS_SleepMode_On"));
  CommonMethod::UpdateUILabel(screen, "Touch", Text("IDS_SleepMode_Off"));
  fade->finished.Set([this] { OnFinished(); });
  fade->Restart();
  Playing();
}

void BlackScreenMode::Playing() {
  time->SetText(FormatDate(LocalNow(), "HH   mm"));
  if (!battery->Object().Active()) return;
  const float level = ThisDevice().BatteryLevel();
  // The level is a share: 0.87 shows as "87%".
  battery->SetText(fmt::format("{:.0f}%", level * 100));
  batteryState->SetValue(level);
}

void BlackScreenMode::OnFinished() {
  GameOption::instance->SetFrameModulator(false, 5);
  // The camera draws nothing from now on.
  if (camera) camera->farthest = camera->nearest + 0.1f;
}

void BlackScreenMode::End() {
  // The handler captures this object, so it must not stay behind.
  fade->finished.Clear();
  fade->Reset();
  if (camera) camera->farthest = cameraFar;
}
