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
  void OnTriggerEnter(Collider& other) override { Notice(other, true); }
  void OnTriggerExit(Collider& other) override { Notice(other, false); }

  Ref<Animator> animator;
  std::string paramName;

 private:
  void Notice(const Collider& other, bool isNear);
};
