/*
 * Plays the effects of a window in two ways. PlayCopy leaves the original alone, starts a copy and
 * reports its end through Finish. PlayAt moves and shows the original itself.
 */
#include "ui/widgets/ui_effect_manager.h"

#include "core/events/callbacks.h"
#include "core/helpers/game_objects.h"
#include "core/helpers/log_mgr.h"
#include "engine/animation/particle_system.h"

namespace {

constexpr Vec3 rewardPlace(185, 210, 0);
constexpr Vec3 quarterTurn(0, 0, 90);

} // namespace

void UI_EffectPlayer::Describe(Kind<UI_EffectPlayer>& kind) {
  kind.Operation("Finish", &UI_EffectPlayer::Finish);
}

void UI_EffectPlayer::Finish() {
  // Emptied before the call, so that the callback can start another effect and its new onFinish
  // isn't lost.
  if (onFinish) std::exchange(onFinish, nullptr)();
}

void UI_EffectPlayer::PlayCopy(Ref<SceneObject> effect, std::string_view key, Ref<SceneObject> parent,
                               SealedMemoryEffect effectType, VoidVoidDelegate finish) {
  // In this case `finish` is neither stored nor called.
  if (!effect) {
    return LogMgr::LogError(LogEnum::Default,
                            "[UI_StageEffectList : PlayEffect] Not Found Target Effect : {0}", key);
  }
  const Ref<SceneObject> copy = effect->CopyUnder(parent, SceneObject::Place::Zero);
  if (effectType == SealedMemoryEffect::StageReward) copy->SetLocalPosition(rewardPlace);
  if (effectType == SealedMemoryEffect::StageOpen || effectType == SealedMemoryEffect::StageClear)
    copy->SetLocalEuler(quarterTurn);
  copy->SetActive(true);
  float seconds = 0;
  for (const Ref<ParticleSystem>& particles : copy->GetAllBelow<ParticleSystem>()) {
    particles->Play();
    // The longest particle system decides: 0.5, 2 and 1.2 seconds give 2. Without particle
    // systems, the delay is 0.
    seconds = std::max(seconds, particles->duration);
  }
  onFinish = std::move(finish);
  CallLater("Finish", seconds);
}

void UI_EffectPlayer::PlayAt(Ref<SceneObject> effect, std::string_view path, const SceneObject& top,
                             bool active) {
  // The child is needed for hiding, too. If the path is wrong, the effect stays as it is.
  const Ref<SceneObject> child = top.Find(path);
  if (!child) {
    return LogMgr::LogError(LogEnum::Default,
                            "[UI_StageEffectList : PlayEffect] Not Found Target Trarnsform : {0}, {1}", path,
                            top.name);
  }
  if (!effect) return;
  if (active) Place(effect, child);
  effect->SetActive(active);
}

void UI_EffectPlayer::Place(Ref<SceneObject> effect, Ref<SceneObject> parent) {
  // Only logs and goes on, so the effect still moves to the top of the scene.
  if (!parent)
    LogMgr::LogError(LogEnum::Default, "[UI_StageEffectList : GetEffect(T, Transform)] Transform Is Null");
  PutUnder(effect, parent);
}

void UI_EffectPlayer::PutUnder(Ref<SceneObject> effect, Ref<SceneObject> parent) {
  if (!effect) return;
  effect->SetParent(parent, KeepPose::Local);
  // Comes after SetParent, which keeps the local pose that the effect had under its former parent.
  CommonMethod::ResetTransfrom(*effect);
}
