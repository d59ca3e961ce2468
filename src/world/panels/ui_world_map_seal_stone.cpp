/*
 * Shows which seal stones are broken and, once all are, counts down the time for which the dungeon
 * stays open. KillSealStone lights one icon at a time and starts the countdown at the last, while
 * SetTimer enters a countdown that is already under way. Both set killStoneCount to `stones`, the
 * value by which TimeCount, run from OnFrame, knows that it has to count. When the time is up,
 * TimeCount resets everything and the icons start afresh.
 */
#include "world/panels/ui_world_map_seal_stone.h"

#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/base/frame_clock.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

COMPONENT(UI_WorldMap_SealStone);

void UI_WorldMap_SealStone::Describe(Kind<UI_WorldMap_SealStone>& kind) {
  kind.Member("obj_stone", &UI_WorldMap_SealStone::obj_stone);
  kind.Member("obj_time", &UI_WorldMap_SealStone::obj_time);
}

void UI_WorldMap_SealStone::OnCreate() {
  instance = *this;
  for (int stone = 0; stone < stones; ++stone)
    sealStoneSprites[stone] = obj_stone->Find(fmt::format("spt_icon_{}", stone));
  timeBar = obj_time->Get<ProgressBar>();
  timeLabel = FindWidget<Label>(*obj_time, "txt_time");
  ResetKillSealStone();
}

void UI_WorldMap_SealStone::KillSealStone(int dungeon, int stoneIndex) {
  if (killStoneCount >= stones) return;
  dungeonID = dungeon;
  SetShown(sealStoneSprites.at(stoneIndex), true);
  // Counting the lit icons, instead of adding 1, keeps a stone that is reported twice from
  // counting twice.
  killStoneCount = static_cast<int>(
      std::ranges::count_if(sealStoneSprites, [](const auto& icon) { return icon && icon->Active(); }));
  if (killStoneCount < stones) return;
  const std::int32_t region = GlobalUtil::GetApplicationLoaded_Region();
  if (region == -1) return LogMgr::LogWarning(LogEnum::Default, "This scene belongs to no region");
  if (const auto* condition = TableManager::instance->GetRaidOpenCondition(region))
    limitTime = condition->openTime * 60.0f;
  closing = TimeWithSleep() + limitTime;
  ShowCountdown(limitTime);
}

// With openTime 10 and millisRemain 150000, the limit is 600 seconds and the dungeon closes in
// 150, so the bar starts at a quarter.
void UI_WorldMap_SealStone::SetTimer(float millisRemain, int openTime) {
  killStoneCount = stones;
  limitTime = openTime * 60.0f;
  ShowCountdown(limitTime);
  closing = TimeWithSleep() + millisRemain / 1000;
}

int UI_WorldMap_SealStone::SecondsOpen() const {
  // The fraction is dropped, so 59.9 seconds give 59, and a closing time in the past gives 0.
  return std::max(static_cast<int>(closing - TimeWithSleep()), 0);
}

void UI_WorldMap_SealStone::ResetKillSealStone() {
  killStoneCount = 0;
  for (const auto& icon : sealStoneSprites) SetShown(icon, false);
  closing = limitTime = 0;
}

void UI_WorldMap_SealStone::ShowCountdown(float seconds) {
  const bool counts = seconds > 0 && killStoneCount > 0;
  for (const auto& tween : Object().GetAllBelow<AlphaTween>(true))
    counts ? tween->Restart() : tween->SetEnabled(false);
  obj_time->SetActive(counts);
  obj_stone->SetActive(false);
}

void UI_WorldMap_SealStone::OnFrame() {
  // While the countdown runs, TimeCount looks after the display. Otherwise the icons appear as
  // soon as one stone is broken.
  if (TimeCount()) return;
  obj_time->SetActive(false);
  obj_stone->SetActive(killStoneCount > 0);
}

bool UI_WorldMap_SealStone::TimeCount() {
  if (killStoneCount != stones) return false;
  if (const auto displayTime = static_cast<float>(closing - TimeWithSleep()); displayTime >= 0) {
    const auto seconds = static_cast<int>(displayTime);
    timeBar->SetValue(Share(displayTime, limitTime));
    timeLabel->SetText(MinutesAndSeconds(seconds));
    return true;
  }
  if (GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD)
    ShowTooltipText("IDS_Indun_ToolTip_Start0001");
  // Sets killStoneCount to 0, so this ending runs once and the next frame returns at the top. It
  // leaves dungeonID alone, which the hero's reset below still needs.
  ResetKillSealStone();
  if (const auto hero = FieldHero()) hero->Reset_DungeonInfo(dungeonID);
  SoundManager::Play(SoundDefine::FX::INDUN_SEAL_CLOSE);
  return false;
}
