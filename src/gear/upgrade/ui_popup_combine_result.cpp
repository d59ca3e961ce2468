/*
 * Plays the combining of an item and then compares the new item with the old one. The open event
 * fills the slots and the stats before the animation starts, so CombineAni only has to play sounds
 * and swap the animation for the result. If the old item has no step row, the result is shown at
 * once. Closing runs either through the close event or through CloseEvent, which is handed to the
 * popup stack on opening.
 */
#include "gear/upgrade/ui_popup_combine_result.h"

#include "core/events/event_params.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_compare_value.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_slot_item_change_option.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"

COMPONENT(UI_Popup_CombineResult);

using Sound = SoundDefine::FX;

namespace {

// Returns the item's value of that stat, or 0.
float ValueOf(const BaseEquipItem& piece, std::int32_t statusId) {
  // Drops the fraction, so 12.9 counts as 12. SetSubStats does the same to the new value, so both
  // sides of the comparison are whole numbers.
  const auto stat = std::ranges::find(piece.Abilitys, statusId, &StatV::ID);
  return stat == piece.Abilitys.end() ? 0 : std::trunc(stat->Value);
}

} // namespace

void UI_Popup_CombineResult::Describe(Kind<UI_Popup_CombineResult>& kind) {
  using Self = UI_Popup_CombineResult;
  kind.Widget("Ani", &Self::animationObject);
  kind.Widget("Ani/Item_Parent_Big", &Self::oldPlace);
  kind.Widget("Ani/Item_Parent_Small", &Self::stonePlace);
  kind.Widget("Frame/MainPopup", &Self::popupObject);
  kind.Widget("Frame/MainPopup/Item_Parent", &Self::newPlace);
  kind.Widget("Frame/MainPopup/Group_Info/MainOption/LB_option_name", &Self::mainStatNameLabel);
  kind.Widget("Frame/MainPopup/Group_Info/MainOption/LB_beforeOption_value", &Self::mainStatBeforeLabel);
  kind.Widget("Frame/MainPopup/Group_Info/MainOption/LB_afterOption_value", &Self::mainStatAfterLabel);
  kind.Widget("Frame/MainPopup/Group_Info/MainOption/AddValue_Main", &Self::compareValueMain);
  kind.Widget("Frame/MainPopup/Group_AddOption/Slot_ChangeOption", &Self::newRandomOption);
  kind.Widget("Frame/MainPopup/Group_AddOption/Slot_NoneOption", &Self::noRandomOptionObject);
  // This list and the next belong together by index: entry i of both describes the same stat line.
  kind.Member("listSubStat", &Self::listSubStat);
  kind.Member("listSubCompareValue", &Self::listSubCompareValue);
  kind.Operation("CreateEventClickedClosebutton", &Self::CreateEventClickedClosebutton);
}

void UI_Popup_CombineResult::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_CombineResult, &UI_Popup_CombineResult::EventOpenCombineResult);
  Listen(CommonEvent::ClosePopup_CombineResult, &UI_Popup_CombineResult::EventCloseCombineResult);
}

// Makes the three slots at the first opening and reuses them later. They are made together, so
// testing one of them is enough. This has to run before the slots are filled, which happens
// without a null check.
void UI_Popup_CombineResult::MakeSlots() {
  if (slot) return;
  slot = UI_ItemObjectSlot::MakeUnder(*newPlace, ItemSlotSize::Big);
  beforeItemInfo = UI_ItemObjectSlot::MakeUnder(*oldPlace, ItemSlotSize::Big);
  costIteminfo = UI_ItemObjectSlot::MakeUnder(*stonePlace, ItemSlotSize::Small);
}

void UI_Popup_CombineResult::EventOpenCombineResult(const EventParamCombineResult& param) {
  // Both items are dereferenced at once, so the event must carry both.
  const BaseEquipItem &before = *param.before, &after = *param.after;
  ShowUnderCover();
  MakeSlots();
  beforeItemInfo->ShowViewOnly(MakeItem(param.before), ItemSlotSize::Big);
  slot->ShowViewOnly(MakeItem(param.after), ItemSlotSize::Big);
  SetMainStat(before, after);
  SetSubStats(before, after);
  SetNewOption(before, after);
  Stack(UI_POPUP_STATE::UPGRADE_RESUlT, {this, &UI_Popup_CombineResult::CloseEvent});

  // The row is looked up with the old item's id, because it describes the step from that grade to
  // the next, including the stones that the step takes.
  const auto* step = TableManager::instance->tableDataItemLevelUpInfo.GetData(before.ItemID);
  // One of the two objects is active at a time. With a step row the animation comes first, and
  // CombineAni swaps them later.
  animationObject->SetActive(step != nullptr);
  popupObject->SetActive(step == nullptr);
  if (!step) return;
  costIteminfo->ShowViewOnly(MakeItem(ProductType{step->upgrade_stone_type}, step->upgrade_stone_id,
                                      step->upgrade_stone_id, step->upgrade_stone_value),
                             ItemSlotSize::Small);
  // Ends a run that is left from an earlier opening. It would otherwise hide the new animation too
  // early.
  StopAllRoutines();
  StartRoutine(CombineAni());
}

// The swap comes 2.5 seconds after the start: five sounds with 0.25 seconds after each make 1.25,
// and the pause adds another 1.25.
Routine UI_Popup_CombineResult::CombineAni() {
  SoundManager::Play(Sound::ITEM_UPGRADE_SOULDRAIN);
  for (int soul = 0; soul < 5; ++soul) {
    SoundManager::Play(Sound::ITEM_UPGRADE_SOULFLY);
    co_await Seconds(0.25);
  }
  co_await Seconds(1.25);
  animationObject->SetActive(false);
  popupObject->SetActive(true);
  SoundManager::Play(Sound::ITEM_UPGRADE_BLAST);
}

// Takes the name and the format of both values from the old item's row, so they are shown as the
// same stat.
void UI_Popup_CombineResult::SetMainStat(const BaseEquipItem& before, const BaseEquipItem& after) {
  const auto* row = EquipmentRow(before.ItemID);
  const auto* stat = row ? TableManager::instance->tableDataStatusID.GetData(row->option_main_type) : nullptr;
  if (!stat || !before.MainAbility || !after.MainAbility) return;
  const float was = before.MainAbility->Value, is = after.MainAbility->Value;
  mainStatNameLabel->SetText(Text(stat->name_kor));
  mainStatBeforeLabel->SetText(GameItem::GetItemOptionText(row->option_main_type, was, {.name = false}));
  mainStatAfterLabel->SetText(GameItem::GetItemOptionText(row->option_main_type, is, {.name = false}));
  compareValueMain->InitCompareValue(is, was, before.MainAbility->ID);
}

// Shows only the stats that the item has at its enchant level.
void UI_Popup_CombineResult::SetSubStats(const BaseEquipItem& before, const BaseEquipItem& after) {
  const auto* row = EquipmentRow(after.ItemID);
  for (std::size_t i = 0; i < listSubStat.size(); ++i) {
    // The checks run from left to right, so the row and the index are tested before the entry is
    // read. If the row asks for enchant level 5 at this index, an item at 4 hides the line and an
    // item at 5 shows it.
    const bool isShown = row && i < after.Abilitys.size() && after.Abilitys[i].ID > 0 &&
                         after.enchant_level >= row->apply_option_enchantlevel[i];
    listSubStat[i]->Object().SetActive(isShown);
    listSubCompareValue[i]->Object().SetActive(isShown);
    if (!isShown) continue;
    const StatV& stat = after.Abilitys[i];
    listSubStat[i]->SetText(GameItem::GetItemOptionText(stat.ID, stat.Value));
    // Finds the old value by stat id, because the same index may hold another stat in the old
    // item. A stat that the old item lacked counts as 0, so its whole value appears as a gain.
    listSubCompareValue[i]->InitCompareValue(std::trunc(stat.Value), ValueOf(before, stat.ID), stat.ID);
  }
}

void UI_Popup_CombineResult::SetNewOption(const BaseEquipItem& before, const BaseEquipItem& after) {
  // A longer list is the sign of a new option. It also means that the list isn't empty, so the
  // result of the search below can be dereferenced.
  const bool hasNew = after.RandomAbility.size() > before.RandomAbility.size();
  newRandomOption->Object().SetActive(hasNew);
  noRandomOptionObject->SetActive(!hasNew);
  if (!hasNew) return;
  // Picks the option with the highest Extra. With less_equal a later entry replaces an equal one,
  // where the default comparison would keep the first.
  const auto last = std::ranges::max_element(after.RandomAbility, std::less_equal(), &RStatV::Extra);
  newRandomOption->InitSlot(last->Extra, *last);
}

// Closes by way of the close event, which ends in EventCloseCombineResult.
void UI_Popup_CombineResult::CreateEventClickedClosebutton() {
  CommonMethod::CreateEventClosePopupCombineResult();
}

void UI_Popup_CombineResult::EventCloseCombineResult() {
  Close();
}

void UI_Popup_CombineResult::CloseEvent() {
  Close();
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
}

void UI_Popup_CombineResult::OnDisable() {
  // The blast starts at the end of CombineAni and may still be playing when the popup goes away.
  // The instance is tested because the sound manager may already be gone at shutdown.
  if (SoundManager::instance) SoundManager::instance->StopSFX(Sound::ITEM_UPGRADE_BLAST);
}
