/*
 * Keeps a list of hiders on the hidden object itself, and makes the object active only while that
 * list is empty.
 */
#include "engine/scene/hidden_by.h"

#include <algorithm>

namespace {

// Stores the components that hide the object.
class HiddenBy : public Component {
 public:
  static void Describe(Kind<HiddenBy>&) {}

  std::vector<Ref<const Component>> hiders;
};

} // namespace

void SetHiddenBy(const Component& hider, Ref<SceneObject> object, bool hidden) {
  if (!object) return;
  auto& hiders = object->GetOrAdd<HiddenBy>().hiders;
  // Drops the hider's own entry too, so hiding twice counts once, and entries of hiders that are
  // gone.
  std::erase_if(hiders, [&hider](const auto& listed) { return !listed || listed.Get() == &hider; });
  if (hidden) hiders.emplace_back(hider);
  object->SetActive(hiders.empty());
}
