/*
 * Fills the popup in which guild members attend and see the rewards for their points. EventOpen
 * finds the table row for the guild's level, stores it with the points, and then has ShowLevels
 * choose between today's view and the list of level ranges. Both views end in SetRewardUI, which
 * draws the gauge, its marks and the grades for one row. A click on a level range comes back to
 * SetRewardUI through the static instance, while the stored row stays the guild's own.
 */
#include "features/guild/ui_panel_guild_attendance.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "net/ask_once.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelGuildAttendance);
COMPONENT(UI_GuildAttendanceGrade);
COMPONENT(UI_GuildAttendanceLevel);

using Attendance = UI_PanelGuildAttendance;
using Grade = UI_GuildAttendanceGrade;
using Level = UI_GuildAttendanceLevel;

namespace {

// The reward columns run in parallel, first by grade from 0 and then by place. An id of 0 marks an
// empty place and is skipped, so the ids 501, 0, 502 give two lines, and the result can be empty.
std::vector<RewardLine> RewardsOf(const TableDataGuildDailyReward& row, std::size_t grade) {
  std::vector<RewardLine> rewards;
  for (std::size_t i = 0; i < row.reward_id[grade].size(); ++i) {
    if (row.reward_id[grade][i] != 0)
      rewards.push_back({row.reward_type[grade][i], row.reward_id[grade][i], row.reward_value[grade][i]});
  }
  return rewards;
}

} // namespace

void Attendance::Describe(Kind<Attendance>& kind) {
  kind.Widget("Frame/LabelTitle", &Attendance::title);
  kind.Widget("Today", &Attendance::today);
  kind.Widget("Today/LabelAttendNum", &Attendance::attendNum);
  kind.Widget("Today/LabelGuildExp", &Attendance::guildExp);
  kind.Widget("Today/AttendButton", &Attendance::attendButton);
  kind.Widget("ProgressBar", &Attendance::gauge);
  kind.Widget("ProgressBar/Marks", &Attendance::marks);
  kind.Widget("ProgressBar/CurrPoint", &Attendance::currPoint);
  kind.Widget("Rewards", &Attendance::gradeTable);
  kind.Widget("Levels", &Attendance::levelTable);
  kind.Widget("AttendInfoButton", &Attendance::infoButton);
  kind.Widget("AttendInfoButton/Label", &Attendance::infoLabel);
  kind.Operation("OnClickAttend", &Attendance::OnClickAttend);
  kind.Operation("OnClick_AttendInfo", &Attendance::OnClick_AttendInfo);
  kind.Operation("OnClickClose", &Attendance::OnClickClose);
}

void Attendance::RegisterEventObject() {
  instance = *this;
  Listen(CommonEvent::OpenGuildAttendance, &Attendance::EventOpen);
  Listen(CommonEvent::CloseGuildAttendance, &Attendance::Close);
}

void Attendance::EventOpen(const EventParam& event) {
  using Shown = std::shared_ptr<RES_GuildAttendDataContainer>;
  if (event.param.FitFor<Shown>() != Value::Fit::Exact) return;
  const RES_GuildAttendEntity& attend = event.param.As<Shown>()->guildAttendEntity;
  const auto rows = TableManager::instance->tableDataGuildDailyReward.GetDatas();
  // The first row whose guild_maxlevel reaches the guild's level wins, so the rows must be in
  // ascending order. With upper limits of 5, 10 and 15, level 7 gets the second row. Above the
  // last limit no row fits, and the popup stays as it was.
  const auto own = std::ranges::find_if(
      rows, [](const auto* row) { return row->guild_maxlevel >= GuildData::GuildLevel(); });
  if (own == rows.end()) return;
  currLevelTableData = *own;
  points = attend.memberVisitPoint;

  attendNum->SetText(Text("IDS_GuildAttend_Complete", attend.memberVisitCnt, attend.memberCnt));
  guildExp->SetText(Text("IDS_GuildAttend_info", std::to_string(currLevelTableData->reward_exp)));
  attendButton->Allow(attend.isAttend, "IDS_WhyNot_Received");
  ShowLevels(false);
  Show();
  Stack(UI_POPUP_STATE::GUILD_ATTENDANCE, {this, &Attendance::Close});
}

void Attendance::OnClickAttend() {
  AskOnce(Request_Guild_Member_Attendance(WorldMap_CM_Protocol::CM_GUILD_MEMBER_ATTENDANCE), NoCallbacks());
}

void Attendance::ShowLevels(bool shown) {
  isShowAttendInfo = shown;
  today->SetActive(!shown);
  levelTable->SetActive(shown);
  title->SetText(Text(shown ? "IDS_Guild_AttandReward_Title" : "IDS_GuildAttend_title"));
  // The button leads back if the levels are shown. Then it stands alone, in the middle.
  infoLabel->SetText(Text(shown ? "IDS_GuildAttend_title" : "IDS_Guild_AttandReward_Button"));
  const Vec3 place = infoButton->LocalPosition();
  // In today's view this button takes the mirrored x of the attend button, so 120 there gives -120
  // here. Height and depth stay.
  infoButton->SetLocalPosition({shown ? 0 : -attendButton->Object().LocalPosition().x, place.y, place.z});
  // Drawing the guild's own row again ends a look at another level range whenever the view is
  // switched.
  SetRewardUI(*currLevelTableData);
}

// The row has to come from tableDataGuildDailyReward itself: the chosen level is found by
// comparing addresses, so a copy would highlight none. The points stay those of the player's
// guild, even when another range is drawn.
void Attendance::SetRewardUI(const TableDataGuildDailyReward& row) {
  levels.Fill(TableManager::instance->tableDataGuildDailyReward.GetDatas(),
              "Prefabs/CommonUI/GuildAttendanceLevel", *levelTable,
              [&row](Level& level, const auto* each) { level.Show(*each, each == &row); });
  // The last entry of need_point stands for the full gauge, so the list must not be empty and must
  // end with its highest value.
  const std::int32_t most = row.need_point.back();
  gauge->SetValue(Share(points, most));
  currPoint->SetText(fmt::format("{}P", points));
  PlaceOnGauge(currPoint->Object(), points, most);
  markPool.Fill(row.need_point, "Prefabs/CommonUI/GuildAttendanceMark", *marks,
                [&](Label& mark, std::int32_t needed) {
                  mark.SetText(fmt::format("{}P", needed));
                  PlaceOnGauge(mark.Object(), needed, most);
                });
  // The highest grade is at the top.
  grades.Fill(std::views::iota(0, 4) | std::views::reverse, "Prefabs/CommonUI/GuildAttendanceGrade",
              *gradeTable, [&](Grade& grade, int index) {
                // The indices arrive as 3, 2, 1, 0, so need_point must have at least four entries.
                // The label counts from 1: index 3 is shown as grade 4.
                const std::int32_t needed = row.need_point[index];
                grade.Show(index + 1, needed, points >= needed, RewardsOf(row, index));
              });
}

void Attendance::PlaceOnGauge(SceneObject& mark, std::int32_t at, std::int32_t most) const {
  const float height = gauge->Object().Get<Widget>()->Size().y;
  mark.SetLocalPosition({mark.LocalPosition().x, (std::min(Share(at, most), 1.0f) - 0.5f) * height, 0});
}

void Grade::Describe(Kind<Grade>& kind) {
  kind.Widget("Label", &Grade::label);
  kind.Widget("Effect", &Grade::effect);
  kind.Widget("Rewards", &Grade::rewardTable);
}

void Grade::Show(std::int32_t grade, std::int32_t needed, bool isReached,
                 std::span<const RewardLine> rewards) {
  label->SetText(Text("IDS_GuildAttend_point", needed, grade));
  effect->SetActive(isReached);
  ShowRewards(slots, rewards, *rewardTable);
}

void Level::Describe(Kind<Level>& kind) {
  kind.Widget("Label", &Level::label);
  kind.Operation("OnClick", &Level::OnClick);
}

void Level::Show(const TableDataGuildDailyReward& levels, bool isChosen) {
  row = &levels;
  Object().Get<Button>()->SetSprite(Button::State::Normal, isChosen ? "common/button" : "common/button_gray");
  label->SetText(fmt::format("Lv. {} - {} {}", levels.guild_level, levels.guild_maxlevel,
                             Text("IDS_System_Chat_Title_004")));
}
