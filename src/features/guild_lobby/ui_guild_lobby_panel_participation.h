#pragma once
#include "player/social/guild_lobby_member.h"
#include "ui/lists/ui_scroll_view.h"

class DimButton;
class Label;
class Sprite;

// Row for a member: whether he wants to take part, and whether he is chosen.
class UI_GuildLobbyScrollItemParticipation : public UI_ScrollItem<GuildLobbyMember> {
 public:
  static void Describe(Kind<UI_GuildLobbyScrollItemParticipation>& kind);
  void SetScrollItem(const GuildLobbyMember& member) override;
  void OnClickCheckbox();

 private:
  std::string nickname;
  Ref<Label> level, name, hope;
  Ref<Sprite> hopeBack;
  Ref<SceneObject> check;
};

using GuildLobbyMemberList = UI_ScrollView<UI_GuildLobbyScrollItemParticipation, GuildLobbyMember>;

// Panel in which the leader chooses who takes part in the next war.
class UI_GuildLobbyPanelParticipation : public GuildLobbyMemberList {
 public:
  static void Describe(Kind<UI_GuildLobbyPanelParticipation>& kind);
  void OnCreate() override;

  void SetParticipationPanel(); // also scrolls to the top
  void UpdateParticipationPanel();

 private:
  Ref<Label> title;
  Ref<DimButton> decisionButton;
};
