// Marks that a scene carries for those who lay it out: with the tools of developers, holding F2 shows each at
// its place, by the name of its icon.
#include "engine/drawing/camera.h"
#include "engine/drawing/overlay.h"
#include "engine/host/application.h"
#include "engine/host/input.h"

namespace {

template <class Self>
struct Marker : Overlay {
  static void Describe(Kind<Self>&) {}

  std::vector<OverlayText> Texts() const override {
    const auto camera = hasDeveloperTools && KeyHeld(Key::F2) ? Camera::Main() : nullptr;
    if (!camera) return {};
    constexpr float width = 400;
    const Vec3 seen = camera->ToScreen(Object().Position());
    if (seen.z <= 0) return {};
    const int size = OverlayFontSize();
    const Rect box{seen.x - width / 2, static_cast<float>(ScreenSize().y) - seen.y, width,
                   static_cast<float>(size)};
    return {{box, std::string(Self::icon), size, TextAlign::Center, {1, 0.85f, 0.2f, 1}}};
  }
};

struct WayPointGizmo : Marker<WayPointGizmo> {
  static constexpr std::string_view icon = "wayPoint";
};
struct WayPointGizmo2 : Marker<WayPointGizmo2> {
  static constexpr std::string_view icon = "wayPoint2";
};
struct WayPointGizmo3 : Marker<WayPointGizmo3> {
  static constexpr std::string_view icon = "wayPoint3";
};
struct WayPointGizmo4 : Marker<WayPointGizmo4> {
  static constexpr std::string_view icon = "wayPoint4";
};
struct WayPointGizmo5 : Marker<WayPointGizmo5> {
  static constexpr std::string_view icon = "wayPoint5";
};
struct GizmoMMOWayPoint : Marker<GizmoMMOWayPoint> {
  static constexpr std::string_view icon = "MiniMap_Icon_Waypoint";
};
struct GizmoMMOPortal : Marker<GizmoMMOPortal> {
  static constexpr std::string_view icon = "wayPoint6";
};

COMPONENT(WayPointGizmo);
COMPONENT(WayPointGizmo2);
COMPONENT(WayPointGizmo3);
COMPONENT(WayPointGizmo4);
COMPONENT(WayPointGizmo5);
COMPONENT(GizmoMMOWayPoint);
COMPONENT(GizmoMMOPortal);

} // namespace
