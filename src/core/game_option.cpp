/*
 * Limits the camera's field of view to the bounds of the scene and stores it each time it is set.
 */
#include "core/game_option.h"

#include <algorithm>

#include "core/global_util.h"
#include "engine/kind.h"
#include "engine/store.h"

COMPONENT(GameOption);

void GameOption::Describe(Kind<GameOption>& kind) {
  kind.Member("servermode", &GameOption::servermode);
}

void GameOption::SetCameraFOV(float fov) {
  cameraFOV = std::clamp(fov, minFOV, maxFOV);
  Store().SetFloat("CAMERADIS", cameraFOV);
}

void GameOption::AdjustCameraMaxFov() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Sets only the bound. It takes effect in the next SetCameraFOV, where 70 becomes 55 outside
  // fields and the lobby.
  maxFOV = scene == E_SceneType::FIELD || scene == E_SceneType::LOBBY ? 80 : 55;
}
