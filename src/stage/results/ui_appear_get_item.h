#pragma once
#include "ui/sequences/ui_sequence.h"

class PositionTween;
class ScaleTween;
class UI_ItemObjectSlot;
class UI_ResultGetItem;

// Shows each item of a result in large size, then moves it to the row of items. The layout gives this object
// a position tween and a scale tween, both disabled. The position tween calls EndReverse when it ends.
class UI_AppearGetItem : public UI_Sequence {
 public:
  static void Describe(Kind<UI_AppearGetItem>& kind);
  void OnCreate() override;
  void OnEnable() override;

  void SetSequenceTime(float waitTime, float orderTime) override;
  using UI_Sequence::SetData;
  void SetData(const SharedItems& items, const Statuses& statuses, bool isClear) override;
  void Activate() override;
  void SequenceUpdate() override;
  void Skip() override;

  void EndReverse();

 private:
  void NextPlaySlot() { isPlaying = false; }
  void StartItem(const SharedItem& item);
  void ResetTweens();

  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<SceneObject> fx_normal, fx_rare;
  Ref<UI_ResultGetItem> ui_getItem;
  Ref<SceneObject> destPos_oneItem, destPos_twoItem, destPos_manyItem;
  Ref<PositionTween> tweenPos;
  Ref<ScaleTween> tweenScale;
  float originalTweenDelay = 0;
  float visibleTime = 0; // minimum seconds from one item to the next
  SharedItems listGetItemData;
  std::size_t visibleIndex = 0;
  bool isPlaying = false;
};
