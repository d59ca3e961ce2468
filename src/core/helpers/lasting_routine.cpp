#include "core/helpers/lasting_routine.h"

#include "core/helpers/persistent.h"

class LastingRoutines : public Component {
 public:
  static void Describe(Kind<LastingRoutines>&) {}
};
COMPONENT(LastingRoutines);

void StartLastingRoutine(Routine routine) {
  Persistent<LastingRoutines>("LastingRoutines").StartRoutine(std::move(routine));
}
