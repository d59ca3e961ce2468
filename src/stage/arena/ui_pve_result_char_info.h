/*
 * Holds references to a face, a leader mark and two labels, which one call of InitInfo fills.
 */
#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;

// One hero in the arena's result.
class UI_PVE_ResultCharInfo : public Component {
 public:
  static void Describe(Kind<UI_PVE_ResultCharInfo>& kind);

  void InitInfo(int charId, int level, int killCount);

 private:
  Ref<Sprite> faceIcon, leaderIcon;
  Ref<Label> killLabel, levelLabel;
};
