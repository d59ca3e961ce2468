#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "tables/rows/kinds/scene_type.h"
#include "ui/popups/popup_mark.h"
#include "world/travel/tagged_trigger.h"

class CommonHero;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;
struct TableDataPortal;

// The volume of a portal. It shows its name while the hero is near, and turns his step into it into a
// request. By itself it serves as a field's portal that asks no questions.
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
  // Uses the portal for the hero who stands in it, without a question if forced. Gives the kind of scene
  // behind it, or NONE when nothing can happen.
  E_SceneType TriggerStart(bool bForceGoTo);
  // Whether it was his party's move.
  bool EventPartyMove(E_SceneType eDest, const std::string& _message, int _portal_index, bool bForceGoTo);
  void Send_PartyMove_Exception();
  void SendGoToField_Exception();
  void SendGoToLobby_Exception();
  static void OnClickCancel_Exception();

  int portalIndex = 0; // its row of the portal table; 0 for none

 protected:
  // A hero who walks by himself stops for what the player must see to its end. While the player reads in a
  // window, which the change of scene would shut under his finger, he waits here, and then enters anew, as
  // one who still walks by himself. True when either holds him back.
  bool StopsForPlayer(CommonHero& hero);
  bool WalksByHimself(const auto& hero) const { return hasWaited || hero.IsNavigation(); }
  const TableDataPortal* DepartureRow() const;
  const TableDataPortal* ArrivalRow() const;
  // Whether he wants to go there; none when the tables don't know both ends.
  std::optional<std::string> Question() const;
  static void Ask(std::string_view message, std::function<void()> confirm, std::function<void()> cancel = {});
  static void CloseQuestion(); // leaves other popups alone
  static void CloseDialogs();
  static void OpenDungeonDialog(int portal);
  // For a popup, which may outlive the portal.
  template <class Trigger>
  std::function<void()> Action(void (Trigger::*operation)()) {
    return [trigger = Ref<Trigger>(static_cast<Trigger&>(*this)), operation] {
      if (trigger) (*trigger.*operation)();
    };
  }

  static bool IsInParty();
  // A party answers one question at a time. False without its alarm.
  static bool MoveWithParty(const std::function<void()>& move);
  static bool BeginPartyMove();

  // The connection marks the hero as warping, and only when it really sends the request.
  static void RequestFieldWarp();
  static void RequestTownWarp();
  void RequestFieldWarpToMap() const;
  void RequestTownWarpFromHere() const;

 private:
  bool HoldsLocalHero(const Collider& collider) const;
  bool IsBoundForHere(const WorldMap_PC_Controller& hero) const;
  bool IsDungeonOpen(const WorldMap_PC_Controller& hero) const;
  bool CaptureHero();
  bool BeginWaitForWindow(bool walksByHimself);

  static inline std::weak_ptr<PopupMark> openQuestion;
  // The hero who uses the portal; one of them is none.
  Ref<WorldMap_PC_Controller> fieldHero;
  Ref<WorldMap_PC_LobbyController> townHero;
  bool triggerStay = false;
  bool waitsForWindow = false, hasWaited = false;
  double windowSeenAt = 0;
  bool heroIsNear = false; // the tag is made once at each approach
};
