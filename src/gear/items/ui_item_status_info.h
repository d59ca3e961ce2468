#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "gear/items/item_growth.h"
#include "player/items/shared_item.h"

class Label;
class ProgressBar;
class UI_CompareValue;
class UI_ItemObjectSlot;
struct BaseEquipItem;
struct Color;
struct StatV;

Color AttributeColor(std::int32_t statusId); // colour for the name of an element
// Returns the stats that the item has at its enchant level. Stats of higher enchant levels have the id 0.
std::vector<StatV> UnlockedStats(const BaseEquipItem& piece);

// Shows the stats of an item and its progress to the next level. Can compare the stats with those of the worn
// item.
class UI_ItemStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_ItemStatusInfo>& kind);
  void OnCreate() override { SetUpOnce(); }

  void InitItemStatusInfo(const SharedItem& item);
  void SetStatus(const BaseEquipItem& piece);
  // Compares the item selected in the character window with the worn one.
  void SetAddValue(bool isShow);
  void SetMainAddValue(bool isShow, std::int32_t statusId, float now, float preview);
  void SetSubAddValue(bool isShow, std::size_t index, std::int32_t statusId, float now, float preview);

  // Experience (item_growth.cpp). If materials are given, shows the level that the item would reach. The
  // gauge moves by frames, not by seconds.
  void InitItemGaugeBar(const BaseEquipItem& piece);
  void SetPopupMaterialItem(const SharedItem& item, const SharedItems& materials);
  // Moves the gauge from the item's old experience to the new one.
  void ItemExpAniStart(const BaseEquipItem& before, const BaseEquipItem& now);

  bool IsMaxLv = false; // true if the item has its highest level, or would reach it with the chosen materials

 private:
  void SetUpOnce();
  void ShowMain(const BaseEquipItem& piece, std::int32_t statusId, bool isHorseTag);
  void ShowSubStats(const BaseEquipItem& piece);
  void FitMain();
  void ShowMainMarker(bool isShown); // arrow of the main stat if it rises
  void ShowSubMarker(std::size_t index, bool isShown); // the same for another stat
  void AttributeSetting(const StatV& attribute);
  void SetExp(const SharedItem& item, const SharedItems& materials);
  void ShowExp(std::int32_t level, float share);
  void ShowPreview(const CommonClass::ItemInfo& item);
  void ShowGauge(float share);
  void MoveToPreview();
  Routine MoveGauge(float share, std::int32_t levels, float way);

  Ref<SceneObject> itemParent, notSubStat, gauge;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> mainStatLabel, mainStatNumLabel, mainStatKW, attributeNameLabel, attributePointLabel,
      itemExpGaugeLabel, levelLimitLabel, levelLimitValueLabel;
  std::vector<Ref<Label>> listSubStat;
  Ref<UI_CompareValue> compareValueMain;
  std::vector<Ref<UI_CompareValue>> listSubCompareValue;
  Ref<ProgressBar> baseGauge, plusGauge;
  ItemGrowth preview;
  std::int32_t levelsShown = 0; // levels above the item's own that the gauge has reached
  float shareShown = 0;
  bool isInit = false;
};
