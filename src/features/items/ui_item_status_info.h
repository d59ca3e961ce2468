#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Label;
class ProgressBar;
class UI_CompareValue;
class UI_ItemObjectSlot;
struct BaseEquipItem;
struct Color;
struct StatV;

Color AttributeColor(std::int32_t statusId); // of an element's name
// Fixed options come with an enchant level; those that are still to come have no id.
std::vector<StatV> UnlockedStats(const BaseEquipItem& piece);

// The stats of a piece of equipment, against what is worn if that is asked for, and the experience on its way
// to the next level.
class UI_ItemStatusInfo : public Component {
 public:
  static void Describe(Kind<UI_ItemStatusInfo>& kind);
  void OnCreate() override { InitObjectLink(); }

  void InitItemStatusInfo(const SharedItem& item);
  void SetStatus(const BaseEquipItem& piece);
  // Also lists the options that the piece doesn't have yet, each with the enchant level that opens it.
  void ShowLaterOptions(const BaseEquipItem& piece);
  // The character window's selected piece against the one that is worn in its place.
  void SetAddValue(bool isShow);
  void SetMainAddValue(bool isShow, std::int32_t statusId, float now, float preview);
  void SetSubAddValue(bool isShow, std::size_t index, std::int32_t statusId, float now, float preview);

  // Experience (item_growth.cpp). With materials: what the piece would become, and the gauge moves there.
  // Frames, not seconds, count.
  void InitItemGaugeBar(const BaseEquipItem& piece);
  void SetPopupMaterialItem(const SharedItem& item, const SharedItems& materials);
  // From where the piece was before it was fed to where it stands now.
  void ItemExpAniStart(const BaseEquipItem& before, const BaseEquipItem& now);

  bool IsMaxLv = false; // with the materials, if there are any

 private:
  struct Growth {
    std::int32_t levels = 0;
    float share = 0; // of the way to the next level
  };

  void InitObjectLink();
  void ShowMain(const BaseEquipItem& piece, std::int32_t statusId, bool isHorseTag);
  void ShowSubStats(const BaseEquipItem& piece);
  void ShowSubMarker(std::size_t index, bool isShown); // of a gain
  void AttributeSetting(const StatV& attribute);
  void SetExp(const SharedItem& item, const SharedItems& materials);
  Growth GrowthOf(const CommonClass::ItemInfo& item, const SharedItems& materials) const;
  void ShowExp(std::int32_t level, float share);
  void ShowPreview(const CommonClass::ItemInfo& item);
  void ShowGauge(float share);
  void MoveToPreview();
  Routine MoveGauge(float share, std::int32_t levels, float way);

  Ref<SceneObject> item_parent, notSubStat, gauge;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> lb_MainStat, lb_MainStatNum, mainStatKW, lb_AttributeName, lb_AttributePoint, ItemExpGaugeLb,
      lb_levelLimit, lb_levelLimitValue;
  std::vector<Ref<Label>> listSubStat;
  Ref<UI_CompareValue> compareValue_Main;
  std::vector<Ref<UI_CompareValue>> listSubCompareValue;
  Ref<ProgressBar> BaseGauge, PlusGauge;
  Growth preview;
  std::int32_t levelsShown = 0; // by the gauge, beyond the piece's own
  float shareShown = 0;
  bool isInit = false;
};
