/*
 * Runs routines on an empty component whose object outlives windows and scenes, so their end
 * doesn't stop the routine.
 */
#include "core/helpers/lasting_routine.h"

#include "core/helpers/lasting_instance.h"

class LastingRoutines : public Component {
 public:
  static void Describe(Kind<LastingRoutines>&) {}
};
COMPONENT(LastingRoutines);

void StartLastingRoutine(Routine routine) {
  LastingInstance<LastingRoutines>("LastingRoutines").StartRoutine(std::move(routine));
}
