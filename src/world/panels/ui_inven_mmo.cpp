/*
 * Runs the small bag in the HUD with its tab, the experience and gold, and 20 slots for treasure
 * boxes. ShowBoxes rebuilds the slots from a whole list, whereas a single new box waits in
 * receivedItemID until Display_ReceivedItem lands it with effects. itemInfo holds the IDs and
 * itemTotal the next free index, and InitBag redraws the slots from itemInfo when the tab is
 * touched or a bag is chosen.
 */
#include "world/panels/ui_inven_mmo.h"

#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/hero/hero_load.h"
#include "protocol/items/inventory.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_InvenTap_mmo);
COMPONENT(UI_Inven_mmo);

namespace {

// Both times run from Display_ReceivedItem, so the effects outlast the landing by 9.2 seconds.
constexpr double secondsToLand = 0.8, secondsOfEffects = 10;

// Caps a 64-bit total at what an int can hold, so 3,000,000,000 is shown as 2,147,483,647 instead
// of wrapping to a negative number.
int Figure(std::int64_t value) {
  return static_cast<int>(std::min<std::int64_t>(value, std::numeric_limits<int>::max()));
}

void SetBackground(Ref<Button> button, std::string_view name) {
  if (const auto background = button ? FindWidget<Sprite>(button->Object(), "Background") : nullptr)
    background->SetName(name);
}

} // namespace

void UI_InvenTap_mmo::Describe(Kind<UI_InvenTap_mmo>& kind) {
  kind.Member("arrBtnInvenTab", &UI_InvenTap_mmo::arrBtnInvenTab);
  kind.Member("arrTapLight", &UI_InvenTap_mmo::arrTapLight);
}

// A tab of -1, which OnTouch_InvenTab passes when the bag closes, matches no index and gives every
// button the same unselected background.
void UI_InvenTap_mmo::SetInvenTab(int tab) {
  for (int index = 0; index < std::ssize(tabVisible); ++index) {
    SetBackground(arrBtnInvenTab[index], index == tab ? "bg_tab_mmo_01" : "bg_tab_mmo_02");
    tabVisible[index] = index == tab;
  }
}

void UI_Inven_mmo::Describe(Kind<UI_Inven_mmo>& kind) {
  kind.Member("obj_tabGroup", &UI_Inven_mmo::obj_tabGroup);
  kind.Member("BagTotal", &UI_Inven_mmo::BagTotal);
  kind.Member("BagItemTotal", &UI_Inven_mmo::BagItemTotal);
  kind.Member("Exp_Total", &UI_Inven_mmo::Exp_Total);
  kind.Member("Money_Total", &UI_Inven_mmo::Money_Total);
  kind.Widget("Inven", &UI_Inven_mmo::bagObject);
  kind.Widget("Inven/Bottom Group/txt_EXP_input", &UI_Inven_mmo::expLabel);
  kind.Widget("Inven/Bottom Group/txt_Money_input", &UI_Inven_mmo::moneyLabel);
  kind.Operation("OnTouch_InvenTab", &UI_Inven_mmo::OnTouch_InvenTab);
  kind.Operation("OnTouch_Bag1", &UI_Inven_mmo::OnTouch_Bag1);
  kind.Operation("OnTouch_Bag2", &UI_Inven_mmo::OnTouch_Bag2);
  kind.Operation("OnTouch_UnpackGachya", &UI_Inven_mmo::OnTouch_UnpackGachya);
  // CallLater names this operation by the same string, so the two must change together.
  kind.Operation("EffectDisappear", &UI_Inven_mmo::EffectDisappear);
}

void UI_Inven_mmo::OnCreate() {
  instance = *this;
  bagObject->SetActive(false);
  SetExp(Exp_Total);
  SetMoney(Money_Total);
}

// Shows all treasure boxes again. If the main menu hides the bag, the animation stops that adds a newly found
// box.
void UI_Inven_mmo::OnEnable() {
  if (GameItem::instance) ShowBoxes(GameItem::instance->userGachaInventoryInfo.lstItem);
}

// Updates the experience and gold, which grow while the hero hunts.
void UI_Inven_mmo::OnFrame() {
  // A closed bag skips this work. It catches up once it is open, because the shown numbers are
  // compared with the current ones.
  if (!bagObject->Active()) return;
  UserInfo& user = UserInfo::instance();
  if (const int exp = Figure(user.GetCurrentCharacterStatus().Exp); exp != Exp_Total) SetExp(exp);
  if (const int money = Figure(user.GetGold()); money != Money_Total) SetMoney(money);
}

void UI_Inven_mmo::SetExp(int exp) {
  Exp_Total = exp;
  expLabel->SetText(std::to_string(exp));
}

void UI_Inven_mmo::SetMoney(int money) {
  Money_Total = money;
  moneyLabel->SetText(std::to_string(money));
}

void UI_Inven_mmo::OnTouch_InvenTab() {
  ResetInventory(INVEN_TAB_MMO::INVEN);
  ResetBag(INVEN_BAG_MMO::BAG1);
  const bool opens = !bagObject->Active();
  bagObject->SetActive(opens);
  obj_tabGroup->SetInvenTab(opens ? static_cast<int>(INVEN_TAB_MMO::INVEN) : -1);
  // Only the edition KW has a shortcut to the window that opens boxes.
  if (WorldMap_FieldManager::instance) SetShown(Object().Find("Inven/btn_UnpackGachya"), IsKwEdition());
}

void UI_Inven_mmo::OnTouch_UnpackGachya() {
  if (WorldMap_FieldManager::instance && UI_WorldMap::instance) {
    OnTouch_InvenTab();
    return OpenGachaBag();
  }
  if (GetItemBoxCount() == 0) return;
  itemInfo.fill(0);
  InitBag();
}

void UI_Inven_mmo::ResetInventory(INVEN_TAB_MMO tab) {
  curInvenTab = tab;
  InitInventory(0);
}

void UI_Inven_mmo::ResetBag(INVEN_BAG_MMO bag) {
  curBagTab = bag;
  InitBag();
}

void UI_Inven_mmo::InitInventory(int selectedBag) {
  for (int bag = 0; bag < BagTotal; ++bag)
    SetBackground(FindWidget<Button>(*bagObject, fmt::format("btn_Bag_{}", bag)),
                  bag == selectedBag ? "icon_mmo_box_02" : "icon_mmo_box_01");
}

void UI_Inven_mmo::InitBag() {
  for (int index = 0; index < std::ssize(itemInfo); ++index) {
    ShowEffects(index, false, false);
    // Clears the slot first, since Set_BagItem leaves it untouched for an ID that has no row.
    Reset_BagItem(index);
    Set_BagItem(itemInfo[index], index, false);
  }
}

// An index from BagItemTotal on gives null, which lets Add go past the last slot without drawing
// anything.
Ref<SceneObject> UI_Inven_mmo::Slot(int index) const {
  return index < BagItemTotal ? bagObject->Find(fmt::format("spr_bag_group/spt_Item_{}", index)) : nullptr;
}

void UI_Inven_mmo::ShowEffects(int index, bool added, bool idle) const {
  const auto slot = Slot(index);
  if (!slot) return;
  SetShown(slot->Find("FX_UI_InventoryAdded001"), added);
  SetShown(slot->Find("FX_UI_InventoryIdle001"), idle);
}

// An ID beyond the array is dropped. The 21st box, for example, would have index 20.
void UI_Inven_mmo::SetItemData(int index, std::int32_t id) {
  if (index >= 0 && index < std::ssize(itemInfo)) itemInfo[index] = id;
}

// An ID of 0 empties the slot, while an unknown one leaves it as it is. `fade` is set for a newly
// found box, not for one from a list.
void UI_Inven_mmo::Set_BagItem(std::int32_t id, int index, bool fade) {
  const auto slot = Slot(index);
  const auto* box = TableManager::instance->tableDataGachaItem.GetData(id);
  if (!slot || (id != 0 && !box)) return;
  if (fade) FindWidget<Tween>(*slot, "spt_box")->Restart();
  const auto sign = FindWidget<Sprite>(*slot, "spt_box"), ground = FindWidget<Sprite>(*slot, "spt_bg");
  sign->SetEnabled(id != 0);
  ground->SetEnabled(id != 0);
  if (id == 0) return;
  CommonMethod::SetSprite(sign, box->sprite_name);
  CommonMethod::SetSprite(ground, box->bg_sprite_name);
}

void UI_Inven_mmo::Reset_BagItem(int index) {
  const auto slot = Slot(index);
  if (!slot) return;
  // A fade that is cut short could leave the box half transparent, so the tween is switched off
  // before the alpha goes back to 1.
  FindWidget<Tween>(*slot, "spt_box")->SetEnabled(false);
  FindWidget<Sprite>(*slot, "spt_box")->SetAlpha(1);
  Set_BagItem(0, index, false);
}

// Subtracts the empty slots from the size of the array. With 3 boxes that is 20 - 17 = 3.
int UI_Inven_mmo::GetItemBoxCount() const {
  return static_cast<int>(std::ssize(itemInfo) - std::ranges::count(itemInfo, 0));
}

void UI_Inven_mmo::Add(std::int32_t id, bool fade) {
  SetItemData(itemTotal, id);
  Set_BagItem(id, itemTotal++, fade);
}

void UI_Inven_mmo::ShowBoxes(std::span<const std::uint32_t> boxes) {
  StopAllRoutines(); // a box whose animation was running is in the list, too
  receivedItemID = 0;
  itemTotal = 0;
  // Must be empty before ResetBag, which draws the slots from it.
  itemInfo.fill(0);
  ResetBag(INVEN_BAG_MMO::BAG1);
  for (const std::uint32_t id : boxes) Add(static_cast<std::int32_t>(id), false);
}

void UI_Inven_mmo::ReceivedPacket(const Receive_Lobby_HeroDetailInfo& hero) {
  ShowBoxes(hero.lst_itemIndex);
}

void UI_Inven_mmo::ReceivedPacket(const Receive_HeroDetailInfo& hero) {
  ShowBoxes(hero.lst_itemIndex);
}

void UI_Inven_mmo::ReceivedPacket(const Receive_ItemGet& box) {
  // A box that is still waiting goes into the bag now, so that the new one doesn't overwrite it.
  if (receivedItemID != 0) Add(receivedItemID, true);
  receivedItemID = static_cast<std::int32_t>(box.itemID);
}

void UI_Inven_mmo::Display_ReceivedItem() {
  if (receivedItemID == 0) return;
  // The exchange clears the waiting box, so a second call does nothing. The slot is the one that
  // Add fills next.
  StartRoutine(DisplayItem(itemTotal, std::exchange(receivedItemID, 0), secondsToLand));
  CallLater("EffectDisappear", secondsOfEffects);
}

// Plays the arrival effect on the empty slot, then puts the box in with a fade and adds the idle
// effect.
Routine UI_Inven_mmo::DisplayItem(int slot, std::int32_t id, double time) {
  ShowEffects(slot, true, false);
  co_await Seconds(time);
  Add(id, true);
  ShowEffects(slot, true, true);
}
