/*
 * Scrolls content by sliding a clipped panel, which a finger, a fading glide or a spring can move.
 * During a drag, Follow slides the panel and adds up the movement, and OnTween turns this sum into
 * a speed. On release, the view resets, springs back or glides on, and then runs `dragFinished`,
 * where SnapToCenter uses the remaining glide to choose a child. Stop ends both glide and spring,
 * so it has to come before a new movement starts.
 */
#include "engine/widgets/scroll_view.h"

#include "engine/base/game_time.h"
#include "engine/host/input.h"

COMPONENT(ScrollView);
COMPONENT(PanelSpring);
COMPONENT(DragScroll);
COMPONENT(SnapToCenter);

namespace {

constexpr float slowest = 5; // interface units per second; slower movements stop
constexpr float nearEnough = 0.1f;
constexpr float backStrength = 13;
constexpr float unitsPerNotch = 120;

// Converts a movement on the screen to the coordinates of this object's children.
Vec2 ToUnits(Vec2 pixels, const Ref<SceneObject>& parent) {
  const Vec2 scale(parent ? parent->Scale() : Vec3(1));
  // A parent scaled to zero would cause a division by zero below.
  if (scale.x == 0 || scale.y == 0) return Vec2(0);
  return pixels * UnitsPerPixel() * (2 / interfaceHeight) / scale;
}

Vec2 PlaceIn(const Panel& panel, const SceneObject& object) {
  // Column 3 of the matrix is the translation, so this is the object's origin in the panel's
  // coordinates.
  return Vec2(object.MatrixIn(panel.Object())[3]);
}

} // namespace

void ScrollView::Describe(Kind<ScrollView>& kind) {
  kind.Extends<Control>();
  kind.Name("scrollView");
  kind.Member("movement", &ScrollView::movement);
  kind.Member("bar", &ScrollView::bar);
  kind.Member("dragFinished", &ScrollView::dragFinished);
}

void ScrollView::AddParts() {
  Object().GetOrAdd<Panel>();
}

Vec2 ScrollView::Axes() const {
  return {movement != ScrollMovement::Vertical, movement != ScrollMovement::Horizontal};
}

Vec2 ScrollView::WayBack() const {
  const Ref<Panel> panel = ClippedPanel();
  return panel ? panel->WayInto(Bounds()) * Axes() : Vec2(0);
}

// The panel must exist. For a region 400 high and content from 0 down to -1000, the centre goes
// from -200 to -800. For content only 300 high, the limit turns the end of -100 into -200, the
// same as the start.
std::array<Vec2, 2> ScrollView::Ends() const {
  const Rect bounds = Bounds();
  const Vec2 half = ClippedPanel()->Size() / 2.0f;
  const Vec2 start(bounds.x + half.x, bounds.Top() - half.y);
  return {start, Vec2(std::max(start.x, bounds.Right() - half.x), std::min(start.y, bounds.y + half.y))};
}

Vec2 ScrollView::Fraction() const {
  const Ref<Panel> panel = ClippedPanel();
  if (!panel) return Vec2(0);
  const auto [start, end] = Ends();
  // Vertically, both differences are negative and the quotient is positive: from -200 to -800, a
  // centre at -500 gives -300 / -600 = 0.5.
  const Vec2 gone = panel->Region().Center() - start, way = end - start;
  const auto part = [](float gone, float way) { return way == 0 ? 0 : glm::clamp(gone / way, 0.0f, 1.0f); };
  return {part(gone.x, way.x), part(gone.y, way.y)};
}

void ScrollView::SetFraction(Vec2 fraction) {
  Stop();
  const Ref<Panel> panel = ClippedPanel();
  if (!panel || !panel->Clips() || Bounds() == Rect()) return;
  const auto [start, end] = Ends();
  // The content moves opposite to the region's centre: to get the centre from -200 to -800, it
  // slides up by 600.
  panel->Slide((panel->Region().Center() - glm::mix(start, end, fraction)) * Axes());
  // The position has just been chosen, so an earlier change of the rows mustn't move it again.
  changedRows = {};
}

void ScrollView::PullBack() {
  Spring(WayBack());
}

void ScrollView::Reveal(const SceneObject& part) {
  const Ref<Panel> panel = ClippedPanel();
  if (panel && !held) Spring(panel->WayInto(Around(WidgetBounds(part), part.MatrixIn(Object()))) * Axes());
}

void ScrollView::Spring(Vec2 way) {
  Stop();
  // Returning here also protects the next line, because WayBack gives zero when there is no panel.
  if (way == Vec2(0)) return;
  PanelSpring::Begin(*ClippedPanel(), Vec2(Object().LocalPosition()) + way, backStrength);
}

// Leaves `held` and `follows` alone, so a drag in progress goes on.
void ScrollView::Stop() {
  speed = Vec2(0);
  if (const Ref<PanelSpring> spring = Object().Get<PanelSpring>()) spring->SetEnabled(false);
}

// Pushes the list. Turning the wheel toward the player moves a column up, or a row to the left.
bool ScrollView::Turn(float notches) {
  const Vec2 movable = Enabled() && !held && ClippedPanel() ? Movable() : Vec2(0);
  if (movable == Vec2(0)) return false;
  if (const auto snap = Object().Get<SnapToCenter>()) {
    snap->TurnWheel(notches);
    return true;
  }
  const Vec2 before = speed;
  Stop();
  // The glide is speed / friction, so multiplying by friction makes a notch worth about 120 units.
  // The speed from before Stop is added, so quick notches build up. If both directions can move,
  // the wheel moves the column.
  speed = before + notches * unitsPerNotch * friction * (movable.y > 0 ? Vec2(0, -1) : Vec2(1, 0));
  return true;
}

// Doesn't stop a spring until the finger drags, because a tap mustn't leave the list between two positions.
void ScrollView::OnPress(const Touch&) {
  if (!Enabled()) return;
  speed = dragged = Vec2(0);
  held = true;
}

bool ScrollView::OnDrag(const Touch& touch) {
  const Vec2 way = glm::abs(touch.moved);
  // The larger part of the movement decides the direction. Once the view follows, it no longer
  // checks this, so a finger may wander.
  const float along = way.x > way.y ? Axes().x : Axes().y;
  return (follows || along > 0) && Follow(touch);
}

Vec2 ScrollView::Movable() const {
  const Rect bounds = Bounds();
  const Vec2 view = ClippedPanel()->Size();
  return Axes() * Vec2(bounds.width > view.x, bounds.height > view.y);
}

bool ScrollView::Follow(const Touch& touch) {
  const Ref<Panel> panel = ClippedPanel();
  if (!Enabled() || !held || !panel) return false;
  const Vec2 movable = Movable();
  // Content that becomes too short during a drag doesn't end the drag; the movement is just zero
  // until OnRelease resets the view.
  if (!follows && movable == Vec2(0)) return false;
  // Only the first movement that is followed stops the spring, so a tap lets it finish.
  if (!std::exchange(follows, true)) Stop();
  Vec2 way = ToUnits(touch.moved, Object().Parent()) * movable;
  // Beyond the ends, move only half as far. With SnapToCenter, the first and the last child are in the middle
  // there, so move normally.
  if (WayBack() != Vec2(0) && !Object().Get<SnapToCenter>()) way /= 2.0f;
  dragged += way;
  panel->Slide(way);
  return true;
}

void ScrollView::OnRelease(const Touch&) {
  held = false;
  // After a tap, nothing was dragged, so no handlers run.
  if (!std::exchange(follows, false)) return;
  if (Movable() == Vec2(0)) {
    Reset(); // the content has become too short to scroll during the drag
  } else if (WayBack() != Vec2(0) && !Object().Get<SnapToCenter>()) {
    PullBack(); // not with SnapToCenter, which needs the drag's speed to choose the next child
  }
  dragFinished.Run();
}

void ScrollView::OnTween() {
  const float seconds = Time().unscaledDelta;
  if (held) {
    // A finger that rests before it lifts brings the speed down, so the list isn't thrown. If no
    // time has passed, `dragged` is kept for a later frame.
    if (seconds > 0) speed = Blend(speed, std::exchange(dragged, Vec2(0)) / seconds, 0.5f);
    return;
  }
  if (speed == Vec2(0)) return;
  const float kept = std::exp(-friction * seconds);
  // Moves by the exact share of the remaining glide, so the distance doesn't depend on the frame
  // rate. At speed 400, the glide is 100; after 0.1 seconds, 0.67 of the speed is kept, the list
  // has moved 33 and 67 remain. Glide must be read before the speed is reduced.
  const Vec2 way = Glide() * (1 - kept);
  speed *= kept;
  if (const Ref<Panel> panel = ClippedPanel()) panel->Slide(way);
  if (WayBack() != Vec2(0)) {
    PullBack();
  } else if (glm::length(speed) < slowest) {
    speed = Vec2(0);
  }
}

bool ScrollView::IsAtRest() const {
  const Ref<PanelSpring> spring = Object().Get<PanelSpring>();
  return !held && speed == Vec2(0) && !(spring && spring->Enabled());
}

// Returns true if the rows fill the region up to its end. Only measures the last row, which is faster.
bool ScrollView::ReachesEnd(const SceneObject& rows) const {
  if (!rows.Shown() || rows.ChildCount() == 0) return false;
  const SceneObject& row = rows.Child(rows.ChildCount() - 1);
  if (!row.Shown()) return false;
  const Rect last = Around(WidgetBounds(row), row.MatrixIn(Object())), region = ClippedPanel()->Region();
  // A direction in which the view can't move counts as filled.
  return (Axes().x == 0 || last.Right() >= region.Right()) && (Axes().y == 0 || last.y <= region.y);
}

// Moves the content back if it ends before the region does. Content that starts inside the region, below a
// margin, stays there.
void ScrollView::FollowContent() {
  // Cleared first, so each change is handled once, even if nothing has to move.
  const Ref<SceneObject> rows = std::exchange(changedRows, {});
  const Ref<Panel> panel = ClippedPanel();
  if (!panel || !panel->Clips() || Object().Get<SnapToCenter>() || ReachesEnd(*rows)) return;
  const Rect bounds = Bounds();
  if (bounds == Rect()) return;
  const Vec2 way = panel->WayInto(bounds) * Axes();
  // Content may only move right or down here, which closes a gap at its end. The opposite signs
  // would remove a margin at its start.
  panel->Slide({std::max(way.x, 0.0f), std::min(way.y, 0.0f)});
}

void ScrollView::OnLateFrame() {
  // Comes before the bar's update, so the bar shows the corrected position in the same frame.
  if (changedRows && IsAtRest()) FollowContent();
  const Ref<Panel> panel = ClippedPanel();
  if (!bar || !panel || !updatesBar) return;
  const Rect bounds = Bounds();
  const Vec2 part = panel->Size() / glm::max(Vec2(bounds.width, bounds.height), 1.0f);
  bar->SetSeen(bar->vertical ? part.y : part.x);
  bar->SetValue(bar->vertical ? Fraction().y : Fraction().x);
}

void ScrollView::OnEnable() {
  if (bar) bar->Object().SetActive(true);
}

// Forgets the drag, since the view can't rely on a release while disabled. A running spring isn't
// stopped.
void ScrollView::OnDisable() {
  if (bar) bar->Object().SetActive(false);
  held = follows = false;
  speed = dragged = Vec2(0);
}

// An object has one spring, so a new movement replaces the old one and drops its handlers. Add
// handlers to `finished` after this call. Even at strength 0 they run, because OnTween still
// finishes the movement later.
PanelSpring& PanelSpring::Begin(Panel& panel, Vec2 position, float strength) {
  PanelSpring& spring = panel.Object().GetOrAdd<PanelSpring>();
  spring.target = position;
  spring.strength = strength;
  spring.finished.Clear();
  spring.SetEnabled(true);
  if (strength <= 0) panel.Slide(position - Vec2(panel.Object().LocalPosition()));
  return spring;
}

void PanelSpring::OnTween() {
  const Vec2 way = target - Vec2(Object().LocalPosition());
  // The share of the way that is left after this frame: at strength 8 and 0.1 seconds it is 0.45,
  // so 55 of 100 units are covered. The last step takes the whole rest, because this curve alone
  // wouldn't quite arrive.
  const float left = std::exp(-strength * Time().unscaledDelta);
  const bool arrives = strength <= 0 || glm::length(way) * left < nearEnough;
  if (const Ref<Panel> panel = Object().Get<Panel>()) panel->Slide(arrives ? way : way * (1 - left));
  if (!arrives) return;
  // Disabled before the handlers run, so that a handler can begin another movement.
  SetEnabled(false);
  finished.Run();
}

void DragScroll::Describe(Kind<DragScroll>& kind) {
  kind.Extends<Control>();
  kind.Name("dragScroll");
  kind.Member("scrollView", &DragScroll::scrollView);
  kind.Member("sideways", &DragScroll::sideways);
}

void DragScroll::OnPress(const Touch& touch) {
  taker = {};
  // Both views are pressed, because only the first drag shows which one will follow.
  for (const Ref<ScrollView>& view : {scrollView, sideways}) {
    if (view) view->OnPress(touch);
  }
}

bool DragScroll::OnDrag(const Touch& touch) {
  // A movement of 30 by 2 goes sideways, one of 30 by 4 doesn't. The choice then holds until the
  // next press.
  const bool toTheSide = std::abs(touch.moved.x) > 10 * std::abs(touch.moved.y);
  if (!taker) taker = sideways && toTheSide ? sideways : scrollView;
  return taker && taker->Follow(touch);
}

void DragScroll::OnRelease(const Touch& touch) {
  // For the view that didn't follow, this just clears its `held`.
  for (const Ref<ScrollView>& view : {scrollView, sideways}) {
    if (view) view->OnRelease(touch);
  }
}

void SnapToCenter::Describe(Kind<SnapToCenter>& kind) {
  kind.Name("snapToCenter");
  kind.Member("strength", &SnapToCenter::strength);
  kind.Member("centered", &SnapToCenter::centered);
}

void SnapToCenter::OnStart() {
  const auto view = Object().GetAbove<ScrollView>(true);
  if (view) view->dragFinished.Add(Ref<Component>(*this), [this] { Recenter(); });
}

void SnapToCenter::Recenter() {
  const auto view = Object().GetAbove<ScrollView>(true);
  const auto panel = view ? view->ClippedPanel() : nullptr;
  if (!panel) return;
  // The child that would glide to the middle is now as far from it as the glide is long. With the
  // centre at -200 and 300 still to glide upward, the aim is -500. CenterOn stops the view, so the
  // glide has to be read before.
  const Vec2 aim = panel->Region().Center() - view->Glide();
  Ref<SceneObject> nearest;
  float least = std::numeric_limits<float>::max();
  for (const Ref<SceneObject>& child : Object().Children()) {
    const float distance = glm::length((PlaceIn(*panel, *child) - aim) * view->Axes());
    if (!child->Active() || distance >= least) continue;
    least = distance;
    nearest = child;
  }
  if (nearest) CenterOn(nearest);
}

void SnapToCenter::CenterOn(Ref<SceneObject> child) {
  const auto view = Object().GetAbove<ScrollView>(true);
  const auto panel = view ? view->ClippedPanel() : nullptr;
  if (!panel || !child) return;
  view->Stop();
  const Vec2 way = (panel->Region().Center() - PlaceIn(*panel, *child)) * view->Axes();
  PanelSpring::Begin(*panel, Vec2(panel->Object().LocalPosition()) + way, strength);
  // Set before the handlers run, so that they can already ask for Centered.
  center = child;
  centered.Run(child);
}

// If the list is still moving, continues from its destination. The children may have changed since, so only
// their positions are used.
void SnapToCenter::Turn(int steps) {
  const auto view = Object().GetAbove<ScrollView>(true);
  const auto panel = view ? view->ClippedPanel() : nullptr;
  if (!panel) return;
  const auto spring = panel->Object().Get<PanelSpring>();
  const Vec2 here(panel->Object().LocalPosition()),
      goal = spring && spring->Enabled() ? spring->Target() : here;
  // The place that will be in the middle when the spring arrives: if the content still has 300 to
  // move up, it is 300 below the present centre.
  const Vec2 centered = panel->Region().Center() - (goal - here);
  // Positive steps lead right or down, where y decreases. A larger number still moves by one
  // child, because the nearest one in that direction is taken.
  const Vec2 onward = static_cast<float>(steps) * view->Axes() * Vec2(1, -1);
  Ref<SceneObject> next;
  float least = std::numeric_limits<float>::max();
  for (const Ref<SceneObject>& child : Object().Children()) {
    const float distance = glm::dot(PlaceIn(*panel, *child) - centered, onward);
    // The limit of 1 skips the child that is already in the middle, despite rounding.
    if (!child->Active() || distance <= 1 || distance >= least) continue;
    least = distance;
    next = child;
  }
  if (next) CenterOn(next);
}

void SnapToCenter::TurnWheel(float notches) {
  turned += notches;
  // The cast cuts toward zero: three turns of 0.4 make 1.2, which gives one step and keeps 0.2 for
  // later.
  const int steps = static_cast<int>(turned);
  turned -= static_cast<float>(steps);
  // Each call continues from the target that the previous one set, so three steps reach the third
  // child.
  for (int i = 0; i < std::abs(steps); ++i) Turn(steps > 0 ? -1 : 1);
}
