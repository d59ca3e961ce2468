#pragma once
#include <string>

#include "engine/scene/component.h"

template <class T>
class Kind;
class UI_GuildWarPanelBattleField;
class UI_GuildWarPanelCombatSituation;
class UI_GuildWarPanelDefenceAllocate;
class UI_GuildWarPanelStatus;
class UI_TopMenu;
struct Receive_Guild_Tower_Info;

// The window of the guild war, which is a scene of its own. It shows the fields of both guilds, the state of
// the war, a member's duels, and the defences.
class UI_GuildWarManager : public Component {
 public:
  static inline Ref<UI_GuildWarManager> instance;

  static void Describe(Kind<UI_GuildWarManager>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void ChangeField();
  void EventClickedUser(const std::string& nickname);
  void EventClickedMyGuildAllocatePanelOpenButton();
  void OpenAllocation(bool own);
  void EventClickedInvansionButton() const;

 private:
  void SetBackButtonToLobby();
  void ShowField();
  void ShowWar();
  void Refresh();
  void MMOPacketResultGuildTowerInfo(const Receive_Guild_Tower_Info& reply);
  void AskForWar();
  void ShowEnd();
  void GoToLobby();

  Ref<UI_TopMenu> topMenu;
  Ref<UI_GuildWarPanelBattleField> fields;
  Ref<UI_GuildWarPanelStatus> head;
  Ref<UI_GuildWarPanelCombatSituation> situation;
  Ref<UI_GuildWarPanelDefenceAllocate> defence;
  bool showsEnemyField = false;
  bool isOver = false; // the player knows that the war is over
  double nextQuestion = 0; // time of the next status request, once the present phase should have ended
};
