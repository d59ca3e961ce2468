#pragma once
#include "stage/events/boss_events.h"
#include "stage/events/spawn_events.h"
#include "stage/events/stage_area.h"

// The script of a guild-war battle. The index of a marker decides what appears there. A tower has the number
// of its slot. Its soldiers have 100 times that number and more. A general or the defending hero has 10000
// plus the number of his slot.

// Reports all spawn points to the mode when the scene starts. The names of the markers decide how they count.
class Event_GuildWar : public Event_Stage {
 public:
  static void Describe(Kind<Event_GuildWar>& kind);
  void OnStart() override;

  void CheckFinishEvent(Ref<SceneObject>) override {}
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::SPAWN; }

  std::vector<Ref<SceneObject>> SpawnGroup;
};

// Places a part of the defence. Ends when everything is destroyed except for the soldiers: they come back as
// long as their tower stands.
class Event_GuildWar_Spawn : public Event_Stage_Spawn {
 public:
  static void Describe(Kind<Event_GuildWar_Spawn>& kind) { kind.Extends<Event_Stage_Spawn>(); }
  void OnCreate() override;

  void CheckFinishEvent(Ref<SceneObject> gameObject) override;

 private:
  struct SoldierSpawnInfo {
    explicit SoldierSpawnInfo(Spawn_Info& spawnInfo);
    void Update();

    Ref<Spawn_Info> spawn_info;
    float gen_time, remained_gen_time = 0; // seconds from a death to the next soldier
    Ref<MonsterController> controller; // null if the soldier is dead
  };

  Routine _SpawnMonster() override;
  void SetMonsterCount() override;
  Routine SpawnSoldier();
  void CountFall(std::int32_t spawnIndex);

  std::vector<SoldierSpawnInfo> soldierSpawnInfos;
  Ref<Spawn_Info> characterSpawnInfo; // marker of the defending hero
};

// Places the defence's generals, who enter like bosses, and the defending hero beside them. This event
// only reports deaths; the mode decides the battle.
class Event_GuildWar_Boss : public Event_Stage_Boss {
 public:
  static void Describe(Kind<Event_GuildWar_Boss>& kind) { kind.Extends<Event_Stage_Boss>(); }
  void OnCreate() override;
  void OnFrame() override;

  void ActivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject> gameObject) override;
  void _SummonSpawnMonster(std::int32_t, int, MonsterController&) override {}

 private:
  Ref<Spawn_Info> characterSpawnInfo; // marker of the defending hero
};

// Starts when the last living hero of the team has entered.
class GuildWarStageArea : public StageArea {
 public:
  static void Describe(Kind<GuildWarStageArea>& kind) { kind.Extends<StageArea>(); }
  void OnStart() override;
  void OnTriggerEnter(Collider& other) override;

 private:
  std::vector<Ref<SceneObject>> activeGameObjects; // heroes who haven't entered yet
};
