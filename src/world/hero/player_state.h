#pragma once
#include <memory>

#include "tables/rows/kinds/hero_class.h"
#include "world/hero/worldmap_pc_state.h"

class Animator;
class PlayerHashData;
struct AnimationKey;

// What a field hero does while he is in one state. The record is the server's; a change without one has null.
class PlayerState {
 public:
  using Record = const WorldMap_PlayerState*;

  PlayerState(Worldmap_PC_State& machine, E_PC_State id);
  virtual ~PlayerState() = default;

  virtual void Begin(Record) {}
  virtual void End(Record) {}
  virtual void Frame() {}
  // The server has asked for this state again.
  virtual void UpdateInfo(const WorldMap_PlayerState&) {}
  // The hero is hidden or destroyed in this state, which doesn't end by that.
  virtual void Hide() {}

 protected:
  SceneObject& Body() const { return machine.Object(); }
  bool IsLocalPlayer() const { return machine.IsLocalPlayer(); }
  // Whether the animator plays that state, and has come so far.
  bool HasPlayed(AnimationKey clip, float share = 1) const;
  void IdleAfter(AnimationKey clip, float share = 1);
  const PlayerHashData& Hashes() const;

  // The machine owns the state, and the others stand on its object.
  Worldmap_PC_State& machine;
  WorldMap_PC_Controller& hero;
  WorldMap_UnitData& unit;
  Animator& animator;
  const E_PC_State id;
};

// Says which class plays some states. It stands once below that class, for some classes of heroes or, without
// a list, for all that have none of their own:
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
