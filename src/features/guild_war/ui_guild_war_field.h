#pragma once
#include <span>

#include "features/guild_war/ui_guild_war_data.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class Label;
class PositionTween;
class Sprite;

// A member's tower on the field of his guild. Tapped, it tells of his duels.
class UI_GuildWarFieldScrollItemUserInfo : public Component {
 public:
  static void Describe(Kind<UI_GuildWarFieldScrollItemUserInfo>& kind);
  void SetInfo(const UI_GuildWarData::GuildMember& member);
  void CreateEventOnClick();

 private:
  std::string user_name;
  Color color_guild_name, color_oppenent_guild_name;
  Ref<Sprite> namePlate, icon;
  Ref<Label> number, nickname;
  std::vector<Ref<SceneObject>> stars; // that he has lost
  Ref<SceneObject> myInfo, duringBattle;
};

// A strip of the field with room for some of them.
class UI_GuildWarFieldScrollViewItem : public Component {
 public:
  using User = UI_GuildWarFieldScrollItemUserInfo;

  static void Describe(Kind<UI_GuildWarFieldScrollViewItem>& kind);
  void RegisterUsers(std::span<const UI_GuildWarData::GuildMember> members);

 private:
  std::vector<Ref<User>> user;
};

// The fields of both guilds lie side by side, and slide to the one that is asked for.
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
