/*
 * Fills the attendance calendar from two tables and shows a card for a touched day. An event opens
 * the popup, and ShowAttendance then combines the player's two day counts with the table rows; a
 * change of the attendance runs it again while the popup is open. ShowDays gives each slot its
 * reward, text and card, so a later touch needs no table: the day passes itself to ShowCard of the
 * calendar above it.
 */
#include "features/events/ui_popup_attendance.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/event_pages.h"
#include "ui/rewards/reward_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupAttendance);
COMPONENT(UI_DayAttandanceReward);

using Day = UI_DayAttandanceReward;
using Calendar = UI_PopupAttendance;

namespace {

const PageRow attendancePage(Page::Attendance, {});

using Card = UI_DayAttandanceReward::Card;

// Icon and name come from the item's type and id; the caller supplies the third text, which
// becomes the card's explanation.
Card CardOf(int type, std::int32_t id, const std::string& amount) {
  const ProductType product{type};
  return {GameItem::GetIconSpritePath(product, id), GameItem::GetItemName(product, id), amount};
}

// Returns the text for a day. The last day of each week also names its reward.
std::string TextOf(const TableDataAttendNormal& row) {
  constexpr int daysOfWeek = 7;
  const std::string day = Text("IDS_EventBoard_Day7_Count", std::to_string(row.reference_id));
  // Of 28 days, only 7, 14, 21 and 28 leave the remainder 0 and get the longer text; day 15 leaves
  // 1 and shows just its count.
  if (row.reference_id % daysOfWeek != 0) return day;
  return day + " · " +
         Text("IDS_Attend_Count_02", GameItem::GetItemName(ProductType{row.productType}, row.rewardId),
              CommonMethod::GetCommaText(row.rewardCount));
}

Card CardOf(const TableDataAttendNormal& row) {
  return CardOf(row.productType, row.rewardId,
                Text("IDS_Attend_Count_01", CommonMethod::GetCommaText(row.rewardCount)));
}

// Returns the text for a day. The heading already says that these are days in a row.
std::string TextOf(const TableDataAttendContinue& row) {
  return Text("IDS_EventBoard_Day7_Count", std::to_string(row.index));
}

// Starts from the item's card, then replaces the icon with the row's picture. The amount joins the
// name, because the explanation already holds the row's own text with the day's index.
Card CardOf(const TableDataAttendContinue& row) {
  Card card = CardOf(row.resultItemType, row.resultItemID, Text(row.localize, std::to_string(row.index)));
  card.icon = row.spriteName;
  card.name += " " + Text("IDS_Attend_Count_01", CommonMethod::GetCommaText(row.resultItemValue));
  return card;
}

void Fill(UI_Quest_RewardSlot& slot, const TableDataAttendNormal& row, bool isReceived) {
  slot.Show({row.productType, row.rewardId, row.rewardCount}, -1, isReceived);
}

// The row names the picture, because this bonus needn't be an item.
void Fill(UI_Quest_RewardSlot& slot, const TableDataAttendContinue& row, bool isReceived) {
  slot.initUI(row.resultItemID, row.resultItemType, row.resultItemValue, row.spriteName, -1, isReceived);
}

// Fills the popup's slots. Their names end with the number of the day.
void ShowDays(const SceneObject& popup, std::string_view name, const auto& table, int today) {
  for (const auto* row : table.GetDatas()) {
    const Ref<SceneObject> slot = popup.Find(fmt::format("{}{}", name, row->reference_id));
    // A row without a slot in the popup is skipped, so the table may hold more days than the popup
    // has places.
    if (!slot) continue;
    const Ref<Day> day = slot->Get<Day>();
    // Only days before today count as received here, while Day::Show ticks today as well. With
    // today = 3, slots 1 and 2 are received, ticks stand on 1 to 3, and the highlight is on 3
    // alone.
    Fill(*day->slot, *row, row->reference_id < today);
    day->Show(row->reference_id, TextOf(*row), today);
    day->card = CardOf(*row);
  }
}

} // namespace

void Calendar::Describe(Kind<Calendar>& kind) {
  kind.Widget("RewardInfoLabel", &Calendar::rewardInfoLabel);
  kind.Widget("SelectReward", &Calendar::selectReward);
  kind.Widget("TouchBG", &Calendar::touchBG);
  kind.Operation("OnClickClose", &Calendar::OnClickClose);
  kind.Operation("OnClickTouchBG", &Calendar::OnClickTouchBG);
}

// Events and changes can arrive while the popup is closed, so closing and refreshing both look at
// isOpen first.
void Calendar::RegisterEventObject() {
  Listen(CommonEvent::OpenAttendance, &Calendar::EventOpen);
  Listen(CommonEvent::CloseAttendance, [this](EventParam&) {
    if (isOpen) OnClickClose();
  });
  OnChange(*this, Change::Attendance, [this] {
    if (isOpen) ShowAttendance();
  });
}

void Calendar::EventOpen() {
  isOpen = true;
  // Hides a card that was still showing when the popup was last closed, since CloseEvent doesn't
  // hide it.
  OnClickTouchBG();
  Show();
  OpenAs(Page::Attendance, Object());
  Stack(UI_POPUP_STATE::ATTAND_POPUP, {this, &Calendar::CloseEvent});
  ShowAttendance();
}

void Calendar::ShowAttendance() {
  const RES_INIT& account = UserInfo::instance().Account();
  const TableManager& tables = *TableManager::instance;
  rewardInfoLabel->SetText(Text("IDS_Attend_Message_02", std::to_string(account.attendNormal)));
  ShowDays(Object(), "AttendNormal/DayReward_", tables.tableDataAttendNormal, account.attendNormal);
  ShowDays(Object(), "AttendContinue/ContinuousReward_", tables.tableDataAttendContinue,
           account.attendContinue);
}

void Calendar::CloseEvent() {
  // From here on, changes of the attendance no longer refill the popup.
  isOpen = false;
  Close();
  CommonMethod::CreateEventImplementNextBeginingNotice();
}

void Calendar::ShowCard(const Day& day) const {
  constexpr float above = 116;
  touchBG->SetActive(true);
  SetShown(selectReward, true);
  selectReward->SetItemInfo(day.card.icon, day.card.name, day.card.explanation);
  // The day is nested deeper in the popup, so its position is first converted to the popup's
  // coordinates, in which the limits below are measured.
  const Vec3 place = Object().ToLocal(day.Object().Position());
  const float farthest = 420; // limits the card's position, or the card would leave the popup's frame
  // The card goes below a day in the upper half and above any other, which keeps it towards the
  // middle. A day at (500, 150) puts it at (420, 34), and one at (-100, -50) puts it at (-100,
  // 66).
  selectReward->Object().SetLocalPosition(
      {std::clamp(place.x, -farthest, farthest), place.y > 0 ? place.y - above : place.y + above, 0});
}

void Calendar::OnClickTouchBG() const {
  touchBG->SetActive(false);
  SetShown(selectReward, false);
}

void Day::OnClick() const {
  // Without a calendar above it, the day ignores the touch.
  if (const auto calendar = Object().GetAbove<Calendar>()) calendar->ShowCard(*this);
}

void Day::Describe(Kind<Day>& kind) {
  kind.Operation("OnClick", &Day::OnClick);
  kind.Widget("Reward", &Day::slot);
  kind.Widget("Label", &Day::label);
  kind.Widget("Check", &Day::check);
  kind.Widget("Highlight", &Day::highlight);
}

void Day::Show(int day, const std::string& text, int today) {
  label->SetText(text);
  check->SetActive(day <= today);
  highlight->SetActive(day == today);
  // Each refresh calls Show again, so today's animation also starts over then.
  if (day == today) check->Get<ScaleTween>()->Restart();
}
