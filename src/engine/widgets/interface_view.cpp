/*
 * Flattens the tree of panels, widgets and touch areas into three lists, then draws from them and
 * finds the area under a pixel. The constructor runs Visit on the top panels, which gathers
 * matrices, combined alpha and panel nesting on the way down, and then sorts widgets and areas
 * from back to front. Draw and Sights go through the widgets in that order, while AreaAt goes
 * through the areas backwards, so that the one in front wins. Parts name their panel by its index
 * in `layers`, so that list must keep the order in which Visit filled it.
 */
#include "engine/widgets/interface_view.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/canvas.h"
#include "engine/widgets/touch_area.h"

namespace {

// The lowest possible number, so that std::max passes over objects without widgets.
constexpr int noDepth = std::numeric_limits<int>::min();
constexpr float invisible = 0.001f;

// Returns true if the rectangle covers a point on the screen. Screen coordinates are from -1 to 1.
bool Covers(const Mat4& seen, const Rect& rect, Vec2 point) {
  std::array<Vec2, 4> corners = rect.Corners();
  for (Vec2& corner : corners) {
    const Vec4 projected = seen * Vec4(corner, 0, 1);
    // A corner beside or behind the camera can't be projected, so the rectangle counts as not
    // covering the point.
    if (projected.w <= 0) return false;
    corner = Vec2(projected) / projected.w - point;
  }
  // The point is inside if all corners follow each other in the same direction around it.
  float least = std::numeric_limits<float>::max(), most = std::numeric_limits<float>::lowest();
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
    const float turn = from.x * to.y - from.y * to.x;
    least = std::min(least, turn);
    most = std::max(most, turn);
  }
  // Both directions are accepted, because a mirrored object reverses its corners. Around the
  // middle of a square with corners at -1 and 1, each turn is 2. A point on an edge gives a 0 and
  // still counts as inside, but a rectangle squeezed to a line covers nothing.
  return least >= 0 ? most > 0 : most <= 0;
}

} // namespace

bool TakesInterfaceLayer(int layer) {
  static const int usual = LayerNamed("UI");
  return layer == 0 || layer == usual;
}

InterfaceView::InterfaceView() {
  for (const Ref<Panel>& top : Panel::TopOnes()) {
    const Ref<SceneObject> parent = top->Object().Parent();
    Visit(top->Object(), parent ? parent->Matrix() : Mat4(1), 1, -1);
  }
  Sort(widgets);
  Sort(areas);
}

// Returns the greatest depth of the widgets found.
int InterfaceView::Visit(SceneObject& object, const Mat4& above, float alpha, int layer) {
  if (!object.Active() || object.LocalScale() == Vec3(0)) return noDepth;
  const Mat4 place = above * object.LocalMatrix();
  int depth = noDepth;
  for (const Ref<Panel>& panel : object.GetAll<Panel>()) {
    // A disabled panel hides its object and everything below it, so the walk ends here.
    if (!panel->Enabled()) return noDepth;
    alpha *= panel->Alpha();
    // A nested panel inherits the object layer of the interface around it, but an InterfaceRoot
    // uses its own.
    const int outerLayer = layer < 0 ? object.layer : layers[layer].interfaceLayer;
    layers.push_back(
        {panel.Get(), place, layer, panel->Depth(), panel.As<InterfaceRoot>() ? object.layer : outerLayer});
    layer = static_cast<int>(layers.size()) - 1;
  }
  for (const Ref<Widget>& widget : object.GetAll<Widget>()) {
    // The stored alpha leaves out the widget's own, which IsDrawn multiplies in later. A disabled
    // widget isn't listed, but still counts for the depth and for the alpha of what is below it.
    if (widget->Enabled()) widgets.push_back({widget.Get(), place, alpha, layer, widget->Depth()});
    depth = std::max(depth, widget->Depth());
    alpha *= widget->Alpha();
  }
  // The children append to `areas` as well. Indices mark this object's own areas, because they
  // stay valid when the vector grows.
  const std::size_t firstArea = areas.size();
  for (const Ref<TouchArea>& area : object.GetAll<TouchArea>()) {
    if (area->Enabled() && alpha > invisible) areas.push_back({area.Get(), place, alpha, layer, depth});
  }
  const std::size_t endOfAreas = areas.size();
  int below = noDepth;
  for (std::size_t i = 0; i < object.ChildCount(); ++i) {
    below = std::max(below, Visit(object.Child(i), place, alpha, layer));
  }
  // A touch area without its own widget gets the greatest depth of the widgets below it.
  if (depth == noDepth) {
    for (std::size_t i = firstArea; i < endOfAreas; ++i) areas[i].depth = below;
  }
  return std::max(depth, below);
}

template <class Part>
void InterfaceView::Sort(std::vector<Seen<Part>>& parts) const {
  const auto rank = [this](const Seen<Part>& seen) {
    // The panel's depth counts first: a widget of depth 100 in a panel of depth 0 is behind one of
    // depth 0 in a panel of depth 1. The layer index keeps panels of equal depth apart, and the
    // stable sort leaves remaining ties in tree order.
    return std::tuple(layers[seen.layer].depth, seen.layer, seen.depth);
  };
  std::ranges::stable_sort(parts, {}, rank);
}

// Pushes the clips from the outermost panel inward and returns how many there are, since panels
// that don't clip add none. The caller must pop that many.
int InterfaceView::PushClips(int layer, Canvas& canvas) const {
  if (layer < 0) return 0;
  const Layer& seen = layers[layer];
  const int outer = PushClips(seen.outer, canvas);
  if (!seen.panel->Clips()) return outer;
  canvas.PushClip(seen.panel->Region(), seen.place, seen.panel->softness);
  return outer + 1;
}

template <class Part>
int InterfaceView::ObjectLayer(const Seen<Part>& seen) const {
  const int own = seen.part->Object().layer;
  return TakesInterfaceLayer(own) ? layers[seen.layer].interfaceLayer : own;
}

bool InterfaceView::IsDrawn(const Seen<Widget>& seen, const InterfaceCamera& camera) const {
  return seen.alpha * seen.part->Alpha() > invisible && camera.layers.Has(ObjectLayer(seen));
}

Color InterfaceView::Tint(const Seen<Widget>& seen) {
  const Color& shade = seen.part->shade;
  return WithAlpha(shade, shade.a * seen.alpha);
}

std::vector<InterfaceView::Sight> InterfaceView::Sights() const {
  // Maps -1 to 1 onto pixels. For a width of 1920, half is 960, so -1 becomes 0 and 1 becomes
  // 1920.
  const Vec3 half(Vec2(ScreenSize()) / 2.0f, 1);
  const Mat4 screen = glm::scale(glm::translate(Mat4(1), half), half);
  std::vector<Sight> sights;
  for (const Ref<Camera>& any : Camera::All()) {
    const auto camera = any.As<InterfaceCamera>();
    if (!camera) continue;
    const Mat4 toPixels = screen * camera->Projection() * camera->View();
    for (const Seen<Widget>& seen : widgets) {
      if (!IsDrawn(seen, *camera)) continue;
      // A widget that two cameras draw gets two entries, each with its own matrix.
      Sight& sight = sights.emplace_back(Sight{*seen.part, toPixels * seen.place, Tint(seen), {}});
      for (int i = seen.layer; i >= 0; i = layers[i].outer) {
        const Panel& panel = *layers[i].panel;
        if (panel.Clips()) sight.clip = sight.Clipped(Around(panel.Region(), toPixels * layers[i].place));
      }
    }
  }
  return sights;
}

void InterfaceView::Draw(const InterfaceCamera& camera, Canvas& canvas) const {
  canvas.Look(camera.Projection() * camera.View(), ScreenSize());
  int layer = -1, clips = 0;
  // Replaces all clips when the panel changes. Sorting keeps the widgets of one panel together, so
  // each panel is entered at most once.
  const auto enter = [&](int next) {
    for (; clips > 0; --clips) canvas.PopClip();
    clips = PushClips(next, canvas);
    layer = next;
  };
  for (const Seen<Widget>& seen : widgets) {
    if (!IsDrawn(seen, camera)) continue;
    if (seen.layer != layer) enter(seen.layer);
    seen.part->Draw(canvas, seen.place, Tint(seen));
  }
  // Pops the clips of the last panel, so that none stay on the canvas.
  enter(-1);
}

bool InterfaceView::IsCutOff(int layer, const Mat4& camera, Vec2 point) const {
  for (; layer >= 0; layer = layers[layer].outer) {
    const auto& [panel, place, outer, depth, interfaceLayer] = layers[layer];
    if (panel->Clips() && !Covers(camera * place, panel->Region(), point)) return true;
  }
  return false;
}

Ref<TouchArea> InterfaceView::AreaAt(const InterfaceCamera& camera, Vec2 pixel) const {
  const Mat4 seen = camera.Projection() * camera.View();
  // Turns the pixel into the -1 to 1 range that Covers expects: 480 of 1920 becomes -0.5.
  const Vec2 point = pixel / Vec2(ScreenSize()) * 2.0f - 1.0f;
  for (auto i = areas.rbegin(); i != areas.rend(); ++i) {
    const int layer = ObjectLayer(*i);
    if (!camera.layers.Has(layer) || !camera.touches.Has(layer)) continue;
    if (!Covers(seen * i->place, i->part->LocalRect(), point)) continue;
    // An area that is cut off here doesn't block the touch, and the search goes on behind it.
    if (!IsCutOff(i->layer, seen, point)) return *i->part;
  }
  return {};
}

Ref<TouchArea> InterfaceView::AreaAt(Vec2 pixel) const {
  const std::vector<Ref<Camera>> cameras = Camera::All();
  for (auto i = cameras.rbegin(); i != cameras.rend(); ++i) {
    const auto camera = i->As<InterfaceCamera>();
    const Ref<TouchArea> area = camera ? AreaAt(*camera, pixel) : nullptr;
    if (area) return area;
  }
  return {};
}
