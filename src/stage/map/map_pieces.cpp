/*
 * Three small components that draw parts of the stage map from data they are given. The bonus icon
 * keeps a copy of its stage's record, shows one of three looks for it, and on a click either
 * explains why the stage is closed or hands it to the map's manager. The frame copies a stage's
 * values into its widgets, and the background resizes its sprite once, when it is created.
 */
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
  kind.Widget("Forbidden", &BonusStage::forbidden);
  kind.Widget("Locked", &BonusStage::locked);
  kind.Widget("Normal", &BonusStage::normal);
  kind.Member("StageUIMgr", &BonusStage::StageUIMgr);
  kind.Operation("OnClickStageSelect", &BonusStage::OnClickStageSelect);
}

void BonusStage::SetStage(const ThemeStageInfo& stage) {
  themeStageInfo = stage;
  Object().SetActive(stage.stageID != 0);
  SetState(stage.iconState);
}

// Changes only the look. Clicks and IsOpen go by the iconState in the stored record, which
// SetStage sets.
void BonusStage::SetState(BonusIconState state) {
  if (state == BonusIconState::BIS_NORMAL) ShowOnly(normal);
  if (state == BonusIconState::BIS_LOCKED) ShowOnly(locked);
  if (state == BonusIconState::BIS_FORBIDDEN) ShowOnly(forbidden);
}

void BonusStage::SetState(ThemeStageInfo::E_StageIconState state) {
  using enum ThemeStageInfo::E_StageIconState;
  if (state == BONUS_NORMAL) ShowOnly(normal);
  if (state == LOCK) ShowOnly(locked);
  if (state == BONUS_FORBIDDEN) ShowOnly(forbidden);
}

void BonusStage::OnClickStageSelect() {
  using enum ThemeStageInfo::E_StageIconState;
  if (themeStageInfo.iconState == LOCK) return ShowTooltipText("IDS_Stage_Bonus_Locked");
  if (themeStageInfo.iconState == BONUS_FORBIDDEN) return ShowTooltipText("IDS_Stage_Bonus_Taken");
  StageUIMgr->SelectStage(themeStageInfo.stageID, themeStageInfo.clearGrade);
}

void BonusStage::ShowOnly(Ref<SceneObject> look) {
  // Exactly one of the three looks stays active, so a change of state needs no knowledge of the
  // state before.
  for (const Ref<SceneObject>& each : {forbidden, locked, normal}) each->SetActive(each == look);
}

void scStageInfoFrame::Describe(Kind<scStageInfoFrame>& kind) {
  kind.Widget("NameFrame/LabelName", &scStageInfoFrame::name);
  kind.Widget("NameFrame/LabelMoney", &scStageInfoFrame::lifeNum);
  kind.Widget("Icon/Sprite", &scStageInfoFrame::icon);
}

void scStageInfoFrame::Set(const stStageInfoFrame& info) {
  stageInfo = info;
  name->SetText(info.Name);
  lifeNum->SetText(std::to_string(info.LifeNum));
  icon->SetName(info.Icon);
  // With ClearNum 2, Star1 and Star2 are shown and any later stars are hidden.
  for (int star = 1; star <= ThemeStageInfo::mostStars; ++star)
    SetShown(Object().Find(Format("Star{0}/Sprite", star)), info.ClearNum >= star);
}

void scStageBGAdjust::Describe(Kind<scStageBGAdjust>& kind) {
  kind.Widget(".", &scStageBGAdjust::sprite);
}

void scStageBGAdjust::OnCreate() {
  const Vec2 size = sprite->Size();
  // A sprite without a size can't be scaled to the screen, and the division below needs both sides
  // above zero.
  if (size.x <= 0 || size.y <= 0) return;
  // If the screen is wider than the sprite, the width decides, or else the height.
  const Vec2 growth = InterfaceSize() / size;
  // A sprite of 1000 x 500 on a screen of 1200 x 800 gives the factors 1.2 and 1.6. The larger one
  // makes it 1600 x 800, which leaves no gap.
  sprite->SetSize(size * std::max(growth.x, growth.y));
}
