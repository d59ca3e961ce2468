/*
 * Shows one title as a row of the list and sends the requests to wear it or take it off. The list
 * hands over the title through InitData, and the row keeps sharing it with the window. ShowCaption
 * runs every frame on that data, which keeps the time on the button current. A click on the row
 * changes the selection in the window. The equip buttons just send a request, and the worn mark
 * changes when the window updates the title and refreshes its rows.
 */
#include "features/titles/ui_nick_title_slot.h"

#include "engine/widgets/label.h"
#include "features/titles/ui_nick_name_title.h"
#include "net/ask_once.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_NickTitleSlot);

namespace {

// One request serves both ways: the id of a title puts it on, and 0 takes the worn one off.
void Ask(int title) {
  Request_TitleChange request(WorldMap_CM_Protocol::CM_TITLE_CHANGE);
  request.title_id = title;
  AskOnce(request, NoCallbacks());
}

} // namespace

void UI_NickTitleSlot::Describe(Kind<UI_NickTitleSlot>& kind) {
  using Self = UI_NickTitleSlot;
  kind.Widget("Btn_Equip", &Self::equipButton);
  kind.Widget("Btn_Equip/Label", &Self::equipButtonLabel);
  kind.Widget("Btn_UnEquip", &Self::unEquipButton);
  kind.Widget("bg_text_frame/LB_nick_title_name", &Self::titleNameLabel);
  kind.Widget("lb_get_desc", &Self::getDescLabel);
  kind.Widget("lb_option_desc", &Self::optionDescLabel);
  kind.Widget("icon_equip_mark", &Self::equipObject);
  kind.Widget("img_select", &Self::selectObject);
  kind.Operation("OnClick", &Self::OnClick);
  kind.Operation("OnClick_Equip", &Self::OnClick_Equip);
  kind.Operation("OnClick_UnEquip", &Self::OnClick_UnEquip);
}

// Sets every part for both outcomes, so nothing is left over if the row showed another title
// before.
void UI_NickTitleSlot::InitData(std::shared_ptr<const NickTitleInfo> data) {
  slotData = std::move(data);
  titleNameLabel->SetText(slotData->name);
  optionDescLabel->SetText(slotData->isGet ? slotData->title_desc : "");
  getDescLabel->SetText(slotData->isGet ? "" : UI_NickNameTitle::GetNickNeedCondition(*slotData));
  equipObject->SetActive(slotData->isEquip);
  unEquipButton->SetActive(slotData->isEquip);
  equipButton->Object().SetActive(!slotData->isEquip);
  // Passes a function and not a result, so the answer can change when the title's time runs out.
  equipButton->AllowWhile([this] { return CanWear(); }, "IDS_WhyNot_Title");
  selectObject->SetActive(UI_NickNameTitle::instance->Selected() == slotData->id);
  ShowCaption();
}

bool UI_NickTitleSlot::RunsOut() const {
  return slotData->maxTime > 0;
}

// An expiring title needs time left as well as ownership. While its end is unknown, the window
// reports 0 and it can't be worn.
bool UI_NickTitleSlot::CanWear() const {
  return slotData->isGet && (!RunsOut() || UI_NickNameTitle::instance->GetRemainTime(slotData->id).total > 0);
}

void UI_NickTitleSlot::ShowCaption() {
  // OnFrame may come before InitData has given a title. For a worn title the equip button is
  // hidden and needs no caption.
  if (!slotData || slotData->isEquip) return;
  if (!RunsOut())
    return equipButtonLabel->SetText(Text(slotData->isGet ? "IDS_Title_EquipBtn_2" : "IDS_Title_EquipBtn_3"));
  if (!CanWear()) return equipButtonLabel->SetText(Text("ISD_Kestrix_AddMsg05"));
  const TimeLeft left = UI_NickNameTitle::instance->GetRemainTime(slotData->id);
  equipButtonLabel->SetText(fmt::format("{}/n{}", Text("ISD_Kestrix_AddMsg06"),
                                        Text("IDS_Title_TimeLeft", left.days, left.hours, left.minutes)));
}

void UI_NickTitleSlot::OnClick() {
  const bool isSelected = UI_NickNameTitle::instance->Selected() == slotData->id;
  // A click on the selected row selects nothing, since 0 stands for no title.
  UI_NickNameTitle::instance->SelectSlot(isSelected ? 0 : slotData->id);
}

void UI_NickTitleSlot::OnClick_Equip() {
  Ask(slotData->id);
}

void UI_NickTitleSlot::OnClick_UnEquip() {
  Ask(0);
}
