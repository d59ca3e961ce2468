/*
 * Presents one new item or vehicle in a window of its own. Each call to open it creates the window
 * from its prefab and runs the init for an item or for a vehicle. Both inits fill the texts and
 * pictures and then start the same timed reveal, which needs to know only what object to present.
 * Whether the item can be put on is decided once, in init, and kept in equipitemInfo; the equip
 * button's visibility and its click both depend on that pointer. Skipping replaces the timed
 * reveal by one that shows everything on the next frame.
 */
#include "gear/rewards/ui_common_item_info.h"

#include "core/sound/sound_manager.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/put_on.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CommonItemInfo);

namespace {

constexpr std::string_view path = "Prefabs/OutGame/OutGame_Common/UI_CommonItemInfo";

} // namespace

void UI_CommonItemInfo::Describe(Kind<UI_CommonItemInfo>& kind) {
  using Self = UI_CommonItemInfo;
  kind.Widget("Main", &Self::mainUIObject);
  kind.Widget("Main/Title", &Self::titleLabel);
  kind.Widget("Main/Name", &Self::itemNameLabel);
  kind.Widget("Effect", &Self::effectObject);
  kind.Widget("Item", &Self::itemParent);
  kind.Widget("Vehicle", &Self::vehicleObject);
  kind.Widget("Vehicle/Icon", &Self::vehicleIcon);
  kind.Widget("Vehicle/Back", &Self::vehicleBG);
  kind.Widget("Vehicle/Grade", &Self::vehicleGrade);
  kind.Widget("Close", &Self::closeButton);
  kind.Widget("Equip", &Self::changeButton);
  kind.Widget("Equip/Binds", &Self::bindsNote);
  kind.Widget("Skip", &Self::skipButton);
  kind.Member("VehicleBGdeco", &Self::VehicleBGdeco);
  kind.Operation("OnClickSkipButton", &Self::OnClickSkipButton);
  kind.Operation("OnClickCloseButton", &Self::OnClickCloseButton);
  kind.Operation("itemEquipButtonClick", &Self::itemEquipButtonClick);
}

void UI_CommonItemInfo::Open(const SharedItem& item) {
  if (const auto window = CreateWindow(path)) window->Get<UI_CommonItemInfo>()->init(item);
}

void UI_CommonItemInfo::OpenMount(std::int32_t vehicleId) {
  if (const auto window = CreateWindow(path)) window->Get<UI_CommonItemInfo>()->init(vehicleId);
}

void UI_CommonItemInfo::init(const SharedItem& item) {
  if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Big);
  // The small form shows no name, because this window has its own label for the name.
  itemSlot->ShowViewOnly(item, ItemSlotSize::Small);
  titleLabel->SetText(Text("IDS_Ticket_Title"));
  itemNameLabel->SetText(GameItem::GetItemName(item->GetProductType(), item->GetTableID()));
  // Only equipment that beats the hero's is kept. For everything else the pointer is null, which
  // later leaves the equip button hidden.
  const bool better = item->equip_item && CommonMethod::CheckAbilityUP(*item->equip_item);
  equipitemInfo = better ? item->equip_item : nullptr;
  bindsNote->SetActive(better && BindsWhenWorn(*equipitemInfo));
  StartAnimation(itemSlot->Object());
}

void UI_CommonItemInfo::init(std::int32_t vehicleId) {
  // A vehicle can't be put on from here, so the null pointer keeps the equip button hidden.
  equipitemInfo = nullptr;
  itemNameLabel->SetText("");
  if (const auto* vehicle = TableManager::instance->tableDataVehicleInfo.GetData(vehicleId))
    ShowVehicle(*vehicle);
  StartAnimation(vehicleObject);
}

void UI_CommonItemInfo::ShowVehicle(const TableDataVehicleInfo& vehicle) {
  CommonMethod::SetSprite(vehicleGrade, GameItem::GetItemGradeRankSpriteName(vehicle.grade));
  vehicleBG->SetName(Format("item_bg_grade_large_0{0}", vehicle.grade));
  CommonMethod::SetSprite(vehicleIcon, vehicle.spriteName);
  // Grade 1 uses the plain texts, and grade 2 or higher the ones that end in _01.
  const bool raised = vehicle.grade > 1;
  titleLabel->SetText(Text(raised ? "IDS_Vehicle_Popup_Title_01" : "IDS_Vehicle_Popup_Title"));
  itemNameLabel->SetText(
      Text(raised ? "IDS_Vehicle_Call_Desc_01" : "IDS_Vehicle_Call_Desc", Text(vehicle.name)));
  const std::string deco = GameItem::GetItemDecoSpriteName(vehicle.grade);
  for (const Ref<Sprite>& corner : VehicleBGdeco) {
    corner->SetName(deco);
    // A name of one space means that the grade has no decoration, so the corners are hidden.
    SetShown(corner, deco != " ");
  }
}

void UI_CommonItemInfo::StartAnimation(Ref<SceneObject> thing) {
  presented = thing;
  // Both the vehicle and the slot are hidden first, because the reveal shows only the one that is
  // presented.
  for (const Ref<SceneObject>& part : {mainUIObject, closeButton, changeButton, vehicleObject})
    part->SetActive(false);
  SetShown(itemSlot, false);
  skipButton->SetActive(true);
  effectObject->SetActive(true);
  DisableBackKeyWhile(*skipButton);
  Stack(UI_POPUP_STATE::COMMON_ITEM_INFO, {this, &UI_CommonItemInfo::CloseEvent});
  SoundManager::Play(SoundDefine::FX::IMPACT_GACHATICKET_OPEN);
  // An earlier reveal must not go on beside the new one.
  StopAllRoutines();
  StartRoutine(Reveal());
}

Routine UI_CommonItemInfo::Reveal() {
  // The picture appears after 2 seconds, the texts after 4 and the buttons after 5.
  co_await Seconds(2);
  presented->SetActive(true);
  co_await Seconds(2);
  mainUIObject->SetActive(true);
  co_await Seconds(1);
  ShowButtons();
}

Routine UI_CommonItemInfo::RevealAtOnce() {
  co_await NextFrame();
  presented->SetActive(true);
  mainUIObject->SetActive(true);
  ShowButtons();
}

void UI_CommonItemInfo::ShowButtons() {
  closeButton->SetActive(true);
  changeButton->SetActive(equipitemInfo != nullptr);
  skipButton->SetActive(false);
}

void UI_CommonItemInfo::OnClickSkipButton() {
  SetShown(effectObject->Find("FX_UI_Enchant_Success001"), false);
  // The timed reveal is stopped first, or it would later run through its remaining steps as well.
  StopAllRoutines();
  StartRoutine(RevealAtOnce());
}

void UI_CommonItemInfo::itemEquipButtonClick() {
  if (!equipitemInfo) return;
  PutOn(*equipitemInfo);
  OnClickCloseButton();
}

void UI_CommonItemInfo::CloseEvent() {
  Object().Destroy();
}
