#pragma once
#include <functional>
#include <optional>
#include <string>

#include "tables/rows/kinds/scene_type.h"
#include "world/travel/tagged_trigger.h"
#include "world/travel/wait_at_gate.h"

class CommonHero;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;
struct TableDataPortal;

// The area of a portal. Shows the portal's name while the hero is near. When he enters the area, asks the
// server for a warp. Field portals that ask no questions use this class itself.
class PortalTrigger : public TaggedTrigger {
 public:
  static void Describe(Kind<PortalTrigger>& kind);
  void OnCreate() override;
  void OnLateFrame() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerStay(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void PivotSetting() override;
  void PotalLabelSetting() override;
  bool CheckDistance() const;

  bool IsTriggerStay() const { return triggerStay; }
  // Uses the portal for the hero who stands in it. With `bForceGoTo`, doesn't ask the player first. Returns
  // the kind of scene behind the portal, or NONE if nothing can happen.
  E_SceneType TriggerStart(bool bForceGoTo);
  // Returns true if the request was handled as a move of the hero's party.
  bool EventPartyMove(E_SceneType eDest, const std::string& message, int /*portalIndex*/, bool bForceGoTo);
  void Send_PartyMove_Exception();
  void SendGoToField_Exception();
  void SendGoToLobby_Exception();
  static void OnClickCancel_Exception();

  int portalIndex = 0; // its row of the portal table; 0 for none

 protected:
  // Stops a hero who walks automatically, if the player must not be interrupted. Returns true if it has
  // stopped him. While a window is open, the hero waits in the portal, because a change of scene would close
  // it. He also waits for the end of his fight. Then OnTriggerEnter runs again, and treats him as walking
  // automatically.
  bool StopsForPlayer(CommonHero& hero);
  bool WalksByHimself(const auto& hero) const { return wait.IsPassing() || hero.IsNavigation(); }
  const TableDataPortal* DepartureRow() const;
  const TableDataPortal* ArrivalRow() const;
  // Returns the question whether the player wants to go there, or `nullopt` if the tables don't have both
  // scenes.
  std::optional<std::string> Question() const;
  static void Ask(std::string_view message, std::function<void()> confirm, std::function<void()> cancel = {});
  static void CloseQuestion(); // doesn't close other popups
  static void CloseDialogs();
  static void OpenDungeonDialog(int portal);
  // Makes a callback for a popup, which may outlive the portal.
  template <class Trigger>
  std::function<void()> Action(void (Trigger::*operation)()) {
    return [trigger = Ref<Trigger>(static_cast<Trigger&>(*this)), operation] {
      if (trigger) (*trigger.*operation)();
    };
  }

  static bool IsInParty();
  // Calls `move`, unless the party is still answering another question. Returns true.
  static bool MoveWithParty(const std::function<void()>& move);

  // The next four functions only send the request. The rule in warp_rule.cpp marks the hero as warping if he
  // may warp.
  static void RequestFieldWarp();
  static void RequestTownWarp();
  void RequestFieldWarpToMap() const;
  void RequestTownWarpFromHere() const;

 private:
  bool HoldsLocalHero(const Collider& collider) const;
  bool IsBoundForHere(const WorldMap_PC_Controller& hero) const;
  bool IsDungeonOpen(const WorldMap_PC_Controller& hero) const;
  bool CaptureHero();

  // The hero who uses the portal. One of these is null.
  Ref<WorldMap_PC_Controller> fieldHero;
  Ref<WorldMap_PC_LobbyController> townHero;
  bool triggerStay = false;
  WaitAtGate wait;
  bool heroIsNear = false; // if false, the name tag is created at the next approach
};
