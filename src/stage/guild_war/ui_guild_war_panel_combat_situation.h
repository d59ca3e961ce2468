#pragma once
#include "engine/scene/kind.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "ui/hub/back_entry.h"

class Label;
class Sprite;

// An attack on the member, or a text that there was none.
class GuildWarAttacker : public Component {
 public:
  static void Describe(Kind<GuildWarAttacker>& kind);
  void Show(const UI_GuildWarData::Attack* attack);

 private:
  Ref<SceneObject> hit, noHit;
  Ref<Label> nickname, destroyed;
  std::vector<Ref<SceneObject>> stars;
};

// A member of either guild, with the attacks that did him most harm. The player can attack an enemy from
// here.
class UI_GuildWarPanelCombatSituation : public Component {
 public:
  static void Describe(Kind<UI_GuildWarPanelCombatSituation>& kind);

  void Open();
  void Show();

  void OnClickClose() { backEntry.Close(); }
  void OnClickCombat();

 private:
  void Hide() { Object().SetActive(false); }

  Ref<SceneObject> combatButton, line;
  Ref<Sprite> icon, frame;
  Ref<Label> level, nickname, combatPower, invasionCount;
  std::vector<Ref<GuildWarAttacker>> attackers;
  float my_guild_frame_height = 0, oppenent_guild_frame_height = 0;
  BackEntry backEntry;
};
