#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
class WorldMap_Gadget;
class WorldMap_Gaget_Controller;
struct CSPACKET_OBJINFO_GIMMICK;
struct IconInfo;
struct Receive_CollectReward;
struct Receive_GimmickCountChanged;
struct Receive_SectorStateChange;

// The gadgets of a field.
// Not built yet.
class WorldMap_GagetManager : public Component {
 public:
  static void Describe(Kind<WorldMap_GagetManager>&) {}
  void Initialize(int /*dungeonID*/) {}
  void ActivateGagetObject(const CSPACKET_OBJINFO_GIMMICK&) {}
  void ReceivedObjectChange(const Receive_SectorStateChange&) {}
  void UpdateGadgetCount(const Receive_GimmickCountChanged&) {}
  void ShowCollectReward(const Receive_CollectReward&) {}
  void Release_Gaget(std::uint32_t /*id*/) {}
  void GadgetAllClear() {}
  Ref<WorldMap_Gaget_Controller> GetGaget_ObjectID(std::uint32_t /*id*/) const { return {}; }
  bool Check_ActivateGadgetObject(std::uint32_t /*id*/) const { return false; }
  void TriggerOnGadget(std::uint32_t /*gadget*/, std::uint32_t /*user*/) {}
  void TriggerOffGadget(std::uint32_t /*gadget*/, std::uint32_t /*user*/) {}
  Ref<WorldMap_Gadget> GetTriggerOnGadget(std::uint32_t /*user*/) const { return {}; }
  Ref<WorldMap_Gaget_Controller> GetTriggerOnGagetController(std::uint32_t /*user*/) const { return {}; }
  bool CheckGadgetComplete(Ref<SceneObject> /*target*/) const { return false; }
  Ref<SceneObject> GetAutoCollectTarget(int /*gimmickID*/) const { return {}; }
  Ref<WorldMap_Gaget_Controller> GetActiveGadget(bool /*bLocalPlayer*/) const { return {}; }
  void ActiveGadget_PosList(std::vector<IconInfo>&) const {}
  void GetGadgetPos(std::vector<IconInfo>&) const {}
  static void RemoveErrorGadgets(std::uint32_t /*id*/) {}
};
