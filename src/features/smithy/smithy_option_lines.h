#pragma once
#include <array>

#include "engine/scene/kind.h"

class Label;

// The options of an item, a line each; those without a text are hidden.
class SmithyOptionLines : public Component {
 public:
  static void Describe(Kind<SmithyOptionLines>& kind);
  void Show(const std::array<std::string, 3>& texts);

 private:
  Ref<SceneObject> first, second, third;
};
