/*
 * Connects a field hero's state with the parts it works on, and offers the common way back to IDLE
 * when a clip has played.
 */
#include "world/hero/player_state.h"

#include "combat/units/hash_data.h"
#include "engine/animation/animator.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"

// `animator` is reached through `hero`, so `hero` must stay declared before it in the class.
PlayerState::PlayerState(Worldmap_PC_State& machine, E_PC_State id)
    : machine(machine),
      hero(*machine.controller),
      unit(*machine.unitData),
      animator(*hero.animator),
      id(id) {}

bool PlayerState::HasPlayed(AnimationKey clip, float share) const {
  return animator.HasPlayed(clip, share);
}

void PlayerState::IdleAfter(AnimationKey clip, float share) {
  if (HasPlayed(clip, share)) machine.ChangeState(E_PC_State::IDLE);
}

const PlayerHashData& PlayerState::Hashes() const {
  return *hero.hashData;
}
