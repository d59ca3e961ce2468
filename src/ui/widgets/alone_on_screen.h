#pragma once
#include <utility>
#include <vector>

#include "engine/scene/kind.h"

class Panel;

// While its panel is shown, those that lie below it in the same picture can be neither seen nor touched: a
// popup that shows a scene of its own behind its widgets needs that. They stay as they are otherwise.
class AloneOnScreen : public Component {
 public:
  static void Describe(Kind<AloneOnScreen>&) {}
  void OnEnable() override;
  void OnDisable() override;

 private:
  std::vector<std::pair<Ref<Panel>, float>> hidden; // with the alpha that they had
};
