#pragma once
#include "engine/scene/object.h"

// Lists what a box may hold.
// Not built yet.
class UI_Popup_ItemBoxInfo : public Component {
 public:
  void Open(std::int32_t /*itemIdx*/, Ref<SceneObject> /*itemTr*/) {}
};
