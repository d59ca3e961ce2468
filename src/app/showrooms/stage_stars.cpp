/*
 * Shows stars for a score, keeps the time and the falling score of a running stage, and fills the
 * window that describes a stage. The star displays all go through ShowStars. In UI_StageScore,
 * OnCreate reads the time limits, StartPlayTime starts the clock, and OnFrame then compares the
 * elapsed seconds with the limits. UI_StageInfo is the popup that has its inner window list the
 * players before it grows.
 */
#include "app/showrooms/stage_stars.h"

#include "app/showrooms/team_windows.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "features/party/player_widgets.h"
#include "features/party/the_party.h"
#include "hud/in_game_events.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "stage/run/main.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/rewards/reward_widgets.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Score);
COMPONENT(UI_StageScore);
COMPONENT(UI_StageInfoWindow);
COMPONENT(UI_StageInfo);

namespace {

// Shows the first `count` stars and hides the rest: 2 shows stars 0 and 1. Zero hides them all,
// and a count above the size shows them all.
void ShowStars(const Stars& stars, int count) {
  for (int k = 0; k < std::ssize(stars); ++k) SetShown(stars[k], k < count);
}

} // namespace

void UI_Score::OnCreate() {
  for (int k = 0; k < 3; ++k) starSprites.push_back(Object().Find(fmt::format("Star{}/Star", k)));
  ShowStars(starSprites, 0);
}

void UI_Score::EventSetScore(const EventParam& event) const {
  ShowStars(starSprites, ValueIn<int>(event));
}

void UI_StageScore::Describe(Kind<UI_StageScore>& kind) {
  kind.Member("lb_time", &UI_StageScore::lb_time);
  kind.Member("sprite_star", &UI_StageScore::sprite_star);
}

void UI_StageScore::OnCreate() {
  instance = *this;
  // For a stage that fails this check, the three limits stay 0.
  if (TableManager::instance->stageEventBaseData.CheckStage(Main::stageId)) ReadGrades();
}

void UI_StageScore::ReadGrades() {
  using enum E_StageEventType;
  const E_StageEventType type = Main::Stage().stageType;
  const auto* story = TableManager::instance->tableDataStageResult.GetData(Main::stageId);
  const auto* sealed = TableManager::instance->tableDataStageResultSeal.GetData(Main::stageId);
  // A tuple of references: assigning to `grades` writes the three members themselves.
  auto grades = std::tie(clearGrade01, clearGrade02, clearGrade03);
  if (type == STORY && story)
    grades = std::tie(story->clear_grade_1, story->clear_grade_2, story->clear_grade_3);
  // The range test relies on the class stages standing together in the enum, from WARRIOR to
  // SORCERER.
  if (type >= WARRIOR && type <= SORCERER && sealed)
    grades = std::tie(sealed->clear_grade_01, sealed->clear_grade_02, sealed->clear_grade_03);
}

void UI_StageScore::OnStart() {
  InitStageScore();
  SetScore(0);
}

void UI_StageScore::InitStageScore() {
  // Starts at the full three stars, from which OnFrame can only take away.
  curScore = 2;
  isPlayTime = false;
}

void UI_StageScore::StartPlayTime(bool isStart) {
  if (PlayedStage::type == E_StageEventType::GUILD) return;
  // Set even when `isStart` is false, so a later start counts from zero again.
  startTime = RealTime();
  isPlayTime = isStart;
}

void UI_StageScore::OnFrame() {
  if (!isPlayTime || Main::mode_type != eStageModeType::Normal) return;
  const auto seconds = static_cast<int>(RealTime() - startTime);
  SetScore(seconds);
  // With clearGrade03 at 120 and clearGrade02 at 180, 120 seconds still give 2, 121 give 1 and 181
  // give 0, which leaves one star. The minimum keeps a lost star lost even if the clock starts
  // again.
  ShowScore(std::min(curScore, seconds > clearGrade02 ? 0 : seconds > clearGrade03 ? 1 : 2));
}

void UI_StageScore::SetScore(int data) const {
  lb_time->SetText(MinutesAndSeconds(std::max(data, 0)));
}

void UI_StageScore::SetStarDefenceAndTimeAttack(int time) {
  // Here the limits rise from clearGrade01 to clearGrade02: with 60 and 120, 59 seconds give one
  // star, 60 give two and 120 give three.
  ShowScore(time < clearGrade01 ? 0 : time < clearGrade02 ? 1 : 2);
}

void UI_StageScore::ShowScore(int score) {
  curScore = score;
  ShowStars(sprite_star, curScore + 1);
}

void UI_StageInfoWindow::Describe(Kind<UI_StageInfoWindow>& kind) {
  kind.Member("lst_PlayerInfoList", &UI_StageInfoWindow::lst_PlayerInfoList);
  kind.Member("lst_enemyInfoList", &UI_StageInfoWindow::lst_enemyInfoList);
  kind.Member("lst_ItemInfoList", &UI_StageInfoWindow::lst_ItemInfoList);
  kind.Member("gradeStars", &UI_StageInfoWindow::gradeStars);
}

void UI_StageInfoWindow::UpdateClearGrade(int grade) const {
  ShowStars(gradeStars, grade);
}

void UI_StageInfoWindow::ShowDrops(std::span<const std::int32_t> resources) const {
  // Goes through all slots, not just the drops, so that a slot without a drop gets 0 instead of
  // keeping an old item. Drops beyond the last slot are not shown.
  for (std::size_t i = 0; i < lst_ItemInfoList.size(); ++i)
    lst_ItemInfoList[i]->Initialize(i < resources.size() ? resources[i] : 0);
}

void UI_StageInfoWindow::ShowPlayers() const {
  UserInfo& user = UserInfo::instance();
  std::vector<std::pair<std::int32_t, int>> players{{user.Account().LeaderCharater, user.GetLevel()}};
  for (const PartyMemberInfo& member : TheParty().Members())
    players.emplace_back(member.charType, member.level);
  // Stops at the shorter of the two lists; a place without a player is left as it is.
  for (std::size_t place = 0; place < std::min(lst_PlayerInfoList.size(), players.size()); ++place)
    lst_PlayerInfoList[place]->Initialize(players[place].first, players[place].second);
}

void UI_StageInfo::Initialize(int /*index*/, int /*clearGrade*/) {
  stageInfoWindow->ShowPlayers();
  Grow();
}

void UI_StageInfo::Describe(Kind<UI_StageInfo>& kind) {
  kind.Member("stageInfoWindow", &UI_StageInfo::stageInfoWindow);
  kind.Operation("CloseStageInfo", &UI_StageInfo::CloseStageInfo);
}
