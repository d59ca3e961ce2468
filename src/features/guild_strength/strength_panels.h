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

// A soldier or general that the guild has yet to win. Towers are built with their first level.
bool IsToBeWon(const GuildStrengthMercenary& unit);
// How much the player has of what the unit is fed with.
std::string MaterialText(const GuildStrengthMercenary& unit);

// What a unit can do at a level.
class GuildUnitStats : public Component {
 public:
  static void Describe(Kind<GuildUnitStats>& kind);
  void Show(const GuildStrengthMercenary& unit, std::int32_t level);
  void Clear();

 private:
  Ref<Label> life, attack, critical, criticalChance, defence, attackSpeed;
};

// All about the chosen unit, and the button with which it grows.
class UI_GuildStrengthMernenaryInfoFrame : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthMernenaryInfoFrame>& kind);
  void SetPanel(const GuildStrengthMercenary& unit);
  void SetPanelUnClicked(GuildStrengthType type); // none is chosen

 private:
  void SetHeadline(GuildStrengthType type); // each kind has its colours

  Ref<Label> levelName, desc, reinforce;
  Ref<Sprite> icon, headline;
  Ref<GuildUnitStats> stats;
  Ref<UI_ProgressBar> material;
  Ref<DimButton> reinforceButton;
  Ref<SceneObject> changeButton; // for towers
};

// Asks before a unit is brought up a level, with what it can do there.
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

// Feeds a unit with the player's material. It stays open for more.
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
