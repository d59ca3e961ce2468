#pragma once
#include "engine/scene/object.h"

struct DemonFormEffect {
  static void Describe(RecordMembers<DemonFormEffect>& members);
  void Show(bool isEnabled) const;

  Ref<SceneObject> attachBone; // without one, the form's own object
  Ref<SceneObject> effectObj_origin;
  Ref<SceneObject> cloneObj;
};

// The effects of a hero's demon form, on his child "Demonform".
class DemonForm : public Component {
 public:
  static void Describe(Kind<DemonForm>& kind);

  // Makes those that aren't there yet, and hides all.
  void InitDemonFormEffect();
  // The aura and all that is listed.
  void EnableDemonEffect(bool isEnabled);
  void EnableDemonAura(bool isEnabled) { auraEffectInfo.Show(isEnabled); }
  void EnableChangeStartEffect(bool isEnabled) { changeStartEffectInfo.Show(isEnabled); }
  void EnableChangeEndEffect(bool isEnabled) { changeEndEffectInfo.Show(isEnabled); }

  DemonFormEffect auraEffectInfo, changeStartEffectInfo, changeEndEffectInfo;
  std::vector<DemonFormEffect> listEffectInfo;

 private:
  void SetDemonEffect(DemonFormEffect& effect);
};
