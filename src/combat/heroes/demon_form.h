#pragma once
#include "engine/scene/object.h"

struct DemonFormEffect {
  static void Describe(RecordMembers<DemonFormEffect>& members);
  void Show(bool isEnabled) const;

  Ref<SceneObject> attachBone; // parent of the effect; null: the object of the demon form
  Ref<SceneObject> effectObj_origin;
  Ref<SceneObject> cloneObj;
};

// The effects of a hero's demon form. The component is on the hero's child "Demonform".
class DemonForm : public Component {
 public:
  static void Describe(Kind<DemonForm>& kind);

  // Creates the effects that don't exist yet, and hides all.
  void InitDemonFormEffect();
  // Shows or hides the aura and all listed effects.
  void EnableDemonEffect(bool isEnabled);
  void EnableDemonAura(bool isEnabled) { auraEffectInfo.Show(isEnabled); }
  void EnableChangeStartEffect(bool isEnabled) { changeStartEffectInfo.Show(isEnabled); }
  void EnableChangeEndEffect(bool isEnabled) { changeEndEffectInfo.Show(isEnabled); }

  DemonFormEffect auraEffectInfo, changeStartEffectInfo, changeEndEffectInfo;
  std::vector<DemonFormEffect> listEffectInfo;

 private:
  void SetDemonEffect(DemonFormEffect& effect);
};
