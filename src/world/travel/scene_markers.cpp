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
struct GizmoMMOWayPoint : Marker<GizmoMMOWayPoint> {};
struct WayPointGizmo : Marker<WayPointGizmo> {};
struct WayPointGizmo2 : Marker<WayPointGizmo2> {};
struct WayPointGizmo3 : Marker<WayPointGizmo3> {};
struct WayPointGizmo4 : Marker<WayPointGizmo4> {};
struct WayPointGizmo5 : Marker<WayPointGizmo5> {};

COMPONENT(GizmoLookRotation);
COMPONENT(GizmoMMOPortal);
COMPONENT(GizmoMMOPortalBossRaid);
COMPONENT(GizmoMMOPortalLine);
COMPONENT(GizmoMMOPortal_New);
COMPONENT(GizmoMMOPortal_Scene);
COMPONENT(GizmoMMOWayPoint);
COMPONENT(WayPointGizmo);
COMPONENT(WayPointGizmo2);
COMPONENT(WayPointGizmo3);
COMPONENT(WayPointGizmo4);
COMPONENT(WayPointGizmo5);
