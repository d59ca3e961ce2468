/*
 * Decides what the buttons of the pad do in a town, where nobody fights. Taps on fighting buttons
 * lead to a notice, quick slots open the bag or show a notice, and the vehicle, rest and target
 * buttons do their work. Holding a skill, dodge or charge button starts LongPress, which ends by
 * showing the skill's description. hasHeldSkill carries the result of the hold to the tap that
 * follows it, so one touch isn't answered twice.
 */
#include "combat/heroes/player_unit_controller2.h"
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/touch_area.h"
#include "gear/bag/ui_char_management.h"
#include "hud/hud_hooks.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "world/hero/world_hero.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"
#include "world/town/world_map_pc_lobby_controller.h"

using enum E_BUTTONS;

namespace {

std::int32_t SelectedSkill(int index) {
  return UserInfo::GetSkill(UserInfo::instance().Character.get(), index);
}

std::string GetUseButtonMessage(std::string_view lobbyKey, std::string_view guildKey) {
  switch (GlobalUtil::GetApplicationLoaded_SceneType()) {
    case E_SceneType::LOBBY:
    case E_SceneType::BASE:
      return Text(lobbyKey);
    case E_SceneType::GUILDLOBBY:
    case E_SceneType::GUILD:
      return Text(guildKey);
    default:
      return {};
  }
}

void ShowNotHere() {
  CommonMethod::CreateEventOpenSystemNotice(
      GetUseButtonMessage("IDS_System_Msg_LobbyItem", "IDS_Guild_Msg_LobbyItem"));
}

// Opens the bag with the items that fit into the slot at the top.
void OpenConsumables(ItemSortType fitting) {
  UI_CharManagement::Open(ItemCategory::CONSUM, fitting);
}

// Lets code elsewhere ask whether a fight is refused. With a hero in town the refusal goes through
// his action button and the answer is true; without one it is false and nothing is shown.
const DefineHook refusal(RefuseFightInTown, [] {
  const auto hero = TownHero();
  if (hero) hero->BtnEventActionButton();
  return bool(hero);
});

} // namespace

void WorldMap_PC_LobbyController::RegisterButtonEvent() {
  // DODGE and CHARGE are registered again below for presses, because a tap and a hold on them do
  // different things.
  for (const E_BUTTONS button : {ATTACK, DODGE, CHARGE, AUTO, SCAN})
    OnPadClick(*this, button, [this] { BtnEventActionButton(); });
  OnPadPress(*this, DODGE, [this](bool pressed) { BtnEventPressDodge(pressed); });
  OnPadPress(*this, CHARGE, [this](bool pressed) { BtnEventPressCharge(pressed); });
  // The handlers copy the index, since they run long after the loop has ended.
  for (int index = 0; index < skillSlots; ++index) {
    OnPadClick(*this, ButtonOfSlot(index), [this, index] { BtnEventSkill(index); });
    OnPadPress(*this, ButtonOfSlot(index),
               [this, index](bool pressed) { BtnEventPressSkill(index, pressed); });
  }
  OnPadClick(*this, ITEM_QUICK_SLOT1, [this] { BtnEventUsePotion(); });
  // Starts at 1 because slot 0 holds the potion and has a handler of its own.
  for (std::uint32_t slot = 1; slot < quickSlots; ++slot) {
    // Removes the click handlers that the slot already has, so a tap is answered only by the one
    // added next.
    if (const auto area = UI_Buttons::GetEventListener(ButtonOfQuickSlot(slot))) area->click.Clear();
    OnPadClick(*this, ButtonOfQuickSlot(slot), [this, slot] { BtnEventUseTalisman(slot); });
  }
  OnPadClick(*this, VEHICLE, [this] { BtnEventVehicle(); });
  OnPadClick(*this, TARGET, [this] { BtnEventTarget(); });
  OnPadClick(*this, REST, [this] { BtnEventRest(); });
}

void WorldMap_PC_LobbyController::BtnEventActionButton() {
  if (std::exchange(hasHeldSkill, false)) return; // the long press has done its work, and its end isn't a tap
  CommonMethod::CreateEventOpenSystemNotice(
      GetUseButtonMessage("IDS_Lobby_Msg_NotAttack", "IDS_Guild_Msg_NotAttack"));
}

void WorldMap_PC_LobbyController::BtnEventSkill(int index) {
  // An empty slot leads to the page where a skill can be chosen, in any edition.
  if (SelectedSkill(index) == 0) return Open(Page::Skills);
  if (!IsKwEdition()) return BtnEventActionButton();
  // In this edition a tap on a filled slot shows no notice. It only clears the mark of a hold.
  hasHeldSkill = false;
}

void WorldMap_PC_LobbyController::BtnEventUsePotion() {
  if (ItemInSlot(0) == 0) return OpenConsumables(ItemSortType::TYPE_POTION);
  // A potion that could be used is still refused here, and the player is told why.
  if (CheckUsePotion(true)) ShowNotHere();
}

void WorldMap_PC_LobbyController::BtnEventUseTalisman(std::uint32_t slot) {
  // Only a negative count opens the bag. With a count of 0 the notice appears, as it does for a
  // talisman in stock.
  if (GetItemCount(ItemInSlot(slot)) < 0) return OpenConsumables(ItemSortType::TYPE_TALISMAN);
  ShowNotHere();
}

void WorldMap_PC_LobbyController::BtnEventVehicle() {
  if (vehicleID == 0) return OfferVehicles();
  AskToRide(!isRide);
  // The countdown starts with the request and doesn't wait for its outcome, which keeps the player
  // from asking again at once.
  StartRoutine(CountDownOnPad(VEHICLE, VehicleButtonCoolTime()));
}

void WorldMap_PC_LobbyController::BtnEventRest() {
  AskForRest(!isRest);
  // Resting shares the cooldown of the vehicle button.
  StartRoutine(CountDownOnPad(REST, VehicleButtonCoolTime()));
}

void WorldMap_PC_LobbyController::BtnEventTarget() {
  const auto options = GameOption::instance;
  if (!options) return;
  options->SetPKTargetMode(!options->isPKTargetMode);
  UI_ButtonIcons::SetTargetModeIcon(options->isPKTargetMode);
}

void WorldMap_PC_LobbyController::BtnEventPressSkill(int index, bool pressed) {
  PressSkills(pressed, SelectedSkill(index), ButtonOfSlot(index));
}

void WorldMap_PC_LobbyController::BtnEventPressDodge(bool pressed) {
  PressSkills(pressed, unitData->GetSpecialActionSkillID(), DODGE);
}

void WorldMap_PC_LobbyController::BtnEventPressCharge(bool pressed) {
  // A character without a table row has no charge skill to describe, so the press is ignored.
  if (const auto* row = TableManager::instance->tableBaseCharacter.GetData(characterID))
    PressSkills(pressed, row->chargeAttackID, CHARGE);
}

void WorldMap_PC_LobbyController::PressSkills(bool pressed, std::int32_t skillID, E_BUTTONS button) {
  // Each skill ID has its own handle, and the first press creates an empty one. ID 0 gets one too,
  // but no routine is started for it.
  RoutineHandle& held = listPressSkillCoroutine[skillID];
  // Runs on press and on release. Letting go cancels the wait, and a new press starts it from
  // zero.
  held.Stop();
  // Cleared only on a press. The release has to keep the mark, because the tap that comes after it
  // reads the mark to tell a hold from a tap.
  if (pressed) hasHeldSkill = false;
  if (pressed && skillID != 0) held = StartRoutine(LongPress(skillID, button));
}

// Works in two stages, at 1 and 2 seconds. If the button is released after 1.5 seconds, the Kw
// edition has switched the manual skill and the tap is swallowed, while other editions have done
// nothing yet and treat it as a tap. After 2 seconds the description is shown and the tap is
// swallowed in all editions.
Routine WorldMap_PC_LobbyController::LongPress(std::int32_t skillID, E_BUTTONS button) {
  co_await Seconds(1);
  hasHeldSkill = IsKwEdition();
  if (IsKwEdition() && UI_Buttons::instance) UI_Buttons::instance->ToggleManualSkill(button);
  co_await Seconds(1);
  hasHeldSkill = true;
  if (UI_Buttons::instance)
    UI_Buttons::instance->SetTooltipBalloon(button, PlayerUnitController2::FindSkillDesc(skillID));
}

// Ends the special charge on the slots whose skill changes. It compares with the skills in
// UserInfo, so it must run before the new ones are stored there, or no difference would be found.
void WorldMap_PC_LobbyController::ClearSpecialSkillGauge(std::span<const std::uint32_t> newSkills) {
  const auto skills = UserInfo::instance().GetCurrentCharacterSkill();
  // The lists may differ in length, and only slots in both are compared: with 5 old and 4 new
  // skills, the fifth is skipped.
  for (std::size_t index = 0; index < std::min(skills.size(), newSkills.size()); ++index) {
    // Compares by value even if one side is signed and the other isn't, so -1 never equals a large
    // unsigned ID.
    if (UI_Buttons::instance && std::cmp_not_equal(skills[index], newSkills[index]))
      UI_Buttons::instance->EndSkillSpecialCharge(ButtonOfSlot(static_cast<int>(index)));
  }
}
