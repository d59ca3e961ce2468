#include "features/events/ui_popup_attendance.h"

#include "core/common_method.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"

COMPONENT(UI_PopupAttendance);
COMPONENT(UI_DayAttandanceReward);

using Day = UI_DayAttandanceReward;
using Calendar = UI_PopupAttendance;

namespace {

const PageRow attendancePage(Page::Attendance, {});

std::string TextOf(const TableDataAttendNormal& row) {
  return Text("IDS_EventBoard_Day7_Count", std::to_string(row.reference_id));
}

std::string TextOf(const TableDataAttendContinue& row) {
  return Text(row.localize, std::to_string(row.index));
}

void Fill(UI_Quest_RewardSlot& slot, const TableDataAttendNormal& row, bool isReceived) {
  slot.Show({row.productType, row.rewardId, row.rewardCount}, -1, isReceived);
}

// Its row names the picture: such a bonus needn't be an item.
void Fill(UI_Quest_RewardSlot& slot, const TableDataAttendContinue& row, bool isReceived) {
  slot.initUI(row.resultItemID, row.resultItemType, row.resultItemValue, row.spriteName, -1, isReceived);
}

// The board's slots are named by their days.
void ShowDays(const SceneObject& popup, std::string_view name, const auto& table, int today) {
  for (const auto* row : table.GetDatas()) {
    const Ref<SceneObject> slot = popup.Find(fmt::format("{}{}", name, row->reference_id));
    if (!slot) continue;
    const Ref<Day> day = slot->Get<Day>();
    Fill(*day->slot, *row, row->reference_id < today);
    day->Show(row->reference_id, TextOf(*row), today);
  }
}

} // namespace

void Calendar::Describe(Kind<Calendar>& kind) {
  kind.Widget("RewardInfoLabel", &Calendar::rewardInfoLabel);
  kind.Operation("OnClickClose", &Calendar::OnClickClose);
}

void Calendar::RegisterEventObject() {
  Listen(CommonEvent::OpenAttendance, &Calendar::EventOpen);
  Listen(CommonEvent::CloseAttendance, [this](EventParam&) {
    if (isOpen) OnClickClose();
  });
}

void Calendar::EventOpen() {
  const RES_INIT& account = UserInfo::instance().Account();
  const TableManager& tables = *TableManager::instance;
  isOpen = true;
  Show();
  OpenAs(Page::Attendance, Object());
  Stack(UI_POPUP_STATE::ATTAND_POPUP, {this, &Calendar::CloseEvent});
  rewardInfoLabel->SetText(Text("IDS_Attend_Message_02", std::to_string(account.attendNormal)));
  ShowDays(Object(), "AttendNormal/DayReward_", tables.tableDataAttendNormal, account.attendNormal);
  ShowDays(Object(), "AttendContinue/ContinuousReward_", tables.tableDataAttendContinue,
           account.attendContinue);
}

void Calendar::CloseEvent() {
  isOpen = false;
  Close();
  CommonMethod::CreateEventImplementNextBeginingNotice();
}

void Day::Describe(Kind<Day>& kind) {
  kind.Widget("Reward", &Day::slot);
  kind.Widget("Label", &Day::label);
  kind.Widget("Check", &Day::check);
  kind.Widget("Highlight", &Day::highlight);
}

void Day::Show(int day, const std::string& text, int today) {
  label->SetText(text);
  check->SetActive(day <= today);
  highlight->SetActive(day == today);
  if (day == today) check->Get<ScaleTween>()->Restart();
}
