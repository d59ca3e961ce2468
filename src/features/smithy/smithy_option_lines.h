#pragma once
#include <array>

#include "engine/scene/kind.h"

class Label;

// Lists the options of an item, one line each. Hides lines without a text.
class SmithyOptionLines : public Component {
 public:
  static void Describe(Kind<SmithyOptionLines>& kind);
  void Show(const std::array<std::string, 3>& texts);

 private:
  Ref<SceneObject> first, second, third;
};
