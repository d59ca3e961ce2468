#pragma once
#include "engine/scene/component.h"
#include "features/guild_war/guild_setting.h"
#include "features/guild_war/ui_guild_war_data.h"
#include "ui/hub/back_entry.h"
#include "ui/popups/ui_status.h"

class UI_TopMenu;
struct Receive_Guild_Tower_Info;

// The window of the guild war, a scene of its own: the fields of both guilds, how the war stands, a member's
// duels, and the defences. Its panels hear of all that over the event bus (guild_setting.h).
class UI_GuildWarManager : public Component {
 public:
  enum GuildSettingStatus {
    GSS_FRIENDLY_FIELD, // the own guild's is shown
    GSS_OPEND_ALLOCATE_PANEL,
    GSS_CLICKED_FRIENDLY_ALLOCATE, // the own defence, not the enemy's
    GSS_OPEND_COMBAT_SITUATION,
  };

  static void Describe(Kind<UI_GuildWarManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void CreateStates();
  void RegisterEvents();
  void Set(GuildSettingStatus flag, bool on); // and tells the panels
  void SetBackButtonToLobby();

  void EventClickedUser(const EventParam& event);
  void EventSetGuildWarState();
  void EventClickedMyGuildAllocatePanelOpenButton();
  void EventClickedInvansionButton() const;
  void MMOPacketResultGuildTowerInfo(const Receive_Guild_Tower_Info& reply);
  void CloseSituation() { Set(GSS_OPEND_COMBAT_SITUATION, false); }
  void AskForWar();
  void TellOfEnd();
  void GoToLobby();
  void OpenAllocation(bool own);
  void CloseAllocation();

  Ref<UI_TopMenu> topMenu;
  UI_Status status;
  BackEntry situationEntry, allocationEntry;
  bool duelsChanged = false;
  bool isOver = false; // the player has been told
  double nextQuestion = 0; // about a phase whose time is up
};
