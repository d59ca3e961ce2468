#include "engine/scene/component.h"

// Templates may name it; it has no effect.
class AniStateToIdel : public Component {
 public:
  static void Describe(Kind<AniStateToIdel>&) {}
};

COMPONENT(AniStateToIdel);
