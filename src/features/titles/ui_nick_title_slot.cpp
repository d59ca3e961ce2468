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

void Ask(int title) {
  Request_TitleChange request(WorldMap_CM_Protocol::CM_TITLE_CHANGE);
  request.title_id = title;
  AskOnce(request, NoCallbacks());
}

} // namespace

void UI_NickTitleSlot::Describe(Kind<UI_NickTitleSlot>& kind) {
  using Self = UI_NickTitleSlot;
  kind.Widget("Btn_Equip", &Self::btn_equip);
  kind.Widget("Btn_Equip/Label", &Self::lb_btn_equip_text);
  kind.Widget("Btn_UnEquip", &Self::btn_unEquip);
  kind.Widget("bg_text_frame/LB_nick_title_name", &Self::lb_title_name);
  kind.Widget("lb_get_desc", &Self::lb_get_desc);
  kind.Widget("lb_option_desc", &Self::lb_option_desc);
  kind.Widget("icon_equip_mark", &Self::obj_equip);
  kind.Widget("img_select", &Self::obj_select);
  kind.Operation("OnClick", &Self::OnClick);
  kind.Operation("OnClick_Equip", &Self::OnClick_Equip);
  kind.Operation("OnClick_UnEquip", &Self::OnClick_UnEquip);
}

void UI_NickTitleSlot::InitData(std::shared_ptr<const NickTitleInfo> data) {
  slot_data = std::move(data);
  lb_title_name->SetText(slot_data->name);
  lb_option_desc->SetText(slot_data->isGet ? slot_data->title_desc : "");
  lb_get_desc->SetText(slot_data->isGet ? "" : UI_NickNameTitle::GetNickNeedCondition(*slot_data));
  obj_equip->SetActive(slot_data->isEquip);
  btn_unEquip->SetActive(slot_data->isEquip);
  btn_equip->Object().SetActive(!slot_data->isEquip);
  btn_equip->AllowWhile([this] { return CanWear(); }, "IDS_WhyNot_Title");
  obj_select->SetActive(UI_NickNameTitle::instance->Selected() == slot_data->id);
  ShowCaption();
}

bool UI_NickTitleSlot::RunsOut() const {
  return slot_data->maxTime > 0;
}

bool UI_NickTitleSlot::CanWear() const {
  return slot_data->isGet &&
         (!RunsOut() || UI_NickNameTitle::instance->GetRemainTime(slot_data->id).total > 0);
}

void UI_NickTitleSlot::ShowCaption() {
  if (!slot_data || slot_data->isEquip) return;
  if (!RunsOut())
    return lb_btn_equip_text->SetText(
        Text(slot_data->isGet ? "IDS_Title_EquipBtn_2" : "IDS_Title_EquipBtn_3"));
  if (!CanWear()) return lb_btn_equip_text->SetText(Text("ISD_Kestrix_AddMsg05"));
  const TimeLeft left = UI_NickNameTitle::instance->GetRemainTime(slot_data->id);
  lb_btn_equip_text->SetText(fmt::format("{}/n{}", Text("ISD_Kestrix_AddMsg06"),
                                         Text("IDS_Title_TimeLeft", left.days, left.hours, left.minutes)));
}

void UI_NickTitleSlot::OnClick() {
  const bool isSelected = UI_NickNameTitle::instance->Selected() == slot_data->id;
  UI_NickNameTitle::instance->SelectSlot(isSelected ? 0 : slot_data->id);
}

void UI_NickTitleSlot::OnClick_Equip() {
  Ask(slot_data->id);
}

void UI_NickTitleSlot::OnClick_UnEquip() {
  Ask(0);
}
