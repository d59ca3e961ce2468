#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/handlers.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;
class UI_ItemObjectSlot;
class UI_TooltipStatUp;
struct BaseEquipItem;

// Compares a new item with the worn one by their main stat.
class UI_GetHighRankItem : public Component {
 public:
  static void Describe(Kind<UI_GetHighRankItem>& kind);

  // Closes at once if the new item has no better main stat, or would make the hero weaker.
  void InitHighRankItem(const std::shared_ptr<BaseEquipItem>& item);
  void ShowPopupGroup(bool shown);
  void ShowTooltipStatUp(bool shown);
  void EndToolTooltip();
  void OnClick_ClosePopup();
  void OnClick_Equip(); // puts the item on; then the result window continues

  // Returns the value of the item's main stat, and stores the stat's id in `statUp`.
  int GetStatus(const BaseEquipItem& item);

  Handlers<> changehighRankFinished; // called when the comparison has ended

 private:
  std::string ValueText(int value) const;
  void SetAddValue();

  Ref<SceneObject> popupGroup, itemParent, bindsNote;
  Ref<UI_TooltipStatUp> tooltipStatUp;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> statName, statValue_equip, statValue_new, statValue_addValue;
  Ref<Sprite> icon_arrow;
  float arrowGap = 10;

  std::shared_ptr<BaseEquipItem> getNewItem, curEquipItem;
  std::int32_t statUp = 0;
  int equipStat = 0, newStat = 0;
};
