#pragma once
#include "stage/events/event_stage.h"
#include "stage/events/monster_placing.h"

// Base of the events that place the monsters of one group of markers and count their deaths.
class MonsterGroupEvent : public Event_Stage {
 public:
  static void Describe(Kind<MonsterGroupEvent>& kind);
  void OnCreate() override { spawnInfos = MarkersOf(SpawnGroup); }

  void ActivateEvent() override;
  void _SummonSpawnMonster(std::int32_t index, int count, MonsterController& con) override;
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::SPAWN; }
  int GetMonsterCount() const { return monsterCount; }

  Ref<SceneObject> SpawnGroup;
  float waitTime = 0; // seconds before the first marker

 protected:
  virtual Routine _SpawnMonster();
  virtual void SetMonsterCount() { monsterCount = static_cast<int>(spawnInfos.size()); }
  virtual void NextStage() { HandOver(); }
  // Called if no monster could be placed for the marker. The event doesn't wait for its death then.
  virtual void GiveUp(Spawn_Info& /*marker*/) { --monsterCount; }
  // Returns the place where the marker's monster appears.
  virtual const SceneObject& PlaceFor(const Spawn_Info& marker);
  // Lets the monsters fight. Called when all monsters of a batch have been placed.
  virtual Routine LetLoose();
  // Places the monsters one after the other, and then lets them fight. Hands over at once if there is no
  // monster to wait for.
  Routine PlaceBatch(SpawnMarkers markers);

  SpawnMarkers spawnInfos;
  StageMonsters waitingMonsters; // all monsters that the event has placed
  int monsterCount = 0; // monsters that must still die
};

// A single fight. It ends when all monsters that were placed or summoned have died.
class Event_Stage_Spawn : public MonsterGroupEvent {
 public:
  static void Describe(Kind<Event_Stage_Spawn>& kind) { kind.Extends<MonsterGroupEvent>(); }

  void CheckFinishEvent(Ref<SceneObject> gameObject) override;

 protected:
  void NextStage() override;
};

// Each marker gives `regen_count` monsters, the next one when a monster of its row has died. `spawnInfos`
// is the queue of markers whose next monster is due. With a SpawnAreaManager or SpawnPosition below the
// event, monsters appear at changing places.
class Event_Stage_Regen_Spawn : public MonsterGroupEvent {
 public:
  static void Describe(Kind<Event_Stage_Regen_Spawn>& kind) { kind.Extends<MonsterGroupEvent>(); }
  void OnCreate() override { regenInfos = MarkersOf(SpawnGroup); }

  void CheckFinishEvent(Ref<SceneObject> gameObject) override;
  void _SummonSpawnMonster(std::int32_t index, int count, MonsterController& con) override;

 private:
  Routine _SpawnMonster() override;
  void SetMonsterCount() override;
  void GiveUp(Spawn_Info& marker) override;
  const SceneObject& PlaceFor(const Spawn_Info& marker) override;
  // Returns false if the marker has no monsters left.
  bool Enqueue(Spawn_Info& marker);

  SpawnMarkers regenInfos;
  std::vector<Ref<SceneObject>> places; // places from the groups below the event that are still free
};

// A pause between two waves, or the announcement of a wave. Monsters and clock stand still meanwhile.
class Event_Stage_Wave : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_Wave>& kind);

  void ActivateEvent() override;
  void DeactivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::WAVE; }

  int wave_num = 0;
  bool wave_start = false; // true: announces the wave; false: pauses
  std::string title; // text key above the wave's number

 private:
  void Activate();
};

// Places the seal stones. Hands over without waiting until they are destroyed.
class Event_Stage_SealStone_Spawn : public Event_Stage {
 public:
  static inline Ref<Event_Stage_SealStone_Spawn> instance;

  static void Describe(Kind<Event_Stage_SealStone_Spawn>& kind);
  void OnCreate() override;

  void ActivateEvent() override;
  // Does nothing: if the event were hidden, the routine that places the other stones would end.
  void DeactivateEvent() override {}
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::SEALSTONE_SPAWN; }

  Ref<SceneObject> SealStoneGruop;
  float waitTime = 0;

 private:
  Routine SpawnMonster();

  SpawnMarkers sealStoneInfos;
};
