#pragma once
#include "stage/events/event_stage.h"
#include "stage/events/monster_placing.h"

class SpacialDirectCamera;

NAMED_ENUM(E_EVENT_STAGE_BOSS_GUARDER_REPEAT, std::int32_t, NONE, ONCE, REPEAT)

// Presents the bosses, sends groups of guards, and ends in slow motion when the last boss has fallen.
class Event_Stage_Boss : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_Boss>& kind);
  void OnCreate() override;
  void OnStart() override;

  void ActivateEvent() override;
  void DeactivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject> gameObject) override;
  void _SummonSpawnMonster(std::int32_t index, int count, MonsterController& con) override;
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::BOSS; }

  void SetBossCamera(std::int32_t id);
  // Called when the presentation is over. The fight begins.
  void FinishBossCut();
  // Holds the bosses back, or lets them fight. Only works in the tutorial.
  void BossHold(bool value) const;
  void EscapeSuccess() const;

  Ref<SceneObject> bossGroup;
  std::vector<Ref<SceneObject>> spawnGroups; // groups of markers for guards, used in turn
  E_EVENT_STAGE_BOSS_GUARDER_REPEAT repeat{}; // REPEAT: the next group comes when one is dead
  bool linkCutsceneEvent = false; // bosses and guards wait for the end of the presentation

 protected:
  SpawnMarkers bossSpawnInfos;
  StageMonsters bossStates;

 private:
  Routine SpawnBoss();
  Ref<MonsterController> PlaceBoss(const Spawn_Info& marker);
  static void SetBossEffect(SceneObject& boss, std::int32_t attribute);
  void EndPresentation();
  Routine SpawnMonster();
  void Clear();
  void ResetTimeScale();

  std::vector<SpawnMarkers> spawnInfos; // markers of each group
  StageMonsters guards; // all guards so far
  std::size_t spawnGroupIndex = 0;
  int bossCount = 0, monsterCount = 0; // still alive
  bool isPresenting = false, isBossClear = false;
  Ref<SpacialDirectCamera> bossCamSc;
};
