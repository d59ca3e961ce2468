#pragma once
#include <string>

#include "engine/scene/component.h"

class Animator;
template <class T>
class Kind;

// Sets a parameter of an NPC's animator while the hero is near.
class NpcAniamatorController : public Component {
 public:
  static void Describe(Kind<NpcAniamatorController>& kind);
  void OnCreate() override;

  void SetNear(bool isNear) const;

 private:
  Ref<Animator> animator;
  std::string paramName;
};
