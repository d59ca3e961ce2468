#pragma once
#include <memory>

#include "engine/base/handlers.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;
class UI_ItemObjectSlot;
class UI_TooltipStatUp;
struct BaseEquipItem;

// Shows a new piece against the one that is worn, by their main stat.
class UI_GetHighRankItem : public Component {
 public:
  static void Describe(Kind<UI_GetHighRankItem>& kind);

  // A piece that is no better closes at once.
  void InitHighRankItem(const std::shared_ptr<BaseEquipItem>& item);
  void ShowPopupGroup(bool shown);
  void ShowTooltipStatUp(bool shown);
  void EndToolTooltip();
  void OnClick_ClosePopup();
  void OnClick_Equip(); // the result goes on once it is worn

  // Also remembers the stat's name.
  int GetStatus(std::int32_t itemId, int lv);

  Handlers<> changehighRankFinished; // a showing has ended

 private:
  void SetAddValue();

  Ref<SceneObject> popupGroup, item_parent;
  Ref<UI_TooltipStatUp> tooltipStatUp;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> statName, statValue_equip, statValue_new, statValue_addValue;
  Ref<Sprite> icon_arrow;
  float arrowGap = 10;

  std::shared_ptr<BaseEquipItem> getNewItem, curEquipItem;
  std::string statUpName;
  int equipStat = 0, newStat = 0;
};
