#include "combat/skills/skill_info.h"
#include "core/common_method.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/touch_area.h"
#include "features/items/ui_char_management.h"
#include "features/skills/ui_skill_management.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/item_kinds.h"
#include "protocol/hero/hero_look.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/tell_player.h"
#include "world/skills/world_map_unit_data.h"
#include "world/town/world_map_pc_lobby_controller.h"

using enum E_BUTTONS;

namespace {

constexpr std::int32_t buttonCoolTimeCommand = 26;

std::int32_t SelectedSkill(int index) {
  return UserInfo::GetSkill(UserInfo::instance().Character.get(), index);
}

std::string FindSkillDesc(std::int32_t skillID) {
  const auto* skill = SkillRow(skillID);
  return skill ? skill->desc : "";
}

std::string GetUseButtonMessage(std::string_view lobbyKey, std::string_view guildKey) {
  switch (GlobalUtil::GetApplicationLoaded_SceneType()) {
    case E_SceneType::LOBBY:
    case E_SceneType::BASE:
      return CommonMethod::GetLocalText(lobbyKey);
    case E_SceneType::GUILDLOBBY:
    case E_SceneType::GUILD:
      return CommonMethod::GetLocalText(guildKey);
    default:
      return {};
  }
}

void OpenConsumables() {
  if (SupportManager::instance)
    SupportManager::instance->OpenCharManagement(ItemCategory::CONSUM, ItemSortType::NONE);
}

// The pad lets the button be touched again at the last value, which lies below 0.
Routine CoolDown(E_BUTTONS button) {
  const float coolTime = static_cast<float>(CommandNumber(buttonCoolTimeCommand, 1).value_or(1000)) / 1000;
  for (float remaining = coolTime; remaining >= 0;) {
    remaining -= Time().delta;
    if (UI_Buttons::instance) UI_Buttons::instance->SetCoolTime(button, remaining, coolTime);
    co_await NextFrame();
  }
}

} // namespace

void WorldMap_PC_LobbyController::RegistButtonEvent() {
  const auto onClick = [this](E_BUTTONS button, std::function<void()> handler) {
    if (const auto area = UI_Buttons::GetEventListener(button)) area->click.Add(*this, std::move(handler));
  };
  const auto onPress = [this](E_BUTTONS button, const std::function<void(bool)>& handler) {
    const auto area = UI_Buttons::GetEventListener(button);
    if (!area) return;
    area->press.Add(*this, [handler] { handler(true); });
    area->release.Add(*this, [handler] { handler(false); });
  };
  for (const E_BUTTONS button : {ATTACK, DODGE, AUTO}) onClick(button, [this] { BtnEventActionButton(); });
  onPress(DODGE, [this](bool pressed) { BtnEventPressDodge(pressed); });
  onPress(CHARGE, [this](bool pressed) { BtnEventPressCharge(pressed); });
  for (int index = 0; index < skillSlots; ++index) {
    onClick(ButtonOfSlot(index), [this, index] { BtnEventSkill(index); });
    onPress(ButtonOfSlot(index), [this, index](bool pressed) { BtnEventPressSkill(index, pressed); });
  }
  onClick(ITEM_QUICK_SLOT1, [this] { BtnEventUsePotion(); });
  for (std::uint32_t slot = 1; slot < quickSlots; ++slot) {
    if (const auto area = UI_Buttons::GetEventListener(ButtonOfQuickSlot(slot))) area->click.Clear();
    onClick(ButtonOfQuickSlot(slot), [this, slot] { BtnEventUseTalisman(slot); });
  }
  onClick(VEHICLE, [this] { BtnEventVehicle(); });
  onClick(TARGET, [this] { BtnEventTarget(); });
  onClick(REST, [this] { BtnEventRest(); });
}

void WorldMap_PC_LobbyController::RegisterSkillBtnClickEvent(E_BUTTONS button) {
  const auto area = IsSkillButton(button) ? UI_Buttons::GetEventListener(button) : nullptr;
  if (area && area->click.Empty())
    area->click.Add(*this, [this, button] { BtnEventSkill(SlotOfButton(button)); });
}

void WorldMap_PC_LobbyController::BtnEventActionButton() {
  CommonMethod::CreateEventOpenSystemNotice(
      GetUseButtonMessage("IDS_Lobby_Msg_NotAttack", "IDS_Guild_Msg_NotAttack"));
}

void WorldMap_PC_LobbyController::BtnEventSkill(int index) {
  if (SelectedSkill(index) != 0) {
    if (!IsKwEdition()) BtnEventActionButton();
  } else if (UI_SkillManagement::instance) {
    UI_SkillManagement::instance->OpenSkillManagement(SKILLTAB::Active);
  }
}

void WorldMap_PC_LobbyController::BtnEventUsePotion() {
  if (!dic_quickSlotItem.contains(0)) return OpenConsumables();
  if (SupportManager::instance) SupportManager::instance->CheckUsePotion(true);
}

void WorldMap_PC_LobbyController::BtnEventUseTalisman(std::uint32_t slot) {
  const auto held = dic_quickSlotItem.find(slot);
  if (held == dic_quickSlotItem.end() || GetItemCount(held->second) < 0) return OpenConsumables();
  CommonMethod::CreateEventOpenSystemNotice(
      GetUseButtonMessage("IDS_System_Msg_LobbyItem", "IDS_Guild_Msg_LobbyItem"));
}

void WorldMap_PC_LobbyController::BtnEventVehicle() {
  using enum WorldMap_CM_Protocol;
  if (vehicleID == 0) {
    TellPlayer("IDS_Vehicle_Notic_01");
    if (SupportManager::instance) SupportManager::instance->OpenVehicle();
    return;
  }
  isRide ? SendRequest(Request_Vehicle_GetOff(CM_VEHICLE_GETOFF))
         : SendRequest(Request_Vehicle_GetOn(CM_VEHICLE_GETON));
  StartRoutine(CoolDown(VEHICLE));
}

void WorldMap_PC_LobbyController::BtnEventRest() {
  AskForRest(!isRest);
  StartRoutine(CoolDown(REST));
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
  if (const auto* row = TableManager::instance->tableBaseCharacter.GetData(characterID))
    PressSkills(pressed, row->chargeAttackID, CHARGE);
}

void WorldMap_PC_LobbyController::PressSkills(bool pressed, std::int32_t skillID, E_BUTTONS button) {
  RoutineHandle& held = listPressSkillCoroutine[skillID];
  held.Stop();
  if (pressed && skillID != 0) held = StartRoutine(LongPress(skillID, button));
}

Routine WorldMap_PC_LobbyController::LongPress(std::int32_t skillID, E_BUTTONS button) {
  co_await Seconds(1);
  if (IsKwEdition() && UI_Buttons::instance) UI_Buttons::instance->ToggleManualSkill(button);
  co_await Seconds(1);
  if (UI_Buttons::instance) UI_Buttons::instance->SetTooltipBalloon(button, FindSkillDesc(skillID));
}

void WorldMap_PC_LobbyController::ClearSpecialSkillGauge(std::span<const std::uint32_t> newSkills) {
  const auto skills = UserInfo::instance().GetCurrentCharacterSkill();
  for (std::size_t index = 0; index < std::min(skills.size(), newSkills.size()); ++index) {
    if (UI_Buttons::instance && std::cmp_not_equal(skills[index], newSkills[index]))
      UI_Buttons::instance->EndSkillSpecialCharge(ButtonOfSlot(static_cast<int>(index)));
  }
}
