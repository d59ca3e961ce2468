/*
 * Counts the time of each added effect and hands it back to the EffectManager when its particle
 * duration is over, or earlier through Release.
 */
#include "core/effects/effect_object_list.h"

#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "engine/base/game_time.h"

void EffectObjectList::Update() {
  std::erase_if(lst_effect, [](EffectObjectInfo& info) {
    info.curTime += Time().delta;
    // With a wait of 1 second and frames of 0.4 seconds, the third update releases the effect, at
    // 1.2.
    if (info.curTime < info.waitTime) return false;
    EffectManager::instance->Release(info.type, info.obj);
    return true;
  });
}

void EffectObjectList::Release() {
  for (const EffectObjectInfo& info : lst_effect) EffectManager::instance->Release(info.type, info.obj);
  lst_effect.clear();
}

void EffectObjectList::Add(EffectType type, const Ref<SceneObject>& effect, const Vec3& position) {
  effect->SetPosition(position);
  // All ways to add an effect end here, where its duration is read once.
  AddTransformZero(type, effect);
}

void EffectObjectList::Add(EffectType type, const Ref<SceneObject>& effect, const Vec3& position,
                           const Quat& rotation) {
  effect->SetRotation(rotation);
  Add(type, effect, position);
}

void EffectObjectList::AddTransformZero(EffectType type, const Ref<SceneObject>& effect) {
  lst_effect.push_back({type, effect, GlobalUtil::GetParticleSystemDuration(effect)});
}
