#pragma once
#include "engine/scene/component.h"
#include "stage/map/theme_stage_info.h"

template <class T>
class Kind;
class Label;
class scStageUIMgr;
class Sprite;

// The icon of a bonus stage.
class BonusStage : public Component {
 public:
  enum class BonusIconState { BIS_NORMAL, BIS_LOCKED, BIS_FORBIDDEN };

  static void Describe(Kind<BonusStage>& kind);
  // Hides the icon if the record has no stage.
  void SetStage(const ThemeStageInfo& stage);
  void SetState(BonusIconState state);
  // Ignores the states of other kinds of stages.
  void SetState(ThemeStageInfo::E_StageIconState state);
  bool IsOpen() const { return themeStageInfo.iconState == ThemeStageInfo::E_StageIconState::BONUS_NORMAL; }
  void OnClickStageSelect();

 private:
  void ShowOnly(Ref<SceneObject> look);

  Ref<scStageUIMgr> StageUIMgr;
  ThemeStageInfo themeStageInfo;
  Ref<SceneObject> forbidden, locked, normal;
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
  void Set(const stStageInfoFrame& info);

 private:
  stStageInfoFrame stageInfo;
  Ref<Label> name, lifeNum;
  Ref<Sprite> icon;
};

// Makes the sprite on its object cover the screen without distorting it.
class scStageBGAdjust : public Component {
 public:
  static void Describe(Kind<scStageBGAdjust>& kind);
  void OnCreate() override;

 private:
  Ref<::Sprite> sprite;
};
