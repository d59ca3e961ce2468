// Marks for people who design scenes. With the developer tools, holding F2 shows the name of each mark's icon
// at its place.
#include "engine/drawing/camera.h"
#include "engine/drawing/overlay.h"
#include "engine/host/application.h"
#include "engine/host/input.h"

namespace {

constexpr Color yellow{1, 0.85f, 0.2f, 1}, green{0.3f, 1, 0.3f, 1}, red{1, 0.3f, 0.25f, 1};

// Writes the text at its place in the scene, moved down by `line` lines. Adds nothing if the place is behind
// the camera.
void Write(std::vector<OverlayText>& texts, const Vec3& place, std::string_view text, const Color& color,
           int line = 0) {
  constexpr float width = 400;
  const Vec3 seen = Camera::Main()->ToScreen(place);
  if (seen.z <= 0) return;
  const int size = OverlayFontSize();
  const auto height = static_cast<float>(size);
  const float top = static_cast<float>(ScreenSize().y) - seen.y + static_cast<float>(line) * height;
  texts.push_back(
      {{seen.x - width / 2, top, width, height}, std::string(text), size, TextAlign::Center, color});
}

void DrawLine(std::vector<OverlayText>& texts, const Vec3& from, const Vec3& to, const Color& color) {
  constexpr int dots = 16;
  for (int i = 1; i <= dots; ++i) Write(texts, Blend(from, to, static_cast<float>(i) / dots), ".", color);
}

class SceneMark : public Overlay {
 public:
  std::vector<OverlayText> Texts() const override {
    std::vector<OverlayText> texts;
    if (hasDeveloperTools && KeyHeld(Key::F2) && Camera::Main()) AddTo(texts);
    return texts;
  }

 private:
  virtual void AddTo(std::vector<OverlayText>& texts) const = 0;
};

template <class Self>
struct Marker : SceneMark {
  static constexpr int line = 0;
  static void Describe(Kind<Self>&) {}
  void AddTo(std::vector<OverlayText>& texts) const override {
    Write(texts, Object().Position(), Self::icon, yellow, Self::line);
  }
};

// The mark of a gate. It is one line below the mark that every gate has. If the gate has a target, a line
// leads to it.
template <class Self>
struct GateMarker : Marker<Self> {
  static constexpr int line = 1;
  static void Describe(Kind<Self>& kind) { kind.Member("targetPortal", &Self::targetPortal); }
  void AddTo(std::vector<OverlayText>& texts) const override {
    Marker<Self>::AddTo(texts);
    if (targetPortal) DrawLine(texts, this->Object().Position(), targetPortal->Position(), green);
  }

  Ref<SceneObject> targetPortal;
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
struct GizmoMMOPortalBossRaid : GateMarker<GizmoMMOPortalBossRaid> {
  static constexpr std::string_view icon = "MiniMap_Icon_PortalToBossRaid";
};
struct GizmoMMOPortal_New : GateMarker<GizmoMMOPortal_New> {
  static constexpr std::string_view icon = "MiniMap_Icon_PortalToPortal";
};
struct GizmoMMOPortal_Scene : GateMarker<GizmoMMOPortal_Scene> {
  static constexpr std::string_view icon = "MiniMap_Icon_PortalToScene";
};

// Shows the direction in which its object faces.
struct GizmoLookRotation : SceneMark {
  static void Describe(Kind<GizmoLookRotation>&) {}
  void AddTo(std::vector<OverlayText>& texts) const override {
    constexpr float length = 2;
    const Vec3 here = Object().Position();
    DrawLine(texts, here, here + Object().Forward() * length, red);
  }
};

COMPONENT(WayPointGizmo);
COMPONENT(WayPointGizmo2);
COMPONENT(WayPointGizmo3);
COMPONENT(WayPointGizmo4);
COMPONENT(WayPointGizmo5);
COMPONENT(GizmoMMOWayPoint);
COMPONENT(GizmoMMOPortal);
COMPONENT(GizmoMMOPortalBossRaid);
COMPONENT(GizmoMMOPortal_New);
COMPONENT(GizmoMMOPortal_Scene);
COMPONENT(GizmoLookRotation);

} // namespace
