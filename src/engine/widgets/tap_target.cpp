/*
 * Turns a path into a pixel where a finger would reach the object, or into a reason why none can.
 * FindShown goes depth-first through the scene roots and takes the first match. TapTarget then
 * asks which touch area is in front at the middle of the object's own one.
 */
#include "engine/widgets/tap_target.h"

#include "engine/scene/scene.h"
#include "engine/widgets/touch_area.h"

namespace {

bool Answers(const SceneObject& object, std::string_view name) {
  constexpr std::string_view copy = "(Clone)";
  const std::string_view own = object.name;
  return own == name || (own.ends_with(copy) && own.substr(0, own.size() - copy.size()) == name);
}

// Finds the object at the path. The path may start at `object` or at any object below it. If `begun`, it has
// to start at `object`.
Ref<SceneObject> FindBelow(SceneObject& object, std::string_view path, bool begun) {
  // A hidden object ends the search of its whole branch.
  if (!object.Shown()) return {};
  const auto slash = path.find('/');
  if (Answers(object, path.substr(0, slash))) {
    if (slash == std::string_view::npos) return object;
    for (const Ref<SceneObject>& child : object.Children()) {
      if (const auto found = FindBelow(*child, path.substr(slash + 1), true)) return found;
    }
  }
  // A failed match here doesn't end the search: for "List/Row", an outer "List" without a "Row"
  // still leads to a "List" inside it. Once a path has begun, though, no level may be skipped.
  if (begun) return {};
  for (const Ref<SceneObject>& child : object.Children()) {
    if (const auto found = FindBelow(*child, path, false)) return found;
  }
  return {};
}

} // namespace

Ref<SceneObject> FindShown(std::string_view path) {
  for (const Ref<SceneObject>& root : SceneRoots()) {
    if (const auto found = FindBelow(*root, path, false)) return found;
  }
  return {};
}

TapTarget::TapTarget(std::string_view path) {
  const Ref<SceneObject> object = FindShown(path);
  const Ref<TouchArea> area = object ? object->GetBelow<TouchArea>() : nullptr;
  if (!area) {
    problem = fmt::format("{} {}", path, object ? "takes no touches" : "isn't shown");
    return;
  }
  pixel = area->OnScreen();
  const Ref<TouchArea> front = TouchArea::At(pixel);
  // Even an area of the object's own child counts as an obstacle if it lies in front.
  if (front == area) return;
  problem = front ? fmt::format("{} lies over {}", front->Object().Path(), path)
                  : fmt::format("{} can't be seen", path);
}
