#pragma once
#include "stage/results/timed_step.h"

class Label;
class UI_GetHighRankItem;
struct BaseEquipItem;

// Offers the equipment that is better than what the hero wears, one item after the other.
class UI_ResultGetHighRank : public TimedStep {
 public:
  static void Describe(Kind<UI_ResultGetHighRank>& kind);
  void OnCreate() override;
  using UI_Sequence::SetData;
  void SetData(const SharedItems& rewards) override; // only uses the items that the hero can wear
  void SequenceUpdate() override;

  // Returns false after the end of the list.
  bool ShowEquipItem(std::size_t index);
  void ShowEquipItem_Tooltop() const;
  // Removes the later items that aren't better than what the hero wears now. Called when he has put on an
  // item.
  void ArrangeList();
  void EndEquipItem();

  std::vector<std::shared_ptr<BaseEquipItem>> listEquipItems;

 private:
  Ref<UI_GetHighRankItem> ui_changehighItem;
  std::shared_ptr<BaseEquipItem> exchangeItem; // the item that was offered last
  float startVisibleTime = 0; // seconds before the first item
  std::size_t visibleIndex = 0;
  bool isPlaying = false, isStart = true;
};

// One text, such as a name.
class UI_ResultOneInfo : public TimedStep {
 public:
  static void Describe(Kind<UI_ResultOneInfo>& kind);

  using UI_Sequence::SetData;
  void SetData(const std::string& value) override;
  void SequenceUpdate() override;

 private:
  Ref<Label> label;
};

// A star of the clear grade, which rings as it appears.
class UI_ResultStar : public Component {
 public:
  static void Describe(Kind<UI_ResultStar>&) {}
  void OnEnable() override;
};
