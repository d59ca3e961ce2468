#pragma once
#include <memory>

#include "tables/rows/kinds/hero_class.h"
#include "world/hero/worldmap_pc_state.h"

class Animator;
class PlayerHashData;
struct AnimationKey;

// Base of a field hero's states. `Record` is the server's message that caused the change, or null if there is
// none.
class PlayerState {
 public:
  using Record = const WorldMap_PlayerState*;

  PlayerState(Worldmap_PC_State& machine, E_PC_State id);
  virtual ~PlayerState() = default;

  virtual void Begin(Record) {}
  virtual void End(Record) {}
  virtual void Frame() {}
  // Called when the server sends another record for this state.
  virtual void UpdateInfo(const WorldMap_PlayerState&) {}
  // Called when the hero is hidden or destroyed. The state continues.
  virtual void Hide() {}

 protected:
  SceneObject& Body() const { return machine.Object(); }
  bool IsLocalPlayer() const { return machine.IsLocalPlayer(); }
  // Returns true if the animator plays that clip and has reached that share of it.
  bool HasPlayed(AnimationKey clip, float share = 1) const;
  void IdleAfter(AnimationKey clip, float share = 1);
  const PlayerHashData& Hashes() const;

  // The state machine, which owns this state, and other parts of the hero.
  Worldmap_PC_State& machine;
  WorldMap_PC_Controller& hero;
  WorldMap_UnitData& unit;
  Animator& animator;
  const E_PC_State id;
};

// Registers the class for some states. Define one below each class. With `classes`, it is only used for these
// classes of heroes; without, for all classes that have no state of their own:
//   const FieldHeroState guard({E_PC_State::ROLL}, MakeState<GuardState>, {E_CHARACTER::Macho});
struct FieldHeroState {
  using Maker = std::unique_ptr<PlayerState> (*)(Worldmap_PC_State&, E_PC_State);
  FieldHeroState(std::initializer_list<E_PC_State> states, Maker make,
                 std::initializer_list<E_CHARACTER> classes = {});
};

template <class State>
std::unique_ptr<PlayerState> MakeState(Worldmap_PC_State& machine, E_PC_State id) {
  return std::make_unique<State>(machine, id);
}
