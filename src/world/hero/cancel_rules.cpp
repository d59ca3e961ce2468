/*
 * Decides by table whether a hero's current state gives way to another. The table lists, for each
 * state, what can't interrupt it; the first call of `MayCancel` turns these lists into one bit
 * mask per state and keeps them for later calls. A check then needs only the current state's mask
 * and the next state's bit.
 */
#include "world/hero/cancel_rules.h"

#include <map>
#include <vector>

namespace {

using enum E_PC_State;
using States = std::vector<E_PC_State>;

// Takes the left list by value, so `actions` and `stunned` stay unchanged when longer lists are
// built from them. A state listed twice does no harm, since clearing its bit again changes
// nothing.
States operator+(States states, const States& more) {
  states.insert(states.end(), more.begin(), more.end());
  return states;
}

// For each state, the states that may not interrupt it.
const std::map<E_PC_State, States>& Barred() {
  static const States actions = {ATTACK,  BTYPEATTACK, SKILL_A, SKILL_B,       SKILL_C, SKILL_D,
                                 SKILL_E, GUARD,       JUMP,    CHARGE_ATTACK, DASH};
  static const States stunned = actions + States{HIT, ROLL};
  static const States skill = stunned + States{MOVE, BACKHOLD, KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR};
  static const std::map<E_PC_State, States> barred = {
      {IDLE, {}},
      {MOVE, {}},
      {DIE, {}},
      {ACTIVATE_GADGET, {}},
      {VEHICLE_IDLE, {}},
      {VEHICLE_MOVE, {}},
      {ATTACK, {MOVE, HIT}},
      {BTYPEATTACK, {MOVE, ATTACK, HIT, ROLL, GUARD, CHARGE_ATTACK, JUMP, DASH, BOX_OPEN, BACKHOLD}},
      {CHARGE_ATTACK, {MOVE, HIT, ROLL, GUARD, JUMP, DASH, BOX_OPEN, BACKHOLD, ATTACK}},
      {BACKHOLD,
       {ATTACK, HIT, SKILL_A, SKILL_B, SKILL_C, SKILL_D, SKILL_E, BACKHOLD, CHARGE_ATTACK, ROLL, GUARD,
        BTYPEATTACK}},
      {SKILL_A, skill},
      {SKILL_B, skill},
      {SKILL_C, skill},
      {SKILL_D, skill},
      {SKILL_E, skill},
      {VICTORY, skill},
      {BOX_OPEN, actions + States{ROLL}},
      {HIT, {BTYPEATTACK}},
      {ROLL, actions + States{HIT}},
      {STUN, stunned},
      {DEMONFORM_START, stunned},
      {DEMONFORM_END, stunned},
      {FREEZE, stunned + States{MOVE}},
      {KNOCKDOWN, stunned + States{PULLED, KNOCKFLOATAIR, KNOCKOUT}},
      {KNOCKFLOATAIR, stunned + States{PULLED, KNOCKDOWN, KNOCKOUT}},
      {KNOCKOUT, stunned + States{PULLED, KNOCKDOWN, KNOCKFLOATAIR}},
      {PULLED, stunned + States{KNOCKDOWN, KNOCKFLOATAIR, KNOCKOUT}},
  };
  return barred;
}

// Returns the state's bit. A mask has 32 bits, so two states whose values differ by 32 share a bit, and
// barring one bars both. Don't fix this: players are used to what follows from it.
std::uint32_t Bit(E_PC_State state) {
  return 1u << (static_cast<std::int32_t>(state) % 32);
}

std::map<E_PC_State, std::uint32_t> Masks() {
  std::map<E_PC_State, std::uint32_t> masks;
  for (const auto& [state, barred] : Barred()) {
    // Starts with bits 0 to 30 set, then clears one for each barred state. Bit 31 is never set, so
    // a state that maps to it can't interrupt anything.
    std::uint32_t& mask = masks[state] = 0x7FFFFFFF;
    for (const E_PC_State other : barred) mask &= ~Bit(other);
  }
  return masks;
}

} // namespace

// Both states need a row in the table, even an empty one like IDLE's, or the answer is false.
// ATTACK bars MOVE, for example, so ATTACK to MOVE is refused.
bool MayCancel(E_PC_State current, E_PC_State next) {
  static const auto masks = Masks();
  const auto mask = masks.find(current);
  return mask != masks.end() && masks.contains(next) && (mask->second & Bit(next)) != 0;
}
