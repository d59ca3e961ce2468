/*
 * Independent helpers that keep no state of their own: they measure effects, lock the touches of
 * an interface, divide damage and colour names.
 */
#include "core/global_util.h"

#include "core/helpers/log_mgr.h"
#include "engine/animation/particle_system.h"
#include "engine/drawing/camera.h"
#include "engine/scene/scene.h"

float GlobalUtil::GetParticleSystemDuration(const Ref<SceneObject>& object) {
  constexpr float endless = 200, usual = 2;
  if (!object) return 0;
  float longest = 0;
  for (const Ref<ParticleSystem>& system : object->GetAllBelow<ParticleSystem>(true)) {
    if (system->loop) return endless;
    // A delay of 1 and a duration of 1.5 seconds count as 2.5.
    longest = std::max(longest, system->duration + system->delay);
  }
  // Also covers objects without any particle system, which get 2 seconds.
  return longest == 0 ? usual : longest;
}

void GlobalUtil::ClickLocked(std::string_view uiRootName, bool isLock) {
  const Ref<SceneObject> root = FindObject(uiRootName);
  if (!root) return LogMgr::LogError(LogEnum::Default, "[GlobalUtile : ClickLocked] Not Found UIRoot");
  for (const Ref<InterfaceCamera>& camera : root->GetAllBelow<InterfaceCamera>()) {
    // Unlocking allows touches on all layers; it does not restore an earlier mask.
    camera->touches = isLock ? LayerMask() : LayerMask::All();
  }
}

std::vector<int> GlobalUtil::ElementDamageSetting(std::span<const int> values, int attCount) {
  std::vector<int> shares(values.begin(), values.end());
  for (int& value : shares) {
    // Integer division drops the remainder: 100 in 3 attacks gives 33 each. Zero and negative
    // values stay unchanged.
    if (value > 0) value = attCount == 0 ? 0 : value / attCount;
  }
  return shares;
}

std::string GlobalUtil::GetApplyColorName(int levelGap, std::string_view name) {
  return fmt::format("[{}]{}", levelGap > 5 ? "50D0FF" : levelGap < -5 ? "ff0000" : "ffffff", name);
}
