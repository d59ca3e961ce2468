/*
 * Handles the charge gauges, the choice between manual and automatic skills, and the quick slots.
 * A player's choice goes through ChooseManual into the store and the map, and UpdateManualSkill
 * reads it back. ShowQuickSlots takes the hero's items with their amounts and hands them to
 * SetQuickSlotItem, which falls back to ClearQuickSlot when there is nothing to show. Widgets come
 * from the static map that Register fills, so the pad must be created first.
 */
#include "core/settings/edition.h"
#include "engine/host/store.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buttons.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "player/store_key.h"
#include "tables/rows/item_tables.h"
#include "ui/widgets/sprites_and_widgets.h"

using enum E_BUTTONS;

namespace {

struct EmptyLook {
  std::string_view icon;
  float alpha = 1;
};

// Slots 2 and 3 have faint icons when empty. Slot 4 takes the default case and, like slot 1, is
// fully opaque.
EmptyLook EmptyLookOf(E_BUTTONS slot) {
  switch (slot) {
    case ITEM_QUICK_SLOT1:
      return {"UI/prefab/Item_BG/item_wealth_8"};
    case ITEM_QUICK_SLOT2:
      return {"UI/prefab/Item_BG/item_wealth_07_A", 0.3f};
    case ITEM_QUICK_SLOT3:
      return {"UI/prefab/Item_BG/item_wealth_07_B", 0.3f};
    default:
      return {"UI/prefab/Item_BG/item_wealth_07"};
  }
}

// Returns true if the player has something that he can put into the quick slot.
bool CanBeFilled(E_BUTTONS slot) {
  using enum ItemKind;
  // Without a bag nothing can be filled. Otherwise an item counts only if its table ID leads to
  // this very slot, and the search stops at the first match.
  const Ref<GameItem> bag = GameItem::instance;
  return bag && std::ranges::any_of(std::array{POTION_DOT, POTION_INSTANT, TALISMAN}, [&](ItemKind kind) {
           return std::ranges::any_of(bag->GetFindItems_Kind(kind, false), [slot](const SharedItem& item) {
             return ButtonOfQuickSlot(QuickSlotOf(item->GetTableID())) == slot;
           });
         });
}

// The button's name is part of the key, so a stored choice is no longer found if that name
// changes.
std::string KeyOfChoice(E_BUTTONS button) {
  return StoreKey(NameOf(button), KeyOwner::Hero);
}

// Shows the child before it returns the widget. Setting a count therefore also brings back the
// label that ClearQuickSlot has hidden. Returns null if there is no such child.
template <class T>
Ref<T> ShowNamed(SceneObject& top, std::string_view name) {
  const Ref<SceneObject> object = top.FindNamed(name);
  SetShown(object, true);
  return object ? object->Get<T>() : nullptr;
}

} // namespace

void UI_Buttons::StartChargeTime() {
  SetDrawn(WidgetsOf(ATTACK).spt_chargeTime, true);
}

void UI_Buttons::AccumChargeTime(float currentTime, float chargeTime) {
  SetFill(WidgetsOf(ATTACK).spt_chargeTime, Share(currentTime, chargeTime));
}

void UI_Buttons::EndChargeTime() {
  SetDrawn(WidgetsOf(ATTACK).spt_chargeTime, false);
  SetFill(WidgetsOf(ATTACK).spt_chargeTime, 0);
}

bool UI_Buttons::AccumSkillSpecialCharge(E_BUTTONS button, float charge, float accumulationMax,
                                         bool directionPass) {
  const Ref<Sprite> gauge = WidgetsOf(button).spt_chargeTime;
  // A locked button keeps its gauge as it is and never reports it as full.
  if (!gauge || dic_lock_btn[button]) return false;
  // If the gauge stands at 0.5 and the share is 0.3, the new fill is 0.8, or 0.3 with
  // `directionPass`.
  gauge->SetFill((directionPass ? 0 : gauge->Fill()) + Share(charge, accumulationMax));
  // Reads the fill back from the gauge, so the light and the highlight agree with what is drawn.
  const bool full = gauge->Fill() >= 1;
  EnableSpecialSkillLight(button, full);
  ShowBtnEffect(button, full);
  return full;
}

void UI_Buttons::EndSkillSpecialCharge(E_BUTTONS button) {
  // Without this check, ShowBtnEffect would log a warning for each skill button that the layout
  // lacks.
  if (!GetBtnObject(button)) return;
  EnableSpecialSkillLight(button, false);
  SetFill(WidgetsOf(button).spt_chargeTime, 0);
  ShowBtnEffect(button, false);
}

void UI_Buttons::EnableSpecialSkillLight(E_BUTTONS button, bool isEnabled) {
  SetActiveGameObject(button, "spt_Light", isEnabled);
}

bool UI_Buttons::IsManualSkillButton(E_BUTTONS button) const {
  const auto found = manualSkillButtons.find(button);
  // A button that was never registered counts as not manual.
  return found != manualSkillButtons.end() && found->second;
}

void UI_Buttons::SetManualSkill(E_BUTTONS button, bool isManualSkill) {
  // Changes only the map, so the choice isn't stored. The sprite is drawn afterwards because it
  // depends on the new value, unless `autoCastsAll` overrides it.
  manualSkillButtons[button] = isManualSkill;
  SetAutoSkillSprite(button);
}

void UI_Buttons::ChooseManual(E_BUTTONS button, bool isManual) {
  if (!manualSkillButtons.contains(button)) return;
  // The stored number is the opposite of the flag: 1 means automatic and 0 means manual.
  // UpdateManualSkill relies on this when it compares with 0.
  Store().SetInt(KeyOfChoice(button), isManual ? 0 : 1);
  SetManualSkill(button, isManual);
}

void UI_Buttons::UpdateManualSkill(E_BUTTONS button) {
  if (manualSkillButtons.contains(button)) SetManualSkill(button, Store().GetInt(KeyOfChoice(button)) == 0);
}

void UI_Buttons::SetAutoSkillSprite(E_BUTTONS button, bool isAutoSkill) {
  SetActiveGameObject(button, "spt_auto", isAutoSkill);
}

void UI_Buttons::SetQuickSlotItem(E_BUTTONS button, std::int32_t itemID, int itemCount) {
  // A count of zero and an ID without a row both end in an empty slot.
  const TableDataMaterialItem* item = itemCount != 0 ? MaterialRow(itemID) : nullptr;
  if (!item) return ClearQuickSlot(button);
  const auto slot = GetBtnObject(button);
  if (!slot) {
    return LogMgr::LogWarning(LogEnum::Default,
                              "[UI_Buttons : SetQuickSlotItem] Not Found Game Object. Target Button = {0}",
                              NameOf(button));
  }
  // ClearQuickSlot deactivates the ground of the gauge, so the parts are activated again. Whether
  // they are drawn is up to DrawCoolTime.
  for (const auto child : {"spt_CoolTime", "spt_bg_CoolTime", "lbl_Time"})
    TargetObjectActive(*slot, child, true);
  SetQuickSlotSprite(*slot, "Icon", item->spriteName, 1);
  SetQuickSlotLabel(*slot, "lbl_ItemCount", std::to_string(itemCount));
  SetRedDotToButton(button, false);
}

// Also runs from Register, before any items are shown, so a new pad starts with empty slots.
void UI_Buttons::ClearQuickSlot(E_BUTTONS button) {
  const auto slot = GetBtnObject(button);
  if (!slot)
    return LogMgr::LogWarning(LogEnum::Default, "Not Found Target Button. Button => {0}", NameOf(button));
  TargetObjectActive(*slot, "lbl_Time", true);
  TargetObjectActive(*slot, "spt_bg_CoolTime", false);
  TargetObjectActive(*slot, "lbl_ItemCount", false);
  const EmptyLook look = EmptyLookOf(button);
  SetQuickSlotSprite(*slot, "Icon", look.icon, look.alpha);
  // The dot tells the player that he owns something that fits this empty slot.
  SetRedDotToButton(button, !IsKwEdition() && CanBeFilled(button));
}

void UI_Buttons::ShowQuickSlots() {
  // The index is also used for `quickSlots`, which has four entries, so `count` must not be
  // greater than four.
  for (std::uint32_t slot = 0; slot < QuickSlots::count; ++slot) {
    const auto item = static_cast<std::int32_t>(ThisHero().Of<QuickSlots>().ItemIn(slot));
    // Slots that the layout lacks are skipped here, since SetQuickSlotItem would log a warning for
    // each of them at every redraw.
    if (GetBtnObject(quickSlots[slot]))
      SetQuickSlotItem(quickSlots[slot], item, UserInfo::instance().gameItem->GetItemAmount_UniqueID(item));
  }
}

void UI_Buttons::TargetObjectActive(SceneObject& target, std::string_view targetName, bool isActive) {
  SetShown(target.FindNamed(targetName), isActive);
}

void UI_Buttons::SetQuickSlotSprite(SceneObject& target, std::string_view targetName, std::string_view path,
                                    float alpha) {
  const Ref<Sprite> sprite = ShowNamed<Sprite>(target, targetName);
  if (!sprite) return;
  sprite->SetAlpha(alpha);
  CommonMethod::SetSprite(sprite, path);
}

void UI_Buttons::SetQuickSlotLabel(SceneObject& target, std::string_view targetName, std::string_view text) {
  SetText(ShowNamed<Label>(target, targetName), text);
}
