/*
 * Holds the hashes of animation states and parameters, so that code can refer to them by number
 * instead of by text. Names that several kinds of unit share are in the base class, the others in
 * one class for each kind. The fields belong to the object and are hashed whenever a component is
 * constructed. SharedHashData therefore keeps one component of a type on the object from
 * HashDataObject, and callers share it by reference.
 */
#pragma once
#include "engine/animation/state_machine.h"
#include "engine/scene/object.h"

// Names of animation states and parameters as numbers. The state machines must use the same names.
class BaseHashData : public Component {
 public:
  static void Describe(Kind<BaseHashData>&) {}

  // This is a parameter, not a state. ThrowHitArea reads the same "State" from an Animator and
  // compares its value with E_MonsterState.
  const int paramMainState = AnimationHash("State");
  // The part before the dot goes into the hash too, so "Idle" alone would give another number.
  const int stateIdle = AnimationHash("Base Layer.Idle");
  const int stateHit = AnimationHash("Base Layer.Hit");
  const int stateDie = AnimationHash("Base Layer.Die");
};

class MonsterHashData : public BaseHashData {
 public:
  static void Describe(Kind<MonsterHashData>&) {}

  // Return the animation of an E_MonsterState, or -1 and "" if the state has no animation of its own.
  static int CheckNameHash(int state);
  static std::string_view CheckNameHashToString(int state);

  const int stateChase = AnimationHash("Base Layer.Chase");
  const int stateBattleLongAttack = AnimationHash("Base Layer.Long_Attack");
  const int stateBattleShortAttack = AnimationHash("Base Layer.Short_Attack");
  // This hash and the next come from other paths than CheckNameHash uses: for BATTLE_LONG_SKILL it
  // hashes "Skill.Skill_B", for BATTLE_SHORT_SKILL "Skill.Skill_A". Its results can't be compared
  // with these fields.
  const int stateBattleLongSkill = AnimationHash("Base Layer.Long_Skill");
  const int stateBattleShortSkill = AnimationHash("Base Layer.Short_Skill");
  const int stateBattleBack = AnimationHash("Battle.Back");
  const int stateBattleLeft = AnimationHash("Battle.Left");
  const int stateBattleRight = AnimationHash("Battle.Right");
  // CheckNameHash hashes the same path for BACKHOLD. PlayerHashData has a field of this name too,
  // but for a different path.
  const int stateBackHold = AnimationHash("Base Layer.Catch");
  // A knock has a start, a loop and an end. Here the field without a suffix is the loop, which is
  // also the animation that CheckNameHash gives for KNOCKDOWN, KNOCKOUT and KNOCKFLOATAIR.
  const int stateKnockDownStart = AnimationHash("Knock Down.KnockDown_Start");
  const int stateKnockDown = AnimationHash("Knock Down.KnockDown_Loop");
  const int stateKnockDownEnd = AnimationHash("Knock Down.KnockDown_End");
  const int stateKnockDownHit = AnimationHash("Knock Down.KnockDown_Hit");
  const int stateKnockOutStart = AnimationHash("Knock Out.KnockOut_Start");
  const int stateKnockOut = AnimationHash("Knock Out.KnockOut_Loop");
  const int stateKnockOutEnd = AnimationHash("Knock Out.KnockOut_End");
  const int stateKnockFloatairStart = AnimationHash("Knock Floatair.KnockFloatair_Start");
  const int stateKnockFloatair = AnimationHash("Knock Floatair.KnockFloatair_Loop");
  const int stateKnockFloatairEnd = AnimationHash("Knock Floatair.KnockFloatair_End");
  const int stateStun = AnimationHash("Base Layer.Stun");
  const int stateAppear = AnimationHash("Base Layer.Appear");
  // Hashes of parameters and of states are both plain numbers, so the compiler doesn't notice if
  // one is passed in place of the other.
  const int paramChaseState = AnimationHash("ChaseState");
  const int paramKnockDownState = AnimationHash("KnockDownState");
};

class PlayerHashData : public BaseHashData {
 public:
  static void Describe(Kind<PlayerHashData>&) {}

  const int stateBackHold = AnimationHash("Attack.BackHold");
  const int stateRoll = AnimationHash("Base Layer.Roll");
  const int stateSwap = AnimationHash("Base Layer.Swap");
  const int stateJumpStart = AnimationHash("Jump.JumpStart");
  const int stateJumpEnd = AnimationHash("Jump.JumpEnd");
  const int stateJumpAttack = AnimationHash("Jump.JumpAttack");
  const int stateGuardHit = AnimationHash("Guard.GuardHit");
  const int stateFlyWalk = AnimationHash("Base Layer.Fly_Walk");
  const int stateDash = AnimationHash("Base Layer.Dash");
  const int stateMove = AnimationHash("Base Layer.Move");
  const int stateDemonFormStart = AnimationHash("DemonForm.DemonForm_Start");
  const int stateDemonFormEnd = AnimationHash("DemonForm.DemonForm_End");
  const int stateVictoryCeremony = AnimationHash("Victory.VictoryCeremony");
  // Unlike in MonsterHashData, the field without a suffix isn't the loop. It hashes "Base
  // Layer.Knock Down" itself, and the loop has a field of its own. Code for monsters that uses
  // stateKnockDown or stateKnockOut therefore can't be copied for heroes unchanged.
  const int stateKnockDown = AnimationHash("Base Layer.Knock Down");
  const int stateKnockDownStart = AnimationHash("Base Layer.Knock Down.KnockDown_Start");
  const int stateKnockDownLoop = AnimationHash("Base Layer.Knock Down.KnockDown_Loop");
  const int stateKnockDownEnd = AnimationHash("Base Layer.Knock Down.KnockDown_End");
  const int stateKnockOut = AnimationHash("Base Layer.Knock Out");
  const int stateKnockOutStart = AnimationHash("Base Layer.Knock Out.KnockOut_Start");
  const int stateKnockOutLoop = AnimationHash("Base Layer.Knock Out.KnockOut_Loop");
  const int stateKnockOutEnd = AnimationHash("Base Layer.Knock Out.KnockOut_End");
  const int stateKnockFloatair = AnimationHash("Base Layer.Knock_Floatair");
  const int stateKnockFloatairStart = AnimationHash("Base Layer.Knock Floatair.KnockFloatair_Start");
  const int stateKnockFloatairLoop = AnimationHash("Base Layer.Knock Floatair.KnockFloatair_Loop");
  const int stateKnockFloatairEnd = AnimationHash("Base Layer.Knock Floatair.KnockFloatair_End");
  const int paramSpeed = AnimationHash("Speed");
  const int paramCombo = AnimationHash("Combo");
  const int paramBTypeCombo = AnimationHash("BTypeCombo");
  const int paramGuard = AnimationHash("GuardState");
  const int paramJump = AnimationHash("JumpState");
  const int paramSwap = AnimationHash("SwapState");
  const int paramDamage = AnimationHash("DamageState");
  const int paramRoll = AnimationHash("RollState");
  const int paramTagAttack = AnimationHash("CharacterTag.TagAttack");
  const int paramTagSwap = AnimationHash("CharacterTag.TagSwap");
  const int paramBoxopen = AnimationHash("Base Layer.BoxOpen");
  const int paramVictory = AnimationHash("VictoryState");
  const int paramKnockDownState = AnimationHash("KnockDownState");
  const int stateStun = AnimationHash("Stun");
  const int stateCatched = AnimationHash("Base Layer.Catched");
  const int stateVehicle_Idle = AnimationHash("Base Layer.horseride_idle");
  const int stateVehicle_Move = AnimationHash("Base Layer.horseride_move");
};

// Adds no names to the common ones, but as a type of its own it can be requested through
// SharedHashData.
class GadgetHashData : public BaseHashData {
 public:
  static void Describe(Kind<GadgetHashData>&) {}
};

class SealStoneHashData : public BaseHashData {
 public:
  static void Describe(Kind<SealStoneHashData>&) {}

  const int normal_hit = AnimationHash("Base Layer.NormalHit");
  const int broken_hit = AnimationHash("Base Layer.BrokenHit");
};

// Returns the scene's object "HashData", and creates it if necessary.
SceneObject& HashDataObject();

// T must be a component type. The reference stays usable as long as the object "HashData" exists.
template <class T>
T& SharedHashData() {
  // The first call for a type attaches its component, and later calls find it there. The strings
  // of that type are thus hashed once, not for each unit.
  return HashDataObject().GetOrAdd<T>();
}
