#pragma once
#include <vector>

#include "engine/scene/object.h"

// Makes the monsters of a stage.
// Not built yet.
class SpawnManager : public Component {
 public:
  static inline Ref<SpawnManager> instance;

  static void Describe(Kind<SpawnManager>&) {}
  void OnCreate() override { instance = *this; }

  std::vector<Ref<SceneObject>> GetActivateMonster() const { return monsters; }
  void ClearCurState() {} // kills them

  std::vector<Ref<SceneObject>> monsters;
};
