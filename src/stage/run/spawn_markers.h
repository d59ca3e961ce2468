#pragma once
#include "combat/units/target_tag.h"
#include "engine/scene/object.h"

// Where a monster appears: the place of its object.
class Spawn_Info : public Component {
 public:
  static void Describe(Kind<Spawn_Info>& kind);

  std::int32_t monsterIndex = 0; // a row of the stage's monsters
  std::int32_t choiceStatusIndex = 0, statusIndex = 0, monster_id = 0;
  float waitTime = 0;
  int regen_count = 0;
  Ref<SceneObject> _object;
};

class Spawn_Gadget : public Component {
 public:
  static void Describe(Kind<Spawn_Gadget>& kind);

  std::int32_t monsterIndex = 0, statusIndex = 0;
};
