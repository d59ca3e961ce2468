#pragma once
#include "engine/scene/kind.h"

// Says that a list is empty: its label is seen while nothing below `rows` is shown. It stays active in the
// layout: <label at="LabelEmpty" text="IDS_…"/> <EmptyLabel at="LabelEmpty" rows="Scroll/Grid"/>
class EmptyLabel : public Component {
 public:
  static void Describe(Kind<EmptyLabel>& kind) { kind.Member("rows", &EmptyLabel::rows); }
  void OnLateFrame() override;

 private:
  Ref<SceneObject> rows;
};
