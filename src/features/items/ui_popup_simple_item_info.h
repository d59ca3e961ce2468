#pragma once
#include "engine/scene/object.h"

// Tells of an item in a few lines.
// Not built yet.
class UI_Popup_SimpleItemInfo : public Component {
 public:
  void Open(std::int32_t /*itemIdx*/, Ref<SceneObject> /*itemTr*/, float /*dx*/ = 0) {}
};
