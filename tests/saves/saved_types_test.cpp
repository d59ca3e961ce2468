// A save file contains the types of each state's fields. This test compares those that builds have saved with
// the present ones. It fails if a change would take something from players.
#include <gtest/gtest.h>

#include <fstream>

#include "engine/scene/assets.h"
#include "practice/memory/feature_states.h"

namespace {

constexpr const char* listFile = "tests/saves/types.txt";

// Returns the types that builds have saved, by the states' names.
std::multimap<std::string, std::string> TypesOfAllBuilds() {
  std::multimap<std::string, std::string> types;
  std::ifstream list(listFile);
  for (std::string line; std::getline(list, line);) {
    const std::size_t colon = line.find(": ");
    if (colon != line.npos) types.emplace(line.substr(0, colon), line.substr(colon + 2));
  }
  return types;
}

} // namespace

TEST(Saves, OfAllBuildsCanBeRead) {
  SetAssetFolders({ASSETS});
  const auto present = practice::SavedTypes();
  const auto saved = TypesOfAllBuilds();
  for (const auto& [name, types] : saved) {
    const auto state = present.find(name);
    if (state == present.end()) {
      ADD_FAILURE() << "No state is saved as \"" << name
                    << "\" any more, so players lose it. Give the state this "
                    << "name, or delete its lines from " << listFile << " if nobody needs it.";
      continue;
    }
    EXPECT_TRUE(practice::IsReadable(types, state->second))
        << "Players would lose the state \"" << name
        << "\". Add new fields at the end of its Layout or, for records "
        << "of messages, of its SavedFields. Don't change the order and the types of the others.\nsaved:   "
        << types << "\npresent: " << state->second;
  }
  if (HasFailure()) return;
  for (const auto& [name, types] : present) {
    EXPECT_EQ(present.count(name), 1u) << "Two states are saved as \"" << name << "\". Rename the new one.";
    const auto [first, last] = saved.equal_range(std::string(name));
    EXPECT_TRUE(std::any_of(first, last, [&types](const auto& line) { return line.second == types; }))
        << "This state has new types. If fields were only added at the end of a Layout or SavedFields, add "
           "this line "
        << "to " << listFile << ". Otherwise players would lose data: put the fields back.\n"
        << name << ": " << types;
  }
}
