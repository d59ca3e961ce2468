#include "player/changes.h"

#include <map>
#include <set>

#include "core/helpers/lasting_instance.h"
#include "engine/base/handlers.h"

namespace {

class ChangeTeller : public Component {
 public:
  static void Describe(Kind<ChangeTeller>&) {}
  void OnFrame() override {
    for (const Change what : std::exchange(changed, {})) hearers[what].Run();
  }

  std::map<Change, Handlers<>> hearers;
  std::set<Change> changed;
};
COMPONENT(ChangeTeller);

ChangeTeller& Teller() {
  return LastingInstance<ChangeTeller>("ChangeTeller");
}

} // namespace

void Tell(Change what) {
  Teller().changed.insert(what);
}

void OnChange(Component& hearer, Change what, std::function<void()> show) {
  Teller().hearers[what].Add(hearer, std::move(show));
}
