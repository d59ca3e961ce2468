#include "practice/single/trials.h"

#include "stage/trials/way_of_asceticism_data.h"

namespace practice {

// Who comes grown has been here before.
TrialProgress& TrialsOf(Player& player) {
  auto& progress = player.Of<std::optional<TrialProgress>>();
  if (progress) return *progress;
  if (!player.Leader().IsGrown()) return progress.emplace();
  using enum E_WayOfAsceticismType;
  return progress.emplace(TrialProgress{.floor = 30000002,
                                        .weekly = {{Defence, 1000102}, {Annihilation, 2000102}},
                                        .memories = {{1101, 3}, {1102, 3}},
                                        .rewardedThemes = {}});
}

} // namespace practice
