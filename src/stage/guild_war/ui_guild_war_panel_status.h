#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
class AlphaTween;
class Countdown;
class Label;
class Sprite;

// The state of the war for one of the guilds.
class GuildWarSide : public Component {
 public:
  static void Describe(Kind<GuildWarSide>& kind);
  void Show(bool isEnemy);

 private:
  Ref<Label> guildName, combatPower, attackCount, score;
  Ref<Sprite> markIcon, scoreBar;
};

// The head of the guild war's window. It shows the state of the war, and has buttons for both fields and
// defences.
class UI_GuildWarPanelStatus : public Component {
 public:
  static void Describe(Kind<UI_GuildWarPanelStatus>& kind);
  void OnCreate() override;

  void Show();
  void OfferField(bool ofEnemy); // shows the button for that field

  void OnClickChangeField();
  void OnClickMyGuildEncampment();
  void OnClickEnemyEncampment();

 private:
  Ref<GuildWarSide> myGuild, enemyGuild;
  Ref<Label> warState, attackChance;
  Ref<Countdown> warTime;
  Ref<SceneObject> myGuildButton, opponentGuildButton;
  Ref<AlphaTween> newStars; // glows if the guild has won new stars
};
