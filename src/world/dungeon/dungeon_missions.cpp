/*
 * Shows the extra tasks of a dungeon as icons with gauges that empty as the work gets done.
 * InitAddMission hands the received ids and amounts to the slots in order, and a slot takes its
 * icon, text and target amount from the table row of its task. Later amounts arrive through
 * SetAddMissionValue, which finds slots by task id, so InitAddMission has to run first.
 */
#include "world/dungeon/dungeon_missions.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/kind.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "protocol/field/field_dungeons.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Dungeon_AddMission_Slot);
COMPONENT(UI_Dungeon_AddMission);

namespace {

using Condition = TableDataWorld_BossRaidAddCondition;

enum ConditionType { withCharacter = 1, withStatus };
constexpr int inThousandths = 3; // value of `type_method` for tasks that count in thousandths

std::string NameIn(const Condition& condition) {
  const auto nameOf = [](const auto* row) { return row ? Text(row->name_kor) : ""; };
  const TableManager& tables = *TableManager::instance;
  if (condition.type == withCharacter) return nameOf(tables.tableBaseCharacter.GetData(condition.type_id));
  if (condition.type == withStatus) return nameOf(tables.tableDataStatusID.GetData(condition.type_id));
  LogMgr::LogError(LogEnum::Default, "Not Find Table Data AddCondition.type ===== {0}", condition.type);
  return "";
}

} // namespace

void UI_Dungeon_AddMission_Slot::Describe(Kind<UI_Dungeon_AddMission_Slot>& kind) {
  using Self = UI_Dungeon_AddMission_Slot;
  kind.Widget("icon_addMission", &Self::icon);
  kind.Widget("icon_addMission/gauge", &Self::gauge);
  kind.Widget("icon_addMission/gauge/lb_percent", &Self::percent);
  kind.Widget("icon_Clear", &Self::clearImage);
  kind.Operation("ShowMissionDesc", &Self::ShowMissionDesc);
}

// Sets `completeValue` before it calls SetAddConditionValue, which measures against it. If the
// table lacks the row, `id` has already changed but the old icon and text stay, so the caller has
// to hide the slot.
bool UI_Dungeon_AddMission_Slot::InitAddMissionSlot(std::int32_t newId, int value) {
  id = newId;
  const Condition* row = TableManager::instance->tableDataWorldRaidAddCondition.GetData(id);
  if (!row) return false;
  completeValue = row->type_value;
  missionIcon = row->addCondition_icon;
  CommonMethod::SetSprite(icon, missionIcon);
  // Only the text is scaled: with `type_method` 3, a `type_value` of 45000 reads as 45. The gauge
  // keeps measuring against 45000, so `value` must be in thousandths too.
  const int shownValue = row->type_method == inThousandths ? row->type_value / 1000 : row->type_value;
  missionDescription = Text(row->addCondition_local, std::array{NameIn(*row), std::to_string(shownValue)});
  SetAddConditionValue(value);
  return true;
}

// With 5 of 20 left, the gauge stands at 0.25 and the label says 25%; at 0, the clear image
// replaces the label. The percentage is cut, not rounded, so 1 of 300 says 0% while the task is
// still open.
void UI_Dungeon_AddMission_Slot::SetAddConditionValue(int value) {
  const float share = std::clamp(Share(value, completeValue), 0.0f, 1.0f);
  isComplete = share <= 0;
  gauge->SetValue(share);
  percent->SetText(fmt::format("{}%", static_cast<int>(share * 100)));
  percent->Object().SetActive(!isComplete);
  clearImage->SetActive(isComplete);
}

void UI_Dungeon_AddMission_Slot::ShowMissionDesc() const {
  CommonMethod::CreateEventOpenTooltipIconDesc(missionIcon, missionDescription);
}

void UI_Dungeon_AddMission::Describe(Kind<UI_Dungeon_AddMission>& kind) {
  kind.Widget("Group_AddMisson", &UI_Dungeon_AddMission::addMissionObject);
}

std::vector<Ref<UI_Dungeon_AddMission_Slot>> UI_Dungeon_AddMission::Slots() const {
  return addMissionObject->GetAllBelow<UI_Dungeon_AddMission_Slot>(true);
}

void UI_Dungeon_AddMission::InitAddMission(const Receive_Indun_AddCondition_Info& missions) const {
  const auto count = std::min(missions.lst_conditionIndex.size(), missions.lst_conditionValue.size());
  for (std::size_t i = 0; const auto& slot : Slots()) {
    // Stops at the shorter list: 3 ids with 2 values fill 2 slots. The test of `i` comes first
    // because it guards both lookups.
    const bool isUsed =
        i < count && slot->InitAddMissionSlot(missions.lst_conditionIndex[i], missions.lst_conditionValue[i]);
    slot->Object().SetActive(isUsed);
    ++i;
  }
  addMissionObject->Get<ChildLayout>()->Reposition();
}

void UI_Dungeon_AddMission::SetAddMissionValue(std::int32_t id, int value) const {
  for (const auto& slot : Slots()) {
    // A hidden slot can still hold the id of an earlier task, so only active ones may match.
    if (slot->Object().Active() && slot->id == id) slot->SetAddConditionValue(value);
  }
}

std::vector<UI_Dungeon_AddMission::Mission> UI_Dungeon_AddMission::GetCompleteMission_Info() const {
  std::vector<Mission> missions;
  for (const auto& slot : Slots()) {
    if (slot->Object().Active()) missions.push_back({slot->id, slot->GetComplete()});
  }
  return missions;
}
