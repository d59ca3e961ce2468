/*
 * Converts the states of an owner to bytes and back, and lists the types of all that can be saved.
 * `Remember` supplies the saved bytes, `Read` decodes them on demand, and `Keep` replaces them
 * once a state has changed. `Saved` runs `Keep` for each lasting state in use, so its result is
 * current when `Memory` looks for changes.
 */
#include "practice/memory/feature_states.h"

#include "engine/base/date.h"
#include "engine/base/log.h"

namespace practice {
namespace {

using Description = const std::string& (*)();

// `List` runs while static variables are initialized. A variable inside a function exists from its
// first use, whatever the order of the source files.
std::multimap<std::string_view, Description>& Descriptions() {
  static std::multimap<std::string_view, Description> descriptions;
  return descriptions;
}

} // namespace

std::multimap<std::string_view, std::string> SavedTypes() {
  std::multimap<std::string_view, std::string> types;
  for (const auto& [name, describe] : Descriptions()) types.emplace(name, describe());
  return types;
}

bool FeatureStates::List(std::string_view name, Description describe) {
  Descriptions().emplace(name, describe);
  return true;
}

void FeatureStates::NameEntry(Entry& entry, std::string_view name) {
  const auto hasName = [name](const auto& other) { return other.second.name == name; };
  // Must come before the assignment, because `entry` is already in `states` and would match
  // itself.
  if (std::ranges::any_of(states, hasName)) LogError("Two states of one owner are saved as \"{}\"", name);
  entry.name = name;
}

bool FeatureStates::Read(std::string_view name, const std::string& shape,
                         const std::function<void(StateCodec&)>& read) {
  const auto found = saved.find(name);
  if (found == saved.end()) return false;
  if (IsReadable(found->second.shape, shape)) {
    StateCodec io(found->second.bytes, *world);
    read(io);
    if (!io.Failed()) return true;
  }
  // Renames the map node without copying the bytes. As it no longer counts as being in the file,
  // the next save writes it under the new name.
  auto unread = saved.extract(found);
  unread.key() += FormatDate(LocalNow(), " (unread yyyy-MM-dd HH:mm:ss)");
  unread.mapped().isInFile = false;
  LogError("The saved state \"{}\" can't be read, so it starts from scratch", unread.key());
  saved.insert(std::move(unread));
  return false;
}

void FeatureStates::Keep(std::string_view name, const std::string& shape, StateCodec& io) {
  if (io.Failed()) return LogError("The state \"{}\" can't be saved", name);
  auto bytes = io.TakeBytes();
  SavedState& before = saved[std::string(name)];
  // Equal bytes keep `isInFile`, which spares the disk. The assignment below resets it to false.
  if (before.shape == shape && before.bytes == bytes) return;
  before = {shape, std::move(bytes)};
}

// Saved states that nobody has asked for yet stay in the result as they were loaded.
SavedStates& FeatureStates::Saved() {
  for (auto& [key, entry] : states) {
    if (entry.write) entry.write(*this, entry.state);
  }
  return saved;
}

void FeatureStates::Layout(StateCodec& io) {
  if (!io.Reads()) Saved();
  io(saved);
  if (io.Reads()) world = io.world;
}

} // namespace practice
