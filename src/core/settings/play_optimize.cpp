/*
 * Hides other players' effects and the shadows, and restores both later, by two paths. Entering a
 * scene of a listed subtype starts this at once, and it lasts until the scene is left. In other
 * field scenes OnFrame counts frames over spans of checkTime and compares the average with two
 * limits. Both paths share the flag `optimized`, which turns repeated calls of Begin and End into
 * no-ops.
 */
#include "core/settings/play_optimize.h"

#include <algorithm>

#include "core/events/notices.h"
#include "core/events/window_open.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/config_reader.h"
#include "core/settings/game_option.h"
#include "core/settings/sleep_mode.h"
#include "engine/base/game_time.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/scene/kind.h"
#include "tables/local_text.h"
#include "tables/system_values.h"

COMPONENT(PlayOptimize);

void PlayOptimize::SetPatchConfig(const ConfigReader& config) {
  const ConfigReader read = config["Optimize"];
  read("useFrameOptimizing", useFrameOptimizing);
  read("checkTime", checkTime, 1.0f, 600.0f); // seconds
  read("checkEnterFps", checkEnterFps);
  read("checkExitFps", checkExitFps);
  read("sceneSubTypes", optimizingSceneSubTypes);
}

bool PlayOptimize::IsOptimizingSceneSubtype(E_FIELDSCENE_SUBTYPE subType) const {
  return std::ranges::find(optimizingSceneSubTypes, subType) != optimizingSceneSubTypes.end();
}

void PlayOptimize::ResetFps() {
  frameCount = 0;
  elapsedTime = 0;
}

void PlayOptimize::OnEnterScene(E_SceneType type, E_FIELDSCENE_SUBTYPE subType) {
  sceneType = type;
  if (!IsOptimizingSceneSubtype(subType)) return;
  ResetFps();
  needSceneOptimizing = true;
  BeginPlayOptimize();
  LogMgr::Log(LogEnum::PlayOptimize, "PlayOptimize.OnEnterScene");
}

void PlayOptimize::OnExitScene() {
  sceneType = E_SceneType::NONE;
  needSceneOptimizing = false;
  EndPlayOptimize();
  LogMgr::Log(LogEnum::PlayOptimize, "PlayOptimize.OnExitScene");
}

void PlayOptimize::OnFrame() {
  // Nothing is measured in a scene that is always optimized, because a good frame rate would end
  // the optimization there.
  if (sceneType != E_SceneType::FIELD || !useFrameOptimizing || needSceneOptimizing) return;
  // Don't measure while the window is hidden or the sleep screen is shown, because both lower the frame rate.
  if (isPictureHidden) return ResetFps();
  if (const auto sleep = GameOption::instance->Object().GetBelow<SleepMode>(); sleep && sleep->IsAsleep())
    return ResetFps();
  ++frameCount;
  elapsedTime += Time().delta;
  if (elapsedTime <= checkTime) return;
  // With the defaults, 105 frames in 10.5 seconds give 10, which is below 11 and starts
  // optimizing. A rate of 15 ends it. At 12 the present state stays, so the picture doesn't flip
  // back and forth around a single limit.
  const float fps = static_cast<float>(frameCount) / elapsedTime;
  ResetFps();
  if (fps < checkEnterFps) {
    BeginPlayOptimize();
  } else if (fps > checkExitFps && optimized) {
    EndPlayOptimize();
    ShowTooltip(67);
  }
  LogMgr::Log(LogEnum::PlayOptimize, "PlayOptimize.fps {}", fps);
}

void PlayOptimize::BeginPlayOptimize() {
  // OnFrame comes here after each low measurement, but only the first one may show the tooltip.
  if (optimized) return;
  optimized = true;
  // Don't save this, or a player who leaves the game now would lose his own setting.
  GameOption::instance->effectDrawType = EffectDrawType::LOCAL;
  quality.shadows = false;
  ShowTooltip(66);
  LogMgr::Log(LogEnum::PlayOptimize, "PlayOptimize.BeginPlayOptimize");
}

void PlayOptimize::EndPlayOptimize() {
  // OnExitScene calls this even if nothing was lowered, and the shadows must then stay as they
  // are.
  if (!optimized) return;
  optimized = false;
  GameOption::instance->RestoreEffectDrawType();
  quality.shadows = true;
  LogMgr::Log(LogEnum::PlayOptimize, "PlayOptimize.EndPlayOptimize");
}

void PlayOptimize::ShowTooltip(int index) {
  if (IsWindowOpen()) return;
  const auto textId = CommandNumber(index);
  const std::string text = textId ? Text(*textId) : "";
  if (!text.empty()) CommonMethod::CreateEventOpenTooltip(text);
}
