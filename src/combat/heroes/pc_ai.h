#pragma once
#include "engine/scene/object.h"

// Lets a hero fight by himself. Not built yet.
class PC_AI : public Component {
 public:
  static void Describe(Kind<PC_AI>&) {}

  void InitNevi() {}

  bool isPlayAI = false;
};
