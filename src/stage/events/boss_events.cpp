/*
 * Runs a boss fight from the entrance to the victory. ActivateEvent starts SpawnBoss,
 * FinishBossCut ends the entrance and sets the bosses going, and SpawnMonster brings in guards
 * group by group. CheckFinishEvent counts the fallen: the last boss leads to Clear, and the last
 * guard may call the next group. The flags isPresenting and isBossClear keep these steps from
 * running twice or after the end.
 */
#include "stage/events/boss_events.h"

#include "combat/cameras/camera_manager.h"
#include "combat/cameras/main_camera_manager.h"
#include "combat/cameras/spacial_direct_camera.h"
#include "combat/cutscenes/cut_scene_event_manager.h"
#include "combat/fight_director.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/particle_system.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_cutscene.h"
#include "hud/stage/ui_monster_info.h"
#include "net/network_manager.h"
#include "player/account/played_stage.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/spawn_markers.h"
#include "stage/run/stage_manager.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"

COMPONENT(Event_Stage_Boss);

namespace {

const TableDataStageMonsters* RowOf(std::int32_t index) {
  return TableManager::instance->tableDataStageMonsters.GetData(index);
}

void HighlightZoom(bool zoomIn) {
  if (const auto camera = HeroCamera::Current()) camera->HighlightZoom(zoomIn);
}

void StopHeroOnAuto() {
  if (const auto team = CharacterManager::instance) team->StopAI(team->GetCurrentCharacter());
}

void ShowGauge(UnitData& boss) {
  const auto* row = RowOf(boss.spawn_index);
  if (const auto panel = UI_MonsterInfo::instance; panel && row) {
    panel->Activate(row->monster_type, boss.Object().name);
    panel->SetHp(boss.hp, boss.hp, boss.maxHp, row->monster_type, 0, true);
  }
  // Posted even if there is no panel or no row, so other listeners still learn of the boss.
  PostInGameEvent<EventParamSwitchMonsterInfo>(InGameEvent::MonsterHit).SetInfo(boss.hp, boss.hp, boss);
}

} // namespace

void Event_Stage_Boss::Describe(Kind<Event_Stage_Boss>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("bossGroup", &Event_Stage_Boss::bossGroup);
  kind.Member("spawnGroups", &Event_Stage_Boss::spawnGroups);
  kind.Member("repeat", &Event_Stage_Boss::repeat);
  kind.Member("linkCutsceneEvent", &Event_Stage_Boss::linkCutsceneEvent);
  // Clear calls this operation by its name, so both strings must stay the same.
  kind.Operation("ResetTimeScale", &Event_Stage_Boss::ResetTimeScale);
}

void Event_Stage_Boss::OnCreate() {
  bossSpawnInfos = MarkersOf(bossGroup);
  for (const auto& group : spawnGroups) spawnInfos.push_back(MarkersOf(group));
}

// Prepares the entrance before the event is activated: it listens for the end of the cutscene and
// sets the banner and the camera. The first marker's monster supplies the name and the camera,
// even if there are several bosses.
void Event_Stage_Boss::OnStart() {
  LogMgr::Log(LogEnum::Default, "Event_Stage_Boss Start");
  const auto cutscenes = CutSceneEventManager::instance;
  if (!cutscenes) return;
  LogMgr::Log(LogEnum::Default, "Event_Stage_Boss Start CutSceneEventManager.instance != null");
  const auto* entrance = cutscenes->GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE::BOSS);
  if (entrance && PlaysCutScenes() && !NetworkManager::instance().isRaidMode)
    entrance->cutScene->CutsceneEventFinished.Add(*this, [this] { FinishBossCut(); });

  const auto* row = bossSpawnInfos.empty() ? nullptr : RowOf(bossSpawnInfos.front()->monsterIndex);
  const auto* monster = row ? TableManager::instance->tableBaseMonster.GetData(row->monster_id) : nullptr;
  if (!monster) return;
  if (const auto banner = UI_Cutscene::instance) {
    banner->SetBossName(monster->image_name);
    banner->SetCaption(Text(monster->name_kor));
  }
  SetBossCamera(row->monster_id);
}

void Event_Stage_Boss::SetBossCamera(std::int32_t id) {
  if (!PlaysCutScenes()) return;
  LogMgr::Log(LogEnum::Default, "Event_Stage_Boss SetBossCamera id : {0}", id);
  const std::string path = fmt::format("Model/DirectCamera/Monster/Boss_Camera_Ani/{}_AppearCamera", id);
  if (!FindAssetFile(path)) return; // some bosses have no camera
  const auto camera = CopyOf(path);
  bossCamSc = camera ? camera->Get<SpacialDirectCamera>() : nullptr;
  if (bossCamSc) bossCamSc->InitCamera(SpecialCameraType::BOSS);
}

void Event_Stage_Boss::ActivateEvent() {
  isPresenting = StageManager::instance->isShowEvent = StageManager::instance->activate_cutscene = true;
  StartRoutine(SpawnBoss());
  // SpawnBoss does not wait if no boss can be placed, so the fight may be over already. The sound
  // and the guards are then left out.
  if (isBossClear) return;
  SoundManager::Play(SoundDefine::FX::BOSS_ENCOUNTER_CINEMATIC);
  if (!linkCutsceneEvent) StartRoutine(SpawnMonster());
  if (const auto tutorial = StageTeacher::Running()) tutorial->InGameTutorialMonsterSpawn(*this);
}

void Event_Stage_Boss::DeactivateEvent() {
  Event_Stage::DeactivateEvent();
  if (!bossStates.empty()) StopHeroOnAuto();
}

Routine Event_Stage_Boss::SpawnBoss() {
  // Counts all markers in advance, because the loop waits a frame after each boss. A count that
  // grew by one per boss could reach 0 if the first fell before the second was placed. Three
  // markers, one of which fails, leave 2.
  bossCount = static_cast<int>(bossSpawnInfos.size());
  for (const auto& marker : bossSpawnInfos) {
    const auto boss = PlaceBoss(*marker);
    if (!boss) {
      --bossCount;
      continue;
    }
    co_await NextFrame();
    if (PlaysCutScenes()) boss->stateMgr->ActiveBossState();
    if (PlaysCutScenes() && UI_Cutscene::instance) UI_Cutscene::instance->Activate();
    if (bossCamSc) bossCamSc->ShowCamera();
  }
  // With no boss on the field, no death could ever finish the event, so it counts as won and hands
  // over at once.
  if (bossStates.empty()) {
    isBossClear = true;
    EndPresentation();
    HandOver();
    co_return;
  }
  // In guild stages the bosses stay hidden during the entrance; FinishBossCut shows them again.
  if (CutSceneManager::instance && PlayedStage::type == E_StageEventType::GUILD) {
    for (const auto& boss : bossStates) boss->Object().SetActive(false);
  }
  // No cutscene will report its end in this case, so the entrance is finished directly.
  if (!PlaysCutScenes()) FinishBossCut();
}

Ref<MonsterController> Event_Stage_Boss::PlaceBoss(const Spawn_Info& marker) {
  const auto boss = SpawnManager::instance->Place(marker.monsterIndex, marker.Object().Position(),
                                                  marker.Object().Rotation());
  if (!boss) return {};
  SceneObject& body = boss->Object();
  boss->battleAttribute()->monsterType = MonsterType::BOSS;
  // With a linked cutscene, the boss stays inactive until FinishBossCut activates it.
  boss->stateMgr->IsActivate = !linkCutsceneEvent;
  if (IsLessonRunning()) boss->TutorialEscape(true);
  // Replaces the key with the translated name, which ShowGauge later passes to the panel.
  if (HasLocalText(body.name)) body.name = Text(body.name);
  bossStates.push_back(boss);
  SetBossEffect(body, boss->unitData->attribute());
  // Puts the camera where the boss stands. With several bosses, each one moves it again.
  if (bossCamSc) {
    bossCamSc->Object().SetLocalPosition(body.LocalPosition());
    bossCamSc->Object().SetLocalRotation(body.LocalRotation());
  }
  return boss;
}

void Event_Stage_Boss::SetBossEffect(SceneObject& boss, std::int32_t attribute) {
  constexpr std::array elements{"purple", "Fire", "Ice", "Electric", "Poison"};
  // Attributes 1 to 4 select Fire to Poison. Others fall back to the first entry: 2 gives Ice, 7
  // gives purple.
  const auto element = attribute > 0 && attribute < std::ssize(elements) ? attribute : 0;
  const auto effect =
      LoadEffect(fmt::format("Prefabs/Effect/FX_Mob_Boss_{}", elements[static_cast<std::size_t>(element)]));
  effect->CopyUnder(boss, SceneObject::Place::Zero);
}

void Event_Stage_Boss::FinishBossCut() {
  // Check this, because the end of any boss's entrance calls this function on all boss events of the scene.
  if (bossStates.empty() || !isPresenting) return;
  EndPresentation();
  // The bosses may have been beaten during the entrance. The presentation has to end even then,
  // but no gauge or guards should follow.
  if (isBossClear) return;
  ShowGauge(*bossStates.front()->unitData);
  for (const auto& boss : bossStates) {
    boss->stateMgr->IsActivate = true;
    boss->Object().SetActive(true);
  }
  StartRoutine(SpawnMonster());
  if (const auto sounds = SoundManager::instance)
    sounds->PlayConnection(SoundDefine::ConnectionName::BOSS, true);
}

// Clears isPresenting together with the two flags of the stage, as ActivateEvent set them
// together. A second call of FinishBossCut then returns early.
void Event_Stage_Boss::EndPresentation() {
  isPresenting = StageManager::instance->isShowEvent = StageManager::instance->activate_cutscene = false;
  if (UI_Cutscene::instance) UI_Cutscene::instance->Deactivate();
  if (bossCamSc) bossCamSc->EndCamera();
}

Routine Event_Stage_Boss::SpawnMonster() {
  co_await NextFrame();
  if (spawnInfos.empty()) co_return;
  // The groups take turns: with two of them, the calls use 0, 1, 0 and so on.
  if (spawnGroupIndex >= spawnInfos.size()) spawnGroupIndex = 0;
  const SpawnMarkers& group = spawnInfos[spawnGroupIndex++];
  // Set to the full size before the waits below, since guards may fall while others are still to
  // come. Each failed placement takes one off.
  monsterCount = static_cast<int>(group.size());
  StageMonsters placed;
  for (const auto& marker : group) {
    // The waits add up: markers with 1 and 2 seconds place their guards after 1 and 3 seconds.
    co_await Seconds(marker->waitTime);
    const SceneObject& place = marker->Object();
    const auto guard =
        SpawnManager::instance->Place(marker->monsterIndex, place.Position(), place.Rotation());
    if (!guard) {
      --monsterCount;
      continue;
    }
    SpawnEffect(place.Position());
    placed.push_back(guard);
    guards.push_back(guard);
  }
  // Guards that came early stay unactivated until the last of their group is placed, so the group
  // starts together.
  ActivateMonsters(placed);
}

// Summoned monsters join the guards: Clear kills them too, and a repeated group comes only after
// they have fallen as well.
void Event_Stage_Boss::_SummonSpawnMonster(std::int32_t index, int count, MonsterController& con) {
  const StageMonsters summoned = PlaceSummoned(index, count, con);
  guards.insert(guards.end(), summoned.begin(), summoned.end());
  monsterCount += static_cast<int>(summoned.size());
  ActivateMonsters(summoned);
}

void Event_Stage_Boss::CheckFinishEvent(Ref<SceneObject> gameObject) {
  // Clear kills the remaining guards, and their deaths must not call another group.
  if (isBossClear) return;
  const auto isReported = [&](const auto& boss) { return Ref(boss->Object()) == gameObject; };
  // Whatever is not one of the bosses counts as a guard.
  if (std::ranges::any_of(bossStates, isReported)) {
    if (--bossCount <= 0) Clear();
  } else if (--monsterCount == 0 && repeat == E_EVENT_STAGE_BOSS_GUARDER_REPEAT::REPEAT) {
    // Only at 0: a blow may kill guards of two groups at once, and must not call a group for each of them.
    StartRoutine(SpawnMonster());
  }
}

void Event_Stage_Boss::Clear() {
  constexpr float slowMotion = 0.1f; // for a second of real time
  // Set before the guards are killed below, so that CheckFinishEvent ignores their deaths.
  isBossClear = true;
  if (const auto team = CharacterManager::instance) team->SetEndStage();
  Time().scale = slowMotion;
  HighlightZoom(true);
  // The delay runs in slowed time: 0.1 at a scale of 0.1 takes 1 real second.
  CallLater("ResetTimeScale", slowMotion);
  for (const auto& guard : guards) {
    // Guards that are no longer shown are skipped, as the list also keeps those that fell earlier.
    if (guard->Object().Shown()) guard->stateMgr->ChangeState(E_MonsterState::DIE);
  }
  HandOver();
  if (const auto panel = UI_MonsterInfo::instance) panel->Deactivate();
  if (const auto tutorial = StageTeacher::Running()) tutorial->BossDefeated();
}

void Event_Stage_Boss::ResetTimeScale() {
  HighlightZoom(false);
  Time().scale = 1;
  StopHeroOnAuto();
}

void Event_Stage_Boss::BossHold(bool value) const {
  if (!IsLessonRunning()) return;
  for (const auto& boss : bossStates) boss->Hold(value);
}

// Takes back the TutorialEscape(true) that PlaceBoss sets during a lesson.
void Event_Stage_Boss::EscapeSuccess() const {
  if (!IsLessonRunning()) return;
  for (const auto& boss : bossStates) boss->TutorialEscape(false);
}
