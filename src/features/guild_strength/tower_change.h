#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class GuildStrengthMercenary;
class Label;
class MercenaryManager;
class Price;
class Sprite;

// A tower into which the selected one can be changed.
class UI_GuildStrengthScrollItemChangingTower : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthScrollItemChangingTower>& kind);
  // `tower` has the level that it would have after the change.
  void SetInfo(const GuildStrengthMercenary& tower);
  void ShowSelected(bool isSelected);

  std::int32_t id = 0;

 private:
  Ref<Label> name, cost;
  Ref<Sprite> tower;
  Ref<SceneObject> selectedEffect;
};

// Asks the player to confirm that a tower is changed into another one.
class UI_GuildStrengthPanelTowerChangeConfirm : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthPanelTowerChangeConfirm>& kind);
  void Open(std::int32_t from, std::int32_t to);
  void ClickedTowerChangeOKButton();
  void ClickedTowerChangeCancelButton();

 private:
  void Hide() { Object().SetActive(false); }

  Ref<Label> question;
  BackEntry backEntry;
};

// The towers into which the selected one can be changed, and the price.
class UI_GuildStrengthPanelTowerChange : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthPanelTowerChange>& kind);
  void Open(const MercenaryManager& units);
  void Close() { backEntry.Close(); }
  void ClickedSelectChangeTower(int slot);
  void ClickedChangeTowerButton();

 private:
  void Hide() { Object().SetActive(false); }

  std::int32_t from = 0, target = 0; // 0 if none is selected
  std::vector<Ref<UI_GuildStrengthScrollItemChangingTower>> lst_scroll_item;
  Ref<UI_GuildStrengthPanelTowerChangeConfirm> confirm;
  Ref<Price> coin;
  BackEntry backEntry;
};
