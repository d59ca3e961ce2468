/*
 * Turns the player's graphics choices into values for the engine's quality object, the main camera
 * and the frame modulator. Setters save through Keep, but SetResolution does no more than that:
 * the size takes effect in SetScreenResolution. Graphics level and shadows are combined into one
 * quality level, so changing either goes through ChangeGrpahics, which also works out HDR again.
 */
#include "core/settings/game_option.h"

#include "core/resources/asset_bundle_manager.h"
#include "core/settings/frame_modulator.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/quality.h"
#include "engine/scene/object.h"

using enum E_OptionKeyName;

namespace {

constexpr std::string_view sleepMode = "SleepMode";

void ApplyHDR(bool on) {
  if (const Ref<Camera> eye = Camera::Main()) eye->highRange = on;
}

} // namespace

void GameOption::SetResolution(int step) {
  const Vec2 size = step == 2 ? resolution_high : step == 1 ? resolution_middle : resolution_low;
  Keep(RESOLUTION_NUM, resolution_num, step);
  SetPlayerPrefToVector2(size, RESOLUTION);
}

void GameOption::SetScreenResolution() {
  const Vec2 screen(ScreenSize());
  // The device's size is taken while it is still zero; later calls keep it as the source of the
  // screen's shape.
  if (origin_resolution.x == 0 || origin_resolution.y == 0) origin_resolution = resolution_Convert = screen;
  if (resolution_num == 0) resolution = resolution_low;
  if (resolution_num == 1) resolution = resolution_middle;
  if (resolution_num == 2) resolution = resolution_high;
  if (screen == resolution) return;
  // Calculate the width from the shape of the device's screen.
  resolution_Convert =
      glm::floor(Vec2(resolution.y * (origin_resolution.x / origin_resolution.y), resolution.y));
  // A graphics card draws the highest resolution as sharply as the window shows it.
  const bool isUnlimited = resolution_num == 2 && quality.hasGraphicsCard;
  // A 2160 x 1080 device has a ratio of 2, so step 1 gives 1440 x 720 and 720 lines.
  quality.lines = isUnlimited ? 0 : static_cast<int>(resolution_Convert.y);
}

void GameOption::ChangeGrpahics(int level, bool save) {
  if (save) Keep(OPTION_GRPAHICS, graphicsOption, level);
  quality.shaderDetail = level < 1 ? 200 : 300;
  // HDR is off at the lowest level until the player chooses it.
  isHDR = GetPlayerPrefToBool(HDR, level > 0 && quality.hasGraphicsCard);
  ApplyHDR(isHDR);
  // Levels 0 to 2 are with shadows, 3 to 5 the same without: level 1 becomes 1 or 4.
  const int withShadows = Shadow_option == 1 ? level : level + 3;
  if (withShadows <= 5) StartRoutine(ChangeQualityLevel(withShadows));
  ApplyPostProcessing();
}

Routine GameOption::ChangeQualityLevel(int level) {
  co_await Seconds(0.1);
  quality.level = level;
}

// Shadow_option must change first, because ChangeGrpahics reads it. The graphics level stays the
// same, so it isn't saved again.
void GameOption::SetShadow(int on) {
  Keep(SHADOW_OPTION, Shadow_option, on);
  ChangeGrpahics(graphicsOption, false);
}

void GameOption::SetHDR(bool on) {
  Keep(HDR, isHDR, on);
  ApplyHDR(on);
}

void GameOption::SetFrameRateType(int type) {
  const bool isAutomatic = type == 3;
  const int target = type == 0 ? 15 : type == 1 ? 30 : type == 2 ? 90 : 60;
  SetFrameModulator(isAutomatic, target);
  Keep(FRAME_RATE_TYPE, frameRateType, type);
}

void GameOption::SetFrameModulator(bool enable, int targetFrameRate) {
  if (const auto modulator = Object().Get<FrameModulator>()) modulator->SetEnable(enable, targetFrameRate);
}

void GameOption::SetSleepMode(bool on) {
  const auto there = Object().Find(sleepMode);
  if (on && !there) {
    const auto asset = AssetBundleManager::Load<TemplateAsset>("NotBundle/SleepMode");
    // The copy gets the name that Find looks for, so switching on twice adds no second one and
    // switching off finds it.
    if (asset) asset->Root().CopyUnder(Object(), SceneObject::Place::Zero)->name = sleepMode;
  }
  if (!on && there) there->Destroy();
  Keep(SLEEP_MODE, isSleepMode, on);
}
