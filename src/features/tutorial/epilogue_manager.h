#pragma once
#include "engine/scene/component.h"

enum class EpilogueType : std::int32_t;

// Plays the end of a story.
// Not built yet.
class EpilogueManager : public Component {
 public:
  void StartEpilogue(EpilogueType) {}
};
