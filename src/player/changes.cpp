/*
 * Gathers the reported changes in a set and runs their callbacks in the notifier's next frame, so
 * ten reports of one change cause a single run.
 */
#include "player/changes.h"

#include <map>
#include <set>

#include "core/helpers/lasting_instance.h"
#include "engine/base/handlers.h"

namespace {

class ChangeNotifier : public Component {
 public:
  static void Describe(Kind<ChangeNotifier>&) {}
  void OnFrame() override {
    // The set is emptied before the callbacks run, so a change that a callback reports waits for
    // the next frame.
    for (const Change what : std::exchange(changed, {})) hearers[what].Run();
  }

  std::map<Change, Handlers<>> hearers;
  std::set<Change> changed;
};
COMPONENT(ChangeNotifier);

ChangeNotifier& Notifier() {
  return LastingInstance<ChangeNotifier>("ChangeNotifier");
}

} // namespace

void NotifyChanged(Change what) {
  Notifier().changed.insert(what);
}

void OnChange(Component& hearer, Change what, std::function<void()> show) {
  Notifier().hearers[what].Add(hearer, std::move(show));
}
