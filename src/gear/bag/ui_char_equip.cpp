/*
 * Shows what the hero wears and switches between his equipment and his costumes, which share one
 * list of slots. UpdateCharEquipData reloads the whole panel for a set, while ChangeView swaps the
 * view, the bag's tabs and the contents of the slots. Touching a set or a costume's visibility
 * only leads to a request to the server; the panel itself is redrawn by the Update methods from
 * the hero's record. Most work goes through CharWindow::instance, which must exist by then.
 */
#include "gear/bag/ui_char_equip.h"

#include "combat/heroes/class_names.h"
#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_equip_item_slot.h"
#include "gear/bag/ui_equip_view_type_selector.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/bag/ui_inventory.h"
#include "gear/items/quest_gate.h"
#include "gear/items/ui_item_status_info.h"
#include "net/send_request.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/stats/status_data.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CharEquip);

using CharWindow = UI_CharManagement;
using View = UI_CharEquip::EQUIP_SLOT_VIEW_TYPE;

namespace {

// Slots 0 to 8 hold equipment, 9 to 12 costumes, and those from 13 on paid costumes. These limits
// must match the order of arrEquipSlots.
constexpr int firstCostumeSlot = 9, firstPaidSlot = 13, costumes = 4;

CharacterStatus& Hero() {
  return UserInfo::instance().GetCurrentCharacterStatus();
}

// Equipment kinds are used as slot numbers directly. Costume kinds are moved down by 91, so a
// costume kind of 100 lands in slot 9. A costume kind below 91 would wrap round to a huge number,
// which the range check in SetSlotData rejects.
std::size_t SlotOf(ItemKind part) {
  const auto kind = static_cast<std::size_t>(part);
  return GameItem::IsCostumeItemKind(part) ? kind - 91 : kind;
}

// The costume view shows slots 9 to 12 in every edition. Slots from 13 on also need an edition
// other than Kw and paid costumes switched on.
bool IsSlotShown(int slot, View view) {
  if (slot < firstCostumeSlot) return view == View::EQUIP;
  const bool isSold = slot < firstPaidSlot || (!IsKwEdition() && GameItem::UsePaymentCostume());
  return view == View::COSTUME && isSold;
}

// A grade gets the golden gradient from 640 points on; 639 is still grey. Both branches set every
// colour, because the label is reused and would otherwise keep the look of the attribute it showed
// before.
void ShowGrade(Label& label, const AttributeData& attribute) {
  constexpr float highest = 640;
  const bool isHigh = attribute.Point >= highest;
  label.SetText(attribute.Grade);
  label.color = isHigh ? Color() : FromRgb(210, 210, 210);
  label.style.gradientTop = isHigh ? FromRgb(255, 238, 161) : Color();
  label.style.gradientBottom = isHigh ? FromRgb(232, 179, 88) : Color();
}

void SendSetChange(std::int32_t set) {
  Request_EquipItem_Set_Change request(WorldMap_CM_Protocol::CM_EQUIPITEM_SET_CHANGE);
  request.equip_set = static_cast<std::uint16_t>(set);
  SendRequest(request);
}

} // namespace

void SendShowCostume(int slot, bool isShown) {
  Request_Inven_Costume_Setting_Change request(WorldMap_CM_Protocol::CM_INVEN_COSTUME_SETTING_CHANGE);
  request.nSlotid = static_cast<std::uint8_t>(slot);
  request.nShow = isShown;
  SendRequest(request);
}

void UI_CharEquip::Describe(Kind<UI_CharEquip>& kind) {
  using Self = UI_CharEquip;
  kind.Member("arrEquipSlots", &Self::arrEquipSlots);
  kind.Member("costumeViewChecker", &Self::costumeViewChecker);
  kind.Member("attributeIcon", &Self::attributeIcon);
  kind.Member("attributeName", &Self::attributeName);
  kind.Member("attributeGrade", &Self::attributeGrade);
  kind.Widget("Head/LB_Name", &Self::nameLabel);
  kind.Widget("Head/LB_Level", &Self::levelLabel);
  kind.Widget("Head/Img_NameBg", &Self::nameBgImage);
  kind.Widget("Btn_Status/Icon_New", &Self::newIcon);
  kind.Widget("Btn_Costume", &Self::costumeSelector);
  kind.Widget("Btn_Costume/Icon_New", &Self::newCostumeMark);
  kind.Widget("AttributeStatus", &Self::attribute);
  kind.Widget("SetTaps", &Self::quickEquipTab);
  kind.Operation("OnTouch_SetTab", &Self::OnTouch_SetTab);
  kind.Operation("OnClick_ShowCostume", &Self::OnClick_ShowCostume);
  kind.Operation("CostumeButtonClick", &Self::CostumeButtonClick);
}

void UI_CharEquip::InitSlotData() {
  quickEquipTab->InitTab("bg_tab_01_on", "bg_tab_01_off");
  // Comes before UpdateCharEquipData, because SetCostumeNewMark there depends on the view type
  // that this sets.
  ShowView(View::EQUIP);
  UpdateShowCostume();
  AttributeSetting();
  UpdateCharEquipData(CharWindow::instance->select_quick_equip);
}

void UI_CharEquip::UpdateCharEquipData(std::int32_t set) {
  UpdateQuickEquipTab(set);
  UpdateEquipItems(set);
  ShowHero();
  SetNewMark();
  SetCostumeNewMark();
}

void UI_CharEquip::ShowHero() {
  const std::int32_t heroClass = CharWindow::instance->curCharId;
  const auto* step =
      TableManager::instance->tableDataJobStep.GetData(heroClass, UserInfo::instance().GetJobStep());
  // Without a row for this class and job step, the label keeps its former text.
  if (step) nameLabel->SetText(Text(step->stepName));
  levelLabel->SetText(fmt::format("{}.", Hero().Level));
  // The badge is the position of the class in classNames, counted from 1: the second entry gives
  // info_character_02. Reordering that list would therefore change the pictures.
  for (int badge = 1; const auto& [named, name] : classNames) {
    if (named == E_CHARACTER{heroClass}) nameBgImage->SetName(fmt::format("info_character_0{}", badge));
    ++badge;
  }
}

void UI_CharEquip::UpdateEquipItems(std::int32_t set) {
  // Empties all slots first, because the list holds only the items that the set has. Otherwise a
  // part without an item would keep showing the one from the previous set.
  for (const Ref<UI_EquipItemSlot>& slot : arrEquipSlots) slot->SetSlot(nullptr);
  for (const SharedItem& item : GameItem::instance->GetQuickEquipList(set))
    SetSlotData(item->item_kind, item);
  for (int slot = 0; slot < std::ssize(costumeViewChecker); ++slot)
    // Only worn costumes can be hidden.
    costumeViewChecker[slot]->Parent()->SetActive(Hero().GetCostume(slot) != 0);
  // The figure is dressed from the hero's record, not from `set`.
  CharWindow::instance->DressCharacter(Hero().GetCurrentCharEquipInfo());
}

void UI_CharEquip::SetSlotData(ItemKind part, const SharedItem& item) {
  if (SlotOf(part) < arrEquipSlots.size()) arrEquipSlots[SlotOf(part)]->SetSlot(item);
}

void UI_CharEquip::UpdateQuickEquipTab(std::int32_t set) {
  // Sets count from 1 and tabs from 0, so set 1 selects tab 0.
  quickEquipTab->SetInvenTab(set - 1);
}

void UI_CharEquip::UpdateShowCostume() {
  for (int slot = 0; slot < std::ssize(costumeViewChecker); ++slot)
    SetShown(costumeViewChecker[slot], Hero().GetCostumeView(slot));
  // The figure is dressed again because a change of visibility also affects how he looks.
  CharWindow::instance->DressCharacter(Hero().GetCurrentCharEquipInfo());
}

// Changes only what is visible. It neither loads items nor touches the bag, so callers that switch
// views use ChangeView instead.
void UI_CharEquip::ShowView(View view) {
  viewType = view;
  costumeSelector->Change(view);
  for (int slot = 0; slot < std::ssize(arrEquipSlots); ++slot)
    SetShown(arrEquipSlots[slot], IsSlotShown(slot, view));
  SetShown(attribute, view == View::EQUIP);
  SetShown(quickEquipTab, view == View::EQUIP);
}

// Switches to the other view. On the way to the costumes it remembers the bag's tab, and the next
// click goes back to it. A tab outside the range from ARMS to ETC isn't remembered; ARMS takes its
// place.
void UI_CharEquip::CostumeButtonClick() {
  CharWindow& window = *CharWindow::instance;
  const bool toCostumes = viewType == View::EQUIP;
  if (toCostumes) {
    const bool isUsual =
        window.category_tab >= ItemCategory::ARMS && window.category_tab <= ItemCategory::ETC;
    beforeInvenTab = isUsual ? window.category_tab : ItemCategory::ARMS;
    for (int slot = 0; slot < costumes; ++slot) {
      // A slot without a costume that is still marked as visible is reported to the server as
      // hidden. For example, if only slot 2 is empty and marked, one request is sent, for slot 2.
      if (Hero().GetCostume(slot) == 0 && Hero().GetCostumeView(slot)) SendShowCostume(slot, false);
    }
  }
  window.invenPanel->OnTouch_Tab(toCostumes ? ItemCategory::COSTUME_ARMS : beforeInvenTab);
  ChangeView(toCostumes ? View::COSTUME : View::EQUIP);
}

void UI_CharEquip::ChangeView(View view) {
  const CharWindow& window = *CharWindow::instance;
  const bool isCostume = view == View::COSTUME;
  ShowView(view);
  window.invenPanel->invenTap->TabUIViewSetting(isCostume ? 1 : 0);
  // The costumes are stored as a set with a number of its own. select_quick_equip isn't changed,
  // so returning to the equipment shows the same set as before.
  UpdateEquipItems(isCostume ? CharWindow::costume_quick_equip : window.select_quick_equip);
  SetCostumeNewMark();
}

void UI_CharEquip::OnTouch_SetTab(std::int32_t set) {
  // The first set can always be chosen; the others depend on the quest.
  if (set > 1 && LockedByQuest(TeachingQuest::Combining)) return;
  // Nothing changes until the player agrees. The callback holds its own copy of `set`, because it
  // runs after this method has returned.
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_Item_SetChangeTitle"),
                                                  .text = Text("IDS_Item_SetChangeDesc", std::to_string(set)),
                                                  .onYes = [set] { SendSetChange(set); }});
}

void UI_CharEquip::OnClick_ShowCostume(std::int32_t slot) {
  // Asks for the opposite of the current state. An empty slot has nothing to show or hide, so it
  // is ignored.
  if (Hero().GetCostume(slot) != 0) SendShowCostume(slot, !Hero().GetCostumeView(slot));
}

void UI_CharEquip::SetNewMark() {
  SetShown(newIcon, HasUnseenStatPoints());
}

// Covers every category from COSTUME_ARMS up to MAX, so a category added in that range also lights
// the mark. The mark sits on the button that leads to the costumes and is hidden while they are
// shown.
void UI_CharEquip::SetCostumeNewMark() {
  bool isNew = false;
  for (int category = static_cast<int>(ItemCategory::COSTUME_ARMS);
       category < static_cast<int>(ItemCategory::MAX); ++category)
    isNew = isNew || GameItem::instance->CheckNewCategory(ItemCategory{category});
  SetShown(newCostumeMark, isNew && viewType == View::EQUIP);
}

// Lists the hero's strongest attributes.
void UI_CharEquip::AttributeSetting() {
  StatusData::Attributes list;
  UserInfo::instance().GetCurrentCharacterStatusData().GetAttributeList(list);
  // Attributes without a positive rate are dropped before sorting, so they can't take up a row
  // even if there are rows to spare.
  std::erase_if(list, [](const AttributeData* data) { return data->Rate <= 0; });
  // Highest points first. Equal ones keep their order: points of 300, 700 and 700 put the second
  // entry first, then the third, then the first.
  std::ranges::stable_sort(list, std::ranges::greater(), &AttributeData::Point);
  // The number of icons sets the number of rows, so attributeName and attributeGrade need at least
  // as many entries. Further attributes are left out, and rows without one are hidden.
  for (std::size_t row = 0; row < attributeIcon.size(); ++row) {
    const AttributeData* data = row < list.size() ? list[row] : nullptr;
    SetShown(attributeIcon[row]->Object().Parent(), data != nullptr);
    if (!data) continue;
    const auto* icon = TableManager::instance->tableDataAttribute.GetData(data->ID);
    CommonMethod::SetSprite(attributeIcon[row], icon ? icon->icon : " ");
    attributeName[row]->SetText(data->StatusName);
    attributeName[row]->color = AttributeColor(data->ID);
    ShowGrade(*attributeGrade[row], *data);
  }
}
