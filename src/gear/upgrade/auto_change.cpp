// Rerolls random options repeatedly until one that the player wants is good enough.
#include "engine/widgets/label.h"
#include "gear/items/ui_slot_item_change_option.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "gear/upgrade/ui_wanted_option.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

namespace {

constexpr int maxCount = 100; // rerolls in one run

void Say(std::string_view key, VoidVoidDelegate onConfirm = {}) {
  OfferPlayer(Text(key), std::move(onConfirm));
}

} // namespace

// Builds one row for each random option in the table and marks those already wanted.
// SelectGrade(0) then only shows the current grade.
void UI_PanelChangeOption::InitWantedOptions() {
  rows.Fill(TableManager::instance->tableDataRandomOption.GetDatas(),
            "Prefabs/OutGame/OutGameEtc/UI_StatPanelchangeOption", *wantedOptions,
            [this](UI_WantedOption& row, const TableDataRandomOption* option) {
              row.Show(*option, *this, wanted.contains(option->reference_id));
            });
  SelectGrade(0);
}

bool UI_PanelChangeOption::ToggleWanted(std::int32_t optionId) {
  // The wishes are fixed during a run. The result is the unchanged state, so the caller can show
  // it in either case.
  if (isAuto) return wanted.contains(optionId);
  if (wanted.erase(optionId) == 0) wanted.insert(optionId);
  return wanted.contains(optionId);
}

// Moves the lowest accepted grade by `step` and stops at minGrade and maxGrade. During a run the
// grade stays, and only its label is written again.
void UI_PanelChangeOption::SelectGrade(int step) {
  const int grade = std::clamp(static_cast<int>(selectGrade) + step, static_cast<int>(minGrade),
                               static_cast<int>(maxGrade));
  if (!isAuto) selectGrade = eSlotGrade{grade};
  gradeLabel->SetText(std::string(GradeColor(selectGrade)) +
                      Text(fmt::format("IDS_RandomOption_Color_0{}", static_cast<int>(selectGrade))));
}

bool UI_PanelChangeOption::IsWanted(const RStatV& option) const {
  return wanted.contains(option.ID) && GetGrade(option.ID, option.Value) >= selectGrade;
}

// Options and slots are matched by index. Locked slots are skipped, since a wanted option that the
// player has locked would otherwise end a run before it rerolls anything.
bool UI_PanelChangeOption::FindCheckOptionInSlot() const {
  for (std::size_t i = 0; i < listOptionData.size(); ++i) {
    if (!listSlots[i]->isLock && IsWanted(listOptionData[i])) return true;
  }
  return false;
}

void UI_PanelChangeOption::OnTouch_AutoConfirm() {
  // The same button starts and stops a run.
  if (isAuto) {
    StopAuto();
    return Say("IDS_ChangeOption_AutoButton_03");
  }
  if (const std::string_view obstacle = WhyNotChange(); !obstacle.empty()) return ShowTooltipText(obstacle);
  // Starting now could reroll away an option that the player wants.
  if (FindCheckOptionInSlot()) return Say("IDS_ChangeOption_StartFail");
  if (wanted.empty()) return Say("IDS_ChangeOption_AutoButton_04");
  // The popup names the price of one reroll and of a full run: at 500 each, 100 rerolls make
  // 50,000.
  const auto& [currency, price] = cost->Asked();
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_System_Chat_Notice_001"),
       .text = Text("IDS_ChangeOption_Setting_Desc", CommonMethod::GetCommaText(price),
                    GameItem::GetItemName(ProductType::Goods, currency),
                    CommonMethod::GetCommaText(price * maxCount)),
       .yes = Text("IDS_System_Button_Start"),
       .onYes = AnswerTo(*this, [this, id = itemId] {
         // While the question was open, the panel may have turned to another item or a run may
         // have begun.
         if (!Shows(id) || isAuto) return;
         // The answer to an earlier change may have brought the option meanwhile.
         FindCheckOptionInSlot() ? Say("IDS_ChangeOption_StartFail") : StartAuto();
       })});
}

void UI_PanelChangeOption::StartAuto() {
  isAuto = true;
  autoCount = maxCount;
  loadingObject->SetActive(true);
  autoChangeStatusLabel->SetText(Text("IDS_ChangeOption_AutoButton_02"));
  DoAutoTouch();
}

void UI_PanelChangeOption::StopAuto() {
  // Cancels the waiting NextChange, which would otherwise reroll once more after the stop.
  next.Stop();
  isAuto = false;
  loadingObject->SetActive(false);
  autoChangeStatusLabel->SetText(Text("IDS_ChangeOption_AutoButton_01"));
}

void UI_PanelChangeOption::Excute_AutoChange() {
  // Drops an earlier wait first, so that two waits never lead to two rerolls.
  next.Stop();
  next = StartRoutine(NextChange());
}

Routine UI_PanelChangeOption::NextChange() {
  co_await Seconds(1);
  DoAutoTouch();
}

// Takes one step of a run: checks the last result, then rerolls or ends. The first call finds
// autoCount at 100, so there is no result to check yet.
void UI_PanelChangeOption::DoAutoTouch() {
  const bool hasChanged = autoCount < maxCount;
  const bool isFound = hasChanged && FindCheckOptionInSlot();
  // The count drops only if nothing was found. After 100 rerolls it is 0, and the next call still
  // checks the last result before it reports that nothing was found.
  const bool isOver = isFound || autoCount-- == 0;
  if (isOver) Say(isFound ? "IDS_ChangeOption_StartFail" : "IDS_ChangeOption_NotFound");
  // As long as Change() returns true, the run stays active.
  if (!isOver && Change()) return;
  // Change() has only shown a tooltip, which disappears while the player looks away.
  if (hasChanged && !isOver && !cost->CanPay()) Say("IDS_ChangeOption_RanOut");
  StopAuto();
}
