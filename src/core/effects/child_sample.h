#pragma once
#include <vector>

#include "engine/scene/object.h"

// Holds the objects that its template names.
class ChildSample : public Component {
 public:
  static void Describe(Kind<ChildSample>& kind);

  std::vector<Ref<SceneObject>> lst_childSample;
};
