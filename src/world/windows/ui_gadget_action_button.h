#pragma once
#include "engine/scene/object.h"

// Works the gadget that the hero stands at.
// Not built yet.
class UI_Gadget_ActionButton : public Component {
 public:
  static inline Ref<UI_Gadget_ActionButton> instance;

  void Enable_SceneChange() {}
  void UpdateGadgetAction() {}
  void GadgetInteractionStop() {}
  void Release(std::uint32_t /*objectID*/) {}

  std::uint32_t gimmickID = 0;
  bool gadgetActionStart = false;
  bool ContinueGadget() { return false; }
  void ReleaseController(std::uint32_t /*objectID*/) {}
  bool NeedResetCollect() const { return false; }
  void Reset() {}
};
