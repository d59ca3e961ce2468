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

class Spawn_Tower : public Component {
 public:
  static void Describe(Kind<Spawn_Tower>& kind);

  std::int32_t type = 0, index = 0;
};

class Spawn_Gadget : public Component {
 public:
  static void Describe(Kind<Spawn_Gadget>& kind);

  std::int32_t monsterIndex = 0, statusIndex = 0;
};

// Hands out the objects below it in turn, the second one first.
class SpawnPositionGroup : public Component {
 public:
  static void Describe(Kind<SpawnPositionGroup>&) {}
  void OnCreate() override { Collect(Object()); }

  Ref<SceneObject> GetPosition();

  std::vector<Ref<SceneObject>> lst_pos;

 private:
  void Collect(const SceneObject& parent);

  std::size_t index = 0;
};

class SpawnPosition : public Component {
 public:
  static void Describe(Kind<SpawnPosition>&) {}
  void OnCreate() override { arr_group = Object().GetAllBelow<SpawnPositionGroup>(); }

  // The next of each group below it.
  std::vector<Ref<SceneObject>> GetPositions();

  std::vector<Ref<SpawnPositionGroup>> arr_group;
};

// A trigger that knows whether its target stands inside.
class SpawnArea : public Component {
 public:
  static void Describe(Kind<SpawnArea>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  bool CheckArea() const { return isStay; }

  Ref<SpawnPositionGroup> positionGroup;
  E_TagDefine targetTag = E_TagDefine::PLAYER;
  bool isStay = false;
};

class SpawnAreaManager : public Component {
 public:
  static void Describe(Kind<SpawnAreaManager>&) {}
  void OnCreate() override { arr_area = Object().GetAllBelow<SpawnArea>(); }

  // The next of the first area in which the target stands; none when he is in none.
  Ref<SceneObject> GetPosition();

  std::vector<Ref<SpawnArea>> arr_area;
};
