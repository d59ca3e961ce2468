#pragma once
#include <any>
#include <map>

#include "practice/memory/state_codec.h"

namespace practice {

// A state as it is stored in the file.
struct SavedState {
  void Layout(StateCodec& io) { io(shape, bytes); }

  std::string shape; // types of the fields in `bytes`
  std::vector<std::uint8_t> bytes;
  bool isInFile = false; // true if the file has exactly these bytes
};
using SavedStates = std::map<std::string, SavedState, std::less<>>; // by name

// A state that is saved. It has a `static constexpr std::string_view savedAs`, and a Layout(StateCodec&) that
// lists its fields.
template <class State>
concept LastingState = requires { State::savedAs; };

// Returns the types of each state that this build saves, by the states' names.
std::multimap<std::string_view, std::string> SavedTypes();

// States that features store for a hero, a player and others. Each state is a struct in the feature's own
// file. A LastingState is saved; any other state ends with the server.
class FeatureStates {
 public:
  // Returns the state. At the first call, creates it or loads what was saved.
  template <class State>
  State& Of() {
    isTouched = true;
    Entry& entry = states[&key<State>];
    if (entry.state.has_value()) return std::any_cast<State&>(entry.state);
    State& state = entry.state.emplace<State>();
    if constexpr (LastingState<State>) {
      NameEntry(entry, State::savedAs);
      entry.write = [](FeatureStates& owner, std::any& any) { owner.Write(std::any_cast<State&>(any)); };
      if (!Read(state)) return entry.state.emplace<State>();
    }
    return state;
  }
  // Returns the state to callers that only read it. Marks its owner as changed, too.
  template <class State>
  const State& Of() const {
    return const_cast<FeatureStates*>(this)->Of<State>();
  }

  // Sets the saved states from which `Of` loads.
  void Remember(SavedStates states, WorldService& where) {
    saved = std::move(states);
    world = &where;
    isTouched = false;
  }
  // Loads the owner's own fields, which are saved as a state, too. Returns false if there are none or if they
  // can't be read. What can't be read is stored under another name.
  template <LastingState State>
  bool Read(State& state) {
    static_cast<void>(&isListed<State>);
    return Read(State::savedAs, StateCodec::ShapeOf(state), [&state](StateCodec& io) { io(state); });
  }
  template <LastingState State>
  void Write(State& state) {
    StateCodec io;
    io(state);
    Keep(State::savedAs, StateCodec::ShapeOf(state), io);
  }
  // Returns all lasting states with their present values.
  SavedStates& Saved();
  // Saves these states within another state, for an owner that is part of it.
  void Layout(StateCodec& io);

  bool isTouched = true; // true if the owner may have changed since it was last saved

 private:
  struct Entry {
    std::any state;
    std::string_view name; // empty if the state doesn't last
    void (*write)(FeatureStates& owner, std::any& state) = nullptr; // null if the state doesn't last
  };

  bool Read(std::string_view name, const std::string& shape, const std::function<void(StateCodec&)>& read);
  // Stores the state's name. Logs an error if another state of this owner has it, because the file would mix
  // their values.
  void NameEntry(Entry& entry, std::string_view name);
  void Keep(std::string_view name, const std::string& shape, StateCodec& io);

  // One key for each type. Type names wouldn't do, because features may use the same name in their own files.
  template <class State>
  static inline char key = 0;

  // Adds the state to SavedTypes. The program calls this before `main`, for each state that it saves.
  static bool List(std::string_view name, const std::string& (*describe)());
  template <class State>
  static const std::string& Describe() {
    if constexpr (std::default_initializable<State>) {
      State state;
      return StateCodec::ShapeOf(state);
    } else { // Player and Hero need a number
      State state(0);
      return StateCodec::ShapeOf(state);
    }
  }
  template <class State>
  static inline const bool isListed = List(State::savedAs, &Describe<State>);

  std::map<const void*, Entry> states;
  SavedStates saved;
  WorldService* world = nullptr;
};

} // namespace practice
