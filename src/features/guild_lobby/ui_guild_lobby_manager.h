#pragma once
#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class PanelSwitch;
class UI_GuildLobbyPanelGuildReward;
class UI_GuildLobbyPanelParticipation;

// The guild's lobby at the time of a war. The guild's leader chooses who takes part, members go to the
// battlefield, and afterwards they see the result. The buttons of the panels call the operations of this
// class.
class UI_GuildLobbyManager : public Component, public EventListener {
 public:
  enum class GuildLobbyStatus { Default, ParticipationPanelOpened, RewardPanelOpend };

  static inline Ref<UI_GuildLobbyManager> instance;

  static void Describe(Kind<UI_GuildLobbyManager>& kind);
  void OnCreate() override;
  void OnStart() override;

  void EventClickedGuildWarButton();
  void EventClickedGuildWarCancelButton();
  // Opens the panel in which the leader chooses. Call this when the guild's data has arrived.
  void PacketResultClickedGuildWarParicipationButton();
  void EventClickedParticipationPanelAllSelectButton();
  void EventClickedParticipationAllLiftButton();
  void EventClickedScrollItemCheckBox(const std::string& nickname);
  void EventClickedParticipationButton(); // confirms the choice
  void EventClickedPanelCloseButton() { backEntry.Close(); }
  bool IsChoosingFighters() const { return status == GuildLobbyStatus::ParticipationPanelOpened; }

 private:
  void InitGuildData();
  void ShowResult();
  void Open(GuildLobbyStatus panel);
  void Close();

  GuildLobbyStatus status = GuildLobbyStatus::Default;
  Ref<PanelSwitch> panels;
  Ref<SceneObject> warNotice;
  Ref<UI_GuildLobbyPanelParticipation> participation;
  Ref<UI_GuildLobbyPanelGuildReward> reward;
  BackEntry backEntry;
};

// Requests the guild's gold and seals, which pay for raids. Does nothing outside the guild's lobby, because
// only the lobby shows them.
void LoadGuildWealth();
