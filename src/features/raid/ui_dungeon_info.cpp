/*
 * Runs the clock of a field dungeon: the time left, the last seconds in large digits and the rank
 * still within reach. `InitDungeonUI` has to come first, since it sets the end time and the
 * dungeon's row. `OnFrame` then works only when the whole second changes, and passes the elapsed
 * time on to the rank and the warning. Without a row only the clock and the digits run.
 */
#include "features/raid/ui_dungeon_info.h"

#include "core/events/notices.h"
#include "engine/animation/tween.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "tables/local_text.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/countdown.h"
#include "world/dungeon/raid_rules.h"

COMPONENT(UI_DungeonCount);
COMPONENT(UI_DungeonInfo);

namespace {

constexpr Color lateColor{1, 0, 0, 1};
constexpr int lastRank = 5;

} // namespace

void UI_DungeonCount::Describe(Kind<UI_DungeonCount>& kind) {
  kind.Widget("Number", &UI_DungeonCount::number);
  kind.Widget("Number", &UI_DungeonCount::arrival);
}

void UI_DungeonCount::EventSetCount(std::int64_t count) {
  const bool isShown = count > 0 && count <= longest;
  Object().SetActive(isShown);
  if (!isShown) return;
  number->SetText(std::to_string(count));
  arrival->Restart();
}

void UI_DungeonInfo::Describe(Kind<UI_DungeonInfo>& kind) {
  kind.Widget("lb_time", &UI_DungeonInfo::stageTimeLabel);
  kind.Widget("icon_rank", &UI_DungeonInfo::rankIcon);
  kind.Widget("Count", &UI_DungeonInfo::count);
}

void UI_DungeonInfo::OnCreate() {
  instance = *this;
  // `InitDungeonUI` puts this colour back after a warning has turned the label red.
  orgTextColor = stageTimeLabel->color;
  Object().SetActive(false);
}

void UI_DungeonInfo::InitDungeonUI(std::int32_t dungeonId, std::uint32_t playTime) {
  dungeon = RaidRow(dungeonId);
  endTime = ServerTimeIn(playTime);
  // Makes the `OnFrame` call below draw even if the new time equals the one last shown.
  shownSeconds = -1;
  curRank = 0;
  isShowWarning = false;
  stageTimeLabel->color = orgTextColor;
  Object().SetActive(true);
  OnFrame();
}

void UI_DungeonInfo::OnFrame() {
  const TimeLeft left = LeftUntil(endTime);
  if (left.total == shownSeconds) return;
  shownSeconds = left.total;
  stageTimeLabel->SetText(DungeonTimeText(left));
  count->EventSetCount(left.total);
  if (!dungeon) return;
  // Use the time that is left, because a player who has come late hasn't seen the start.
  const std::int64_t elapsed = dungeon->ingameTime - left.total;
  UpdateRankItem(elapsed);
  if (!isShowWarning && elapsed > dungeon->time_out_warning) ShowWarningMessage();
}

// Lowers the rank if its time is over, by one rank a second at most.
void UI_DungeonInfo::UpdateRankItem(std::int64_t elapsed) {
  const std::int32_t limit = dungeon->clear_rank_time[curRank];
  // With a limit of 60, the rank is kept at 60 seconds and lowered at 61. A limit of 0 never
  // lowers it.
  if (curRank < lastRank && limit > 0 && elapsed > limit) ++curRank;
  rankIcon->SetName(fmt::format("Icon_Raid_Rank_0{}", curRank + 1));
}

void UI_DungeonInfo::ShowWarningMessage() {
  // Set before the texts are looked up, so that a dungeon without texts isn't looked up again each
  // second.
  isShowWarning = true;
  const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(dungeon->degeonID);
  if (!texts) return;
  CommonMethod::CreateEventOpenTooltip_Purple(Text(texts->dungeon_timeout_warning));
  stageTimeLabel->color = lateColor;
}
