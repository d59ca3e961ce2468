#pragma once
#include "engine/scene/object.h"

// Shows a hero in a scene of its own.
// Not built yet.
class CharacterViewManager : public Component {
 public:
  static inline Ref<CharacterViewManager> instance;

  static void Describe(Kind<CharacterViewManager>&) {}
  void OnCreate() override { instance = *this; }

  bool Initialize() { return true; }
  void CloseCharacterView() {}
};
