#pragma once
#include <vector>

#include "core/effects/effect_type.h"
#include "engine/scene/object.h"

// Effects of a hero that go back to the pool when they have played. Their owner lets the time pass.
class EffectObjectList {
 public:
  void Update(); // once a frame
  void Release(); // all at once

  void Add(EffectType type, const Ref<SceneObject>& effect) { Add(type, effect, Vec3(0), noRotation); }
  void Add(EffectType type, const Ref<SceneObject>& effect, const Vec3& position);
  void Add(EffectType type, const Ref<SceneObject>& effect, const Vec3& position, const Quat& rotation);
  // Where it is.
  void AddTransformZero(EffectType type, const Ref<SceneObject>& effect);

 private:
  struct EffectObjectInfo {
    EffectType type;
    Ref<SceneObject> obj;
    float waitTime; // seconds until it is released
    float curTime = 0;
  };

  std::vector<EffectObjectInfo> lst_effect;
};
