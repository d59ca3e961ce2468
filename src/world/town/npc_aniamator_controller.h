#pragma once
#include <string>

#include "engine/scene/component.h"

class Animator;
template <class T>
class Kind;

// Keeps a flag of a townsperson's animation set while the hero stands near.
class NpcAniamatorController : public Component {
 public:
  static void Describe(Kind<NpcAniamatorController>& kind);
  void OnCreate() override;

  void SetNear(bool isNear) const;

 private:
  Ref<Animator> animator;
  std::string paramName;
};
