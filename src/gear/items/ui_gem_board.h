#pragma once
#include <span>
#include <vector>

#include "engine/scene/kind.h"
#include "tables/rows/kinds/value_info.h"

class Label;
class Sprite;
struct BaseEquipItem;

// One cell of a board. Cells of the same gem are drawn as one piece.
class UI_GemBoardSlot : public Component {
 public:
  static void Describe(Kind<UI_GemBoardSlot>& kind);
  void OnCreate() override { SetImage(); }

  // `index` is the cell's place within its gem, from 1. With `gemSize` 0 the cell is empty.
  void InitGemBoardSlot(int gemSize, int index, bool isFront, bool isBack);

 private:
  void SetImage();

  Ref<Sprite> Img_slot, fillSide_Left, fillSide_Right, emptySide_Left, emptySide_Right;
  int gemSize = 0, gemSizeIndex = 0;
  bool isFront = false, isBack = false;
};

// Shows the sockets of an item as a row of cells. A gem fills as many cells as its size.
class UI_GemBoard : public Component {
 public:
  static void Describe(Kind<UI_GemBoard>& kind);

  void InitGemData(const BaseEquipItem& item);
  void SetGemBorad(int maxOpenSlot, std::span<const VInfoInt> putInfo);

  // Despite its name, true if all sockets are taken.
  bool GetIsPossibleEuqip() const { return useSlot >= maxSlot; } // nothing calls this
  int GetRemainEquipSlot() const { return std::max(maxSlot - useSlot, 0); } // nothing calls this

 private:
  std::vector<Ref<UI_GemBoardSlot>> arrGemSlots;
  std::vector<Ref<Sprite>> arrEmptySlots, arrBlockSlots;
  std::vector<Ref<SceneObject>> arrMainGem; // pictures of gems, one for each possible middle of a gem
  Ref<Label> useSocketInfo;
  int maxSlot = 0, useSlot = 0;
};
