// Pays for a stage of the story or a sealed memory, and requests its start.
#include "protocol/content/sealed_memories.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/modes/sealed_memory_data.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/start_request.h"
#include "stage/windows/entry_button.h"
#include "tables/stage_event_info.h"
#include "tables/stage_event_type.h"
#include "ui/popups/alerts.h"

void UI_StageReady::InitGameStartBtn() {
  // This also runs as a callback of the payment, so it checks that there still is a screen and a
  // stage to show the price for.
  if (instance && table_data) instance->startButton->Show(EntryPayment(*table_data));
}

void UI_StageReady::RestoreCount() {
  EntryPayment::Recharge(&InitGameStartBtn);
}

void UI_StageReady::OnClickGameStart() {
  GameStart(table_data, BaseInfo(), stageID);
}

bool UI_StageReady::GameStart(const TableDataSingleDungeon* tableData, const StageEventInfo& baseInfo,
                              std::int32_t stageId) {
  // The order matters. While an earlier start is awaited, nothing may be paid again, and without
  // table data there is no price. The request goes out only if Settle returns true.
  return !StartIsAwaited() && tableData && EntryPayment(*tableData).Settle(&InitGameStartBtn) &&
         GameStart(stageId, baseInfo);
}

bool UI_StageReady::GameStart(std::int32_t stageId, const StageEventInfo& baseInfo) {
  SingleDungeonData& data = SingleDungeonData::instance();
  // The stage is noted before the partner is checked, so it stays noted even when the start is
  // refused.
  data.CurrentStage = stageId;
  const bool isStory = CommonMethod::GetSingleDungeonType(baseInfo.stageType) == SingleDungeonType::STORY;
  // A story stage needs a partner, and 0 means that none is chosen. Other stages skip this check.
  if (isStory && data.subCharacter_idx == 0) {
    ShowTooltipText("IDS_Dungeon_SubChar");
    return false;
  }
  if (isStory) {
    Request_Game_Start_Grow request(WorldMap_CM_Protocol::CM_GAME_START_GROW);
    request.info = {static_cast<std::uint32_t>(data.subCharacter_idx), static_cast<std::uint32_t>(stageId)};
    RequestStart(std::move(request));
  } else {
    SealedMemoryData::selected_stage_id = stageId;
    Request_Game_Start_Memory request(WorldMap_CM_Protocol::CM_GAME_START_MEMORY);
    request.info.nStageID = static_cast<std::uint32_t>(stageId);
    RequestStart(std::move(request));
  }
  CloseIfOpen();
  // True means that the start was requested, not that it was granted.
  return true;
}
