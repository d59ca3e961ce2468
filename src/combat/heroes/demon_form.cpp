/*
 * Keeps the effect objects of a demon form: each record holds an original object and a bone, and
 * InitDemonFormEffect makes a hidden copy of the original under that bone. Showing and hiding act
 * on the copies alone, so they do nothing until the copies exist.
 */
#include "combat/heroes/demon_form.h"

COMPONENT(DemonForm);

void DemonFormEffect::Describe(RecordMembers<DemonFormEffect>& members) {
  members.Member("bone", &DemonFormEffect::attachBone);
  members.Member("effect", &DemonFormEffect::effectObj_origin);
}

void DemonFormEffect::Show(bool isEnabled) const {
  if (cloneObj) cloneObj->SetActive(isEnabled);
}

void DemonForm::Describe(Kind<DemonForm>& kind) {
  // Registers each single effect as two flat members, so "aura" is the original object and
  // "auraBone" the bone it hangs on.
  for (const auto& [name, effect] :
       {std::pair<std::string, DemonFormEffect DemonForm::*>{"aura", &DemonForm::auraEffectInfo},
        {"changeStart", &DemonForm::changeStartEffectInfo},
        {"changeEnd", &DemonForm::changeEndEffectInfo}}) {
    kind.Member(name, effect, &DemonFormEffect::effectObj_origin);
    kind.Member(name + "Bone", effect, &DemonFormEffect::attachBone);
  }
  kind.Member("listEffectInfo", &DemonForm::listEffectInfo);
}

void DemonForm::InitDemonFormEffect() {
  for (auto* effect : {&auraEffectInfo, &changeStartEffectInfo, &changeEndEffectInfo})
    SetDemonEffect(*effect);
  for (DemonFormEffect& effect : listEffectInfo) SetDemonEffect(effect);
}

void DemonForm::EnableDemonEffect(bool isEnabled) {
  EnableDemonAura(isEnabled);
  for (const DemonFormEffect& effect : listEffectInfo) effect.Show(isEnabled);
}

void DemonForm::SetDemonEffect(DemonFormEffect& effect) {
  if (!effect.effectObj_origin) return;
  // A repeated init keeps the copy that exists and only hides it again.
  if (!effect.cloneObj)
    effect.cloneObj = effect.effectObj_origin->CopyUnder(effect.attachBone ? *effect.attachBone : Object());
  effect.Show(false);
}
