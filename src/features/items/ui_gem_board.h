#pragma once
#include <span>
#include <vector>

#include "engine/scene/kind.h"
#include "tables/rows/kinds/value_info.h"

class Label;
class Sprite;
struct BaseEquipItem;

// One cell of a board. A gem that covers several looks like one piece.
class UI_GemBoardSlot : public Component {
 public:
  static void Describe(Kind<UI_GemBoardSlot>& kind);
  void OnCreate() override { SetImage(); }

  // The cell's place within its gem counts from 1. A gem of size 0 is none.
  void InitGemBoardSlot(int gemSize, int index, bool isFront, bool isBack);

 private:
  void SetImage();

  Ref<Sprite> Img_slot, fillSide_Left, fillSide_Right, emptySide_Left, emptySide_Right;
  int gemSize = 0, gemSize_Index = 0;
  bool isFront = false, isBack = false;
};

// The sockets of a piece of equipment as a row of cells, of which a gem takes as many as it is large.
class UI_GemBoard : public Component {
 public:
  static void Describe(Kind<UI_GemBoard>& kind);

  void InitGemData(const BaseEquipItem& item);
  void SetGemBorad(int maxOpenSlot, std::span<const VInfoInt> putInfo);

  bool GetIsPossibleEuqip() const { return useSlot >= maxSlot; } // despite its name: all sockets are taken
  int GetRemainEquipSlot() const { return std::max(maxSlot - useSlot, 0); }

 private:
  std::vector<Ref<UI_GemBoardSlot>> arrGemSlots;
  std::vector<Ref<Sprite>> arrEmptySlots, arrBlockSlots;
  std::vector<Ref<SceneObject>> arrMainGem; // one for each place that the middle of a gem can have
  Ref<Label> useSocketInfo;
  int maxSlot = 0, useSlot = 0;
};
