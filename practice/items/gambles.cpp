/*
 * Settles attempts by chance, unless a debug command has stored a result in the hero's state.
 */
#include "practice/items/gambles.h"

#include "engine/base/game_time.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world_service.h"

namespace practice {
namespace {

struct NextGamble {
  std::optional<bool> succeeds;
};

template <bool succeeds>
void Decide(WorldService&, WorldClient& client) {
  client.player->Leader().Of<NextGamble>().succeeds = succeeds;
}

const DebugCommand luck("luck", Decide<true>), mischance("mischance", Decide<false>);

} // namespace

bool Succeeds(Hero& hero, int rate) {
  // Reading the stored result also clears it, so it counts for one attempt.
  const auto decided = std::exchange(hero.Of<NextGamble>().succeeds, {});
  // A rate of 0 never succeeds, and `certain` always does.
  return decided.value_or(Random(0, certain) < rate);
}

} // namespace practice
