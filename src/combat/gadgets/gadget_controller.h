#pragma once
#include "combat/gadgets/gadget_object.h"
#include "engine/scene/object.h"

class Animator;
class GadgetHashData;
class Model;

// Shows the effects and plays the sounds when a gadget is hit or breaks. The states of the gadget receive the
// same calls.
class GadgetController : public Component {
 public:
  static void Describe(Kind<GadgetController>& kind);
  void OnCreate() override;
  void OnStart() override;

  void Hit();
  // Shows the effects of the last hit, and hides the gadget two seconds later.
  void Die();

  Ref<GadgetHashData> hashData;
  Ref<Animator> animator;
  Ref<GadgetObject> m_Gadgetobject;

 private:
  static bool IsEffectVisible();
  void SetHitEffect() const;
  void SkinnedMeshColorChange(const Color& color) const;
  Routine Flash();
  Routine Vanish();

  Ref<Model> skinnedRender;
  Color normalColor{0, 0, 0, 1};
  Ref<SceneObject> effectHitObject;
};
