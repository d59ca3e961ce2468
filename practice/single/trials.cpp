#include "practice/single/trials.h"

#include "stage/trials/way_of_asceticism_data.h"

namespace practice {

// Who comes grown has been here before.
TrialProgress& TrialsOf(Player& player) {
  constexpr int grownLevel = 50;
  auto& progress = player.Of<std::optional<TrialProgress>>();
  if (progress) return *progress;
  if (player.Leader().Level() < grownLevel) return progress.emplace();
  using enum E_WayOfAsceticismType;
  return progress.emplace(TrialProgress{.floor = 30000002,
                                        .weekly = {{Defence, 1000102}, {Annihilation, 2000102}},
                                        .memories = {{1101, 3}, {1102, 3}},
                                        .rewardedThemes = {}});
}

std::uint64_t Earn(Hero& hero, std::uint64_t gold, std::uint64_t exp) {
  const std::uint64_t before = hero.purse.Amount(WealthType::Gold);
  hero.purse.Add(WealthType::Gold, gold);
  hero.totalExp += exp;
  return hero.purse.Amount(WealthType::Gold) - before;
}

} // namespace practice
