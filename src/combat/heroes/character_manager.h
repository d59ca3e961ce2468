#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// The team of heroes that plays a stage.
// Not built yet.
class CharacterManager : public Component {
 public:
  static inline Ref<CharacterManager> instance;

  static void Describe(Kind<CharacterManager>&) {}
  void OnCreate() override { instance = *this; }

  // The one that the player moves.
  Ref<SceneObject> GetCurrentCharacter() const { return currentCharacter; }

  Ref<SceneObject> currentCharacter;
};
