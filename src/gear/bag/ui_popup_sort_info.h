#pragma once
#include "engine/scene/kind.h"

class Label;
class PositionTween;
enum class ItemSortType : std::int32_t;

// Shows the current order of the bag for a moment.
class UI_PopupSortInfo : public Component {
 public:
  static void Describe(Kind<UI_PopupSortInfo>& kind);
  void OnDisable() override { DeactivePopup(); }

  void ActivePopup(ItemSortType type);
  void DeactivePopup();

 private:
  Ref<SceneObject> popupGroup;
  Ref<PositionTween> posTween;
  Ref<Label> textLabel;
};
