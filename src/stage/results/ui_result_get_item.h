#pragma once
#include "player/items/small_item_records.h"
#include "ui/sequences/ui_sequence.h"

class GridLayout;
class PositionTween;

// Moves a card of the strip aside when the next one comes.
class UI_ResultGetItemSlot : public Component {
 public:
  static void Describe(Kind<UI_ResultGetItemSlot>&) {}

  // A card doesn't move if the player has skipped the animation.
  void InitGetItemSlot(float moveValue, float moveDuration, bool isSkip);
  void MoveTween();
  void StopTweenPos();

 private:
  void SetTweenNextPos();
  void EndMoveGetItemSlot() { SetTweenNextPos(); }

  float moveValue = 0;
  Ref<PositionTween> tweenPos;
};

// The strip in which a result collects the items that have appeared. UI_AppearGetItem controls it.
class UI_ResultGetItem : public UI_Sequence {
 public:
  static void Describe(Kind<UI_ResultGetItem>& kind);

  using UI_Sequence::SetData;
  void SetData(const std::vector<ResultItemData>& info) override; // adds the items to those in the strip
  // Shows the next item.
  void Activate() override;
  void Skip() override;

  void StartMoveItem();
  void MakeItem(const ResultItemData& data);

 private:
  Vec3 StartPosition() const;

  Ref<SceneObject> startPos_oneItem, startPos_twoItem, startPos_manyItem;
  Ref<GridLayout> scrollGrid;
  float itemMoveValue = 0, tweenPosDuration = 0;
  std::vector<ResultItemData> listGetItemData;
  std::vector<Ref<UI_ResultGetItemSlot>> listItemObjects; // the newest first
  std::size_t curItemIndex = 0;
  bool isSkip = false;
};
