/*
 * Shows the window in each way of viewing and reports a problem only once, under the first way in
 * which it appears.
 */
#include "kit/look.h"

#include "app/developer/look_check.h"
#include "kit/headless_game.h"

void ExpectGoodLooks(std::string_view window, const std::function<void()>& fill) {
  std::set<std::string> known;
  for (const Viewing::Way& way : Viewing::ways) {
    const Viewing viewing(way);
    if (fill) fill();
    HeadlessGame::Frame(2, 0);
    for (const std::string& problem : LookProblems(window)) {
      if (known.insert(problem).second) ADD_FAILURE() << problem << " (" << way.name << ")";
    }
  }
  // Runs after the last Viewing has been destroyed, without moving the clock.
  HeadlessGame::Frame(1, 0);
}
