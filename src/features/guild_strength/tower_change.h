#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class GuildStrengthMercenary;
class Label;
class MercenaryManager;
class Price;
class Sprite;

// A tower that another one can become.
class UI_GuildStrengthScrollItemChangingTower : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthScrollItemChangingTower>& kind);
  void SetInfo(const GuildStrengthMercenary& tower); // at the level that it would have
  void ShowSelected(bool isSelected);

  std::int32_t id = 0;

 private:
  Ref<Label> name, cost;
  Ref<Sprite> tower;
  Ref<SceneObject> selectedEffect;
};

// Asks once more before a tower becomes another.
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

// The towers that the chosen one can become, and what that costs.
class UI_GuildStrengthPanelTowerChange : public Component {
 public:
  static void Describe(Kind<UI_GuildStrengthPanelTowerChange>& kind);
  void Open(const MercenaryManager& units);
  void Close() { backEntry.Close(); }
  void ClickedSelectChangeTower(int slot);
  void ClickedChangeTowerButton();

 private:
  void Hide() { Object().SetActive(false); }

  std::int32_t from = 0, target = 0; // 0 while none is chosen
  std::vector<Ref<UI_GuildStrengthScrollItemChangingTower>> lst_scroll_item;
  Ref<UI_GuildStrengthPanelTowerChangeConfirm> confirm;
  Ref<Price> coin;
  BackEntry backEntry;
};
