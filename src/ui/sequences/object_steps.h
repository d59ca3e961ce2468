#pragma once
#include "ui/sequences/ui_sequence.h"

// Shows as many objects as the value says, one after another, such as the stars of a clear grade.
class UI_SequenceObjectVisible : public UI_Sequence {
 public:
  static void Describe(Kind<UI_SequenceObjectVisible>& kind);
  void OnCreate() override;

  void SetSequenceTime(float waitTime, float orderTime) override;
  using UI_Sequence::SetData;
  void SetData(std::int64_t data, bool isClear) override;
  void Activate() override;
  void SequenceUpdate() override;
  void Skip() override;

 private:
  bool HasNothingToShow() const;

  std::vector<Ref<SceneObject>> obj_Visibles;
  float startVisibleTime = 0; // seconds before the first object appears
  float visibleTime = 0; // seconds between two objects
  float currentVisibleTime = 0; // seconds since the last object has appeared
  std::int64_t visibleCount = 0, visibleIndex = 0;
  bool isStart = true;
};

// Shows one object of a group: the one whose index is the value.
class UI_SequenceObjectVisibleGroup : public UI_Sequence {
 public:
  static void Describe(Kind<UI_SequenceObjectVisibleGroup>& kind);
  void OnCreate() override;

  using UI_Sequence::SetData;
  void SetData(std::int64_t data, bool /*isClear*/) override { textType = data; }
  void Activate() override;
  void SequenceUpdate() override;

 private:
  std::vector<Ref<SceneObject>> obj_Text;
  float waitTime = 0;
  std::int64_t textType = 0;
};
