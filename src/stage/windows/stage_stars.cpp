#include "stage/windows/stage_stars.h"

#include "hud/in_game_events.h"
#include "stage/windows/team_windows.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Score);
COMPONENT(UI_StageInfoWindow);
COMPONENT(UI_StageInfo);

namespace {

void ShowStars(const Stars& stars, int count) {
  for (int k = 0; k < std::ssize(stars); ++k) SetShown(stars[k], k < count);
}

} // namespace

void UI_Score::OnCreate() {
  for (int k = 0; k < 3; ++k) sprite_star.push_back(Object().Find(fmt::format("Star{}/Star", k)));
  ShowStars(sprite_star, 0);
}

void UI_Score::EventSetScore(const EventParam& event) const {
  ShowStars(sprite_star, ValueIn<int>(event));
}

void UI_StageInfoWindow::Describe(Kind<UI_StageInfoWindow>& kind) {
  kind.Member("lst_enemyInfoList", &UI_StageInfoWindow::lst_enemyInfoList);
  kind.Member("gradeStars", &UI_StageInfoWindow::gradeStars);
}

void UI_StageInfoWindow::UpdateClearGrade(int grade) const {
  ShowStars(gradeStars, grade);
}

void UI_StageInfo::Describe(Kind<UI_StageInfo>& kind) {
  kind.Member("stageInfoWindow", &UI_StageInfo::stageInfoWindow);
  kind.Operation("CloseStageInfo", &UI_StageInfo::CloseStageInfo);
}
