/*
 * Puts five skills on the pad's buttons, either those of the current character or given ones. Both
 * overloads end in ShowActionButtons, which does nothing while there is no UI_ButtonIcons.
 */
#include "hud/action_buttons.h"

#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"

namespace {

void ShowActionButtons(std::int32_t heroId, const std::array<std::int32_t, 5>& skills) {
  if (UI_ButtonIcons::instance) UI_ButtonIcons::instance->SetButtonIcon(heroId, skills);
}

} // namespace

void CommonMethod::UpdateActionButtons(std::int32_t heroId) {
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  // skillSlots must equal 5, or the array wouldn't match ShowActionButtons and the build would
  // fail.
  std::array<std::int32_t, skillSlots> skills{};
  for (int slot = 0; slot < skillSlots; ++slot) skills[slot] = UserInfo::GetSkill(&hero, slot);
  ShowActionButtons(heroId, skills);
  if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
}

void CommonMethod::UpdateActionButtons(const std::array<std::uint32_t, 5>& skillIds) {
  std::array<std::int32_t, 5> skills{};
  std::ranges::copy(skillIds, skills.begin());
  ShowActionButtons(UserInfo::instance().Account().LeaderCharater, skills);
}
