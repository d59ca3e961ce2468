#pragma once
#include "stage/events/event_stage.h"
#include "stage/events/monster_placing.h"

// What the events share that place the monsters of one group of markers and count their deaths.
class MonsterGroupEvent : public Event_Stage {
 public:
  static void Describe(Kind<MonsterGroupEvent>& kind);
  void OnCreate() override { arr_SpawnInfo = MarkersOf(SpawnGroup); }

  void ActivateEvent() override;
  void _SummonSpawnMonster(std::int32_t _index, int _count, MonsterController& _con) override;
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::SPAWN; }
  int GetMonsterCount() const { return monsterCount; }

  Ref<SceneObject> SpawnGroup;
  float waitTime = 0; // before the first marker

 protected:
  virtual Routine _SpawnMonster();
  virtual void SetMonsterCount() { monsterCount = static_cast<int>(arr_SpawnInfo.size()); }
  virtual void NextStage() { HandOver(); }
  // No monster could be placed there, so none is waited for.
  virtual void GiveUp(Spawn_Info& /*marker*/) { --monsterCount; }
  // Where the monster of a marker appears.
  virtual const SceneObject& PlaceFor(const Spawn_Info& marker);
  // All of a batch stand.
  virtual Routine LetLoose();
  // Places them one after the other, lets them loose, and hands over when there is nothing to wait for.
  Routine PlaceBatch(SpawnMarkers markers);

  SpawnMarkers arr_SpawnInfo;
  StageMonsters lst_monsterTemp; // all that it has placed
  int monsterCount = 0; // still to die
};

// One fight: ends when all that were placed or summoned have died.
class Event_Stage_Spawn : public MonsterGroupEvent {
 public:
  static void Describe(Kind<Event_Stage_Spawn>& kind) { kind.Extends<MonsterGroupEvent>(); }

  void CheckFinishEvent(Ref<SceneObject> game_object_) override;

 protected:
  void NextStage() override;
};

// Each marker yields `regen_count` monsters, the next when one of its row has died. Its `arr_SpawnInfo` is
// the queue of those that are due. A SpawnAreaManager or SpawnPosition below it gives them changing places.
class Event_Stage_Regen_Spawn : public MonsterGroupEvent {
 public:
  static void Describe(Kind<Event_Stage_Regen_Spawn>& kind) { kind.Extends<MonsterGroupEvent>(); }
  void OnCreate() override { arr_RegenInfo = MarkersOf(SpawnGroup); }

  void CheckFinishEvent(Ref<SceneObject> game_object_) override;
  void _SummonSpawnMonster(std::int32_t _index, int _count, MonsterController& _con) override;

 private:
  Routine _SpawnMonster() override;
  void SetMonsterCount() override;
  void GiveUp(Spawn_Info& marker) override;
  const SceneObject& PlaceFor(const Spawn_Info& marker) override;
  // False when its allowance is spent.
  bool Enqueue(Spawn_Info& marker);

  SpawnMarkers arr_RegenInfo;
  std::vector<Ref<SceneObject>> places; // handed out by its groups, and still free
};

// A breather between two waves, or the announcement of one. Monsters and clock stand still meanwhile.
class Event_Stage_Wave : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_Wave>& kind);

  void ActivateEvent() override;
  void DeactivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::WAVE; }

  int wave_num = 0;
  bool wave_start = false; // the announcement

 private:
  void Activate();
};

// Places the seal stones, and doesn't wait for their fall.
class Event_Stage_SealStone_Spawn : public Event_Stage {
 public:
  static inline Ref<Event_Stage_SealStone_Spawn> instance;

  static void Describe(Kind<Event_Stage_SealStone_Spawn>& kind);
  void OnCreate() override;

  void ActivateEvent() override;
  // It stays shown, so that the stones that are still due are placed.
  void DeactivateEvent() override {}
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::SEALSTONE_SPAWN; }

  Ref<SceneObject> SealStoneGruop;
  float waitTime = 0;

 private:
  Routine _SpawnMonster();

  SpawnMarkers arr_SealStoneInfo;
};
