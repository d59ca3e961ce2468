#pragma once
#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class PanelSwitch;
class UI_GuildLobbyPanelGuildReward;
class UI_GuildLobbyPanelParticipation;

// The guild's lobby in the days of a war: its leader chooses who takes part, members go to the battlefield,
// and afterwards they see how it ended. The buttons of its panels name the operations here.
class UI_GuildLobbyManager : public Component, public EventListener {
 public:
  enum class GuildLobbyStatus { Default, ParticipationPanelOpened, RewardPanelOpend };

  static inline Ref<UI_GuildLobbyManager> instance;

  static void Describe(Kind<UI_GuildLobbyManager>& kind);
  void OnCreate() override;
  void OnStart() override;

  void EventClickedGuildWarButton();
  void EventClickedGuildWarCancelButton();
  // The guild has just been asked for.
  void PacketResultClickedGuildWarParicipationButton();
  void EventClickedParticipationPanelAllSelectButton();
  void EventClickedParticipationAllLiftButton();
  void EventClickedScrollItemCheckBox(const std::string& nickname);
  void EventClickedParticipationButton(); // the choice is made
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
