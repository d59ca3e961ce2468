#include "engine/widgets/edge_anchor.h"

#include "engine/widgets/widget.h"

COMPONENT(EdgeAnchor);

namespace {

// Returns the width to keep free at each side of a long screen, which may have a camera or
// round corners there.
float NotchWidth() {
  const Vec2 size = InterfaceSize();
  return size.x > 2 * size.y ? 72 : 0;
}

// Returns the screen without its sides, in the coordinates of this object's children. Returns `nullopt` while
// the object's scale is 0.
std::optional<Rect> ScreenIn(const SceneObject& object, float sides = 0) {
  const auto root = object.GetAbove<InterfaceRoot>(true);
  const Mat4 place = root ? object.MatrixIn(root->Object()) : Mat4(1);
  const Vec2 scale(place[0].x, place[1].y), size = InterfaceSize() - Vec2(2 * sides, 0);
  if (scale.x == 0 || scale.y == 0) return {};
  const Vec2 corner = (-size / 2.0f - Vec2(place[3])) / scale;
  return Rect{corner.x, corner.y, size.x / scale.x, size.y / scale.y};
}

// One axis of an anchored object, from the low edge to the high one.
struct Side {
  float low, high; // edges of the parent's widget or of the screen
  float fromLow, fromHigh;
  float pivot;
};

void Hang(const Side& side, float& position, float& size) {
  const bool atLow = !std::isnan(side.fromLow), atHigh = !std::isnan(side.fromHigh);
  if (atLow && atHigh) size = std::max(side.high - side.fromHigh - side.low - side.fromLow, 0.0f);
  if (atLow) {
    position = side.low + side.fromLow + side.pivot * size;
  } else if (atHigh) {
    position = side.high - side.fromHigh - (1 - side.pivot) * size;
  }
}

} // namespace

void EdgeAnchor::Describe(Kind<EdgeAnchor>& kind) {
  kind.Name("anchor");
  kind.Member("left", &EdgeAnchor::left);
  kind.Member("right", &EdgeAnchor::right);
  kind.Member("bottom", &EdgeAnchor::bottom);
  kind.Member("top", &EdgeAnchor::top);
  kind.Member("screen", &EdgeAnchor::screen);
}

void EdgeAnchor::Place() {
  last = {};
  Follow();
}

void EdgeAnchor::Follow() {
  const Ref<SceneObject> parent = Object().Parent();
  if (!parent) return;
  // First move the parent, which may be anchored, too.
  if (const Ref<EdgeAnchor> above = parent->Get<EdgeAnchor>(); above && above->Enabled()) above->Follow();
  const Ref<Widget> around = screen ? nullptr : parent->Get<Widget>();
  std::optional<Rect> frame = around ? around->LocalRect() : ScreenIn(*parent);
  if (!frame) return;
  const float notch = std::isnan(left) == std::isnan(right) ? 0 : NotchWidth();
  const std::optional<Rect> clear = notch > 0 ? ScreenIn(*parent, notch) : std::nullopt;
  if (clear && frame->x <= clear->x && frame->Right() >= clear->Right())
    frame = Rect{clear->x, frame->y, clear->width, frame->height};

  const Ref<Widget> widget = Object().Get<Widget>();
  const Vec2 pivot = widget ? widget->pivot : Vec2(0);
  const Vec2 before = widget ? widget->Size() : Vec2(0);
  Target target{parent, Vec2(0), before};
  Hang({frame->x, frame->Right(), left, right, pivot.x}, target.position.x, target.size.x);
  Hang({frame->y, frame->Top(), bottom, top, pivot.y}, target.position.y, target.size.y);
  if (target == std::exchange(last, target)) return;

  Vec3 position = Object().LocalPosition();
  if (!std::isnan(left) || !std::isnan(right)) position.x = target.position.x;
  if (!std::isnan(bottom) || !std::isnan(top)) position.y = target.position.y;
  Object().SetLocalPosition(position);
  if (widget && target.size.x != before.x) widget->SetWidth(target.size.x);
  if (widget && target.size.y != before.y) widget->SetHeight(target.size.y);
}
