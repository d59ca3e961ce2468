#include "practice/single/trials.h"

#include "stage/trials/way_of_asceticism_data.h"

namespace practice {

// Who comes grown has been here before.
TrialProgress& TrialsOf(Player& player) {
  TrialProgress& progress = player.Of<TrialProgress>();
  if (std::exchange(progress.hasBegun, true) || !player.Leader().IsGrown()) return progress;
  using enum E_WayOfAsceticismType;
  progress.floor = 30000002;
  progress.weekly = {{Defence, 1000102}, {Annihilation, 2000102}};
  progress.memories = {{1101, 3}, {1102, 3}};
  return progress;
}

} // namespace practice
