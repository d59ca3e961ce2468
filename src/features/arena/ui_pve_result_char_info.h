#pragma once
#include "engine/scene/object.h"

class Label;
class Sprite;

// One hero in the arena's result.
class UI_PVE_ResultCharInfo : public Component {
 public:
  static void Describe(Kind<UI_PVE_ResultCharInfo>& kind);

  // Where a PVE_Manager runs the battle, the kills are those that it has counted.
  void InitInfo(int charId, int level, int kill_count);

  int killCount = 0;

 private:
  Ref<Sprite> icon_face, icon_leader;
  Ref<Label> lb_kill, lb_lv;
};
