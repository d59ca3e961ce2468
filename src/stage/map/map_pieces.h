#pragma once
#include "engine/scene/component.h"
#include "stage/map/theme_stage_info.h"

template <class T>
class Kind;
class Label;
class Sprite;

// The icon of a bonus stage.
class BonusStage : public Component {
 public:
  enum class BonusIconState { BIS_NORMAL, BIS_LOCKED, BIS_FORBIDDEN };

  static void Describe(Kind<BonusStage>& kind);
  void SetState(BonusIconState State);

 private:
  void ShowOnly(Ref<SceneObject> look);

  Ref<SceneObject> Forbidden, Locked, Normal;
};

// A stage's name, cost, icon and stars in a frame.
class scStageInfoFrame : public Component {
 public:
  struct stStageInfoFrame {
    std::string Name;
    int LifeNum = 0; // the cost
    std::string Icon;
    int ClearNum = 0; // stars
  };

  static void Describe(Kind<scStageInfoFrame>& kind);
  void Set(const stStageInfoFrame& info_);

 private:
  stStageInfoFrame StageInfo;
  Ref<Label> Name, LifeNum;
  Ref<Sprite> Icon;
};

// Lets the sprite on its object cover the screen without losing its shape.
class scStageBGAdjust : public Component {
 public:
  static void Describe(Kind<scStageBGAdjust>& kind);
  void OnCreate() override;

 private:
  Ref<::Sprite> Sprite;
};
