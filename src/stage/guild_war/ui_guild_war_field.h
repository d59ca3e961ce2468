#pragma once
#include <span>

#include "stage/guild_war/ui_guild_war_data.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class Label;
class PositionTween;
class Sprite;

// A member's tower on his guild's field. A tap shows his duels.
class UI_GuildWarFieldScrollItemUserInfo : public Component {
 public:
  static void Describe(Kind<UI_GuildWarFieldScrollItemUserInfo>& kind);
  void SetInfo(const UI_GuildWarData::GuildMember& member);
  void CreateEventOnClick();

 private:
  std::string userName;
  Color color_guild_name, color_oppenent_guild_name;
  Ref<Sprite> namePlate, icon;
  Ref<Label> number, nickname;
  std::vector<Ref<SceneObject>> stars; // stars that the member has lost
  Ref<SceneObject> myInfo, duringBattle;
};

// A strip of the field, with places for some of its members.
class UI_GuildWarFieldScrollViewItem : public Component {
 public:
  using User = UI_GuildWarFieldScrollItemUserInfo;

  static void Describe(Kind<UI_GuildWarFieldScrollViewItem>& kind);
  void RegisterUsers(std::span<const UI_GuildWarData::GuildMember> members);

 private:
  std::vector<Ref<User>> user;
};

// The fields of both guilds, side by side. The panel slides to the one that the player wants to see.
class UI_GuildWarPanelBattleField : public Component {
 public:
  static void Describe(Kind<UI_GuildWarPanelBattleField>& kind);
  void OnCreate() override;

  void Show();
  void Slide(bool toEnemy);

 private:
  Ref<SceneObject> friendlyView, enemyView, friendlyGrid, enemyGrid;
  RowPool<UI_GuildWarFieldScrollViewItem> friendlyStrips, enemyStrips;
  Ref<PositionTween> tp;
};
