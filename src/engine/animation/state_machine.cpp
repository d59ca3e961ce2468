/*
 * Turns the names of states and parameters into hashes and finds states and clips for the
 * animation code. TakeName must run once a state's name is set, because Find compares nothing but
 * the hashes it stores. Each hashed name is remembered, which lets UndescribedState make a named
 * state from a hash alone. The constructor leaves all parsing to ReadStates.
 */
#include "engine/animation/state_machine.h"

#include <zlib.h>

#include <algorithm>
#include <unordered_map>

#include "engine/animation/state_reader.h"
#include "engine/scene/field.h"

namespace {

constexpr std::string_view layer = "Base Layer.";

// The map is created at the first call, so names can be hashed even while other static objects are
// being initialised.
std::unordered_map<int, std::string>& KnownNames() {
  static std::unordered_map<int, std::string> names;
  return names;
}

const bool readsStateMachines =
    RegisterAssetReader(std::string(StateMachine::ending), [](const std::filesystem::path& file) {
      auto text = ReadTextFile(file);
      return text ? std::make_shared<StateMachine>(*std::move(text), file.string()) : nullptr;
    });

} // namespace

int AnimationHash(std::string_view name) {
  const auto sum = crc32(0, reinterpret_cast<const Bytef*>(name.data()), static_cast<uInt>(name.size()));
  const int hash = static_cast<int>(static_cast<std::uint32_t>(sum));
  // An empty name has the checksum 0 and therefore gets the hash 1.
  const int used = hash == 0 || hash == -1 ? 1 : hash;
  KnownNames().try_emplace(used, name);
  return used;
}

void ClipEvent::Describe(RecordMembers<ClipEvent>& members) {
  members.Member("at", &ClipEvent::at);
  members.Member("call", &ClipEvent::call);
  members.Member("whole", &ClipEvent::whole);
  members.Member("real", &ClipEvent::real);
  members.Member("text", &ClipEvent::text);
}

void ClipMotion::Describe(RecordMembers<ClipMotion>& members) {
  members.Member("at", &ClipMotion::at);
  members.Member("distance", &ClipMotion::distance);
  members.Member("height", &ClipMotion::height);
}

void AnimationState::Describe(RecordMembers<AnimationState>& members) {
  members.Member("name", &AnimationState::name);
  members.Member("length", &AnimationState::length);
  members.Member("loop", &AnimationState::loop);
  members.Member("speed", &AnimationState::speed);
  members.Member("next", &AnimationState::next);
  members.Member("clip", &AnimationState::clip);
  members.Member("cycles", &AnimationState::cycles);
}

void AnimationState::TakeName() {
  if (name.starts_with(layer)) name.erase(0, layer.size());
  const std::string_view path = name;
  // Without a dot, rfind returns npos and npos + 1 wraps to 0, so the short name is the whole
  // name. The full path has to stay last, because the reader takes it with hashes.back().
  hashes = {AnimationHash(path.substr(path.rfind('.') + 1)), AnimationHash(path),
            AnimationHash(std::string(layer) + name)};
}

bool AnimationState::Is(int hash) const {
  return std::find(hashes.begin(), hashes.end(), hash) != hashes.end();
}

StateMachine::StateMachine(std::string text, const std::string& file) {
  ReadStates(std::move(text), file, *this);
}

// If two groups share a short name, the earlier state in the list is returned.
StatePtr StateMachine::Find(int hash) const {
  const auto found =
      std::find_if(states.begin(), states.end(), [hash](const StatePtr& state) { return state->Is(hash); });
  return found == states.end() ? nullptr : *found;
}

const PoseClip* StateMachine::FindClip(std::string_view name) const {
  const auto found = std::ranges::find(clips, name, &PoseClip::name);
  // Points into `clips`, so it is only valid until that list changes.
  return found == clips.end() ? nullptr : &*found;
}

StatePtr UndescribedState(int hash) {
  static std::unordered_map<int, StatePtr> states;
  // Each hash gets one state, which later calls return again. A hash whose name was never seen
  // gives a state with an empty name.
  StatePtr& known = states[hash];
  if (known) return known;
  const auto state = std::make_shared<AnimationState>();
  state->name = KnownNames()[hash];
  state->TakeName();
  known = state;
  return known;
}
