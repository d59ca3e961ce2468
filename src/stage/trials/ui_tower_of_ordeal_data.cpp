/*
 * Holds the player's progress in the tower and derives from it which floors are cleared, open or
 * locked, what they give and whether they can be entered. It all rests on one number, the id of
 * the last cleared stage: SetData stores it, selects a floor and rebuilds the floor map. A
 * FloorInfo asks the static class for the next floor to clear, so its state can change without the
 * floor itself being touched.
 */
#include "stage/trials/ui_tower_of_ordeal_data.h"

#include "core/helpers/common_data.h"
#include "player/account/user_info.h"
#include "protocol/content/trial_tower.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr std::int32_t firstFloor = CommonData::StageResultTrialOffset;

const TableDataStageResultTrial* RowOf(std::int32_t stageId) {
  return TableManager::instance->tableDataStageResultTrial.GetData(stageId);
}

bool HasLevelFor(const TableDataStageResultTrial& floor) {
  return UserInfo::instance().GetCurrentCharacterStatus().Level >= floor.NeedLevel;
}

// Returns the next floor, or the highest one before it for which the hero has the level.
std::int32_t StepDownByLevel(std::int32_t next) {
  // Relies on consecutive ids and stops at the first one without a row. If floors 103, 104 and 105
  // need levels 35, 38 and 40, a hero of level 36 goes from 105 down to 103. If no floor fits, the
  // first one is returned, even if its level is too high.
  for (std::int32_t stageId = next; const auto* row = RowOf(stageId); --stageId) {
    if (HasLevelFor(*row)) return stageId;
  }
  return firstFloor;
}

} // namespace

bool FloorInfo::IsRepeat() const {
  return clear && table_data->RepeatRewardID > 0;
}

bool FloorInfo::CheckLevel() const {
  return HasLevelFor(*table_data);
}

bool FloorInfo::CheckStep() const {
  return UI_TowerOfOrdealData::GetEnableLastFloor() >= table_data->reference_id;
}

FloorInfo::State FloorInfo::IsEnable() const {
  if (clear) return Cleared;
  // Among uncleared floors, just the next one can be open, and only with the level for it. After
  // the last floor, GetEnableLastFloor returns a cleared floor, which the test above has already
  // handled.
  return table_data->reference_id == UI_TowerOfOrdealData::GetEnableLastFloor() && CheckLevel() ? Open
                                                                                                : Locked;
}

std::int32_t FloorInfo::GetFirstRewardItemID() const {
  return table_data->FirstRewardID;
}

std::int32_t FloorInfo::GetFirstRewardItemType() const {
  return table_data->FirstRewardType;
}

std::string FloorInfo::GetFirstRewardItemValue() const {
  return std::to_string(table_data->FirstRewardValue);
}

std::int32_t FloorInfo::GetFixedRewardItemID() const {
  // The id, type and value must switch on the same test, or an id would be read with the type of
  // the other reward.
  return IsRepeat() ? table_data->RepeatRewardID : GetFirstRewardItemID();
}

std::int32_t FloorInfo::GetFixedRewardItemType() const {
  return IsRepeat() ? table_data->RepeatRewardType : GetFirstRewardItemType();
}

std::string FloorInfo::GetFixedRewardItemValue() const {
  if (!IsRepeat()) return GetFirstRewardItemValue();
  return Text("IDS_RepeatReward", table_data->RepeatRewardValue, table_data->RepeatRewardExpValue);
}

void UI_TowerOfOrdealData::SetData(const Receive_Basic_Info_Endless& reply) {
  SetData(static_cast<std::int32_t>(reply.sInfo.nStageReach));
}

void UI_TowerOfOrdealData::SetData(const Receive_Game_Finish_Endless& reply) {
  SetData(static_cast<std::int32_t>(reply.sInfo.nStageReach));
}

void UI_TowerOfOrdealData::SetData(std::int32_t reachedId) {
  last_cleared_id = reachedId;
  // GetEnableLastFloor reads last_cleared_id, so the new value has to be stored first.
  current_floor_id = StepDownByLevel(GetEnableLastFloor());
  // Known floors are reused, so shared pointers held elsewhere, such as the starting floor, see
  // the new state. Floors no longer in the table drop out.
  const Floors known = std::exchange(dic_floor_info, {});
  for (const auto* row : TableManager::instance->tableDataStageResultTrial.GetEnumerator()) {
    SharedFloor& floor = dic_floor_info[row->reference_id];
    floor = known.contains(row->reference_id) ? known.at(row->reference_id) : std::make_shared<FloorInfo>();
    floor->SetTableData(*row);
    floor->SetCurrentData(row->reference_id <= last_cleared_id);
  }
}

SharedFloor UI_TowerOfOrdealData::GetFloorInfo(std::int32_t stageId) {
  return dic_floor_info.contains(stageId) ? dic_floor_info.at(stageId) : nullptr;
}

std::int32_t UI_TowerOfOrdealData::GetEnableLastFloor() {
  const auto* cleared = RowOf(last_cleared_id);
  if (!cleared) return firstFloor;
  // A next stage of 0 marks the last floor, which then stays the enabled one.
  return cleared->NextStage != 0 ? cleared->NextStage : cleared->reference_id;
}

std::optional<EntryPayment> UI_TowerOfOrdealData::PaymentFor(const SharedFloor& floor) {
  const auto* rules = EntryPayment::RulesOf(SingleDungeonType::TRIALTOWER);
  // A missing floor isn't refused here: it gets a payment as long as there are rules.
  if (!rules || (floor && floor->IsClear() && !floor->IsRepeat())) return std::nullopt;
  return EntryPayment(*rules, EntryPayment::OfferCash2);
}
