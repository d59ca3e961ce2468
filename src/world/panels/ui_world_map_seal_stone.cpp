#include "world/panels/ui_world_map_seal_stone.h"

#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/base/frame_clock.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "player/account/path_go_to.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/travel/quest_guide.h"
#include "world/travel/seal_stones.h"

COMPONENT(UI_WorldMap_SealStone);

void UI_WorldMap_SealStone::Describe(Kind<UI_WorldMap_SealStone>& kind) {
  kind.Member("obj_stone", &UI_WorldMap_SealStone::obj_stone);
  kind.Member("obj_time", &UI_WorldMap_SealStone::obj_time);
  kind.Operation("SeekStones", &UI_WorldMap_SealStone::SeekStones);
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

void UI_WorldMap_SealStone::SetTimer(float millisRemain, int openTime) {
  killStoneCount = stones;
  limitTime = openTime * 60.0f;
  ShowCountdown(limitTime);
  closing = TimeWithSleep() + millisRemain / 1000;
}

int UI_WorldMap_SealStone::SecondsOpen() const {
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

// Returns the nearest stone that is left in this field, or null.
const TableDataWorldMapRP* UI_WorldMap_SealStone::NextStone() {
  const auto& portals = TableManager::instance->tableDataPortal.GetDatas();
  const std::int32_t region = GlobalUtil::GetApplicationLoaded_Region();
  const auto gate = std::ranges::find_if(portals, [region](const auto* portal) {
    return portal->departure_region == region && portal->dungeonID > 0;
  });
  return FieldHero() && gate != portals.end() ? NextSealStone((*gate)->reference_id) : nullptr;
}

void UI_WorldMap_SealStone::SeekStones() {
  sought = NextStone();
  if (!sought || !QuestGuide::instance) return;
  brokenBefore = killStoneCount;
  FieldHero()->AutoStop();
  QuestGuide::instance->Call_PathFind({{sought->respawnX, 0, sought->respawnZ}, std::string(ActiveScene())});
}

void UI_WorldMap_SealStone::FollowSearch() {
  constexpr float besideStone = 6, huntingRange = 30; // metres
  const UserInfo& player = UserInfo::instance();
  const auto isNear = [this](const Vec3& place, float range) {
    return sought &&
           glm::distance(Vec3(place.x, 0, place.z), Vec3(sought->respawnX, 0, sought->respawnZ)) < range;
  };
  const auto isOnHisWay = [&] {
    return player.IsAutoPilot_GoTo() && isNear(player.GetPathGoTo().position, besideStone);
  };
  if (!sought && player.IsAutoPilot_GoTo()) { // the player may have chosen a stone on the map
    sought = NextStone();
    brokenBefore = killStoneCount;
    if (!isOnHisWay()) sought = nullptr;
  }
  if (!sought) return;
  const auto hero = FieldHero();
  const auto isWithin = [&](float range) { return isNear(hero->Object().Position(), range); };
  if (!hero || hero->IsDead() || !(isOnHisWay() || (!hero->IsNavigation() && isWithin(huntingRange)))) {
    sought = nullptr; // the player has steered him elsewhere, or taken the stick
  } else if (killStoneCount != brokenBefore) {
    SeekStones();
  } else if (!hero->IsAuto() && !hero->IsNavigation() && isWithin(besideStone)) {
    hero->AutoStart(QuestTitleType::MONSTER, sought->monsterID);
  }
}

void UI_WorldMap_SealStone::OnFrame() {
  FollowSearch();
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
  ResetKillSealStone();
  if (const auto hero = FieldHero()) hero->Reset_DungeonInfo(dungeonID);
  SoundManager::Play(SoundDefine::FX::INDUN_SEAL_CLOSE);
  return false;
}
