/*
 * Keeps a hero's active buffs in one dictionary and writes their effect to the inherited stat
 * sheet. Buffs in stages are stored by skill and added up by kind, while buffs in fields are
 * stored by stat, where a new one replaces the old. Each change goes to the dictionary first,
 * because the stat is then calculated from what the dictionary holds. Both ways share the
 * dictionary, so a skill id equal to a stat id would overwrite that entry.
 */
#include "player/stats/status_buff.h"

#include "core/helpers/log_mgr.h"
#include "protocol/hero/hero_records.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

// Returns the stat that this kind of buff changes, or `nullopt` if the table doesn't have the kind.
std::optional<std::int32_t> TargetOf(StateAttribute type) {
  const auto* row = TableManager::instance->tableDataStatusID.GetData(static_cast<std::int32_t>(type));
  if (!row) return std::nullopt;
  // A positive convert_mmo_status takes precedence, otherwise reference_id names the stat.
  return row->convert_mmo_status > 0 ? row->convert_mmo_status : row->reference_id;
}

} // namespace

// The list replaces all earlier buffs. If it names a stat twice, the later entry counts.
void Status_Buff::Activate(const std::vector<CSPACKET_STATUS_INFO>& stats) {
  ClearStatusData();
  for (const auto& stat : stats) InitRegisterBuff_MMO(stat.status_id, stat.value);
}

void Status_Buff::ClearStatusData() {
  Status_Player::ClearStatusData();
  ClearBuff();
}

void Status_Buff::ClearBuff() {
  dic_status.clear();
  status.ClearData(); // only buffs write to this sheet
  LogMgr::Log(LogEnum::Default, "ClearBuff");
}

void Status_Buff::CountStart() {
  LogMgr::Log(LogEnum::Default, "RegisterBuff : {0}", ++register_count);
}

void Status_Buff::CountEnd() {
  LogMgr::Log(LogEnum::Default, "UnRegisterBuff : {0}", --unregister_count);
}

void Status_Buff::RegisterBuff(std::int32_t key, StateAttribute type, float value) {
  CountStart();
  const Status replaced = std::exchange(dic_status[key], {key, type, value});
  // A skill can change its kind of buff, and the old kind must then lose its share. If skill 7
  // goes from 300 of one kind to 200 of another, and a second skill gives 100 of the first, the
  // first falls from 400 to 100.
  if (replaced.type != type) SubtractPoint(replaced.type);
  AddPoint(type);
}

void Status_Buff::UnRegisterBuff(std::int32_t key) {
  CountEnd();
  const auto found = dic_status.find(key);
  if (found == dic_status.end()) return;
  // Copied before the erase, which makes `found` invalid.
  const StateAttribute type = found->second.type;
  dic_status.erase(found);
  SubtractPoint(type);
}

// Writes the full sum of the kind, not a difference: 300 and 200 give 500, and with no buff left
// it is 0. That is why the same code serves for removal.
void Status_Buff::AddPoint(StateAttribute type) {
  const auto target = TargetOf(type);
  if (!target) return;
  float sum = 0;
  for (const auto& [key, buff] : dic_status) {
    if (buff.type == type) sum += buff.value;
  }
  SetAbilityStatusData(*target, sum, perTenThousand);
}

// Calculates the stat again from the remaining buffs of that kind.
void Status_Buff::SubtractPoint(StateAttribute type) {
  AddPoint(type);
}

void Status_Buff::RegisterBuff_MMO(StateAttribute type, float value) {
  CountStart();
  if (const auto target = TargetOf(type)) StoreFieldBuff(*target, value);
}

void Status_Buff::InitRegisterBuff_MMO(std::int32_t key, float value) {
  CountStart();
  StoreFieldBuff(key, value);
}

void Status_Buff::StoreFieldBuff(std::int32_t stat, float value) {
  dic_status[stat] = {stat, StateAttribute::NONE, value};
  AddPoint_MMO(stat);
}

void Status_Buff::UnRegisterBuff_MMO(StateAttribute type) {
  CountEnd();
  const auto target = TargetOf(type);
  // The stat is only reset if a buff was really stored for it.
  if (target && dic_status.erase(*target) > 0) SubtractPoint_MMO(*target);
}

void Status_Buff::AddPoint_MMO(std::int32_t key) {
  const auto found = dic_status.find(key);
  SetAbilityStatusData(key, found == dic_status.end() ? 0 : found->second.value, perTenThousand);
}

void Status_Buff::SubtractPoint_MMO(std::int32_t key) {
  SetAbilityStatusData(key, 0, perTenThousand);
}
