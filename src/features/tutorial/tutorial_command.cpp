/*
 * Turns a touch anywhere on the screen into the call that the step's own button would make.
 * OnClick locks out repeated touches and ExecuteCommand hands the command to Do, which looks up
 * the window and calls its handler. Do answers whether that window or button was there, and only
 * then does the TouchStep on the same object learn of the touch. After a failed command the step
 * therefore keeps waiting, and the player can touch again once the lock is released.
 */
#include "features/tutorial/tutorial_command.h"

#include "engine/scene/scene.h"
#include "engine/widgets/touch_area.h"
#include "features/shop/ui_popup_buy_item.h"
#include "features/shop/ui_store_manager.h"
#include "features/shop/ui_store_scroll_view_item.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/tutorial/touch_step.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_equip_item_slot.h"
#include "gear/bag/ui_inventory.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/skills/ui_skill_setting.h"
#include "gear/upgrade/ui_panel_combine.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "gear/upgrade/ui_popup_combine_result.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "tables/system_values.h"
#include "ui/hub/open_windows.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

COMPONENT(TutorialCommand);

namespace {

using enum TutorialCommandType;

constexpr std::int32_t potionCommand = 42;

// Runs the operation if the target is shown. Returns false if it isn't.
template <auto operation>
bool Run(const auto& target) {
  // Tests for null before asking whether the object is shown, so callers may pass a window that
  // doesn't exist. One that exists but is hidden counts as absent too.
  const bool isOpen = target && target->Object().Shown();
  if (isOpen) std::invoke(operation, *target);
  return isOpen;
}

// For windows that are looked up in the scene instead of through an instance pointer; Run and the
// ClickFirst functions check the result.
template <class Window>
Ref<Window> Shown() {
  return FindInScene<Window>();
}

// Adds a point to the main stat of the hero's class.
bool AddStatPoint() {
  const auto window = UI_CharManagement::instance;
  if (!window || !window->statusPanel || !window->statusPanel->Object().Shown()) return false;
  using enum MainStatusType;
  const E_CHARACTER hero{UserInfo::instance().Account().LeaderCharater};
  // BOW gives DEXTERITY, for example; a class that isn't named here falls through to STRENGTH.
  const MainStatusType stat = hero == E_CHARACTER::BOW        ? DEXTERITY
                              : hero == E_CHARACTER::SORCERER ? INTELLIGENCE
                              : hero == E_CHARACTER::Macho    ? VITAL
                                                              : STRENGTH;
  window->statusPanel->SetAddStatusNum(stat, 1);
  return true;
}

// Clicks the first item slot found below the list. A missing or empty list gives false, so the
// step goes on waiting until there is an item to click.
bool ClickFirstBelow(Ref<SceneObject> list) {
  const auto slot = list ? list->GetBelow<UI_ItemObjectSlot>() : nullptr;
  if (slot) slot->OnClick();
  return slot != nullptr;
}

bool ClickFirstItem(Ref<Component> list) {
  return list && ClickFirstBelow(list->Object());
}

// Searches only the list, because the panel also has a slot for the item that is enhanced.
bool ClickFirstMaterial(Ref<UI_PanelReinforce> panel) {
  return panel && ClickFirstBelow(panel->Object().Find("Group_Reinforce/List/Scroll View"));
}

// Asks before going back, because the step must not count a touch that had nothing to close.
bool CloseTop() {
  const bool isOpen = CanGoBack();
  if (isOpen) GoBack();
  return isOpen;
}

// Returns false if the command's window or button isn't there.
bool Do(TutorialCommandType command, QuestTutorial lesson) {
  const auto menu = UI_Shortcut_MMO::instance;
  const auto skills = UI_SkillManagement::instance;
  const auto hero = UI_CharManagement::instance;
  // Both flags include the null check, so the cases below may use hero and skills once the flag is
  // true.
  const bool isHeroOpen = hero && hero->IsInventory, isSkillsOpen = skills && skills->IsSkillManagement;
  switch (command) {
    case None:
      // A step without a command never counts a touch through this path.
      return false;
    case CloseUI:
      return CloseTop();
    case OpenInventory:
      return Run<&UI_Shortcut_MMO::OnClickEquipment>(menu);
    case OpenSkillManagement:
      return Run<&UI_Shortcut_MMO::OnClickSkillManagement>(menu);
    case OpenStore:
      return Run<&UI_Shortcut_MMO::OnClickStore>(menu);
    case ClickSelectSkill:
      if (isSkillsOpen) skills->ClickSelectSkill(0);
      return isSkillsOpen;
    case ClickChangeSkill:
      if (isSkillsOpen) skills->OnTouch_SkillSetting();
      return isSkillsOpen;
    case EquipSlotSkill:
      return Run<&UI_SkillSetting::OnClick_Skill_1>(Shown<UI_SkillSetting>());
    case ClickStatus:
      if (isHeroOpen) hero->OnClick_StatusInfo();
      return isHeroOpen;
    case ClickAddStatus:
      return AddStatPoint();
    case ClickReinforeStatus:
      return Run<&UI_PanelStatusInfo::OnClick_ImproveStat>(Shown<UI_PanelStatusInfo>());
    case ClickConsumeTab:
      return Run<&UI_Inventory::OnTouch_ConsumTab>(Shown<UI_Inventory>());
    case ClickInventoryCurrentTabListFirstItem:
      return ClickFirstItem(Shown<UI_Inventory>());
    case ClickUseItem:
      // The only command whose action depends on the lesson: QuestEquip uses the item, while other
      // lessons equip it.
      return lesson == QuestTutorial::QuestEquip
                 ? Run<&UI_PopupEtcItemInfo::OnClick_UseItem>(Shown<UI_PopupEtcItemInfo>())
                 : Run<&UI_PopupEtcItemInfo::OnClick_Equip>(Shown<UI_PopupEtcItemInfo>());
    case ClickSlotTalisman: {
      const auto fighter = FieldHero();
      if (fighter) fighter->BtnEventUseTalisman(E_BUTTONS::ITEM_QUICK_SLOT2, 1);
      // Tells whether there is a hero, not whether the talisman had an effect.
      return fighter != nullptr;
    }
    case ClickPotionTab: {
      const auto category = CommandNumber(potionCommand);
      // Needs both the number from the table and the open store; category is only dereferenced
      // after this test.
      const bool isPossible = category && UI_StoreManager::instance;
      if (isPossible) UI_StoreManager::instance->EventClickedStoreItemButton(*category);
      return isPossible;
    }
    case ClickPotionListFirstItem:
      return Run<&UI_StoreScrollViewItem::CreateEventClickedBuyItem>(Shown<UI_StoreScrollViewItem>());
    case ClickBuyItem:
      return Run<&UI_PopupBuyItem::OnClickConfirmPopupBuyItemInfo>(Shown<UI_PopupBuyItem>());
    case ClickSelectWeaponEquip:
      // With the hero window closed this passes null, which Run turns into false; the next popup
      // commands rely on the same.
      return Run<&UI_PopupItemInfo::EquipItem>(isHeroOpen ? hero->selectPopup : nullptr);
    case ClickEquipWeaponSlot: {
      const auto weapon =
          isHeroOpen ? hero->equipPanel->Object().Find("SlotGroup/EquipSlot_Weapon") : nullptr;
      if (weapon) weapon->Get<UI_EquipItemSlot>()->OnClick();
      return weapon != nullptr;
    }
    case OpenReinforcePopup:
      return Run<&UI_PopupItemInfo::OnClick_ReinforceItem>(isHeroOpen ? hero->equipPopup : nullptr);
    case OpenCombinePopup:
      return Run<&UI_PopupItemInfo::OnClick_CombineItem>(isHeroOpen ? hero->equipPopup : nullptr);
    case ClickLevelUpListFirstItem:
      return ClickFirstMaterial(Shown<UI_PanelReinforce>());
    case ClickReinforce:
      return Run<&UI_PanelReinforce::OnClick_StartReinforce>(Shown<UI_PanelReinforce>());
    case ClickCombine:
      return Run<&UI_PanelCombine::OnClick_CombineItem>(Shown<UI_PanelCombine>());
    case ClickCloseCombineResultPopup:
      return Run<&UI_Popup_CombineResult::CreateEventClickedClosebutton>(Shown<UI_Popup_CombineResult>());
    // Nothing is called, but true makes the touch count, so the lesson can go on. OnlyExplains
    // names the same two commands to hide the finger; keep both lists alike.
    case ClickEnchantSkill:
    case ClickAddSkillPoint:
      return true; // these steps only explain
  }
  // Reached only if commandType holds a number outside the enum, because every named command
  // returns above.
  return false;
}

} // namespace

void TutorialCommand::Describe(Kind<TutorialCommand>& kind) {
  kind.Member("commandType", &TutorialCommand::commandType);
  kind.Member("tutorialType", &TutorialCommand::tutorialType);
  // OnClick schedules UnlockClick by this name, so change the string in both places or the lock
  // stays shut after the first touch.
  kind.Operation("UnlockClick", &TutorialCommand::UnlockClick);
}

// Has to run before OnCreate, which fetches the TouchArea to listen to it. GetOrAdd keeps parts
// that the object already has.
void TutorialCommand::AddParts() {
  Object().GetOrAdd<Widget>().SetDepth(20);
  Object().GetOrAdd<TouchArea>().SetRect(Vec2(0), Vec2(3000));
}

void TutorialCommand::OnCreate() {
  Object().Get<TouchArea>()->click.Add(*this, [this] { OnClick(); });
}

void TutorialCommand::OnClick() {
  // The exchange sets the lock and returns its old value: the first touch reads false and goes on,
  // a second one reads true and stops here.
  if (std::exchange(isClick, true)) return;
  // Scheduled before the command runs, so the lock opens again whether or not the command
  // succeeds.
  CallLater("UnlockClick", 1);
  ExecuteCommand();
}

void TutorialCommand::ExecuteCommand() const {
  const auto step = Object().Get<TouchStep>();
  // Do comes first in the condition, so the command runs even on an object without a TouchStep.
  // NoteTouch only sets a flag; the step moves on in a later OnLateFrame, when the manager is
  // ready.
  if (Do(commandType, tutorialType) && step) step->NoteTouch();
}
