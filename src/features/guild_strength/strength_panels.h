#pragma once
#include "engine/scene/kind.h"
#include "protocol/guild/guild_kinds.h"
#include "ui/hub/back_entry.h"

class CountSlider;
class DimButton;
class GuildStrengthMercenary;
class Label;
class MercenaryManager;
class Price;
class Sprite;
class UI_ProgressBar;

// Returns true for a soldier or general that the guild has yet to win. Towers aren't won, but built with
// their first level.
bool IsToBeWon(const GuildStrengthMercenary& unit);
// Returns a text that says how much the player has of the material that the unit needs.
std::string MaterialText(const GuildStrengthMercenary& unit);

// Shows the stats of a unit at a level.
class GuildUnitStats : public Component {
 public:
  static void Describe(Kind<GuildUnitStats>& kind);
  void Show(const GuildStrengthMercenary& unit, std::int32_t level);
  void Clear();

 private:
  Ref<Label> life, attack, critical, criticalChance, defence, attackSpeed;
};

// Shows everything about the selected unit, and the button with which it grows.
class UI_GuildStrengthMernenaryInfoFrame : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthMernenaryInfoFrame>& kind);
  void SetPanel(const GuildStrengthMercenary& unit);
  void SetPanelUnClicked(GuildStrengthType type); // shows that no unit of that kind is selected

 private:
  void SetHeadline(GuildStrengthType type); // each kind has its own colours

  Ref<Label> levelName, desc, reinforce;
  Ref<Sprite> icon, headline;
  Ref<GuildUnitStats> stats;
  Ref<UI_ProgressBar> material;
  Ref<DimButton> reinforceButton;
  Ref<SceneObject> changeButton; // only for towers
};

// Asks whether to raise a unit by a level, and shows the stats that it would have.
class UI_GuildStrengthPanelMercenaryReinforce : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthPanelMercenaryReinforce>& kind);
  void Open(const GuildStrengthMercenary& unit);
  void Close() { backEntry.Close(); }
  void OnClickOk();

 private:
  void Hide() { Object().SetActive(false); }

  GuildStrengthType type{};
  std::int32_t id = 0;
  Ref<Label> levelName;
  Ref<Sprite> icon;
  Ref<GuildUnitStats> stats;
  Ref<Price> coin;
  BackEntry backEntry;
};

// Gives the player's material to a unit. The panel stays open, so that he can give more.
class UI_GuildStrengthPanelMaterialInjection : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthPanelMaterialInjection>& kind);
  void Open(const MercenaryManager& units, GuildStrengthType kind);
  void Show(const MercenaryManager& units, GuildStrengthType kind);
  void Close() { backEntry.Close(); }
  bool IsOpen() const { return Object().Active(); }
  void OnClickInjection();

 private:
  void Hide() { Object().SetActive(false); }

  GuildStrengthType type{};
  std::int32_t id = 0;
  bool isFull = false;
  Ref<Label> levelName, possession, limit;
  Ref<Sprite> icon;
  Ref<UI_ProgressBar> material;
  Ref<CountSlider> support;
  BackEntry backEntry;
};
