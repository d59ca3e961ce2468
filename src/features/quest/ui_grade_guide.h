#pragma once
#include "engine/scene/component.h"

struct Receive_FieldPlayInfo;

// Where a hero of this level grows best.
// Not built yet.
class UI_GradeGuide : public Component {
 public:
  void OpenGradeGuide() {}
};

// The bosses that he can fight.
// Not built yet.
class UI_BossGuide : public Component {
 public:
  void OpenGradeGuide(const Receive_FieldPlayInfo&) {}
};
