/*
 * Computes the rectangles of widgets and the regions of panels. Widgets store only their settings
 * and work out size and corner at each call, going up through parents as long as margins apply, so
 * a change of a parent takes effect at once. Enabled panels stand in a shared list, from which
 * TopOnes picks those without a panel above. Panel setters run `moved` only on a real change.
 */
#include "engine/widgets/widget.h"

#include "engine/drawing/camera.h"

COMPONENT(InterfaceRoot);
COMPONENT(Widget);
COMPONENT(Panel);

namespace {

std::vector<Ref<Panel>>& LivePanels() {
  static std::vector<Ref<Panel>> panels;
  return panels;
}

Ref<Panel> PanelAbove(const Panel& panel) {
  // Starts at the parent, or the panel could find itself.
  const Ref<SceneObject> parent = panel.Object().Parent();
  return parent ? parent->GetAbove<Panel>(true) : nullptr;
}

} // namespace

Vec2 InterfaceSize() {
  constexpr float narrowest = interfaceHeight * 16 / 9; // windows are designed for this width
  const Vec2 pixels(ScreenSize());
  // The larger factor wins, so the interface is never narrower than 1280 or lower than 720 units.
  // 1920x1080 pixels give 1280x720, but 1024x768 give 1280x960.
  return pixels * std::max(interfaceHeight / pixels.y, narrowest / pixels.x);
}

void InterfacePart::Describe(Kind<InterfacePart>& kind) {
  kind.Property("alpha", &InterfacePart::Alpha, &InterfacePart::SetAlpha);
}

void Widget::Describe(Kind<Widget>& kind) {
  kind.Extends<InterfacePart>();
  kind.Name("widget");
  kind.Member("size", &Widget::size);
  kind.Member("margin", &Widget::margin);
  kind.Member("pivot", &Widget::pivot);
  kind.Member("depth", &Widget::depth);
  kind.Member("color", &Widget::color);
}

// Returns the parent's widget if this one has a margin to it, otherwise null.
Ref<Widget> Widget::Above() const {
  const Ref<SceneObject> parent = margin == Vec2(natural) ? nullptr : Object().Parent();
  return parent ? parent->Get<Widget>() : nullptr;
}

Vec2 Widget::Box() const {
  const Ref<Widget> above = Above();
  // With a parent of 100x40 and a margin of (10, 25), this gives 80x0: the height of -10 is raised
  // to 0 and so can't be mistaken for `natural`.
  return above ? glm::max(above->Size() - 2.0f * margin, 0.0f) : size;
}

Vec2 Widget::Size() const {
  const Vec2 box = Box();
  if (box.x != natural && box.y != natural) return box;
  const Vec2 full = NaturalSize();
  // Each side is filled in separately: a box of (-1, 30) with a natural size of 64x64 becomes
  // 64x30.
  return {box.x == natural ? full.x : box.x, box.y == natural ? full.y : box.y};
}

Rect Widget::LocalRect() const {
  const Vec2 full = Size();
  const Ref<Widget> above = Above();
  // The pivot counts only without a margin: 0.5 in both directions and a size of 100x40 put the
  // corner at (-50, -20). With a margin, the parent's corner is used as it is, which fits while
  // the object sits unscaled at its parent's position.
  const Vec2 corner = above ? Vec2(above->LocalRect().x, above->LocalRect().y) + margin : -pivot * full;
  return {corner.x, corner.y, full.x, full.y};
}

std::array<Vec3, 4> Widget::Corners() const {
  const Mat4 place = Object().Matrix();
  std::array<Vec3, 4> corners;
  std::ranges::transform(LocalRect().Corners(), corners.begin(),
                         [&place](Vec2 corner) { return Vec3(place * Vec4(corner, 0, 1)); });
  return corners;
}

Rect WidgetBounds(const SceneObject& top, bool hiddenToo) {
  Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
  // The lambda receives itself as `self`, because it can't call itself by name. `place` starts as
  // the identity at `top` and gathers the matrices on the way down. A disabled widget is left out,
  // but its children are still visited.
  const auto add = [&](const auto& self, const SceneObject& object, const Mat4& place) -> void {
    if (const Ref<Widget> widget = object.Get<Widget>(); widget && (hiddenToo || widget->Enabled())) {
      const Rect seen = Around(widget->LocalRect(), place);
      low = glm::min(low, Vec2(seen.x, seen.y));
      high = glm::max(high, Vec2(seen.Right(), seen.Top()));
    }
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
      const SceneObject& child = object.Child(i);
      if (hiddenToo || child.Active()) self(self, child, place * child.LocalMatrix());
    }
  };
  add(add, top, Mat4(1));
  // `low` is still above `high` if no widget was measured.
  return low.x > high.x ? Rect{} : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

void Panel::Describe(Kind<Panel>& kind) {
  kind.Extends<InterfacePart>();
  kind.Name("panel");
  kind.Member("depth", &Panel::depth);
  kind.Member("center", &Panel::center);
  kind.Member("size", &Panel::size);
  kind.Member("offset", &Panel::offset);
  kind.Member("softness", &Panel::softness);
  kind.Member("moved", &Panel::moved);
}

std::vector<Ref<Panel>> Panel::TopOnes() {
  // Works on a copy, so that filtering leaves the shared list alone.
  std::vector<Ref<Panel>> tops = LivePanels();
  std::erase_if(tops,
                [](const Ref<Panel>& panel) { return PanelAbove(*panel) || panel->Object().Leaving(); });
  return tops;
}

void Panel::OnEnable() {
  LivePanels().emplace_back(*this);
}
void Panel::OnDisable() {
  std::erase(LivePanels(), Ref<Panel>(*this));
}

int Panel::Depth() const {
  if (depth != asAbove) return depth;
  const Ref<Panel> above = PanelAbove(*this);
  return above ? above->Depth() : 0;
}

void Panel::SetRegion(Vec2 newCenter, Vec2 newSize) {
  // The early return also ends the loop if a handler of `moved` sets the same region again.
  if (newCenter == center && newSize == size) return;
  center = newCenter;
  size = newSize;
  moved.Run();
}

Rect Panel::Region() const {
  const Vec2 corner = center + offset - size / 2.0f;
  return {corner.x, corner.y, size.x, size.y};
}

void Panel::SetOffset(Vec2 newOffset) {
  if (newOffset == offset) return;
  offset = newOffset;
  moved.Run();
}

void Panel::Slide(Vec2 way) {
  Object().SetLocalPosition(Object().LocalPosition() + Vec3(way, 0));
  // The region is relative to the object, so the two shifts cancel out: a way of (0, 30) raises
  // the object by 30 and lowers the region in it by 30. This needs an object without scale or
  // rotation of its own.
  SetOffset(offset - way);
}

Vec2 Panel::WayInto(const Rect& bounds) const {
  const Rect region = Region();
  const auto way = [](float low, float high, float from, float to) {
    const float toLow = from - low, toHigh = to - high;
    // Zero is clamped between the ways that align the low and the high edges. Bounds 0 to 50 in a
    // region 10 to 100 give 10 and 50, so they move by 10. Larger bounds of 0 to 200 give 10 and
    // -100, so they stay, because they already fill the region.
    return glm::clamp(0.0f, std::min(toLow, toHigh), std::max(toLow, toHigh));
  };
  return {way(bounds.x, bounds.Right(), region.x, region.Right()),
          way(bounds.y, bounds.Top(), region.y, region.Top())};
}

void InterfaceRoot::Describe(Kind<InterfaceRoot>& kind) {
  kind.Extends<Panel>();
  kind.Name("interface");
}

void InterfaceRoot::OnCreate() {
  // A point 360 units above the middle comes to lie at 1 in world units.
  Object().SetLocalScale(Vec3(2 / interfaceHeight));
}
