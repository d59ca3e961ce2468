#include "stage/map/map_pieces.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(BonusStage);
COMPONENT(scStageInfoFrame);
COMPONENT(scStageBGAdjust);

void BonusStage::Describe(Kind<BonusStage>& kind) {
  kind.Widget("Forbidden", &BonusStage::Forbidden);
  kind.Widget("Locked", &BonusStage::Locked);
  kind.Widget("Normal", &BonusStage::Normal);
  kind.Member("StageUIMgr", &BonusStage::StageUIMgr);
  kind.Operation("OnClickStageSelect", &BonusStage::OnClickStageSelect);
}

void BonusStage::SetStage(const ThemeStageInfo& stage) {
  themeStageInfo = stage;
  Object().SetActive(stage.stageID != 0);
  SetState(stage.iconState);
}

void BonusStage::SetState(BonusIconState State) {
  if (State == BonusIconState::BIS_NORMAL) ShowOnly(Normal);
  if (State == BonusIconState::BIS_LOCKED) ShowOnly(Locked);
  if (State == BonusIconState::BIS_FORBIDDEN) ShowOnly(Forbidden);
}

void BonusStage::SetState(ThemeStageInfo::E_StageIconState State) {
  using enum ThemeStageInfo::E_StageIconState;
  if (State == BONUS_NORMAL) ShowOnly(Normal);
  if (State == LOCK) ShowOnly(Locked);
  if (State == BONUS_FORBIDDEN) ShowOnly(Forbidden);
}

void BonusStage::OnClickStageSelect() {
  using enum ThemeStageInfo::E_StageIconState;
  if (themeStageInfo.iconState == LOCK) return ShowTooltipText("IDS_Stage_Bonus_Locked");
  if (themeStageInfo.iconState == BONUS_FORBIDDEN) return ShowTooltipText("IDS_Stage_Bonus_Taken");
  StageUIMgr->SelectStage(themeStageInfo.stageID, themeStageInfo.clearGrade);
}

void BonusStage::ShowOnly(Ref<SceneObject> look) {
  for (const Ref<SceneObject>& each : {Forbidden, Locked, Normal}) each->SetActive(each == look);
}

void scStageInfoFrame::Describe(Kind<scStageInfoFrame>& kind) {
  kind.Widget("NameFrame/LabelName", &scStageInfoFrame::Name);
  kind.Widget("NameFrame/LabelMoney", &scStageInfoFrame::LifeNum);
  kind.Widget("Icon/Sprite", &scStageInfoFrame::Icon);
}

void scStageInfoFrame::Set(const stStageInfoFrame& info_) {
  StageInfo = info_;
  Name->SetText(info_.Name);
  LifeNum->SetText(std::to_string(info_.LifeNum));
  Icon->SetName(info_.Icon);
  for (int Star = 1; Star <= ThemeStageInfo::mostStars; ++Star)
    SetShown(Object().Find(Format("Star{0}/Sprite", Star)), info_.ClearNum >= Star);
}

void scStageBGAdjust::Describe(Kind<scStageBGAdjust>& kind) {
  kind.Widget(".", &scStageBGAdjust::Sprite);
}

void scStageBGAdjust::OnCreate() {
  const Vec2 size = Sprite->Size();
  if (size.x <= 0 || size.y <= 0) return;
  // If the screen is wider than the sprite, the width decides, or else the height.
  const Vec2 growth = InterfaceSize() / size;
  Sprite->SetSize(size * std::max(growth.x, growth.y));
}
