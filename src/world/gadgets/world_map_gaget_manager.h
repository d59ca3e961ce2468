#pragma once
#include <deque>
#include <map>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
class WorldMap_ActivateGuardianObject;
class WorldMap_Gadget;
class WorldMap_Gaget_Controller;
struct CSPACKET_OBJINFO_GIMMICK;
struct IconInfo;
struct Receive_CollectReward;
struct Receive_GimmickCountChanged;
struct Receive_SectorStateChange;
struct Receive_SkillStrike;

// The gadgets of a field, by object id. Removed gadgets go into a pool and are reused for the same gimmick
// row. Messages with an unknown id are ignored.
class WorldMap_GagetManager : public Component {
 public:
  using Gadget = Ref<WorldMap_Gaget_Controller>;

  static void Describe(Kind<WorldMap_GagetManager>&) {}
  void OnCreate() override { Initialize(0); }
  void OnPhysicsStep() override;
  void Initialize(int /*dungeonID*/);

  // Messages from the server.
  void ActivateGagetObject(const CSPACKET_OBJINFO_GIMMICK& gimmick);
  void ReceivedObjectChange(const Receive_SectorStateChange& objectChange);
  void UpdateGadgetCount(const Receive_GimmickCountChanged& count);
  static void ShowCollectReward(const Receive_CollectReward& reward);
  void GadgetAttack(const Receive_SkillStrike& strike);
  void Release_Gaget(std::uint32_t objectID);
  void GadgetAllClear();

  Gadget GetGaget_ObjectID(std::uint32_t objectID) const;
  bool Check_ActivateGadgetObject(std::uint32_t objectID) const;
  // Returns true if the gadget has no uses left.
  static bool CheckGadgetComplete(Ref<SceneObject> target);
  // Returns the nearest gadget that can be used. If `gimmickID` is -1, gadgets of all rows count.
  Ref<SceneObject> GetAutoCollectTarget(int gimmickID) const;
  // These add icons for the minimap, unless the list has them already.
  void ActiveGadget_PosList(std::vector<IconInfo>& iconList) const;
  void GetGadgetPos(std::vector<IconInfo>& iconList) const;

  // Which player uses which gadget.
  void TriggerOnGadget(std::uint32_t gimmickObjectID, std::uint32_t userObjectID);
  void TriggerOffGadget(std::uint32_t /*gimmickObjectID*/, std::uint32_t userObjectID);
  // Nothing calls this.
  bool CheckGadget(std::uint32_t userObjectID) const { return triggerGadgets.contains(userObjectID); }
  Gadget GetTriggerOnGagetController(std::uint32_t userObjectID) const;

  // If the server has refused the use of a gadget, the hero doesn't collect there for a minute
  // (error_gadgets.cpp).
  static void AddErrorGadgets(); // adds the gadget at which the player's hero is
  static bool IsErrorGadgets(std::uint32_t gadgetID);
  static void RemoveErrorGadgets(std::uint32_t gadgetID);
  static void ClearErrorGadgets();

 private:
  struct ErrorGadget {
    std::uint32_t objectID;
    double time; // seconds since the game started
  };

  Gadget GetGadgetObject(std::uint32_t gimmickID);
  Routine DeactivateLater(Gadget gadget, Ref<WorldMap_ActivateGuardianObject> guardian);
  static void ExpireErrorGadgets();

  static inline std::vector<ErrorGadget> errorGadgets;

  OrderedMap<std::uint32_t, Gadget> activeGadgets;
  std::map<std::uint32_t, Gadget> triggerGadgets; // by object id of the player
  std::map<std::uint32_t, std::deque<Gadget>> pools; // by gimmick id
  std::uint32_t fixedUpdateCount = 0;
};
