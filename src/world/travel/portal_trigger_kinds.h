#pragma once
#include "world/travel/portal_trigger.h"

class Lobby;
struct TableDataSceneInfo;

// A field's portal. It asks the player first, unless the hero walks in automatically.
class PortalTrigger_Field : public PortalTrigger {
 public:
  static void Describe(Kind<PortalTrigger_Field>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  bool EventPartyMove(E_SceneType eDest, const std::string& message, int portalIndex);
  void SendGoToField();
  void SendGoToLobby();
  void Send_PartyMove();

 private:
  Ref<WorldMap_PC_Controller> localHero;
};

// A town's portal.
class PortalTrigger_Lobby : public PortalTrigger {
 public:
  static void Describe(Kind<PortalTrigger_Lobby>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  bool EventPartyMove(E_SceneType eDest, const std::string& message, int portalIndex);
  void SendGoToField() { RequestTownWarpFromHere(); } // nothing calls this
  void SendGoToGuildLobby() { RequestTownWarpFromHere(); }
  void SendGoToPrivateLobby();
  void Send_PartyMove();
  // Returns the kind of scene of the quest that the player has tapped last, or `otherwise` if there is none.
  static E_SceneType GetSelectQuestSceneType(E_SceneType otherwise);

  // Shortcuts for developers to other game modes, without a portal.
  static void GoToSealStone_Direct(int /*index*/);
  static void GoToINFERNO_DIRECT(int /*index*/);
  static void GoToPrivateLobby();

 private:
  void MovePartyTo(E_SceneType destination, const std::string& message, int portal, bool navigated);

  Ref<WorldMap_PC_LobbyController> localHero;
};

// The portal from the player's own lobby back to the shared world.
class PortalTrigger_Single : public PortalTrigger {
 public:
  static void Describe(Kind<PortalTrigger_Single>& kind);
  void OnCreate() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void GoToMMOLobby();
  const TableDataSceneInfo* GetArrivalSceneInfo() const;

 private:
  void AskToGoTo(const std::string& place);

  Ref<Lobby> lobby;
};
