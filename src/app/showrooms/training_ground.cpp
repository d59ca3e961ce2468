#include "app/showrooms/training_ground.h"

#include "app/showrooms/training_team.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_controller.h"
#include "combat/team/character_manager.h"
#include "hud/hud_widgets.h"
#include "hud/ui_user_info.h"
#include "stage/run/spawn_manager.h"

COMPONENT(TrainingGround);

void TrainingGround::Describe(Kind<TrainingGround>& kind) {
  kind.Member("firstClass", &TrainingGround::firstClass);
  kind.Operation("CallHero", &TrainingGround::CallHero);
  kind.Operation("CallMonster", &TrainingGround::CallMonster);
  kind.Operation("CallPack", &TrainingGround::CallPack);
  kind.Operation("Cast", &TrainingGround::Cast);
  kind.Operation("CastSpecial", &TrainingGround::CastSpecial);
  kind.Operation("Clear", &TrainingGround::Clear);
}

void TrainingGround::OnStart() {
  if (firstClass != 0) StartRoutine(CallHero(firstClass));
}

// Blows are told to the frame of a running stage, and here there is none.
void TrainingGround::OnFrame() {
  const auto hero = OfStageHero<UnitData>();
  if (hero && std::exchange(shownHp, hero->hp) != hero->hp) UI_UserInfo::instance->SetCurrentUnitInfoData();
}

Routine TrainingGround::CallHero(std::int32_t classId) {
  TrainingTeam{.heroes = {static_cast<E_CHARACTER>(classId)}, .level = 10}.Create();
  co_await NextFrame(); // heroes hide themselves as they start
  CharacterManager::instance->ActiveCharacter();
  UI_UserInfo::instance->ChangeProfile(static_cast<E_CHARACTER>(classId));
}

void TrainingGround::CallMonster(std::int32_t row) {
  constexpr float distance = 5, degreesApart = 137; // so that no two stand in one place
  const Quat side = FromEuler(up * degreesApart * static_cast<float>(called++));
  SpawnManager::instance->Spawn(row, side * forward * distance, side * FromEuler(up * 180.0f));
}

void TrainingGround::Clear() {
  SpawnManager::instance->ClearCurState();
}

void TrainingGround::CallPack(int count) {
  constexpr int slime = 1, health = 100'000;
  constexpr float degreesApart = 137;
  OfStageHero<PlayerUnitController2>()->SetControll(false);
  SceneObject& hero = OfStageHero<UnitData>()->Object();
  hero.SetRotation(LookRotation(right));
  for (int place = 0; place < count; ++place) {
    const Vec3 side = FromEuler(up * degreesApart * static_cast<float>(place)) * forward;
    SpawnManager::instance->Spawn(slime, hero.Position() + right * 4.0f + side * 1.5f, noRotation)
        ->unitData->SetUnitHP(health, health);
  }
}

void TrainingGround::Cast(int slot) {
  OfStageHero<PlayerUnitController2>()->BtnEventSkill(slot);
}

void TrainingGround::CastSpecial(int slot) {
  UnitData& hero = *OfStageHero<UnitData>();
  hero.special_skillAmount.at(slot) = hero.special_SkillMax.at(slot);
  Cast(slot);
}
