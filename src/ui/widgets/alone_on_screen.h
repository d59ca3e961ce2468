#pragma once
#include <utility>
#include <vector>

#include "engine/scene/kind.h"

class Panel;

// While its panel is shown, hides all panels below it, and they can't be touched. Popups need that if they
// show a scene of their own behind their widgets. The hidden panels stay active.
class AloneOnScreen : public Component {
 public:
  static void Describe(Kind<AloneOnScreen>&) {}
  void OnEnable() override;
  void OnDisable() override;

 private:
  std::vector<std::pair<Ref<Panel>, float>> hidden; // panels with their former alpha
};
