/*
 * Carries out the story's steps in a stage: dialogue, flight, the mark where a flight begins, and
 * the end. Each step begins in ActivateEvent and passes control on through CheckFinishEvent. A
 * conversation does so when its window reports back, while flight and mark do so before
 * ActivateEvent returns. Conversation and flight change state that the whole game shares, the time
 * scale and the manager's cutscene flags, and their DeactivateEvent sets it back.
 */
#include "stage/events/story_events.h"

#include "combat/cutscenes/cut_scene_manager.h"
#include "combat/fight_director.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/team/stage_hero.h"
#include "core/effects/effect_manager.h"
#include "core/events/popup_types.h"
#include "core/helpers/log_mgr.h"
#include "hud/in_game_events.h"
#include "player/account/played_stage.h"
#include "stage/events/stage_area.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/stage_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/quest_popups.h"

COMPONENT(Event_Stage_Conversation);
COMPONENT(Event_Stage_Finish);
COMPONENT(Event_Stage_FlyCharacter);
COMPONENT(Event_Stage_SetObject);

namespace {

// Returns null in other kinds of stages, where no partner follows a flight.
Ref<CharacterManager> StoryTeam() {
  return PlayedStage::IsStory() ? CharacterManager::instance : nullptr;
}

// Ends the heroes' steps, or they would stand on one leg while time stands still.
void LetTeamStand() {
  const auto team = CharacterManager::instance;
  if (!team) return;
  for (const auto& hero : {team->GetCurrentCharacter(), team->GetSwapCharacter()}) {
    const auto unit = hero ? hero->Get<PlayerUnitController2>() : nullptr;
    // Only walking is broken off. Heroes in other states keep them.
    if (unit && unit->stateMgr->state == E_PC_State::MOVE) unit->stateMgr->SetState(E_PC_State::IDLE);
  }
}

} // namespace

void Event_Stage_Conversation::Describe(Kind<Event_Stage_Conversation>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("conversation_id", &Event_Stage_Conversation::conversation_id);
  kind.Member("wait_time", &Event_Stage_Conversation::wait_time);
  kind.Operation("ConversationStart", &Event_Stage_Conversation::ConversationStart);
}

void Event_Stage_Conversation::ActivateEvent() {
  // With cutscenes off, the event finishes at once and never touches the time scale.
  if (!PlaysCutScenes()) return CheckFinishEvent({});
  CallLater("ConversationStart", wait_time);
}

void Event_Stage_Conversation::ConversationStart() {
  // A talk closes what is open, and would stop the time in which the hero falls.
  const auto hero = OfStageHero<UnitController>();
  // Both conditions are checked anew on each try. Time still runs while waiting, because the scale
  // is set to 0 only below.
  if ((hero && hero->IsDie) || IsPopupOpen()) return CallLater("ConversationStart", 1);
  LetTeamStand();
  Time().scale = 0;
  // The callback is used after this method has returned, when the event may be gone. So it holds a
  // Ref and tests it.
  const auto finish = [self = Ref(*this)] {
    if (self) self->ConversationFinish();
  };
  CommonMethod::CreateEventOpenPopupConversation(conversation_id, finish, DialogType::DIALOG_SINGLE, 0);
}

void Event_Stage_Conversation::DeactivateEvent() {
  CancelCalls(); // or the conversation would open now and stop the time for ever
  Time().scale = 1;
}

// Doesn't finish by itself: ReleaseArea runs only when a later report reaches CheckFinishEvent.
void Event_Stage_Finish::ActivateEvent() {
  CommonMethod::MonsterPause(true);
  PostInGameEvent(InGameEvent::StageFinish);
}

// Subscribes only if the stage has a flight cutscene. The handler needs nothing from the event, as
// FinishCutscene is static and looks up the team anew.
void Event_Stage_FlyCharacter::OnStart() {
  const auto cutscenes = CutSceneManager::instance;
  if (const auto* flight =
          cutscenes ? cutscenes->GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE::FLYCHARACTER) : nullptr)
    flight->cutScene->CutsceneFinished.Add(*this, [](Cutscene&) { FinishCutscene(); });
}

void Event_Stage_FlyCharacter::ActivateEvent() {
  StageManager::instance->isShowEvent = StageManager::instance->activate_cutscene = true;
  // The partner stands still from here until FinishCutscene starts his AI again.
  if (const auto team = StoryTeam()) team->StopAI(team->GetSwapCharacter());
  if (const auto hero = stageArea->targetObject) hero->Send("FlyWalk", Object().Parent());
  // The chain doesn't wait for the flight to end; only the partner's return depends on the
  // cutscene's signal.
  CheckFinishEvent({});
}

void Event_Stage_FlyCharacter::DeactivateEvent() {
  Event_Stage::DeactivateEvent();
  StageManager::instance->isShowEvent = StageManager::instance->activate_cutscene = false;
}

void Event_Stage_FlyCharacter::FinishCutscene() {
  LogMgr::Log(LogEnum::Default, "FinishCutscene Fly");
  const auto team = StoryTeam();
  const auto partner = team ? team->GetSwapCharacter() : nullptr;
  const auto controller = partner ? partner->Get<PlayerUnitController2>() : nullptr;
  if (!controller) return;
  // Copies a local position, which means the same place only while both heroes have the same
  // parent. A fallen partner isn't moved.
  if (!controller->IsDie) partner->SetLocalPosition(team->GetCurrentCharacter()->LocalPosition());
  team->PlayAI(partner);
}

void Event_Stage_SetObject::Describe(Kind<Event_Stage_SetObject>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("targetTransform", &Event_Stage_SetObject::targetTransform);
}

void Event_Stage_SetObject::ActivateEvent() {
  // Without an effect the event still finishes, so a missing mark can't block the chain.
  if (const auto mark = EffectManager::instance->Fetch(EffectType::FLY_WALK_TRIGGER, false)) {
    mark->SetLocalPosition(targetTransform->Position());
    mark->SetLocalRotation(targetTransform->Rotation());
  }
  CheckFinishEvent({});
}

void Event_Stage_SetObject::CheckFinishEvent(Ref<SceneObject>) {
  // HandOver stands first because it does the work. The tutorial moves on only if it succeeded and
  // this was the last event of the chain.
  if (HandOver() && !nextEventStage && StageTeacher::Running()) StageTeacher::instance->IngameTutoNext({});
}
