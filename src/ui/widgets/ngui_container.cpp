/*
 * Looks for the path below `top` first, then depth-first below each child. Returns an empty Ref if
 * nothing matches.
 */
#include "ui/widgets/ngui_container.h"

Ref<SceneObject> NGUIContainer::FindTransform(const SceneObject& top, std::string_view path) {
  if (const Ref<SceneObject> found = top.Find(path)) return found;
  for (std::size_t i = 0; i < top.ChildCount(); ++i) {
    if (const Ref<SceneObject> found = FindTransform(top.Child(i), path)) return found;
  }
  return {};
}
