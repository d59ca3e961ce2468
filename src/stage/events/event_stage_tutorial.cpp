/*
 * Runs one lesson of the tutorial as an event in the chain. Activation places monsters through
 * MonsterGroupEvent, and LetLoose then prepares them for the kind of lesson. The tutorial reports
 * the player's success through CurrEventSuccess, while deaths arrive in CheckFinishEvent, which
 * counts them and either repeats the grab lesson or moves on. Calls to StageTeacher are guarded,
 * so the chain also runs without it.
 */
#include "stage/events/event_stage_tutorial.h"

#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/stage_hero.h"
#include "combat/units/hit_colliders.h"
#include "engine/animation/particle_system.h"
#include "stage/events/stage_teacher.h"
#include "tables/rows/kinds/state_attribute.h"

COMPONENT(Event_Stage_Tutorial);

using enum TutorialType;

namespace {

// Sets the chase distance to 0 and stores the old one in the StageTeacher, from where HoldOff
// restores it.
void KeepInPlace(const MonsterController& monster) {
  const float chaseDistance = std::exchange(monster.battleAttribute()->chaseDistance, 0);
  // The distance may be 0 if an earlier lesson has stopped a monster that is reused now.
  if (StageTeacher::instance && chaseDistance > 0) StageTeacher::instance->ChaseDis = chaseDistance;
}

} // namespace

void Event_Stage_Tutorial::Describe(Kind<Event_Stage_Tutorial>& kind) {
  kind.Extends<MonsterGroupEvent>();
  kind.Member("TutorialStep", &Event_Stage_Tutorial::TutorialStep);
  kind.Member("Type", &Event_Stage_Tutorial::Type);
  kind.Operation("MonsterFreeze", &Event_Stage_Tutorial::MonsterFreeze);
}

// A conversation places no monsters. It just tells the tutorial to go on, and its end arrives in
// CheckFinishEvent.
void Event_Stage_Tutorial::ActivateEvent() {
  if (Type == NONE) return;
  if (Type != NPC_TALK) MonsterGroupEvent::ActivateEvent();
  const auto tutorial = StageTeacher::Running();
  if (tutorial)
    Type == NPC_TALK ? tutorial->IngameTutoNext(*this) : tutorial->InGameTutorialMonsterSpawn(*this);
}

void Event_Stage_Tutorial::DeactivateEvent() {
  Event_Stage::DeactivateEvent();
  if (const auto tutorial = StageTeacher::Running()) tutorial->AttackAreaDataReset();
}

// Releases the monsters one after another instead of together. In the grab lesson the next one
// waits until the one before is stunned, so two monsters take about 5.6 seconds.
Routine Event_Stage_Tutorial::LetLoose() {
  for (const auto& monster : waitingMonsters) {
    ActivateMonsters({monster});
    if (Type == SKILL) KeepInPlace(*monster);
    if (Type == ESCAPE) monster->TutorialEscape(true);
    const auto hero = StageHero();
    if (Type == GRAB_ATTACK && hero && hero->Get<UnitData>()) co_await PrepareForGrab(monster, hero);
  }
}

Routine Event_Stage_Tutorial::PrepareForGrab(Ref<MonsterController> monster, Ref<SceneObject> hero) {
  constexpr std::int32_t stunningSkill = 3109;
  constexpr float markSize = 2.5f, untilStunned = 2.8f, forGood = 9999;
  KeepInPlace(*monster);
  monster->battleAttribute()->canBackHold = true;
  const auto mark = LoadEffect("Prefabs/Effect/FX_Mob_TargetMark001")
                        ->CopyUnder(monster->Object(), SceneObject::Place::Zero);
  mark->SetLocalScale(Vec3(markSize));
  rangeObjects.push_back(mark);
  co_await Seconds(untilStunned);

  // The hero may have killed it during the wait. A dead monster must not be stunned or offered for
  // a grab.
  if (monster->IsDie) co_return;
  monster->stateMgr->ChangeState(E_MonsterState::STUN);
  monster->unitData->AddStateAttribute(*hero->Get<UnitData>(), stunningSkill,
                                       static_cast<int>(StateAttribute::STUN), forGood, 0);
  monster->TutorialStun(true);
  monster->throwHitArea->Object().SetActive(true); // detects when the hero is near enough to grab the monster
}

// Success does not end the event by itself; the monsters must still die. An escape just resumes
// time and lets the monsters go, without setting `success`.
void Event_Stage_Tutorial::CurrEventSuccess() {
  if (Type == NONE || Type == NPC_TALK) return;
  const auto tutorial = StageTeacher::Running();
  if (Type == ESCAPE) {
    for (const auto& monster : waitingMonsters) monster->TutorialEscape(false);
    if (!waitingMonsters.empty()) MonsterFreeze(false);
    if (tutorial) tutorial->InGameTutorialEscapeSuccess();
    return;
  }
  // `success` is cleared again at the next death, but `hasGrabbed` stays, so one grab is enough
  // for the whole lesson.
  success = hasGrabbed = true;
  if (Type != SKILL) return;
  if (tutorial) tutorial->InGameTutorialSkillSuccess();
  HoldOff();
}

// Undoes KeepInPlace. There is one stored distance for the whole group, so monsters with different
// distances all get the one stored last.
void Event_Stage_Tutorial::HoldOff() const {
  for (const auto& monster : waitingMonsters) {
    if (const auto tutorial = StageTeacher::instance)
      monster->battleAttribute()->chaseDistance = tutorial->ChaseDis;
    monster->Hold(false);
  }
}

// Changes the scale of the shared clock, so more than the monsters stands still.
void Event_Stage_Tutorial::MonsterFreeze(bool value) {
  Time().scale = value ? 0 : 1;
}

void Event_Stage_Tutorial::CheckFinishEvent(Ref<SceneObject>) {
  if (Type == NONE) return;
  if (Type == NPC_TALK) return nextEvent();
  if (--monsterCount > 0) {
    if (Type == CHARGE_ATTACK && StageTeacher::Running())
      StageTeacher::instance->ChargeAttackToolTipPush(monsterCount);
  } else {
    // The list is emptied as it is read, so a repeated lesson starts without marks that are
    // already destroyed.
    for (const auto& mark : std::exchange(rangeObjects, {})) mark->Destroy();
    // With moreToGrab at 2, killing the group without a grab brings it back twice. The third time
    // the value is 0, and the lesson counts as done so that the player is not stuck.
    if (Type == GRAB_ATTACK && !hasGrabbed && StageTeacher::Running() && moreToGrab-- > 0) {
      StartRoutine(ComeAgain());
    } else {
      ReportLessonDone();
      nextEvent();
    }
  }
  success = false;
}

Routine Event_Stage_Tutorial::ComeAgain() {
  SetMonsterCount(); // if no monster were left, the routine that placed the dead ones could end the event
  const auto isThere = [](const auto& monster) { return monster && monster->Object().Shown(); };
  // The list still holds the dead monsters here, because _SpawnMonster clears it later, after
  // ActivateEvent.
  co_await Until([&] { return std::ranges::none_of(waitingMonsters, isThere); });
  ActivateEvent();
}

// An escape is missing here because CurrEventSuccess has already reported it.
void Event_Stage_Tutorial::ReportLessonDone() const {
  const auto tutorial = StageTeacher::Running();
  if (!tutorial) return;
  if (Type == NORMAL_ATTACK) tutorial->InGameTutorialNormalAttackSuccess();
  if (Type == CHARGE_ATTACK) tutorial->InGameTutorialChargeAttackSuccess();
  if (Type == GRAB_ATTACK) tutorial->InGameTutorialGrabSuccess();
  if (Type == SKILL) tutorial->InGameTutorialSkillSuccess();
}

// The tutorial hears from here just at the end of the chain, and once, since HandOver returns true
// a single time. Otherwise the next event takes over.
void Event_Stage_Tutorial::nextEvent() {
  if (HandOver() && !nextEventStage && StageTeacher::Running()) StageTeacher::instance->IngameTutoNext({});
}
