/*
 * What a hero does when he is hit, pulled, stunned, frozen, knocked over or killed. Hits, pulls
 * and knocks return to IDLE by themselves when their clips have played; stun, freeze and death
 * wait for a change from elsewhere. Hits, stuns and knocks interrupt the automatic walk in Begin,
 * and End lets it go on. KnockOutState adds a slide to KnockState and calls the base methods at
 * fixed points of its own.
 */
#include "combat/units/hash_data.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "engine/physics/navigation.h"
#include "hud/stage/ui_black_screen.h"
#include "hud/ui_buttons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/state_attribute.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/player_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/travel/quest_guide.h"
#include "world/windows/ui_gadget_action_button.h"
#include "world/windows/ui_world_die.h"

namespace {

using enum E_PC_State;
using Reason = eSTATUSPLAYER_AUTOPILOT;

// Continues the hero's automatic walk or hunt.
void Resume(WorldMap_PC_Controller& hero) {
  // RetureAutoPilot is called only if neither a route nor AUTO is active. AutoRestart follows in
  // any case.
  if (!hero.IsNavigation() && !hero.IsAuto()) hero.RetureAutoPilot();
  hero.AutoRestart();
}

class HitState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    // With an attack speed of 1.5, a clip of 0.6 s takes 0.4 s. End must set the speed back to 1,
    // or the clips of later states would run at this pace too.
    animator.speed *= hero.magnification->attackSpeed;
    machine.ChangeAnimation(HIT);
    machine.ResetAttack(true);
    // A route is stopped here only if AUTO is off.
    if (hero.IsNavigation() && !hero.IsAuto()) hero.Navigation_Stop(Reason::PLAYER_HIT, true);
  }
  void End(Record) override {
    animator.speed = 1;
    Resume(hero);
  }
  void Frame() override { IdleAfter(Hashes().stateHit); }
};
const FieldHeroState hit({HIT}, MakeState<HitState>);

// The hero only plays the clip: the server has sent his new position already.
class PulledState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override { machine.ChangeAnimation(PULLED); }
  void Frame() override { IdleAfter("Pulled"); }
};
const FieldHeroState pulled({PULLED}, MakeState<PulledState>);

// The hero can't act. The state ends when the buff that has stunned him ends.
class StunState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(STUN);
    animator.Play(Hashes().stateStun);
    if (hero.IsNavigation()) hero.Navigation_Stop(Reason::PLAYER_ABNORMAL_BEHAVIOR, true);
  }
  void End(Record) override { Resume(hero); }
};
const FieldHeroState stun({STUN}, MakeState<StunState>);

class FreezeState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(FREEZE);
    // The frozen hero shows the standing clip. Frame isn't overridden, so the end of that clip
    // doesn't end the state.
    animator.Play(Hashes().stateIdle);
  }
};
const FieldHeroState freeze({FREEZE}, MakeState<FreezeState>);

// The hero falls, lies and gets up. A parameter makes the animator play the next clip.
class KnockState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    const Sequence sequence = Clips();
    SetKnockState(sequence.falling);
    hero.buffState->ReleaseBuffForce(StateAttribute::STUN);
    machine.ChangeAnimation(id);
    animator.Play(sequence.start);
    // A route without AUTO is stopped. AUTO is only paused, and a knockout doesn't even pause it.
    // AutoRestart in End follows all these cases.
    if (hero.IsNavigation() && !hero.IsAuto()) {
      hero.Navigation_Stop(Reason::PLAYER_HIT);
    } else if (id != KNOCKOUT && hero.IsAuto()) {
      hero.AutoPause();
    }
    hero.ObjectHitForce();
  }

  void End(Record) override {
    SetKnockState(0);
    machine.ResetAttack(true);
    hero.ObjectHitForce();
    hero.AutoRestart();
  }

  void Frame() override {
    const Sequence sequence = Clips();
    // For KNOCKDOWN the parameter is 1 during the fall and becomes 3 when the start or loop clip
    // has played through, which lets the animator go on to the end clip. The same value may be
    // written for several frames until it does. Only the end clip leads to IDLE.
    if (HasPlayed(sequence.start) || HasPlayed(sequence.loop)) return SetKnockState(sequence.rising);
    IdleAfter(sequence.end);
  }

 private:
  // The clips are the hashes of animator states, as HasPlayed and Play take them.
  struct Sequence {
    int start, loop, end;
    int falling, rising; // values of the animator's parameter
  };

  Sequence Clips() const {
    const PlayerHashData& is = Hashes();
    if (id == KNOCKDOWN) return {is.stateKnockDownStart, is.stateKnockDownLoop, is.stateKnockDownEnd, 1, 3};
    if (id == KNOCKOUT) return {is.stateKnockOutStart, is.stateKnockOutLoop, is.stateKnockOutEnd, 4, 6};
    // What is left is KNOCKFLOATAIR. The pairs 1 and 3, 4 and 6, 7 and 9 don't overlap, so one
    // animator parameter can serve all three kinds of fall.
    return {is.stateKnockFloatairStart, is.stateKnockFloatairLoop, is.stateKnockFloatairEnd, 7, 9};
  }
  void SetKnockState(int knockState) { animator.Set(Hashes().paramKnockDownState, knockState); }
};
const FieldHeroState knocked({KNOCKDOWN, KNOCKFLOATAIR}, MakeState<KnockState>);

// Like KnockState, but the hero also slides backwards.
class KnockOutState : public KnockState {
 public:
  using KnockState::KnockState;

  void Begin(Record record) override {
    hero.navMeshAgent->SetEnabled(true);
    KnockState::Begin(record);
    knockStartPos = Body().Position();
    // Without its height, the forward vector lies flat, and the way from it to zero points
    // backwards. A hero who faces (0, 0, 1) gets (0, 0, -1), and the ray covers 2.5 m that way.
    const Vec3 backwards = DirectionTo(Body().Forward() * Vec3(1, 0, 1), Vec3(0));
    const auto reach = CastRayOnMesh(knockStartPos, knockStartPos + backwards * slideReach);
    // The slide ends 0.5 m before the point that the ray returns: a point 2 m away gives a slide
    // of 1.5 m. A point nearer than the margin gives the start itself, because MoveTowards doesn't
    // pass its target. Without a point the hero stays in place.
    knockEndPos = reach ? MoveTowards(reach->point, knockStartPos, slideMargin) : knockStartPos;
  }

  void End(Record record) override {
    // Frame does this after the start clip, but the state may end earlier. The position is sent
    // after the slide and before the base class restarts AUTO.
    hero.navMeshAgent->SetEnabled(false);
    machine.SendUpdatePosition();
    KnockState::End(record);
  }

  void Frame() override {
    // This test comes first, because the animator may still be in the finished clip. Until then
    // the clip's share places the hero between the two points: at 0.5 he is halfway through its
    // time.
    if (HasPlayed(Hashes().stateKnockOutStart)) {
      hero.navMeshAgent->SetEnabled(false);
    } else if (animator.In(Hashes().stateKnockOutStart)) {
      hero.KnockOut(knockStartPos, knockEndPos, animator.NormalizedTime());
    }
    KnockState::Frame();
  }

 private:
  static constexpr float slideReach = 2.5f, slideMargin = 0.5f; // metres

  Vec3 knockStartPos{0}, knockEndPos{0};
};
const FieldHeroState knockedOut({KNOCKOUT}, MakeState<KnockOutState>);

class DieState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(DIE);
    // This field belongs to one death and lets Frame finish it once. hero.IsDie outlasts the
    // state, and tells the next line whether he was dead before.
    isDie = false;
    animator.Play(Hashes().stateDie, hero.IsDie ? 1 : 0); // skip the fall if the hero was dead already
    if (IsLocalPlayer()) LetGoOfEverything();
    hero.StopQuickSlotAuto();
    hero.que_State.clear();
    hero.ObjectHitForce();
  }

  void Frame() override {
    // Another player's hero is dead as soon as his present clip ends.
    const bool lies = IsLocalPlayer() ? HasPlayed(Hashes().stateDie) : animator.NormalizedTime() >= 1;
    // Without the test of isDie, the window would be opened again in each frame while the hero
    // lies there.
    if (isDie || !lies) return;
    isDie = hero.IsDie = true;
    if (IsLocalPlayer()) OpenDeathWindow();
  }

 private:
  // Ends what the local player had under way. The hero's route and the quest guide's are stopped
  // separately, and the parts of the screen are tested because they may not exist.
  void LetGoOfEverything() {
    using enum E_BUTTONS;
    if (const auto pad = UI_Buttons::instance) {
      for (const auto slot : {ITEM_QUICK_SLOT2, ITEM_QUICK_SLOT3, ITEM_QUICK_SLOT4})
        pad->ClearQuickSlotCoolTime(slot);
    }
    hero.Navigation_Stop(Reason::PLAYER_DIE);
    if (const auto guide = QuestGuide::instance) guide->Naigation_Stop(Reason::EVENT_CLICK);
    CommonMethod::CallVibrate();
    if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->Release(0);
  }

  // In a dungeon the window offers REVIVAL, unless the dungeon is cleared or has no manager.
  // Elsewhere the screen turns black and the window opens with DEFAULT, except in a PVP scene,
  // where neither happens. Without a field manager the hero counts as outside a dungeon.
  void OpenDeathWindow() const {
    const auto field = WorldMap_FieldManager::instance;
    const bool inDungeon = field && field->IsDungeon;
    if (inDungeon) {
      if (!UI_DungeonManager::instance || UI_DungeonManager::instance->isDungeonClear) return;
    } else {
      if (field && GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP)
        return;
      UI_BlackScreen::SetEnabled(true);
    }
    using enum WorldMap_UI_DIE_STATE;
    if (UI_WorldDie::instance)
      UI_WorldDie::instance->Activate(hero.objectID, inDungeon ? REVIVAL : DEFAULT, true);
  }

  bool isDie = false; // the fall is over
};
const FieldHeroState die({DIE}, MakeState<DieState>);

} // namespace
