#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;
class WorldMap_Gaget_Controller;
class WorldMap_PC_Controller;
enum class e_StateWorldGadget : std::int32_t;

// An object in a field that the server places and heroes use. Each template has one, usually of a derived
// class (gadget_kinds.cpp).
class WorldMap_Gadget : public Component {
 public:
  static void Describe(Kind<WorldMap_Gadget>& kind);
  void OnTriggerEnter(Collider& other) final;
  void OnTriggerExit(Collider& other) final;

  virtual void Activate(std::uint32_t gimmickID, std::uint32_t objectID, int count);
  // Called when the server allows a hero to begin his work at the gadget, which takes `holdTime` seconds.
  virtual void GadgetReady(Ref<SceneObject> object, float holdTime, std::uint32_t userObjectID);
  virtual void GadgetRun(Ref<SceneObject> /*_target*/) {}
  virtual void GadgetComplete();
  virtual void GadgetCancel(const WorldMap_PC_Controller& user);
  // Called when the gadget returns to the pool.
  virtual void Release() {}
  virtual bool IsGadgetComplete() const { return isComplete; }

  void UpdateRemainCount(int count) { remainCount = count; }
  void Clear_TriggerObject();
  void CreateInteractionButton() const;
  void RemoveInteractionButton() const;
  Ref<WorldMap_Gaget_Controller> GetGadgetController() const;
  static std::string GetEffectType(std::uint32_t id);

  std::uint32_t gimmickID = 0;
  std::uint32_t objectID = 0;
  float holdTime = 0; // seconds
  bool isComplete = false;
  int remainCount = 0; // uses that are left, as last received
  std::string TargetName = "Player";
  std::vector<Ref<WorldMap_PC_Controller>> lsTriggerEnter, lsTriggerExit;

 protected:
  // Called when a player comes into reach of the gadget or leaves it.
  virtual void Enter(WorldMap_PC_Controller& player);
  virtual void Exit(WorldMap_PC_Controller& player);

  // These update the list of players in reach. They return false if nothing has changed.
  bool NoteEntry(WorldMap_PC_Controller& player);
  bool NoteExit(WorldMap_PC_Controller& player);
  // Links the player to the gadget, or ends the link. If it is the player's own hero, also shows or hides the
  // action button.
  void Offer(WorldMap_PC_Controller& player) const;
  void Withdraw(WorldMap_PC_Controller& player) const;
  void StartGaugeForLocalUser(float seconds) const;
  bool IsUserLocal() const;
  void ChangeState(e_StateWorldGadget state) const;

  std::uint32_t userObjectID = 0; // hero whom the server allowed to begin last

 private:
  Ref<WorldMap_PC_Controller> PlayerOf(const Collider& other) const;
};
