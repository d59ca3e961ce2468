/*
 * Declares a popup that is driven by events: RegisterEventObject ties one handler to opening and
 * one to closing, and the private setters fill the view in between.
 */
#pragma once
#include "ui/popups/common_popup.h"

class Label;
class UI_CompareValue;
class UI_ItemObjectSlot;
class UI_SlotItemChangeOption;
struct BaseEquipItem;
struct EventParamCombineResult;
struct StatV;

// Animates how an item gets the next grade, and then shows the new item.
class UI_Popup_CombineResult : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_CombineResult>& kind);
  void OnDisable() override;

  void CreateEventClickedClosebutton();

 private:
  void RegisterEventObject() override;
  void EventOpenCombineResult(const EventParamCombineResult& param);
  void EventCloseCombineResult();
  void CloseEvent();

  void MakeSlots();
  void SetMainStat(const BaseEquipItem& before, const BaseEquipItem& after);
  void SetSubStats(const BaseEquipItem& before, const BaseEquipItem& after);
  void SetNewOption(const BaseEquipItem& before, const BaseEquipItem& after);
  Routine CombineAni();

  Ref<SceneObject> animationObject, popupObject, oldPlace, stonePlace, newPlace, noRandomOptionObject;
  // Made by MakeSlots at the first opening rather than bound in Describe, so they are null until
  // then.
  Ref<UI_ItemObjectSlot> beforeItemInfo, costIteminfo, slot;
  Ref<Label> mainStatNameLabel, mainStatBeforeLabel, mainStatAfterLabel;
  Ref<UI_CompareValue> compareValueMain;
  // Its size sets the number of stat lines, so listSubCompareValue needs at least as many entries.
  std::vector<Ref<Label>> listSubStat;
  std::vector<Ref<UI_CompareValue>> listSubCompareValue;
  Ref<UI_SlotItemChangeOption> newRandomOption;
};
