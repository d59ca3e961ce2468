#pragma once
#include "engine/scene/component.h"

// Plays the story's beginning.
// Not built yet.
class PrologueManager : public Component {
 public:
  void StopSound() {}
};
