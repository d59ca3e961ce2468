#pragma once
#include <any>
#include <map>

#include "practice/memory/state_codec.h"

namespace practice {

// What lasts of a state, as it lies in the file.
struct SavedState {
  void Layout(StateCodec& io) { io(shape, bytes); }

  std::string shape; // which fields the bytes hold
  std::vector<std::uint8_t> bytes;
  bool isInFile = false; // just as it is here
};
using SavedStates = std::map<std::string, SavedState, std::less<>>; // by name

// One with `static constexpr std::string_view savedAs`, and a Layout(StateCodec&) that lists its fields.
template <class State>
concept LastingState = requires { State::savedAs; };

// What features remember of a hero or a player, each in a struct that only its own file needs to know. A
// LastingState outlasts the server, any other ends with it.
class FeatureStates {
 public:
  // Made, or remembered, when it is first asked for.
  template <class State>
  State& Of() {
    isTouched = true;
    Entry& entry = states[&key<State>];
    if (entry.state.has_value()) return std::any_cast<State&>(entry.state);
    State& state = entry.state.emplace<State>();
    if constexpr (LastingState<State>) {
      entry.write = [](FeatureStates& owner, std::any& any) { owner.Write(std::any_cast<State&>(any)); };
      if (!Read(state)) return entry.state.emplace<State>();
    }
    return state;
  }
  // For who only looks.
  template <class State>
  const State& Of() const {
    return const_cast<FeatureStates*>(this)->Of<State>();
  }

  // From now on it remembers these.
  void Remember(SavedStates states, WorldService& where) {
    saved = std::move(states);
    world = &where;
    isTouched = false;
  }
  // What an owner has in its own fields lasts in the same way. False when nothing was saved that can be read:
  // that is then set aside under another name.
  template <LastingState State>
  bool Read(State& state) {
    return Read(State::savedAs, StateCodec::ShapeOf(state), [&state](StateCodec& io) { io(state); });
  }
  template <LastingState State>
  void Write(State& state) {
    StateCodec io;
    io(state);
    Keep(State::savedAs, StateCodec::ShapeOf(state), io);
  }
  // All that lasts, as it is now.
  SavedStates& Saved();
  // An owner that is itself part of a state has its features' states there too.
  void Layout(StateCodec& io);

  bool isTouched = true; // since it was last saved

 private:
  struct Entry {
    std::any state;
    void (*write)(FeatureStates& owner, std::any& state) = nullptr; // for what lasts
  };

  bool Read(std::string_view name, const std::string& shape, const std::function<void(StateCodec&)>& read);
  void Keep(std::string_view name, const std::string& shape, StateCodec& io);

  // Features may call their states alike, each in its own file: those have one type name, but not one key.
  template <class State>
  static inline char key = 0;

  std::map<const void*, Entry> states;
  SavedStates saved;
  WorldService* world = nullptr;
};

} // namespace practice
