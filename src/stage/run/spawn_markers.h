#pragma once
#include "combat/units/target_tag.h"
#include "engine/scene/object.h"

class Collider;

// A place where a monster appears.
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

// The objects below this one are places, which are used in turn.
class SpawnPositionGroup : public Component {
 public:
  static void Describe(Kind<SpawnPositionGroup>&) {}
  void OnCreate() override;

  Ref<SceneObject> GetPosition(); // null if there are no places

  std::vector<Ref<SceneObject>> lst_pos;

 private:
  std::size_t index = 0;
};

// Several groups of places. Each call returns one place of every group.
class SpawnPosition : public Component {
 public:
  static void Describe(Kind<SpawnPosition>&) {}
  void OnCreate() override;

  std::vector<Ref<SceneObject>> GetPositions() const;

 private:
  std::vector<Ref<SpawnPositionGroup>> groups;
};

// A trigger with places of its own. They are used while its target is inside.
class SpawnArea : public Component {
 public:
  static void Describe(Kind<SpawnArea>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  bool CheckArea() const { return isStay; }

  Ref<SpawnPositionGroup> positionGroup;
  E_TagDefine targetTag = E_TagDefine::PLAYER;

 private:
  bool isStay = false;
};

class SpawnAreaManager : public Component {
 public:
  static void Describe(Kind<SpawnAreaManager>&) {}
  void OnCreate() override;

  // Returns a place of the first area in which its target is, or null if the target is in no area.
  Ref<SceneObject> GetPosition() const;

 private:
  std::vector<Ref<SpawnArea>> areas;
};
