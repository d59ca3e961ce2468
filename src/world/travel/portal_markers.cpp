// Marks that a scene may carry for those who lay it out. The game does nothing with them.
#include "engine/scene/object.h"

namespace {

template <class Self>
struct Marker : Component {
  static void Describe(Kind<Self>&) {}
};

template <class Self>
struct LinkMarker : Component {
  static void Describe(Kind<Self>& kind) { kind.Member("targetPortal", &LinkMarker::targetPortal); }

  Ref<SceneObject> targetPortal;
};

} // namespace

struct GizmoLookRotation : Marker<GizmoLookRotation> {};
struct GizmoMMOPortal : Marker<GizmoMMOPortal> {};
struct GizmoMMOPortalBossRaid : Marker<GizmoMMOPortalBossRaid> {};
struct GizmoMMOPortalLine : Marker<GizmoMMOPortalLine> {};
struct GizmoMMOPortal_New : LinkMarker<GizmoMMOPortal_New> {};
struct GizmoMMOPortal_Scene : LinkMarker<GizmoMMOPortal_Scene> {};

COMPONENT(GizmoLookRotation);
COMPONENT(GizmoMMOPortal);
COMPONENT(GizmoMMOPortalBossRaid);
COMPONENT(GizmoMMOPortalLine);
COMPONENT(GizmoMMOPortal_New);
COMPONENT(GizmoMMOPortal_Scene);
