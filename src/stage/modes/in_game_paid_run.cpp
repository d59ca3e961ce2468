#include "stage/modes/in_game_paid_run.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/helpers/scene_name.h"
#include "engine/base/game_time.h"
#include "hud/in_game_events.h"
#include "hud/ui_shinmu.h"
#include "net/send_request.h"
#include "player/account/purse.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/stats/team_statuses.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/single_play.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/single_dungeon_type.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"

namespace {

Routine ShowDefeat(double seconds) {
  if (seconds > 0) co_await Seconds(seconds);
  InGameManager::CreateEventOpenStageFailUI(true);
}

} // namespace

bool InGamePaidRun::IsOwnHero(const EventParam& death) {
  const auto unit = ValueIn<Ref<UnitData>>(death);
  const auto hero = unit ? unit->Object().Get<PlayerUnitController2>() : nullptr;
  return hero && !hero->isAutoChar &&
         unit->unitName().find(UserInfo::instance().Account().NickName) != std::string::npos;
}

void InGamePaidRun::ScoreByTime(int threeStars, int twoStars) const {
  const int seconds = Truncate<int>(ingamemanager->GetPlayTime());
  if (seconds > twoStars) {
    ingamemanager->SetScore(1);
  } else if (seconds > threeStars) {
    ingamemanager->SetScore(2);
  }
}

void InGamePaidRun::EventClickedButtonRevival(EventParam&) {
  // Wait if it isn't clear whether the last revival was paid: its answer may still come, or the crystals
  // haven't been updated since.
  if (IsAsked(WorldMap_CM_Protocol::CM_DUNGEON_RESURRECTION) || !IsUpToDate(WealthType::Crystal)) {
    ShowTooltipText("IDS_System_NetworkDesc");
    return ingamemanager->Revival();
  }
  const std::int64_t crystals = UserInfo::instance().GetCrystal();
  // If there are fewer crystals than before the lost answer, that revival has been paid. The numbers are up
  // to date again since the reconnection.
  if (std::exchange(crystalsBeforeLost, 0) > crystals) {
    ++ingamemanager->revival_count;
    return Revive();
  }
  Ask<Receive_Dungeon_Resurrection>(
      Request_Dungeon_Resurrection(WorldMap_CM_Protocol::CM_DUNGEON_RESURRECTION),
      [this](const auto& reply) { PacketResultRevival(reply); },
      [this, crystals](AskFailure failure) {
        if (failure.isLost) crystalsBeforeLost = crystals;
        ingamemanager->Revival();
      });
}

void InGamePaidRun::PacketResultRevival(const Receive_Dungeon_Resurrection& reply) {
  UserInfo::instance().SetGoods(WealthType::Crystal,
                                static_cast<std::int64_t>(reply.sInfo.nFinalCrystalGreen));
  crystalsBeforeLost = 0;
  // Find the number of revivals by the price, because the server may have counted one whose answer was lost.
  const TableDataRevival* price = nullptr;
  do {
    price = TableManager::instance->tableDataRevival.GetData(++ingamemanager->revival_count);
  } while (price && std::cmp_less(price->value, reply.sInfo.nCostCrystalGreen));
  Revive();
}

void InGamePaidRun::Revive() {
  if (ingamemanager->Is(InGameManager::InGameStatus::Finish)) return;
  CommonMethod::CreateEventClosePopupTwoButtonCost(
      revivalQuestion); // if the answer is late, the offer is open again
  ReviveHeroes();
}

void InGamePaidRun::ShowOutcome(const std::function<Routine()>& celebrate) {
  EndHud();
  if (ingamemanager->GetStageResult() == StageResult::Success) {
    if (UI_Shinmu::instance) UI_Shinmu::instance->EndReleaseEffect();
    CharacterManager::instance->CancelCalls("DeactivateDemonForm");
    ingamemanager->StartRoutine(celebrate());
  } else {
    ingamemanager->StartRoutine(ShowDefeat(defeatFrom - Time().time));
  }
  ReleaseTeam();
}

void InGamePaidRun::ReleaseTeam() {
  TeamStatuses::instance().ClearTeamStatus();
}

void InGamePaidRun::WithProgress(std::function<void()> goOn) {
  Ask<Receive_Basic_Info_Grow>(
      Request_Basic_Info_Grow(WorldMap_CM_Protocol::CM_BASIC_INFO_GROW), [goOn](const auto&) { goOn(); },
      [](AskFailure) { CommonMethod::GotoLobby(); });
}

void InGamePaidRun::ExitToMap() {
  // The hero's new level may have unlocked the story of his class, so request that, too. The answers come in
  // this order.
  if (CommonMethod::GetSingleDungeonOpenState(SingleDungeonType::SEALSTONE))
    SendRequest(Request_Basic_Info_Memory(WorldMap_CM_Protocol::CM_BASIC_INFO_MEMORY));
  WithProgress([] { CommonMethod::LoadLevel(SceneName::STAGE_SELECT, false); });
}

void InGamePaidRun::SayThereIsNoNext() {
  ShowTooltipText("IDS_System_NextFail");
}
