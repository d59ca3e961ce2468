#pragma once
#include <map>
#include <vector>

#include "core/events/callbacks.h"
#include "core/global_util.h"
#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

NAMED_ENUM(SealedMemoryEffect, int, StageReward, StageOpen, StageClear)

// The part of UI_EffectManager that doesn't depend on the type of its keys.
class UI_EffectPlayer : public Component {
 public:
  static void Describe(Kind<UI_EffectPlayer>& kind);
  void Finish();

 protected:
  void PlayCopy(Ref<SceneObject> effect, std::string_view key, Ref<SceneObject> parent,
                SealedMemoryEffect effectType, VoidVoidDelegate finish);
  static void PlayAt(Ref<SceneObject> effect, std::string_view path, const SceneObject& top, bool active);
  // Both functions move the effect below the parent, or to the top of the scene if there is no parent.
  // `Place` also logs that the parent is missing.
  static void PutUnder(Ref<SceneObject> effect, Ref<SceneObject> parent);
  static void Place(Ref<SceneObject> effect, Ref<SceneObject> parent);

 private:
  VoidVoidDelegate onFinish; // runs when the latest copy ends
};

// The effects of a window, one for each value of a named enumeration. A subclass fills lst_effectInfo in its
// own OnCreate, and then calls this one.
template <class T>
class UI_EffectManager : public UI_EffectPlayer {
 public:
  struct EffectInfo {
    static void Describe(RecordMembers<EffectInfo>& record) {
      record.Member("type", &EffectInfo::type);
      record.Member("effect", &EffectInfo::effect);
    }
    T type{};
    Ref<SceneObject> effect;
  };

  static inline Ref<UI_EffectManager> instance;

  static void Describe(Kind<UI_EffectManager>& kind) {
    kind.template Extends<UI_EffectPlayer>();
    kind.Member("lst_effectInfo", &UI_EffectManager::lst_effectInfo);
  }
  void OnCreate() override {
    instance = *this;
    for (const auto& [type, effect] : lst_effectInfo) {
      effects[type] = effect;
      waitTimes[type] = GlobalUtil::GetParticleSystemDuration(effect);
    }
  }

  Ref<SceneObject> GetEffect(T type) const { return effects.contains(type) ? effects.at(type) : nullptr; }
  // Moves the effect below that object first.
  Ref<SceneObject> GetEffect(T type, Ref<SceneObject> t) const {
    Place(GetEffect(type), t);
    return GetEffect(type);
  }
  float GetEffectWaitTime(T type) const { return waitTimes.contains(type) ? waitTimes.at(type) : 0; }
  bool GetEffectActive(T type) const { return GetEffect(type) && GetEffect(type)->Active(); }

  // Plays a copy of the effect below the parent, and calls `finish` at the end. The copy stays there.
  void PlayEffect(Ref<SceneObject> targetParent, T type, SealedMemoryEffect effectType,
                  VoidVoidDelegate finish) {
    PlayCopy(GetEffect(type), NameOf(type), targetParent, effectType, std::move(finish));
  }
  // Shows the effect itself under a child of t, or hides it.
  void PlayEffect(std::string_view path, const SceneObject& t, T type, bool active) const {
    PlayAt(GetEffect(type), path, t, active);
  }
  void StopEffect(T type, bool active) const {
    if (const Ref<SceneObject> effect = GetEffect(type)) effect->SetActive(active);
  }
  void AllDeactivate() const {
    for (const auto& entry : effects) StopEffect(entry.first, false);
  }

 protected:
  std::vector<EffectInfo> lst_effectInfo;

 private:
  std::map<T, Ref<SceneObject>> effects;
  std::map<T, float> waitTimes;
};
