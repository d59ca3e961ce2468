/*
 * Counts an arena battle in, watches it and stops it. The input limit set at creation lasts until
 * Count lifts it. Count also sets isBattle, and from then on OnFrame asks the score widget for the
 * state each frame and hands the first one that isn't PLAY to FinishBattle.
 */
#include "features/arena/pve_manager.h"

#include "combat/team/character_manager.h"
#include "core/common_method.h"
#include "core/events/event_manager.h"
#include "engine/scene/kind.h"
#include "features/arena/ui_pve_battle_score.h"

COMPONENT(PVE_Manager);

void PVE_Manager::Describe(Kind<PVE_Manager>& kind) {
  kind.Member("curCount", &PVE_Manager::curCount);
  kind.Member("battleTime", &PVE_Manager::battleTime);
}

void PVE_Manager::OnCreate() {
  instance = *this;
  CommonMethod::CreateEventControllInputLimitation(true, coverAlpha);
}

void PVE_Manager::OnStart() {
  EventManager::instance().CreateEventState(
      EventOwner<PVE_Manager>(), static_cast<int>(PVE_State::PVE_Default), 0, Object(), [] { return true; });
  if (const auto score = UI_PVE_BattleScore::instance) score->SetTime(Truncate<int>(battleTime));
}

void PVE_Manager::OnFrame() {
  if (!isBattle || !UI_PVE_BattleScore::instance) return;
  curState_PVE = UI_PVE_BattleScore::instance->CheckEndBattle();
  if (curState_PVE != PVE_Battle_State::PLAY) FinishBattle(curState_PVE);
}

void PVE_Manager::OnDestroy() {
  EventManager::instance().ReleaseEventState(EventOwner<PVE_Manager>());
}

// Meant for one call per battle, as curCount isn't set back to 3 afterwards.
void PVE_Manager::StartCount(std::function<void()> onComplete) {
  onCompleteAction = std::move(onComplete);
  StartRoutine(Count());
}

// Shows 3, 2 and 1 for 0.8 seconds each, so the battle starts after about 2.4 seconds.
Routine PVE_Manager::Count() {
  for (; curCount > 0; --curCount) {
    CommonMethod::CreateEventOpenPopupCount(curCount);
    co_await Seconds(secondsPerCount);
  }
  // The member is emptied before the call, so the function can't run twice.
  if (const auto action = std::exchange(onCompleteAction, {})) action();
  isBattle = true;
  if (const auto score = UI_PVE_BattleScore::instance) score->StartBattleTime(battleTime);
  CommonMethod::CreateEventControllInputLimitation(false, coverAlpha);
}

// Clearing isBattle ends the polling in OnFrame.
void PVE_Manager::FinishBattle(PVE_Battle_State state) {
  if (isResult) return;
  isBattle = false;
  curState_PVE = state;
  if (const auto team = CharacterManager::instance) team->StopCharacters_PVE();
}
